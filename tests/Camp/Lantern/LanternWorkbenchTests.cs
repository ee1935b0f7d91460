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

    private static LanternWorkbenchPopup Screen => PopupManager.Instance.Find<LanternWorkbenchPopup>()!;

    private static UserData Save => UserDataManager.Instance.Data;

    private static LanternTile[] Tiles => [.. Screen.grid.Object.Children.Where(static c => c.IsActive).Select(static c => c.Require<LanternTile>())];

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
        Open();
        var (made, badSaves) = (0, 0);
        WatchSaves(() =>
        {
            // If the game were killed after this save, the player must have the lantern or still have the materials.
            if (Save.Inventory.Mats.Count == 0 && Save.Inventory.Lanterns.Count < made + 1) badSaves++;
        });
        foreach (var recipe in LanternRecipes.Lanterns)
        {
            var lantern = LanternBalance.Of(recipe.Key)!;
            Tap(Tiles[lantern.Art]);
            Assert.False(Screen.makeButton.Object.IsActive, recipe.Key);
            foreach (var (mat, count) in recipe.Cost) Assert.Equal(count, Inventory.AddMat(mat, count));
            Screen.Refresh();
            Assert.True(Tiles[lantern.Art].canDot.IsActive, recipe.Key);

            made++;
            Screen.makeButton.Button.Click();
            Assert.Empty(Save.Inventory.Mats);
            Assert.True(LanternBalance.Owned(recipe.Key));
            Screen.reveal!.skipArea.Click();
            Assert.EndsWith(" " + lantern.Score, Screen.reveal.statText.Text);
            Screen.equipButton.Button.Click();
            Assert.Equal((recipe.Key, lantern.Out, false), (LanternBalance.WornId, FieldDarkness.VigR1, Screen.reveal.Object.IsActive));

            foreach (var (mat, count) in recipe.Cost) Inventory.AddMat(mat, count);
            Screen.PressMake();
            Assert.Equal(made + 1, Save.Inventory.Lanterns.Count);
            Inventory.Spend(LanternRecipes.CostOf(recipe, 1));
        }
        Assert.Equal((15, 0), (made, badSaves));
    }

    [Fact]
    public void EveryRegionTradesTenOfTwoMaterialsForOneRareOne()
    {
        ReachAllRegions();
        Open();
        Tap(Screen.tabs[1]);
        var (paid, badSaves) = (false, 0);
        WatchSaves(() => badSaves += paid && Save.Inventory.Mats.Count == 0 ? 1 : 0);
        for (var i = 0; i < 7; i++)
        {
            var (_, a, b, rare) = LanternRecipes.Exchanges[i];
            Inventory.AddMat(a, 10);
            Save.Camp.StoreMats[b] = 9;
            Trade(i);
            Assert.Equal((10, 9, 0), (Inventory.Total(a), Inventory.Total(b), Inventory.Total(rare)));
            Inventory.AddMat(b, 1);
            paid = true;
            Trade(i);
            Assert.Equal((0, 0, 1), (Inventory.Total(a), Inventory.Total(b), Inventory.Total(rare)));
            paid = false;
            Inventory.RemoveMat(rare, 1);
        }
        Assert.Equal(0, badSaves);
    }

    [Fact]
    public void ARegionsLanternsAreHiddenUntilTheHeroWasThereOrHasAMaterialFromIt()
    {
        Open();
        var honey = LanternBalance.Of("honey")!.Art;
        Tap(Tiles[honey]);
        Assert.Equal(("???", true, false), (Screen.nameText.Text, Tiles[honey].unknown.IsActive, Screen.makeButton.Object.IsActive));
        foreach (var (mat, count) in LanternRecipes.Lantern("honey")!.Cost) Save.Camp.StoreMats[mat] = count;
        Screen.PressMake();
        Assert.False(LanternBalance.Have("honey"));

        Inventory.AddMat("mob-wax", 10);
        Screen.Refresh();
        Assert.Equal((false, true), (Tiles[honey].unknown.IsActive, Screen.makeButton.Object.IsActive));

        // A material from the region isn't enough for its trade: the hero must have been there.
        Tap(Screen.tabs[1]);
        Assert.Equal((true, false), (Screen.exchangeRows[2].lockMark.IsActive, Screen.exchangeRows[2].tradeButton.Object.IsActive));
        Screen.Exchange(2);
        Assert.Equal(0, Inventory.Count("rare-gold-honey"));

        // When the list is filtered by a region, a lantern of that region becomes selected.
        Tap(Screen.tabs[0]);
        Tap(Screen.regionChips[5]);
        Assert.Equal(["???", "???"], Tiles.Select(static t => t.nameText.Text));
        Assert.True(Tiles[0].selected.IsActive);
    }

    [Fact]
    public void NothingIsPaidWhenTheBagHasNoSpaceForTheResult()
    {
        Open();
        foreach (var (mat, count) in LanternRecipes.Lantern("miner")!.Cost) Save.Camp.StoreMats[mat] = count;
        for (var i = 0; i < Inventory.GearSlots; i++) Save.Inventory.Picks.Add(Inventory.NewItem(30001));
        Screen.Refresh();
        Assert.Equal((false, true), (Screen.makeButton.Object.IsActive, Screen.offButton.Object.IsActive));
        Screen.PressMake();
        Assert.Equal((false, 3), (LanternBalance.Have("miner"), Inventory.Total("i_copper")));

        Inventory.AddMat("stone", 24 * Inventory.WallStack);
        Tap(Screen.tabs[1]);
        Trade(0);
        Assert.Equal((10, 10, 0), (Inventory.Total("mob-web"), Inventory.Total("mob-bat-wing"), Inventory.Total("rare-shell")));
    }

    [Fact]
    public void ALostFirstLanternIsFreeAndWornAtOnce()
    {
        Save.Inventory.Lanterns.Clear();
        Open();
        Tap(Tiles[0]);
        Screen.makeButton.Button.Click();
        Assert.Equal(LanternBalance.Basic, LanternBalance.WornId);
        var ok = Screen.confirmButton.Area.GetRectIn(Screen.reveal!.actions);
        Assert.Equal((false, Screen.reveal.actions.Area.LocalRect.Center.X), (Screen.equipButton.Object.IsActive, ok.Center.X));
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

    private static void Trade(int row)
    {
        Screen.Refresh();
        Screen.exchangeRows[row].tradeButton.Button.Click();
    }

    /// <summary>Turns on saving to files, and calls back at each save.</summary>
    private void WatchSaves(Action onSaving)
    {
        UserDataManager.SaveDirectory = folder.Path;
        CheatFlags.NoSave = false;
        UserDataManager.Instance.Saving += onSaving;
    }

    private void Open()
    {
        PopupManager.Instance.OpenPopup<LanternWorkbenchPopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<LanternWorkbenchPopup>()));
        RunFrames();
    }
}
