using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class CaveSeedTests
{
    /// <summary>In caves 50, 18 and 30, rock closes the way to the desert's lair or to a hell site. In 307 it's ore of the highest tier.</summary>
    [Theory]
    [InlineData(7, true)]
    [InlineData(50, false)]
    [InlineData(18, false)]
    [InlineData(30, false)]
    [InlineData(307, false)]
    public void CavesThatCanNotBeFinishedAreRejected(int seed, bool canBePlayed) => Assert.Equal(canBePlayed, CaveSeeds.CanBePlayed(seed));
}
