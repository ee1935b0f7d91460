using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Camp.Lantern;

// Which lanterns the list contains, which ones the player knows, and which ones can be made.
public sealed partial class LanternWorkbenchPopup
{
    private static bool CanMakeAnyLantern => LanternBalance.All.Any(CanMake);

    private int FirstLanternIndexInSelectedRegion
    {
        get
        {
            var all = LanternBalance.All;
            for (var i = 0; i < all.Length; i++)
                if (IsInSelectedRegion(all[i])) return i;
            return 0;
        }
    }

    private bool IsInSelectedRegion(LanternBalance.Lantern lantern) =>
        selectedRegion == AllRegionsFilter || LanternBalance.RegionKey(lantern) == RegionKeys[selectedRegion];

    /// <summary>Returns whether the player owns the lantern, has reached its region, or has ever had a material from a monster of this region.</summary>
    private static bool IsKnown(LanternBalance.Lantern lantern)
    {
        if (lantern.Id == LanternBalance.Basic || LanternBalance.Have(lantern.Id)) return true;
        var region = LanternBalance.RegionKey(lantern);
        return HasReachedRegion(region) || Data.Inventory.SeenMats.Any(key =>
            MaterialCatalog.Get(key) is { Kind: MaterialCatalog.Kind.Mob } seen && seen.Region == region);
    }

    private static bool HasReachedRegion(string regionKey) => regionKey == "camp" || Data.Camp.Regions.Contains(regionKey);

    private static bool CanMake(LanternBalance.Lantern lantern) =>
        !LanternBalance.Have(lantern.Id) && IsKnown(lantern) &&
        (LanternRecipes.Lantern(lantern.Id) is { } recipe ? GetMissingMaterials(recipe).Count == 0 : lantern.Id == LanternBalance.Basic);

    /// <summary>Returns the names of all materials of which the player has too few.</summary>
    private static List<string> GetMissingMaterials(LanternRecipes.Recipe? recipe) =>
        [.. (recipe?.Cost ?? []).Where(static part => Inventory.Total(part.Mat) < part.Count).Select(static part => GetMaterialName(part.Mat))];

    private static Sprite? GetSprite(LanternBalance.Lantern lantern) => GearDB.Icon(GearDB.Get(lantern.Idx));
}
