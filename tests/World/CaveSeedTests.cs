using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class CaveSeedTests
{
    /// <summary>Rock closes the way into the desert's lair or a hell site, in the last one ore of the highest tier.</summary>
    [Theory]
    [InlineData(7, true)]
    [InlineData(50, false)]
    [InlineData(18, false)]
    [InlineData(30, false)]
    [InlineData(307, false)]
    public void ACaveThatCanNotBePlayedToTheEndIsPassedOver(int seed, bool good) => Assert.Equal(good, CaveSeeds.CanBePlayed(seed));
}
