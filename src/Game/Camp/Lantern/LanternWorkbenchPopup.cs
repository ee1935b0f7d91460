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

/// <summary>The lantern maker's table: lanterns are made here, and each region's common materials traded for its rare one.</summary>
public sealed partial class LanternWorkbenchPopup : PixelPopup
{
    private const int MakeTab = 0, AllRegions = -1;

    /// <summary>What the list can be narrowed to, with the short names of the regions.</summary>
    private static readonly ImmutableArray<string>
        Regions = ["camp", "moss", "hive", "desert", "ice", "crystal", "hell"],
        RegionKeys =
        [
            "workbench_region_camp", "workbench_region_moss", "workbench_region_bee", "workbench_region_desert",
            "workbench_region_ice", "workbench_region_crystal", "workbench_region_hell",
        ];

    public FlatTab[] tabs = [], regionChips = [];
    public SceneObject makeDot = null!, makeView = null!, exchangeView = null!;
    public Image art = null!;
    public SceneObject artUnknown = null!, matsEmpty = null!;
    public Label nameText = null!, brightText = null!, skillText = null!, matsEmptyText = null!;
    public ScrollView skillScroll = null!, gridScroll = null!;
    public UiElement chipRow = null!, grid = null!;
    public Func<LanternMatChip> chipTemplate = null!;
    public Func<LanternTile> tileTemplate = null!;

    private int tab, selected = 1, region = AllRegions;

    public override void OnOpen()
    {
        (tab, region) = (MakeTab, AllRegions);
        reveal?.Hide();
        base.OnOpen();
        gridScroll.RelativePosition = 1;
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
            tabs[i].SetText(Loc.Get(i == MakeTab ? "workbench_make" : "workbench_tab_exchange"));
            tabs[i].SetState(tab == i, false);
        }
        for (var i = 0; i < regionChips.Length; i++)
        {
            regionChips[i].SetText(Loc.Get(i == 0 ? "workbench_region_all" : RegionKeys[i - 1]));
            regionChips[i].SetState(region == i - 1, false);
        }
        makeDot.IsActive = AnyCraftable;
        makeView.IsActive = tab == MakeTab;
        exchangeView.IsActive = tab != MakeTab;
        if (tab == MakeTab) ShowMaking();
        else ShowExchanges();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < tabs.Length; i++)
        {
            var k = i;
            tabs[i].Set(null, () =>
            {
                tab = k;
                Refresh();
            });
        }
        for (var i = 0; i < regionChips.Length; i++)
        {
            var k = i - 1;
            regionChips[i].Set(null, () =>
            {
                region = k;
                if (!Visible(LanternBalance.All[selected])) selected = FirstVisible;
                Refresh();
                gridScroll.RelativePosition = 1;
            });
        }
        makeButton.Set(null, PressMake);
    }

    private static string NameOf(string material) => MaterialCatalog.Get(material)?.Name ?? material;

    private void ShowMaking()
    {
        var all = LanternBalance.All;
        if (selected >= all.Length) selected = 0;
        var listed = Enumerable.Range(0, all.Length).Where(i => Visible(all[i])).ToList();
        var tiles = PixelUi.Sync(grid, tileTemplate, listed.Count);
        for (var i = 0; i < tiles.Count; i++)
        {
            var k = listed[i];
            var lantern = all[k];
            tiles[i].Set(Art(lantern), lantern.Name, Known(lantern), lantern.Id == LanternBalance.WornId, Craftable(lantern), k == selected, () =>
            {
                selected = k;
                Refresh();
            });
        }
        if (all.Length > 0) ShowLantern(all[selected]);
    }

    private void ShowLantern(LanternBalance.Lantern lantern)
    {
        var known = Known(lantern);
        art.Sprite = Art(lantern);
        art.Object.IsActive = art.Sprite != null;
        art.Color = known ? Color.White : LanternTile.UnknownArt;
        artUnknown.IsActive = !known;
        nameText.Text = known ? lantern.Name : LanternTile.UnknownName;
        brightText.Text = Loc.Get("workbench_bright", known ? lantern.Score : "?");
        skillText.Text = known ? lantern.Effect : Loc.Get("workbench_unknown_hint",
            Loc.Get(lantern.Region == null ? "workbench_camp_zone" : "region_" + LanternBalance.RegionKey(lantern)));
        skillScroll.RelativePosition = 1;

        var recipe = LanternRecipes.Lantern(lantern.Id);
        var parts = known && recipe != null ? recipe.Cost : [];
        var chips = PixelUi.Sync(chipRow, chipTemplate, parts.Length);
        for (var i = 0; i < chips.Count; i++)
        {
            var (key, need) = parts[i];
            var have = Inventory.Total(key);
            chips[i].Set(PixelUi.MatSprite(key), have, need, () => Toast(Loc.Get("workbench_mat_have", NameOf(key), have)));
        }
        matsEmpty.IsActive = parts.Length == 0;
        matsEmptyText.Text = Loc.Get(known ? "workbench_mats_none" : "workbench_mats_unknown");
        ShowButton(lantern, recipe, known);
    }
}
