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

/// <summary>What the hero wears, what it makes of him, and all that he could wear instead.</summary>
public sealed partial class GearPopup : PixelPopup
{
    private const int Cols = 5, LeastRows = 2, NotChosen = -1;

    private static readonly string?[] ChipKeys = [null, GearDB.Weapon, GearDB.Pick, GearDB.Armor, GearDB.Acc, GearDB.Lantern];
    private static readonly string[] ChipNames =
        ["gear_chip_all", "gear_kind_weapon", "gear_kind_pick", "gear_kind_armor", "gear_kind_acc", "gear_kind_lantern"];
    private static readonly string[] SlotKinds =
        ["gear_kind_pick", "gear_kind_weapon", "gear_kind_armor", "gear_kind_lantern", "gear_slot_acc1", "gear_slot_acc2"];
    private static readonly string[] Ghosts = ["ghost-pick", "ghost-weapon", "ghost-armor", "ghost-lantern", "ghost-acc-1", "ghost-acc-2"];

    public UiRect panel = null!;
    public Button[] catchers = [];
    public GearCell[] wornCells = [];
    public Label[] statTexts = [];
    public Label countText = null!;
    public FlatTab[] chips = [];
    public GridLayout bagGrid = null!;
    public ScrollView bagScroll = null!;
    public Func<GearCell> cellTemplate = null!;
    public GearInfoBubble bubble = null!;

    private int chip;
    private Choice<(string Key, GearItem Piece)> choice = null!;

    private static InventoryData Items => Data.Inventory;

    public override void OnOpen()
    {
        chip = 0;
        base.OnOpen();
        bagScroll.RelativePosition = 1;
    }

    public override void Refresh()
    {
        choice.Begin();
        ShowWorn();
        ShowStats();
        for (var i = 0; i < chips.Length; i++)
        {
            chips[i].SetText(Loc.Get(ChipNames[i]));
            chips[i].SetState(i == chip, hasDot: false);
        }
        ShowBag();
        choice.End(Info);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        choice = Object.Add(new Choice<(string Key, GearItem Piece)>(bubble, panel, Refresh, static (a, b) => a == b, bagScroll));
        for (var i = 0; i < chips.Length; i++)
        {
            var k = i;
            chips[i].Set(Loc.Get(ChipNames[i]), () =>
            {
                choice.Forget();
                chip = k;
                Refresh();
                bagScroll.RelativePosition = 1;
            });
        }
        foreach (var catcher in catchers) catcher.Clicked += choice.LetGo;
    }

    private static GearItem? WornItem(Cat cat) => Inventory.Find(List(cat), On(cat));

    private static bool IsCraftCat(string key, out Cat cat)
    {
        cat = key switch { GearDB.Pick => Cat.Pick, GearDB.Armor => Cat.Armor, _ => Cat.Weapon };
        return key is GearDB.Pick or GearDB.Armor or GearDB.Weapon;
    }

    private static bool IsBase(string key, GearItem x) => key == GearDB.Lantern && GearDB.IsBase(x);

    private static Sprite? ArtOf(string key, GearItem x) => key == GearDB.Acc ? Ui("acc-" + x.Acc) : GearDB.Icon(x);

    /// <summary>Everything that isn't worn, the best of each kind first.</summary>
    private static List<(string Key, GearItem Item)> Entries(string? only)
    {
        var all = new List<(string, GearItem)>();
        foreach (var key in (string[])[GearDB.Weapon, GearDB.Pick, GearDB.Armor, GearDB.Acc, GearDB.Lantern])
        {
            if (only != null && only != key) continue;
            var free = CampStorage.GetBagList(key).Where(static x => !Inventory.IsWorn(x));
            free = key switch
            {
                GearDB.Acc => free.OrderByDescending(static x => x.Star).ThenByDescending(static x => x.Grade).ThenBy(static x => x.Id),
                GearDB.Lantern => free.Where(static x => LanternBalance.Of(x.Lantern) != null)
                    .OrderBy(static x => LanternBalance.All.IndexOf(LanternBalance.Of(x.Lantern)!)),
                _ => free.OrderByDescending(static x => x.Grade).ThenBy(static x => x.Id),
            };
            foreach (var item in free) all.Add((key, item));
        }
        return all;
    }

    private void ShowWorn()
    {
        (string Key, GearItem? Piece)[] worn =
        [
            (GearDB.Pick, WornItem(Cat.Pick)), (GearDB.Weapon, WornItem(Cat.Weapon)), (GearDB.Armor, WornItem(Cat.Armor)),
            (GearDB.Lantern, LanternBalance.WornPiece), (GearDB.Acc, AccBalance.Worn(1)), (GearDB.Acc, AccBalance.Worn(2)),
        ];
        for (var i = 0; i < wornCells.Length; i++)
        {
            var (key, piece) = worn[i];
            if (piece != null) Show(wornCells[i], key, piece);
            else wornCells[i].SetEmpty(Ui(Ghosts[i]), Loc.Get(SlotKinds[i]), () => Toast(Loc.Get(
                key == GearDB.Lantern && Items.Lanterns.Count == 0 ? "gear_lantern_hint" : key == GearDB.Acc ? "gear_acc_hint" : "gear_equip_hint")));
        }
    }

    private void ShowStats()
    {
        statTexts[0].Text = Stat(Cat.Weapon, WornItem(Cat.Weapon)).ToString("N0");
        statTexts[1].Text = Stat(Cat.Pick, WornItem(Cat.Pick)).ToString("N0");
        statTexts[2].Text = "+" + Stat(Cat.Armor, WornItem(Cat.Armor)).ToString("N0");
        statTexts[3].Text = LanternBalance.Worn?.Score.ToString() ?? "-";
    }

    private void ShowBag()
    {
        var count = Inventory.GearCount;
        countText.Text = $"{count} / {Inventory.GearSlots}";
        countText.Color = count < Inventory.GearSlots ? BagPopup.Soft : BagPopup.Full;
        var entries = Entries(ChipKeys[chip]);
        var rows = (entries.Count + Cols - 1) / Cols;
        var cells = PixelUi.Sync(bagGrid, cellTemplate, Cols * Math.Max(rows, chip == 0 ? Inventory.GearSlots / Cols : LeastRows));
        for (var i = 0; i < cells.Count; i++)
        {
            if (i < entries.Count) Show(cells[i], entries[i].Key, entries[i].Item);
            else cells[i].SetEmpty(null, null, choice.LetGo);
        }
    }

    private void Show(GearCell cell, string key, GearItem piece)
    {
        cell.Set(ArtOf(key, piece), choice.IsIn(cell, (key, piece)), () => choice.Tap((key, piece)));
        cell.SetNew(GearReroll.Pending(piece));
    }
}
