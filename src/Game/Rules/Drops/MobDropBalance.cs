using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>Which materials monsters, elites and bosses drop, and how often. Chances are shares: 0.1 is 10 %.</summary>
public static class MobDropBalance
{
    /// <summary>Usual chances that a monster drops the material of its kind, and that a slime drops jelly.</summary>
    public const float Mob = 0.1f, Slime = 0.1f;

    /// <summary>Chances that an elite drops the region's rare material, and the material of its kind.</summary>
    public const float Elite = 0.15f, EliteMob = 0.4f;

    /// <summary>Units of ore that each elite drops in addition.</summary>
    public const int EliteOre = 5;
    /// <summary>Smallest and largest number of units of wall material that each elite drops in addition.</summary>
    public const int EliteWallMin = 10, EliteWallMax = 20;
    /// <summary>Chance that an elite also drops a feather.</summary>
    public const float EliteFeather = 0.05f;

    /// <summary>Chances that a boss drops its own material, on normal and on hard.</summary>
    public const float BossNormal = 0.2f;
    public const float BossHard = 0.3f;

    /// <summary>The material that all slimes drop.</summary>
    public const string Jelly = "mob-jelly";

    private const int HardDifficulty = 2;

    /// <summary>The material that each kind of monster drops.</summary>
    public static IReadOnlyDictionary<string, string> ByMob { get; } = MapKindsToMaterials(
        ("mob-bat-wing",         "Bat Mole"),
        ("mob-web",              "Spider Worm Bug"),
        ("mob-spore",            "Mush"),
        ("mob-toad-slime",       "Toad Snake"),
        ("mob-petal",            "Flower"),
        ("mob-sting",            "Bee Hbee Wasp"),
        ("mob-wax",              "Grub"),
        ("mob-scorp-sting",      "Scorp Lizard"),
        ("mob-bone",             "Skel Cactus Whirl"),
        ("mob-frost-fur",        "Rabbit Peng IceBat"),
        ("mob-crab-claw",        "Crab Tortoise Iwisp"),
        ("mob-wing-dust",        "Butterfly Eye Cbug"),
        ("mob-golem-shard",      "Golem Crayfish"),
        ("mob-ash",              "Ash Volcano Imp"),
        ("mob-salamander-scale", "Salamander"),
        ("mob-ghost-cloth",      "Ghost"));

    /// <summary>The rare material that elites drop in each region.</summary>
    public static IReadOnlyDictionary<string, string> RareByRegion { get; } = new Dictionary<string, string>
    {
        ["camp"] = "rare-shell",
        ["moss"] = "rare-glow-mushroom",
        ["hive"] = "rare-gold-honey",
        ["desert"] = "rare-desert-eye",
        ["ice"] = "rare-eternal-ice",
        ["crystal"] = "rare-glow-core",
        ["hell"] = "rare-hellfire-heart",
    };

    public static IReadOnlyDictionary<string, string> ByBoss { get; } = new Dictionary<string, string>
    {
        ["slime"] = "boss-slime-crown",
        ["mine"] = "boss-gold-carrot",
        ["moss"] = "boss-old-seed",
        ["queen"] = "boss-royal-jelly",
        ["crystal"] = "boss-amber-thorn",
        ["penguin"] = "boss-ice-crown",
        ["sanctuary"] = "boss-crystal-horn",
        ["twins"] = "boss-twin-ember",
    };

    /// <summary>Drop chances of the regions that have their own instead of <see cref="Mob"/> and <see cref="Slime"/>.</summary>
    public static IReadOnlyDictionary<string, (float Mob, float Slime)> ChancesByRegion { get; } =
        new Dictionary<string, (float, float)> { ["camp"] = (0.15f, 0.1f) };

    public static float MobRate(string? region) => GetDropChances(region).Mob;

    public static float SlimeRate(string? region) => GetDropChances(region).Slime;

    /// <summary>Returns the kind of a monster from the name of its scene object: "Monster_Bat_Elite(Copy)" is a "Bat".</summary>
    public static string? MobName(string? objectName)
    {
        if (string.IsNullOrEmpty(objectName)) return null;
        var name = objectName.Replace("(Copy)", "", StringComparison.Ordinal).Trim();
        if (name.StartsWith("Monster_", StringComparison.Ordinal)) name = name["Monster_".Length..];
        return name.EndsWith("_Elite", StringComparison.Ordinal) ? name[..^"_Elite".Length] : name;
    }

    /// <summary>Rolls the materials that one beaten monster drops. An elite's rare material comes first.</summary>
    /// <param name="objectName">Name of the monster's scene object.</param>
    public static List<string> Roll(string? objectName, bool isElite, string? region)
    {
        var drops = new List<string>();
        if (isElite && region != null && RareByRegion.TryGetValue(region, out var rareMaterial)) AddWithChance(drops, rareMaterial, Elite);
        if (MobName(objectName) is not { } kind) return drops;
        if (kind.StartsWith("Slime", StringComparison.Ordinal)) AddWithChance(drops, Jelly, SlimeRate(region));
        else if (ByMob.TryGetValue(kind, out var materialOfKind)) AddWithChance(drops, materialOfKind, isElite ? EliteMob : MobRate(region));
        return drops;
    }

    /// <summary>Rolls the material that a beaten boss drops, null for none.</summary>
    public static string? RollBoss(string? bossId, int difficulty) =>
        bossId != null && ByBoss.TryGetValue(bossId, out var mat) && RollChance(difficulty == HardDifficulty ? BossHard : BossNormal) ? mat : null;

    private static (float Mob, float Slime) GetDropChances(string? region) =>
        region != null && ChancesByRegion.TryGetValue(region, out var rates) ? rates : (Mob, Slime);

    private static void AddWithChance(List<string> drops, string material, float chance)
    {
        if (RollChance(chance)) drops.Add(material);
    }

    private static bool RollChance(float chance) => Rand.Gameplay.NextFraction < chance;

    private static Dictionary<string, string> MapKindsToMaterials(params (string Mat, string Kinds)[] rows) =>
        rows.SelectMany(row => row.Kinds.Split(' ').Select(kind => (kind, row.Mat))).ToDictionary(x => x.kind, x => x.Mat);
}
