using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench.Playing.Whole;

// Lanterns: he has each one made for which monsters left him enough, and carries the newest.
internal sealed partial class Adventurer
{
    /// <summary>So many places for gear he keeps free, so much he digs for a lantern, and so far from home he thinks of none.</summary>
    private const int FreePlaces = 4, Effort = 60, Around = 60;

    /// <summary>What lies near the camp.</summary>
    private static readonly string[] AtHand = ["dirt", "stone", "copper", "iron", "i_copper", "i_iron"];

    /// <summary>One step towards a lantern for which monsters left him enough.</summary>
    private bool WantsLantern()
    {
        if (!cave.Camp!.HasLanternNpc || Inventory.GearRoom < FreePlaces || FromHome(feet.Here) > Around) return false;
        var all = LanternBalance.All;
        for (var i = 0; i < all.Length; i++)
        {
            if (LanternBalance.Have(all[i].Id) || !Reached(LanternBalance.RegionKey(all[i])) || LanternRecipes.Lantern(all[i].Id) is not { } recipe) continue;
            var lacks = recipe.Cost.Where(c => Inventory.Total(c.Mat) - Kept(c.Mat) < c.Count).ToList();
            if (lacks.Any(c => !AtHand.Contains(c.Mat)) || lacks.Sum(c => c.Count) > Effort) continue;
            if (Pay(LanternRecipes.CostOf(recipe, 1))) MakeLantern(i);
            return true;
        }
        return false;
    }

    private void MakeLantern(int at)
    {
        if (Use(CampSite.Act.Lantern, cave.Camp!.LanternTableSpot) is not LanternWorkbenchPopup table) return;
        hands.Tap(table.grid.Object.Children[at].Require<LanternTile>());
        hands.Tap(table.makeButton);
        hands.Tap(table.reveal!.skipArea);
        hands.Wait(0.5f);
        hands.Tap(table.equipButton.Object.IsActiveInScene ? table.equipButton : table.confirmButton);
        hands.Back();
        var wish = LanternBalance.All[at].Id;
        if (LanternBalance.WornId == wish) diary.Tell($"carries the lantern {wish}");
        else diary.Note($"no lantern {wish}");
    }

    /// <summary>A lantern that he hasn't yet asks for it, and he has no more of it than that.</summary>
    private static bool IsForLantern(string key) => LanternRecipes.Lanterns.Any(recipe => !LanternBalance.Have(recipe.Key)
        && Reached(LanternBalance.RegionKey(LanternBalance.Of(recipe.Key)!)) && recipe.Cost.Any(c => c.Mat == key && Inventory.Total(key) <= c.Count));

    private static bool Reached(string region) => region == "camp" || Save.Camp.Regions.Contains(region);
}
