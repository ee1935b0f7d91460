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

// The second tab: the camp's storage. Players can use it from the bag once they own the pack "Anywhere Storage". Until then, an offer of the pack
// covers the tab. The extra row is a row of cells that the player can buy for gems.
public sealed partial class BagPopup
{
    public SceneObject remoteView = null!, remoteLockRow = null!, remoteGate = null!;
    public ScrollView remoteScroll = null!;
    public GridLayout remoteGrid = null!, remoteLockGrid = null!;
    public FlatButton remoteExpand = null!, remoteExpandArmed = null!, gateButton = null!;
    public Label remoteCount = null!, remoteNote = null!, notForSaleNote = null!;

    private const string BuyExtraRowAction = "row";

    // BagScreen sets the fields above. These are clearer names for them: "remote" is the storage, and "gate" the offer that covers it.
    private SceneObject StorageView => remoteView;
    private ScrollView StorageScroll => remoteScroll;
    private GridLayout StorageGrid => remoteGrid;
    private Label StorageCountLabel => remoteCount;
    private Label StorageIsSafeLabel => remoteNote;
    private SceneObject LockedExtraRow => remoteLockRow;
    private GridLayout LockedExtraRowGrid => remoteLockGrid;

    private FlatButton BuyExtraRowButton => remoteExpand;
    private FlatButton ConfirmExtraRowButton => remoteExpandArmed;

    private SceneObject StoragePackOffer => remoteGate;
    private FlatButton OpenShopButton => gateButton;

    /// <summary>Shows an item of the bag or of the storage in a cell.</summary>
    internal static void Fill(BagCell cell, in StoredCell item, Action? tap)
    {
        if (item.Gear is { } gear)
        {
            var accessoryId = gear.AccessoryKey;
            // The cells of all accessories have the colour of ordinary items.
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
        // BuyExtraRow buys only at the second tap, so both buttons call it.
        BuyExtraRowButton.Set(text: null, BuyExtraRow);
        ConfirmExtraRowButton.Set(text: null, BuyExtraRow);
        OpenShopButton.Set(text: null, OpenShopAtStoragePack);
    }

    private static void OpenShopAtStoragePack()
    {
        // Let the shop scroll to the pack "Anywhere Storage" when it opens.
        ShopPopup.NextRemote = true;
        GamePopup.OpenShop();
    }

    private void DrawStorage(List<StoredCell> stored)
    {
        ShowOrHidePackOffer();
        var (used, capacity) = (CampStorage.CountUsedCells(), CampStorage.Capacity);
        StorageCountLabel.Text = Loc.Get("bag_slots", used, capacity);
        StorageCountLabel.Color = used < capacity ? CountColor : FullBagColor;
        // Fill the last row with empty cells.
        var cellCount = (Math.Max(stored.Count, capacity) + Columns - 1) / Columns * Columns;
        var cells = PixelUi.EnsureCells(StorageGrid, cellTemplate, cellCount);
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= stored.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            // Without the pack "Anywhere Storage", the player only sees the items, and a tap does nothing.
            var item = stored[i];
            Fill(cells[i], item, CanUseStorageAnywhere ? () => itemSelection.ToggleSelection(item) : null);
            // Remember the cell of the selected item, because the description is shown beside it.
            var isSelected = itemSelection.RememberIfSelected(cells[i], item);
            cells[i].SetSelected(isSelected);
        }
        ShowLockedExtraRow();
        StorageIsSafeLabel.Text = CanUseStorageAnywhere ? Loc.Get("bag_remote_safe") : "";
    }

    private void ShowOrHidePackOffer()
    {
        // Until the player owns the pack "Anywhere Storage", an offer of this pack covers the storage.
        StoragePackOffer.IsActive = !CanUseStorageAnywhere;
        // Without a payment service, nothing can be bought. Then a note replaces the button.
        OpenShopButton.Object.IsActive = IapService.HasPaymentService;
        notForSaleNote.Object.IsActive = !IapService.HasPaymentService;
    }

    private void ShowLockedExtraRow()
    {
        // Players without the pack "Anywhere Storage" don't see this row, because its locks would show through the offer that covers the tab.
        LockedExtraRow.IsActive = CanUseStorageAnywhere && !CampStorage.HasExtraRow;
        if (CampStorage.HasExtraRow) return;
        var asksForConfirmation = ActionAwaitingSecondTap == BuyExtraRowAction;
        BuyExtraRowButton.Object.IsActive = !asksForConfirmation;
        ConfirmExtraRowButton.Object.IsActive = asksForConfirmation;
        foreach (var cell in PixelUi.EnsureCells(LockedExtraRowGrid, cellTemplate, CampStorage.ExtraRowCells)) cell.SetLocked(tap: null);
    }

    [NeedsTimeToRead]
    private void BuyExtraRow()
    {
        if (!CanUseStorageAnywhere) return;
        itemSelection.ClearWithoutRedraw(); // The first tap redraws the popup. This also hides the description of the selected item.
        if (!TryConfirmWithSecondTap(BuyExtraRowAction)) return;
        CampStorage.BuyExtraRow(out var message);
        if (message != null) Toast(message);
        Refresh();
    }

    private bool TryShowStoredItemBubble(StoredCell cell)
    {
        var (gear, key, count) = cell;
        if (gear?.AccessoryKey is { } accessoryId)
        {
            var name = AccBalance.Of(gear)?.Name ?? Loc.Get("gear_kind_acc");
            var fixedBonus = AccBalance.FixText(gear);
            bubble.Show(Ui("acc-" + accessoryId), Loc.Get("bag_kind_stored", AccBalance.KindText(gear)), name, fixedBonus, uses: []);
        }
        else if (gear != null) ShowCraftedInfo(gear);
        else if (MaterialCatalog.Get(key) is { } material)
        {
            var total = Data.Camp.StoreMats.GetValueOrDefault(material.Key);
            bubble.Show(PixelUi.MatSprite(material.Key), Loc.Get("bag_stored_have", GetKindText(material), total.ToString("N0")), material.Name,
                GetWhereFoundAndSourceText(material), uses: []);
        }
        else return false;
        var materialCount = gear == null ? count : 0; // Each piece of gear is a single item, so its number isn't shown.
        bubble.StoredButtons(materialCount, ActionAwaitingSecondTap, take: () => TakeOut(cell), delete: () => DeleteStored(cell));
        return true;
    }

    private void ShowCraftedInfo(GearItem gear)
    {
        var category = CampStorage.GetForgeCategory(gear);
        var isStaff = gear.StaffKey != null;
        var kind = Loc.Get(isStaff ? "gear_kind_staff" : category switch
        {
            CraftBalance.Cat.Pick => "gear_kind_pick",
            CraftBalance.Cat.Armor => "gear_kind_armor",
            _ => "gear_kind_weapon",
        });
        var badgeText = CraftBalance.Label(gear);
        if (badgeText.Length > 0) kind = $"{badgeText} · {kind}";
        bubble.Show(GearDB.Icon(gear), Loc.Get("bag_kind_stored", kind), CraftBalance.Name(category, gear),
            $"{CraftBalance.StatName(category)} {CraftBalance.Stat(category, gear):N0}", uses: []);
    }

    private void TakeOut(StoredCell cell)
    {
        var moved = 0;
        var problem = cell.Gear != null ? CampStorage.WithdrawGearOrGetProblem(cell.Gear)
            : CampStorage.WithdrawMaterialOrGetProblem(cell.MaterialKey!, cell.Count, out moved);
        RefreshAndToastResult(problem, cell.Gear != null ? Loc.Get("bag_take_gear")
            : Loc.Get("bag_to_bag", MaterialCatalog.Get(cell.MaterialKey)?.Name ?? "", moved));
    }

    private void DeleteStored(StoredCell cell)
    {
        if (!TryConfirmWithSecondTap(InfoBubble.DeleteAction)) return;
        CampStorage.DeleteContentOf(cell);
        RefreshAndToastResult(problem: null, cell.Gear != null ? Loc.Get("bag_gear_deleted")
            : Loc.Get("bag_mat_deleted", MaterialCatalog.Get(cell.MaterialKey)?.Name ?? "", cell.Count));
    }
}
