using System.Collections.Immutable;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Travel;

namespace Lampwarren.Game.Rules.Missions;

/// <summary>The missions that lead the player from the first campfire to the last boss, and how far one of them is.</summary>
public static partial class MissionBalance
{
    /// <summary>By chapter, which count from 1.</summary>
    public static ImmutableArray<string> ChapterKeys { get; } =
    [
        "",
        "mission_ch_camp", "mission_ch_first_boss", "mission_ch_to_moss",
        "camplv_region_hive", "camplv_region_desert", "camplv_region_ice", "mission_ch_furnace3",
        "camplv_region_crystal", "mission_ch_furnace4", "camplv_region_hell", "camplv_gold_fire",
    ];

    public static string[] Chapters => [.. ChapterKeys.Select(Loc.Get)];

    public static int Count => List.Length;

    /// <summary>Null after the last mission.</summary>
    public static Mission? Get(int index) => index >= 0 && index < Count ? List[index] : null;

    /// <summary>How far a mission is.</summary>
    /// <param name="counted">What was counted for it: kills, sites or mined material.</param>
    /// <param name="progress">Takes the answer, for those who ask again and again.</param>
    public static Progress Check(int index, int counted, Progress? progress = null)
    {
        progress ??= new Progress();
        var chips = progress.Chips;
        chips.Clear();
        progress.Done = progress.Craft = progress.MatsOk = false;
        if (Get(index)?.Goal is not { } goal) return progress;
        if (goal.Type == "gear" && GetBestForgedTier(goal.Cat) < goal.N)
        {
            foreach (var (key, n) in CraftBalance.Cost(GetForgeCategory(goal.Cat), goal.N)) chips.Add(NewChip(key, Inventory.Count(key), n));
            progress.Craft = true;
            progress.MatsOk = AreFull(chips);
            return progress;
        }

        switch (goal.Type)
        {
            case "mats":
                var past = goal.N > 0 && Camp.Lv >= goal.N;
                foreach (var key in goal.MatOrder!) chips.Add(NewChip(key, past ? int.MaxValue : Inventory.Count(key), goal.Mats![key]));
                break;
            case "mine":
                chips.Add(NewChip(goal.MatOrder![0], counted, goal.Mats![goal.MatOrder[0]]));
                break;
            case "kill":
                chips.Add(NewChip(null, counted, goal.N));
                break;
            case "wp":
                chips.Add(NewChip(null, Waypoints.Saved(), goal.N));
                break;
            case "site":
                chips.Add(NewChip(null, counted, 1));
                break;
            default:
                chips.Add(NewChip(null, IsReached(goal) ? 1 : 0, 1));
                break;
        }
        progress.Done = AreFull(chips);
        return progress;
    }

    /// <summary>Whether a killed monster counts.</summary>
    /// <param name="region">Key of the region where it stood.</param>
    public static bool MatchKill(Goal goal, bool isSlime, bool isElite, string? region) =>
        goal.Type == "kill" && (isSlime || !goal.Slime) && (isElite || !goal.Elite) && (goal.Region == null || goal.Region == region);

    /// <summary>Whether a found site counts; a big den is a den too.</summary>
    public static bool MatchSite(Goal goal, string? type) =>
        goal.Type == "site" && (goal.Site == type || goal.Site == "den" && type == "bigDen");

    /// <summary>The reward as a line of text.</summary>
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

    private static bool AreFull(List<Chip> chips)
    {
        foreach (var chip in chips)
            if (!chip.IsFull) return false;
        return true;
    }

    /// <summary>Goals that are reached or not, with nothing to count between.</summary>
    private static bool IsReached(Goal goal) => goal.Type switch
    {
        "region" => Camp.Regions.Contains(goal.Region!),
        "camp" => Camp.Lv >= goal.N,
        "boss" => Camp.Cleared.GetValueOrDefault(goal.Boss!) >= goal.N,
        "gear" => true, // what isn't reached yet shows its cost
        "altar" => Cave.AltarDone?.Count >= goal.N,
        "frost" => Cave.FrostAwake?.Count >= goal.N,
        "spirit" => Cave.HellAwake?.Count >= goal.N,
        _ => false,
    };

    private static CraftBalance.Cat GetForgeCategory(string? word) => word switch
    {
        "pick" => CraftBalance.Cat.Pick,
        "armor" => CraftBalance.Cat.Armor,
        _ => CraftBalance.Cat.Weapon,
    };

    /// <summary>The best tier that came from the forge, 0 for none.</summary>
    private static int GetBestForgedTier(string? word)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        return word switch
        {
            "pick" => GetBestForgedTier(bag.Picks),
            "weapon" => GetBestForgedTier(bag.Weapons),
            "armor" => GetBestForgedTier(bag.Armors),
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
