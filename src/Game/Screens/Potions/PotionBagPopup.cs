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

/// <summary>Which potions wait in the two quick slots: picked by tapping or by dragging.</summary>
public sealed class PotionBagPopup : PixelPopup
{
    private const int Cols = 6;

    public UiRect panel = null!;
    public BagPotSlot[] potSlots = [];
    public GridLayout potGrid = null!;
    public Func<BagCell> cellTemplate = null!;
    public UiRect potInfo = null!;
    public Image potArt = null!;
    public Label potName = null!, potDesc = null!, potBlue = null!, potNote = null!;
    public FlatButton potOn = null!, potOff = null!;

    /// <summary>The potion that is chosen in the grid.</summary>
    private string? pot;

    public static Sprite? PotIcon(string? id) => TrainBalance.Pot(id) is { } kind ? Ui(kind.Icon) : null;

    /// <summary>The slot that the next potion goes to.</summary>
    public static int NextSlot() => TrainBalance.Slot(0) == null ? 0 : TrainBalance.Slot(1) == null || Data.Train.Next == 1 ? 1 : 0;

    public static void Put(string id, int slot)
    {
        TrainBalance.PutPot(slot, id);
        if (TrainBalance.Slot(0) != null && TrainBalance.Slot(1) != null) Data.Train.Next = 1 - slot;
        Toast(Loc.Get("potionbag_put", slot + 1, TrainBalance.Pot(id)?.Name ?? ""));
    }

    public override void OnOpen()
    {
        pot = null;
        base.OnOpen();
    }

    public override void OnClose()
    {
        HudPotions.PickSlot = -1;
        base.OnClose();
    }

    public override void Refresh()
    {
        if (TrainBalance.PotCount(pot) <= 0) pot = null;
        for (var i = 0; i < potSlots.Length; i++)
        {
            var k = i;
            var id = TrainBalance.Slot(i);
            potSlots[i].Set(PotIcon(id), TrainBalance.PotCount(id), i == HudPotions.PickSlot, () => TapSlot(k));
        }
        TrainBalance.Potion[] owned = [.. TrainBalance.Potions.Where(static p => TrainBalance.PotCount(p.Id) > 0)];
        DrawCells(owned);
        DrawInfo();
        potNote.Text = Loc.Get(owned.Length > 0 ? "potionbag_note" : "potionbag_empty");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        potInfo.Object.Add(new BackKeyTarget(LetGo));
    }

    /// <summary>−1 for none.</summary>
    public int SlotAt(Vector2 screen) => Array.FindIndex(potSlots, slot => slot.Area.ContainsScreenPoint(screen));

    public void Hover(int slot)
    {
        for (var i = 0; i < potSlots.Length; i++) potSlots[i].Hover(i == slot);
    }

    /// <summary>A dragged potion was let go.</summary>
    public void Dropped(string id, int slot)
    {
        Hover(-1);
        if (slot < 0) return;
        Put(id, slot);
        LetGo();
    }

    public Image MakeGhost(string id)
    {
        var ghost = Widgets.Icon(PotIcon(id), 72).Pin(Align.MiddleCentre);
        ghost.Object.SetParent(panel.Object);
        return ghost;
    }

    private void DrawCells(TrainBalance.Potion[] owned)
    {
        var cells = PixelUi.Sync(potGrid, cellTemplate, Math.Max(Cols, (owned.Length + Cols - 1) / Cols * Cols));
        for (var i = 0; i < cells.Count; i++)
        {
            var drag = cells[i].Object.GetOrAdd<PotDrag>();
            (drag.Bag, drag.Id) = (this, i < owned.Length ? owned[i].Id : null);
            if (drag.Id is not { } id)
            {
                cells[i].SetEmpty();
                continue;
            }
            var tag = id == TrainBalance.Slot(0) ? "1" : id == TrainBalance.Slot(1) ? "2" : null;
            cells[i].SetItem(PotIcon(id), TrainBalance.PotCount(id), BagTints.Of(0), id == pot, tag, () => TapPotion(id));
        }
    }

    private void DrawInfo()
    {
        var pick = HudPotions.PickSlot;
        var shown = TrainBalance.Pot(pot ?? (pick >= 0 ? TrainBalance.Slot(pick) : null));
        potInfo.Object.IsActive = shown != null;
        if (shown == null) return;
        potArt.Sprite = PotIcon(shown.Id);
        potDesc.Text = shown.Desc;
        var within = shown.Id == TrainBalance.Slot(0) ? 0 : shown.Id == TrainBalance.Slot(1) ? 1 : -1;
        if (pot != null)
        {
            potName.Text = $"{shown.Name} ×{TrainBalance.PotCount(pot)}";
            potBlue.Text = within < 0 ? Loc.Get("potionbag_next_slot", NextSlot() + 1) : Loc.Get("potionbag_in_slot", within + 1);
        }
        else
        {
            potName.Text = Loc.Get("potionbag_slot_name", pick + 1, shown.Name);
            potBlue.Text = Loc.Get("potionbag_swap_hint");
        }
        var mayPut = pot != null && within < 0;
        potOn.Object.IsActive = mayPut;
        potOff.Object.IsActive = !mayPut;
        potOn.Set(Loc.Get("ui_potionbag_put"), () =>
        {
            Put(shown.Id, NextSlot());
            pot = null;
            Refresh();
        });
        potOff.Set(Loc.Get("ui_potionbag_take"), () =>
        {
            TrainBalance.Unequip(pot != null ? within : pick);
            LetGo();
        });
    }

    private void LetGo()
    {
        (pot, HudPotions.PickSlot) = (null, -1);
        Refresh();
    }

    private void TapSlot(int k)
    {
        QuickClicks.MarkControlAsChanged();
        pot = null;
        HudPotions.PickSlot = HudPotions.PickSlot == k ? -1 : k;
        if (HudPotions.PickSlot == k && TrainBalance.Slot(k) == null) Toast(Loc.Get("potionbag_pick_hint"));
        Refresh();
    }

    private void TapPotion(string id)
    {
        QuickClicks.MarkControlAsChanged();
        var pick = HudPotions.PickSlot;
        if (pick >= 0 && TrainBalance.Slot(pick) == null)
        {
            Put(id, pick);
            LetGo();
            return;
        }
        HudPotions.PickSlot = -1;
        pot = pot == id ? null : id;
        Refresh();
    }
}
