using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>The camp's storage, with the bag below. A tap on an item moves it to the other side.</summary>
public sealed class StoragePopup : PixelPopup
{
    private const int Columns = 6;
    private const int MinBagRows = 4;
    private const float MovedCellAnimationSec = 0.35f;

    private static readonly string[] FilterNameKeys = ["gear_chip_all", "gear_kind_gear", "storage_chip_mats"];

    public Label storeCount = null!, bagCount = null!;
    public GridLayout storeGrid = null!, lockGrid = null!, bagGrid = null!;
    public SceneObject lockRoot = null!;
    public FlatButton expandButton = null!, expandArmed = null!;
    public FlatTab[] chips = [];
    public ScrollView bagScroll = null!;
    public Func<BagCell> cellTemplate = null!;

    private int selectedFilter;

    /// <summary>The item that was moved last, and whether it was moved into the storage. The next refresh animates its new cell.</summary>
    private (GearItem? Gear, string? Key, bool IntoStorage) lastMoved;

    private FlatButton BuyExtraRowButton => expandButton;
    private FlatButton ConfirmExtraRowButton => expandArmed;

    public override void OnOpen()
    {
        (selectedFilter, lastMoved) = (0, default);
        bagScroll.PositionShareFromBottom = 1;
        base.OnOpen();
    }

    public override void Refresh()
    {
        var scrolled = bagScroll.ScrolledPx;
        // If the player has just moved an item, one of the two methods returns its new cell.
        var movedCell = DrawStorageAndFindMovedItem();
        movedCell = DrawBagAndFindMovedItem() ?? movedCell;
        lastMoved = default; // Both methods have used it.
        bagScroll.Content!.UpdateLayout();
        // Drawing the cells again mustn't change the scroll position.
        bagScroll.Stop();
        bagScroll.ScrolledPx = scrolled;
        if (movedCell != null) StartRoutine(AnimateMovedCell(movedCell.Area));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < chips.Length; i++)
        {
            var index = i;
            chips[i].Set(Loc.Get(FilterNameKeys[i]), () => SetFilter(index));
        }
        // After the first tap, ConfirmExtraRowButton replaces BuyExtraRowButton and asks for confirmation. BuyExtraRow buys only at the second tap.
        BuyExtraRowButton.Set(text: null, BuyExtraRow);
        ConfirmExtraRowButton.Set(text: null, BuyExtraRow);
    }

    /// <summary>Returns all gear that isn't worn, the best of each kind first, and then the materials.</summary>
    private static IEnumerable<(StoredCell Cell, string? BagListKey)> GetUnwornGearAndMaterials()
    {
        var bag = Data.Inventory;
        foreach (var bagListKey in (string[])[GearDB.Pick, GearDB.Weapon, GearDB.Armor, GearDB.Acc])
        {
            var unworn = CampStorage.GetBagList(bagListKey).Where(static x => !Inventory.IsWorn(x));
            foreach (var piece in unworn.OrderByDescending(static x => x.Grade).ThenBy(static x => x.Id))
                yield return (new StoredCell(piece, MaterialKey: null, Count: 0), bagListKey);
        }
        foreach (var cell in CampStorage.SplitIntoStacks(bag.Mats)) yield return (cell, null);
    }

    private static void ShowCount(Label label, int used, int capacity)
    {
        label.Text = Loc.Get("bag_slots", used, capacity);
        label.Color = used < capacity ? BagPopup.CountColor : BagPopup.FullBagColor;
    }

    private static IEnumerator<Wait> AnimateMovedCell(UiRect cell)
    {
        for (var t = 0f; t < MovedCellAnimationSec; t += Clock.UnscaledDeltaSeconds)
        {
            var progress = t / MovedCellAnimationSec;
            // The cell grows from 60 % to 108 % of its size, and then shrinks to 100 %.
            cell.Object.Scale = new Vector2(progress < 0.6f ? 0.6f + 0.48f * progress / 0.6f : 1.08f - 0.08f * (progress - 0.6f) / 0.4f);
            yield return Wait.NextFrame;
        }
        cell.Object.Scale = Vector2.One;
    }

    /// <summary>Returns the cell of the item that was just moved into the storage, or null. The caller animates it.</summary>
    private BagCell? DrawStorageAndFindMovedItem()
    {
        BagCell? movedCell = null;
        var stored = CampStorage.GetCells();
        ShowCount(storeCount, CampStorage.CountUsedCells(), CampStorage.Capacity);
        // Round up to complete rows. The last row ends with empty cells.
        var cellCount = (Math.Max(stored.Count, CampStorage.Capacity) + Columns - 1) / Columns * Columns;
        var cells = PixelUi.EnsureCells(storeGrid, cellTemplate, cellCount);
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= stored.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var cell = stored[i];
            BagPopup.Fill(cells[i], cell, () => TakeOut(cell));
            if (lastMoved.IntoStorage && WasMovedLast(cell)) movedCell = cells[i];
        }
        ShowLockedExtraRow();
        return movedCell;
    }

    private void ShowLockedExtraRow()
    {
        lockRoot.IsActive = !CampStorage.HasExtraRow;
        if (CampStorage.HasExtraRow) return;
        foreach (var cell in PixelUi.EnsureCells(lockGrid, cellTemplate, CampStorage.ExtraRowCells)) cell.SetLocked(tap: null);
        // The player can buy this row with two taps: the first one asks for confirmation. Nothing else in this popup needs a second tap.
        var asksForConfirmation = ActionAwaitingSecondTap != null;
        BuyExtraRowButton.Object.IsActive = !asksForConfirmation;
        ConfirmExtraRowButton.Object.IsActive = asksForConfirmation;
    }

    /// <summary>Returns the cell of the item that was just moved into the bag, or null. The caller animates it.</summary>
    private BagCell? DrawBagAndFindMovedItem()
    {
        List<(StoredCell Cell, string? BagListKey)> items = [.. GetUnwornGearAndMaterials()];
        // GearCount also contains lanterns. They take up room in the bag, but aren't shown here.
        ShowCount(bagCount, items.Count(static item => item.Cell.Gear == null) + Inventory.GearCount, Inventory.MatSlots + Inventory.GearSlots);
        ShowFilterButtons();
        const int GearFilter = 1, MaterialFilter = 2;
        if (selectedFilter == GearFilter) items.RemoveAll(static item => item.Cell.Gear == null);
        if (selectedFilter == MaterialFilter) items.RemoveAll(static item => item.Cell.Gear != null);
        BagCell? movedCell = null;
        var rows = Math.Max(MinBagRows, (items.Count + Columns - 1) / Columns);
        var cells = PixelUi.EnsureCells(bagGrid, cellTemplate, rows * Columns);
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= items.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var (cell, bagListKey) = items[i];
            BagPopup.Fill(cells[i], cell, () => PutIntoStorage(cell, bagListKey));
            if (!lastMoved.IntoStorage && WasMovedLast(cell)) movedCell = cells[i];
        }
        return movedCell;
    }

    private void ShowFilterButtons()
    {
        for (var i = 0; i < chips.Length; i++)
        {
            chips[i].SetText(Loc.Get(FilterNameKeys[i]));
            chips[i].SetState(i == selectedFilter, hasDot: false);
        }
    }

    private bool WasMovedLast(in StoredCell cell) =>
        lastMoved.Gear != null ? cell.Gear == lastMoved.Gear : lastMoved.Key != null && cell.MaterialKey == lastMoved.Key;

    private void PutIntoStorage(StoredCell cell, string? bagListKey) => FinishMove(cell, intoStorage: true, cell.Gear != null
        ? CampStorage.StoreGearOrGetProblem(cell.Gear, bagListKey!) : CampStorage.StoreMaterialOrGetProblem(cell.MaterialKey!, cell.Count, out _));

    private void TakeOut(StoredCell cell) => FinishMove(cell, intoStorage: false,
        cell.Gear != null ? CampStorage.WithdrawGearOrGetProblem(cell.Gear) : CampStorage.WithdrawMaterialOrGetProblem(cell.MaterialKey!, cell.Count, out _));

    private void FinishMove(in StoredCell cell, bool intoStorage, string? problem)
    {
        if (problem != null)
        {
            Toast(problem);
            return;
        }
        lastMoved = (cell.Gear, cell.MaterialKey, intoStorage);
        Refresh();
    }

    [NeedsTimeToRead]
    private void BuyExtraRow()
    {
        if (!TryConfirmWithSecondTap("row")) return;
        CampStorage.BuyExtraRow(out var message);
        if (message != null) Toast(message);
        Refresh();
    }

    private void SetFilter(int newFilter)
    {
        if (newFilter == selectedFilter) return;
        selectedFilter = newFilter;
        Refresh();
        bagScroll.PositionShareFromBottom = 1;
    }
}
