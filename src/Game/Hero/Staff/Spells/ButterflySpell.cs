using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Six butterflies flutter to the target, hit it once each and dance around it.</summary>
public sealed class ButterflySpell() : Spell("butterfly", 1.3f, 70, "#ff86ab", "#ffe4ee", "#ffc0d3")
{
    private const int Count = 6;

    public override SpellHit Hit { get; } = new(0.4f) { Quiet = true };

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = Keys(0.1f, 0.1f, 0.3f, -0.4f, 0.38f, -0.4f, 0.7f, 1, 1, 0.95f, 1.3f, 0.1f),
        Pdx = Keys(0.38f, -0.02f, 0.7f, 0.08f, 1, 0.07f, 1.3f, 0),
        Pdy = Keys(0.1f, 0, 0.3f, 0.12f, 0.38f, 0.12f, 0.7f, 0.02f, 1, 0.02f, 1.3f, 0),
        BodyZ = Keys(0.1f, 0, 0.3f, 6, 0.38f, 6, 0.7f, -9, 1, -7, 1.3f, 0),
        Squint = Keys(0.68f, 1, 0.72f, 0.5f, 1, 0.5f, 1.1f, 1),
        Tail = Keys(0.1f, 0, 0.3f, 14, 0.7f, -22, 1, -18, 1.3f, 0),
        Flap = static t => (8 + 40 * Env(t, 0.1f, 0.2f, 0.65f, 0.75f), 0.5f + 0.5f * Env(t, 0.1f, 0.2f, 0.65f, 0.75f)),
    };

    public override StaffPiece[] Pieces { get; } =
        [new("staff-piece-butterfly-l", -6, 73, -1), new("staff-piece-butterfly-r", 7, 73, 1)];

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        for (var i = 0; i < Count; i++)
        {
            if (!cast.Crossed(0.42f + 0.045f * i)) continue;
            var one = staff.Spawn<Butterfly>(this, cast.Tip, cast.Atk, cast.Target);
            one.I = i;
            one.From = cast.Tip;
            one.Aim = cast.Aim;
            one.Size = 1;
            one.Spent = false;
        }
    }

    public override SpellBit Bit(Vector2 at, float scale) => new(Even ? SpellBit.Shape.Heart : SpellBit.Shape.Spark, at, LightOrAccent)
    {
        Size = R(3, 6) * scale, Spin = R(-3, 3), Vel = new Vector2(0, R(5, 20)),
    };

    private sealed class Butterfly : SpellThing
    {
        private const float Arrives = 0.32f;

        private static readonly string[][] Art = [Names("spell-butterfly-0/", 3), Names("spell-butterfly-1/", 3)];

        public int I;
        public Vector2 From, Aim;
        /// <summary>How wide it dances.</summary>
        public float Size;
        public bool Spent;

        protected override void Step(float dt)
        {
            if (SpellTarget.Of(Target) is { } one) (Aim, Size) = (one.Aim, Math.Clamp(one.Radius / (40 * U), 1, 2.6f));
            if (Age >= 0.88f - 0.025f * I)
            {
                Dead = true;
                for (var i = 0; i < 3; i++)
                {
                    Staff.Emit(new SpellBit(SpellBit.Shape.Heart, At, I % 2 == 1 ? Spell.Accent : Spell.Light)
                    {
                        Vel = new Vector2(R(-40, 40), R(30, 70)), Life = 0.6f, Size = R(4, 6.5f),
                    });
                }
            }
            else if (Age < Arrives)
            {
                var s = Age / Arrives;
                At = Vector2.Lerp(From, Orbit(Arrives), Ramp(s, 0, 1)) - new Vector2(0, 18 * U * MathF.Sin(MathF.Tau * s + I));
            }
            else
            {
                if (!Spent) Staff.HitRef(Target, Spell.Hit, Atk, Spell);
                Spent = true;
                At = Orbit(Age);
            }
        }

        public override void Draw(BossPaint paint) =>
            Show(paint.Over, Art[I % 2][(int)((1 - MathF.Abs(MathF.Sin(40 * Age + 1.3f * I))) * 2.99f)], At);

        private Vector2 Orbit(float t)
        {
            var (sin, cos) = MathF.SinCos(6 * (t - Arrives) + I * MathF.Tau / Count);
            return Aim + new Vector2(48 * cos, 30 * sin) * (Size * U);
        }
    }
}
