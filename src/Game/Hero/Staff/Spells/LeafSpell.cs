using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Throws a seed that grows into a ring of thorns. It slows all enemies inside and hits them several times.</summary>
public sealed class LeafSpell() : Spell("leaf", 0.95f, 84, "#7cc354", "#e6ffc2", "#c8e66d")
{
    private const float TrapRadiusPx = 85 * SpellScale;

    public override SpellHit MainHit { get; } = new(0.6f) { IsMinorHit = true };

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds, value). The hero raises the staff until second 0.25, throws the seed at 0.38, and lowers the staff from 0.65 on.
        StaffTiltRadiansAtSecond = CreateCurve((0.1f, 0.1f), (0.25f, -0.35f), (0.33f, -0.35f), (0.4f, 0.8f), (0.65f, 0.75f), (0.95f, 0.1f)),
        PawXCellsAtSecond = CreateCurve((0.33f, -0.02f), (0.4f, 0.08f), (0.65f, 0.07f), (0.95f, 0)),
        PawYCellsAtSecond = CreateCurve((0.1f, 0), (0.25f, 0.13f), (0.33f, 0.13f), (0.4f, 0.04f), (0.65f, 0.04f), (0.95f, 0)),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (0.25f, 6), (0.33f, 6), (0.4f, -8), (0.65f, -6), (0.95f, 0)),
        EyeScaleXAtSecond = CreateCurve((0.38f, 1), (0.41f, 0.5f), (0.62f, 0.5f), (0.7f, 1)),
        TailDegreesAtSecond = CreateCurve((0.1f, 0), (0.25f, 12), (0.4f, -20), (0.65f, -15), (0.95f, 0)),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.HasJustReached(0.38f)) return;
        var seed = staff.Spawn<Seed>(this, cast.StaffTip, cast.AttackValue, target: null);
        (seed.StartPosition, seed.EndPosition) = (cast.StaffTip, cast.TargetFeet);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) =>
        new(RandomBool ? Shape.Leaf : Shape.Dot, position, RandomColor) { SizePx = GetRandom(3, 6.5f) * scale, RotationSpeed = GetRandom(-5, 5), Gravity = 40 };

    private sealed class Seed : SpellEntity
    {
        private const float LandingHeightPx = 6, ArcHeightPx = 70 * SpellScale;

        public Vector2 StartPosition, EndPosition;

        protected override void Update(float dt)
        {
            // The seed flies in an arc. Where it lands, it becomes the trap: a ring of thorns.
            var progress = Math.Clamp(Age / 0.2f, 0, 1);
            var arc = new Vector2(0, ArcHeightPx * MathF.Sin(MathF.PI * progress));
            Position = Vector2.Lerp(StartPosition, EndPosition + new Vector2(0, LandingHeightPx), progress) + arc;
            if (progress < 1) return;
            IsDone = true;
            var trap = Spawn<Trap>(EndPosition);
            (trap.HitCount, trap.AgeAtLastHit) = (0, Trap.InitialAgeAtLastHit);
            Staff.Emit(new SpellParticle(Shape.Ring, EndPosition, Spell.LightColor)
            {
                RingGrowthPx = 80 * SpellScale, RingHeightFactor = 0.35f, Life = 0.35f, SizePx = 10, IsShrinking = false,
            });
            HitBushesAndOtherHazards(EndPosition, TrapRadiusPx);
            for (var i = 0; i < 4; i++)
            {
                Staff.Emit(new SpellParticle(Shape.Dust, EndPosition + new Vector2(GetRandom(-14, 14), 4), Color.White)
                {
                    Velocity = new Vector2(GetRandom(-50, 50), GetRandom(20, 50)), Life = 0.5f, SizePx = GetRandom(4, 6.5f),
                });
            }
        }

        public override void Draw(BossPaint paint) => DrawSprite(paint.Over, "spell-seed", Position);
    }

    private sealed class Trap : SpellEntity
    {
        public const float InitialAgeAtLastHit = -99;

        private const float FirstHitAge = 0.12f, SecondsBetweenHits = 0.5f;
        private const float ActiveSeconds = 1.77f;
        private const float LifeSeconds = 1.92f;

        private static readonly string[] ThornSpriteNames = GetSpriteNames("spell-thorn-", count: 3);
        private static readonly Color GroundColor = BossPaint.C("#9ccf7a");

        public int HitCount;
        public float AgeAtLastHit;

        protected override void Update(float dt)
        {
            IsDone = Age > LifeSeconds;
            if (Age >= ActiveSeconds) return;
            // The thorns of the trap hit at regular intervals, and slow down the enemies inside all the time.
            var isHitting = Age >= FirstHitAge + SecondsBetweenHits * HitCount;
            if (isHitting) (AgeAtLastHit, HitCount) = (Age, HitCount + 1);
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                var target = Staff.Targets[i];
                if (!target.IsInCircle(Position, TrapRadiusPx)) continue;
                (target.Hittable as Field.IEnemy)?.SlowFor(0.25f);
                if (isHitting) HitTarget(target.Hittable, Spell.MainHit);
            }
        }

        public override void DrawGround(BossPaint.Layer floor)
        {
            var size = RiseWithOvershoot(Age / 0.14f) * (1 - SmoothStep(Age, ActiveSeconds, LifeSeconds));
            if (size <= 0.01f) return;
            var opacity = MathF.Min(size, 1);
            floor.Zone(Position.X, Position.Y, innerRadius: 0, TrapRadiusPx * size, GroundColor.Fade(0.33f * opacity));
            floor.StrokeZone(Position.X, Position.Y, TrapRadiusPx * size, 2.4f, Spell.LightColor.Fade(opacity), dash: 7, gap: 6, -20 * Age);
        }

        public override void Draw(BossPaint paint)
        {
            // The thorns grow at the beginning, jump up for 0.12 seconds with each hit, and shrink at the end.
            var height = RiseWithOvershoot(Age / 0.14f) * (1 - SmoothStep(Age, ActiveSeconds, LifeSeconds));
            var timeSinceHit = Age - AgeAtLastHit;
            if (timeSinceHit < 0.12f) height *= 1 + 0.6f * (1 - timeSinceHit / 0.12f);
            if (height <= 0.05f) return;
            for (var i = 0; i < 12; i++)
            {
                // The thorns are at 30 to 86 % of the radius. 7 * i % 10 mixes these distances, so that the thorns don't form a spiral.
                var (sin, cos) = MathF.SinCos(2.4f * i);
                var distance = (0.3f + 0.062f * (7 * i % 10)) * TrapRadiusPx;
                var position = Position + new Vector2(cos, GameUnits.GroundYScale * sin) * distance;
                if (DrawSprite(paint.Actor(position.X, position.Y), ThornSpriteNames[i % 3], position) is { } thorn) thorn.Scale *= new Vector2(1, height);
            }
        }
    }
}
