using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class CampStorageTests : GameTest
{
    private readonly UserData save;

    public CampStorageTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
        Loc.Init("en");
    }

    [Theory]
    //          material in bag stored gear moved cells used afterwards
    [InlineData("dirt",   1000,  0,     0,   1000, 2)]
    [InlineData("copper", 150,   0,     0,   150,  2)]
    [InlineData("copper", 99,    40,    17,  59,   18)]
    [InlineData("copper", 99,    0,     18,  0,    18)]
    public void OnlyWhatFitsIsStored(string key, int inBag, int stored, int gear, int expected, int usedCells)
    {
        Inventory.ForceAdd(key, inBag);
        if (stored > 0) save.Camp.StoreMats[key] = stored;
        for (var i = 0; i < gear; i++) save.Camp.StoreGear.Add(Inventory.NewItem(10002));
        Assert.Equal(expected == 0, CampStorage.MoveMaterialToStorage(key, inBag, out var moved) != null);
        Assert.Equal((expected, usedCells, inBag - expected, stored + expected),
            (moved, CampStorage.CountUsedCells(), Inventory.Count(key), save.Camp.StoreMats.GetValueOrDefault(key)));
    }

    [Fact]
    public void TakenGearGetsANewIdAndReturnsToItsList()
    {
        var pick = Inventory.NewItem(30002);
        save.Inventory.Picks.Add(pick);
        var oldId = pick.Id;
        Assert.Null(CampStorage.MoveGearToStorage(pick, GearDB.Pick));
        Assert.Equal((0, 1), (save.Inventory.Picks.Count, CampStorage.GetCells().Count));
        Assert.Null(CampStorage.MoveGearToBag(pick));
        Assert.Equal((pick, 0, null), (save.Inventory.Picks.Single(), save.Camp.StoreGear.Count, pick.Cat));
        Assert.NotEqual(oldId, pick.Id);
    }

    [Fact]
    public void TheExtraRowCanBeBoughtOnce()
    {
        Assert.Equal((false, "You need 300 gems"), (CampStorage.BuyExtraRow(out var message), message));
        save.Currency.Add(CurrencyType.Gem, 700);
        Assert.True(CampStorage.BuyExtraRow(out _));
        Assert.Equal((false, null, 24, 400), (CampStorage.BuyExtraRow(out message), message, CampStorage.Capacity, (int)save.Currency.Get(CurrencyType.Gem)));
    }
}
