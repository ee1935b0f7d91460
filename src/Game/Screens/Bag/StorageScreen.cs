/*
 * Builds the object tree of the storage popup and hands the parts that change to a StoragePopup
 * through its public fields. The grids get no cells here: on each refresh, the popup fills them
 * from cellTemplate, and it also sets the counts and filter texts. Build must therefore assign
 * each of these fields, since the popup uses them without null checks.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Bag.BagKit;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Bag;

[Template("Popup/StoragePopup")]
public sealed class StorageScreen : ITemplate
{
    /// <summary>Height of the list of items in the bag. Only half of the sixth row is visible, so that players see that they can scroll.</summary>
    private const float BagListHeightPx = 532;

    /// <summary>
    /// A row of six cells with gaps of 11 takes 6 * 84 + 5 * 11 = 559 pixels.
    /// </summary>
    private const float StorageCellSizePx = 84;

    private static readonly Color StorageFill = Hex(0xDDEBE9), StorageEdge = Hex(0x7FB0B4);

    public static SceneObject Build()
    {
        // The popup pairs these tabs by index with its filter names: all, gear, materials. A
        // fourth tab would run past the end of that array.
        FlatTab[] filterTabs = [Tab(size: 21), Tab(size: 21), Tab(size: 21)];
        var popup = new StoragePopup { cellTemplate = BuildCell, chips = filterTabs };
        // "lock" is the extra row of locked cells, which the player can buy.
        var (buyButton, confirmButton) = (BuildRowPurchaseButton("ui_storage_expand"), BuildRowPurchaseButton("ui_storage_expand_armed"));
        (popup.expandButton, popup.expandArmed) = (buyButton, confirmButton);
        // Both buttons share the centre, because the popup shows only one of them at a time.
        var extraRow = Layer("LockedRow").Height(StorageCellSizePx).WithChildren(
            popup.lockGrid = BuildCellGrid(StorageCellSizePx, gap: 11).FillParent(), buyButton.Pin(Align.MiddleCentre), confirmButton.Pin(Align.MiddleCentre));
        // Hiding this object once the row is bought also hides its cells and both buttons.
        popup.lockRoot = extraRow.Object;
        return PopupSheet(popup, Title("btn-chest", "ui_storage_title"), gap: 10,
            Column(gap: 9, pad: (13, 10, 13, 14)).WithBackground(StorageFill, StorageEdge).WithChildren(
                BuildSectionHeader("btn-chest", "ui_storage_store", popup.storeCount = Text(21, Ink)),
                popup.storeGrid = BuildCellGrid(StorageCellSizePx, gap: 11), extraRow),
            BuildSectionHeader("btn-bag", "ui_storage_bag", popup.bagCount = Text(21, Ink)),
            Tabs(filterTabs[0], filterTabs[1], filterTabs[2]).Height(56),
            popup.bagScroll = ScrollArea(popup.bagGrid = BuildCellGrid()).Height(BagListHeightPx));
    }

    private static LinearLayout BuildSectionHeader(string icon, string key, Label count) =>
        Row(gap: 8).Height(34).WithChildren(AtlasIcon(icon, 32), Text(22, Ink).WithKey(key).Grow(), count);
}
