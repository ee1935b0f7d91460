using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class GearRerollTests : GameTest
{
    private readonly TestFolder folder = new();

    public GearRerollTests() => RestartGame();

    private static UserData Save => UserDataManager.Instance.Data;

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheChoiceBetweenOldAndNewOptionsSurvivesARestart(bool take)
    {
        Save.Currency.Gem = 100;
        Save.Currency.GemPaid = 70;
        var sword = GearDB.Make(10007, 0);
        Save.Inventory.Weapons.Add(sword);
        var old = Describe(sword.Opts);
        Assert.True(GearReroll.Roll(sword));
        Assert.True(GearReroll.Roll(sword));
        Assert.False(GearReroll.Roll(sword));
        Assert.Equal((10, 0), (Save.Currency.Gem, Save.Currency.GemPaid));
        var rolled = Describe(sword.NewOpts!);

        RestartGame();
        sword = Save.Inventory.Weapons[0];
        Assert.Equal((true, old, rolled, 3), (GearReroll.Pending(sword), Describe(sword.Opts), Describe(sword.NewOpts!), sword.NewOpts!.Count));
        if (take) GearReroll.Apply(sword);
        else GearReroll.Keep(sword);

        RestartGame();
        sword = Save.Inventory.Weapons[0];
        Assert.Equal((false, take ? rolled : old), (GearReroll.Pending(sword), Describe(sword.Opts)));
    }

    [Theory]
    [InlineData(10002, 1, 20)]
    [InlineData(20005, 2, 40)]
    [InlineData(50001, 3, 80)]
    [InlineData(60001, 4, 150)]
    [InlineData(10001, 0, null)]
    [InlineData(30009, 2, null)]
    [InlineData(40001, 2, null)]
    [InlineData(10501, 2, null)]
    [InlineData(99999, 2, null)]
    public void OnlyPiecesWithRolledOptionsCanBeRerolledForAPrice(int idx, int options, int? price)
    {
        var piece = new GearItem { Idx = idx, Lv = 9, Opts = CraftBalance.RollOptions(tier: 1, options, isAccessory: false) };
        Save.Currency.Gem = 1000;
        Assert.Equal(price != null, GearReroll.Roll(piece));
        Assert.Equal(1000 - (price ?? 0), Save.Currency.Gem);
        Assert.Equal(price == null ? null : options, piece.NewOpts?.Count);
    }

    [Theory]
    [InlineData(50001, true)]
    [InlineData(60001, false)]
    public void OnlyAccessoriesCanGetTheDashOption(int idx, bool canGetDash)
    {
        Save.Currency.Gem = 1_000_000;
        var piece = new GearItem { Idx = idx, Lv = 9, Opts = CraftBalance.RollOptions(tier: 1, 4, isAccessory: false) };
        var got = false;
        for (var i = 0; i < 30; i++)
        {
            GearReroll.Roll(piece);
            got |= piece.NewOpts!.Exists(o => o.Id == "dash");
            // At grade 9 the options have the highest level. This is the range of critical damage at that level.
            Assert.All(piece.NewOpts.Where(o => o.Id == "critDmg"), o => Assert.InRange(o.V, 28, 52));
        }
        Assert.Equal(canGetDash, got);
    }

    private static string Describe(List<GearOption> options) => string.Join(", ", options.Select(o => $"{o.Id} {o.V}"));

    private void RestartGame()
    {
        StaticReset.RunAll();
        GameTables.Load();
        UserDataManager.SaveDirectory = folder.Path;
        UserDataManager.Instance.Load();
    }
}
