using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>A paw of jelly drops on the target, bursts and pats it eight times.</summary>
public sealed class PawSpell() : Spell("paw", 1.5f, 64, "#ff7f9a", "#ffe1e6", "#ffb3c1")
{
    private static readonly Func<float, float> Lean = Keys(0.1f, 0.1f, 0.3f, 0.9f, 1.25f, 0.85f, 1.5f, 0.1f);

    public override SpellHit Hit { get; } = new(0.35f) { Quiet = true, NoFx = true };

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = static t => Lean(t) + 0.08f * MathF.Sin(30 * t) * Holds(t),
        Pdx = Keys(0.1f, 0, 0.3f, 0.08f, 1.25f, 0.07f, 1.5f, 0),
        Pdy = Keys(0.1f, 0, 0.3f, 0.05f, 1.25f, 0.04f, 1.5f, 0),
        BodyZ = Keys(0.1f, 0, 0.3f, -6, 0.76f, -6, 0.8f, -1, 1.25f, -4, 1.5f, 0),
        Sx = Keys(0.74f, 1, 0.78f, 1.05f, 0.86f, 1),
        Sy = Keys(0.74f, 1, 0.78f, 0.94f, 0.86f, 1),
        Squint = Keys(0.72f, 1, 0.76f, 0.45f, 1.25f, 0.45f, 1.35f, 1),
        Tail = static t => 10 * MathF.Sin(15 * t) * Holds(t),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.Crossed(0.34f)) return;
        var jelly = staff.Spawn<Jelly>(this, cast.Aim, cast.Atk, cast.Target);
        (jelly.Size, jelly.Popped, jelly.N) = (1, false, 0);
    }

    public override void Draw(SpellCast cast, BossPaint.Layer over)
    {
        var link = Env(cast.T, 0.3f, 0.38f, 0.72f, 0.78f);
        if (link > 0) over.DashLine(cast.Tip.X, cast.Tip.Y, cast.Aim.X, cast.Aim.Y, 4, Light.Fade(0.8f * link), 3, 9, -60 * cast.T);
    }

    public override SpellBit Bit(Vector2 at, float scale) => new(Even ? SpellBit.Shape.Paw : SpellBit.Shape.Dot, at, LightOrAccent)
    {
        Size = R(3.5f, 6.5f) * scale, Spin = R(-2, 2), Vel = new Vector2(0, R(5, 15)),
    };

    private static float Holds(float t) => Env(t, 0.32f, 0.4f, 0.7f, 0.78f);

    /// <summary>It stays on the target's middle.</summary>
    private sealed class Jelly : SpellThing
    {
        private const int Pats = 8;

        public float Size;
        public bool Popped;
        public int N;

        /// <summary>The time of its cast.</summary>
        private float T => Age + 0.34f;

        protected override void Step(float dt)
        {
            var target = SpellTarget.Of(Target);
            if (target is { } one) (At, Size) = (one.Aim, Math.Clamp(one.Height / (110 * U), 1, 2.6f));
            if (!Popped && T >= 0.78f) Burst();
            for (; N < Pats && T >= 0.82f + 0.065f * N; N++)
            {
                var (sin, cos) = MathF.SinCos(R(0, MathF.Tau));
                Staff.Emit(new SpellBit(SpellBit.Shape.Paw, At + new Vector2(cos, 0.8f * sin) * (Size * R(6, 30) * U), N % 2 == 1 ? Spell.Light : Spell.Accent)
                {
                    Life = 0.55f, Size = R(8, 11) * MathF.Sqrt(Size), Fade = 3, Rot = R(-1.5f, 1.5f), Shrink = false,
                });
                if (target != null) Staff.HitRef(Target, Spell.Hit, Atk, Spell);
            }
            Dead = N >= Pats;
        }

        public override void Draw(BossPaint paint)
        {
            if (Popped) return;
            var size = BackOut(Age / 0.16f) * (1 + 0.14f * Ramp(T, 0.5f, 0.78f) * MathF.Sin(70 * T)) * Size;
            var at = At + new Vector2(0, 6);
            paint.Over.Glow(at, 54 * U * size, Spell.Light, 0.5f);
            Show(paint.Over, "spell-jelly", at, size, 0.87f);
        }

        private void Burst()
        {
            Popped = true;
            var at = At + new Vector2(0, 6);
            Staff.Emit(new SpellBit(SpellBit.Shape.Ring, at, Spell.Light) { Grow = 50, Life = 0.3f, Size = 20, Shrink = false });
            for (var i = 0; i < 10; i++)
            {
                Staff.Emit(new SpellBit(SpellBit.Shape.Drip, at + new Vector2(R(-14, 14), 0), R(0, 1) < 0.5f ? Spell.Light : Spell.Accent)
                {
                    Vel = new Vector2(R(-170, 170), R(120, 260)), Gravity = 600, Life = 0.6f, Size = R(3.5f, 6), Shrink = false,
                });
            }
        }
    }
}
