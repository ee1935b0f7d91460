using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Throws a star that bursts at the target. Its shards bounce around, and each one hits the first enemy that it touches.</summary>
public sealed class StarSpell() : Spell("star", 1, 62, "#ffc93f", "#fff6c9", "#6fbfdc")
{
    private const float ThrowTime = 0.42f;

    private static readonly SpellHit ShardHit = new(0.1f) { IsMinorHit = true, HasHitEffect = false };

    public override SpellHit MainHit { get; } = new(1.2f) { IsHeavyHit = true };

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds, value). The hero raises the staff, swings it forward, and lowers it from second 0.7 on.
        StaffTiltRadiansAtSecond = CreateCurve((0.1f, 0.1f), (0.28f, -0.25f), (0.36f, -0.25f), (ThrowTime, 1), (0.7f, 0.95f), (1, 0.1f)),
        PawXCellsAtSecond = CreateCurve((0.36f, -0.02f), (ThrowTime, 0.09f), (0.7f, 0.08f), (1, 0)),
        PawYCellsAtSecond = CreateCurve((0.1f, 0), (0.28f, 0.1f), (0.36f, 0.1f), (ThrowTime, 0.03f), (0.7f, 0.03f), (1, 0)),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (0.28f, 5), (0.36f, 5), (ThrowTime, -9), (0.7f, -7), (1, 0)),
        EyeScaleXAtSecond = CreateCurve((0.4f, 1), (0.43f, 0.45f), (0.7f, 0.45f), (0.8f, 1)),
        TailDegreesAtSecond = CreateCurve((0.1f, 0), (0.28f, 12), (ThrowTime, -22), (0.7f, -18), (1, 0)),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.HasJustReached(ThrowTime)) return;
        var star = staff.Spawn<Star>(this, cast.StaffTip, cast.AttackValue, cast.TargetEnemyOrNest);
        star.StartPosition = cast.StaffTip;
        star.HeroFeetYAtThrow = staff.HeroPx.Y;
        star.AimPoint = cast.AimPoint;
        star.TargetFeet = cast.TargetFeet;
    }

    public override void Draw(SpellCast cast, BossPaint.Layer layer)
    {
        var strength = RiseAndFall(cast.Time, riseStart: 0.2f, riseEnd: 0.38f, ThrowTime, fallEnd: 0.44f);
        if (strength <= 0) return;
        layer.Glow(cast.StaffTip, 16 + 32 * strength, LightColor, 0.8f);
        layer.Twinkle(cast.StaffTip, 4 + 7 * strength, CoreColor, 6 * cast.Time);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) =>
        new(RandomBool ? Shape.Spark : Shape.Dot, position, RandomBool ? LightColor : CoreColor)
        {
            SizePx = GetRandom(3, 6.5f) * scale, RotationSpeed = GetRandom(-4, 4),
        };

    private sealed class Star : SpellEntity
    {
        private const float FlightSeconds = 0.18f;

        public Vector2 StartPosition, AimPoint, TargetFeet;
        public float HeroFeetYAtThrow;

        protected override void Update(float dt)
        {
            if (SpellTarget.TryCreate(TargetEnemyOrNest) is { } target) (AimPoint, TargetFeet) = (target.AimPoint, target.Feet);
            var progress = Math.Clamp(Age / FlightSeconds, 0, 1);
            Position = Vector2.Lerp(StartPosition, AimPoint, progress);
            if (GetRandom(0, 1) < 0.8f) EmitTrail();
            // groundPoint is below the star, on the line from the hero's feet to the target's. If he walks, only the x of his feet is updated.
            var heroFeet = new Vector2(Staff.HeroPx.X, HeroFeetYAtThrow);
            var groundPoint = heroFeet + progress * (TargetFeet - heroFeet);
            // A wall at groundPoint stops the star, but not in the first tenth of its flight, because the hero may stand right beside a wall.
            if (progress <= 0.1f) return;
            var isBlocked = Staff.Solid(groundPoint);
            if (progress < 1 && !isBlocked) return;
            IsDone = true;
            if (!isBlocked) HitTarget(TargetEnemyOrNest, Spell.MainHit);
            Staff.Burst(Spell, Position, strength: 1.2f);
            HitBushesAndOtherHazards(groundPoint, radiusPx: 60);
            // After a hit on a wall, the shards start a little closer to the hero. Otherwise they would start inside the wall.
            SpawnShards(isBlocked ? groundPoint - new Vector2(0.05f * (groundPoint.X - heroFeet.X), 0) : groundPoint);
        }

        public override void Draw(BossPaint paint)
        {
            paint.Over.Glow(Position, radius: 34, Spell.LightColor, 0.7f);
            DrawSprite(paint.Over, "spell-star", Position, rotation: 16 * Age);
        }

        private void EmitTrail()
        {
            var particle = Spell.CreateParticle(Position + new Vector2(GetRandom(-6, 6), GetRandom(-6, 6)), scale: 1);
            (particle.Life, particle.Velocity.X) = (GetRandom(0.25f, 0.4f), GetRandom(-30, 0));
            Staff.Emit(particle);
        }

        private void SpawnShards(Vector2 groundPoint)
        {
            // The shards start at the height of the star. If the star isn't above the ground point, they start 40 pixels above it.
            var height = Position.Y > groundPoint.Y ? Position.Y - groundPoint.Y : 40;
            for (var i = 0; i < 10; i++)
            {
                var shard = Spawn<Shard>(groundPoint);
                var (sin, cos) = MathF.SinCos(GetRandom(0, MathF.Tau));
                shard.Velocity = new Vector2(cos, 0.6f * sin) * GetRandom(170, 330) * SpellScale;
                (shard.HeightAboveGroundPx, shard.VerticalPxPerSecond) = (height, GetRandom(120, 260));
                shard.Rotation = GetRandom(0, MathF.Tau);
                shard.RotationSpeed = GetRandom(-8, 8);
                shard.SpriteIndex = i % 2;
                shard.HasHitTarget = false;
            }
        }
    }

    private sealed class Shard : SpellEntity
    {
        private const float Gravity = 900;
        private const float LifeSeconds = 2;

        private static readonly string[] ShardSpriteNames = GetSpriteNames("spell-shard-", count: 2);

        public Vector2 Velocity;
        public float HeightAboveGroundPx;
        /// <summary>Upward speed, in design pixels per second.</summary>
        public float VerticalPxPerSecond;
        public float Rotation, RotationSpeed;
        public int SpriteIndex;
        public bool HasHitTarget;

        protected override void Update(float dt)
        {
            IsDone = Age > LifeSeconds;
            if (IsDone) return;
            // The shard falls, and loses speed each time it bounces off the ground.
            VerticalPxPerSecond -= Gravity * dt;
            HeightAboveGroundPx += VerticalPxPerSecond * dt;
            if (HeightAboveGroundPx < 0) (HeightAboveGroundPx, VerticalPxPerSecond, Velocity) = (0, 0.62f * MathF.Abs(VerticalPxPerSecond), 0.86f * Velocity);
            Staff.MoveAndBounce(ref Position, ref Velocity, bounceFactor: 0.8f, dt);
            Rotation += RotationSpeed * dt;
            BounceOffTargets();
        }

        private void BounceOffTargets()
        {
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                var target = Staff.Targets[i];
                var fromTarget = Position - target.Feet;
                var distance = MathF.Max(1, fromTarget.Length());
                if (distance > target.Radius + 10 * SpellScale || HeightAboveGroundPx > target.Height) continue;
                var speedAwayFromTarget = Vector2.Dot(Velocity, fromTarget) / distance;
                if (speedAwayFromTarget < 0) Velocity -= fromTarget * (2 * speedAwayFromTarget / distance);
                if (HasHitTarget) continue;
                HasHitTarget = true;
                HitTarget(target.Hittable, ShardHit);
                Staff.Emit(new SpellParticle(Shape.Spark, Position + new Vector2(0, HeightAboveGroundPx), Spell.CoreColor) { Life = 0.25f, SizePx = 6 });
            }
        }

        public override void DrawGround(BossPaint.Layer floor) => floor.Oval(Position.X, Position.Y, 6, 2.5f, Color.Black.WithAlpha(0.25f));

        public override void Draw(BossPaint paint) =>
            DrawSprite(paint.Over, ShardSpriteNames[SpriteIndex], Position + new Vector2(0, HeightAboveGroundPx + 6),
                alpha: MathF.Min(1, 3 * (LifeSeconds - Age)),
                rotation: Rotation);
    }
}
