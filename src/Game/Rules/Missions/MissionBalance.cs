using System.Collections.Immutable;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Travel;

namespace Lampwarren.Game.Rules.Missions;

/// <summary>The missions that lead the player from the first campfire to the last boss, and how much of a mission is done.</summary>
public static partial class MissionBalance
{
    /// <summary>Localisation keys of the chapter names. Chapters count from 1, so the first entry is empty.</summary>
    public static ImmutableArray<string> ChapterKeys { get; } =
    [
        "",
        "mission_ch_camp", "mission_ch_first_boss", "mission_ch_to_moss",
        "camplv_region_hive", "camplv_region_desert", "camplv_region_ice", "mission_ch_furnace3",
        "camplv_region_crystal", "mission_ch_furnace4", "camplv_region_hell", "camplv_gold_fire",
    ];

    public static string[] Chapters => [.. ChapterKeys.Select(Loc.Get)];

    public static int Count => List.Length;

    public static Mission? Get(int index) => index >= 0 && index < Count ? List[index] : null;

    /// <param name="counted">Number of kills, places or units of material that were counted since the mission began.</param>
    /// <param name="progress">An object to fill and return. Callers that ask often pass the same one, so that no memory is allocated.</param>
    public static Progress Check(int index, int counted, Progress? progress = null)
    {
        progress ??= new Progress();
        progress.Chips.Clear();
        progress.Done = false;
        progress.Craft = false;
        progress.MatsOk = false;
        if (Get(index)?.Goal is not { } goal) return progress;

        if (goal.Type == "gear" && GetBestForgedTier(goal.Cat) < goal.N)
        {
            // The player still has to make a piece of gear. Show the materials that it costs, and whether the bag contains them.
            AddGearCost(progress.Chips, goal);
            progress.Craft = true;
            progress.MatsOk = AreAllComplete(progress.Chips);
        }
        else
        {
            AddProgressChips(progress.Chips, goal, counted);
            progress.Done = AreAllComplete(progress.Chips);
        }
        return progress;
    }

    private static void AddGearCost(List<Chip> chips, Goal goal)
    {
        foreach (var (key, count) in CraftBalance.Cost(GetForgeCategory(goal.Cat), goal.N))
            chips.Add(NewChip(key, Inventory.Count(key), count));
    }

    private static void AddProgressChips(List<Chip> chips, Goal goal, int countSoFar)
    {
        switch (goal.Type)
        {
            // Collect materials. If they are for the camp, N is the camp level that uses them up.
            case "mats":
                var campLevel = goal.N;
                var areUsedUp = campLevel > 0 && Camp.Lv >= campLevel;
                foreach (var key in goal.MatOrder!)
                {
                    // Show materials that are used up as complete.
                    var needed = goal.Mats![key];
                    chips.Add(NewChip(key, areUsedUp ? needed : Inventory.Count(key), needed));
                }
                break;
            case "mine":
                var mined = goal.MatOrder![0];
                chips.Add(NewChip(mined, countSoFar, goal.Mats![mined]));
                break;
            case "kill":
                chips.Add(NewChip(null, countSoFar, goal.N));
                break;
            // Save a number of places on the map (waypoints)
            case "wp":
                chips.Add(NewChip(null, Waypoints.Saved(), goal.N));
                break;
            // Clear one site, such as a big den
            case "site":
                chips.Add(NewChip(null, countSoFar, 1));
                break;
            // Goals that are either done or not
            default:
                chips.Add(NewChip(null, IsReached(goal) ? 1 : 0, 1));
                break;
        }
    }

    public static bool MatchKill(Goal goal, bool isSlime, bool isElite, string? region) =>
        goal.Type == "kill" && (isSlime || !goal.Slime) && (isElite || !goal.Elite) && (goal.Region == null || goal.Region == region);

    /// <summary>Whether a cleared site counts for a goal. A big den also counts as a den.</summary>
    public static bool MatchSite(Goal goal, string? type) => goal.Type == "site" && (goal.Site == type || goal.Site == "den" && type == "bigDen");

    public static string RewardText(Reward reward)
    {
        var parts = new List<string>();
        if (reward.Gems > 0) parts.Add(Loc.Get("mission_reward_gems", reward.Gems));
        if (reward.Feathers > 0) parts.Add(Loc.Get(reward.Feathers == 1 ? "mission_reward_feather" : "mission_reward_feathers", reward.Feathers));
        parts.AddRange(reward.Mats.Select(part => Loc.Get("mission_reward_mat", MaterialCatalog.Get(part.Mat)?.Name ?? part.Mat, part.Count)));
        if (reward.Bless) parts.Add(TextIcon.Bless + Loc.Get("mission_reward_bless"));
        if (reward.Frame != null) parts.Add(Loc.Get("mission_reward_frame"));
        return string.Join(" · ", parts);
    }

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    private static CaveData Cave => UserDataManager.Instance.Data.Cave;

    private static Chip NewChip(string? mat, int value, int target) => new(mat, Math.Clamp(value, 0, target), target);

    private static bool AreAllComplete(List<Chip> chips)
    {
        foreach (var chip in chips)
            if (!chip.IsComplete) return false;
        return true;
    }

    /// <summary>Whether the player has reached a goal that shows no count, such as beating a boss.</summary>
    private static bool IsReached(Goal goal) => goal.Type switch
    {
        "region" => Camp.Regions.Contains(goal.Region!),
        "camp" => Camp.Lv >= goal.N,
        "boss" => Camp.Cleared.GetValueOrDefault(goal.Boss!) >= goal.N,
        "gear" => true, // IsReached is only called once the piece is made.
        "altar" => Cave.AltarDone?.Count >= goal.N,
        "frost" => Cave.FrostAwake?.Count >= goal.N,
        "spirit" => Cave.HellAwake?.Count >= goal.N,
        _ => false,
    };

    private static CraftBalance.Cat GetForgeCategory(string? category) => category switch
    {
        "pick" => CraftBalance.Cat.Pick,
        "armor" => CraftBalance.Cat.Armor,
        _ => CraftBalance.Cat.Weapon,
    };

    /// <summary>Returns the highest tier that the forge made among the hero's gear, 0 for none.</summary>
    private static int GetBestForgedTier(string? category)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        return category switch
        {
            "pick" => GetBestForgedTier(bag.Picks),
            "weapon" => GetBestForgedTier(bag.Weapons),
            "armor" => GetBestForgedTier(bag.Armors),
            // "any" is a weapon or an armour, but no pick.
            _ => Math.Max(GetBestForgedTier(bag.Weapons), GetBestForgedTier(bag.Armors)),
        };
    }

    private static int GetBestForgedTier(List<GearItem> pieces)
    {
        var top = 0;
        foreach (var piece in pieces) top = Math.Max(top, CraftBalance.GetForgedTier(piece));
        return top;
    }
}
