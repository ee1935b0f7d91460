using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

public sealed class DeathDuringAttackTests : ArenaTest
{
    [Theory]
    [InlineData("slime")]
    [InlineData("mine")]
    [InlineData("moss")]
    [InlineData("queen")]
    [InlineData("crystal")]
    [InlineData("penguin")]
    [InlineData("sanctuary")]
    public void ABossCanDieWhileItsOwnAttackHitsTheHero(string id)
    {
        StartFight(id, diff: 2);
        // Kill the boss in the moment when it hits the hero.
        Health.Hurted += (_, _) => BossFight.Instance!.DebugKill();
        HoldHeroAt(BossBrain.ArenaCenter, until: () => Boss.Over);
        Assert.Equal(("dead", true), (Boss.State, Boss.Won));
        // The rest of its attack must not bring it back to life.
        RunFrames(30);
        Assert.Equal("dead", Boss.State);
    }
}
