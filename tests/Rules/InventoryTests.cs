using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class InventoryTests : GameTest
{
    private readonly List<string> events = [];
    private readonly UserData save;

    public InventoryTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
        Inventory.MatAdded += (key, n) => events.Add($"{key} {n}");
        Inventory.Changed += () => events.Add("changed");
    }

    [Theory]
    [InlineData("copper", false, 2376)]
    [InlineData("copper", true, 3564)]
    [InlineData("dirt", false, 23976)]
    [InlineData("dirt", true, 35964)]
    public void AddMatAddsWhatFitsAndReturnsItsNumber(string key, bool pass, int most)
    {
        save.Shop.Pass = pass;
        Assert.Equal(most, Inventory.AddMat(key, most + 500));
        Assert.Equal((most, 0), (Inventory.Count(key), Inventory.AddMat(key, 1)));
        Assert.Equal([$"{key} {most}", "changed"], events);
    }

    [Fact]
    public void UnitsStillFitIntoTheLastStackWhenAllCellsAreUsed()
    {
        save.Inventory.Mats = new() { ["copper"] = 150, ["stone"] = 21 * 999, ["gone"] = 5000 };
        Assert.Equal((23, 48 + 99), (Inventory.MatCells(), Inventory.MatRoom("copper")));
        var flying = new Dictionary<string, int> { ["copper"] = 40, ["mob-web"] = 1 };
        Assert.Equal((24, 8, 98, 0),
            (Inventory.MatCells(flying), Inventory.MatRoom("copper", flying), Inventory.MatRoom("mob-web", flying), Inventory.MatRoom("iron", flying)));

        Inventory.ForceAdd("iron", 300);
        Assert.Equal((27, 48, 96), (Inventory.MatCells(), Inventory.MatRoom("copper"), Inventory.MatRoom("iron")));
    }

    [Fact]
    public void UnknownMaterialsAreRefused()
    {
        Assert.Equal((0, 0, 0), (Inventory.AddMat("rubbish", 3), Inventory.AddMat("copper", -3), Inventory.AddMat(key: null, 3)));
        Inventory.ForceAdd("rubbish", 3);
        Assert.Empty(save.Inventory.Mats);
        Assert.Empty(events);
    }

    [Fact]
    public void SpendTakesFromTheBagFirstAndNeverPaysPartly()
    {
        save.Inventory.Mats["iron"] = 4;
        save.Camp.StoreMats["iron"] = 20;
        Assert.False(Inventory.Spend(new Dictionary<string, int> { ["iron"] = 10, ["jade"] = 1 }));
        Assert.Equal((4, 24, 0), (Inventory.Count("iron"), Inventory.Total("iron"), events.Count));

        Assert.True(Inventory.Spend(new Dictionary<string, int> { ["iron"] = 10 }));
        Assert.Empty(save.Inventory.Mats);
        Assert.Equal(14, save.Camp.StoreMats["iron"]);
        Assert.True(Inventory.Spend(new Dictionary<string, int> { ["iron"] = 14 }));
        Assert.Empty(save.Camp.StoreMats);
    }

    [Fact]
    public void WornPiecesNeedNoSlot()
    {
        Inventory.EnsureStart();
        Inventory.EnsureStart();
        var bag = save.Inventory;
        Assert.Equal((1, 2, 2, 0), (Inventory.EquippedWeapon!.Id, Inventory.EquippedArmor!.Id, bag.Seq, Inventory.GearCount));

        bag.Accs = [Inventory.NewItem(50001), Inventory.NewItem(50002)];
        (bag.AccOn, bag.AccOn2) = (bag.Accs[0].Id, bag.Accs[0].Id);
        bag.Lanterns = [Inventory.NewItem(GearDB.BasicLantern), Inventory.NewItem(40001)];
        bag.LanternOn = "miner";
        Assert.Equal((4, 2, 23), (Inventory.WornCount, Inventory.GearCount, Inventory.FreeGearSlots));
        for (var i = 0; i < 30; i++) bag.Picks.Add(Inventory.NewItem(30001));
        Assert.Equal(0, Inventory.FreeGearSlots);
    }

    [Fact]
    public void AfterFaintingTheHeroOnlyHasWornAndStartingGear()
    {
        Inventory.EnsureStart();
        var bag = save.Inventory;
        bag.Mats = new() { ["copper"] = 7, ["iron"] = 0 };
        bag.Weapons.Add(Inventory.NewItem(10001));
        bag.Armors.Add(Inventory.NewItem(20001));
        bag.ArmorOn = bag.Armors[1].Id;
        bag.Armors.Add(Inventory.NewItem(20002));
        bag.Picks = [Inventory.NewItem(30001), Inventory.NewItem(30002)];
        bag.PickOn = bag.Picks[1].Id;
        bag.Accs = [Inventory.NewItem(50001), Inventory.NewItem(50002), Inventory.NewItem(50003)];
        (bag.AccOn, bag.AccOn2) = (bag.Accs[0].Id, bag.Accs[2].Id);
        bag.Lanterns = [Inventory.NewItem(GearDB.BasicLantern), Inventory.NewItem(40001), Inventory.NewItem(40002)];
        bag.LanternOn = "miner";
        string[] lost = ["10001 weapon", "20002 armor", "30001 pick", "50002 acc", "40002 lantern"];

        var (mats, gear) = (new Dictionary<string, int> { ["copper"] = 90 }, new List<GearItem>());
        Inventory.PeekBag(mats, gear);
        Assert.Equal((lost.Length, 7, 7, 2), (gear.Count, mats["copper"], Inventory.Count("copper"), bag.Picks.Count));
        gear.Clear();

        Inventory.LoseBag(mats, gear);
        Assert.Equal(lost, gear.Select(x => $"{x.Idx} {x.Cat}"));
        Assert.Equal(new() { ["copper"] = 7 }, mats);
        Assert.Equal(new() { ["copper"] = 0, ["iron"] = 0 }, bag.Mats);
        Assert.Equal([10000, 20000, 20001, 30002, 50001, 50003, 40000, 40001],
            new[] { bag.Weapons, bag.Armors, bag.Picks, bag.Accs, bag.Lanterns }.SelectMany(x => x).Select(x => x.Idx));
    }
}
