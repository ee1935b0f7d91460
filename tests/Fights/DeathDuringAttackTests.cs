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
        StartFight(id, 2);
        Health.Hurted += (_, _) => BossFight.Instance!.DebugKill();
        HoldHeroAt(BossBrain.ArenaCenter, () => Boss.Over);
        Assert.Equal(("dead", true), (Boss.State, Boss.Won));
        RunFrames(30);
        Assert.Equal("dead", Boss.State);
    }
}
