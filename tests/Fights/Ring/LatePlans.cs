using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Sanctuary;
using Lampwarren.Game.Bosses.Twins;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Tells the hero how to survive the two attacks that strike the whole arena except for one point.</summary>
internal static class LatePlans
{
    /// <summary>Returns the next star, in the order that the card has shown.</summary>
    public static Vector2? Sky(BossCore boss) => boss.Brain is SanctuaryBrain { SafeCells: { } plan, StrikesDone: var done } && done < plan.Count
        ? SanctuaryBrain.CellMid(plan[done])
        : null;

    /// <summary>Returns whether one of the twins stands on this point or breathes fire on it.</summary>
    public static bool IsHot(BossCore boss, Vector2 point) => boss.Brain is TwinsBrain brain &&
        (brain.BreathFiring && brain.InBreath(point) || IsStandingOn(brain.Bat, point) || IsStandingOn(brain.Dragon, point));

    /// <summary>Returns a point in the bat's shadow, but not directly below the bat.</summary>
    public static Vector2? Eclipse(BossCore boss)
    {
        if (boss.Brain is not TwinsBrain { Shadow: { } shadow }) return null;
        return BossBrain.GetPointAt(shadow.X, shadow.Y, BossBrain.GetAngle(shadow.X, shadow.Y, boss.HeroX, boss.HeroY), 165);
    }

    private static bool IsStandingOn(Twin twin, Vector2 point) =>
        twin is { Dead: false, Grounded: true } && BossBrain.Flat(twin.At, point) < twin.D.Foot.X + BossBrain.HeroFoot + 20;
}
