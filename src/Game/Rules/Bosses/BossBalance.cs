using System.Collections.Immutable;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Bosses;

/// <summary>
/// The bosses, the rewards of a win, and which fights the player can start. Difficulties are 1 for normal and 2 for hard. Lists by
/// difficulty therefore begin with an unused value.
/// </summary>
public static partial class BossBalance
{
    /// <summary>Amount of the second wall material in a boss chest, as a share of the main one.</summary>
    public const float WallSecond = 0.35f;

    private const int NormalDifficulty = 1, HardDifficulty = 2;

    private const int FirstHardWinTokenFactor = 5;

    /// <summary>Chances that a boss drops its accessory, by difficulty. Some bosses have chances of their own.</summary>
    private static readonly ImmutableArray<float> UsualAccessoryChances = [0, 0.1f, 0.2f];

    /// <summary>All bosses in the order in which the player must beat them.</summary>
    public static ImmutableArray<Boss> All { get; } =
    [
        // The two numbers are the boss tokens for a win on normal and on hard.
        //      id           sprite                            region     tokens  accessory
        NewBoss("slime",     "slime-king",                      "camp",    0,  2,  "sprout") with { AccDrop = [0, 0.4f, 0.5f] },
        NewBoss("mine",      "P_Character_Monster_002",         "camp",    1,  2,  "carrot"),
        NewBoss("moss",      "P_Character_Monster_004",         "moss",    2,  4),
        NewBoss("queen",     "P_Character_Monster_Delving_03",  "hive",    3,  6,  "sandwing") with { AccKey = true },
        NewBoss("crystal",   "P_Character_Monster_009",         "desert",  4,  8,  "thorn"),
        NewBoss("penguin",   "P_Character_Monster_007",         "ice",     8,  16, "frostcrown") with { AccKey = true },
        NewBoss("sanctuary", "P_Character_Monster_013",         "crystal", 15, 30, "horn"),
        NewBoss("twins",     "P_Character_Monster_Delving_02",  "hell",    30, 60),
    ];

    /// <summary>Localisation keys of the difficulties.</summary>
    public static ImmutableArray<string> DiffKeys { get; } = ["", "camplv_diff_normal", "camplv_diff_hard"];

    /// <summary>Smallest and largest amount of the main wall material in a boss chest, by difficulty.</summary>
    public static ImmutableArray<int> WallLo { get; } = [0, 36, 75];
    public static ImmutableArray<int> WallHi { get; } = [0, 54, 105];

    /// <summary>The wall materials in the chests of the bosses of each region.</summary>
    public static IReadOnlyDictionary<string, (string Main, string? Second)> WallMaterialsByRegion { get; } =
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

    /// <summary>Adds "the" to a boss's name in English texts, but not to the name of a person: Foreman Mole (bossname_mine).</summary>
    public static string GetNameInSentence(string name) => name == Loc.Get("bossname_mine") ? name : Loc.Get("bossname_in_sentence", name);

    public static Boss? Get(string? id) => Index(id) is var i and >= 0 ? All[i] : null;

    /// <summary>Returns the position of a boss in <see cref="All"/>, −1 when there is no boss with this id.</summary>
    public static int Index(string? id)
    {
        for (var i = 0; i < All.Length; i++)
            if (All[i].Id == id) return i;
        return -1;
    }

    /// <summary>Returns the highest difficulty on which the player has beaten the boss, 0 for none.</summary>
    public static int Cleared(string id) => UserDataManager.Instance.Data.Camp.Cleared.GetValueOrDefault(id);

    /// <summary>Whether the boss hasn't been beaten in the current world yet. Its fight can't be started from the camp then.</summary>
    public static bool Shut(string id) => CaveData.Current?.BossDown.Contains(id) != true;

    /// <summary>Returns a text that tells the player why a fight isn't open yet, null when it is.</summary>
    public static string? Blocked(string id, int difficulty)
    {
        // A hard fight opens when the boss was beaten on normal.
        if (difficulty >= HardDifficulty) return Cleared(id) > 0 ? null : GetLockedFightText(Get(id));
        // A normal fight opens when all bosses before this one in the list were beaten.
        foreach (var boss in All)
        {
            if (boss.Id == id) return null;
            if (Cleared(boss.Id) == 0) return GetLockedFightText(boss);
        }
        return null;
    }

    /// <summary>Returns the boss tokens that the next win would pay.</summary>
    public static int Tokens(string id, int difficulty, out bool isFirstHardWin)
    {
        isFirstHardWin = difficulty == HardDifficulty && Cleared(id) < HardDifficulty;
        var boss = Get(id)!;
        if (difficulty != HardDifficulty) return boss.TokenNormal;
        return isFirstHardWin ? boss.TokenHard * FirstHardWinTokenFactor : boss.TokenHard;
    }

    /// <summary>Returns the chance that a win drops the boss's accessory.</summary>
    public static float AccChance(Boss boss, int difficulty) => (boss.AccDrop.IsDefault ? UsualAccessoryChances : boss.AccDrop)[difficulty];

    /// <summary>Whether the next win drops the accessory for certain, because the player has never received it.</summary>
    public static bool IsAccessoryGuaranteed(Boss boss) => boss.AccKey && !UserDataManager.Instance.Data.Camp.KeyAcc.GetValueOrDefault(boss.Id);

    /// <summary>Returns the position where the hero is put to face a boss: on the lower edge of its arena.</summary>
    public static Vector2 LairEntrance(string id) => FieldLairs.Get(id) is { } lair ? new CellPos(lair.X, lair.Y - FieldLairs.Down).Center : default;

    private static string GetLockedFightText(Boss? bossToBeat) => Loc.Get("bossdata_blocked_normal", GetNameInSentence(bossToBeat?.Name ?? ""));

    private static Boss NewBoss(string id, string icon, string region, int normalTokens, int hardTokens, string? accessory = null) => new()
    {
        Id = id,
        AreaKey = "bossdata_area_" + id,
        NameKey = "bossdata_name_" + id,
        Icon = icon,
        Region = region,
        TokenNormal = normalTokens,
        TokenHard = hardTokens,
        Acc = accessory,
        AccNameKey = accessory == null ? null : "bossdata_acc_" + accessory,
    };
}
