using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class CaveSeedTests
{
    /// <summary>In the last three, rock closes the way into a lair or a hell site.</summary>
    [Theory]
    [InlineData(7, true)]
    [InlineData(50, false)]
    [InlineData(18, false)]
    [InlineData(30, false)]
    public void ACaveThatCanNotBePlayedToTheEndIsPassedOver(int seed, bool good) => Assert.Equal(good, CaveSeeds.CanBePlayed(seed));
}
