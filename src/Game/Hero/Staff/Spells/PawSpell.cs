using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Drops a paw of jelly on the target. It bursts and hits eight times.</summary>
public sealed class PawSpell() : Spell("paw", 1.5f, 64, "#ff7f9a", "#ffe1e6", "#ffb3c1")
{
    // Seconds since the cast began.
    private const float JellyPawAppearTime = 0.34f, BurstTime = 0.78f, FirstPawPrintTime = 0.82f, LowerStaffTime = 1.25f, CastEndTime = 1.5f;

    private static readonly Func<float, float> StaffLean = CreateCurve((0.1f, 0.1f), (0.3f, 0.9f), (LowerStaffTime, 0.85f), (CastEndTime, 0.1f));

    public override SpellHit MainHit { get; } = new(0.35f) { IsMinorHit = true, HasHitEffect = false };

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds, value). The hero points the staff at the target, where a paw of jelly appears. He trembles until the
        // jelly bursts, then keeps pointing at the target for a while, and lowers the staff. PawXCells and PawYCells move his own paw.
        StaffTiltRadiansAtSecond = static t => StaffLean(t) + 0.08f * MathF.Sin(30 * t) * GetTrembleStrength(t),
        PawXCellsAtSecond = CreateCurve((0.1f, 0), (0.3f, 0.08f), (LowerStaffTime, 0.07f), (CastEndTime, 0)),
        PawYCellsAtSecond = CreateCurve((0.1f, 0), (0.3f, 0.05f), (LowerStaffTime, 0.04f), (CastEndTime, 0)),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (0.3f, -6), (0.76f, -6), (0.8f, -1), (LowerStaffTime, -4), (CastEndTime, 0)),
        BodyScaleXAtSecond = CreateCurve((0.74f, 1), (BurstTime, 1.05f), (0.86f, 1)),
        BodyScaleYAtSecond = CreateCurve((0.74f, 1), (BurstTime, 0.94f), (0.86f, 1)),
        EyeScaleXAtSecond = CreateCurve((0.72f, 1), (0.76f, 0.45f), (LowerStaffTime, 0.45f), (1.35f, 1)),
        TailDegreesAtSecond = static t => 10 * MathF.Sin(15 * t) * GetTrembleStrength(t),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.HasJustReached(JellyPawAppearTime)) return;
        var jelly = staff.Spawn<Jelly>(this, cast.AimPoint, cast.AttackValue, cast.TargetEnemyOrNest);
        (jelly.JellyScale, jelly.HasBurst, jelly.PawPrintsDone) = (1, false, 0);
    }

    public override void Draw(SpellCast cast, BossPaint.Layer layer)
    {
        var opacity = RiseAndFall(cast.Time, riseStart: 0.3f, riseEnd: 0.38f, fallStart: 0.72f, fallEnd: 0.78f);
        if (opacity <= 0) return;
        var (start, end) = (cast.StaffTip, cast.AimPoint);
        layer.DashLine(start.X, start.Y, end.X, end.Y, 4, LightColor.Fade(0.8f * opacity), dash: 3, gap: 9, -60 * cast.Time);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) => new(RandomBool ? Shape.Paw : Shape.Dot, position, RandomColor)
    {
        SizePx = GetRandom(3.5f, 6.5f) * scale, RotationSpeed = GetRandom(-2, 2), Velocity = new Vector2(0, GetRandom(5, 15)),
    };

    private static float GetTrembleStrength(float time) => RiseAndFall(time, riseStart: 0.32f, riseEnd: 0.4f, fallStart: 0.7f, fallEnd: 0.78f);

    /// <summary>The paw of jelly. It stays at the centre of the target, also when the target moves.</summary>
    private sealed class Jelly : SpellEntity
    {
        private const int PawPrintCount = 8;
        private const float SecondsBetweenPawPrints = 0.065f, TallTargetMinHeightPx = 110 * SpellScale;
        private const float MinPawPrintDistancePx = 6, MaxPawPrintDistancePx = 30;

        public float JellyScale;
        public bool HasBurst;
        public int PawPrintsDone;

        private float SecondsSinceCastBegan => Age + JellyPawAppearTime;

        protected override void Update(float dt)
        {
            var target = SpellTarget.TryCreate(TargetEnemyOrNest);
            if (target is { } current)
            {
                Position = current.AimPoint;
                JellyScale = Math.Clamp(current.Height / TallTargetMinHeightPx, 1, 2.6f);
            }
            if (!HasBurst && SecondsSinceCastBegan >= BurstTime) Burst();
            // After the burst, paw prints appear one after another. Each of them hits the target once.
            while (PawPrintsDone < PawPrintCount && SecondsSinceCastBegan >= FirstPawPrintTime + SecondsBetweenPawPrints * PawPrintsDone)
            {
                EmitPawPrint();
                if (target != null) HitTarget(TargetEnemyOrNest, Spell.MainHit);
                PawPrintsDone++;
            }
            IsDone = PawPrintsDone >= PawPrintCount;
        }

        public override void Draw(BossPaint paint)
        {
            if (HasBurst) return;
            // The paw of jelly pops up, at first a little too large, and trembles before it bursts. Age counts from when it appeared.
            var tremble = 1 + 0.14f * SmoothStep(SecondsSinceCastBegan, 0.5f, BurstTime) * MathF.Sin(70 * SecondsSinceCastBegan);
            var size = RiseWithOvershoot(Age / 0.16f) * tremble * JellyScale;
            var center = Position + new Vector2(0, 6);
            paint.Over.Glow(center, 54 * SpellScale * size, Spell.LightColor, 0.5f);
            DrawSprite(paint.Over, "spell-jelly", center, size, alpha: 0.87f);
        }

        private void EmitPawPrint()
        {
            var (sin, cos) = MathF.SinCos(GetRandom(0, MathF.Tau));
            var distance = JellyScale * GetRandom(MinPawPrintDistancePx, MaxPawPrintDistancePx) * SpellScale;
            var pawPosition = Position + new Vector2(cos, 0.8f * sin) * distance;
            Staff.Emit(new SpellParticle(Shape.Paw, pawPosition, PawPrintsDone % 2 == 1 ? Spell.LightColor : Spell.AccentColor)
            {
                Life = 0.55f, SizePx = GetRandom(8, 11) * MathF.Sqrt(JellyScale), IsShrinking = false,
                FadeSteepness = 3, Rotation = GetRandom(-1.5f, 1.5f),
            });
        }

        private void Burst()
        {
            HasBurst = true;
            var center = Position + new Vector2(0, 6);
            Staff.Emit(new SpellParticle(Shape.Ring, center, Spell.LightColor) { RingGrowthPx = 50, Life = 0.3f, SizePx = 20, IsShrinking = false });
            for (var i = 0; i < 10; i++)
            {
                var start = center + new Vector2(GetRandom(-14, 14), 0);
                Staff.Emit(new SpellParticle(Shape.Drip, start, GetRandom(0, 1) < 0.5f ? Spell.LightColor : Spell.AccentColor)
                {
                    Velocity = new(GetRandom(-170, 170), GetRandom(120, 260)), Gravity = 600, Life = 0.6f, SizePx = GetRandom(3.5f, 6), IsShrinking = false,
                });
            }
        }
    }
}
