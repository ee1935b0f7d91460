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

    /// <summary>The blue hint below the description. It says in which slot the potion is, or what the player can do.</summary>
    public Label potBlue = null!;

    /// <summary>Buttons that put the selected potion into a slot, or take it out.</summary>
    public FlatButton potOn = null!, potOff = null!;

    private Label SlotHintLabel => potBlue;

    private FlatButton PutIntoSlotButton => potOn;

    private FlatButton TakeOutButton => potOff;

    private string? selectedPotion;

    public static Sprite? PotIcon(string? id) => TrainBalance.Pot(id) is { } kind ? Ui(kind.Icon) : null;

    /// <summary>Returns the quick slot for the next potion: the first free one. If both are full, it is the one that was filled earlier.</summary>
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
        // If no potion of the selected kind is left, deselect it.
        if (TrainBalance.PotCount(selectedPotion) <= 0) selectedPotion = null;
        // PickSlot is the quick slot that the player has tapped, or negative.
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
            // Only cells with a potion can be dragged.
            var drag = cells[i].Object.GetOrAdd<PotDrag>();
            (drag.Bag, drag.Id) = (this, i < owned.Length ? owned[i].Id : null);
            if (drag.Id is not { } id)
            {
                cells[i].SetEmpty();
                continue;
            }
            // A potion that is in one of the two quick slots is marked with the number of the slot.
            var slotNumber = FindSlot(id) switch { 0 => "1", 1 => "2", _ => null };
            cells[i].SetItem(PotIcon(id), TrainBalance.PotCount(id), BagTints.GetColors(grade: 0), id == selectedPotion, slotNumber, () => TapPotion(id));
        }
    }

    private void DrawInfo()
    {
        // Describe the potion that the player has selected in the grid, or the one in the quick slot that they have tapped.
        var isSelectedInGrid = selectedPotion != null;
        var tappedSlot = HudPotions.PickSlot;
        var potion = TrainBalance.Pot(selectedPotion ?? (tappedSlot >= 0 ? TrainBalance.Slot(tappedSlot) : null));
        potInfo.Object.IsActive = potion != null;
        if (potion == null) return;
        potArt.Sprite = PotIcon(potion.Id);
        potDesc.Text = potion.Desc;
        var slot = isSelectedInGrid ? FindSlot(potion.Id) : tappedSlot;
        if (isSelectedInGrid)
        {
            potName.Text = $"{potion.Name} ×{TrainBalance.PotCount(selectedPotion)}";
            SlotHintLabel.Text = slot >= 0 ? Loc.Get("potionbag_in_slot", slot + 1) : Loc.Get("potionbag_next_slot", NextSlot() + 1);
        }
        else
        {
            potName.Text = Loc.Get("potionbag_slot_name", slot + 1, potion.Name);
            SlotHintLabel.Text = Loc.Get("potionbag_swap_hint");
        }
        SetPotionButtons(potion.Id, slot);
    }

    /// <param name="slot">The quick slot that contains the potion, or −1.</param>
    private void SetPotionButtons(string id, int slot)
    {
        PutIntoSlotButton.Object.IsActive = slot < 0;
        TakeOutButton.Object.IsActive = slot >= 0;
        PutIntoSlotButton.Set(Loc.Get("ui_potionbag_put"), () =>
        {
            var freeOrEarlierFilledSlot = NextSlot();
            Put(id, freeOrEarlierFilledSlot);
            selectedPotion = null;
            Refresh();
        });
        TakeOutButton.Set(Loc.Get("ui_potionbag_take"), () =>
        {
            TrainBalance.Unequip(slot);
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
        QuickClicks.BlockQuickSecondClick();
        selectedPotion = null;
        HudPotions.PickSlot = HudPotions.PickSlot == index ? -1 : index;
        if (HudPotions.PickSlot == index && TrainBalance.Slot(index) == null) Toast(Loc.Get("potionbag_pick_hint"));
        Refresh();
    }

    private void TapPotion(string id)
    {
        // One tap selects a potion, and the next one deselects it. Ignore the second tap of a double tap, which would do both.
        QuickClicks.BlockQuickSecondClick();
        // If the player has tapped an empty quick slot before, the potion goes there.
        var tappedSlot = HudPotions.PickSlot;
        if (tappedSlot >= 0 && TrainBalance.Slot(tappedSlot) == null)
        {
            Put(id, tappedSlot);
            Deselect();
            return;
        }
        HudPotions.PickSlot = -1; // No quick slot is selected any more.
        selectedPotion = selectedPotion == id ? null : id;
        Refresh();
    }
}
