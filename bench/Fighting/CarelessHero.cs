using Lampwarren.Game.Bosses;

namespace Lampwarren.Bench.Fighting;

/// <summary>Walks up to the boss and strikes, whatever the ground shows. Who fights like that shall lose.</summary>
internal static class CarelessHero
{
    private const float Reach = 60;

    public static void Step(BossCore boss)
    {
        var (here, at) = (new Vector2(boss.HeroX, boss.HeroY), new Vector2(boss.X, boss.Y));
        CarefulHero.Press(BossBrain.Flat(at, here) < boss.Def.Foot.X + Reach ? default : Vector2.Normalize(at - here));
    }
}
