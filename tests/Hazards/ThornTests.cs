using Lampwarren.Game.Hazards;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hazards;

public sealed class ThornTests : FieldTest
{
    /// <param name="rise">How far the thorns have come out of the ground, 0 to 1.</param>
    /// <param name="step">Number of the sprite that shows this.</param>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.24f, 0)]
    [InlineData(0.25f, 1)]
    [InlineData(0.99f, 3)]
    [InlineData(5, 3)]
    public void ThornsRiseInFourSteps(float rise, int step)
    {
        LoadTablesAndAtlases();
        Assert.EndsWith("/" + step, ThornRiseArt.Frame(rise)!.Name);
    }
}
