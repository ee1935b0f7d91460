using System.Collections.Immutable;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Bosses;

/// <summary>The bosses, what a win pays, and which fight is open. Difficulties are 1 normal, 2 hard.</summary>
public static partial class BossBalance
{
    /// <summary>The share of a chest's second wall material.</summary>
    public const float WallSecond = 0.35f;

    private const int Normal = 1, Hard = 2;

    /// <summary>The first win on hard pays so many times the tokens.</summary>
    private const int FirstHardWinFactor = 5;

    /// <summary>Chances of the accessory for most bosses, by difficulty.</summary>
    private static readonly ImmutableArray<float> UsualAccDrop = [0, 0.1f, 0.2f];

    /// <summary>In the order in which they must be beaten.</summary>
    public static ImmutableArray<Boss> All { get; } =
    [
        //   id           picture                          region     tokens  accessory
        NewBoss("slime",     "slime-king",                     "camp",    0,  2,  "sprout") with { AccDrop = [0, 0.4f, 0.5f] },
        NewBoss("mine",      "P_Character_Monster_002",         "camp",    1,  2,  "carrot"),
        NewBoss("moss",      "P_Character_Monster_004",         "moss",    2,  4),
        NewBoss("queen",     "P_Character_Monster_Delving_03",  "hive",    3,  6,  "sandwing") with { AccKey = true },
        NewBoss("crystal",   "P_Character_Monster_009",         "desert",  4,  8,  "thorn"),
        NewBoss("penguin",   "P_Character_Monster_007",         "ice",     8,  16, "frostcrown") with { AccKey = true },
        NewBoss("sanctuary", "P_Character_Monster_013",         "crystal", 15, 30, "horn"),
        NewBoss("twins",     "P_Character_Monster_Delving_02",  "hell",    30, 60),
    ];

    /// <summary>Names of the difficulties; the first is none.</summary>
    public static ImmutableArray<string> DiffKeys { get; } = ["", "camplv_diff_normal", "camplv_diff_hard"];

    /// <summary>Least and most of a chest's main wall material, by difficulty.</summary>
    public static ImmutableArray<int> WallLo { get; } = [0, 36, 75];
    public static ImmutableArray<int> WallHi { get; } = [0, 54, 105];

    /// <summary>Wall materials of a region's chests.</summary>
    public static IReadOnlyDictionary<string, (string Main, string? Second)> RegionWalls { get; } =
        new Dictionary<string, (string, string?)>
        {
            ["camp"] = ("dirt", "stone"),
            ["moss"] = ("moss", "stone"),
            ["hive"] = ("honey", null),
            ["desert"] = ("sand", "stone"),
            ["ice"] = ("ice", "stone"),
            ["crystal"] = ("quartz", null),
            ["hell"] = ("lava", null),
        };

    public static string[] DiffNames => [.. DiffKeys.Select(Loc.Get)];

    /// <summary>
    /// The name of a boss as it is written within a sentence. English puts "the" before it, except before Foreman Mole, who is
    /// called by his name.
    /// </summary>
    public static string InSentence(string name) => name == Loc.Get("bossname_mine") ? name : Loc.Get("bossname_in_sentence", name);

    public static Boss? Get(string? id) => Index(id) is var i and >= 0 ? All[i] : null;

    /// <summary>−1 for what is no boss.</summary>
    public static int Index(string? id)
    {
        for (var i = 0; i < All.Length; i++)
            if (All[i].Id == id) return i;
        return -1;
    }

    /// <summary>The highest difficulty on which the boss was beaten, 0 for none.</summary>
    public static int Cleared(string id) => UserDataManager.Instance.Data.Camp.Cleared.GetValueOrDefault(id);

    /// <summary>The boss still stands in this world.</summary>
    public static bool Shut(string id) => CaveData.Current?.BossDown.Contains(id) != true;

    /// <summary>Why the fight isn't open; null when it is. Normal fights open in order, hard ones after a normal win.</summary>
    public static string? Blocked(string id, int difficulty)
    {
        if (difficulty >= Hard) return Cleared(id) > 0 ? null : GetBlockedText(Get(id));
        foreach (var boss in All)
        {
            if (boss.Id == id) return null;
            if (Cleared(boss.Id) == 0) return GetBlockedText(boss);
        }
        return null;
    }

    /// <summary>The boss tokens that a win would pay now.</summary>
    public static int Tokens(string id, int difficulty, out bool isFirstHardWin)
    {
        isFirstHardWin = difficulty == Hard && Cleared(id) < Hard;
        var boss = Get(id)!;
        return difficulty != Hard ? boss.TokenNormal : isFirstHardWin ? boss.TokenHard * FirstHardWinFactor : boss.TokenHard;
    }

    /// <summary>Chance that a win gives the boss's accessory.</summary>
    public static float AccChance(Boss boss, int difficulty) => (boss.AccDrop.IsDefault ? UsualAccDrop : boss.AccDrop)[difficulty];

    /// <summary>The next win gives it for sure: some come once to everybody.</summary>
    public static bool AccIsSure(Boss boss) => boss.AccKey && !UserDataManager.Instance.Data.Camp.KeyAcc.GetValueOrDefault(boss.Id);

    /// <summary>Where the hero is put to face a boss: on the lower edge of its arena.</summary>
    public static Vector2 LairEntrance(string id) =>
        FieldLairs.Get(id) is { } lair ? new CellPos(lair.X, lair.Y - FieldLairs.Down).Center : default;

    private static string GetBlockedText(Boss? boss) => Loc.Get("bossdata_blocked_normal", InSentence(boss?.Name ?? ""));

    private static Boss NewBoss(string id, string icon, string region, int normal, int hard, string? acc = null) => new()
    {
        Id = id,
        AreaKey = "bossdata_area_" + id,
        NameKey = "bossdata_name_" + id,
        Icon = icon,
        Region = region,
        TokenNormal = normal,
        TokenHard = hard,
        Acc = acc,
        AccNameKey = acc == null ? null : "bossdata_acc_" + acc,
    };
}
