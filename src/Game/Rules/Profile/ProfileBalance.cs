using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Game.Rules.Profile;

/// <summary>The frames and faces for the player's portrait, and what unlocks them.</summary>
public static partial class ProfileBalance
{
    /// <summary>Price in gems of changing the name. Choosing the first name is free.</summary>
    public const int RenameCost = 100;
    public const int NameMax = 8;

    private const int HardDifficulty = 2;

    /// <summary>Number of cells that counts as the whole world when the explored share is calculated.</summary>
    private const float TotalWorldCells = 1_000_000;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => SeenCellCount = 0);

    public static ImmutableArray<Frame> Frames { get; } =
    [
        //       id              outer      mid        inner
        NewFrame("basic",        "#ab8263", "#ab8263", "#ab8263"),
        NewFrame("fire",         "#ffd36a", "#ff8a2a", "#7a2e14"),
        NewFrame("moss",         "#a6cc72", "#6f9a4c", "#3f5f2c") with { Regions = ["moss"] },
        NewFrame("desert",       "#f2dcaa", "#d9b77a", "#a8814c") with { Regions = ["desert"] },
        NewFrame("hive",         "#ffd77a", "#e8a83e", "#a8661c") with { Regions = ["hive"] },
        NewFrame("ice",          "#eaffff", "#a9dcf0", "#5a90b4") with { Regions = ["ice"] },
        NewFrame("crystal",      "#eedcff", "#b08dff", "#6a3fa0") with { Regions = ["crystal"] },
        NewFrame("hell",         "#8a4048", "#4f2a34", "#24141c") with { Regions = ["hell"] },
        NewFrame("gold",         "#fff2b0", "#ffcf3a", "#7a5208") with { Bosses = ["mine", "crystal", "sanctuary"] },
        NewFrame("paws",         "#ffe0c0", "#e8a070", "#8a5a3a") with { Kills = 100 },
        NewFrame("sakura",       "#ffd6e4", "#ff9ec0", "#c46a8a") with { Broke = 500 },
        NewFrame("starry",       "#3a4a8a", "#1c2450", "#0e1230") with { Explored = 0.05f },
        NewFrame("aurora",       "#9fffd8", "#6ad0ff", "#7a5cff") with { Regions = ["ice", "crystal"] },
        NewFrame("blaze",        "#ffd36a", "#ff6a2a", "#a8261c") with { Regions = ["hell"], Kills = 300 },
        NewFrame("lavaswirl",    "#ffb04a", "#e34b28", "#5a1a14") with { AnyHard = 1 },
        NewFrame("crystalcrown", "#eedcff", "#b08cff", "#5a3fa0") with { Bosses = ["sanctuary"], BossDiff = 2 },
        NewFrame("thunder",      "#fff6a0", "#ffd23a", "#6a5ad0") with { Bosses = ["mine", "crystal", "sanctuary"], BossDiff = 2 },
        NewFrame("wings",        "#fff2b0", "#ffcf3a", "#b8820f") with { Price = 500 },
        NewFrame("rainbow",      "#ff8a8a", "#ffd36a", "#6ad0ff") with { Price = 1000 },
    ];

    public static ImmutableArray<IconDef> Icons { get; } =
    [
        new("hero",      null,                             null),
        new("smith",     null,                             null),
        new("mine",      "P_Character_Monster_002",         "mine"),
        new("crystal",   "P_Character_Monster_009",         "crystal"),
        new("sanctuary", "P_Character_Monster_013",         "sanctuary"),
        new("moss",      "P_Character_Monster_004",         "moss"),
        new("queen",     "P_Character_Monster_Delving_03",  "queen"),
        new("penguin",   "P_Character_Monster_007",         "penguin"),
        new("bat",       "P_Character_Monster_Delving_01",  "twins"),
        new("dragon",    "P_Character_Monster_Delving_02",  "twins"),
    ];

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    private static CaveData Cave => CaveData.Current ?? UserDataManager.Instance.Data.Cave;

    /// <summary>Number of cells that the hero has seen in this world. GameField counts them. While no game is running, it is 0.</summary>
    public static int SeenCellCount { get; set; }

    private static float ExploredShare => SeenCellCount / TotalWorldCells;

    public static Frame GetFrame(string? id) => Frames.FirstOrDefault(frame => frame.Id == id) ?? Frames[0];

    /// <summary>Returns the face with this id, null when there is none. It is called in every frame of the game, so it must not allocate memory.</summary>
    public static IconDef? GetIcon(string? id)
    {
        foreach (var icon in Icons)
            if (icon.Id == id) return icon;
        return null;
    }

    public static bool Unlocked(Frame frame)
    {
        if (frame.Price > 0) return Camp.Bought.Contains(frame.Id);
        // All conditions that are set for this frame must be met. Those that aren't set are 0 or empty, and always met.
        var needsAnyHardWin = frame.AnyHard != 0;
        return frame.Regions.All(Camp.Regions.Contains)
            && frame.Bosses.All(id => HasBeaten(id, frame.BossDiff))
            && Cave.Kills >= frame.Kills
            && Cave.Broken >= frame.Broke
            && ExploredShare >= frame.Explored
            && (!needsAnyHardWin || Camp.Cleared.Values.Any(diff => diff >= HardDifficulty));
    }

    public static bool Unlocked(IconDef icon) => icon.Need == null || HasBeaten(icon.Need, difficulty: 1);

    /// <summary>Returns a text that tells the player what unlocks a frame.</summary>
    /// <param name="progress">How much of the condition is met, such as "99/100". Null for conditions without a number.</param>
    public static string Condition(Frame frame, out string? progress, string separator)
    {
        // A frame can have several conditions, but at most one of them shows a progress. So none is overwritten below.
        progress = null;
        var parts = new List<string>();
        foreach (var id in frame.Regions) parts.Add(Loc.Get("profile_cond_region", CampLevels.RegionNames.GetValueOrDefault(id, id)));
        if (frame.Bosses.Length > 0)
        {
            parts.Add(GetBossUnlockText(frame));
            if (frame.Bosses.Length > 1) progress = $"{frame.Bosses.Count(id => HasBeaten(id, frame.BossDiff))}/{frame.Bosses.Length}";
        }
        if (frame.Kills > 0)
        {
            parts.Add(Loc.Get("profile_cond_kills", frame.Kills));
            progress = $"{Math.Min(Cave.Kills, frame.Kills)}/{frame.Kills}";
        }
        if (frame.Broke > 0)
        {
            parts.Add(Loc.Get("profile_cond_broke", frame.Broke));
            progress = $"{Math.Min(Cave.Broken, frame.Broke)}/{frame.Broke}";
        }
        if (frame.Explored > 0)
        {
            parts.Add(Loc.Get("profile_cond_explore", MathF.Round(frame.Explored * 100)));
            progress = (ExploredShare * 100).ToString("0.0", CultureInfo.InvariantCulture) + "%";
        }
        var needsAnyHardWin = frame.AnyHard > 0;
        if (needsAnyHardWin) parts.Add(Loc.Get("profile_cond_any_hard"));
        if (frame.Price > 0) parts.Add(Loc.Get("profile_cond_gems", frame.Price));
        return string.Join(separator, parts);
    }

    private static string GetBossUnlockText(Frame frame)
    {
        if (frame.BossDiff < HardDifficulty) return Loc.Get("profile_cond_bosses_kill", frame.Bosses.Length);
        if (frame.Bosses.Length > 1) return Loc.Get("profile_cond_bosses_hard", frame.Bosses.Length);
        return Loc.Get("profile_cond_boss_hard", BossBalance.GetNameInSentence(CampLevels.BossNames.GetValueOrDefault(frame.Bosses[0], frame.Bosses[0])));
    }

    private static bool HasBeaten(string bossId, int difficulty) => Camp.Cleared.GetValueOrDefault(bossId) >= difficulty;

    private static Frame NewFrame(string id, string outer, string mid, string inner) => new()
    {
        Id = id,
        Outer = Color.Parse(outer),
        Mid = Color.Parse(mid),
        Inner = Color.Parse(inner),
    };
}
