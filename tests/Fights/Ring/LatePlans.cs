using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Sanctuary;
using Lampwarren.Game.Bosses.Twins;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>What a hero has learned who survives the two judgements that strike all ground but one place.</summary>
internal static class LatePlans
{
    /// <summary>From star to star, as the card showed them.</summary>
    public static Vector2? Sky(BossCore boss) => boss.Brain is SanctuaryBrain { SafeCells: { } plan, StrikesDone: var done } && done < plan.Count
        ? SanctuaryBrain.CellMid(plan[done])
        : null;

    /// <summary>One of the twins stands there, or breathes fire on it.</summary>
    public static bool IsHot(BossCore boss, Vector2 spot) => boss.Brain is TwinsBrain brain &&
        (brain.BreathFiring && brain.InBreath(spot) || Stands(brain.Bat, spot) || Stands(brain.Dragon, spot));

    /// <summary>Into the bat's shadow, but not below the bat.</summary>
    public static Vector2? Eclipse(BossCore boss)
    {
        if (boss.Brain is not TwinsBrain { Shadow: { } shadow }) return null;
        return BossBrain.GetPointAt(shadow.X, shadow.Y, BossBrain.GetAngle(shadow.X, shadow.Y, boss.HeroX, boss.HeroY), 165);
    }

    private static bool Stands(Twin tw, Vector2 spot) =>
        tw is { Dead: false, Grounded: true } && BossBrain.Flat(tw.At, spot) < tw.D.Foot.X + BossBrain.HeroFoot + 20;
}
