using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Hell;

// What flies when it bursts: glowing pieces that bounce once, dust and sparks.
internal sealed partial class HellGate
{
    private const float PieceGravity = 1150, SparkGravity = 700, DustDrag = 2.2f;

    private static readonly Color DustColor = Color.Parse("#6e5a54");

    private readonly List<FlyingPiece> flyingPieces = [];
    private readonly List<Particle> sparks = [], dustClouds = [];

    protected override void ThrowPieces(List<GatePiece> all)
    {
        flyingPieces.Clear();
        sparks.Clear();
        dustClouds.Clear();
        var (foot, r) = (Position * CellPx, Rand.Looks);
        foreach (var (s, at, w, side, up) in all)
        {
            flyingPieces.Add(new FlyingPiece
            {
                Sprite = s, Position = foot + at, Width = w, RotationSpeed = r.NextFloat(-4, 4) * (MathF.Abs(side) + 0.5f), LandingY = foot.Y - r.NextFloat(10, 70),
                Speed = new(r.NextFloat(-70, 70) + 320 * side, 180 * r.NextShare + 380 * up + 160),
            });
        }
        for (var i = 0; i < 10; i++)
        {
            var side = (r.NextShare + i) / 5 - 1;
            dustClouds.Add(new Particle
            {
                Position = foot + new Vector2(200 * side, r.NextFloat(10, 110)), Speed = new(side * r.NextFloat(90, 200), r.NextFloat(20, 70)),
                Radius = r.NextFloat(55, 90), Lifetime = r.NextFloat(1.2f, 1.9f),
            });
        }
        for (var i = 0; i < 46; i++)
        {
            var (sin, cos) = MathF.SinCos(r.NextFloat(0, MathF.PI));
            sparks.Add(new Particle
            {
                Position = foot + new Vector2(r.NextFloat(-180, 180), r.NextFloat(20, 260)), Speed = new(cos * r.NextFloat(120, 520), sin * r.NextFloat(200, 620)),
                Lifetime = r.NextFloat(0.8f, 1.8f),
            });
        }
    }

    protected override void UpdatePieces(float dt)
    {
        foreach (var chunk in flyingPieces)
        {
            if (chunk.LandingCount >= 2) continue;
            chunk.Position += chunk.Speed * dt;
            chunk.Rotation += chunk.RotationSpeed * dt;
            chunk.Speed.Y -= PieceGravity * dt;
            if (chunk.Speed.Y >= 0 || chunk.Position.Y > chunk.LandingY) continue;
            chunk.Position.Y = chunk.LandingY;
            chunk.RotationSpeed *= 0.4f;
            chunk.Speed = new(0.55f * chunk.Speed.X, ++chunk.LandingCount == 1 ? -0.32f * chunk.Speed.Y : 0);
        }
        foreach (var dust in dustClouds)
        {
            dust.Move(dt);
            dust.Speed *= MathF.Exp(-DustDrag * dt);
        }
        foreach (var spark in sparks)
        {
            spark.Move(dt);
            spark.Speed.Y -= SparkGravity * dt;
        }
    }

    private void DrawDebris(BossPaint.Layer over, float t)
    {
        foreach (var dust in dustClouds)
        {
            var age = dust.Age / dust.Lifetime;
            if (age < 1) over.Glow(dust.Position.X, dust.Position.Y, dust.Radius * (1 + 1.4f * age), DustColor, 0.5f * (1 - age) * MathF.Min(1, 6 * age));
        }
        // At first they glow from the heat.
        var (heat, left) = (1 - Math.Clamp((t - BurstTime) / 0.45f, 0, 1), EndTime - t);
        var color = new Color(1, 1 - 0.38f * heat, 1 - 0.58f * heat, Math.Clamp(1.5f * left, 0, 1));
        foreach (var chunk in flyingPieces)
            over.Sprite(chunk.Sprite, chunk.Position.X, chunk.Position.Y, chunk.Width * (0.55f + 0.45f * Math.Clamp(left / 0.6f, 0, 1)), color, chunk.Rotation, ay: 0.5f);
        foreach (var spark in sparks)
        {
            var age = spark.Age / spark.Lifetime;
            if (age >= 1) continue;
            var hot = BossPaint.Rgba(255, 230 - 140 * age, 150 - 110 * age, 1 - age);
            over.Glow(spark.Position.X + 3.75f, spark.Position.Y + 3.75f, 14, hot, 0.35f * (1 - age));
            over.Rect(SnapToArtPixel(spark.Position.X), SnapToArtPixel(spark.Position.Y), 7.5f, 7.5f, hot);
        }
        var flash = 1 - (t - BurstTime) / 0.4f;
        if (flash <= 0) return;
        var (x, y) = (Position.X * CellPx, Position.Y * CellPx + 90);
        over.Glow(x, y, 340, Ember, 0.75f * flash * flash);
        over.Glow(x, y, 160, Color.White, 0.9f * flash * flash);
        AddGleam(x, y, Ember, 1.4f * flash * flash);
    }

    private sealed class FlyingPiece
    {
        public required Sprite Sprite;
        public Vector2 Position, Speed;
        /// <summary>Where it lands.</summary>
        public float LandingY;
        public float Width, Rotation, RotationSpeed;
        public int LandingCount;
    }

    /// <summary>A spark or a cloud of dust.</summary>
    private sealed class Particle
    {
        public Vector2 Position, Speed;
        public float Radius, Age, Lifetime;

        public void Move(float dt)
        {
            Age += dt;
            Position += Speed * dt;
        }
    }
}
