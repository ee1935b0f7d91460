using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Game.Rules.Profile;

/// <summary>The frames and faces that the player's portrait can have, and what opens them.</summary>
public static partial class ProfileBalance
{
    /// <summary>Gems for another name; the first one is free.</summary>
    public const int RenameCost = 100;
    public const int NameMax = 8;

    /// <summary>What counts as the whole world.</summary>
    private const float WorldCells = 1_000_000;

    private static readonly StaticReset Resets = new(static () => SeenCells = 0);

    public static ImmutableArray<Frame> Frames { get; } =
    [
        //  id              outer      mid        inner
        Row("basic",        "#ab8263", "#ab8263", "#ab8263"),
        Row("fire",         "#ffd36a", "#ff8a2a", "#7a2e14"),
        Row("moss",         "#a6cc72", "#6f9a4c", "#3f5f2c") with { Regions = ["moss"] },
        Row("desert",       "#f2dcaa", "#d9b77a", "#a8814c") with { Regions = ["desert"] },
        Row("hive",         "#ffd77a", "#e8a83e", "#a8661c") with { Regions = ["hive"] },
        Row("ice",          "#eaffff", "#a9dcf0", "#5a90b4") with { Regions = ["ice"] },
        Row("crystal",      "#eedcff", "#b08dff", "#6a3fa0") with { Regions = ["crystal"] },
        Row("hell",         "#8a4048", "#4f2a34", "#24141c") with { Regions = ["hell"] },
        Row("gold",         "#fff2b0", "#ffcf3a", "#7a5208") with { Bosses = ["mine", "crystal", "sanctuary"] },
        Row("paws",         "#ffe0c0", "#e8a070", "#8a5a3a") with { Kills = 100 },
        Row("sakura",       "#ffd6e4", "#ff9ec0", "#c46a8a") with { Broke = 500 },
        Row("starry",       "#3a4a8a", "#1c2450", "#0e1230") with { Explored = 0.05f },
        Row("aurora",       "#9fffd8", "#6ad0ff", "#7a5cff") with { Regions = ["ice", "crystal"] },
        Row("blaze",        "#ffd36a", "#ff6a2a", "#a8261c") with { Regions = ["hell"], Kills = 300 },
        Row("lavaswirl",    "#ffb04a", "#e34b28", "#5a1a14") with { AnyHard = 1 },
        Row("crystalcrown", "#eedcff", "#b08cff", "#5a3fa0") with { Bosses = ["sanctuary"], BossDiff = 2 },
        Row("thunder",      "#fff6a0", "#ffd23a", "#6a5ad0") with { Bosses = ["mine", "crystal", "sanctuary"], BossDiff = 2 },
        Row("wings",        "#fff2b0", "#ffcf3a", "#b8820f") with { Price = 500 },
        Row("rainbow",      "#ff8a8a", "#ffd36a", "#6ad0ff") with { Price = 1000 },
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

    /// <summary>How many cells of the world the hero has seen; the running field tells, without one it is 0.</summary>
    public static int SeenCells { get; set; }

    private static float ExploredShare => SeenCells / WorldCells;

    /// <summary>The first frame for an id that none has.</summary>
    public static Frame GetFrame(string? id) => Frames.FirstOrDefault(f => f.Id == id) ?? Frames[0];

    /// <summary>Null for an id that none has. The display asks in every frame, so it costs no memory.</summary>
    public static IconDef? GetIcon(string? id)
    {
        foreach (var icon in Icons)
            if (icon.Id == id) return icon;
        return null;
    }

    public static bool Unlocked(Frame f)
    {
        if (f.Price > 0) return Camp.Bought.Contains(f.Id);
        return f.Regions.All(Camp.Regions.Contains)
            && f.Bosses.All(id => Beaten(id, f.BossDiff))
            && Cave.Kills >= f.Kills
            && Cave.Broken >= f.Broke
            && ExploredShare >= f.Explored
            && (f.AnyHard == 0 || Camp.Cleared.Values.Any(diff => diff >= 2));
    }

    public static bool Unlocked(IconDef i) => i.Need == null || Beaten(i.Need, 1);

    /// <summary>What opens a frame, as the player reads it.</summary>
    /// <param name="progress">How far that is, null where there is nothing to count.</param>
    /// <param name="sep">Written between several conditions.</param>
    public static string Condition(Frame f, out string? progress, string sep)
    {
        progress = null;
        var parts = new List<string>();
        foreach (var id in f.Regions) parts.Add(Loc.Get("profile_cond_region", CampLevels.RegionNames.GetValueOrDefault(id, id)));
        if (f.Bosses.Length > 0)
        {
            parts.Add(BossCondition(f));
            if (f.Bosses.Length > 1) progress = $"{f.Bosses.Count(id => Beaten(id, f.BossDiff))}/{f.Bosses.Length}";
        }
        if (f.Kills > 0)
        {
            parts.Add(Loc.Get("profile_cond_kills", f.Kills));
            progress = $"{Math.Min(Cave.Kills, f.Kills)}/{f.Kills}";
        }
        if (f.Broke > 0)
        {
            parts.Add(Loc.Get("profile_cond_broke", f.Broke));
            progress = $"{Math.Min(Cave.Broken, f.Broke)}/{f.Broke}";
        }
        if (f.Explored > 0)
        {
            parts.Add(Loc.Get("profile_cond_explore", MathF.Round(f.Explored * 100)));
            progress = (ExploredShare * 100).ToString("0.0", CultureInfo.InvariantCulture) + "%";
        }
        if (f.AnyHard > 0) parts.Add(Loc.Get("profile_cond_any_hard"));
        if (f.Price > 0) parts.Add(Loc.Get("profile_cond_gems", f.Price));
        return string.Join(sep, parts);
    }

    private static string BossCondition(Frame f)
    {
        if (f.BossDiff < 2) return Loc.Get("profile_cond_bosses_kill", f.Bosses.Length);
        if (f.Bosses.Length > 1) return Loc.Get("profile_cond_bosses_hard", f.Bosses.Length);
        return Loc.Get("profile_cond_boss_hard", BossBalance.InSentence(CampLevels.BossNames.GetValueOrDefault(f.Bosses[0], f.Bosses[0])));
    }

    private static bool Beaten(string id, int diff) => Camp.Cleared.GetValueOrDefault(id) >= diff;

    private static Frame Row(string id, string outer, string mid, string inner) => new()
    {
        Id = id,
        Outer = Color.Parse(outer),
        Mid = Color.Parse(mid),
        Inner = Color.Parse(inner),
    };
}
