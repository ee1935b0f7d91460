using System.Collections.Immutable;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>What the lantern workbench makes and trades.</summary>
public static class LanternRecipes
{
    /// <summary>Of each of its two materials an exchange takes as many, for one rare material.</summary>
    public const int ExchangeEach = 10;

    /// <summary>The lantern <paramref name="Key"/> and its materials, in the order in which they are shown.</summary>
    public sealed record Recipe(string Key, ImmutableArray<(string Mat, int Count)> Cost);

    public static ImmutableArray<Recipe> Lanterns { get; } =
    [
        R("miner",       "i_copper 3, mob-bat-wing 10, mob-web 10, mob-jelly 10, copper 10"),
        R("pumpkin",     "dirt 160, stone 30, mob-web 14, mob-bat-wing 8, mob-jelly 4, boss-gold-carrot 1"),
        R("mushroom",    "dirt 60, stone 30, mob-web 6, mob-spore 10, mob-toad-slime 10, mob-jelly 5, rare-glow-mushroom 2"),
        R("moss",        "dirt 60, stone 30, mob-web 6, mob-spore 10, mob-toad-slime 10, mob-jelly 5, boss-old-seed 1, moss 150"),
        R("acorn",       "dirt 60, stone 30, mob-web 6, mob-spore 10, mob-toad-slime 10, mob-jelly 5, rare-shell 2"),
        R("honey",       "i_ruby 6, mob-wax 22, mob-sting 12, mob-jelly 6, rare-gold-honey 2, honey 150"),
        R("rose",        "mob-sting 12, mob-wax 12, mob-jelly 6, mob-petal 12, boss-royal-jelly 1"),
        R("pearl-shell", "mob-scorp-sting 14, mob-bone 14, mob-jelly 7, mob-crab-claw 10, rare-desert-eye 3"),
        R("waterdrop",   "i_iron 5, mob-web 10, mob-scorp-sting 14, mob-bone 14, mob-jelly 27, boss-amber-thorn 1"),
        R("snowflake",   "i_iron 5, mob-web 10, mob-frost-fur 28, mob-crab-claw 16, mob-jelly 8, ice 200"),
        R("frost",       "i_iron 5, mob-web 10, mob-frost-fur 16, mob-crab-claw 16, mob-jelly 8, frost 15, rare-eternal-ice 4"),
        R("moon",        "i_ruby 6, mob-wax 10, mob-wing-dust 18, mob-golem-shard 18, mob-jelly 9, moon 15, amethyst 10"),
        R("star-candy",  "i_ruby 6, mob-wax 10, mob-wing-dust 18, mob-golem-shard 18, mob-jelly 9, boss-crystal-horn 2, rare-gold-honey 3"),
        R("lava",        "i_copper 3, mob-bat-wing 6, mob-ash 20, mob-salamander-scale 20, mob-jelly 10, rare-hellfire-heart 5, lava 250"),
        R("ghost",       "i_iron 5, mob-web 10, mob-ash 20, mob-salamander-scale 20, mob-jelly 10, mob-ghost-cloth 12, boss-twin-ember 2"),
    ];

    public static ImmutableArray<(string Region, string A, string B, string Rare)> Exchanges { get; } =
    [
        ("camp",    "mob-bat-wing",    "mob-web",              "rare-shell"),
        ("moss",    "mob-spore",       "mob-toad-slime",       "rare-glow-mushroom"),
        ("hive",    "mob-sting",       "mob-wax",              "rare-gold-honey"),
        ("desert",  "mob-scorp-sting", "mob-bone",             "rare-desert-eye"),
        ("ice",     "mob-frost-fur",   "mob-crab-claw",        "rare-eternal-ice"),
        ("crystal", "mob-wing-dust",   "mob-golem-shard",      "rare-glow-core"),
        ("hell",    "mob-ash",         "mob-salamander-scale", "rare-hellfire-heart"),
    ];

    /// <summary>The recipe of a lantern; the first lantern has none.</summary>
    public static Recipe? Lantern(string? id) => Lanterns.FirstOrDefault(r => r.Key == id);

    /// <summary>Materials of several lanterns of a kind.</summary>
    public static Dictionary<string, int> CostOf(Recipe? recipe, int q)
    {
        var cost = new Dictionary<string, int>();
        foreach (var (mat, count) in recipe?.Cost ?? []) cost[mat] = cost.GetValueOrDefault(mat) + count * q;
        return cost;
    }

    /// <summary>Every lantern that takes a material, and how much of it.</summary>
    public static List<(string Id, string Name, int Count)> UsesOf(string material) =>
    [
        .. from recipe in Lanterns
           from part in recipe.Cost
           where part.Mat == material
           select (recipe.Key, LanternBalance.Of(recipe.Key)?.Name ?? recipe.Key, part.Count),
    ];

    private static Recipe R(string key, string cost) => new(key, Amounts.Read(cost));
}
