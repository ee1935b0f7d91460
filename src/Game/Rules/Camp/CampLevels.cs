using System.Collections.Immutable;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Camp;

/// <summary>The levels of the camp: what each costs, what it requires, and what it adds.</summary>
public static partial class CampLevels
{
    /// <summary>Seconds that the bonuses for leaving the camp last.</summary>
    public const float TripSec = 300;
    private const float CampExitBonusMinutes = TripSec / 60;

    public static ImmutableArray<Level> All { get; } =
    [
        NewLevel(1, "", "campfire") with { Size = 8 },
        NewLevel(2, "dirt 10, stone 10", "smith"),
        NewLevel(3, "stone 30, copper 12", "furnace1") with { Furnace = 1 },
        NewLevel(4, "stone 40, dirt 20, i_copper 4", "atk5 trainer", BeatBoss("mine", difficulty: 1)) with { Atk = 0.05f },
        NewLevel(5, "moss 50, dirt 20, i_iron 8", "hp5 wpslot potion", ReachRegion("moss")) with { Hp = 0.05f, WpSlot = 1 },
        NewLevel(6, "moss 60, honey 30, i_jade 10", "furnace2", ReachRegion("hive")) with { Furnace = 2 },
        NewLevel(7, "sand 80, stone 60, i_ruby 8", "trip_hp", BeatBoss("crystal", difficulty: 1)) with { TripHp = 0.1f },
        NewLevel(8, "ice 100, sand 60, i_frost 12", "atk5 hp5 wpslot", ReachRegion("ice")) with { Atk = 0.05f, Hp = 0.05f, WpSlot = 1 },
        NewLevel(9, "ice 120, sand 80, i_ruby 10, i_frost 10", "furnace3", BeatBoss("penguin", difficulty: 1)) with { Furnace = 3 },
        NewLevel(10, "stone 250, moss 60, i_amethyst 15", "atk5 hp5", BeatBoss("sanctuary", difficulty: 1)) with { Atk = 0.05f, Hp = 0.05f },
        NewLevel(11, "stone 300, i_amethyst 15, i_moon 15", "furnace4 trip_atk", BeatBoss("sanctuary", difficulty: 1)) with { Furnace = 4, TripAtk = 0.1f },
        NewLevel(12, "lava 250, i_moon 20, i_fire 25", "hp5 wpslot", ReachRegion("hell")) with { Hp = 0.05f, WpSlot = 1 },
        NewLevel(13, "lava 300, stone 99, i_fire 20, i_nebula 25", "atk5 hp5", BeatBoss("mine", 2), BeatBoss("crystal", 2), BeatBoss("sanctuary", 2))
            with { Atk = 0.05f, Hp = 0.05f },
    ];

    /// <summary>Localisation keys of the difficulties, the easiest first.</summary>
    public static ImmutableArray<string> Diffs { get; } = ["camplv_diff_easy", "camplv_diff_normal", "camplv_diff_hard"];

    public static IReadOnlyDictionary<string, string> RegionKeys { get; } =
        MapIdsToNameKeys("camplv_region_", ["camp", "moss", "desert", "hive", "ice", "crystal", "hell"]);

    public static IReadOnlyDictionary<string, string> BossKeys { get; } =
        MapIdsToNameKeys("bossdata_name_", ["mine", "moss", "queen", "penguin", "twins", "crystal", "sanctuary"]);

    /// <summary>Shares of his health that the hero regains in each second at a camp of level 1, and in addition for each further level.</summary>
    public const float HealedHpSharePerSecondAtLevelOne = 0.01f;
    public const float HealedHpSharePerSecondPerLevel = 0.005f;

    public static int Max => All.Length;

    /// <summary>Names of the regions and bosses in the player's language, by their id.</summary>
    public static Dictionary<string, string> RegionNames => RegionKeys.ToDictionary(x => x.Key, x => Loc.Get(x.Value));
    public static Dictionary<string, string> BossNames => BossKeys.ToDictionary(x => x.Key, x => Loc.Get(x.Value));

    /// <summary>Returns a level. Numbers outside of the range return the first or the last level.</summary>
    public static Level Get(int level) => All[Math.Clamp(level, 1, Max) - 1];

    public static int Size(int level) => Get(level).Size;

    public static float HealRate(int level) => HealedHpSharePerSecondAtLevelOne + HealedHpSharePerSecondPerLevel * Math.Max(0, level - 1);

    /// <summary>Returns the level of the furnace, 0 when the camp has none yet.</summary>
    public static int FurnaceLv(int level) => SumBonuses(level).FurnaceTier;

    public static float SmeltRate(int level) => SumBonuses(level).SmeltTimeFactor;

    /// <summary>Returns the attack and health bonuses that the hero always has, as shares.</summary>
    public static void Buff(int level, out float atk, out float hp)
    {
        var sum = SumBonuses(level);
        (atk, hp) = (sum.AttackBonus, sum.HpBonus);
    }

    /// <summary>Returns the bonuses that the hero has for a while after he leaves the camp, as shares.</summary>
    public static void Trip(int level, out float atk, out float hp)
    {
        var sum = SumBonuses(level);
        (atk, hp) = (sum.CampExitAttackBonus, sum.CampExitHpBonus);
    }

    public static bool NeedOk(Need need, CampData camp) =>
        need.Region != null ? camp.Regions.Contains(need.Region) : camp.Cleared.GetValueOrDefault(need.Boss!) >= need.Diff;

    public static string NeedText(Need need) => need.Region != null
        ? Loc.Get("camplv_need_region", GetName(RegionKeys, need.Region))
        : Loc.Get("camplv_need_boss", BossBalance.GetNameInSentence(GetName(BossKeys, need.Boss!)), DifficultyName(need.Diff));

    public static string DifficultyName(int difficulty) => Loc.Get(Diffs[Math.Clamp(difficulty, 0, Diffs.Length - 1)]);

    private static string GetName(IReadOnlyDictionary<string, string> keys, string id) => keys.TryGetValue(id, out var key) ? Loc.Get(key) : id;

    private static OrderedDictionary<string, string> MapIdsToNameKeys(string prefix, string[] ids) =>
        new(ids.Select(id => KeyValuePair.Create(id, prefix + id)));

    private static Level NewLevel(int level, string cost, string addedFeatures, params Need[] needs) => new()
    {
        Lv = level,
        Cost = MaterialAmounts.ParseCost(cost),
        AddKeys = [.. addedFeatures.Split(' ').Select(feature => "camplv_add_" + feature)],
        Needs = [.. needs],
    };

    private static Need BeatBoss(string id, int difficulty) => new() { Boss = id, Diff = difficulty };

    private static Need ReachRegion(string id) => new() { Region = id };
}
