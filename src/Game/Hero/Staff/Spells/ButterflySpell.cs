/*
 * Releases six butterflies from the tip of the staff, one shortly after another, and lets each of
 * them fly, hit and vanish by itself. Step only spawns them and fills in their fields; from then
 * on, each butterfly's Update chooses by age between flying in, circling the target and bursting
 * into hearts. A butterfly looks its target up again in each update and keeps the last known place
 * when there is none. Its index gives it its own colour, place in the circle, flutter and time of
 * vanishing, so the six need no knowledge of each other.
 */
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Sends six butterflies to the target. Each one hits it once and then flies around it.</summary>
public sealed class ButterflySpell() : Spell("butterfly", 1.3f, 70, "#ff86ab", "#ffe4ee", "#ffc0d3")
{
    private const int ButterflyCount = 6;
    /// <summary>
    /// The releases run from second 0.42 to 0.42 + 5 * 0.045 = 0.645, while the staff swings
    /// forward.
    /// </summary>
    private const float FirstButterflyTime = 0.42f, SecondsBetweenButterflies = 0.045f;

    /// <summary>
    /// This is the hit of a single butterfly. When all six arrive, a cast makes six of these, 6 *
    /// 0.4 = 2.4 in sum.
    /// </summary>
    public override SpellHit MainHit { get; } = new(0.4f) { IsMinorHit = true };

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds, value). The hero raises the staff until second 0.3, points it forward until second 0.7, and lowers it from
        // second 1 on. The head of the staff is a butterfly, whose wings beat.
        StaffTiltRadiansAtSecond = CreateCurve((0.1f, 0.1f), (0.3f, -0.4f), (0.38f, -0.4f), (0.7f, 1), (1, 0.95f), (1.3f, 0.1f)),
        PawXCellsAtSecond = CreateCurve((0.38f, -0.02f), (0.7f, 0.08f), (1, 0.07f), (1.3f, 0)),
        PawYCellsAtSecond = CreateCurve((0.1f, 0), (0.3f, 0.12f), (0.38f, 0.12f), (0.7f, 0.02f), (1, 0.02f), (1.3f, 0)),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (0.3f, 6), (0.38f, 6), (0.7f, -9), (1, -7), (1.3f, 0)),
        EyeScaleXAtSecond = CreateCurve((0.68f, 1), (0.72f, 0.5f), (1, 0.5f), (1.1f, 1)),
        TailDegreesAtSecond = CreateCurve((0.1f, 0), (0.3f, 14), (0.7f, -22), (1, -18), (1.3f, 0)),
        WingBeatAtSecond = static t => (Speed: 8 + 40 * GetWingBeatStrength(t), Size: 0.5f + 0.5f * GetWingBeatStrength(t)),
    };

    public override StaffPiece[] LooseStaffPieces { get; } =
        [new("staff-piece-butterfly-l", X: -6, Y: 73, WingSide: -1), new("staff-piece-butterfly-r", X: 7, Y: 73, WingSide: 1)];

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        for (var i = 0; i < ButterflyCount; i++)
        {
            // Each of the six release times is tested in every step, so a single long step can
            // release more than one butterfly.
            if (!cast.HasJustReached(FirstButterflyTime + SecondsBetweenButterflies * i)) continue;
            var butterfly = staff.Spawn<Butterfly>(this, cast.StaffTip, cast.AttackValue, cast.TargetEnemyOrNest);
            // Butterflies are used again, so each field has to be set here. A HasHitTarget left at
            // true, for example, would make the new butterfly skip its hit.
            butterfly.ButterflyIndex = i;
            butterfly.StartPosition = cast.StaffTip;
            // Aim point and scale serve as a fallback until Update finds the target, and remain in
            // use if it never does.
            butterfly.AimPoint = cast.AimPoint;
            butterfly.OrbitScale = 1;
            butterfly.HasHitTarget = false;
        }
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) => new(RandomBool ? Shape.Heart : Shape.Spark, position, RandomColor)
    {
        SizePx = GetRandom(3, 6) * scale, RotationSpeed = GetRandom(-3, 3), Velocity = new Vector2(0, GetRandom(5, 20)),
    };

    /// <summary>
    /// The strength starts to fall at 0.65, just after the last butterfly has left at 0.645.
    /// </summary>
    private static float GetWingBeatStrength(float time) => RiseAndFall(time, riseStart: 0.1f, riseEnd: 0.2f, fallStart: 0.65f, fallEnd: 0.75f);

    private sealed class Butterfly : SpellEntity
    {
        private const float ArrivalAge = 0.32f;
        private const float UsualTargetRadiusPx = 40 * SpellScale;

        private static readonly string[][] SpriteNamesByColorAndWingFold =
            [GetSpriteNames("spell-butterfly-0/", count: 3), GetSpriteNames("spell-butterfly-1/", count: 3)];

        public int ButterflyIndex;
        public Vector2 StartPosition, AimPoint;
        /// <summary>Scale of the orbit, so that it fits around large targets.</summary>
        public float OrbitScale;
        public bool HasHitTarget;

        protected override void Update(float dt)
        {
            // Without a target that can be hit, both values stay as they were, and the butterfly
            // goes on around the last known point. The scale never drops below 1, so small targets
            // get the normal orbit; a radius of 60 * SpellScale gives 1.5.
            if (SpellTarget.TryCreate(TargetEnemyOrNest) is { } target)
                (AimPoint, OrbitScale) = (target.AimPoint, Math.Clamp(target.Radius / UsualTargetRadiusPx, 1, 2.6f));
            // The butterfly flies to the target, circles it, and at last turns into three hearts. The butterflies vanish one after another.
            var vanishTime = 0.88f - 0.025f * ButterflyIndex;
            // Later butterflies live shorter, from 0.88 seconds for index 0 to 0.755 for index 5.
            // As they also start 0.045 seconds apart, they vanish 0.02 seconds apart, in the order
            // of their release.
            if (Age >= vanishTime)
            {
                IsDone = true;
                for (var i = 0; i < 3; i++)
                {
                    // Position isn't updated in this branch, so the hearts start where the
                    // butterfly was last.
                    Staff.Emit(new SpellParticle(Shape.Heart, Position, ButterflyIndex % 2 == 1 ? Spell.AccentColor : Spell.LightColor)
                    {
                        Velocity = new Vector2(GetRandom(-40, 40), GetRandom(30, 70)), Life = 0.6f, SizePx = GetRandom(4, 6.5f),
                    });
                }
            }
            else if (Age < ArrivalAge)
            {
                var progress = Age / ArrivalAge;
                // The path bobs through one full wave during the flight. The index shifts the
                // wave, so that the butterflies don't bob in step.
                var flutter = new Vector2(0, 18 * SpellScale * MathF.Sin(MathF.Tau * progress + ButterflyIndex));
                // The flight heads for the place where this butterfly's orbit begins, not for the
                // middle of the target, and that place moves along with AimPoint.
                Position = Vector2.Lerp(StartPosition, GetOrbitPosition(ArrivalAge), SmoothStep(progress, start: 0, end: 1)) - flutter;
            }
            else
            {
                if (!HasHitTarget) HitTarget(TargetEnemyOrNest, Spell.MainHit);
                // The flag is set after the first attempt, whether or not the target still exists,
                // so there is no second one.
                HasHitTarget = true;
                Position = GetOrbitPosition(Age);
            }
        }

        public override void Draw(BossPaint paint)
        {
            var closedWings = 1 - MathF.Abs(MathF.Sin(40 * Age + 1.3f * ButterflyIndex));
            // The factor is 2.99 and not 3, because fully closed wings (1) would otherwise give
            // index 3, past the end of the three sprites. Half closed wings give 1.495, so index
            // 1.
            DrawSprite(paint.Over, SpriteNamesByColorAndWingFold[ButterflyIndex % 2][(int)(closedWings * 2.99f)], Position);
        }

        /// <summary>Returns where the butterfly is on its way around the target. The six butterflies are spread evenly.</summary>
        private Vector2 GetOrbitPosition(float time)
        {
            // On arrival, index 2 stands at 120 degrees. At 6 radians per second, index 0 then
            // covers 6 * 0.56 = 3.36 radians, a little over half a turn, before it vanishes.
            var (sin, cos) = MathF.SinCos(6 * (time - ArrivalAge) + ButterflyIndex * MathF.Tau / ButterflyCount);
            return AimPoint + new Vector2(48 * cos, 30 * sin) * (OrbitScale * SpellScale);
        }
    }
}
