/*
 * Shows the worn gear in six slots, four stats, and a filtered grid of the unworn gear, and lets
 * the player select one piece at a time. Refresh redraws everything from the saved inventory, so
 * actions change the data first and then call it. The selection lives in itemSelection: cells
 * report to it while they are filled, and at the end of the redraw it either describes the
 * selected piece through ShowInfo or closes the bubble. OnCreated must have run before the first
 * Refresh, because it creates itemSelection.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Screens.Gear;

/// <summary>The gear that the hero wears, the stats that he has with it, and all other gear that he owns.</summary>
public sealed partial class GearPopup : PixelPopup
{
    /// <summary>
    /// Has to equal the number of columns of the grid that GearScreen builds, because the number of
    /// cells is calculated from it.
    /// </summary>
    private const int Columns = 5;
    private const int MinRows = 2;
    private const int AllGearFilter = 0;
    /// <summary>
    /// Written as the worn id to empty a slot.
    /// </summary>
    private const int NothingWorn = -1;

    /// <summary>
    /// Index i means the same tab here, in FilterNameKeys and in the chips that GearScreen builds.
    /// Null stands for no filter.
    /// </summary>
    private static readonly string?[] FilterCategories = [null, GearDB.Weapon, GearDB.Pick, GearDB.Armor, GearDB.Acc, GearDB.Lantern];
    private static readonly string[] FilterNameKeys =
        ["gear_chip_all", "gear_kind_weapon", "gear_kind_pick", "gear_kind_armor", "gear_kind_acc", "gear_kind_lantern"];
    /// <summary>
    /// The order of the slots is the same here, in EmptySlotSpriteNames and in the worn array of
    /// ShowWornGear: pick, weapon, armour, lantern and the two accessories.
    /// </summary>
    private static readonly string[] SlotNameKeys =
        ["gear_kind_pick", "gear_kind_weapon", "gear_kind_armor", "gear_kind_lantern", "gear_slot_acc1", "gear_slot_acc2"];
    private static readonly string[] EmptySlotSpriteNames = ["ghost-pick", "ghost-weapon", "ghost-armor", "ghost-lantern", "ghost-acc-1", "ghost-acc-2"];

    public UiRect panel = null!;
    public Button[] deselectButtons = [];
    public GearCell[] wornCells = [];
    public Label[] statTexts = [];
    public Label countText = null!;
    public FlatTab[] chips = [];
    public GridLayout bagGrid = null!;
    public ScrollView bagScroll = null!;
    public Func<GearCell> cellTemplate = null!;
    public GearInfoBubble bubble = null!;

    private int selectedFilter;
    private Choice<(string Key, GearItem Piece)> itemSelection = null!;

    private static InventoryData Items => Data.Inventory;

    /// <summary>
    /// The filter is reset before the base call, so that a redraw during opening already shows all
    /// gear. The list then starts at the top.
    /// </summary>
    public override void OnOpen()
    {
        selectedFilter = AllGearFilter;
        base.OnOpen();
        bagScroll.PositionShareFromBottom = 1;
    }

    public override void Refresh()
    {
        // All cells have to be filled between BeginRedraw and FinishRedraw, because FillCell tells
        // itemSelection which cell holds the selected piece.
        itemSelection.BeginRedraw();
        ShowWornGear();
        ShowStats();
        // The chips are the tabs that filter the gear.
        for (var i = 0; i < chips.Length; i++)
        {
            chips[i].SetText(Loc.Get(FilterNameKeys[i]));
            chips[i].SetState(i == selectedFilter, hasDot: false);
        }
        ShowUnwornGear();
        // Describe the selected piece in the bubble. If none of the redrawn cells contains it, the bubble closes instead.
        itemSelection.FinishRedraw(piece =>
        {
            ShowInfo(piece);
            return true; // Keep the bubble open, because every piece has a description.
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Two selections are the same only if both the kind and the piece match. The selection
        // calls Refresh itself when it needs a redraw.
        itemSelection = Object.Add(new Choice<(string Key, GearItem Piece)>(bubble, panel, redraw: Refresh, isSame: static (a, b) => a == b, bagScroll));
        for (var i = 0; i < chips.Length; i++)
        {
            // The callback needs its own copy. It would otherwise see the loop variable after the
            // loop, when it equals chips.Length.
            var index = i;
            chips[i].Set(Loc.Get(FilterNameKeys[i]), () =>
            {
                // Clears the selection without a redraw, because Refresh follows anyway and should
                // run with the new filter.
                itemSelection.ClearWithoutRedraw();
                selectedFilter = index;
                Refresh();
                bagScroll.PositionShareFromBottom = 1; // Scroll to the top.
            });
        }
        // A tap beside the cells deselects the piece.
        foreach (var button in deselectButtons) button.Clicked += itemSelection.Deselect;
    }

    private static GearItem? FindWorn(Cat category) => Inventory.Find(List(category), On(category));

    /// <summary>
    /// For accessories and lanterns, category is set to Weapon but the result is false. Use
    /// category only if the method returns true.
    /// </summary>
    private static bool TryGetCraftedCategory(string gearKind, out Cat category)
    {
        category = gearKind switch { GearDB.Pick => Cat.Pick, GearDB.Armor => Cat.Armor, _ => Cat.Weapon };
        return gearKind is GearDB.Pick or GearDB.Armor or GearDB.Weapon;
    }

    /// <summary>
    /// The kind is checked first, so IsBase is asked only about lanterns.
    /// </summary>
    private static bool IsBaseLantern(string gearKind, GearItem piece) => gearKind == GearDB.Lantern && GearDB.IsBase(piece);

    private static Sprite? GetSprite(string gearKind, GearItem piece) => gearKind == GearDB.Acc ? Ui("acc-" + piece.AccessoryKey) : GearDB.Icon(piece);

    /// <summary>Returns all gear that isn't worn, the best of each kind first.</summary>
    private static List<(string Key, GearItem Item)> GetUnwornGear(string? category)
    {
        // Without a category, return gear of all kinds.
        var all = new List<(string, GearItem)>();
        // This order is also the order of the groups in the unfiltered list. Equal grades are
        // sorted by Id, which keeps the cells in place between redraws. Lanterns without a
        // definition are left out, because they have no position in LanternBalance.All.
        foreach (var gearKind in (string[])[GearDB.Weapon, GearDB.Pick, GearDB.Armor, GearDB.Acc, GearDB.Lantern])
        {
            if (category != null && category != gearKind) continue;
            var free = CampStorage.GetBagList(gearKind).Where(static x => !Inventory.IsWorn(x));
            // Accessories are better with more stars. Lanterns have the fixed order of LanternBalance.All.
            free = gearKind switch
            {
                GearDB.Acc => free.OrderByDescending(static x => x.Star).ThenByDescending(static x => x.Grade).ThenBy(static x => x.Id),
                GearDB.Lantern => free.Where(static x => LanternBalance.Of(x.LanternKey) != null)
                    .OrderBy(static x => LanternBalance.All.IndexOf(LanternBalance.Of(x.LanternKey)!)),
                _ => free.OrderByDescending(static x => x.Grade).ThenBy(static x => x.Id),
            };
            foreach (var item in free) all.Add((gearKind, item));
        }
        return all;
    }

    private void ShowWornGear()
    {
        // Cat is the category of a crafted piece.
        (string Kind, GearItem? Piece)[] worn =
        [
            (GearDB.Pick, FindWorn(Cat.Pick)), (GearDB.Weapon, FindWorn(Cat.Weapon)), (GearDB.Armor, FindWorn(Cat.Armor)),
            (GearDB.Lantern, LanternBalance.WornPiece), (GearDB.Acc, AccBalance.Worn(1)), (GearDB.Acc, AccBalance.Worn(2)),
        ];
        // Cell i shows entry i of worn, so there must not be more cells than entries. An empty
        // slot shows its ghost sprite and name, and a tap on it gives a hint instead of selecting
        // something.
        for (var i = 0; i < wornCells.Length; i++)
        {
            var (gearKind, piece) = worn[i];
            if (piece != null) FillCell(wornCells[i], gearKind, piece);
            else wornCells[i].SetEmpty(Ui(EmptySlotSpriteNames[i]), Loc.Get(SlotNameKeys[i]), () => Toast(Loc.Get(GetEmptySlotHintKey(gearKind))));
        }
    }

    /// <summary>Returns the localisation key of the text that tells how to fill an empty slot.</summary>
    private static string GetEmptySlotHintKey(string category)
    {
        if (category == GearDB.Lantern && Items.Lanterns.Count == 0) return "gear_lantern_hint";
        return category == GearDB.Acc ? "gear_acc_hint" : "gear_equip_hint";
    }

    /// <summary>
    /// The order is that of the stat rows in GearScreen (attack, mining, health, light), not that
    /// of the slots. For an empty crafted slot, Stat gets null. Without a worn lantern, a dash is
    /// shown.
    /// </summary>
    private void ShowStats()
    {
        statTexts[0].Text = Stat(Cat.Weapon, FindWorn(Cat.Weapon)).ToString("N0");
        statTexts[1].Text = Stat(Cat.Pick, FindWorn(Cat.Pick)).ToString("N0");
        statTexts[2].Text = "+" + Stat(Cat.Armor, FindWorn(Cat.Armor)).ToString("N0");
        statTexts[3].Text = LanternBalance.Worn?.Score.ToString() ?? "-";
    }

    private void ShowUnwornGear()
    {
        // The count comes from the inventory and doesn't depend on the filter, so it can differ
        // from the number of cells that are filled below.
        var count = Inventory.GearCount;
        countText.Text = $"{count} / {Inventory.GearSlots}";
        countText.Color = count < Inventory.GearSlots ? BagPopup.CountColor : BagPopup.FullBagColor;
        var entries = GetUnwornGear(FilterCategories[selectedFilter]);
        // Show all cells of the bag, or with a filter at least a few rows, even if they are empty.
        var rows = (entries.Count + Columns - 1) / Columns;
        // With 11 pieces, rows is (11 + 4) / 5 = 3. With a filter and 3 pieces it is 1, and
        // MinRows raises it to 2, which gives 10 cells. Without a filter, 40 slots would give 8
        // rows. More pieces than that still get their rows, because the larger number wins.
        var minRows = selectedFilter == AllGearFilter ? Inventory.GearSlots / Columns : MinRows;
        var cells = PixelUi.EnsureCells(bagGrid, cellTemplate, Columns * Math.Max(rows, minRows));
        for (var i = 0; i < cells.Count; i++)
        {
            if (i < entries.Count) FillCell(cells[i], entries[i].Key, entries[i].Item);
            else cells[i].SetEmpty(placeholder: null, kind: null, itemSelection.Deselect);
        }
    }

    /// <summary>
    /// Used for worn and unworn pieces alike, so both can be selected. The mark shows that rolled
    /// options are waiting for a choice.
    /// </summary>
    private void FillCell(GearCell cell, string gearKind, GearItem piece)
    {
        cell.Set(GetSprite(gearKind, piece), itemSelection.RememberIfSelected(cell, (gearKind, piece)), () => itemSelection.ToggleSelection((gearKind, piece)));
        cell.SetNew(GearReroll.Pending(piece));
    }
}
