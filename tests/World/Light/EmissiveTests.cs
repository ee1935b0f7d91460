using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Light;

public sealed class EmissiveTests : FieldTest
{
    private const int HeroCellX = 1030, HeroCellY = 1030;

    private static FieldEmissive Emissive => Field.Object.Get<FieldEmissive>()!;

    /// <summary>Ore 6 glows by itself, ore 2 doesn't. All ores pulse within seven cells of the hero.</summary>
    [Theory]
    [InlineData(6, 5, true, 1, 1)]
    [InlineData(6, 5, false, 0, 1)]
    [InlineData(2, 5, true, 0, 1)]
    [InlineData(6, 9, true, 1, 0)]
    public void OresGlowWhereSeenAndPulseNearTheHero(int ore, int cellsAboveHero, bool seen, int glowCount, int pulseCount)
    {
        OpenField();
        PutHeroOnOpenGround(HeroCellX, HeroCellY, radius: 15);
        RunFrames();
        World.Set(HeroCellX, HeroCellY + cellsAboveHero, CellData.OreCell(ore, WallType.Stone, regionNeed: 0));
        // Put a wall between the hero and the ore, so that the ore only counts as seen after MarkSeen.
        for (var i = -2; i <= 2; i++) World.Set(HeroCellX + i, HeroCellY + 2, CellData.Wall(WallType.Stone, need: 0));
        if (seen) Field.Sight!.MarkSeen(HeroCellX, HeroCellY + cellsAboveHero);
        RunFrames();
        Assert.Equal((glowCount, pulseCount), (Emissive.GlowCount, Emissive.PulsingOreCount));
    }

    [Fact]
    public void TheMinersLanternReachesFarther()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(HeroCellX, HeroCellY, radius: 15);
        // Without the miner's lantern, ore at this distance doesn't pulse.
        World.Set(HeroCellX, HeroCellY + 9, CellData.OreCell(ore: 2, WallType.Stone, regionNeed: 0));
        RunFrames();
        Assert.Equal(0, Emissive.PulsingOreCount);
        LanternBalance.Give("miner");
        LanternBalance.Equip("miner");
        RunFrames();
        Assert.Equal(1, Emissive.PulsingOreCount);
    }

    [Fact]
    public void AnExtraGlowLastsOneFrame()
    {
        OpenField();
        PutHeroOnOpenGround(HeroCellX, HeroCellY, radius: 15);
        RunFrames();
        FieldEmissive.Add(HeroCellX, HeroCellY, Color.White, size: 1);
        RunFrames();
        Assert.Equal(1, Emissive.GlowCount);
        RunFrames();
        Assert.Equal(0, Emissive.GlowCount);
    }
}
