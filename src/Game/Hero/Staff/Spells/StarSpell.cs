using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>A star is thrown and bursts; its splinters bounce about and hit whom they meet.</summary>
public sealed class StarSpell() : Spell("star", 1, 62, "#ffc93f", "#fff6c9", "#6fbfdc")
{
    private static readonly SpellHit ShardHit = new(0.1f) { Quiet = true, NoFx = true };

    public override SpellHit Hit { get; } = new(1.2f) { Big = true };

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = Keys(0.1f, 0.1f, 0.28f, -0.25f, 0.36f, -0.25f, 0.42f, 1, 0.7f, 0.95f, 1, 0.1f),
        Pdx = Keys(0.36f, -0.02f, 0.42f, 0.09f, 0.7f, 0.08f, 1, 0),
        Pdy = Keys(0.1f, 0, 0.28f, 0.1f, 0.36f, 0.1f, 0.42f, 0.03f, 0.7f, 0.03f, 1, 0),
        BodyZ = Keys(0.1f, 0, 0.28f, 5, 0.36f, 5, 0.42f, -9, 0.7f, -7, 1, 0),
        Squint = Keys(0.4f, 1, 0.43f, 0.45f, 0.7f, 0.45f, 0.8f, 1),
        Tail = Keys(0.1f, 0, 0.28f, 12, 0.42f, -22, 0.7f, -18, 1, 0),
    };

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.Crossed(0.42f)) return;
        var star = staff.Spawn<Star>(this, cast.Tip, cast.Atk, cast.Target);
        star.From = cast.Tip;
        star.Ground = staff.HeroPx.Y;
        star.Aim = cast.Aim;
        star.Feet = cast.Feet;
    }

    public override void Draw(SpellCast cast, BossPaint.Layer over)
    {
        var charge = Env(cast.T, 0.2f, 0.38f, 0.42f, 0.44f);
        if (charge <= 0) return;
        over.Glow(cast.Tip, 16 + 32 * charge, Light, 0.8f);
        over.Twinkle(cast.Tip, 4 + 7 * charge, Core, 6 * cast.T);
    }

    public override SpellBit Bit(Vector2 at, float scale) =>
        new(Even ? SpellBit.Shape.Spark : SpellBit.Shape.Dot, at, Even ? Light : Core) { Size = R(3, 6.5f) * scale, Spin = R(-4, 4) };

    private sealed class Star : SpellThing
    {
        private const float Flight = 0.18f;

        public Vector2 From, Aim, Feet;
        /// <summary>How high the hero's feet were when he threw it.</summary>
        public float Ground;

        protected override void Step(float dt)
        {
            if (SpellTarget.Of(Target) is { } target) (Aim, Feet) = (target.Aim, target.Foot);
            var w = Age / Flight;
            var p = Math.Clamp(w, 0, 1);
            At = Vector2.Lerp(From, Aim, p);
            if (R(0, 1) < 0.8f)
            {
                var bit = Spell.Bit(At + new Vector2(R(-6, 6), R(-6, 6)), 1);
                (bit.Life, bit.Vel.X) = (R(0.25f, 0.4f), R(-30, 0));
                Staff.Emit(bit);
            }
            var hero = Staff.HeroPx.X;
            var under = new Vector2(hero + p * (Feet.X - hero), Ground + p * (Feet.Y - Ground));
            if (w <= 0.1f) return;
            var blocked = Staff.Solid(under);
            if (w < 1 && !blocked) return;
            Dead = true;
            if (!blocked) Staff.HitRef(Target, Spell.Hit, Atk, Spell);
            Staff.Burst(Spell, At, 1.2f);
            Staff.StrikeHazards(under, 60);
            Scatter(under, blocked ? 0.05f * (under.X - hero) : 0);
        }

        public override void Draw(BossPaint paint)
        {
            paint.Over.Glow(At, 34, Spell.Light, 0.7f);
            Show(paint.Over, "spell-star", At, rot: 16 * Age);
        }

        private void Scatter(Vector2 ground, float back)
        {
            for (var i = 0; i < 10; i++)
            {
                var shard = Spawn<Shard>(ground - new Vector2(back, 0));
                var (sin, cos) = MathF.SinCos(R(0, MathF.Tau));
                shard.Vel = new Vector2(cos, 0.6f * sin) * R(170, 330) * U;
                (shard.Z, shard.Vz) = (At.Y > ground.Y ? At.Y - ground.Y : 40, R(120, 260));
                shard.Rot = R(0, MathF.Tau);
                shard.Spin = R(-8, 8);
                shard.Look = i % 2;
                shard.Spent = false;
            }
        }
    }

    private sealed class Shard : SpellThing
    {
        private const float Lasts = 2;

        private static readonly string[] Art = Names("spell-shard-", 2);

        public Vector2 Vel;
        /// <summary>Height above the ground, and its speed.</summary>
        public float Z, Vz;
        public float Rot, Spin;
        public int Look;
        /// <summary>It hits once.</summary>
        public bool Spent;

        protected override void Step(float dt)
        {
            Dead = Age > Lasts;
            if (Dead) return;
            Vz -= 900 * dt;
            Z += Vz * dt;
            if (Z < 0) (Z, Vz, Vel) = (0, 0.62f * MathF.Abs(Vz), 0.86f * Vel);
            Staff.Slide(ref At, ref Vel, 0.8f, dt);
            Rot += Spin * dt;
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                var one = Staff.Targets[i];
                var way = At - one.Foot;
                var away = MathF.Max(1, way.Length());
                if (away > one.Radius + 10 * U || Z > one.Height) continue;
                var into = Vector2.Dot(Vel, way) / away;
                if (into < 0) Vel -= way * (2 * into / away);
                if (Spent) continue;
                Spent = true;
                Staff.HitRef(one.Who, ShardHit, Atk, Spell);
                Staff.Emit(new SpellBit(SpellBit.Shape.Spark, At + new Vector2(0, Z), Spell.Core) { Life = 0.25f, Size = 6 });
            }
        }

        public override void DrawGround(BossPaint.Layer floor) => floor.Oval(At.X, At.Y, 6, 2.5f, Color.Black.WithAlpha(0.25f));

        public override void Draw(BossPaint paint) =>
            Show(paint.Over, Art[Look], At + new Vector2(0, Z + 6), alpha: MathF.Min(1, 3 * (Lasts - Age)), rot: Rot);
    }
}
