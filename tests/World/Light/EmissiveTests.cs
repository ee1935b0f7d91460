using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Light;

public sealed class EmissiveTests : FieldTest
{
    private const int X = 1030, Y = 1030;

    private static FieldEmissive Emissive => Field.Object.Get<FieldEmissive>()!;

    /// <summary>Ore 6 glows by itself. Ore 2 only pulses when the hero is near.</summary>
    [Theory]
    [InlineData(6, 5, true, 1, 1)]
    [InlineData(6, 5, false, 0, 1)]
    [InlineData(2, 5, true, 0, 1)]
    [InlineData(6, 9, true, 1, 0)]
    public void OresGlowWhereSeenAndPulseNearTheHero(int ore, int up, bool seen, int glows, int pulses)
    {
        Begin();
        Clear(X, Y, 15);
        Frames();
        World.Set(X, Y + up, CellData.OreCell(ore, WallType.Stone, 0));
        // Put a wall between the hero and the ore.
        for (var i = -2; i <= 2; i++) World.Set(X + i, Y + 2, CellData.Wall(WallType.Stone, 0));
        if (seen) Field.Sight!.MarkSeen(X, Y + up);
        Frames();
        Assert.Equal((glows, pulses), (Emissive.GlowCount, Emissive.OrePulseCount));
    }

    [Fact]
    public void TheMinersLanternReachesFarther()
    {
        LoadAll();
        Begin();
        Clear(X, Y, 15);
        World.Set(X, Y + 9, CellData.OreCell(2, WallType.Stone, 0));
        Frames();
        Assert.Equal(0, Emissive.OrePulseCount);
        LanternBalance.Give("miner");
        LanternBalance.Equip("miner");
        Frames();
        Assert.Equal(1, Emissive.OrePulseCount);
    }

    [Fact]
    public void AnExtraGlowLastsOneFrame()
    {
        Begin();
        Clear(X, Y, 15);
        Frames();
        FieldEmissive.Add(X, Y, Color.White, 1);
        Frames();
        Assert.Equal(1, Emissive.GlowCount);
        Frames();
        Assert.Equal(0, Emissive.GlowCount);
    }
}
