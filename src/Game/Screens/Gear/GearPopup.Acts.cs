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
    private void Equip(string gearKind, GearItem piece)
    {
        GearItem? replaced = null;
        // Weapons, armour and picks are crafted. The others are accessories and lanterns.
        if (TryGetCraftedCategory(gearKind, out var cat)) CraftBalance.Equip(cat, piece.Id);
        else if (gearKind == GearDB.Acc) replaced = WearAccessoryAndGetReplaced(piece);
        else if (LanternBalance.Of(piece.LanternKey) is { } lantern) LanternBalance.Equip(lantern.Id);
        UserDataManager.Instance.Save();
        var message = GetEquippedText(gearKind, piece);
        // Don't mention a replaced accessory of the same kind, because the new one has the same effect.
        if (replaced != null && replaced.AccessoryKey != piece.AccessoryKey) message += "\n" + GetUnequippedText(GetPieceName(gearKind, replaced));
        DeselectRefreshAndToast(message);
    }

    private static string GetEquippedText(string gearKind, GearItem piece)
    {
        var name = GetPieceName(gearKind, piece);
        return gearKind == GearDB.Acc ? Loc.Get("gear_acc_equipped", name, AccBalance.FixText(piece)) : Loc.Get("gear_equipped_toast", name);
    }

    private static GearItem? WearAccessoryAndGetReplaced(GearItem piece)
    {
        var (first, second) = (AccBalance.Worn(1), AccBalance.Worn(2));
        var useSecondSlot = ShouldUseSecondSlot(piece, first, second);
        // AccOn and AccOn2 are the ids of the accessories in the two slots. If this piece is already in the other slot, take it out there.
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

    private static bool ShouldUseSecondSlot(GearItem piece, GearItem? first, GearItem? second)
    {
        // Two accessories of a kind are never worn together, so a new one replaces its own kind.
        if (first?.AccessoryKey == piece.AccessoryKey) return false;
        if (second?.AccessoryKey == piece.AccessoryKey) return true;
        // Otherwise it goes into the free slot. If both are free or both are full, it goes into the first one.
        return first != null && second == null;
    }

    private void Unequip(string gearKind, GearItem piece)
    {
        if (Inventory.GearRoom <= 0)
        {
            Toast(Loc.Get("gear_bag_full_unequip"));
            return;
        }
        if (TryGetCraftedCategory(gearKind, out var cat)) CraftBalance.Equip(cat, NothingWorn);
        else if (gearKind == GearDB.Acc)
        {
            if (Items.AccOn == piece.Id) Items.AccOn = NothingWorn;
            if (Items.AccOn2 == piece.Id) Items.AccOn2 = NothingWorn;
            Inventory.NotifyChanged();
        }
        else LanternBalance.UnequipLantern();
        UserDataManager.Instance.Save();
        DeselectRefreshAndToast(GetUnequippedText(GetPieceName(gearKind, piece)));
    }

    private static string GetUnequippedText(string name) => Loc.Get("gear_unequipped", name, TrainBalance.Josa(name, "을", "를"));

    private void DropGearOnGround(string gearKind, GearItem piece)
    {
        if (!CanDiscardOrToastProblem(gearKind, piece) || !TryConfirmWithSecondTap(InfoBubble.DropAction)) return;
        if (GameField.Instance is not { Hero: { } hero, Drops: { } drops })
        {
            Refresh();
            Toast(Loc.Get("bag_cant_drop"));
            return;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            CampStorage.GetBagList(gearKind).Remove(piece);
            // Remember the kind in the piece itself (Cat), so that it gets into the right list when the hero picks it up again.
            piece.Cat = gearKind;
            drops.AddGearDrop(piece, hero.Object.WorldPosition - new Vector2(0, 0.3f), isPlacedByPlayer: true);
            Inventory.NotifyChanged();
        });
        DeselectRefreshAndToast(Loc.Get("gear_dropped"));
    }

    private void DeleteGear(string gearKind, GearItem piece)
    {
        if (!CanDiscardOrToastProblem(gearKind, piece) || !TryConfirmWithSecondTap(InfoBubble.DeleteAction)) return;
        CampStorage.GetBagList(gearKind).Remove(piece);
        Inventory.NotifyChanged();
        DeselectRefreshAndToast(Loc.Get("bag_gear_deleted"));
    }

    private void SendToStorage(string gearKind, GearItem piece)
    {
        // From this screen, the player can reach the storage only with a pack from the shop ("remote").
        var canReachStorage = Inventory.HasRemote;
        if (!canReachStorage || gearKind == GearDB.Lantern || Inventory.IsWorn(piece)) return;
        var name = GetPieceName(gearKind, piece);
        if (CampStorage.StoreGearOrGetProblem(piece, gearKind) is { } problem)
        {
            Toast(problem);
            Refresh();
        }
        else DeselectRefreshAndToast(Loc.Get("gear_to_storage", name));
    }

    private static bool CanDiscardOrToastProblem(string gearKind, GearItem piece)
    {
        string? problem = null;
        if (IsBaseLantern(gearKind, piece)) problem = "gear_base_lantern";
        else if (Inventory.IsWorn(piece)) problem = "gear_unequip_first";
        if (problem != null) Toast(Loc.Get(problem));
        return problem == null;
    }

    private void DeselectRefreshAndToast(string message)
    {
        itemSelection.ClearWithoutRedraw();
        Refresh();
        Toast(message);
    }
}
