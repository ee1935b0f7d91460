using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>A seed grows into a ring of thorns that holds and bites.</summary>
public sealed class LeafSpell() : Spell("leaf", 0.95f, 84, "#7cc354", "#e6ffc2", "#c8e66d")
{
    private const float Radius = 85 * HeroStaff.U;

    public override SpellHit Hit { get; } = new(0.6f) { Quiet = true };

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = Keys(0.1f, 0.1f, 0.25f, -0.35f, 0.33f, -0.35f, 0.4f, 0.8f, 0.65f, 0.75f, 0.95f, 0.1f),
        Pdx = Keys(0.33f, -0.02f, 0.4f, 0.08f, 0.65f, 0.07f, 0.95f, 0),
        Pdy = Keys(0.1f, 0, 0.25f, 0.13f, 0.33f, 0.13f, 0.4f, 0.04f, 0.65f, 0.04f, 0.95f, 0),
        BodyZ = Keys(0.1f, 0, 0.25f, 6, 0.33f, 6, 0.4f, -8, 0.65f, -6, 0.95f, 0),
        Squint = Keys(0.38f, 1, 0.41f, 0.5f, 0.62f, 0.5f, 0.7f, 1),
        Tail = Keys(0.1f, 0, 0.25f, 12, 0.4f, -20, 0.65f, -15, 0.95f, 0),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.Crossed(0.38f)) return;
        var seed = staff.Spawn<Seed>(this, cast.Tip, cast.Atk, null);
        (seed.From, seed.To) = (cast.Tip, cast.Feet);
    }

    public override SpellBit Bit(Vector2 at, float scale) =>
        new(Even ? SpellBit.Shape.Leaf : SpellBit.Shape.Dot, at, LightOrAccent) { Size = R(3, 6.5f) * scale, Spin = R(-5, 5), Gravity = 40 };

    private sealed class Seed : SpellThing
    {
        public Vector2 From, To;

        protected override void Step(float dt)
        {
            var p = Math.Clamp(Age / 0.2f, 0, 1);
            At = Vector2.Lerp(From, To + new Vector2(0, 6), p) + new Vector2(0, 70 * U * MathF.Sin(MathF.PI * p));
            if (p < 1) return;
            Dead = true;
            var trap = Spawn<Trap>(To);
            (trap.Ticks, trap.Bitten) = (0, -99);
            Staff.Emit(new SpellBit(SpellBit.Shape.Ring, To, Spell.Light) { Grow = 80 * U, Flat = 0.35f, Life = 0.35f, Size = 10, Shrink = false });
            Staff.StrikeHazards(To, Radius);
            for (var i = 0; i < 4; i++)
            {
                Staff.Emit(new SpellBit(SpellBit.Shape.Dust, To + new Vector2(R(-14, 14), 4), Color.White)
                {
                    Vel = new Vector2(R(-50, 50), R(20, 50)), Life = 0.5f, Size = R(4, 6.5f),
                });
            }
        }

        public override void Draw(BossPaint paint) => Show(paint.Over, "spell-seed", At);
    }

    private sealed class Trap : SpellThing
    {
        private const float Holds = 1.77f, Lasts = 1.92f;

        private static readonly string[] Art = Names("spell-thorn-", 3);
        private static readonly Color Ground = BossPaint.C("#9ccf7a");

        /// <summary>How often it has bitten, and when last.</summary>
        public int Ticks;
        public float Bitten;

        protected override void Step(float dt)
        {
            Dead = Age > Lasts;
            if (Age >= Holds) return;
            var bites = Age >= 0.12f + 0.5f * Ticks;
            if (bites) (Bitten, Ticks) = (Age, Ticks + 1);
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                var one = Staff.Targets[i];
                if (!one.In(At, Radius)) continue;
                (one.Who as Field.IEnemy)?.SlowFor(0.25f);
                if (bites) Staff.HitRef(one.Who, Spell.Hit, Atk, Spell);
            }
        }

        public override void DrawGround(BossPaint.Layer floor)
        {
            var size = BackOut(Age / 0.14f) * (1 - Ramp(Age, Holds, Lasts));
            if (size <= 0.01f) return;
            var alpha = MathF.Min(size, 1);
            floor.Zone(At.X, At.Y, 0, Radius * size, Ground.Fade(0.33f * alpha));
            floor.StrokeZone(At.X, At.Y, Radius * size, 2.4f, Spell.Light.Fade(alpha), 7, 6, -20 * Age);
        }

        public override void Draw(BossPaint paint)
        {
            var grown = BackOut(Age / 0.14f) * (1 - Ramp(Age, Holds, Lasts));
            if (Age - Bitten < 0.12f) grown *= 1 + 0.6f * (1 - (Age - Bitten) / 0.12f);
            if (grown <= 0.05f) return;
            for (var i = 0; i < 12; i++)
            {
                var (sin, cos) = MathF.SinCos(2.4f * i);
                var at = At + new Vector2(cos, HeroStaff.FY * sin) * ((0.3f + 0.062f * (7 * i % 10)) * Radius);
                if (Show(paint.Actor(at.X, at.Y), Art[i % 3], at) is { } thorn) thorn.Scale *= new Vector2(1, grown);
            }
        }
    }
}
