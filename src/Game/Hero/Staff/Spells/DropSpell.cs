using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Hero.Staff.Curves;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>A cross little cloud rains twice on the target and ends with a bolt.</summary>
public sealed class DropSpell() : Spell("drop", 1.55f, 46, "#62b4e6", "#e8f7ff", "#a9dcf5")
{
    private const float Wide = 75 * HeroStaff.U, Usual = 190 * HeroStaff.U;

    private static readonly SpellHit Rain = new(0.45f) { Quiet = true };

    private static readonly Func<float, float> Lean = Keys(0.1f, 0.1f, 0.25f, -0.12f, 0.42f, -0.12f, 0.52f, 0.55f, 1.3f, 0.55f, 1.55f, 0.1f);

    public override SpellHit Hit { get; } = new(1.4f) { Big = true };

    public override StaffMotion Motion { get; } = new()
    {
        Tilt = static t => Lean(t) + 0.2f * MathF.Sin(20 * (t - 0.12f)) * Env(t, 0.12f, 0.18f, 0.38f, 0.44f),
        Pdx = Keys(0.42f, 0, 0.52f, 0.05f, 1.3f, 0.05f, 1.55f, 0),
        Pdy = Keys(0.1f, 0, 0.25f, 0.15f, 0.42f, 0.15f, 0.52f, 0.12f, 1.3f, 0.12f, 1.55f, 0),
        BodyZ = Keys(0.1f, 0, 0.25f, 6, 0.42f, 6, 0.52f, 0),
        Squint = Keys(1.06f, 1, 1.09f, 0.45f, 1.25f, 0.45f, 1.32f, 1),
        Tail = static t => 14 * MathF.Sin(12 * t) * Env(t, 0.12f, 0.2f, 0.4f, 0.48f),
    };

    public override StaffPiece[] Pieces { get; } = [new("staff-piece-drop", 29, 85)];

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.Crossed(0.36f)) return;
        var seed = staff.Spawn<Puff>(this, cast.Tip, cast.Atk, cast.Target);
        seed.From = cast.Tip;
        seed.Feet = cast.Feet;
        seed.Height = Usual;
        seed.Size = 1;
    }

    public override SpellBit Bit(Vector2 at, float scale) =>
        new(Even ? SpellBit.Shape.Drip : SpellBit.Shape.Dot, at, LightOrAccent) { Size = R(2.5f, 5.5f) * scale, Gravity = 160 };

    /// <summary>On its way over the target's head.</summary>
    private sealed class Puff : SpellThing
    {
        public Vector2 From, Feet;
        public float Height, Size;

        protected override void Step(float dt)
        {
            if (SpellTarget.Of(Target) is { } one)
            {
                Feet = one.Foot;
                Height = MathF.Max(Usual, 1.05f * one.Height + 40 * U);
                Size = Math.Clamp(one.Height / (150 * U), 1, 2.2f);
            }
            var p = Math.Clamp(Age / 0.16f, 0, 1);
            At = Vector2.Lerp(From, Feet + new Vector2(0, Height), p) + new Vector2(0, 30 * U * MathF.Sin(MathF.PI * p));
            if (p < 1) return;
            Dead = true;
            var cloud = Spawn<Cloud>(Feet);
            cloud.Height = Height;
            cloud.Size = Size;
            cloud.Waves = 0;
            cloud.Acc = 0;
            cloud.End = null;
        }

        public override void Draw(BossPaint paint) => Show(paint.Over, "spell-cloud", At, 0.33f);
    }

    private sealed class Cloud : SpellThing
    {
        private static readonly Color Shade = BossPaint.Rgba(60, 90, 130, 1), Flash = BossPaint.C("#ffe066");

        public float Height, Size;
        public int Waves;
        public float Acc;
        /// <summary>Where the lightning struck.</summary>
        public Vector2? End;

        /// <summary>Its clock began with the puff.</summary>
        private float T => Age + 0.5f;

        protected override void Step(float dt)
        {
            Dead = T > 1.55f;
            if (Dead) return;
            if (T is > 0.6f and < 1.28f) Drizzle(dt);
            if ((Waves == 0 && T >= 0.78f) || (Waves == 1 && T >= 0.94f))
            {
                Waves++;
                for (var i = 0; i < Staff.Targets.Count; i++)
                    if (Staff.Targets[i].In(At, Wide * Size)) Staff.HitRef(Staff.Targets[i].Who, Rain, Atk, Spell);
                Staff.StrikeHazards(At, Wide * Size);
            }
            else if (Waves == 2 && T >= 1.08f)
            {
                Waves++;
                Strike();
            }
        }

        public override void DrawGround(BossPaint.Layer floor)
        {
            var shade = Env(T, 0.55f, 0.7f, 1.28f, 1.45f);
            if (shade > 0) floor.Zone(At.X, At.Y, 0, Wide, Shade.Fade(0.18f * shade));
        }

        public override void Draw(BossPaint paint)
        {
            var middle = At + new Vector2(4 * MathF.Sin(2 * T), Height);
            Show(paint.Over, "spell-cloud", middle, BackOut((T - 0.5f) / 0.14f) * Size, 1 - Ramp(T, 1.3f, 1.55f));
            if (End is not { } end || T >= 1.2f) return;
            var alpha = 1 - (T - 1.06f) / 0.14f;
            var way = end - middle;
            ReadOnlySpan<Vector2> bolt =
                [middle - new Vector2(4, 20), middle + 0.35f * way + new Vector2(12, 0), middle + 0.6f * way - new Vector2(8, 0), end + new Vector2(4, 0)];
            // The numbers of its blow pop up in that very place.
            var layer = paint.AddLayer(DrawOrders.FieldTexts + 1);
            layer.Polyline(bolt, 9, Ink.Fade(alpha));
            layer.Polyline(bolt, 5, Flash.Fade(alpha));
        }

        private void Strike()
        {
            SpellTarget? nearest = null;
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                if (!Staff.Targets[i].In(At, Wide * Size) || SpellTarget.Of(Staff.Targets[i].Who) is not { } one) continue;
                if (nearest is not { } best || Vector2.Distance(one.Foot, At) < Vector2.Distance(best.Foot, At)) nearest = one;
            }
            End = nearest?.Aim ?? At + new Vector2(0, 20);
            Staff.HitRef(nearest?.Who, Spell.Hit, Atk, Spell);
        }

        private void Drizzle(float dt)
        {
            Acc += dt;
            for (var n = 0; n < 20 && Acc > 0.022f; n++)
            {
                Acc -= 0.022f;
                Staff.Emit(new SpellBit(SpellBit.Shape.Drip, At + new Vector2(Size * R(-50, 50) * U, Height - 22 * U), R(0, 1) < 0.5f ? Spell.Light : Spell.Accent)
                {
                    Vel = new Vector2(-20, -R(330, 420) * U), Size = R(3, 4.5f), Life = (Height - 40 * U) / (380 * U) + R(0, 0.1f), Shrink = false,
                });
            }
        }
    }
}
