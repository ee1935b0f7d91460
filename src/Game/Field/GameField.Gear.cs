using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Field;

// Gives the hero the look and the staff of the gear that is equipped in the bag.
public sealed partial class GameField
{
    private void ApplyEquippedGear()
    {
        if (Hero?.Object.Get<HeroGear>() is not { } gear || !UserDataManager.Instance.IsLoaded) return;
        var weapon = Inventory.EquippedWeapon;
        // Index 0 means that the hero wears nothing of this kind.
        gear.SetWeapon(weapon?.Idx ?? 0);
        gear.SetPick(Inventory.EquippedPick?.Idx ?? 0);
        gear.SetCape(Inventory.EquippedArmor?.Idx ?? 0);

        var staff = Hero.Object.GetOrAdd<HeroStaff>();
        // Null when the weapon isn't a staff.
        var kind = StaffBalance.Of(weapon?.StaffKey) == null ? null : weapon!.StaffKey;
        // With another staff, an attack that has begun must not go on.
        if (staff.Kind == kind) return;
        staff.Kind = kind;
        Hero.Object.Get<HeroCombat>()?.Cancel();
    }
}
