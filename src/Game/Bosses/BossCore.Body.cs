using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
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

    /// <summary>Where its body touches the hero when it stands on a point.</summary>
    public Disc TouchFrom(Vector2 at) => new(at, Def.Foot.X + TouchGap);

    /// <summary>Puts the hero somewhere, as far as walls let him.</summary>
    public void SetHero(float px, float py)
    {
        if (!HeroOff && !Over) MoveHero(BossBrain.Clamp(new Vector2(px, py), BossBrain.Area));
    }

    /// <summary>Walks a hero who ended a dash inside the body out of it, on in his direction.</summary>
    public void ExitBody(Vector2 dir)
    {
        if (hero == null || BodyOff || HeroOff || Over) return;
        var start = hero.Object.WorldPosition;
        for (var i = 0; i < LeaveSteps && FromHero() < Def.Foot.X + HeroFoot + LeaveGap; i++)
        {
            var before = hero.Object.WorldPosition;
            hero.MoveBody(dir * GameUnits.HtmlPxToUnits(LeaveStep));
            ReadHero();
            if (Vector2.Distance(before, hero.Object.WorldPosition) < 0.00001f) break;
        }
        HoldDash(start);
        PushOut();
    }

    /// <summary>A dash ends at the edge of the arena: nobody gives a fight up who only steps aside near the gate.</summary>
    /// <param name="from">Where its step began.</param>
    public void HoldDash(Vector2 from)
    {
        var start = Paint.Px(from);
        if (HeroOff || Over || BossBrain.Clamp(start, BossBrain.Area) != start) return;
        ReadHero();
        KeepInside();
    }

    private void ReadHero()
    {
        field = GameField.Instance;
        hero = field?.Hero;
        if (hero != null) (HeroX, HeroY) = Parts(Paint.Px(hero.Object.WorldPosition));
    }

    private void PushOut()
    {
        if (BodyOff || HeroOff || hero == null || HeroDash.Dashing || field?.HeroHealth is { IsDown: true }) return;
        var (far, least) = (FromHero(), Def.Foot.X + HeroFoot);
        if (far >= least) return;
        var way = far <= 0.000001f ? -Vector2.UnitY : new Vector2(HeroX - X, (HeroY - Y) / BossBrain.FloorY) / far;
        MoveHero(new Vector2(X + least * way.X, Y + BossBrain.FloorY * least * way.Y));
        KeepInside();
        if (FromHero() < far + 0.1f) SlipPast(MathF.Atan2(way.Y, way.X), least);
    }

    /// <summary>With a wall behind him he comes out on the nearest side that is free.</summary>
    private void SlipPast(float angle, float least)
    {
        const int Sides = 36;
        for (var i = 1; i <= Sides; i++)
        {
            var to = BossBrain.Off(X, Y, angle + (i % 2 == 0 ? i : -i - 1) * MathF.PI / Sides, least);
            if (BossBrain.Clamp(to, BossBrain.Area) != to || hero!.HitsTerrain(Paint.U(to.X, to.Y))) continue;
            hero.Object.WorldPosition = Paint.U(to.X, to.Y);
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
