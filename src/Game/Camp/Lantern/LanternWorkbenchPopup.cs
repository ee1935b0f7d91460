/*
 * Keeps the state of the lantern maker's screen in three fields, the selected tab, lantern and
 * region, and draws the screen from them. Taps on tabs, region chips and tiles change a field and
 * then call Refresh, which updates the tabs and chips and fills either the lantern view or the
 * exchange view. ShowLanternList fills the grid and passes the selected lantern to ShowLantern,
 * which fills the details, the recipe and the make button. The arrays of tabs and chips must be
 * filled before OnCreated runs, because it attaches the handlers to their elements.
 */
using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>Screen of the lantern maker. The player makes lanterns here, and trades common materials of a region for its rare one.</summary>
public sealed partial class LanternWorkbenchPopup : PixelPopup
{
    private const int LanternTabIndex = 0, AllRegionsFilter = -1;

    /// <summary>All regions in the order of <see cref="LanternRecipes.Exchanges"/>, and the localisation keys of their short names.</summary>
    private static readonly ImmutableArray<string> RegionKeys = ["camp", "moss", "hive", "desert", "ice", "crystal", "hell"],
        RegionNameKeys =
        [
            "workbench_region_camp", "workbench_region_moss", "workbench_region_bee", "workbench_region_desert",
            "workbench_region_ice", "workbench_region_crystal", "workbench_region_hell",
        ];

    /// <summary>
    /// Position carries meaning here: tabs[0] is the lantern tab, and regionChips[i] stands for
    /// RegionKeys[i - 1], with the chip for all regions in front.
    /// </summary>
    public FlatTab[] tabs = [], regionChips = [];
    public SceneObject makeDot = null!, makeView = null!, exchangeView = null!;
    public Image art = null!;
    public SceneObject artUnknown = null!, matsEmpty = null!;
    public Label nameText = null!, brightText = null!, skillText = null!, matsEmptyText = null!;
    public ScrollView skillScroll = null!, gridScroll = null!;
    public UiElement chipRow = null!, grid = null!;
    /// <summary>
    /// Factories, not finished elements: the number of chips and tiles depends on the recipe and
    /// the filter, so ShowLantern and ShowLanternList pass these to EnsureCells.
    /// </summary>
    public Func<LanternMatChip> chipTemplate = null!;
    public Func<LanternTile> tileTemplate = null!;

    private int selectedTab;
    /// <summary>Index in <see cref="LanternBalance.All"/>.</summary>
    private int selectedLanternIndex = 1;
    /// <summary>Index in <see cref="RegionKeys"/>, or <see cref="AllRegionsFilter"/>.</summary>
    private int selectedRegion = AllRegionsFilter;

    /// <summary>
    /// The tab and the filter start afresh at each opening, but selectedLanternIndex keeps its
    /// value. It can't be filtered out, because the reset filter accepts every lantern.
    /// </summary>
    public override void OnOpen()
    {
        (selectedTab, selectedRegion) = (LanternTabIndex, AllRegionsFilter);
        reveal?.Hide();
        base.OnOpen();
        gridScroll.PositionShareFromBottom = 1; // The top of the list.
    }

    public override void OnClose()
    {
        reveal?.Hide();
        base.OnClose();
    }

    public override void Refresh()
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].SetText(Loc.Get(i == LanternTabIndex ? "workbench_make" : "workbench_tab_exchange"));
            tabs[i].SetState(selectedTab == i, hasDot: false);
        }
        for (var i = 0; i < regionChips.Length; i++)
        {
            // The first chip shows all regions, which have the index −1.
            var region = i - 1;
            // The comparison must come first, because for the first chip region is −1 and would be
            // outside RegionNameKeys.
            regionChips[i].SetText(Loc.Get(region == AllRegionsFilter ? "workbench_region_all" : RegionNameKeys[region]));
            regionChips[i].SetState(selectedRegion == region, hasDot: false);
        }
        // The dot ignores the region filter and the selected tab, so it also shows when the
        // lantern that can be made isn't in the current list.
        makeDot.IsActive = CanMakeAnyLantern;
        makeView.IsActive = selectedTab == LanternTabIndex;
        exchangeView.IsActive = selectedTab != LanternTabIndex;
        if (selectedTab == LanternTabIndex) ShowLanternList();
        else ShowExchangesForRareMaterials();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < tabs.Length; i++)
        {
            var tab = i;
            // The tabs and buttons get their texts in Refresh.
            tabs[i].Set(text: null, () =>
            {
                selectedTab = tab;
                Refresh();
            });
        }
        for (var i = 0; i < regionChips.Length; i++)
        {
            // The first chip shows all regions, which have the index −1.
            var region = i - 1;
            regionChips[i].Set(text: null, () =>
            {
                selectedRegion = region;
                // Keep the selected lantern if the new filter still lists it. Otherwise take the
                // first one that is listed, or the details would describe a lantern without a
                // tile. If the region has no lantern, the index becomes 0.
                if (!IsInSelectedRegion(LanternBalance.All[selectedLanternIndex])) selectedLanternIndex = FirstLanternIndexInSelectedRegion;
                Refresh();
                gridScroll.PositionShareFromBottom = 1; // The top of the list.
            });
        }
        makeButton.Set(text: null, PressMake);
    }

    /// <summary>
    /// Falls back to the key itself when the catalog has no such material, so callers always get a
    /// text.
    /// </summary>
    private static string GetMaterialName(string material) => MaterialCatalog.Get(material)?.Name ?? material;

    private void ShowLanternList()
    {
        var all = LanternBalance.All;
        if (selectedLanternIndex >= all.Length) selectedLanternIndex = 0;
        // The list holds indices into All, not lanterns, because the selection is stored as such
        // an index. If the filter accepts only the lanterns 3 and 4, a tap on the first tile must
        // select 3, not 0.
        var listed = Enumerable.Range(0, all.Length).Where(index => IsInSelectedRegion(all[index])).ToList();
        var tiles = PixelUi.EnsureCells(grid, tileTemplate, listed.Count);
        for (var i = 0; i < tiles.Count; i++)
        {
            var index = listed[i];
            var lantern = all[index];
            var (isWorn, isSelected) = (lantern.Id == LanternBalance.WornId, index == selectedLanternIndex);
            tiles[i].Set(GetSprite(lantern), lantern.Name, IsKnown(lantern), isWorn, CanMake(lantern), isSelected, () =>
            {
                selectedLanternIndex = index;
                Refresh();
            });
        }
        // With an empty list, the index 0 set above would not be valid either.
        if (all.Length > 0) ShowLantern(all[selectedLanternIndex]);
    }

    private void ShowLantern(LanternBalance.Lantern lantern)
    {
        var isKnown = IsKnown(lantern);
        art.Sprite = GetSprite(lantern);
        art.Object.IsActive = art.Sprite != null;
        art.Color = isKnown ? Color.White : LanternTile.UnknownLanternColor;
        artUnknown.IsActive = !isKnown;
        nameText.Text = isKnown ? lantern.Name : LanternTile.UnknownName;
        // The score of a lantern is its brightness.
        brightText.Text = Loc.Get("workbench_bright", isKnown ? lantern.Score : "?");
        skillText.Text = isKnown ? lantern.Effect : Loc.Get("workbench_unknown_hint",
            Loc.Get(lantern.Region == null ? "workbench_camp_zone" : "region_" + LanternBalance.RegionKey(lantern)));
        skillScroll.PositionShareFromBottom = 1; // The top of the text.

        // The materials that the lantern costs. They stay hidden until the player knows the lantern.
        var recipe = LanternRecipes.Lantern(lantern.Id);
        // The list of parts is empty for two reasons, an unknown lantern or one without a recipe.
        // Both show the matsEmpty box, and isKnown then chooses which text it has.
        var parts = isKnown && recipe != null ? recipe.Cost : [];
        var chips = PixelUi.EnsureCells(chipRow, chipTemplate, parts.Length);
        for (var i = 0; i < chips.Count; i++)
        {
            var (key, need) = parts[i];
            // The tap action captures this amount, so its message agrees with the count on the
            // chip until the next Refresh sets both again.
            var have = Inventory.Total(key);
            chips[i].Set(PixelUi.MatSprite(key), have, need, () => Toast(Loc.Get("workbench_mat_have", GetMaterialName(key), have)));
        }
        matsEmpty.IsActive = parts.Length == 0;
        matsEmptyText.Text = Loc.Get(isKnown ? "workbench_mats_none" : "workbench_mats_unknown");
        ShowMakeButton(lantern, recipe, isKnown);
    }
}
