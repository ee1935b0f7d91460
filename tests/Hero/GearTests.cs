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
        table.ListData.AddRange(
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
    // Halves go to the even neighbour.
    [InlineData(3, 1.1f, 2, 28, 0.3f)]
    [InlineData(4, 1.1f, 0, 16, 0.4f)]
    public void ThePickDecidesHowTheHeroMines(int pick, float rate, int tier, int power, float seconds)
    {
        gear.SetPick(pick);
        gear.SetMineRate(rate);
        Assert.Equal((tier, power, seconds), (miner.Tier, miner.Power, miner.MineSec));
    }

    [Fact]
    public void TheLastSlashHasItsOwnColourWhenTheWeaponHasOne()
    {
        Assert.Equal(Color.FromBytes(255, 190, 110), gear.TrailColor(5));
        gear.SetWeapon(1);
        Assert.Equal(Color.Parse("#102030"), gear.TrailColor(3));
        gear.SetWeapon(2);
        Assert.Equal(Color.Parse("#102030"), gear.TrailColor(2));
        Assert.Equal(Color.Parse("#405060"), gear.TrailColor(3));
    }

    [Theory]
    // Held at its foot, and by the left end.
    [InlineData(10, 40, 0.5f, 0.25f, 0, 0.3f)]
    [InlineData(40, 10, 0.1f, 0.5f, 0.36f, 0)]
    [InlineData(40, 10, 0.9f, 0.5f, -0.36f, 0)]
    public void TheBladeLiesAlongTheLongerSideAwayFromTheGrip(int width, int height, float px, float py, float x, float y)
    {
        var item = gear.ItemRenderer!;
        Assert.False(gear.Blade(out _, out _));
        item.SpriteOverride = new Sprite("blade", new Texture(width, height), new Vector2(px, py), 100);
        Assert.True(gear.Blade(out var mid, out var tip));
        var place = item.Matrix * Hero.Object.Find("Visual")!.WorldMatrix;
        AssertNear(Vector2.Transform(new Vector2(x, y), place), tip);
        AssertNear(Vector2.Lerp(place.Translation, tip, 0.35f), mid);
    }
}
