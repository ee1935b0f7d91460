using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class CaveSeedTests
{
    /// <summary>With the seeds 50, 18 and 30, rock blocks the only way to a place that the hero must reach. With 307, hard ore does.</summary>
    [Theory]
    [InlineData(7, true)]
    [InlineData(50, false)]
    [InlineData(18, false)]
    [InlineData(30, false)]
    [InlineData(307, false)]
    public void CavesThatCanNotBeFinishedAreRejected(int seed, bool canBePlayed) => Assert.Equal(canBePlayed, CaveSeeds.CanBePlayed(seed));
}
