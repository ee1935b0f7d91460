using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses;

// The hero in the arena: he neither leaves it nor stands in the boss.
public sealed partial class BossCore
{
    /// <summary>So near it touches the hero.</summary>
    private const float TouchGap = 5;

    private const float LeaveGap = 10, LeaveStep = 6.5f;
    private const int LeaveSteps = 80;

    /// <summary>Nobody gets so far out in one step: the hero was put there.</summary>
    private const float Carried = 3 * GameUnits.HtmlCellPx;

    /// <summary>The hero, as the last frame left him.</summary>
    private Vector2 stood;

    /// <summary>Where its body touches the hero when it stands on a point.</summary>
    public Disc TouchFrom(Vector2 at) => new(at, Def.Foot.X + TouchGap);

    /// <summary>Puts the hero somewhere, as far as walls let him.</summary>
    public void SetHero(float px, float py)
    {
        if (!HeroOff && !Over) MoveHero(BossBrain.Clamp(new Vector2(px, py), BossBrain.Area));
    }

    /// <summary>Where the hero would stand if he leant against the body; null when nobody bumps into it.</summary>
    public Vector2? Against()
    {
        if (BodyOff) return null;
        var (far, least) = (FromHero(), Def.Foot.X + HeroFoot);
        var way = far <= 0.000001f ? new Vector2(0, -BossBrain.FloorY) : new Vector2(HeroX - X, HeroY - Y) / far;
        return new Vector2(X, Y) + least * way;
    }

    /// <summary>The hero may be there, as far as edge and walls of the arena go.</summary>
    public bool IsOpen(Vector2 at) => BossBrain.Clamp(at, BossBrain.Area) == at && hero?.HitsTerrain(Paint.U(at.X, at.Y)) != true;

    /// <summary>Walks a hero who ended a dash inside the body out of it, on in his direction.</summary>
    public void ExitBody(Vector2 dir)
    {
        if (hero == null || BodyOff || HeroOff || Over) return;
        for (var i = 0; i < LeaveSteps && FromHero() < Def.Foot.X + HeroFoot + LeaveGap; i++)
        {
            var before = hero.Object.WorldPosition;
            hero.MoveBody(dir * GameUnits.HtmlPxToUnits(LeaveStep));
            ReadHero();
            if (Vector2.Distance(before, hero.Object.WorldPosition) < 0.00001f) break;
        }
        PushOut();
    }

    /// <summary>
    /// Only who steers outwards leaves the arena. A dash, a glide on ice or a push ends at its edge; who stands between edge and
    /// gate already gets no farther. A hero who is thrown back by a blow comes all the way in.
    /// </summary>
    private void HoldHero()
    {
        ReadHero();
        var here = new Vector2(HeroX, HeroY);
        if (hero != null && !HeroOff && !Over && BossBrain.Area.Grow(Carried).Contains(here))
        {
            var knocked = field?.HeroHealth is { IsKnocked: true };
            var way = knocked || HeroDash.Dashing || hero.InputLocked ? Vector2.Zero : FieldInput.Move;
            var (low, high) = (BossBrain.Area.Min, BossBrain.Area.Max);
            if (!knocked) (low, high) = (Vector2.Min(low, stood), Vector2.Max(high, stood));
            var held = new Vector2(Held(here.X, way.X, low.X, high.X), Held(here.Y, way.Y, low.Y, high.Y));
            if (held != here) hero.Object.WorldPosition = Paint.U(held.X, held.Y);
            ReadHero();
        }
        stood = new Vector2(HeroX, HeroY);

        static float Held(float at, float way, float low, float high) =>
            at < low && way >= 0 ? low : at > high && way <= 0 ? high : at;
    }

    private void ReadHero()
    {
        field = GameField.Instance;
        hero = field?.Hero;
        if (hero != null) (HeroX, HeroY) = Parts(Paint.Px(hero.Object.WorldPosition));
    }

    private void PushOut()
    {
        if (HeroOff || hero == null || HeroDash.Dashing || field?.HeroHealth is { IsDown: true } || Against() is not { } edge) return;
        var (far, least) = (FromHero(), Def.Foot.X + HeroFoot);
        if (far >= least) return;
        MoveHero(edge);
        KeepInside();
        if (FromHero() < MathF.Min(far, least - 0.2f) + 0.1f) SlipPast(BossBrain.Angle(X, Y, edge.X, edge.Y), least);
    }

    /// <summary>With a wall behind him he comes out on the nearest side that is free.</summary>
    private void SlipPast(float angle, float least)
    {
        const int Sides = 36;
        for (var i = 1; i <= Sides; i++)
        {
            var to = BossBrain.Off(X, Y, angle + (i % 2 == 0 ? i : -i - 1) * MathF.PI / Sides, least);
            if (!IsOpen(to)) continue;
            hero!.Object.WorldPosition = Paint.U(to.X, to.Y);
            ReadHero();
            return;
        }
    }

    private void TouchHero()
    {
        if (WakeT <= 0 && !BodyOff && !HeroDash.Dashing && TouchFrom(new(X, Y)).Strikes(new(HeroX, HeroY)))
            Hurt(Atk * Def.ContactDamage, X, Y);
    }

    private void KeepInside()
    {
        if (hero == null) return;
        var here = new Vector2(HeroX, HeroY);
        var inside = BossBrain.Clamp(here, BossBrain.Area);
        if (inside == here) return;
        hero.Object.WorldPosition = Paint.U(inside.X, inside.Y);
        ReadHero();
    }

    private void MoveHero(Vector2 to)
    {
        if (hero == null) return;
        hero.MoveBody(Paint.U(to.X, to.Y) - hero.Object.WorldPosition);
        ReadHero();
    }

    private float FromHero() => BossBrain.Flat(X, Y, HeroX, HeroY);

    private static (float X, float Y) Parts(Vector2 p) => (p.X, p.Y);
}
