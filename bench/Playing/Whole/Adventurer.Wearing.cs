using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Gear;

namespace Lampwarren.Bench.Playing.Whole;

// The bag: accessories that he found are worn, and what has no room any more goes.
internal sealed partial class Adventurer
{
    private const int WeaponChip = 1, AccChip = 4, Places = 2, AtOnce = 3;

    /// <summary>What he likes best first: a pet that heals, then what strikes hard.</summary>
    private static readonly string[] Taste = ["sprout", "horn", "frostcrown", "thorn", "sandwing", "carrot"];

    /// <summary>Who has the pet that heals, and from which camp level on the ways are so far that he won't go without it.</summary>
    private const string PetOwner = "slime";
    private const int FarCamp = 7;

    /// <summary>So often he tries his luck before he does something else until the camp has grown.</summary>
    private const int Hopes = 2;

    private static IEnumerable<GearItem> Worn => Enumerable.Range(1, Places).Select(AccBalance.Worn).OfType<GearItem>();

    private bool MissesPet() => Save.Camp.Lv >= FarCamp && (diary.Hoped.CampLv < Save.Camp.Lv || diary.Hoped.Fights < Hopes) && Save.Inventory.Accs.TrueForAll(a => a.Acc != Taste[0])
        && BossBalance.Cleared(PetOwner) > 1 && cave.InCampArea(feet.Here);

    /// <summary>Puts on one accessory, or takes one off that has to make room.</summary>
    private bool Dress()
    {
        var liked = Save.Inventory.Accs.OrderBy(a => Array.IndexOf(Taste, a.Acc)).ThenByDescending(a => a.Star).DistinctBy(a => a.Acc).Take(Places).ToList();
        if (liked.Find(a => !Worn.Contains(a)) is not { } wish) return false;
        if (!cave.InCampArea(feet.Here)) return false;
        hands.Tap(FieldHud.Instance!.gearButton!);
        if (!hands.Until(() => PopupManager.Instance.IsOpen<GearPopup>(), 3)) return true;
        var popup = PopupManager.Instance.Find<GearPopup>()!;
        if (Worn.Count() == Places && Worn.All(a => a.Acc != wish.Acc))
        {
            var slot = liked.Contains(AccBalance.Worn(1)!) ? 2 : 1;
            hands.Tap(popup.wornCells[^(Places + 1 - slot)]);
            hands.Tap(popup.bubble.mainButton);
        }
        hands.Tap(popup.chips[AccChip]);
        var look = PixelPopup.Ui("acc-" + wish.Acc);
        foreach (var cell in popup.bagGrid.Object.Children)
        {
            if (cell.Get<GearCell>() is not { Object.IsActiveInScene: true } found || found.icon.Sprite != look) continue;
            hands.Tap(found);
            hands.Tap(popup.bubble.mainButton);
            if (Worn.Contains(wish)) break;
        }
        if (!Worn.Contains(wish)) diary.Note($"he can't wear {wish.Acc}");
        hands.Back();
        return true;
    }

    /// <summary>Deletes the weakest staff that he doesn't wear, so that there is room for what he finds.</summary>
    private bool ThrowStaff()
    {
        var spare = Save.Inventory.Weapons.Where(w => StaffBalance.IsStaff(w) && w.Id != CraftBalance.On(CraftBalance.Cat.Weapon)).MinBy(w => w.Lv);
        if (spare == null) return false;
        hands.Tap(FieldHud.Instance!.gearButton!);
        if (!hands.Until(() => PopupManager.Instance.IsOpen<GearPopup>(), 3)) return true;
        var popup = PopupManager.Instance.Find<GearPopup>()!;
        hands.Tap(popup.chips[WeaponChip]);
        var cell = popup.bagGrid.Object.Children.Select(c => c.Get<GearCell>()).First(c => c!.Object.IsActiveInScene && c.icon.Sprite == GearDB.Icon(spare))!;
        hands.Tap(cell);
        hands.Tap(popup.bubble.delButton);
        hands.Tap(popup.bubble.delArmed);
        diary.Tell($"throws a staff away, room for {Inventory.GearRoom}");
        hands.Back();
        return true;
    }

    /// <summary>
    /// Bag and chest are full: deletes what no mission and, if possible, no lantern asks for, first what every wall gives, then
    /// what he has the least of; several things at once, as the first will soon be back.
    /// </summary>
    private bool ThrowAway()
    {
        var spare = Save.Inventory.Mats.Where(m => m.Value > 0 && Kept(m.Key) == 0 && Kept(MaterialCatalog.IngotPrefix + m.Key) == 0
                && MaterialCatalog.Get(m.Key)!.Kind != MaterialCatalog.Kind.Token)
            .OrderBy(m => MaterialCatalog.Get(m.Key)!.Kind).ThenBy(m => m.Value).Select(m => m.Key).ToList();
        var junk = spare.Where(key => !IsForLantern(key)).Take(AtOnce).ToList();
        if (junk.Count == 0) junk = spare.TakeLast(1).ToList();
        if (junk.Count == 0 || sought != null && Inventory.MatRoom(sought) > 0 && !cave.InCampArea(feet.Here) && junk.TrueForAll(WallsGive)) return false;
        hands.Tap(FieldHud.Instance!.bagButton!);
        if (!hands.Until(() => PopupManager.Instance.IsOpen<BagPopup>(), 3)) return true;
        var popup = PopupManager.Instance.Find<BagPopup>()!;
        foreach (var key in junk)
        {
            TapCell(popup.matGrid.Object, key);
            hands.Tap(popup.bubble.delButton);
            hands.Tap(popup.bubble.delArmed);
            diary.Tell($"throws {key} away, {Inventory.Count(key)} left");
        }
        hands.Back();
        return true;
    }
}
