/*
 * Holds the fixed table of materials and answers lookups by key, by ore tier and by the type of a
 * broken wall. Small factory methods turn the short table rows into Def objects when the class is
 * first used; nothing here changes them afterwards. Metals is built first, All then takes its ores
 * and ingots in between the wall materials, the token and the monster drops, and both lookup
 * tables are derived from All. Static fields are initialised from top to bottom, so this order of
 * declarations has to stay. A new row in Metals or All therefore reaches the lookups by itself.
 */
using System.Collections.Immutable;
using System.Diagnostics.CodeAnalysis;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World;
using static Lampwarren.Game.Rules.Materials.MaterialCatalog.Rarity;

namespace Lampwarren.Game.Rules.Materials;

public static partial class MaterialCatalog
{
    /// <summary>The key of an ingot is this prefix and the key of its ore.</summary>
    public const string IngotPrefix = "i_";

    /// <summary>Shown for a colour that can't be read, so that the mistake is noticed at once.</summary>
    private static readonly Color ColorOfMisspeltHex = new(1, 0, 1);

    /// <summary>Each ore with the ingot that the furnace makes of it, by tier. An ingot takes several ores, some seconds and a furnace of this level.</summary>
    private static readonly ImmutableArray<(Def Ore, Def Ingot)> Metals =
    [
        //       key         tier  colour     light      dark       icon         ores   seconds  furnace level
        NewMetal("copper",   2,    "#e07a46", "#ffc08a", "#8a3a1e", "copper",    3,     10,      1),
        NewMetal("iron",     3,    "#c3cad6", "#f4f7fb", "#5d6577", "iron",      4,     20,      1),
        NewMetal("jade",     4,    "#4fd08e", "#c6ffdc", "#1f6e4a", "jade",      5,     40,      1),
        NewMetal("ruby",     5,    "#ec3f5a", "#ffb3be", "#7a1426", "ruby",      6,     80,      2),
        NewMetal("frost",    6,    "#78dcff", "#eafcff", "#2f7ea6", "frost",     7,     120,     2),
        NewMetal("amethyst", 7,    "#b56cff", "#efdcff", "#5a2c98", "amethyst",  8,     180,     3),
        NewMetal("moon",     8,    "#9ec0ff", "#ffffff", "#4a5aa8", "moonlight", 9,     270,     3),
        NewMetal("fire",     9,    "#e34b48", "#ffc77e", "#742638", "fire",      10,    420,     4),
        NewMetal("nebula",   10,   "#8374ca", "#7eddd8", "#39376e", "nebula",    12,    600,     4),
    ];

    /// <summary>All materials in the order in which lists show them.</summary>
    public static ImmutableArray<Def> All { get; } =
    [
        NewWallMaterial("dirt",   "#b28a65"),
        NewWallMaterial("stone",  "#9b9aa9"),
        NewWallMaterial("moss",   "#8a977a"),
        NewWallMaterial("honey",  "#e8a83e"),
        NewWallMaterial("sand",   "#d9b77a"),
        NewWallMaterial("ice",    "#a9dcf0"),
        NewWallMaterial("quartz", "#8f7fc4"),
        NewWallMaterial("lava",   "#8a6a70"),

        new("b_token") { Kind = Kind.Token, Color = ParseColor("#ffd04a"), Icon = "boss-token-64" },

        .. Metals.Select(static metal => metal.Ore),
        .. Metals.Select(static metal => metal.Ingot),

        NewMonsterDrop("mob-jelly",            null,      "#b9a7ef", Normal),
        NewMonsterDrop("mob-bat-wing",         "camp",    "#7a6a8a", Normal),
        NewMonsterDrop("mob-web",              "camp",    "#eeeef4", Normal),
        NewMonsterDrop("mob-spore",            "moss",    "#c85a5a", Normal),
        NewMonsterDrop("mob-toad-slime",       "moss",    "#8fd06a", Normal),
        NewMonsterDrop("mob-petal",            "moss",    "#f4a6c0", Normal),
        NewMonsterDrop("mob-sting",            "hive",    "#f0d040", Normal),
        NewMonsterDrop("mob-wax",              "hive",    "#f2c45a", Normal),
        NewMonsterDrop("mob-scorp-sting",      "desert",  "#c0582e", Normal),
        NewMonsterDrop("mob-bone",             "desert",  "#f0e6cc", Normal),
        NewMonsterDrop("mob-frost-fur",        "ice",     "#e8f4ff", Normal),
        NewMonsterDrop("mob-crab-claw",        "ice",     "#e0604a", Normal),
        NewMonsterDrop("mob-wing-dust",        "crystal", "#c8a8f0", Normal),
        NewMonsterDrop("mob-golem-shard",      "crystal", "#9090a8", Normal),
        NewMonsterDrop("mob-ash",              "hell",    "#6a6070", Normal),
        NewMonsterDrop("mob-salamander-scale", "hell",    "#e0502a", Normal),
        NewMonsterDrop("mob-ghost-cloth",      "hell",    "#e8ecf4", Normal),
        NewMonsterDrop("rare-shell",           "camp",    "#4f8a74", Rare),
        NewMonsterDrop("rare-glow-mushroom",   "moss",    "#5ee0d0", Rare),
        NewMonsterDrop("rare-gold-honey",      "hive",    "#ffb21a", Rare),
        NewMonsterDrop("rare-desert-eye",      "desert",  "#e0902a", Rare),
        NewMonsterDrop("rare-eternal-ice",     "ice",     "#8fdcff", Rare),
        NewMonsterDrop("rare-glow-core",       "crystal", "#d090ff", Rare),
        NewMonsterDrop("rare-hellfire-heart",  "hell",    "#ff3a2a", Rare),
        NewMonsterDrop("boss-slime-crown",     "camp",    "#ffd04a", Boss),
        NewMonsterDrop("boss-gold-carrot",     "camp",    "#ffa83a", Boss),
        NewMonsterDrop("boss-old-seed",        "moss",    "#8a9a4a", Boss),
        NewMonsterDrop("boss-royal-jelly",     "hive",    "#fff0c0", Boss),
        NewMonsterDrop("boss-amber-thorn",     "desert",  "#ff9a2a", Boss),
        NewMonsterDrop("boss-ice-crown",       "ice",     "#9ad8ff", Boss),
        NewMonsterDrop("boss-crystal-horn",    "crystal", "#c8b0ff", Boss),
        NewMonsterDrop("boss-twin-ember",      "hell",    "#ff5a6a", Boss),
    ];

    /// <summary>
    /// Must stay below All, which it reads while the class is being initialised. Two materials with
    /// the same key make ToDictionary throw, and the whole catalog then fails on first use. Ore and
    /// ingot of one metal don't collide because of the prefix: "copper" and "i_copper".
    /// </summary>
    private static readonly Dictionary<string, Def> ByKey = All.ToDictionary(def => def.Key);

    /// <summary>The ore of each tier. Tiers without an ore contain null.</summary>
    private static readonly Def?[] OresByTier = [.. Enumerable.Range(0, All.Max(static def => def.Tier) + 1)
        .Select(static tier => All.FirstOrDefault(def => def.Kind == Kind.Ore && def.Tier == tier))];

    /// <summary>The highest tier of an ore. Tables with one entry for each tier need it for their size.</summary>
    public static int HighestOreTier => OresByTier.Length - 1;

    /// <summary>
    /// Returns null for a null or unknown key. Null is checked first because a dictionary lookup
    /// throws on it. Keys are compared exactly, so "Copper" doesn't find "copper".
    /// </summary>
    public static Def? Get(string? key) => key == null ? null : ByKey.GetValueOrDefault(key);

    /// <summary>
    /// The attribute tells the compiler that the key isn't null after a result of true, so callers
    /// need no check of their own.
    /// </summary>
    public static bool Has([NotNullWhen(true)] string? key) => Get(key) != null;

    /// <summary>
    /// Accepts any number. The cast to uint turns a negative tier into a huge one, so a single
    /// comparison rejects both ends: -1 becomes 4294967295 and gives null, as does 11, because the
    /// array ends at tier 10. Tiers 0 and 1 lie inside the array but have no ore, so they give null
    /// too.
    /// </summary>
    public static Def? Ore(int tier) => (uint)tier < (uint)OresByTier.Length ? OresByTier[tier] : null;

    /// <summary>Returns the key of the material that a broken wall yields, null for none.</summary>
    public static string? FromWall(WallType type) => type switch
    {
        WallType.Dirt => "dirt",
        WallType.Stone => "stone",
        WallType.Moss => "moss",
        WallType.Honey => "honey",
        WallType.Sand => "sand",
        WallType.Ice => "ice",
        WallType.Lava => "lava",
        WallType.Quartz => "quartz",
        _ => null,
    };

    /// <summary>
    /// Leaves Icon null, which marks the material as one drawn without a sprite, and Tier at 0.
    /// </summary>
    private static Def NewWallMaterial(string key, string color) => new(key) { Kind = Kind.Wall, Color = ParseColor(color) };

    /// <summary>
    /// Builds both halves of a metal from one row, so that they share tier, colour and icon word.
    /// The icon word can differ from the key: "moon" with "moonlight" at tier 8 gives the keys
    /// "moon" and "i_moon" and the sprites "wall-ore-tier-8-moonlight-64" and
    /// "ingot-8-moonlight-64". Glow begins at tier 6, so ruby at tier 5 has none. Smelting numbers
    /// go to the ingot alone, shades and glow to the ore alone.
    /// </summary>
    private static (Def Ore, Def Ingot) NewMetal(string key, int tier, string color, string light, string dark, string icon,
        int oresPerIngot, float seconds, int furnaceLv) => (
        new(key)
        {
            Kind = Kind.Ore,
            Tier = tier,
            Color = ParseColor(color),
            Light = ParseColor(light),
            Dark = ParseColor(dark),
            Glow = tier > 5,
            Icon = $"wall-ore-tier-{tier}-{icon}-64",
        },
        new(IngotPrefix + key)
        {
            Kind = Kind.Ingot,
            Tier = tier,
            Color = ParseColor(color),
            Icon = $"ingot-{tier}-{icon}-64",
            Ratio = oresPerIngot,
            Seconds = seconds,
            FurnaceLv = furnaceLv,
        });

    /// <summary>
    /// The key doubles as the sprite name, and Def derives the text key from it: "mob-web" leads to
    /// "mat_mob_web". Renaming a drop thus also changes which sprite and text it needs, besides the
    /// recipes that name it.
    /// </summary>
    private static Def NewMonsterDrop(string key, string? region, string color, Rarity rarity) =>
        new(key) { Kind = Kind.Mob, Region = region, Color = ParseColor(color), Rarity = rarity, Icon = key };

    /// <summary>
    /// Runs while Metals and All are being built, so the fallback colour has to be declared above
    /// them. Further down, it would still have its default value when a misspelt colour needs it.
    /// </summary>
    private static Color ParseColor(string hex) => Color.Parse(hex, ColorOfMisspeltHex);
}
