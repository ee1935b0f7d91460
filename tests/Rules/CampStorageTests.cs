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

    /// <summary>The storage has 18 cells at first. A cell holds 999 units of a wall material, 99 of any other material, or a piece of gear.</summary>
    [Theory]
    //          material, in bag, already stored, pieces of gear, moved, cells used afterwards
    [InlineData("dirt",   1000,  0,     0,   1000, 2)]
    [InlineData("copper", 150,   0,     0,   150,  2)]
    [InlineData("copper", 99,    40,    17,  59,   18)]
    [InlineData("copper", 99,    0,     18,  0,    18)]
    public void OnlyWhatFitsIsStored(string key, int inBag, int alreadyStored, int storedGearCount, int fittingCount, int usedCells)
    {
        Inventory.ForceAdd(key, inBag);
        if (alreadyStored > 0) save.Camp.StoreMats[key] = alreadyStored;
        for (var i = 0; i < storedGearCount; i++) save.Camp.StoreGear.Add(Inventory.NewItem(10002));
        var error = CampStorage.StoreMaterialOrGetProblem(key, inBag, out var movedCount);
        Assert.Equal(fittingCount == 0, error != null);
        Assert.Equal(fittingCount, movedCount);
        Assert.Equal(usedCells, CampStorage.CountUsedCells());
        Assert.Equal(inBag - fittingCount, Inventory.Count(key));
        Assert.Equal(alreadyStored + fittingCount, save.Camp.StoreMats.GetValueOrDefault(key));
    }

    [Fact]
    public void TakenGearGetsANewIdAndReturnsToItsList()
    {
        // 30002 is the row of a pick in the gear table.
        var pick = Inventory.NewItem(30002);
        save.Inventory.Picks.Add(pick);
        var oldId = pick.Id;
        // Both methods return null when they succeed.
        Assert.Null(CampStorage.StoreGearOrGetProblem(pick, GearDB.Pick));
        Assert.Empty(save.Inventory.Picks);
        Assert.Single(CampStorage.GetCells());
        Assert.Null(CampStorage.WithdrawGearOrGetProblem(pick));
        Assert.Same(pick, save.Inventory.Picks.Single());
        Assert.Empty(save.Camp.StoreGear);
        // Cat is the list to which stored gear will return. Gear in the bag doesn't need it.
        Assert.Null(pick.Cat);
        Assert.NotEqual(oldId, pick.Id);
    }

    [Fact]
    public void TheExtraRowCanBeBoughtOnce()
    {
        Assert.False(CampStorage.BuyExtraRow(out var message));
        Assert.Equal("You need 300 gems", message);
        save.Currency.Add(CurrencyType.Gem, 700);
        Assert.True(CampStorage.BuyExtraRow(out _));
        Assert.False(CampStorage.BuyExtraRow(out message));
        Assert.Null(message);
        Assert.Equal(24, CampStorage.Capacity);
        Assert.Equal(700 - 300, (int)save.Currency.Get(CurrencyType.Gem));
    }
}
