using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Training;

/// <summary>What the trainer teaches for materials, and the potions that the potion seller has for gems.</summary>
public static partial class TrainBalance
{
    /// <summary>Camp levels from which trainer and potion seller are there.</summary>
    public const int TrainerLv = 4, PotionLv = 5;

    private const string ComboKey = "combo", Magic = "magic";

    /// <summary>How much the main material's count grows over 49 steps.</summary>
    private const double CostGrowth = 1.08;
    private const int CostGrowthSteps = 49, FirstLevelCost = 15;

    public static ImmutableArray<Skill> Skills { get; } =
    [
        //  key        branch   unit    text        picture         max per
        NewRow("combo",   "sword", "",     "combo",    "combo",        3,  0),
        NewRow("atk",     "sword", "%",    "atk",      "power",        50, 1),
        NewRow("aspd",    "sword", "%",    "aspd",     "attack-speed", 30, 1),
        NewRow("speed",   "body",  "%",    "speed",    "move-speed",   20, 1),
        NewRow("crit",    "body",  "%",    "crit",     "crit-chance",  30, 0.5f),
        NewRow("critDmg", "body",  "%",    "crit_dmg", "crit-damage",  40, 2.5f),
        NewRow("mp",      Magic,   "",     "mp",       "mana-max",     20, 5) with { Base = 100 },
        NewRow("regen",   Magic,   "%/초", "regen",    "mana-regen",   20, 0.1f) with { Base = 1 },
        NewRow("thrift",  Magic,   "%",    "thrift",   "mana-thrift",  15, 2) with { Neg = true },
    ];

    public static ImmutableArray<string> Branches { get; } = ["sword", "body", Magic];
    public static ImmutableArray<string> BranchKeys { get; } = ["train_branch_sword", "train_branch_body", "train_branch_magic"];

    /// <summary>The order in which costs are listed.</summary>
    public static ImmutableArray<string> MatOrder { get; } = ["dirt", "stone", "moss", "honey", "sand", "ice", "quartz", "lava"];

    /// <summary>What training costs, from the first level to the last.</summary>
    public static ImmutableArray<Band> Bands { get; } =
    [
        new(0,    "stone",  [("dirt", 1)]),
        new(0.3f, "moss",   [("dirt", 0.5f), ("stone", 1f / 3)]),
        new(0.5f, "sand",   [("dirt", 0.25f), ("moss", 0.25f), ("stone", 0.25f)]),
        new(0.7f, "ice",    [("dirt", 0.25f), ("sand", 0.25f), ("moss", 0.25f)]),
        new(0.8f, "quartz", [("dirt", 0.25f), ("ice", 0.25f), ("sand", 0.25f)]),
        new(0.9f, "lava",   [("dirt", 0.25f), ("quartz", 0.25f), ("ice", 0.25f)]),
    ];

    /// <summary>For each level of the combo, the first at 0.</summary>
    public static ImmutableArray<ImmutableArray<(string Mat, int Count)>> ComboCosts { get; } =
    [
        MaterialAmounts.Parse("dirt 120, stone 60"),
        MaterialAmounts.Parse("stone 400, moss 300, honey 150"),
        MaterialAmounts.Parse("stone 800, sand 600, ice 400"),
    ];

    /// <summary>What must be trained before the combo's next level, by its level now.</summary>
    public static ImmutableArray<(string Key, int Lv)?> ComboRequirements { get; } = [null, ("atk", 10), ("atk", 25)];

    /// <summary>A skill was trained, or a potion bought, drunk or moved.</summary>
    public static event Action? Changed;

    public static string[] BranchNames => [.. BranchKeys.Select(Loc.Get)];

    /// <summary>How many blows follow each other, from 1 to 4.</summary>
    public static int Combo => Lv(ComboKey) + 1;

    public static int ManaMax => (int)MathF.Round(GetValue("mp"));

    /// <summary>The share of the mana that comes back in a second.</summary>
    public static float ManaRegen => GetValue("regen") / 100;

    /// <summary>The share of every spell's cost that the hero saves.</summary>
    public static float ManaThrift => GetValue("thrift") / 100;

    private static TrainData? SavedTraining => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Train : null;

    public static Skill? Get(string? key)
    {
        foreach (var skill in Skills)
            if (skill.Key == key) return skill;
        return null;
    }

    /// <summary>The trained level.</summary>
    public static int Lv(string key) => SavedTraining?.Lv.GetValueOrDefault(key) ?? 0;

    /// <summary>The materials that level <paramref name="level"/> costs.</summary>
    public static List<(string Mat, int Count)> CostAt(string key, int level)
    {
        if (key == ComboKey) return [.. ComboCosts[Math.Clamp(level, 1, ComboCosts.Length) - 1]];
        if (Get(key) is not { } skill) return [];
        var way = skill.Max < 2 ? 0 : (level - 1) / (double)(skill.Max - 1);
        var main = FirstLevelCost * Math.Pow(CostGrowth, CostGrowthSteps * way);
        var band = Bands[0];
        foreach (var row in Bands)
            if (row.At <= way + 1e-9) band = row;

        var counts = new Dictionary<string, int> { [ReplaceForBranch(skill, band.Main)] = RoundToFives(main) };
        foreach (var (mat, ratio) in band.Side) counts[ReplaceForBranch(skill, mat)] = RoundToFives(main * ratio);
        return [.. from mat in MatOrder where counts.ContainsKey(mat) select (mat, counts[mat])];
    }

    public static Dictionary<string, int> CostDict(string key, int level) => CostAt(key, level).ToDictionary(x => x.Mat, x => x.Count);

    /// <summary>What a skill gives at a level, as the player reads it.</summary>
    public static string EffText(string key, int level)
    {
        if (key == ComboKey) return Loc.Get("train_combo_stage", level + 1);
        if (Get(key) is not { } skill) return "";
        var v = MathF.Round(skill.Base + skill.Per * level, 1);
        var text = v.ToString("0.#", CultureInfo.InvariantCulture);
        return key switch
        {
            "mp" => text,
            "regen" => Loc.Get("train_per_sec", v.ToString("0.0", CultureInfo.InvariantCulture)),
            _ => (skill.Neg ? "−" : "+") + text + skill.Unit,
        };
    }

    /// <summary>The skill and its level that the combo still waits for; null when nothing is in the way.</summary>
    public static (string Key, int Lv)? NeedOf(string key)
    {
        if (key != ComboKey || Lv(ComboKey) >= ComboRequirements.Length) return null;
        return ComboRequirements[Lv(ComboKey)] is { } need && Lv(need.Key) < need.Lv ? need : null;
    }

    /// <summary>Trains the next level and pays for it.</summary>
    /// <param name="toast">What to tell the player, if anything.</param>
    public static bool Upgrade(string key, out string? toast)
    {
        toast = null;
        var lv = Lv(key);
        if (SavedTraining is not { } data || Get(key) is not { } skill || lv >= skill.Max || NeedOf(key) != null) return false;
        var cost = CostDict(key, lv + 1);
        if (!Inventory.CanSpend(cost))
        {
            toast = Loc.Get("train_no_mats");
            return false;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.Spend(cost);
            data.Lv[key] = lv + 1;
        });
        toast = key == ComboKey ? Loc.Get("train_up_combo", skill.Name, lv + 2) : Loc.Get("train_up_lv", skill.Name, lv + 1);
        NotifyChanged();
        return true;
    }

    /// <summary>Adds what training and potions give to a list of gear options.</summary>
    public static void ExtraOpts(List<GearOption> list)
    {
        foreach (var skill in Skills)
            if (skill.Key is "atk" or "aspd" or "speed" or "crit" or "critDmg" && Lv(skill.Key) is var lv and > 0)
                list.Add(new() { Id = skill.Key, V = skill.Per * lv });
        foreach (var potion in Potions)
            if (potion.Opt != null && BuffLeft(potion.Id) > 0) list.Add(new() { Id = potion.Opt, V = PotBuff });
    }

    public static void NotifyChanged() => Changed?.Invoke();

    /// <summary>The Korean particle for a word: <paramref name="afterConsonant"/> after a closing consonant, else <paramref name="afterVowel"/>.</summary>
    public static string Josa(string? text, string afterConsonant, string afterVowel)
    {
        if (!Loc.IsKorean) return "";
        if (string.IsNullOrEmpty(text)) return afterVowel;
        return text[^1] is >= '가' and <= '힣' and var last && (last - '가') % 28 != 0 ? afterConsonant : afterVowel;
    }

    private static float GetValue(string key)
    {
        var skill = Get(key)!;
        return skill.Base + skill.Per * Lv(key);
    }

    /// <summary>Magic takes honey where the others take moss.</summary>
    private static string ReplaceForBranch(Skill skill, string material) => material == "moss" && skill.Branch == Magic ? "honey" : material;

    private static int RoundToFives(double count) => Math.Max(5, 5 * (int)Math.Floor(count / 5 + 0.5));

    private static Skill NewRow(string key, string branch, string unit, string text, string picture, int max, float per) => new()
    {
        Key = key,
        Branch = branch,
        Unit = unit,
        NameKey = "train_" + text,
        IconKey = "train_icon_" + text,
        Emoji = "icon-skill-" + picture,
        Max = max,
        Per = per,
    };
}
