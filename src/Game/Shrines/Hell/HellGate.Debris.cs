using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Hell;

// What flies around when the gate bursts: glowing pieces that bounce once, dust, and sparks. Positions and lengths are design pixels.
internal sealed partial class HellGate
{
    private const float PieceGravity = 1150, SparkGravity = 700, DustDrag = 2.2f, SparkSizePx = 7.5f;
    private static readonly Color DustColor = Color.Parse("#6e5a54");

    private readonly List<FlyingPiece> flyingPieces = [];
    private readonly List<Particle> sparks = [], dustClouds = [];

    protected override void ThrowPieces(List<GatePiece> all)
    {
        flyingPieces.Clear();
        sparks.Clear();
        dustClouds.Clear();
        var (foot, random) = (Position * PxPerCell, Rand.Visuals);
        // Pieces from the sides of the gate fly to the sides, and pieces from its top fly higher.
        foreach (var (sprite, offset, width, sideways, upwards) in all)
        {
            flyingPieces.Add(new FlyingPiece
            {
                Sprite = sprite, Position = foot + offset, Width = width, RotationSpeed = random.NextFloat(-4, 4) * (MathF.Abs(sideways) + 0.5f),
                LandingY = foot.Y - random.NextFloat(10, 70),
                Velocity = new(random.NextFloat(-70, 70) + 320 * sideways, 180 * random.NextFraction + 380 * upwards + 160),
            });
        }
        ThrowDust(foot, random);
        ThrowSparks(foot, random);
    }

    /// <summary>Lets clouds of dust rise along the foot of the gate.</summary>
    private void ThrowDust(Vector2 foot, Rand random)
    {
        for (var i = 0; i < 10; i++)
        {
            // From −1 at the left edge of the gate to 1 at the right edge. Each cloud has its own tenth of the width.
            var sideways = (random.NextFraction + i) / 5 - 1;
            dustClouds.Add(new Particle
            {
                Position = foot + new Vector2(200 * sideways, random.NextFloat(10, 110)),
                Velocity = new(sideways * random.NextFloat(90, 200), random.NextFloat(20, 70)),
                RadiusPx = random.NextFloat(55, 90), LifetimeSeconds = random.NextFloat(1.2f, 1.9f),
            });
        }
    }

    private void ThrowSparks(Vector2 foot, Rand random)
    {
        for (var i = 0; i < 46; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextFloat(0, MathF.PI));
            sparks.Add(new Particle
            {
                Position = foot + new Vector2(random.NextFloat(-180, 180), random.NextFloat(20, 260)),
                Velocity = new(cos * random.NextFloat(120, 520), sin * random.NextFloat(200, 620)),
                LifetimeSeconds = random.NextFloat(0.8f, 1.8f),
            });
        }
    }

    protected override void UpdatePieces(float dt)
    {
        foreach (var piece in flyingPieces)
        {
            if (piece.GroundHitCount >= 2) continue;
            piece.Position += piece.Velocity * dt;
            piece.Rotation += piece.RotationSpeed * dt;
            piece.Velocity.Y -= PieceGravity * dt;
            var hasReachedGround = piece.Velocity.Y < 0 && piece.Position.Y <= piece.LandingY;
            if (!hasReachedGround) continue;
            // The piece loses speed, and bounces the first time.
            piece.Position.Y = piece.LandingY;
            piece.RotationSpeed *= 0.4f;
            piece.GroundHitCount++;
            piece.Velocity = new(0.55f * piece.Velocity.X, piece.GroundHitCount == 1 ? -0.32f * piece.Velocity.Y : 0);
        }
        foreach (var dust in dustClouds)
        {
            dust.MoveParticle(dt);
            dust.Velocity *= MathF.Exp(-DustDrag * dt);
        }
        foreach (var spark in sparks)
        {
            spark.MoveParticle(dt);
            spark.Velocity.Y -= SparkGravity * dt;
        }
    }

    private void DrawDebris(BossPaint.Layer over, float breakingTime)
    {
        // The clouds of dust grow and fade.
        foreach (var dust in dustClouds)
        {
            var age = dust.AgeSeconds / dust.LifetimeSeconds;
            if (age < 1) over.DrawGlow(dust.Position.X, dust.Position.Y, dust.RadiusPx * (1 + 1.4f * age), DustColor, 0.5f * (1 - age) * MathF.Min(1, 6 * age));
        }
        // The pieces glow at first and then cool down. In their last moments, they fade and shrink.
        var heat = 1 - Math.Clamp((breakingTime - BurstAfterSeconds) / 0.45f, 0, 1);
        var timeLeft = PiecesVanishAfterSeconds - breakingTime;
        var color = new Color(1, 1 - 0.38f * heat, 1 - 0.58f * heat, Math.Clamp(1.5f * timeLeft, 0, 1));
        var scale = 0.55f + 0.45f * Math.Clamp(timeLeft / 0.6f, 0, 1);
        foreach (var piece in flyingPieces)
            over.Sprite(piece.Sprite, piece.Position.X, piece.Position.Y, piece.Width * scale, color, piece.Rotation, anchorY: 0.5f);
        DrawSparks(over);
        // A bright flash at the moment of the burst fades within 0.4 seconds.
        var flash = 1 - (breakingTime - BurstAfterSeconds) / 0.4f;
        if (flash <= 0) return;
        var (x, y) = (Position.X * PxPerCell, Position.Y * PxPerCell + 90);
        over.DrawGlow(x, y, radius: 340, EmberColor, 0.75f * flash * flash);
        over.DrawGlow(x, y, radius: 160, Color.White, 0.9f * flash * flash);
        // This light also shines through the darkness around the gate.
        AddGleam(x, y, EmberColor, 1.4f * flash * flash);
    }

    private void DrawSparks(BossPaint.Layer over)
    {
        foreach (var spark in sparks)
        {
            var age = spark.AgeSeconds / spark.LifetimeSeconds;
            if (age >= 1) continue;
            var hot = BossPaint.Rgba(255, 230 - 140 * age, 150 - 110 * age, 1 - age);
            over.DrawGlow(spark.Position.X + SparkSizePx / 2, spark.Position.Y + SparkSizePx / 2, radius: 14, hot, 0.35f * (1 - age));
            over.DrawRect(SnapToArtPixel(spark.Position.X), SnapToArtPixel(spark.Position.Y), SparkSizePx, SparkSizePx, hot);
        }
    }

    private sealed class FlyingPiece
    {
        public required Sprite Sprite;
        public Vector2 Position, Velocity;
        public float LandingY, Width, Rotation, RotationSpeed;
        /// <summary>How often the piece has hit the ground. It bounces after the first time and stays on the ground after the second.</summary>
        public int GroundHitCount;
    }

    private sealed class Particle
    {
        public Vector2 Position, Velocity;
        public float RadiusPx, AgeSeconds, LifetimeSeconds;

        public void MoveParticle(float dt)
        {
            AgeSeconds += dt;
            Position += Velocity * dt;
        }
    }
}
