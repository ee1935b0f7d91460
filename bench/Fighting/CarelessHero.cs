using Lampwarren.Game.Bosses;

namespace Lampwarren.Bench.Fighting;

/// <summary>Walks up to the boss and strikes, whatever the ground shows. A player who fights like this should lose.</summary>
internal static class CarelessHero
{
    /// <summary>The hero stops this many design pixels from the boss's edge.</summary>
    private const float StrikeDistancePx = 60;

    public static void MoveHero(BossCore boss)
    {
        var (here, bossPosition) = (new Vector2(boss.HeroX, boss.HeroY), new Vector2(boss.X, boss.Y));
        var isInReach = BossBrain.Flat(bossPosition, here) < boss.Def.Foot.X + StrikeDistancePx;
        CarefulHero.PressDirectionKeys(isInReach ? default : Vector2.Normalize(bossPosition - here));
    }
}
