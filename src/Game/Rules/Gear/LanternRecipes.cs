using System.Collections.Immutable;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>What the lantern workbench can make, and which materials it exchanges.</summary>
public static class LanternRecipes
{
    /// <summary>For one rare material, the player gives this many units of each of two other materials.</summary>
    public const int ExchangeEach = 10;

    /// <summary>The recipe of a lantern. The materials are in the order in which they are shown.</summary>
    /// <param name="Key">Id of the lantern.</param>
    public sealed record Recipe(string Key, ImmutableArray<(string Mat, int Count)> Cost);

    public static ImmutableArray<Recipe> Lanterns { get; } =
    [
        ParseRecipe("miner",       "i_copper 3, mob-bat-wing 10, mob-web 10, mob-jelly 10, copper 10"),
        ParseRecipe("pumpkin",     "dirt 160, stone 30, mob-web 14, mob-bat-wing 8, mob-jelly 4, boss-gold-carrot 1"),
        ParseRecipe("mushroom",    "dirt 60, stone 30, mob-web 6, mob-spore 10, mob-toad-slime 10, mob-jelly 5, rare-glow-mushroom 2"),
        ParseRecipe("moss",        "dirt 60, stone 30, mob-web 6, mob-spore 10, mob-toad-slime 10, mob-jelly 5, boss-old-seed 1, moss 150"),
        ParseRecipe("acorn",       "dirt 60, stone 30, mob-web 6, mob-spore 10, mob-toad-slime 10, mob-jelly 5, rare-shell 2"),
        ParseRecipe("honey",       "i_ruby 6, mob-wax 22, mob-sting 12, mob-jelly 6, rare-gold-honey 2, honey 150"),
        ParseRecipe("rose",        "mob-sting 12, mob-wax 12, mob-jelly 6, mob-petal 12, boss-royal-jelly 1"),
        ParseRecipe("pearl-shell", "mob-scorp-sting 14, mob-bone 14, mob-jelly 7, mob-crab-claw 10, rare-desert-eye 3"),
        ParseRecipe("waterdrop",   "i_iron 5, mob-web 10, mob-scorp-sting 14, mob-bone 14, mob-jelly 27, boss-amber-thorn 1"),
        ParseRecipe("snowflake",   "i_iron 5, mob-web 10, mob-frost-fur 28, mob-crab-claw 16, mob-jelly 8, ice 200"),
        ParseRecipe("frost",       "i_iron 5, mob-web 10, mob-frost-fur 16, mob-crab-claw 16, mob-jelly 8, frost 15, rare-eternal-ice 4"),
        ParseRecipe("moon",        "i_ruby 6, mob-wax 10, mob-wing-dust 18, mob-golem-shard 18, mob-jelly 9, moon 15, amethyst 10"),
        ParseRecipe("star-candy",  "i_ruby 6, mob-wax 10, mob-wing-dust 18, mob-golem-shard 18, mob-jelly 9, boss-crystal-horn 2, rare-gold-honey 3"),
        ParseRecipe("lava",        "i_copper 3, mob-bat-wing 6, mob-ash 20, mob-salamander-scale 20, mob-jelly 10, rare-hellfire-heart 5, lava 250"),
        ParseRecipe("ghost",       "i_iron 5, mob-web 10, mob-ash 20, mob-salamander-scale 20, mob-jelly 10, mob-ghost-cloth 12, boss-twin-ember 2"),
    ];

    /// <summary>For each region, the two materials that the player gives and the rare one that they get.</summary>
    public static ImmutableArray<(string Region, string First, string Second, string Rare)> Exchanges { get; } =
    [
        ("camp",    "mob-bat-wing",    "mob-web",              "rare-shell"),
        ("moss",    "mob-spore",       "mob-toad-slime",       "rare-glow-mushroom"),
        ("hive",    "mob-sting",       "mob-wax",              "rare-gold-honey"),
        ("desert",  "mob-scorp-sting", "mob-bone",             "rare-desert-eye"),
        ("ice",     "mob-frost-fur",   "mob-crab-claw",        "rare-eternal-ice"),
        ("crystal", "mob-wing-dust",   "mob-golem-shard",      "rare-glow-core"),
        ("hell",    "mob-ash",         "mob-salamander-scale", "rare-hellfire-heart"),
    ];

    /// <summary>Returns the recipe of a lantern, null for the lantern that every hero starts with.</summary>
    public static Recipe? Lantern(string? id) => Lanterns.FirstOrDefault(r => r.Key == id);

    public static Dictionary<string, int> CostOf(Recipe? recipe, int quantity)
    {
        var cost = new Dictionary<string, int>();
        foreach (var (mat, count) in recipe?.Cost ?? []) cost[mat] = cost.GetValueOrDefault(mat) + count * quantity;
        return cost;
    }

    public static List<(string Id, string Name, int Count)> GetLanternsUsing(string material) =>
    [
        .. from recipe in Lanterns
           from part in recipe.Cost
           where part.Mat == material
           select (recipe.Key, LanternBalance.Of(recipe.Key)?.Name ?? recipe.Key, part.Count),
    ];

    private static Recipe ParseRecipe(string key, string cost) => new(key, MaterialAmounts.Parse(cost));
}
