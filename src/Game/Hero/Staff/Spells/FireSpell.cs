using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Creates three small flames that circle the hero and then dive at the target.</summary>
public sealed class FireSpell() : Spell("fire", 1.35f, 66, "#ff8a3a", "#ffe79c", "#ffc847")
{
    // Each flame circles the hero for a shorter time than the flame before it, so that the dives follow closely one after another.
    private const float FirstFlameTime = 0.22f, SecondsBetweenFlames = 0.12f, FirstFlameCirclingSeconds = 0.48f, CirclingDecreasePerFlame = 0.04f;

    private static readonly Func<float, float> PointingTilt = CreateCurve((0.6f, 0), (0.68f, 0.85f), (1.05f, 0.8f), (1.35f, 0)),
        PointingPawX = CreateCurve((0.6f, 0), (0.68f, 0.07f), (1.05f, 0.06f), (1.35f, 0)),
        PointingPawY = CreateCurve((0.6f, 0), (0.68f, 0.03f), (1.05f, 0.03f), (1.35f, 0)),
        PointingTail = CreateCurve((0.6f, 0), (0.68f, -22), (1.05f, -18), (1.35f, 0));

    public override SpellHit MainHit { get; } = new(0.9f);

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds, value). Until second 0.6, the staff draws a circle in the air. Then it points at the target until
        // second 1.05. Tilt, PawXCells and PawYCells are sums of these two movements.
        StaffTiltRadiansAtSecond = static t => 0.15f + 0.3f * GetStaffCirclingStrength(t) * MathF.Sin(GetStaffCirclingAngle(t)) + PointingTilt(t),
        PawXCellsAtSecond = static t => 0.045f * GetStaffCirclingStrength(t) * MathF.Cos(GetStaffCirclingAngle(t)) + PointingPawX(t),
        PawYCellsAtSecond = static t => (0.07f + 0.045f * MathF.Sin(GetStaffCirclingAngle(t))) * GetStaffCirclingStrength(t) + PointingPawY(t),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (0.3f, 4), (0.6f, 4), (0.68f, -8), (1.05f, -6), (1.35f, 0)),
        EyeScaleXAtSecond = CreateCurve((0.66f, 1), (0.7f, 0.5f), (1.1f, 0.5f), (1.2f, 1)),
        TailDegreesAtSecond = static t => 12 * GetStaffCirclingStrength(t) * MathF.Sin(9 * t) + PointingTail(t),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        for (var i = 0; i < 3; i++)
        {
            if (!cast.HasJustReached(FirstFlameTime + SecondsBetweenFlames * i)) continue;
            var flame = staff.Spawn<Flame>(this, cast.StaffTip, cast.AttackValue, cast.TargetEnemyOrNest);
            flame.FlameIndex = i;
            flame.DiveStartAge = FirstFlameCirclingSeconds - CirclingDecreasePerFlame * i;
            flame.AimPoint = cast.AimPoint;
            flame.IsDiving = false;
        }
    }

    public override void Draw(SpellCast cast, BossPaint.Layer layer)
    {
        var strength = 0.6f * RiseAndFall(cast.Time, riseStart: 0.12f, riseEnd: 0.2f, fallStart: 0.6f, fallEnd: 0.66f);
        if (strength > 0) layer.Glow(cast.StaffTip, 16 + 32 * strength, LightColor, 0.8f);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) =>
        new(Shape.Ember, position, RandomBool ? LightColor : BossPaint.C("#ffb347"))
        {
            SizePx = GetRandom(2.5f, 5) * scale, Velocity = new Vector2(0, GetRandom(10, 30)),
        };

    /// <summary>Returns how large the circle is that the staff draws in the air, from 0 to 1.</summary>
    private static float GetStaffCirclingStrength(float time) => RiseAndFall(time, riseStart: 0.12f, riseEnd: 0.2f, fallStart: 0.56f, fallEnd: 0.64f);

    /// <summary>Returns where the staff is on the circle that it draws in the air, in radians.</summary>
    private static float GetStaffCirclingAngle(float time) => MathF.Tau * Math.Clamp((time - 0.15f) / 0.45f, 0, 1);

    private sealed class Flame : SpellEntity
    {
        private const float DiveSeconds = 0.26f;

        private static readonly string[] FlameSpriteNames = GetSpriteNames("spell-wisp/", count: 3);

        public int FlameIndex;
        public float DiveStartAge;
        public Vector2 AimPoint;
        public bool IsDiving;
        private Vector2 diveOrigin;

        protected override void Update(float dt)
        {
            var target = SpellTarget.TryCreate(TargetEnemyOrNest);
            if (target != null) AimPoint = target.Value.AimPoint;
            if (Age < DiveStartAge) CircleHero();
            else DiveAtTarget(isTargetPresent: target != null);
            if (GetRandom(0, 1) >= 0.4f) return;
            var particle = Spell.CreateParticle(Position, scale: 0.8f);
            particle.Life = 0.35f;
            Staff.Emit(particle);
        }

        public override void Draw(BossPaint paint)
        {
            paint.Over.Glow(Position, radius: 26, Spell.LightColor, 0.7f);
            DrawSprite(paint.Over, FlameSpriteNames[(int)(MathF.Sin(14 * Age) * 1.49f + 1.5f)], Position + new Vector2(0, 8));
        }

        /// <summary>Moves the flame around the hero. A new flame first comes from the staff.</summary>
        private void CircleHero()
        {
            var (sin, cos) = MathF.SinCos(5.5f * Age + FlameIndex * MathF.Tau / 3);
            var orbitPosition = Staff.HeroPx + new Vector2(88 * cos, 95 - 26 * sin) * SpellScale;
            Position = Vector2.Lerp(Position, orbitPosition, SmoothStep(Age, 0, 0.12f));
        }

        /// <summary>Moves the flame to the target, and hits it there. If the target has disappeared, the flame still bursts.</summary>
        private void DiveAtTarget(bool isTargetPresent)
        {
            if (!IsDiving) (IsDiving, diveOrigin) = (true, Position);
            var progress = MathF.Min(1, (Age - DiveStartAge) / DiveSeconds);
            // Fly in an arc. The first flame (0) rises high above the start and the target, and the last one (2) flies low.
            var arcHeight = (110 - 85 * FlameIndex) * SpellScale;
            var curvePoint = new Vector2((diveOrigin.X + AimPoint.X) / 2, MathF.Max(diveOrigin.Y, AimPoint.Y) + arcHeight);
            Position = Vector2.Lerp(Vector2.Lerp(diveOrigin, curvePoint, progress), Vector2.Lerp(curvePoint, AimPoint, progress), progress);
            if (progress < 1) return;
            IsDone = true;
            // HitTarget does nothing when the target has disappeared. Show at least a burst then.
            HitTarget(TargetEnemyOrNest, Spell.MainHit);
            // The flame hits the target's body. The ground is about 40 pixels below.
            HitBushesAndOtherHazards(Position - new Vector2(0, 40), radiusPx: 60);
            if (!isTargetPresent) Staff.Burst(Spell, Position, strength: 0.8f);
        }
    }
}
