/*
 * Kills each boss from a handler of the hero's Hurted event, while the boss's own blow may still
 * be running, and checks that the win stands.
 */
using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

public sealed class CounterBlowTests : ArenaTest
{
    [Theory]
    [InlineData("slime")]
    [InlineData("mine")]
    [InlineData("moss")]
    [InlineData("queen")]
    [InlineData("crystal")]
    [InlineData("penguin")]
    [InlineData("sanctuary")]
    public void ABossCanFallByWhatItsOwnBlowCalls(string id)
    {
        Fight(id, 2);
        Health.Hurted += (_, _) => BossFight.Instance!.DebugKill();
        Stand(BossBrain.Center, () => Boss.Over);
        Assert.Equal(("dead", true), (Boss.State, Boss.Won));
        // The rest of the blow, or a later frame, could still overwrite the state, so it is
        // checked again.
        RunFrames(30);
        Assert.Equal("dead", Boss.State);
    }
}
