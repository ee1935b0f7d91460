using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>The storage above, the bag below: a tap moves a thing to the other side.</summary>
public sealed class StoragePopup : PixelPopup
{
    private const int Cols = 6, LeastRows = 4;
    private const float PopSec = 0.35f;

    private static readonly string[] ChipNames = ["gear_chip_all", "gear_kind_gear", "storage_chip_mats"];

    public Label storeCount = null!, bagCount = null!;
    public GridLayout storeGrid = null!, lockGrid = null!, bagGrid = null!;
    public SceneObject lockRoot = null!;
    public FlatButton expandButton = null!, expandArmed = null!;
    public FlatTab[] chips = [];
    public ScrollView bagScroll = null!;
    public Func<BagCell> cellTemplate = null!;

    private int chip;

    /// <summary>What moved last, and to which side: its new cell pops.</summary>
    private (GearItem? Gear, string? Key, bool IntoStore) moved;

    public override void OnOpen()
    {
        (chip, moved) = (0, default);
        bagScroll.RelativePosition = 1;
        base.OnOpen();
    }

    public override void Refresh()
    {
        var scrolled = bagScroll.Offset;
        BagCell? pops = null;
        DrawStore(ref pops);
        DrawBag(ref pops);
        moved = default;
        bagScroll.Content!.UpdateLayout();
        bagScroll.Stop();
        bagScroll.Offset = scrolled;
        if (pops != null) StartRoutine(Pop(pops.Area));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < chips.Length; i++)
        {
            var k = i;
            chips[i].Set(Loc.Get(ChipNames[i]), () => Filter(k));
        }
        expandButton.Set(null, BuyRow);
        expandArmed.Set(null, BuyRow);
    }

    /// <summary>Gear that isn't worn, the best of each kind first, then materials.</summary>
    private static IEnumerable<(StoredCell Cell, string? Cat)> BagCells()
    {
        var bag = Data.Inventory;
        foreach (var cat in (string[])[GearDB.Pick, GearDB.Weapon, GearDB.Armor, GearDB.Acc])
            foreach (var piece in CampStorage.GetBagList(cat).Where(static x => !Inventory.IsWorn(x)).OrderByDescending(static x => x.Grade).ThenBy(static x => x.Id))
                yield return (new StoredCell(piece, null, 0), cat);
        foreach (var cell in CampStorage.SplitIntoStacks(bag.Mats)) yield return (cell, null);
    }

    private static void Count(Label label, int used, int cap)
    {
        label.Text = Loc.Get("bag_slots", used, cap);
        label.Color = used < cap ? BagPopup.Soft : BagPopup.Full;
    }

    private static IEnumerator<Wait> Pop(UiRect cell)
    {
        for (var t = 0f; t < PopSec; t += Clock.UnscaledDelta)
        {
            var u = t / PopSec;
            cell.Object.Scale = new Vector2(u < 0.6f ? 0.6f + 0.48f * u / 0.6f : 1.08f - 0.08f * (u - 0.6f) / 0.4f);
            yield return Wait.NextFrame;
        }
        cell.Object.Scale = Vector2.One;
    }

    private void DrawStore(ref BagCell? pops)
    {
        var stored = CampStorage.GetCells();
        Count(storeCount, CampStorage.CountUsedCells(), CampStorage.Capacity);
        var cells = PixelUi.Sync(storeGrid, cellTemplate, (Math.Max(stored.Count, CampStorage.Capacity) + Cols - 1) / Cols * Cols);
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= stored.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var cell = stored[i];
            BagPopup.Fill(cells[i], cell, () => TakeOut(cell));
            if (moved.IntoStore && IsMoved(cell)) pops = cells[i];
        }
        lockRoot.IsActive = !CampStorage.HasExtraRow;
        if (CampStorage.HasExtraRow) return;
        foreach (var cell in PixelUi.Sync(lockGrid, cellTemplate, CampStorage.ExtraRowCells)) cell.SetLocked(null);
        expandButton.Object.IsActive = Armed == null;
        expandArmed.Object.IsActive = Armed != null;
    }

    private void DrawBag(ref BagCell? pops)
    {
        List<(StoredCell Cell, string? Cat)> all = [.. BagCells()];
        Count(bagCount, all.Count(static c => c.Cell.Gear == null) + Inventory.GearCount, Inventory.MatSlots + Inventory.GearSlots);
        for (var i = 0; i < chips.Length; i++)
        {
            chips[i].SetText(Loc.Get(ChipNames[i]));
            chips[i].SetState(i == chip, hasDot: false);
        }
        if (chip > 0) all.RemoveAll(c => c.Cell.Gear != null != (chip == 1));
        var cells = PixelUi.Sync(bagGrid, cellTemplate, Math.Max(LeastRows, (all.Count + Cols - 1) / Cols) * Cols);
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= all.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var (cell, cat) = all[i];
            BagPopup.Fill(cells[i], cell, () => PutIn(cell, cat));
            if (!moved.IntoStore && IsMoved(cell)) pops = cells[i];
        }
    }

    private bool IsMoved(in StoredCell cell) =>
        moved.Gear != null ? cell.Gear == moved.Gear : moved.Key != null && cell.MaterialKey == moved.Key;

    private void PutIn(StoredCell cell, string? cat) => Move(cell, intoStore: true,
        cell.Gear != null ? CampStorage.StoreGear(cell.Gear, cat!) : CampStorage.StoreMaterial(cell.MaterialKey!, cell.Count, out _));

    private void TakeOut(StoredCell cell) => Move(cell, intoStore: false,
        cell.Gear != null ? CampStorage.TakeGear(cell.Gear) : CampStorage.TakeMaterial(cell.MaterialKey!, cell.Count, out _));

    private void Move(in StoredCell cell, bool intoStore, string? refused)
    {
        if (refused != null)
        {
            Toast(refused);
            return;
        }
        moved = (cell.Gear, cell.MaterialKey, intoStore);
        Refresh();
    }

    [Pays]
    private void BuyRow()
    {
        if (!Sure("row")) return;
        CampStorage.BuyExtraRow(out var told);
        if (told != null) Toast(told);
        Refresh();
    }

    private void Filter(int to)
    {
        if (to == chip) return;
        chip = to;
        Refresh();
        bagScroll.RelativePosition = 1;
    }
}
