using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Blows a stream of bubbles that hits everything close in front of the hero.</summary>
public sealed class BubbleSpell() : Spell("bubble", 1.95f, 56, "#5cc6c0", "#e6fffb", "#ff9e88")
{
    private const float HitDistancePx = 276;
    /// <summary>Targets are hit if the angle between them and the aim is smaller than this. In radians.</summary>
    private const float HitHalfAngleRadians = 0.5f;
    private const float SecondsBetweenBubbles = 0.022f;
    private const float StaffSwayRadiansPerSecond = 9;

    /// <summary>Bubbles also rise slowly. In design pixels per second.</summary>
    private const float RisePxPerSecond = 10;

    private static readonly float[] HitTimes = [0.6f, 0.9f, 1.2f, 1.5f];

    private static readonly Func<float, float> StaffLean = CreateCurve((0.1f, 0.1f), (0.3f, 1.05f), (1.7f, 1.05f), (1.95f, 0.1f)),
        PawReach = CreateCurve((0.1f, 0), (0.3f, 0.09f), (1.7f, 0.09f), (1.95f, 0)), BodyLean = CreateCurve((0.1f, 0), (0.3f, -6), (1.7f, -6), (1.95f, 0));

    public override SpellHit MainHit { get; } = new(0.6f) { IsMinorHit = true };

    public override float RangePx => 240;

    public override CastMotion Motion { get; } = new()
    {
        // The hero points the staff forward until second 0.3 (StaffLean, PawReach and BodyLean). Then he moves it quickly up and down until second 1.7, as
        // if he pumped the bubbles out. The sine waves add this movement.
        StaffTiltRadiansAtSecond = static t => StaffLean(t) + 0.07f * MathF.Sin(StaffSwayRadiansPerSecond * t) * GetStaffSwayStrength(t),
        PawXCellsAtSecond = static t => PawReach(t) + 0.008f * MathF.Sin(StaffSwayRadiansPerSecond * t + 1) * GetStaffSwayStrength(t),
        // Each point of a curve is (seconds, value).
        PawYCellsAtSecond = CreateCurve((0.1f, 0), (0.3f, 0.03f), (1.7f, 0.03f), (1.95f, 0)),
        BodyDegreesAtSecond = static t => BodyLean(t) + 1.5f * MathF.Sin(StaffSwayRadiansPerSecond * t) * GetStaffSwayStrength(t),
        EyeScaleXAtSecond = CreateCurve((0.3f, 1), (0.36f, 0.7f), (1.65f, 0.7f), (1.75f, 1)),
        TailDegreesAtSecond = static t => 10 * MathF.Sin(StaffSwayRadiansPerSecond * t) * GetStaffSwayStrength(t),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (IsStreaming(cast)) EmitBubbles(staff, cast, dt);
        foreach (var time in HitTimes)
            if (cast.HasJustReached(time)) HitTargetsAhead(staff, cast);
    }

    public override void Draw(SpellCast cast, BossPaint.Layer layer)
    {
        if (IsStreaming(cast)) layer.Glow(cast.StaffTip, radius: 22, LightColor, 0.5f);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) =>
        new(Shape.Bubble, position, LightColor) { SizePx = GetRandom(3, 7) * scale, Velocity = new Vector2(GetRandom(-8, 8), GetRandom(15, 35)) };

    private static float GetStaffSwayStrength(float time) => RiseAndFall(time, riseStart: 0.3f, riseEnd: 0.4f, fallStart: 1.6f, fallEnd: 1.7f);

    private static bool IsStreaming(SpellCast cast) => cast.Time is > 0.35f and < 1.65f;

    private static float GetAngle(Vector2 direction) => MathF.Atan2(direction.Y, direction.X);

    /// <summary>Returns the difference between two directions, from 0 to π.</summary>
    private static float GetAngleBetween(float a, float b) => MathF.Abs(MathF.IEEERemainder(a - b, MathF.Tau));

    private void EmitBubbles(HeroStaff staff, SpellCast cast, float dt)
    {
        cast.SecondsSinceLastParticle += dt;
        for (var i = 0; i < 20 && cast.SecondsSinceLastParticle > SecondsBetweenBubbles; i++)
        {
            cast.SecondsSinceLastParticle -= SecondsBetweenBubbles;
            // The bubbles fly towards the target. A random angle and a sideways speed spread them.
            var (sin, cos) = MathF.SinCos(GetAngle(cast.AimPoint - cast.StaffTip) + GetRandom(-0.16f, 0.16f));
            var (forwardSpeed, sidewaysSpeed) = (GetRandom(360, 420) * SpellScale, GetRandom(-55, 55) * SpellScale);
            var shape = GetRandom(0, 1) < 0.7f ? Shape.Bubble : Shape.PaleBubble;
            staff.Emit(new SpellParticle(shape, cast.StaffTip + new Vector2(GetRandom(-4, 4), GetRandom(-4, 4)), LightColor)
            {
                Velocity = new Vector2(cos * forwardSpeed - sin * sidewaysSpeed, sin * forwardSpeed + cos * sidewaysSpeed + RisePxPerSecond),
                Drag = 1.25f, Life = GetRandom(0.7f, 0.95f), SizePx = GetRandom(2.6f, 4.6f), GrowthShareOverLife = 1.2f,
                FadeSteepness = 8, HasBurstRing = true,
            });
        }
    }

    private void HitTargetsAhead(HeroStaff staff, SpellCast cast)
    {
        var aimAngle = GetAngle(cast.AimPoint - cast.StaffTip);
        for (var i = 0; i < staff.Targets.Count; i++)
        {
            var toTarget = staff.Targets[i].AimPoint - cast.StaffTip;
            if (toTarget.Length() < HitDistancePx && GetAngleBetween(GetAngle(toTarget), aimAngle) < HitHalfAngleRadians)
                HitTarget(staff, cast, staff.Targets[i].Hittable);
        }
    }
}
