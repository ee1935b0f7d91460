using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>The staff gathers light from above and sends it out as a beam through all on its way.</summary>
public sealed class SunSpell() : Spell("sun", 1.35f, 62, "#ffbe2e", "#fff2b0", "#8a5a2b")
{
    private static readonly float[] Pulses = [0.74f, 0.86f, 0.98f];
    private static readonly Color White = BossPaint.C("#fffbe8");
    private static readonly Func<float, float> Out = Keys(0.56f, 0, 0.66f, 0.08f, 1.08f, 0.06f, 1.35f, 0);

    public override SpellHit Hit { get; } = new(0.8f) { Quiet = true };

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = Keys(0.1f, 0.1f, 0.3f, -0.1f, 0.56f, -0.1f, 0.66f, 1.15f, 1.08f, 1.15f, 1.35f, 0.1f),
        Pdx = static t => Out(t) + 0.006f * MathF.Sin(90 * t) * Env(t, 0.68f, 0.72f, 1.04f, 1.08f),
        Pdy = Keys(0.1f, 0, 0.3f, 0.16f, 0.56f, 0.16f, 0.66f, 0.02f, 1.08f, 0.02f, 1.35f, 0),
        BodyZ = Keys(0.1f, 0, 0.3f, 5, 0.56f, 5, 0.66f, -4, 0.72f, 5, 1.08f, 5, 1.35f, 0),
        Squint = Keys(0.6f, 1, 0.66f, 0.45f, 1.08f, 0.45f, 1.18f, 1),
        Tail = Keys(0.1f, 0, 0.3f, 10, 0.66f, -15, 1.08f, -12, 1.35f, 0),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        foreach (var pulse in Pulses)
            if (cast.Crossed(pulse)) Pulse(staff, cast);
        if (Beam(cast.T) <= 0 || R(0, 1) >= 0.6f) return;
        var (sin, cos) = MathF.SinCos(MathF.PI + R(-2.4f, 2.4f));
        staff.Emit(new SpellBit(SpellBit.Shape.Spark, cast.Aim, Light) { Vel = new Vector2(cos, sin) * 140, Drag = 5, Life = 0.35f, Size = R(3, 5.5f) });
    }

    public override void Draw(SpellCast cast, BossPaint.Layer over)
    {
        var (tip, t) = (cast.Tip, cast.T);
        var charge = Env(t, 0.3f, 0.56f, 0.62f, 0.68f);
        if (charge > 0) over.Glow(tip, 16 + 32 * charge, Light, 0.8f);
        var shafts = Env(t, 0.22f, 0.34f, 0.54f, 0.62f);
        for (var i = 0; i < 4 && shafts > 0; i++)
        {
            var top = tip + new Vector2(85 * i - 130, 260);
            var (above, below) = (Light.WithAlpha(0), Light.Fade(0.6f * shafts));
            over.QuadG(top - new Vector2(16, 0), top + new Vector2(16, 0), tip + new Vector2(4, 0), tip - new Vector2(4, 0), above, above, below, below);
        }
        var beam = Beam(t);
        if (beam <= 0) return;
        var end = Vector2.Lerp(tip, cast.Aim, Ramp(t, 0.66f, 0.71f));
        var width = beam * (16 + 3 * MathF.Sin(60 * t));
        over.Line(tip.X, tip.Y, end.X, end.Y, width + 8, Ink);
        over.Line(tip.X, tip.Y, end.X, end.Y, width + 3, Light);
        over.Line(tip.X, tip.Y, end.X, end.Y, 0.45f * width, White);
        over.Glow(tip, 30 * beam, Core, 0.9f);
        over.Glow(end, 42 * beam, Light, 0.8f);
    }

    public override SpellBit Bit(Vector2 at, float scale) => R(0, 1) < 0.6f
        ? new SpellBit(SpellBit.Shape.Leaf, at, Light) { Size = R(3.5f, 6.5f) * scale, Spin = R(-5, 5), Gravity = 50 }
        : new SpellBit(SpellBit.Shape.Dot, at, Accent) { Size = R(2, 3.5f) * scale, Gravity = 120 };

    private static float Beam(float t) => Env(t, 0.66f, 0.7f, 1.04f, 1.1f);

    private void Pulse(HeroStaff staff, SpellCast cast)
    {
        var way = cast.Aim - cast.Tip;
        for (var i = 0; i < staff.Targets.Count; i++)
        {
            var one = staff.Targets[i];
            var along = Math.Clamp(Vector2.Dot(one.Aim - cast.Tip, way) / MathF.Max(1, way.LengthSquared()), 0, 1);
            if (Vector2.Distance(one.Aim, cast.Tip + along * way) < 0.5f * one.Radius + 34 * HeroStaff.U)
                staff.HitRef(one.Who, Hit, cast.Atk, this);
        }
    }
}
