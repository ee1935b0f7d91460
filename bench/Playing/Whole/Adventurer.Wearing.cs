using Lampwarren.Engine.Drawing;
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

// The bag: the player wears the accessories that he finds, and deletes things when there is no room.
internal sealed partial class Adventurer
{
    /// <summary>Indices of the buttons in the bag that show only weapons, or only accessories.</summary>
    private const int WeaponFilterIndex = 1, AccessoryFilterIndex = 4;
    private const int AccessorySlots = 2, MaxMaterialsDeletedAtOnce = 3;

    /// <summary>The best accessory comes first: a pet that heals, then those that do much damage.</summary>
    private static readonly string[] AccessoriesByPreference = ["sprout", "horn", "frostcrown", "thorn", "sandwing", "carrot"];

    /// <summary>
    /// This boss sometimes drops the pet that heals the hero, which he needs when the missions lead far away from the camp. From then on, the
    /// player fights for the pet a few times at each level of the camp.
    /// </summary>
    private const string BossWithHealingPet = "slime";
    private const int MinCampLevelForPetFights = 7, MaxPetFightsPerCampLevel = 2;

    private static IEnumerable<GearItem> WornAccessories => Enumerable.Range(1, AccessorySlots).Select(AccBalance.Worn).OfType<GearItem>();

    private bool ShouldFightForPet()
    {
        var hasTriedOften = diary.FightsForPet.CampLv >= Save.Camp.Lv && diary.FightsForPet.Fights >= MaxPetFightsPerCampLevel;
        var hasPet = Save.Inventory.Accs.Exists(a => a.AccessoryKey == AccessoriesByPreference[0]);
        return Save.Camp.Lv >= MinCampLevelForPetFights && !hasTriedOften && !hasPet
            && BossBalance.Cleared(BossWithHealingPet) > 1 && field.InCampArea(walker.Position);
    }

    /// <summary>Puts on one of the best accessories. Returns false if the player wears them already.</summary>
    private bool TryChangeAccessory()
    {
        var best = Save.Inventory.Accs.OrderBy(a => Array.IndexOf(AccessoriesByPreference, a.AccessoryKey)).ThenByDescending(a => a.Star)
            .DistinctBy(a => a.AccessoryKey).Take(AccessorySlots).ToList();
        if (best.Find(a => !WornAccessories.Contains(a)) is not { } wanted || !field.InCampArea(walker.Position)) return false;
        // If the screen doesn't open, he tries again later.
        if (OpenGearScreen() is not { } popup) return true;
        // Take off another accessory first, except if he wears one of the wanted kind, because the better one takes its place.
        if (WornAccessories.Count() == AccessorySlots && WornAccessories.All(a => a.AccessoryKey != wanted.AccessoryKey)) TakeOffWorseAccessory(popup, best);
        driver.Tap(popup.chips[AccessoryFilterIndex]);
        // Several accessories may have the same icon, so try them all.
        foreach (var cell in FindBagCells(popup, icon: PixelPopup.Ui("acc-" + wanted.AccessoryKey)))
        {
            driver.Tap(cell);
            driver.Tap(popup.bubble.mainButton);
            if (WornAccessories.Contains(wanted)) break;
        }
        if (!WornAccessories.Contains(wanted)) diary.Warn($"he can't wear {wanted.AccessoryKey}");
        driver.CloseScreens();
        return true;
    }

    private void TakeOffWorseAccessory(GearPopup popup, List<GearItem> best)
    {
        var (firstCell, secondCell, isFirstAmongBest) = (popup.wornCells[^2], popup.wornCells[^1], best.Contains(AccBalance.Worn(1)!));
        driver.Tap(isFirstAmongBest ? secondCell : firstCell);
        // The main button takes off an accessory that he wears, and puts on any other one.
        driver.Tap(popup.bubble.mainButton);
    }

    private GearPopup? OpenGearScreen()
    {
        driver.Tap(FieldHud.Instance!.gearButton!);
        return driver.WaitUntil(() => PopupManager.Instance.IsOpen<GearPopup>(), maxSeconds: 3) ? PopupManager.Instance.FindOpen<GearPopup>() : null;
    }

    private static IEnumerable<GearCell> FindBagCells(GearPopup popup, Sprite? icon) =>
        popup.bagGrid.Object.Children.Select(static c => c.Get<GearCell>()).OfType<GearCell>().Where(c => c.Object.IsActiveInScene && c.icon.Sprite == icon);

    /// <summary>Deletes the weakest staff that the player doesn't wear, to make room. Returns false if there is none.</summary>
    private bool TryDeleteSpareStaffToFreeSlot()
    {
        var spare = Save.Inventory.Weapons.Where(w => StaffBalance.IsStaff(w) && w.Id != CraftBalance.On(CraftBalance.Cat.Weapon)).MinBy(w => w.Lv);
        if (spare == null) return false;
        // If the screen doesn't open, he tries again later.
        if (OpenGearScreen() is not { } popup) return true;
        driver.Tap(popup.chips[WeaponFilterIndex]);
        driver.Tap(FindBagCells(popup, GearDB.Icon(spare)).First());
        driver.Tap(popup.bubble.delButton);
        // The second tap confirms.
        driver.Tap(popup.bubble.delArmed);
        diary.Report($"deletes a staff, has {Inventory.GearRoom} free slots");
        driver.CloseScreens();
        return true;
    }

    /// <summary>Deletes materials when bag and storage are full. Returns false if he needs all, or would soon dig the same ones again.</summary>
    private bool TryDeleteMaterials()
    {
        var junk = ChooseMaterialsToDelete();
        if (junk.Count == 0) return false;
        // While the player digs for a material that still has room, he also breaks ordinary walls. Deleting only what these give would be
        // useless, because it would come back at once.
        var isStillDigging = lastDugMaterial != null && Inventory.MatRoom(lastDugMaterial) > 0 && !field.InCampArea(walker.Position);
        if (isStillDigging && junk.TrueForAll(IsFromWallsOfThisRegion)) return false;
        driver.Tap(FieldHud.Instance!.bagButton!);
        // If the screen doesn't open, he tries again later.
        if (!driver.WaitUntil(() => PopupManager.Instance.IsOpen<BagPopup>(), maxSeconds: 3)) return true;
        var popup = PopupManager.Instance.FindOpen<BagPopup>()!;
        foreach (var key in junk)
        {
            TapMaterialCell(popup.matGrid.Object, key);
            driver.Tap(popup.bubble.delButton);
            // The second tap confirms.
            driver.Tap(popup.bubble.delArmed);
            diary.Report($"deletes {key}, {Inventory.Count(key)} left");
        }
        driver.CloseScreens();
        return true;
    }

    /// <summary>Returns the materials that are needed least. Several, because a single free slot would soon be full again.</summary>
    private static List<string> ChooseMaterialsToDelete()
    {
        var notForMissions = Save.Inventory.Mats
            .Where(m => m.Value > 0 && GetAmountNeededForMissions(m.Key) == 0)
            // Keep an ore if its ingot is needed.
            .Where(m => GetAmountNeededForMissions(MaterialCatalog.IngotPrefix + m.Key) == 0)
            .Where(m => MaterialCatalog.Get(m.Key)!.Kind != MaterialCatalog.Kind.Token)
            // Begin with materials from ordinary walls and with small amounts. They free a slot at the least loss.
            .OrderBy(m => MaterialCatalog.Get(m.Key)!.Kind).ThenBy(m => m.Value).Select(m => m.Key).ToList();
        var junk = notForMissions.Where(key => !IsNeededForLantern(key)).Take(MaxMaterialsDeletedAtOnce).ToList();
        // If lanterns need all of these materials, delete only the last one, because he has more of it than of others of its kind.
        return junk.Count > 0 ? junk : notForMissions.TakeLast(1).ToList();
    }
}
