using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Collects light from above, and sends out a beam that hits everything between the staff and the target.</summary>
public sealed class SunSpell() : Spell("sun", 1.35f, 62, "#ffbe2e", "#fff2b0", "#8a5a2b")
{
    // Seconds since the cast began. The hero raises the staff, collects light, and swings the staff forward. Then the beam burns until he lowers it.
    private const float RaisedTime = 0.3f, SwingTime = 0.56f, BeamStart = 0.66f, BeamEnd = 1.08f, CastEnd = 1.35f;
    private const float BeamHalfWidthPx = 34 * SpellScale;

    private static readonly float[] HitTimes = [0.74f, 0.86f, 0.98f];
    private static readonly Color BeamCenterColor = BossPaint.C("#fffbe8");
    private static readonly Func<float, float> PawReach = CreateCurve((SwingTime, 0), (BeamStart, 0.08f), (BeamEnd, 0.06f), (CastEnd, 0));

    public override SpellHit MainHit { get; } = new(0.8f) { IsMinorHit = true };

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds since the cast began, value). The hero trembles a little while the beam burns.
        StaffTiltRadiansAtSecond = CreateCurve(
            (0.1f, 0.1f), (RaisedTime, -0.1f), (SwingTime, -0.1f), (BeamStart, 1.15f), (BeamEnd, 1.15f), (CastEnd, 0.1f)),
        PawXCellsAtSecond = static t =>
            PawReach(t) + 0.006f * MathF.Sin(90 * t) * RiseAndFall(t, riseStart: 0.68f, riseEnd: 0.72f, fallStart: 1.04f, BeamEnd),
        PawYCellsAtSecond = CreateCurve((0.1f, 0), (RaisedTime, 0.16f), (SwingTime, 0.16f), (BeamStart, 0.02f), (BeamEnd, 0.02f), (CastEnd, 0)),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (RaisedTime, 5), (SwingTime, 5), (BeamStart, -4), (0.72f, 5), (BeamEnd, 5), (CastEnd, 0)),
        EyeScaleXAtSecond = CreateCurve((0.6f, 1), (BeamStart, 0.45f), (BeamEnd, 0.45f), (1.18f, 1)),
        TailDegreesAtSecond = CreateCurve((0.1f, 0), (RaisedTime, 10), (BeamStart, -15), (BeamEnd, -12), (CastEnd, 0)),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        foreach (var time in HitTimes)
            if (cast.HasJustReached(time)) HitTargetsInBeam(staff, cast);
        // While the beam burns, a spark flies off the target in 60 % of the frames, in nearly any direction.
        if (GetBeamStrength(cast.Time) <= 0 || GetRandom(0, 1) >= 0.6f) return;
        var (sin, cos) = MathF.SinCos(MathF.PI + GetRandom(-2.4f, 2.4f));
        staff.Emit(new SpellParticle(Shape.Spark, cast.AimPoint, LightColor)
        {
            Velocity = new Vector2(cos, sin) * 140, Drag = 5, Life = 0.35f, SizePx = GetRandom(3, 5.5f),
        });
    }

    public override void Draw(SpellCast cast, BossPaint.Layer layer)
    {
        var tip = cast.StaffTip;
        var chargeStrength = RiseAndFall(cast.Time, RaisedTime, SwingTime, fallStart: 0.62f, fallEnd: 0.68f);
        if (chargeStrength > 0) layer.Glow(tip, 16 + 32 * chargeStrength, LightColor, 0.8f);
        // Four shafts of light come from above and meet at the tip of the staff.
        var shaftOpacity = RiseAndFall(cast.Time, riseStart: 0.22f, riseEnd: 0.34f, fallStart: 0.54f, fallEnd: 0.62f);
        var (topColor, bottomColor) = (LightColor.WithAlpha(0), LightColor.Fade(0.6f * shaftOpacity));
        var (halfTop, halfBottom) = (new Vector2(16, 0), new Vector2(4, 0));
        for (var i = 0; i < 4 && shaftOpacity > 0; i++)
        {
            var top = tip + new Vector2(85 * i - 130, 260);
            layer.QuadG(top - halfTop, top + halfTop, tip + halfBottom, tip - halfBottom, topColor, topColor, bottomColor, bottomColor);
        }
        // The beam has a dark outline, a bright middle and a light at each end. It reaches the target within a moment.
        var beamStrength = GetBeamStrength(cast.Time);
        if (beamStrength <= 0) return;
        var end = Vector2.Lerp(tip, cast.AimPoint, SmoothStep(cast.Time, BeamStart, end: 0.71f));
        var width = beamStrength * (16 + 3 * MathF.Sin(60 * cast.Time));
        layer.Line(tip.X, tip.Y, end.X, end.Y, width + 8, Ink);
        layer.Line(tip.X, tip.Y, end.X, end.Y, width + 3, LightColor);
        layer.Line(tip.X, tip.Y, end.X, end.Y, 0.45f * width, BeamCenterColor);
        layer.Glow(tip, 30 * beamStrength, CoreColor, 0.9f);
        layer.Glow(end, 42 * beamStrength, LightColor, 0.8f);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) => GetRandom(0, 1) < 0.6f
        ? new SpellParticle(Shape.Leaf, position, LightColor) { SizePx = GetRandom(3.5f, 6.5f) * scale, RotationSpeed = GetRandom(-5, 5), Gravity = 50 }
        : new SpellParticle(Shape.Dot, position, AccentColor) { SizePx = GetRandom(2, 3.5f) * scale, Gravity = 120 };

    private static float GetBeamStrength(float time) => RiseAndFall(time, BeamStart, riseEnd: 0.7f, fallStart: 1.04f, fallEnd: 1.1f);

    private void HitTargetsInBeam(HeroStaff staff, SpellCast cast)
    {
        var beam = cast.AimPoint - cast.StaffTip;
        for (var i = 0; i < staff.Targets.Count; i++)
        {
            var target = staff.Targets[i];
            var toTarget = target.AimPoint - cast.StaffTip;
            var beamShare = Math.Clamp(Vector2.Dot(toTarget, beam) / MathF.Max(1, beam.LengthSquared()), 0, 1);
            var nearestPoint = cast.StaffTip + beamShare * beam;
            if (Vector2.Distance(target.AimPoint, nearestPoint) < 0.5f * target.Radius + BeamHalfWidthPx)
                HitTarget(staff, cast, target.Hittable);
        }
    }
}
