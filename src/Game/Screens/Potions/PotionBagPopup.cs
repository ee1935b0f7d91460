using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Potions;

/// <summary>Lets the player choose the potions for the two quick slots, by tapping or dragging.</summary>
public sealed class PotionBagPopup : PixelPopup
{
    private const int Columns = 6;

    public UiRect panel = null!;
    public BagPotSlot[] potSlots = [];
    public GridLayout potGrid = null!;
    public Func<BagCell> cellTemplate = null!;
    public UiRect potInfo = null!;
    public Image potArt = null!;
    public Label potName = null!, potDesc = null!, potNote = null!;

    /// <summary>The blue text below the description. It says in which slot the potion is, or what the player can do.</summary>
    public Label potBlue = null!;

    /// <summary>Buttons that put the selected potion into a slot, or take it out.</summary>
    public FlatButton potOn = null!, potOff = null!;

    /// <summary>Id of the potion that is selected in the grid, or null.</summary>
    private string? selectedPotion;

    public static Sprite? PotIcon(string? id) => TrainBalance.Pot(id) is { } kind ? Ui(kind.Icon) : null;

    /// <summary>Returns the slot for the next potion: the first free slot. If both are full, the potions replace each other in turn.</summary>
    public static int NextSlot()
    {
        if (TrainBalance.Slot(0) == null) return 0;
        return TrainBalance.Slot(1) == null || Data.Train.Next == 1 ? 1 : 0;
    }

    /// <summary>Returns the slot that contains a potion, or −1.</summary>
    private static int FindSlot(string id)
    {
        if (id == TrainBalance.Slot(0)) return 0;
        return id == TrainBalance.Slot(1) ? 1 : -1;
    }

    public static void Put(string id, int slot)
    {
        TrainBalance.PutPot(slot, id);
        if (TrainBalance.Slot(0) != null && TrainBalance.Slot(1) != null) Data.Train.Next = 1 - slot;
        Toast(Loc.Get("potionbag_put", slot + 1, TrainBalance.Pot(id)?.Name ?? ""));
    }

    public override void OnOpen()
    {
        selectedPotion = null;
        base.OnOpen();
    }

    public override void OnClose()
    {
        HudPotions.PickSlot = -1;
        base.OnClose();
    }

    public override void Refresh()
    {
        if (TrainBalance.PotCount(selectedPotion) <= 0) selectedPotion = null;
        for (var i = 0; i < potSlots.Length; i++)
        {
            var index = i;
            var id = TrainBalance.Slot(i);
            potSlots[i].Set(PotIcon(id), TrainBalance.PotCount(id), i == HudPotions.PickSlot, () => TapSlot(index));
        }
        TrainBalance.Potion[] owned = [.. TrainBalance.Potions.Where(static p => TrainBalance.PotCount(p.Id) > 0)];
        DrawCells(owned);
        DrawInfo();
        potNote.Text = Loc.Get(owned.Length > 0 ? "potionbag_note" : "potionbag_empty");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        potInfo.Object.Add(new BackKeyTarget(Deselect));
    }

    /// <summary>Returns the quick slot at a position on the screen, or −1.</summary>
    public int SlotAt(Vector2 screen) => Array.FindIndex(potSlots, slot => slot.Area.ContainsScreenPoint(screen));

    public void Hover(int slot)
    {
        for (var i = 0; i < potSlots.Length; i++) potSlots[i].Hover(i == slot);
    }

    /// <summary>Called when the player releases a dragged potion.</summary>
    /// <param name="id">The potion.</param>
    /// <param name="slot">The slot below the pointer, or −1.</param>
    public void Dropped(string id, int slot)
    {
        Hover(-1);
        if (slot < 0) return;
        Put(id, slot);
        Deselect();
    }

    public Image MakeGhost(string id)
    {
        var ghost = Widgets.Icon(PotIcon(id), 72).Pin(Align.MiddleCentre);
        ghost.Object.SetParent(panel.Object);
        return ghost;
    }

    private void DrawCells(TrainBalance.Potion[] owned)
    {
        // Fill the last row with empty cells.
        var cellCount = Math.Max(Columns, (owned.Length + Columns - 1) / Columns * Columns);
        var cells = PixelUi.EnsureCells(potGrid, cellTemplate, cellCount);
        for (var i = 0; i < cells.Count; i++)
        {
            var drag = cells[i].Object.GetOrAdd<PotDrag>();
            (drag.Bag, drag.Id) = (this, i < owned.Length ? owned[i].Id : null);
            if (drag.Id is not { } id)
            {
                cells[i].SetEmpty();
                continue;
            }
            var slotNumber = FindSlot(id) switch { 0 => "1", 1 => "2", _ => null };
            cells[i].SetItem(PotIcon(id), TrainBalance.PotCount(id), BagTints.GetColors(grade: 0), id == selectedPotion, slotNumber, () => TapPotion(id));
        }
    }

    private void DrawInfo()
    {
        var pickedSlot = HudPotions.PickSlot;
        // Describe the potion that is selected in the grid, or else the one in the slot that the player has tapped.
        var shown = TrainBalance.Pot(selectedPotion ?? (pickedSlot >= 0 ? TrainBalance.Slot(pickedSlot) : null));
        potInfo.Object.IsActive = shown != null;
        if (shown == null) return;
        potArt.Sprite = PotIcon(shown.Id);
        potDesc.Text = shown.Desc;
        var currentSlot = FindSlot(shown.Id);
        // The blue text says in which slot the potion is, or what the player can do.
        if (selectedPotion != null)
        {
            potName.Text = $"{shown.Name} ×{TrainBalance.PotCount(selectedPotion)}";
            potBlue.Text = currentSlot < 0 ? Loc.Get("potionbag_next_slot", NextSlot() + 1) : Loc.Get("potionbag_in_slot", currentSlot + 1);
        }
        else
        {
            potName.Text = Loc.Get("potionbag_slot_name", pickedSlot + 1, shown.Name);
            potBlue.Text = Loc.Get("potionbag_swap_hint");
        }
        var canPut = selectedPotion != null && currentSlot < 0;
        potOn.Object.IsActive = canPut;
        potOff.Object.IsActive = !canPut;
        potOn.Set(Loc.Get("ui_potionbag_put"), () =>
        {
            Put(shown.Id, NextSlot());
            selectedPotion = null;
            Refresh();
        });
        potOff.Set(Loc.Get("ui_potionbag_take"), () =>
        {
            TrainBalance.Unequip(selectedPotion != null ? currentSlot : pickedSlot);
            Deselect();
        });
    }

    private void Deselect()
    {
        (selectedPotion, HudPotions.PickSlot) = (null, -1);
        Refresh();
    }

    private void TapSlot(int index)
    {
        QuickClicks.BlockQuickClickOnChangedControl();
        selectedPotion = null;
        HudPotions.PickSlot = HudPotions.PickSlot == index ? -1 : index;
        if (HudPotions.PickSlot == index && TrainBalance.Slot(index) == null) Toast(Loc.Get("potionbag_pick_hint"));
        Refresh();
    }

    private void TapPotion(string id)
    {
        // The next tap on this potion does something else, so the second tap of a double tap must be ignored.
        QuickClicks.BlockQuickClickOnChangedControl();
        // If the player has tapped an empty slot before, the potion goes there.
        var pickedSlot = HudPotions.PickSlot;
        if (pickedSlot >= 0 && TrainBalance.Slot(pickedSlot) == null)
        {
            Put(id, pickedSlot);
            Deselect();
            return;
        }
        HudPotions.PickSlot = -1;
        selectedPotion = selectedPotion == id ? null : id;
        Refresh();
    }
}
