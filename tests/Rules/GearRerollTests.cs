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
    public void TheChoiceBetweenOldAndNewOptionsSurvivesARestart(bool takesNewOptions)
    {
        // The player has 170 gems. A roll costs 80, because the sword has three options. The bought gems are used first.
        Save.Currency.Gem = 100;
        Save.Currency.GemPaid = 70;
        // Only staffs have a grade.
        var sword = GearDB.Make(GearDB.IdxOf(GearDB.Weapon, "amethyst"), staffGrade: 0);
        Save.Inventory.Weapons.Add(sword);
        var oldOptions = Describe(sword.Opts);
        Assert.True(GearReroll.Roll(sword));
        Assert.True(GearReroll.Roll(sword));
        Assert.False(GearReroll.Roll(sword));
        Assert.Equal((10, 0), (Save.Currency.Gem, Save.Currency.GemPaid));
        var newOptions = Describe(sword.NewOpts!);

        // The player hasn't chosen between the old and the new options yet.
        RestartGame();
        sword = Save.Inventory.Weapons[0];
        Assert.True(GearReroll.Pending(sword));
        Assert.Equal(oldOptions, Describe(sword.Opts));
        Assert.Equal(newOptions, Describe(sword.NewOpts!));
        Assert.Equal(3, sword.NewOpts!.Count);
        if (takesNewOptions) GearReroll.Apply(sword);
        else GearReroll.Keep(sword);

        RestartGame();
        sword = Save.Inventory.Weapons[0];
        Assert.False(GearReroll.Pending(sword));
        Assert.Equal(takesNewOptions ? newOptions : oldOptions, Describe(sword.Opts));
    }

    [Theory]
    [InlineData(10002, 1, 20)]
    [InlineData(20005, 2, 40)]
    [InlineData(50001, 3, 80)]
    [InlineData(60001, 4, 150)]
    // These have no random options: a piece without options, a pick, a lantern, a sword from the shop and an unknown piece.
    [InlineData(10001, 0, null)]
    [InlineData(30009, 2, null)]
    [InlineData(40001, 2, null)]
    [InlineData(10501, 2, null)]
    [InlineData(99999, 2, null)]
    public void OnlyPiecesWithRolledOptionsCanBeRerolledForAPrice(int idx, int options, int? price)
    {
        var piece = new GearItem { Idx = idx, Lv = 9, Opts = CraftBalance.RollOptions(tier: 1, count: options, isAccessory: false) };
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
        // The first options don't matter, because each roll replaces all of them.
        var piece = new GearItem { Idx = idx, Lv = 9, Opts = CraftBalance.RollOptions(tier: 1, count: 4, isAccessory: false) };
        var gotDash = false;
        for (var i = 0; i < 30; i++)
        {
            GearReroll.Roll(piece);
            gotDash |= piece.NewOpts!.Exists(option => option.Id == "dash");
            // Lv is the grade of the piece. At grade 9, options have their highest level, with critical damage in this range.
            Assert.All(piece.NewOpts.Where(option => option.Id == "critDmg"), option => Assert.InRange(option.V, 28, 52));
        }
        Assert.Equal(canGetDash, gotDash);
    }

    private static string Describe(List<GearOption> options) => string.Join(", ", options.Select(o => $"{o.Id} {o.V}"));

    private void RestartGame()
    {
        StaticFieldReset.RunAll();
        GameTables.Load();
        UserDataManager.SaveDirectory = folder.Path;
        UserDataManager.Instance.Load();
    }
}
