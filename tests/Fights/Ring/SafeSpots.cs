using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Sanctuary;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Game.Core;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Tells the hero how to survive the two attacks that strike the whole arena except for one point.</summary>
internal static class SafeSpots
{
    /// <summary>Returns the point that the next strike of the sanctuary's judgement spares. Before this attack, a card shows the player these points.</summary>
    public static Vector2? FindSafeSpotInJudgement(BossCore boss)
    {
        if (boss.Brain is not SanctuaryBrain { SafeCells: { } safeCells, StrikesDone: var strikesDone } || strikesDone >= safeCells.Count) return null;
        return SanctuaryBrain.CellMid(safeCells[strikesDone]);
    }

    /// <summary>Whether the dragon's fire or the body of a twin hurts the hero at this point.</summary>
    public static bool IsHurtByTwinsAt(BossCore boss, Vector2 point)
    {
        if (boss.Brain is not TwinsBrain brain) return false;
        var isInFire = brain.BreathFiring && brain.InBreath(point);
        return isInFire || IsTouchingHeroAt(brain.Bat, point) || IsTouchingHeroAt(brain.Dragon, point);
    }

    /// <summary>Returns a point in the bat's shadow, but not directly below the bat. Only the shadow protects the hero from the eclipse.</summary>
    public static Vector2? FindSafeSpotInEclipse(BossCore boss)
    {
        if (boss.Brain is not TwinsBrain { Shadow: { } shadow }) return null;
        // Stay on the side of the shadow where the hero already is.
        const float DistanceFromMiddle = 165;
        var angleToHero = BossBrain.GetAngle(shadow.X, shadow.Y, boss.HeroX, boss.HeroY);
        return BossBrain.GetPointAt(shadow.X, shadow.Y, angleToHero, DistanceFromMiddle);
    }

    private static bool IsTouchingHeroAt(Twin twin, Vector2 point) =>
        twin is { Dead: false, Grounded: true } && GroundGeometry.GetDistance(twin.Position, point) < twin.Def.Foot.X + BossBrain.HeroFoot + 20;
}
