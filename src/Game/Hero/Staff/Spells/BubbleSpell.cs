using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>A stream of bubbles over all who stand close ahead.</summary>
public sealed class BubbleSpell() : Spell("bubble", 1.95f, 56, "#5cc6c0", "#e6fffb", "#ff9e88")
{
    private const float Reach = 276, Half = 0.5f;

    private static readonly float[] Waves = [0.6f, 0.9f, 1.2f, 1.5f];

    private static readonly Func<float, float> Lean = Keys(0.1f, 0.1f, 0.3f, 1.05f, 1.7f, 1.05f, 1.95f, 0.1f),
        Out = Keys(0.1f, 0, 0.3f, 0.09f, 1.7f, 0.09f, 1.95f, 0), Bow = Keys(0.1f, 0, 0.3f, -6, 1.7f, -6, 1.95f, 0);

    public override SpellHit Hit { get; } = new(0.6f) { Quiet = true };

    public override float Range => 240;

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = static t => Lean(t) + 0.07f * MathF.Sin(9 * t) * Pumps(t),
        Pdx = static t => Out(t) + 0.008f * MathF.Sin(9 * t + 1) * Pumps(t),
        Pdy = Keys(0.1f, 0, 0.3f, 0.03f, 1.7f, 0.03f, 1.95f, 0),
        BodyZ = static t => Bow(t) + 1.5f * MathF.Sin(9 * t) * Pumps(t),
        Squint = Keys(0.3f, 1, 0.36f, 0.7f, 1.65f, 0.7f, 1.75f, 1),
        Tail = static t => 10 * MathF.Sin(9 * t) * Pumps(t),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (Streams(cast)) Stream(staff, cast, dt);
        foreach (var wave in Waves)
            if (cast.Crossed(wave)) Wave(staff, cast);
    }

    public override void Draw(SpellCast cast, BossPaint.Layer over)
    {
        if (Streams(cast)) over.Glow(cast.Tip, 22, Light, 0.5f);
    }

    public override SpellBit Bit(Vector2 at, float scale) =>
        new(SpellBit.Shape.Bubble, at, Light) { Size = R(3, 7) * scale, Vel = new Vector2(R(-8, 8), R(15, 35)) };

    private static float Pumps(float t) => Env(t, 0.3f, 0.4f, 1.6f, 1.7f);

    private static bool Streams(SpellCast cast) => cast.T is > 0.35f and < 1.65f;

    private static float Angle(Vector2 way) => MathF.Atan2(way.Y, way.X);

    private void Stream(HeroStaff staff, SpellCast cast, float dt)
    {
        cast.Acc += dt;
        for (var n = 0; n < 20 && cast.Acc > 0.022f; n++)
        {
            cast.Acc -= 0.022f;
            var (sin, cos) = MathF.SinCos(Angle(cast.Aim - cast.Tip) + R(-0.16f, 0.16f));
            var (ahead, aside) = (R(360, 420) * HeroStaff.U, R(-55, 55) * HeroStaff.U);
            var look = R(0, 1) < 0.7f ? SpellBit.Shape.Bubble : SpellBit.Shape.PaleBubble;
            staff.Emit(new SpellBit(look, cast.Tip + new Vector2(R(-4, 4), R(-4, 4)), Light)
            {
                Vel = new Vector2(cos * ahead - sin * aside, sin * ahead + cos * aside + 10),
                Drag = 1.25f, Life = R(0.7f, 0.95f), Size = R(2.6f, 4.6f), Swell = 1.2f, Fade = 8, Pop = true,
            });
        }
    }

    private void Wave(HeroStaff staff, SpellCast cast)
    {
        var ahead = Angle(cast.Aim - cast.Tip);
        for (var i = 0; i < staff.Targets.Count; i++)
        {
            var way = staff.Targets[i].Aim - cast.Tip;
            if (way.Length() < Reach && MathF.Abs(MathF.IEEERemainder(Angle(way) - ahead, MathF.Tau)) < Half)
                staff.HitRef(staff.Targets[i].Who, Hit, cast.Atk, this);
        }
    }
}
