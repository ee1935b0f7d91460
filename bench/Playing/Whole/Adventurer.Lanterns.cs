using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench.Playing.Whole;

// Lanterns: the player makes each one for which he has enough drops of monsters, and carries the newest.
internal sealed partial class Adventurer
{
    /// <summary>The player keeps this many slots for gear free, and makes no lantern when fewer are left.</summary>
    private const int GearSlotsToKeepFree = 4;

    private const int MaxMissingMaterialsPerLantern = 60;

    /// <summary>Up to this many cells from the camp, the player finds all <see cref="NearCampMaterials"/>.</summary>
    private const int NearCampRadiusCells = 60;
    private static readonly string[] NearCampMaterials = ["dirt", "stone", "copper", "iron", "i_copper", "i_iron"];

    /// <summary>Does one step towards a lantern for which the player has enough drops of monsters. Returns false if there is none.</summary>
    private bool TryGetLantern()
    {
        if (!field.Camp!.HasLanternNpc || GetDistanceFromHome(walker.Position) > NearCampRadiusCells) return false;
        if (Inventory.GearRoom < GearSlotsToKeepFree) return false;
        var all = LanternBalance.All;
        for (var i = 0; i < all.Length; i++)
        {
            if (LanternBalance.Have(all[i].Id) || !HasReachedRegion(LanternBalance.RegionKey(all[i]))) continue;
            if (LanternRecipes.Lantern(all[i].Id) is not { } recipe) continue;
            // Skip a lantern if one of the missing materials is only found far from the camp, or if too much is missing.
            var missing = recipe.Cost.Where(c => Inventory.Total(c.Mat) - GetAmountNeededForMissions(c.Mat) < c.Count).ToList();
            if (missing.Any(c => !NearCampMaterials.Contains(c.Mat)) || missing.Sum(c => c.Count) > MaxMissingMaterialsPerLantern) continue;
            if (HasMaterialsOrGathersThem(LanternRecipes.CostOf(recipe, quantity: 1))) MakeLantern(i);
            return true;
        }
        return false;
    }

    private void MakeLantern(int indexInAllLanterns)
    {
        if (OpenStation(CampSite.Act.Lantern, field.Camp!.LanternTableSpot) is not LanternWorkbenchPopup table) return;
        driver.Tap(table.grid.Object.Children[indexInAllLanterns].Require<LanternTile>());
        driver.Tap(table.makeButton);
        driver.Tap(table.reveal!.skipArea);
        driver.Wait(0.5f);
        driver.Tap(table.equipButton.Object.IsActiveInScene ? table.equipButton : table.confirmButton);
        driver.CloseScreens();
        var id = LanternBalance.All[indexInAllLanterns].Id;
        if (LanternBalance.WornId == id) diary.Report($"carries the lantern {id}");
        else diary.Warn($"the lantern {id} wasn't made or isn't worn");
    }

    /// <summary>True when the player needs all that he has of this material for a lantern that he doesn't own yet.</summary>
    private static bool IsNeededForLantern(string materialKey) => LanternRecipes.Lanterns.Any(recipe => !LanternBalance.Have(recipe.Key)
        && HasReachedRegion(LanternBalance.RegionKey(LanternBalance.Of(recipe.Key)!))
        && recipe.Cost.Any(c => c.Mat == materialKey && Inventory.Total(materialKey) <= c.Count));

    private static bool HasReachedRegion(string region) => region == "camp" || Save.Camp.Regions.Contains(region);
}
