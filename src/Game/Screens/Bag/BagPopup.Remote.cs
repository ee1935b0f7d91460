/*
 * Draws the storage tab of the bag popup and handles taps in it. DrawStorage rebuilds the tab on a
 * redraw: gate, counter, cells, then the extra row for sale. A tap on a cell only changes the
 * shared selection, and ShowStoredInfo then describes the selected item in the bubble and offers
 * to take it out or delete it. Deleting and buying need two taps: Armed holds the action that
 * waits for its second one.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;

namespace Lampwarren.Game.Screens.Bag;

// The second tab: the camp's storage. It is "remote" because some players can reach it from everywhere.
// - remoteGate covers the whole tab until the player owns this ability. Its button opens the shop.
// - remoteLockRow is one more row of cells that the player can buy. remoteExpand buys it, and remoteExpandArmed asks for the second tap.
public sealed partial class BagPopup
{
    /// <summary>
    /// The initialiser null! only silences the compiler. These fields must be assigned before
    /// SetUpStorageButtons or a redraw uses them.
    /// </summary>
    public SceneObject remoteView = null!, remoteLockRow = null!, remoteGate = null!;
    public ScrollView remoteScroll = null!;
    public GridLayout remoteGrid = null!, remoteLockGrid = null!;
    public FlatButton remoteExpand = null!, remoteExpandArmed = null!, gateButton = null!;
    public Label remoteCount = null!, remoteNote = null!, gateNote = null!;

    /// <summary>
    /// Identifies the purchase in Armed, so it must differ from the other actions that wait for a
    /// second tap.
    /// </summary>
    private const string BuyRowAction = "row";

    /// <summary>Shows an item of the bag or of the storage in a cell.</summary>
    internal static void Fill(BagCell cell, in StoredCell item, Action? tap)
    {
        // An item without gear is treated as a material, so its MaterialKey must be set.
        if (item.Gear is { } gear)
        {
            // Accessories use their own icons and always the colours of grade 0, whatever their
            // real grade is.
            var accessoryId = gear.AccessoryKey;
            cell.SetItem(accessoryId == null ? GearDB.Icon(gear) : Ui("acc-" + accessoryId), count: 0,
                BagTints.GetColors(accessoryId == null ? gear.Grade : 0), isSelected: false, tag: null, tap);
        }
        else
        {
            var tint = BagTints.GetColors(MaterialCatalog.Get(item.MaterialKey));
            cell.SetItem(PixelUi.MatSprite(item.MaterialKey!), item.Count, tint, isSelected: false, tag: null, tap);
        }
    }

    private void SetUpStorageButtons()
    {
        // Both buttons share one handler, because BuyStorageRow itself tells the first tap from
        // the second.
        remoteExpand.Set(text: null, BuyStorageRow);
        remoteExpandArmed.Set(text: null, BuyStorageRow);
        gateButton.Set(text: null, static () =>
        {
            // Set this before opening the shop, so that the shop can already read it while it
            // opens.
            ShopPopup.NextRemote = true;
            GamePopup.OpenShop();
        });
    }

    private void DrawStorage(List<StoredCell> stored)
    {
        ShowGate();
        var (used, capacity) = (CampStorage.CountUsedCells(), CampStorage.Capacity);
        remoteCount.Text = Loc.Get("bag_slots", used, capacity);
        remoteCount.Color = used < capacity ? CountColor : FullColor;
        // Fill the last row with empty cells.
        var cellCount = (Math.Max(stored.Count, capacity) + Columns - 1) / Columns * Columns;
        // With 6 columns, 20 items and a capacity of 18 give (20 + 5) / 6 = 4 rows, so 24 cells.
        // Items beyond the capacity therefore still get a cell.
        var cells = PixelUi.EnsureCells(remoteGrid, cellTemplate, cellCount);
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= stored.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            // Declared inside the loop, so that each tap handler keeps its own item.
            var item = stored[i];
            Fill(cells[i], item, HasRemoteStorage ? () => selection.ToggleSelection(item) : null);
            // This must follow Fill, which draws the cell as not selected.
            cells[i].SetSelected(selection.RememberIfSelected(cells[i], item));
        }
        ShowExtraRow();
        remoteNote.Text = HasRemoteStorage ? Loc.Get("bag_remote_safe") : "";
    }

    /// <summary>
    /// Either the shop button or the note is active, depending on whether there is a store.
    /// </summary>
    private void ShowGate()
    {
        remoteGate.IsActive = !HasRemoteStorage;
        gateButton.Object.IsActive = IapService.HasStore;
        gateNote.Object.IsActive = !IapService.HasStore;
    }

    private void ShowExtraRow()
    {
        // Hide this row behind the gate. Otherwise its locks would show through the gate's text.
        remoteLockRow.IsActive = HasRemoteStorage && !CampStorage.HasExtraRow;
        var asksForConfirmation = Armed == BuyRowAction;
        remoteExpand.Object.IsActive = HasRemoteStorage && !asksForConfirmation;
        remoteExpandArmed.Object.IsActive = HasRemoteStorage && asksForConfirmation;
        // Once the row is bought, remoteLockRow is hidden, so its locked cells need no update.
        if (CampStorage.HasExtraRow) return;
        foreach (var cell in PixelUi.EnsureCells(remoteLockGrid, cellTemplate, CampStorage.ExtraRowCells)) cell.SetLocked(null);
    }

    [NeedsTimeToRead]
    private void BuyStorageRow()
    {
        if (!HasRemoteStorage) return;
        // Done before the confirmation check, so the first tap also clears the selection.
        selection.ClearWithoutRedraw();
        // The first tap only asks for confirmation.
        if (!TryConfirmWithSecondTap(BuyRowAction)) return;
        CampStorage.BuyExtraRow(out var message);
        if (message != null) Toast(message);
        Refresh();
    }

    /// <summary>
    /// Returns false, without showing anything, if the cell has neither gear nor a known material.
    /// </summary>
    private bool ShowStoredInfo(StoredCell cell)
    {
        var (gear, key, count) = cell;
        if (gear?.AccessoryKey is { } accessoryId)
        {
            bubble.Show(Ui("acc-" + accessoryId), Loc.Get("bag_kind_stored", AccBalance.KindText(gear)),
                AccBalance.Of(gear)?.Name ?? Loc.Get("gear_kind_acc"), AccBalance.FixText(gear), []);
        }
        else if (gear != null) ShowCraftedInfo(gear);
        else if (MaterialCatalog.Get(key) is { } material)
        {
            // The total for the whole storage, which can be more than the count in this cell.
            var total = Data.Camp.StoreMats.GetValueOrDefault(material.Key);
            bubble.Show(PixelUi.MatSprite(material.Key), Loc.Get("bag_stored_have", GetKindText(material), total.ToString("N0")), material.Name,
                GetOriginText(material), []);
        }
        else return false;
        // Gear passes 0 because it has no count.
        bubble.StoredButtons(gear == null ? count : 0, pendingAction: Armed, () => TakeOut(cell), () => DeleteStored(cell));
        return true;
    }

    private void ShowCraftedInfo(GearItem gear)
    {
        var category = CampStorage.GetForgeCategory(gear);
        // The staff test comes first, so a staff gets its own name whatever its category is.
        var kind = Loc.Get(category switch
        {
            _ when gear.StaffKey != null => "gear_kind_staff",
            CraftBalance.Cat.Pick => "gear_kind_pick",
            CraftBalance.Cat.Armor => "gear_kind_armor",
            _ => "gear_kind_weapon",
        });
        var label = CraftBalance.Label(gear);
        if (label.Length > 0) kind = $"{label} · {kind}";
        bubble.Show(GearDB.Icon(gear), Loc.Get("bag_kind_stored", kind), CraftBalance.Name(category, gear),
            $"{CraftBalance.StatName(category)} {CraftBalance.Stat(category, gear):N0}", []);
    }

    private void TakeOut(StoredCell cell)
    {
        var moved = 0;
        // Only materials set moved. For gear it stays 0, and the text for gear doesn't use it.
        var problem = cell.Gear != null ? CampStorage.MoveGearToBag(cell.Gear) : CampStorage.MoveMaterialToBag(cell.MaterialKey!, cell.Count, out moved);
        FinishAction(problem, cell.Gear != null ? Loc.Get("bag_take_gear") : Loc.Get("bag_to_bag", MaterialCatalog.Get(cell.MaterialKey)?.Name ?? "", moved));
    }

    private void DeleteStored(StoredCell cell)
    {
        // Nothing is deleted until the tap is confirmed.
        if (!TryConfirmWithSecondTap(InfoBubble.DeleteAction)) return;
        CampStorage.Delete(cell);
        FinishAction(null, cell.Gear != null ? Loc.Get("bag_gear_deleted") : Loc.Get("bag_mat_deleted", MaterialCatalog.Get(cell.MaterialKey)?.Name ?? "", cell.Count));
    }
}
