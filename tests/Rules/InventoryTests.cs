using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class InventoryTests : GameTest
{
    // Row of the lantern "miner" in the gear table. The save refers to the worn lantern by this name, and to other worn gear by its id.
    private const int MinerLanternRow = 40001;

    // Rows of the gear table for the tests in which the hero faints: what he wears, and what is only in his bag.
    private const int WornCapeRow = 20001, WornPickRow = 30002, WornAccessoryRow = 50001, OtherWornAccessoryRow = 50003;
    private const int SpareSwordRow = 10001, SpareCapeRow = 20002, SparePickRow = 30001, SpareAccessoryRow = 50002, SpareLanternRow = 40002;

    private readonly List<string> inventoryEventLog = [];
    private readonly UserData save;

    public InventoryTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
        Inventory.MatAdded += (key, n) => inventoryEventLog.Add($"{key} {n}");
        Inventory.Changed += () => inventoryEventLog.Add("changed");
    }

    /// <summary>The bag has 24 cells, and 36 with the pass. A cell holds 99 units, or 999 of a wall material such as dirt.</summary>
    [Theory]
    [InlineData("copper", false, 24 * 99)]
    [InlineData("copper", true, 36 * 99)]
    [InlineData("dirt", false, 24 * 999)]
    [InlineData("dirt", true, 36 * 999)]
    public void AddingMaterialsAddsWhatFitsAndReturnsItsNumber(string key, bool hasBagPass, int maxCount)
    {
        save.Shop.Pass = hasBagPass;
        Assert.Equal(maxCount, Inventory.AddMat(key, maxCount + 500));
        Assert.Equal((maxCount, 0), (Inventory.Count(key), Inventory.AddMat(key, 1)));
        Assert.Equal([$"{key} {maxCount}", "changed"], inventoryEventLog);
    }

    [Fact]
    public void UnitsStillFitIntoTheLastStackWhenAllCellsAreUsed()
    {
        // A cell holds 99 copper or 999 stones. So copper fills two cells and stone 21, and one of the 24 cells is free. Unknown materials need none.
        const int Stack = Inventory.Stack, WallStack = Inventory.WallStack;
        save.Inventory.Mats = new() { ["copper"] = 150, ["stone"] = 21 * WallStack, ["gone"] = 5000 };
        var roomInLastStack = 2 * Stack - 150;
        Assert.Equal(2 + 21, Inventory.MatCells());
        // Another stack of copper fits into the free cell.
        Assert.Equal(roomInLastStack + Stack, Inventory.MatRoom("copper"));

        // What flies to the hero needs room, too. The web takes the last cell.
        var flying = new Dictionary<string, int> { ["copper"] = 40, ["mob-web"] = 1 };
        Assert.Equal(2 + 21 + 1, Inventory.MatCells(flying));
        Assert.Equal(roomInLastStack - 40, Inventory.MatRoom("copper", flying));
        Assert.Equal(Stack - 1, Inventory.MatRoom("mob-web", flying));
        Assert.Equal(0, Inventory.MatRoom("iron", flying));

        // ForceAdd overfills the bag: iron gets four cells. The last cell of each material still has room for more of it.
        Inventory.ForceAdd("iron", 300);
        Assert.Equal(2 + 21 + 4, Inventory.MatCells());
        Assert.Equal(roomInLastStack, Inventory.MatRoom("copper"));
        Assert.Equal(4 * Stack - 300, Inventory.MatRoom("iron"));
    }

    [Fact]
    public void UnknownMaterialsAreRefused()
    {
        Assert.Equal(0, Inventory.AddMat("rubbish", 3));
        Assert.Equal(0, Inventory.AddMat("copper", -3));
        Assert.Equal(0, Inventory.AddMat(key: null, 3));
        Inventory.ForceAdd("rubbish", 3);
        Assert.Empty(save.Inventory.Mats);
        Assert.Empty(inventoryEventLog);
    }

    [Fact]
    public void SpendTakesFromTheBagFirstAndNeverPaysPartly()
    {
        save.Inventory.Mats["iron"] = 4;
        save.Camp.StoreMats["iron"] = 20;
        // The player has enough iron in the bag and the storage together, but no jade. So no iron may be taken either.
        Assert.False(Inventory.Spend(new Dictionary<string, int> { ["iron"] = 10, ["jade"] = 1 }));
        Assert.Equal((4, 24, 0), (Inventory.Count("iron"), Inventory.Total("iron"), inventoryEventLog.Count));

        Assert.True(Inventory.Spend(new Dictionary<string, int> { ["iron"] = 10 }));
        Assert.Empty(save.Inventory.Mats);
        Assert.Equal(14, save.Camp.StoreMats["iron"]);
        Assert.True(Inventory.Spend(new Dictionary<string, int> { ["iron"] = 14 }));
        Assert.Empty(save.Camp.StoreMats);
    }

    [Fact]
    public void WornPiecesNeedNoSlot()
    {
        // The hero gets a stick and a cape, and wears both. The second call must not give them again.
        Inventory.EnsureStart();
        Inventory.EnsureStart();
        var bag = save.Inventory;
        Assert.Equal((1, 2), (Inventory.EquippedWeapon!.Id, Inventory.EquippedArmor!.Id));
        // Seq is the last id that a piece has got.
        Assert.Equal(2, bag.Seq);
        Assert.Equal(0, Inventory.GearCount);

        // He also wears one of two accessories, and one of two lanterns. The accessory is in both accessory slots, but counts only once.
        bag.Accs = [Inventory.NewItem(50001), Inventory.NewItem(50002)];
        (bag.AccOn, bag.AccOn2) = (bag.Accs[0].Id, bag.Accs[0].Id);
        bag.Lanterns = [Inventory.NewItem(GearDB.BasicLantern), Inventory.NewItem(MinerLanternRow)];
        bag.LanternOn = "miner";
        // The hero wears the stick, the cape, an accessory and a lantern. The other accessory and the other lantern need a slot.
        Assert.Equal((4, 2), (Inventory.WornCount, Inventory.GearCount));
        Assert.Equal(Inventory.GearSlots - 2, Inventory.GearRoom);
        for (var i = 0; i < 30; i++) bag.Picks.Add(Inventory.NewItem(30001));
        Assert.Equal(0, Inventory.GearRoom);
    }

    [Fact]
    public void AfterFaintingTheHeroOnlyHasWornAndStartingGear()
    {
        FillBagBeforeFainting();
        var bag = save.Inventory;
        // LoseBag fills both collections with what the hero loses. It must replace the 90 copper by the 7 from his bag.
        var (mats, gear) = (new Dictionary<string, int> { ["copper"] = 90 }, new List<GearItem>());
        Inventory.LoseBag(mats, gear);
        Assert.Equal([(SpareSwordRow, "weapon"), (SpareCapeRow, "armor"), (SparePickRow, "pick"), (SpareAccessoryRow, "acc"), (SpareLanternRow, "lantern")],
            gear.Select(piece => (piece.Idx, piece.Cat!)));
        Assert.Equal(new() { ["copper"] = 7 }, mats);
        Assert.Equal(new() { ["copper"] = 0, ["iron"] = 0 }, bag.Mats);
        // The first cape and the first lantern stay, even though he doesn't wear them.
        Assert.Equal(
            [GearDB.Stick, GearDB.BasicCape, WornCapeRow, WornPickRow, WornAccessoryRow, OtherWornAccessoryRow, GearDB.BasicLantern, MinerLanternRow],
            new[] { bag.Weapons, bag.Armors, bag.Picks, bag.Accs, bag.Lanterns }.SelectMany(list => list).Select(piece => piece.Idx));
    }

    [Fact]
    public void PeekBagOnlyTellsWhatTheHeroWouldLose()
    {
        FillBagBeforeFainting();
        var (mats, gear) = (new Dictionary<string, int> { ["copper"] = 90 }, new List<GearItem>());
        Inventory.PeekBag(mats, gear);
        Assert.Equal((7, 5), (mats["copper"], gear.Count));
        Assert.Equal((7, 2), (Inventory.Count("copper"), save.Inventory.Picks.Count));
    }

    /// <summary>Gives the hero 7 copper, a worn and a spare piece of each kind of gear, and what he has from the start.</summary>
    private void FillBagBeforeFainting()
    {
        Inventory.EnsureStart();
        var bag = save.Inventory;
        bag.Mats = new() { ["copper"] = 7, ["iron"] = 0 };
        bag.Weapons.Add(Inventory.NewItem(SpareSwordRow));
        bag.Armors.AddRange([Inventory.NewItem(WornCapeRow), Inventory.NewItem(SpareCapeRow)]);
        bag.Picks = [Inventory.NewItem(SparePickRow), Inventory.NewItem(WornPickRow)];
        bag.Accs = [Inventory.NewItem(WornAccessoryRow), Inventory.NewItem(SpareAccessoryRow), Inventory.NewItem(OtherWornAccessoryRow)];
        bag.Lanterns = [Inventory.NewItem(GearDB.BasicLantern), Inventory.NewItem(MinerLanternRow), Inventory.NewItem(SpareLanternRow)];
        bag.ArmorOn = bag.Armors.Single(piece => piece.Idx == WornCapeRow).Id;
        bag.PickOn = bag.Picks.Single(piece => piece.Idx == WornPickRow).Id;
        (bag.AccOn, bag.AccOn2) = (bag.Accs[0].Id, bag.Accs[2].Id);
        bag.LanternOn = "miner";
    }
}
