using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class GearRerollTests : GameTest
{
    private readonly TestFolder folder = new();

    public GearRerollTests() => Restart();

    private static UserData Save => UserDataManager.Instance.Data;

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheChoiceBetweenOldAndNewOptionsOutlivesARestart(bool take)
    {
        Save.Currency.Gem = 100;
        Save.Currency.GemPaid = 70;
        var sword = GearDB.Make(10007, 0);
        Save.Inventory.Weapons.Add(sword);
        var old = Text(sword.Opts);
        Assert.True(GearReroll.Roll(sword));
        Assert.True(GearReroll.Roll(sword));
        Assert.False(GearReroll.Roll(sword));
        Assert.Equal((10, 0), (Save.Currency.Gem, Save.Currency.GemPaid));
        var rolled = Text(sword.NewOpts!);

        Restart();
        sword = Save.Inventory.Weapons[0];
        Assert.Equal((true, old, rolled, 3), (GearReroll.Pending(sword), Text(sword.Opts), Text(sword.NewOpts!), sword.NewOpts!.Count));
        if (take) GearReroll.Apply(sword);
        else GearReroll.Keep(sword);

        Restart();
        sword = Save.Inventory.Weapons[0];
        Assert.Equal((false, take ? rolled : old), (GearReroll.Pending(sword), Text(sword.Opts)));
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
        var piece = new GearItem { Idx = idx, Lv = 9, Opts = CraftBalance.RollOptions(1, options, false) };
        Save.Currency.Gem = 1000;
        Assert.Equal(price != null, GearReroll.Roll(piece));
        Assert.Equal(1000 - (price ?? 0), Save.Currency.Gem);
        Assert.Equal(price == null ? null : options, piece.NewOpts?.Count);
    }

    [Theory]
    [InlineData(50001, true)]
    [InlineData(60001, false)]
    public void OnlyAccessoriesMayGetTheDash(int idx, bool may)
    {
        Save.Currency.Gem = 1_000_000;
        var piece = new GearItem { Idx = idx, Lv = 9, Opts = CraftBalance.RollOptions(1, 4, false) };
        var got = false;
        for (var i = 0; i < 30; i++)
        {
            GearReroll.Roll(piece);
            got |= piece.NewOpts!.Exists(o => o.Id == "dash");
            // A weapon of that tier rolls at the highest level.
            Assert.All(piece.NewOpts.Where(o => o.Id == "critDmg"), o => Assert.InRange(o.V, 28, 52));
        }
        Assert.Equal(may, got);
    }

    private static string Text(List<GearOption> options) => string.Join(", ", options.Select(o => $"{o.Id} {o.V}"));

    private void Restart()
    {
        StaticReset.RunAll();
        GameTables.Load();
        UserDataManager.SaveDirectory = folder.Path;
        UserDataManager.Instance.Load();
    }
}
