using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class GearTests : FieldTest
{
    private readonly HeroGear gear;
    private readonly HeroMiner miner;

    public GearTests()
    {
        var table = new Gear();
        table.Rows.AddRange(
        [
            new() { idx = 1, type = "weapon", trail = "#102030" }, // one colour for all slashes
            new() { idx = 2, type = "weapon", trail = "#102030", trail_final = "#405060" }, // another colour for the last slash of a combo
            new() { idx = 3, type = "pick", mine = 25, mine_tier = 2, mine_sec = 0.3f }, // faster than usual
            new() { idx = 4, type = "pick", mine = 15 }, // as fast as usual
        ]);
        GameTables.LoadOnly(table);
        OpenField();
        gear = Hero.Object.Get<HeroGear>()!;
        miner = Hero.Object.Get<HeroMiner>()!;
    }

    [Theory]
    [InlineData(0, 1, 0, 10, 0.4f)]
    [InlineData(99, 1, 0, 10, 0.4f)]
    // The power of these picks is 25 × 1.1 and 15 × 1.1. Halves are rounded to the even number.
    [InlineData(3, 1.1f, 2, 28, 0.3f)]
    [InlineData(4, 1.1f, 0, 16, 0.4f)]
    public void ThePickDecidesHowTheHeroMines(int pick, float powerFactor, int pickTier, int hitPower, float swingSeconds)
    {
        gear.SetPick(pick);
        gear.SetMineRate(powerFactor);
        Assert.Equal((pickTier, hitPower, swingSeconds), (miner.Tier, miner.Power, miner.MineSec));
    }

    [Fact]
    public void TheLastSlashOfAComboUsesTheWeaponsFinalColourIfThereIsOne()
    {
        // The combo has four stages, from 0 to 3. Higher numbers count as the last stage. Without a weapon, the slashes have default colours.
        Assert.Equal(Color.FromBytes(255, 190, 110), gear.TrailColor(stage: 5));
        gear.SetWeapon(1);
        Assert.Equal(Color.Parse("#102030"), gear.TrailColor(stage: 3));
        gear.SetWeapon(2);
        Assert.Equal(Color.Parse("#102030"), gear.TrailColor(stage: 2));
        Assert.Equal(Color.Parse("#405060"), gear.TrailColor(stage: 3));
    }

    /// <remarks>The grip is given in shares of the sprite's size, and the tip in world units (100 pixels), measured from the grip.</remarks>
    [Theory]
    // The first item is held near its lower end, the others at the left and at the right end.
    [InlineData(10, 40, 0.5f, 0.25f, 0, 0.3f)]
    [InlineData(40, 10, 0.1f, 0.5f, 0.36f, 0)]
    [InlineData(40, 10, 0.9f, 0.5f, -0.36f, 0)]
    public void TheTipOfABladeIsAtTheEndFarthestFromTheGrip(int width, int height, float gripX, float gripY, float tipX, float tipY)
    {
        var item = gear.ItemRenderer!;
        Assert.False(gear.Blade(out _, out _));
        item.SpriteOverride = new Sprite("blade", new Texture(width, height), new Vector2(gripX, gripY), 100);
        Assert.True(gear.Blade(out var middle, out var tip));
        // Blade returns positions in the world. The item's own coordinates begin at the grip.
        var itemToWorld = item.MatrixToRig * Hero.Object.Find("Visual")!.WorldMatrix;
        var (grip, expectedTip) = (itemToWorld.Translation, Vector2.Transform(new Vector2(tipX, tipY), itemToWorld));
        AssertNear(expectedTip, tip);
        // The middle of the blade is nearer to the grip than to the tip.
        AssertNear(Vector2.Lerp(grip, tip, 0.35f), middle);
    }
}
