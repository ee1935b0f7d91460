using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Three wisps are stirred up, circle the hero and dive at the target.</summary>
public sealed class FireSpell() : Spell("fire", 1.35f, 66, "#ff8a3a", "#ffe79c", "#ffc847")
{
    private static readonly Func<float, float> Lean = Keys(0.6f, 0, 0.68f, 0.85f, 1.05f, 0.8f, 1.35f, 0),
        Out = Keys(0.6f, 0, 0.68f, 0.07f, 1.05f, 0.06f, 1.35f, 0), Up = Keys(0.6f, 0, 0.68f, 0.03f, 1.05f, 0.03f, 1.35f, 0),
        Back = Keys(0.6f, 0, 0.68f, -22, 1.05f, -18, 1.35f, 0);

    public override SpellHit Hit { get; } = new(0.9f);

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = static t => 0.15f + 0.3f * Stirs(t) * MathF.Sin(Round(t)) + Lean(t),
        Pdx = static t => 0.045f * Stirs(t) * MathF.Cos(Round(t)) + Out(t),
        Pdy = static t => (0.07f + 0.045f * MathF.Sin(Round(t))) * Stirs(t) + Up(t),
        BodyZ = Keys(0.1f, 0, 0.3f, 4, 0.6f, 4, 0.68f, -8, 1.05f, -6, 1.35f, 0),
        Squint = Keys(0.66f, 1, 0.7f, 0.5f, 1.1f, 0.5f, 1.2f, 1),
        Tail = static t => 12 * Stirs(t) * MathF.Sin(9 * t) + Back(t),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        for (var i = 0; i < 3; i++)
        {
            if (!cast.Crossed(0.22f + 0.12f * i)) continue;
            var wisp = staff.Spawn<Wisp>(this, cast.Tip, cast.Atk, cast.Target);
            wisp.I = i;
            wisp.Go = 0.48f - 0.04f * i;
            wisp.Aim = cast.Aim;
            wisp.Launched = false;
        }
    }

    public override void Draw(SpellCast cast, BossPaint.Layer over)
    {
        var charge = 0.6f * Env(cast.T, 0.12f, 0.2f, 0.6f, 0.66f);
        if (charge > 0) over.Glow(cast.Tip, 16 + 32 * charge, Light, 0.8f);
    }

    public override SpellBit Bit(Vector2 at, float scale) =>
        new(SpellBit.Shape.Ember, at, Even ? Light : BossPaint.C("#ffb347")) { Size = R(2.5f, 5) * scale, Vel = new Vector2(0, R(10, 30)) };

    private static float Stirs(float t) => Env(t, 0.12f, 0.2f, 0.56f, 0.64f);

    private static float Round(float t) => MathF.Tau * Math.Clamp((t - 0.15f) / 0.45f, 0, 1);

    private sealed class Wisp : SpellThing
    {
        private const float Dive = 0.26f;

        private static readonly string[] Art = Names("spell-wisp/", 3);

        public int I;
        /// <summary>When it leaves the hero.</summary>
        public float Go;
        public Vector2 Aim;
        public bool Launched;
        private Vector2 from;

        protected override void Step(float dt)
        {
            var target = SpellTarget.Of(Target);
            if (target != null) Aim = target.Value.Aim;
            if (Age < Go) Circle();
            else DiveAt(target != null);
            if (R(0, 1) >= 0.4f) return;
            var bit = Spell.Bit(At, 0.8f);
            bit.Life = 0.35f;
            Staff.Emit(bit);
        }

        public override void Draw(BossPaint paint)
        {
            paint.Over.Glow(At, 26, Spell.Light, 0.7f);
            Show(paint.Over, Art[(int)(MathF.Sin(14 * Age) * 1.49f + 1.5f)], At + new Vector2(0, 8));
        }

        private void Circle()
        {
            var (sin, cos) = MathF.SinCos(5.5f * Age + I * MathF.Tau / 3);
            var place = Staff.HeroPx + new Vector2(88 * cos, 95 - 26 * sin) * U;
            At = Vector2.Lerp(At, place, Ramp(Age, 0, 0.12f));
        }

        private void DiveAt(bool seen)
        {
            if (!Launched) (Launched, from) = (true, At);
            var h = MathF.Min(1, (Age - Go) / Dive);
            var over = new Vector2((from.X + Aim.X) / 2, MathF.Max(from.Y, Aim.Y) + (110 - 85 * I) * U);
            At = Vector2.Lerp(Vector2.Lerp(from, over, h), Vector2.Lerp(over, Aim, h), h);
            if (h < 1) return;
            Dead = true;
            Staff.HitRef(Target, Spell.Hit, Atk, Spell);
            Staff.StrikeHazards(At - new Vector2(0, 40), 60);
            if (!seen) Staff.Burst(Spell, At, 0.8f);
        }
    }
}
