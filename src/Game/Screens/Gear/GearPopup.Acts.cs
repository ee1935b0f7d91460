using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Gear;

// What the player can do with a piece of gear: equip, take off, store, drop and delete it.
public sealed partial class GearPopup
{
    private void Equip(string key, GearItem piece)
    {
        GearItem? replaced = null;
        if (IsCraftedCategory(key, out var cat)) CraftBalance.Equip(cat, piece.Id);
        else if (key == GearDB.Acc) replaced = WearAccessory(piece);
        else if (LanternBalance.Of(piece.Lantern) is { } lantern) LanternBalance.Equip(lantern.Id);
        UserDataManager.Instance.Save();
        var message = key == GearDB.Acc ? Loc.Get("gear_acc_equipped", GetPieceName(key, piece), AccBalance.FixText(piece))
            : Loc.Get("gear_equipped_toast", GetPieceName(key, piece));
        // Don't mention a replaced accessory of the same kind, because its effect remains.
        if (replaced != null && replaced.Acc != piece.Acc) message += "\n" + GetUnequippedText(GetPieceName(key, replaced));
        FinishAction(message);
    }

    /// <summary>
    /// Puts on an accessory. If an accessory of the same kind is worn, it is replaced, because two of a kind are never worn together.
    /// Otherwise the new accessory goes into the free slot. If both slots are free or both are full, it goes into the first one.
    /// </summary>
    /// <returns>The accessory that was in the slot before, or null.</returns>
    private static GearItem? WearAccessory(GearItem piece)
    {
        var (first, second) = (AccBalance.Worn(1), AccBalance.Worn(2));
        var isOnlySecondFree = first != null && second == null;
        var useSecondSlot = first?.Acc != piece.Acc && (second?.Acc == piece.Acc || isOnlySecondFree);
        if (useSecondSlot)
        {
            if (Items.AccOn == piece.Id) Items.AccOn = NothingWorn;
            Items.AccOn2 = piece.Id;
        }
        else
        {
            if (Items.AccOn2 == piece.Id) Items.AccOn2 = NothingWorn;
            Items.AccOn = piece.Id;
        }
        Inventory.NotifyChanged();
        return useSecondSlot ? second : first;
    }

    private void Unequip(string key, GearItem piece)
    {
        if (Inventory.FreeGearSlots <= 0)
        {
            Toast(Loc.Get("gear_bag_full_unequip"));
            return;
        }
        if (IsCraftedCategory(key, out var cat)) CraftBalance.Equip(cat, NothingWorn);
        else if (key == GearDB.Acc)
        {
            if (Items.AccOn == piece.Id) Items.AccOn = NothingWorn;
            if (Items.AccOn2 == piece.Id) Items.AccOn2 = NothingWorn;
            Inventory.NotifyChanged();
        }
        else LanternBalance.TakeOff();
        UserDataManager.Instance.Save();
        FinishAction(GetUnequippedText(GetPieceName(key, piece)));
    }

    private static string GetUnequippedText(string name) => Loc.Get("gear_unequipped", name, TrainBalance.Josa(name, "을", "를"));

    private void DropGear(string key, GearItem piece)
    {
        if (!CheckCanDiscard(key, piece) || !TryConfirm(InfoBubble.DropAction)) return;
        if (GameField.Instance is not { Hero: { } hero, Drops: { } drops })
        {
            Refresh();
            Toast(Loc.Get("bag_cant_drop"));
            return;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            CampStorage.GetBagList(key).Remove(piece);
            piece.Cat = key;
            drops.AddGearDrop(piece, hero.Object.WorldPosition - new Vector2(0, 0.3f), locked: true);
            Inventory.NotifyChanged();
        });
        FinishAction(Loc.Get("gear_dropped"));
    }

    private void DeleteGear(string key, GearItem piece)
    {
        if (!CheckCanDiscard(key, piece) || !TryConfirm(InfoBubble.DeleteAction)) return;
        CampStorage.GetBagList(key).Remove(piece);
        Inventory.NotifyChanged();
        FinishAction(Loc.Get("bag_gear_deleted"));
    }

    private void SendToStorage(string key, GearItem piece)
    {
        if (!Inventory.HasRemote || key == GearDB.Lantern || Inventory.IsWorn(piece)) return;
        var name = GetPieceName(key, piece);
        if (CampStorage.StoreGear(piece, key) is { } problem)
        {
            Toast(problem);
            Refresh();
        }
        else FinishAction(Loc.Get("gear_to_storage", name));
    }

    private static bool CheckCanDiscard(string key, GearItem piece)
    {
        string? problem = null;
        if (IsBaseLantern(key, piece)) problem = "gear_base_lantern";
        else if (Inventory.IsWorn(piece)) problem = "gear_unequip_first";
        if (problem != null) Toast(Loc.Get(problem));
        return problem == null;
    }

    private void FinishAction(string message)
    {
        selection.ClearWithoutRedraw();
        Refresh();
        Toast(message);
    }
}
