using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Training;

/// <summary>The skills that the trainer teaches for materials, and the potions that the potion seller sells for gems.</summary>
public static partial class TrainBalance
{
    /// <summary>Camp levels at which the trainer and the potion seller arrive.</summary>
    public const int TrainerLv = 4, PotionLv = 5;

    private const string ComboKey = "combo", MagicBranch = "magic";

    /// <summary>
    /// A skill's first level costs 15 units of its main material. From there to the last level, the cost grows 49 times by 8 %, however
    /// many levels the skill has. So the last level costs the same in all skills except the sword combo.
    /// </summary>
    private const double CostFactorPerGrowthStep = 1.08;
    private const int GrowthStepsToLastLevel = 49, FirstLevelCost = 15;

    public static ImmutableArray<Skill> Skills { get; } =
    [
        //       key        branch   unit    text        sprite          max per
        NewSkill("combo",   "sword", "",     "combo",    "combo",        3,  0),
        NewSkill("atk",     "sword", "%",    "atk",      "power",        50, 1),
        NewSkill("aspd",    "sword", "%",    "aspd",     "attack-speed", 30, 1),
        NewSkill("speed",   "body",  "%",    "speed",    "move-speed",   20, 1),
        NewSkill("crit",    "body",  "%",    "crit",     "crit-chance",  30, 0.5f),
        NewSkill("critDmg", "body",  "%",    "crit_dmg", "crit-damage",  40, 2.5f),
        NewSkill("mp",      MagicBranch,   "",     "mp",       "mana-max",     20, 5) with { Base = 100 },
        NewSkill("regen",   MagicBranch,   "%/초", "regen",    "mana-regen",   20, 0.1f) with { Base = 1 },
        NewSkill("thrift",  MagicBranch,   "%",    "thrift",   "mana-thrift",  15, 2) with { Neg = true },
    ];

    public static ImmutableArray<string> Branches { get; } = ["sword", "body", MagicBranch];
    public static ImmutableArray<string> BranchKeys { get; } = ["train_branch_sword", "train_branch_body", "train_branch_magic"];

    /// <summary>The order in which the materials of a cost are listed.</summary>
    public static ImmutableArray<string> MatOrder { get; } = ["dirt", "stone", "moss", "honey", "sand", "ice", "quartz", "lava"];

    /// <summary>The materials that training costs, from the first level to the last.</summary>
    public static ImmutableArray<Band> Bands { get; } =
    [
        new(0,    "stone",  [("dirt", 1)]),
        new(0.3f, "moss",   [("dirt", 0.5f), ("stone", 1f / 3)]),
        new(0.5f, "sand",   [("dirt", 0.25f), ("moss", 0.25f), ("stone", 0.25f)]),
        new(0.7f, "ice",    [("dirt", 0.25f), ("sand", 0.25f), ("moss", 0.25f)]),
        new(0.8f, "quartz", [("dirt", 0.25f), ("ice", 0.25f), ("sand", 0.25f)]),
        new(0.9f, "lava",   [("dirt", 0.25f), ("quartz", 0.25f), ("ice", 0.25f)]),
    ];

    /// <summary>Costs of the levels of the sword combo. The first level is at index 0.</summary>
    public static ImmutableArray<ImmutableArray<(string Mat, int Count)>> ComboCosts { get; } =
    [
        MaterialAmounts.Parse("dirt 120, stone 60"),
        MaterialAmounts.Parse("stone 400, moss 300, honey 150"),
        MaterialAmounts.Parse("stone 800, sand 600, ice 400"),
    ];

    /// <summary>What the next level of the sword combo requires: a skill and its level. The index is the combo's current level.</summary>
    public static ImmutableArray<(string Key, int Lv)?> ComboRequirements { get; } = [null, ("atk", 10), ("atk", 25)];

    /// <summary>Called when a skill was trained, or when a potion was bought, drunk or put into another slot.</summary>
    public static event Action? Changed;

    public static string[] BranchNames => [.. BranchKeys.Select(Loc.Get)];

    /// <summary>Number of hits in the hero's sword combo, from 1 to 4.</summary>
    public static int Combo => Lv(ComboKey) + 1;

    public static int ManaMax => (int)MathF.Round(GetSkillValue("mp"));

    /// <summary>Share of the hero's mana that is restored in each second.</summary>
    public static float ManaRegen => GetSkillValue("regen") / 100;

    /// <summary>Share of the mana cost that the hero saves with each spell.</summary>
    public static float ManaThrift => GetSkillValue("thrift") / 100;

    private static TrainData? SavedTraining => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Train : null;

    public static Skill? Get(string? key)
    {
        foreach (var skill in Skills)
            if (skill.Key == key) return skill;
        return null;
    }

    public static int Lv(string key) => SavedTraining?.Lv.GetValueOrDefault(key) ?? 0;

    public static List<(string Mat, int Count)> GetCost(string key, int level)
    {
        if (key == ComboKey) return [.. ComboCosts[Math.Clamp(level, 1, ComboCosts.Length) - 1]];
        if (Get(key) is not { } skill) return [];
        // 0 for the skill's first level, 1 for its last one.
        var progressToLastLevel = skill.Max < 2 ? 0 : (level - 1) / (double)(skill.Max - 1);
        var mainCount = FirstLevelCost * Math.Pow(CostFactorPerGrowthStep, GrowthStepsToLastLevel * progressToLastLevel);
        var materials = FindCostMaterials(progressToLastLevel);
        var counts = new Dictionary<string, int> { [GetMaterialForBranch(skill, materials.Main)] = RoundToFives(mainCount) };
        foreach (var (sideMaterial, shareOfMain) in materials.Side)
            counts[GetMaterialForBranch(skill, sideMaterial)] = RoundToFives(mainCount * shareOfMain);
        return [.. from mat in MatOrder where counts.ContainsKey(mat) select (mat, counts[mat])];
    }

    /// <summary>Returns the last band that begins at or before this progress, from 0 (a skill's first level) to 1 (its last one).</summary>
    private static Band FindCostMaterials(double progressToLastLevel)
    {
        const double RoundingTolerance = 1e-9;
        var found = Bands[0];
        foreach (var band in Bands)
            if (band.At <= progressToLastLevel + RoundingTolerance) found = band;
        return found;
    }

    public static Dictionary<string, int> CostDict(string key, int level) => GetCost(key, level).ToDictionary(x => x.Mat, x => x.Count);

    /// <summary>Returns the value of a skill at a level as the player reads it.</summary>
    public static string EffText(string key, int level)
    {
        if (key == ComboKey) return Loc.Get("train_combo_stage", level + 1);
        if (Get(key) is not { } skill) return "";
        var value = MathF.Round(skill.Base + skill.Per * level, 1);
        var text = value.ToString("0.#", CultureInfo.InvariantCulture);
        return key switch
        {
            // The amount of mana is a total, not a bonus, so it has no sign.
            "mp" => text,
            "regen" => Loc.Get("train_per_sec", value.ToString("0.0", CultureInfo.InvariantCulture)),
            _ => (skill.Neg ? "−" : "+") + text + skill.Unit,
        };
    }

    /// <summary>Returns the skill and its level that the sword combo still requires. Null when nothing is missing, and for all other skills.</summary>
    public static (string Key, int Lv)? GetMissingRequirement(string key)
    {
        if (key != ComboKey || Lv(ComboKey) >= ComboRequirements.Length) return null;
        return ComboRequirements[Lv(ComboKey)] is { } need && Lv(need.Key) < need.Lv ? need : null;
    }

    /// <summary>Pays for the next level of a skill and trains it. Returns false when that isn't possible.</summary>
    public static bool Upgrade(string key, out string? toast)
    {
        toast = null;
        var lv = Lv(key);
        if (SavedTraining is not { } data || Get(key) is not { } skill || lv >= skill.Max || GetMissingRequirement(key) != null) return false;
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
        // The combo's level is one less than its number of hits, which the message names.
        toast = key == ComboKey ? Loc.Get("train_up_combo", skill.Name, lv + 2) : Loc.Get("train_up_lv", skill.Name, lv + 1);
        NotifyChanged();
        return true;
    }

    /// <summary>Adds the bonuses of trained skills and working potions to a list of gear options.</summary>
    public static void ExtraOpts(List<GearOption> list)
    {
        foreach (var skill in Skills)
            if (skill.Key is "atk" or "aspd" or "speed" or "crit" or "critDmg" && Lv(skill.Key) is var lv and > 0)
                list.Add(new() { Id = skill.Key, V = skill.Per * lv });
        foreach (var potion in Potions)
            if (potion.Opt != null && BuffLeft(potion.Id) > 0) list.Add(new() { Id = potion.Opt, V = PotBuff });
    }

    public static void NotifyChanged() => Changed?.Invoke();

    /// <summary>Returns the Korean particle that follows a word, or nothing in other languages.</summary>
    public static string Josa(string? text, string afterConsonant, string afterVowel)
    {
        if (!Loc.IsKorean) return "";
        if (string.IsNullOrEmpty(text)) return afterVowel;
        // Unicode has Hangul syllables in groups of 28. Only the first syllable of each group ends with a vowel.
        var last = text[^1];
        var endsWithConsonant = last is >= '가' and <= '힣' && (last - '가') % 28 != 0;
        return endsWithConsonant ? afterConsonant : afterVowel;
    }

    private static float GetSkillValue(string key)
    {
        var skill = Get(key)!;
        return skill.Base + skill.Per * Lv(key);
    }

    /// <summary>Returns the material that a skill really costs: magic skills cost honey where all others cost moss.</summary>
    private static string GetMaterialForBranch(Skill skill, string material) => material == "moss" && skill.Branch == MagicBranch ? "honey" : material;

    /// <summary>Rounds to a multiple of 5, at least 5.</summary>
    private static int RoundToFives(double count) => Math.Max(5, 5 * (int)Math.Floor(count / 5 + 0.5));

    private static Skill NewSkill(string key, string branch, string unit, string textKey, string sprite, int max, float per) => new()
    {
        Key = key,
        Branch = branch,
        Unit = unit,
        NameKey = "train_" + textKey,
        IconKey = "train_icon_" + textKey,
        Emoji = "icon-skill-" + sprite,
        Max = max,
        Per = per,
    };
}
