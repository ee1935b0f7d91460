using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World.Light;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp.Lantern;

public sealed class LanternWorkbenchTests : FieldTest
{
    private readonly TestFolder folder = new();

    private static LanternWorkbenchPopup Screen => PopupManager.Instance.FindOpen<LanternWorkbenchPopup>()!;

    private static UiElement TradeTab => Screen.tabs[1];

    private static UserData Save => UserDataManager.Instance.Data;

    private static LanternTile[] Tiles => [.. Screen.grid.Object.Children.Where(static c => c.IsActive).Select(static c => c.Require<LanternTile>())];

    /// <summary>Finds a tile in the list of all lanterns. Art is the number of the lantern's picture, and also its index in this list.</summary>
    private static LanternTile GetTile(string lanternId) => Tiles[LanternBalance.Of(lanternId)!.Art];

    public LanternWorkbenchTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        LanternBalance.Give(LanternBalance.Basic);
        LanternBalance.Equip(LanternBalance.Basic);
    }

    [Fact]
    public void EveryLanternCanBeMadeFromItsRecipeAndEquipped()
    {
        ReachAllRegions();
        OpenWorkbench();
        // The hero already has his first lantern.
        var (ownedLanterns, badSaves) = (1, 0);
        WatchSaves(() =>
        {
            // If the game were killed after this save, the player must have the lantern or still have the materials.
            if (Save.Inventory.Mats.Count == 0 && Save.Inventory.Lanterns.Count < ownedLanterns) badSaves++;
        });
        foreach (var recipe in LanternRecipes.Lanterns)
        {
            Tap(GetTile(recipe.Key));
            Assert.False(Screen.makeButton.Object.IsActive, recipe.Key);
            foreach (var (mat, count) in recipe.Cost) Assert.Equal(count, Inventory.AddMat(mat, count));
            Screen.Refresh();
            Assert.True(GetTile(recipe.Key).canDot.IsActive, recipe.Key);

            ownedLanterns++;
            Screen.makeButton.Button.Click();
            Assert.Empty(Save.Inventory.Mats);
            Assert.True(LanternBalance.Owned(recipe.Key));
            EquipNewLantern(LanternBalance.Of(recipe.Key)!);

            // The same lantern can't be made twice.
            foreach (var (mat, count) in recipe.Cost) Inventory.AddMat(mat, count);
            Screen.PressMake();
            Assert.Equal(ownedLanterns, Save.Inventory.Lanterns.Count);
            Inventory.Spend(LanternRecipes.CostOf(recipe, quantity: 1));
        }
        Assert.Equal((1 + 15, 0), (ownedLanterns, badSaves));
    }

    /// <summary>Puts on the lantern that the screen presents after it was made.</summary>
    private static void EquipNewLantern(LanternBalance.Lantern lantern)
    {
        Screen.reveal!.skipArea.Click();
        Assert.EndsWith(" " + lantern.Score, Screen.reveal.statText.Text);
        Screen.equipButton.Button.Click();
        Assert.Equal(lantern.Id, LanternBalance.WornId);
        // The night is completely dark from the radius VigR1 on. That is where the light of the lantern ends (Out).
        Assert.Equal(lantern.Out, FieldDarkness.VigR1);
        Assert.False(Screen.reveal.Object.IsActive);
    }

    [Fact]
    public void EveryRegionTradesTenEachOfTwoMaterialsForARareOne()
    {
        ReachAllRegions();
        OpenWorkbench();
        Tap(TradeTab);
        var (isTrading, badSaves) = (false, 0);
        WatchSaves(() =>
        {
            // If the game were killed after this save, the player must have the rare material or still have the two that it costs.
            if (isTrading && Save.Inventory.Mats.Count == 0) badSaves++;
        });
        for (var row = 0; row < 7; row++)
        {
            var (_, first, second, rare) = LanternRecipes.Exchanges[row];
            Inventory.AddMat(first, 10);
            Save.Camp.StoreMats[second] = 9; // one too few
            ClickTradeButton(row);
            Assert.Equal((10, 9, 0), (Inventory.Total(first), Inventory.Total(second), Inventory.Total(rare)));
            Inventory.AddMat(second, 1);
            isTrading = true;
            ClickTradeButton(row);
            Assert.Equal((0, 0, 1), (Inventory.Total(first), Inventory.Total(second), Inventory.Total(rare)));
            isTrading = false;
            Inventory.RemoveMat(rare, 1);
        }
        Assert.Equal(0, badSaves);
    }

    [Fact]
    public void ARegionsLanternsAreHiddenUntilTheHeroWasThereOrHasAMaterialFromIt()
    {
        OpenWorkbench();
        Tap(GetTile("honey"));
        Assert.Equal("???", Screen.nameText.Text);
        Assert.True(GetTile("honey").unknown.IsActive);
        Assert.False(Screen.makeButton.Object.IsActive);
        // Only materials that were in the bag unlock a lantern. So put everything that it costs directly into the storage.
        foreach (var (mat, count) in LanternRecipes.Lantern("honey")!.Cost) Save.Camp.StoreMats[mat] = count;
        Screen.PressMake();
        Assert.False(LanternBalance.Have("honey"));

        // The lantern "honey" belongs to the hive. Wax comes from the monsters there, so it unlocks the lantern.
        Inventory.AddMat("mob-wax", 10);
        Screen.Refresh();
        Assert.False(GetTile("honey").unknown.IsActive);
        Assert.True(Screen.makeButton.Object.IsActive);
    }

    [Fact]
    public void ARegionsTradeIsLockedUntilTheHeroWasThere()
    {
        OpenWorkbench();
        // The player has everything that the trade of the hive costs. These materials unlock the lanterns of the hive, but not the trade.
        foreach (var (mat, count) in LanternRecipes.Lantern("honey")!.Cost) Save.Camp.StoreMats[mat] = count;
        Inventory.AddMat("mob-wax", 10);
        Tap(TradeTab);
        const int HiveRow = 2;
        Assert.True(Screen.exchangeRows[HiveRow].lockMark.IsActive);
        Assert.False(Screen.exchangeRows[HiveRow].tradeButton.Object.IsActive);
        Screen.Exchange(HiveRow);
        Assert.Equal(0, Inventory.Count("rare-gold-honey"));
    }

    [Fact]
    public void FilteringTheListByARegionSelectsALanternFromThere()
    {
        OpenWorkbench();
        // The list must also work after a visit to the other tab.
        Tap(TradeTab);
        Tap(Screen.tabs[0]);
        // This is the filter of the ice cave, which has two lanterns. The hero doesn't know them yet.
        Tap(Screen.regionChips[5]);
        Assert.Equal(["???", "???"], Tiles.Select(static t => t.nameText.Text));
        Assert.True(Tiles[0].selected.IsActive);
    }

    [Fact]
    public void NothingIsPaidWhenTheBagHasNoSpaceForTheResult()
    {
        OpenWorkbench();
        // The player has the materials in the camp storage, but the bag has no space for the lantern.
        foreach (var (mat, count) in LanternRecipes.Lantern("miner")!.Cost) Save.Camp.StoreMats[mat] = count;
        const int Pick = 30001;
        for (var i = 0; i < Inventory.GearSlots; i++) Save.Inventory.Picks.Add(Inventory.NewItem(Pick));
        Screen.Refresh();
        Assert.False(Screen.makeButton.Object.IsActive);
        Assert.True(Screen.offButton.Object.IsActive);
        Screen.PressMake();
        Assert.False(LanternBalance.Have("miner"));
        // The lantern costs 3 copper ingots, 10 webs, 10 bat wings and more. The player still has them.
        Assert.Equal(3, Inventory.Total("i_copper"));

        // Materials have slots of their own. When they are full of stones, trading is refused, too.
        Inventory.AddMat("stone", Inventory.BaseMatSlots * Inventory.WallStack);
        Tap(TradeTab);
        // This trade costs the webs and the wings from the storage, so it doesn't free a slot in the bag.
        ClickTradeButton(row: 0);
        Assert.Equal((10, 10, 0), (Inventory.Total("mob-web"), Inventory.Total("mob-bat-wing"), Inventory.Total("rare-shell")));
    }

    [Fact]
    public void TheReplacementOfALostFirstLanternIsFreeAndWornAtOnce()
    {
        Save.Inventory.Lanterns.Clear();
        OpenWorkbench();
        Tap(Tiles[0]);
        Screen.makeButton.Button.Click();
        Assert.Equal(LanternBalance.Basic, LanternBalance.WornId);
        // The hero wears the lantern already, so the button to put it on is hidden. The other button is alone, in the middle.
        Assert.False(Screen.equipButton.Object.IsActive);
        var confirmArea = Screen.confirmButton.Area.GetRectIn(Screen.reveal!.actions);
        Assert.Equal(Screen.reveal.actions.Area.LocalRect.Center.X, confirmArea.Center.X);
        Game.RunSeconds(3.7f);
        Assert.False(Screen.reveal.IsPlaying);
        Screen.confirmButton.Button.Click();
        Assert.False(Screen.reveal.Object.IsActive);
    }

    public override void Dispose()
    {
        CheatFlags.NoSave = true;
        base.Dispose();
        folder.Dispose();
    }

    private static void ReachAllRegions() => Save.Camp.Regions.AddRange(LanternRecipes.Exchanges.Select(static e => e.Region));

    private static void Tap(UiElement piece) => piece.Object.Require<Button>().Click();

    private static void ClickTradeButton(int row)
    {
        Screen.Refresh();
        Screen.exchangeRows[row].tradeButton.Button.Click();
    }

    private void WatchSaves(Action onSaving)
    {
        UserDataManager.SaveDirectory = folder.Path;
        CheatFlags.NoSave = false;
        UserDataManager.Instance.Saving += onSaving;
    }

    private void OpenWorkbench()
    {
        PopupManager.Instance.OpenPopup<LanternWorkbenchPopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<LanternWorkbenchPopup>()));
        RunFrames();
    }
}
