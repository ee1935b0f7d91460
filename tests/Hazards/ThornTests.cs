/*
 * Checks that rise progress selects one of four thorn frames, even when it lies outside 0 to 1.
 */
using Lampwarren.Game.Hazards;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hazards;

public sealed class ThornTests : FieldTest
{
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.24f, 0)]
    [InlineData(0.25f, 1)]
    [InlineData(0.99f, 3)]
    [InlineData(5, 3)]
    public void ThornsRiseInFourSteps(float riseProgress, int step)
    {
        LoadTablesAndAtlases();
        // The slash makes the whole last part of the name count, so "/13" wouldn't pass as step 3.
        Assert.EndsWith("/" + step, ThornRiseArt.Frame(riseProgress)!.Name);
    }
}
