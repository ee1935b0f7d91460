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
            new() { idx = 1, type = "weapon", trail = "#102030" },
            new() { idx = 2, type = "weapon", trail = "#102030", trail_final = "#405060" },
            new() { idx = 3, type = "pick", mine = 25, mine_tier = 2, mine_sec = 0.3f },
            new() { idx = 4, type = "pick", mine = 15 },
        ]);
        GameTables.LoadOnly(table);
        OpenField();
        gear = Hero.Object.Get<HeroGear>()!;
        miner = Hero.Object.Get<HeroMiner>()!;
    }

    [Theory]
    [InlineData(0, 1, 0, 10, 0.4f)]
    [InlineData(99, 1, 0, 10, 0.4f)]
    // Halves are rounded to the even number.
    [InlineData(3, 1.1f, 2, 28, 0.3f)]
    [InlineData(4, 1.1f, 0, 16, 0.4f)]
    public void ThePickDecidesHowTheHeroMines(int pick, float rate, int tier, int power, float seconds)
    {
        gear.SetPick(pick);
        gear.SetMineRate(rate);
        Assert.Equal((tier, power, seconds), (miner.Tier, miner.Power, miner.MineSec));
    }

    [Fact]
    public void TheLastSlashHasTheFinalColourOfAWeaponThatHasOne()
    {
        Assert.Equal(Color.FromBytes(255, 190, 110), gear.TrailColor(5));
        gear.SetWeapon(1);
        Assert.Equal(Color.Parse("#102030"), gear.TrailColor(3));
        gear.SetWeapon(2);
        Assert.Equal(Color.Parse("#102030"), gear.TrailColor(2));
        Assert.Equal(Color.Parse("#405060"), gear.TrailColor(3));
    }

    [Theory]
    // The first item is held near its lower end, the others at the left and at the right end.
    [InlineData(10, 40, 0.5f, 0.25f, 0, 0.3f)]
    [InlineData(40, 10, 0.1f, 0.5f, 0.36f, 0)]
    [InlineData(40, 10, 0.9f, 0.5f, -0.36f, 0)]
    public void TheBladePointsAlongTheLongerSideAwayFromTheGrip(int width, int height, float pivotX, float pivotY, float x, float y)
    {
        var item = gear.ItemRenderer!;
        Assert.False(gear.Blade(out _, out _));
        item.SpriteOverride = new Sprite("blade", new Texture(width, height), new Vector2(pivotX, pivotY), 100);
        Assert.True(gear.Blade(out var mid, out var tip));
        var itemToWorld = item.Matrix * Hero.Object.Find("Visual")!.WorldMatrix;
        AssertNear(Vector2.Transform(new Vector2(x, y), itemToWorld), tip);
        AssertNear(Vector2.Lerp(itemToWorld.Translation, tip, 0.35f), mid);
    }
}
