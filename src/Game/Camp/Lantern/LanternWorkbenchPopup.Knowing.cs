using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Camp.Lantern;

// What the hero knows of a lantern, and what is still missing for it.
public sealed partial class LanternWorkbenchPopup
{
    private static bool AnyCraftable => LanternBalance.All.Any(Craftable);

    private int FirstVisible
    {
        get
        {
            var all = LanternBalance.All;
            for (var i = 0; i < all.Length; i++)
                if (Visible(all[i])) return i;
            return 0;
        }
    }

    private bool Visible(LanternBalance.Lantern l) => region < 0 || LanternBalance.RegionKey(l) == Regions[region];

    /// <summary>The hero has it, was in its region, or once held something from there.</summary>
    private static bool Known(LanternBalance.Lantern l)
    {
        var home = LanternBalance.RegionKey(l);
        return l.Id == LanternBalance.Basic || LanternBalance.Have(l.Id) || Reached(home) || Data.Inventory.SeenMats.Any(key =>
            MaterialCatalog.Get(key) is { Kind: MaterialCatalog.Kind.Mob } seen && seen.Region == home);
    }

    private static bool Reached(string home) => home == "camp" || Data.Camp.Regions.Contains(home);

    private static bool Craftable(LanternBalance.Lantern l) =>
        !LanternBalance.Have(l.Id) && Known(l) &&
        (LanternRecipes.Lantern(l.Id) is { } recipe ? Lacking(recipe) == null : l.Id == LanternBalance.Basic);

    /// <summary>The first material of which there isn't enough.</summary>
    private static string? Lacking(LanternRecipes.Recipe recipe) => LackList(recipe).FirstOrDefault();

    private static List<string> LackList(LanternRecipes.Recipe? recipe) =>
        [.. (recipe?.Cost ?? []).Where(static part => Inventory.Total(part.Mat) < part.Count).Select(static part => NameOf(part.Mat))];

    private static Sprite? Art(LanternBalance.Lantern l) => GearDB.Icon(GearDB.Get(l.Idx));
}
