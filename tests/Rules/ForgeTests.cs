using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;
using Cat = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Tests.Rules;

public sealed class ForgeTests : GameTest
{
    private readonly InventoryData bag;

    public ForgeTests()
    {
        GameTables.Load();
        bag = TestSave.CreateInMemory().Inventory;
        Loc.Init("en");
    }

    /// <summary>Pieces are written as row numbers. '*' marks the worn one, '!' marks shiny ones.</summary>
    [Theory]
    [InlineData("", 1, "10001*")]
    [InlineData("10000*", 1, "10000 10001*")]
    [InlineData("10000* 10001", 2, "10000 10002*")]
    [InlineData("10001*", 2, "10002*")]
    [InlineData("10001* 10001", 2, "10001* 10002")]
    [InlineData("10001* 10001! 10001", 2, "10001* 10001! 10002")]
    [InlineData("10001* 10001!", 2, "10001* 10002")]
    [InlineData("10501* 10003 10004", 4, "10501* 10004 10004")]
    public void ANewPieceReplacesOneOfTheTierBelow(string before, int tier, string after)
    {
        AddPieces(bag.Weapons, before);
        StoreMaterialsFor(Cat.Weapon, tier);
        var made = CraftBalance.Craft(Cat.Weapon, tier)!;
        Assert.Equal(after, string.Join(' ', bag.Weapons.Select(x => $"{x.Idx}{(x.Shiny ? "!" : "")}{(x.Id == bag.WeaponOn ? "*" : "")}")));
        Assert.Equal((made, made.Def!.opt_count), (bag.Weapons[^1], made.Opts.Count));
        Assert.Equal((0, 0), (bag.Mats.Count, UserDataManager.Instance.Data.Camp.StoreMats.Count));
    }

    [Fact]
    public void TheForgeTakesMaterialsFromTheBagFirstAndThenFromTheStorage()
    {
        var store = UserDataManager.Instance.Data.Camp.StoreMats;
        AddPieces(bag.Armors, "20001*");
        (bag.Mats["i_copper"], bag.Mats["stone"]) = (2, 40);
        (store["i_copper"], store["stone"]) = (5, 20);
        Assert.True(CraftBalance.UsesWorn(Cat.Armor, 2));
        Assert.Equal(2, CraftBalance.UpgradeTier(Cat.Armor));
        Assert.NotNull(CraftBalance.Craft(Cat.Armor, 2));
        Assert.Equal(new() { ["stone"] = 25 }, bag.Mats);
        Assert.Equal(new() { ["i_copper"] = 4, ["stone"] = 20 }, store);
    }

    [Theory]
    [InlineData("30001", 25, 2, true, null)]
    [InlineData("30001", 25, 1, true, "No room for gear in your bag")]
    [InlineData("30001", 24, 1, true, null)]
    [InlineData("30002", 30, 2, true, "Not enough materials")]
    [InlineData("30001", 1, 2, false, "Not enough materials")]
    public void APieceThatCantBeMadeHasAReasonAndChangesNothing(string piece, int pieces, int tier, bool paid, string? why)
    {
        // The worn piece needs no slot.
        AddPieces(bag.Picks, string.Join(' ', Enumerable.Repeat(piece, pieces)) + " 30003*");
        if (paid) StoreMaterialsFor(Cat.Pick, tier);
        var seq = bag.Seq;
        Assert.Equal(why, CraftBalance.Block(Cat.Pick, tier));
        if (why == null) return;
        Assert.Null(CraftBalance.Craft(Cat.Pick, tier));
        Assert.Equal((seq, pieces + 1), (bag.Seq, bag.Picks.Count));
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("30002 30004 30003*", 5)]
    public void TheForgeOffersTheTierAboveTheBestPiece(string owned, int next)
    {
        AddPieces(bag.Picks, owned);
        Assert.Equal(next, CraftBalance.NextTier(Cat.Pick));
    }

    [Fact]
    public void AfterTheHighestTierTheForgeOffersItAgain()
    {
        var last = CraftBalance.MaxTier(Cat.Pick);
        AddPieces(bag.Picks, $"{CraftBalance.Chain(Cat.Pick, last)!.idx}");
        Assert.Equal(last, CraftBalance.NextTier(Cat.Pick));
    }

    [Theory]
    [InlineData(Cat.Pick, 0, 0, "No pick", 10, "")]
    [InlineData(Cat.Weapon, 99999, 0, "Wooden Stick", 5, "")]
    [InlineData(Cat.Armor, 20003, 0, "Iron Cape", 460, "Tier 3")]
    [InlineData(Cat.Weapon, 60001, 5, "Star Staff", 66, "Tier 5")]
    [InlineData(Cat.Weapon, 60001, 0, "Star Staff", 7, "")]
    public void PiecesHaveANameAStatAndALabel(Cat cat, int idx, int lv, string name, int stat, string label)
    {
        var piece = idx == 0 ? null : new GearItem { Idx = idx, Lv = lv };
        Assert.Equal((name, stat, label), (CraftBalance.Name(cat, piece), CraftBalance.Stat(cat, piece), CraftBalance.Label(piece)));
    }

    private static void AddPieces(List<GearItem> list, string pieces)
    {
        foreach (var piece in pieces.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var item = Inventory.NewItem(int.Parse(piece.TrimEnd('*', '!')));
            item.Shiny = piece.Contains('!');
            list.Add(item);
            if (piece.Contains('*')) CraftBalance.Equip(CraftBalance.CatOf(item.Def), item.Id);
        }
    }

    private static void StoreMaterialsFor(Cat cat, int tier)
    {
        foreach (var (key, n) in CraftBalance.Cost(cat, tier)) UserDataManager.Instance.Data.Camp.StoreMats[key] = n;
    }
}
