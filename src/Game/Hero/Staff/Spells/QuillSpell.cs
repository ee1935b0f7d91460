using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>A whirlwind that chases whoever is near.</summary>
public sealed class QuillSpell() : Spell("quill", 1.05f, 52, "#a58fd8", "#efe8ff", "#6b5aa8")
{
    public override SpellHit Hit { get; } = new(0.55f);

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = Keys(0.1f, 0.1f, 0.3f, -0.35f, 0.38f, -0.35f, 0.46f, 1, 0.75f, 0.95f, 1.05f, 0.1f),
        Pdx = Keys(0.38f, -0.02f, 0.46f, 0.09f, 0.75f, 0.08f, 1.05f, 0),
        Pdy = Keys(0.1f, 0, 0.3f, 0.12f, 0.38f, 0.12f, 0.46f, 0.03f, 0.75f, 0.03f, 1.05f, 0),
        BodyZ = Keys(0.1f, 0, 0.3f, 6, 0.38f, 6, 0.46f, -9, 0.75f, -7, 1.05f, 0),
        Squint = Keys(0.44f, 1, 0.47f, 0.45f, 0.75f, 0.45f, 0.85f, 1),
        Tail = Keys(0.1f, 0, 0.3f, 14, 0.46f, -22, 0.75f, -18, 1.05f, 0),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.Crossed(0.46f)) return;
        var hero = staff.HeroPx;
        var way = new Vector2(cast.Aim.X - cast.Tip.X, cast.Feet.Y - hero.Y);
        way /= MathF.Max(1, way.Length());
        var tornado = staff.Spawn<Tornado>(this, hero + way * new Vector2(40, 20) * HeroStaff.U, cast.Atk, cast.Target);
        (tornado.Vel, tornado.Struck) = (way * 300 * HeroStaff.U, -99);
        tornado.Touched.Clear();
    }

    public override void Draw(SpellCast cast, BossPaint.Layer over)
    {
        var swirl = Env(cast.T, 0.22f, 0.4f, 0.46f, 0.48f);
        if (swirl > 0) over.Glow(cast.Tip, 14 + 20 * swirl, Light, 0.7f);
    }

    public override SpellBit Bit(Vector2 at, float scale) => Even
        ? new SpellBit(SpellBit.Shape.Leaf, at, Light) { Size = R(4, 7) * scale, Spin = R(-3, 3), Gravity = 30 }
        : new SpellBit(SpellBit.Shape.Dot, at, Accent) { Size = R(2, 4) * scale, Gravity = 120 };

    private sealed class Tornado : SpellThing
    {
        private const float Lasts = 3, Pause = 0.5f;

        private static readonly string[] Art = Names("spell-tornado/", 4);
        private static readonly Color Pale = BossPaint.C("#d9cff5");

        public readonly Dictionary<object, float> Touched = [];
        public Vector2 Vel;
        /// <summary>When it last struck what stands around.</summary>
        public float Struck;

        protected override void Step(float dt)
        {
            Dead = Age > Lasts;
            if (Dead) return;
            var target = SpellTarget.Of(Target) ?? Staff.Nearest(At, 600 * U);
            Target = target?.Who;
            if (target is { } prey && prey.Foot != At) Vel += Vector2.Normalize(prey.Foot - At) * (700 * U * dt);
            var speed = Vel.Length();
            if (speed > 340 * U) Vel *= 340 * U / speed;
            Staff.Slide(ref At, ref Vel, 0.6f, dt);
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                var one = Staff.Targets[i];
                if (Vector2.Distance(one.Foot, At) > one.Radius + 30 * U) continue;
                if (Touched.TryGetValue(one.Who, out var last) && Age - last < Pause) continue;
                Touched[one.Who] = Age;
                Staff.HitRef(one.Who, Spell.Hit, Atk, Spell);
            }
            if (Age - Struck > Pause)
            {
                Struck = Age;
                Staff.StrikeHazards(At, 30);
            }
            if (R(0, 1) >= 0.35f) return;
            Staff.Emit(new SpellBit(SpellBit.Shape.Leaf, At + new Vector2(R(-14, 14), R(16, 56)), R(0, 1) < 0.5f ? Spell.Light : Pale)
            {
                Vel = new Vector2(R(-30, 30) - 0.2f * Vel.X, R(-20, 20)), Life = 0.5f, Size = R(3.5f, 5.5f), Spin = R(-8, 8),
            });
        }

        public override void DrawGround(BossPaint.Layer floor) => floor.Oval(At.X, At.Y, 22, 8, Color.Black.WithAlpha(0.22f));

        public override void Draw(BossPaint paint)
        {
            var clear = Math.Clamp(Age / 0.2f, 0, 1) * (1 - Ramp(Age, 2.65f, Lasts));
            if (clear <= 0) return;
            var layer = paint.Actor(At.X, At.Y);
            layer.Glow(At + new Vector2(0, 36), 52, Spell.Light, 0.35f * clear);
            Show(layer, Art[(int)(12 * Age) % Art.Length], At, alpha: clear);
            var sway = 5 * MathF.Sin(9 * Age);
            for (var i = 0; i < 2; i++)
            {
                var round = 7 * Age + i * MathF.PI;
                var (sin, cos) = MathF.SinCos(round);
                layer.Leaf(At + new Vector2(sway + 32 * cos, 68 + 7 * sin), 6, round, (i == 0 ? Pale : Spell.Light).Fade(clear));
            }
        }
    }
}
