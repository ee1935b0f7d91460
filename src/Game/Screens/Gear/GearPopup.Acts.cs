using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Gear;

// Wearing, taking off and getting rid of pieces.
public sealed partial class GearPopup
{
    private void Equip(string key, GearItem piece)
    {
        GearItem? gone = null;
        if (IsCraftCat(key, out var cat)) CraftBalance.Equip(cat, piece.Id);
        else if (key == GearDB.Acc) gone = WearAcc(piece);
        else if (LanternBalance.Of(piece.Lantern) is { } lantern) LanternBalance.Equip(lantern.Id);
        UserDataManager.Instance.Save();
        var told = key == GearDB.Acc ? Loc.Get("gear_acc_equipped", NameOf(key, piece), AccBalance.FixText(piece))
            : Loc.Get("gear_equipped_toast", NameOf(key, piece));
        // Another one of its kind does the same.
        Done(gone == null || gone.Acc == piece.Acc ? told : told + "\n" + OffText(NameOf(key, gone)));
    }

    /// <summary>Two of a kind are never worn together; else the free place is taken, or the first.</summary>
    /// <returns>What was worn there.</returns>
    private static GearItem? WearAcc(GearItem piece)
    {
        var (one, two) = (AccBalance.Worn(1), AccBalance.Worn(2));
        var second = one?.Acc != piece.Acc && (two?.Acc == piece.Acc || one != null && two == null);
        if (second)
        {
            if (Items.AccOn == piece.Id) Items.AccOn = NotChosen;
            Items.AccOn2 = piece.Id;
        }
        else
        {
            if (Items.AccOn2 == piece.Id) Items.AccOn2 = NotChosen;
            Items.AccOn = piece.Id;
        }
        Inventory.NotifyChanged();
        return second ? two : one;
    }

    private void Unequip(string key, GearItem piece)
    {
        if (Inventory.FreeGearSlots <= 0)
        {
            Toast(Loc.Get("gear_bag_full_unequip"));
            return;
        }
        if (IsCraftCat(key, out var cat)) CraftBalance.Equip(cat, NotChosen);
        else if (key == GearDB.Acc)
        {
            if (Items.AccOn == piece.Id) Items.AccOn = NotChosen;
            if (Items.AccOn2 == piece.Id) Items.AccOn2 = NotChosen;
            Inventory.NotifyChanged();
        }
        else LanternBalance.TakeOff();
        UserDataManager.Instance.Save();
        Done(OffText(NameOf(key, piece)));
    }

    private static string OffText(string name) => Loc.Get("gear_unequipped", name, TrainBalance.Josa(name, "을", "를"));

    private void DropGear(string key, GearItem x)
    {
        if (!CanThrow(key, x) || !Sure(InfoBubble.Drop)) return;
        if (GameField.Instance is not { Hero: { } hero, Drops: { } drops })
        {
            Refresh();
            Toast(Loc.Get("bag_cant_drop"));
            return;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            CampStorage.GetBagList(key).Remove(x);
            x.Cat = key;
            drops.AddGearDrop(x, hero.Object.WorldPosition - new Vector2(0, 0.3f), locked: true);
            Inventory.NotifyChanged();
        });
        Done(Loc.Get("gear_dropped"));
    }

    private void DeleteGear(string key, GearItem x)
    {
        if (!CanThrow(key, x) || !Sure(InfoBubble.Del)) return;
        CampStorage.GetBagList(key).Remove(x);
        Inventory.NotifyChanged();
        Done(Loc.Get("bag_gear_deleted"));
    }

    private void StoreRemote(string key, GearItem x)
    {
        if (!Inventory.HasRemote || key == GearDB.Lantern || Inventory.IsWorn(x)) return;
        var name = NameOf(key, x);
        if (CampStorage.StoreGear(x, key) is { } refused)
        {
            Toast(refused);
            Refresh();
        }
        else Done(Loc.Get("gear_to_storage", name));
    }

    private static bool CanThrow(string key, GearItem x)
    {
        var why = IsBase(key, x) ? "gear_base_lantern" : Inventory.IsWorn(x) ? "gear_unequip_first" : null;
        if (why != null) Toast(Loc.Get(why));
        return why == null;
    }

    private void Done(string told)
    {
        choice.Forget();
        Refresh();
        Toast(told);
    }
}
