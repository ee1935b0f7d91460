using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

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

    /// <summary>The weapons 10000 to 10010 are a chain: each is forged from the one before it. 10501 was bought in the shop.</summary>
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
        // For example, "10000* 10001!" is a weapon that the hero wears, and a shiny one that he doesn't wear.
        AddPieces(bag.Weapons, before);
        StoreMaterialsFor(GearCategory.Weapon, tier);
        var newPiece = CraftBalance.Craft(GearCategory.Weapon, tier)!;
        Assert.Equal(after, DescribePieces(bag.Weapons, bag.WeaponOn));
        Assert.Same(newPiece, bag.Weapons[^1]);
        Assert.Equal(newPiece.Def!.opt_count, newPiece.Opts.Count);
        // The forge has taken exactly the materials from StoreMaterialsFor.
        Assert.Empty(bag.Mats);
        Assert.Empty(UserDataManager.Instance.Data.Camp.StoreMats);
    }

    [Fact]
    public void TheForgeTakesMaterialsFromTheBagFirstAndThenFromTheStorage()
    {
        var store = UserDataManager.Instance.Data.Camp.StoreMats;
        // The star means that the hero wears this cape.
        AddPieces(bag.Armors, "20001*");
        (bag.Mats["i_copper"], bag.Mats["stone"]) = (2, 40);
        (store["i_copper"], store["stone"]) = (5, 20);
        // The next cape, of tier 2, needs 3 copper ingots and 15 stones. The worn one is used up for it.
        Assert.True(CraftBalance.UsesWorn(GearCategory.Armor, 2));
        Assert.Equal(2, CraftBalance.UpgradeTier(GearCategory.Armor));
        Assert.NotNull(CraftBalance.Craft(GearCategory.Armor, 2));
        Assert.Equal(new() { ["stone"] = 25 }, bag.Mats);
        Assert.Equal(new() { ["i_copper"] = 4, ["stone"] = 20 }, store);
    }

    /// <summary>There are 25 slots for gear. A new pick replaces one of the tier below, if there is one, and then needs no slot.</summary>
    [Theory]
    [InlineData("30001", 25, 2, true, null)]
    [InlineData("30001", 25, 1, true, "No room for gear in your bag")]
    [InlineData("30001", 24, 1, true, null)]
    [InlineData("30002", 30, 2, true, "Not enough materials")]
    [InlineData("30001", 1, 2, false, "Not enough materials")]
    public void APieceIsOnlyMadeIfThereIsRoomAndMaterial(string fillerPiece, int fillerCount, int tier, bool hasMaterials, string? reason)
    {
        // For example "30001 30001 30003*": two picks in the bag, and one that the hero wears (the star). The worn pick needs no slot.
        AddPieces(bag.Picks, string.Join(' ', Enumerable.Repeat(fillerPiece, fillerCount)) + " 30003*");
        if (hasMaterials) StoreMaterialsFor(GearCategory.Pick, tier);
        var lastId = bag.Seq;
        // Block returns the reason why the piece can't be made.
        Assert.Equal(reason, CraftBalance.Block(GearCategory.Pick, tier));
        if (reason == null) return;
        // A refused attempt changes nothing.
        Assert.Null(CraftBalance.Craft(GearCategory.Pick, tier));
        Assert.Equal((lastId, fillerCount + 1), (bag.Seq, bag.Picks.Count));
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("30002 30004 30003*", 5)]
    public void TheForgeOffersTheTierAboveTheBestPiece(string owned, int next)
    {
        AddPieces(bag.Picks, owned);
        Assert.Equal(next, CraftBalance.NextTier(GearCategory.Pick));
    }

    [Fact]
    public void AfterTheHighestTierTheForgeOffersItAgain()
    {
        var last = CraftBalance.MaxTier(GearCategory.Pick);
        AddPieces(bag.Picks, $"{CraftBalance.Chain(GearCategory.Pick, last)!.idx}");
        Assert.Equal(last, CraftBalance.NextTier(GearCategory.Pick));
    }

    [Theory]
    [InlineData(GearCategory.Pick, 0, 0, "No pick", 10, "")]
    [InlineData(GearCategory.Weapon, 99999, 0, "Wooden Stick", 5, "")]
    [InlineData(GearCategory.Armor, 20003, 0, "Iron Cape", 460, "Tier 3")]
    [InlineData(GearCategory.Weapon, 60001, 5, "Star Staff", 66, "Tier 5")]
    [InlineData(GearCategory.Weapon, 60001, 0, "Star Staff", 7, "")]
    public void PiecesHaveANameAStatAndABadgeText(GearCategory category, int idx, int lv, string name, int stat, string badgeText)
    {
        var piece = idx == 0 ? null : new GearItem { Idx = idx, Lv = lv };
        Assert.Equal((name, stat, badgeText), (CraftBalance.Name(category, piece), CraftBalance.Stat(category, piece), CraftBalance.Label(piece)));
    }

    /// <summary>Adds pieces that are written as their rows in the gear table. "10001*" is worn by the hero, and "10002!" is shiny.</summary>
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

    /// <summary>Returns a text as <see cref="AddPieces"/> reads it.</summary>
    private static string DescribePieces(List<GearItem> list, int wornId) =>
        string.Join(' ', list.Select(piece => $"{piece.Idx}{(piece.Shiny ? "!" : "")}{(piece.Id == wornId ? "*" : "")}"));

    private static void StoreMaterialsFor(GearCategory category, int tier)
    {
        foreach (var (key, n) in CraftBalance.Cost(category, tier)) UserDataManager.Instance.Data.Camp.StoreMats[key] = n;
    }
}
