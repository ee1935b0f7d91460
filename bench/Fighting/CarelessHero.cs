using Lampwarren.Game.Bosses;

namespace Lampwarren.Bench.Fighting;

/// <summary>Walks up to the boss and strikes, whatever the ground shows. A player who fights like this should lose.</summary>
internal static class CarelessHero
{
    private const float StrikeDistance = 60;

    public static void Step(BossCore boss)
    {
        var (here, at) = (new Vector2(boss.HeroX, boss.HeroY), new Vector2(boss.X, boss.Y));
        CarefulHero.PressDirectionKeys(BossBrain.Flat(at, here) < boss.Def.Foot.X + StrikeDistance ? default : Vector2.Normalize(at - here));
    }
}
