/*
 * Checks that the tables for ores, regions, pictures and picks fit together, so that a newly added
 * ore can't be left incomplete. Both tests collect what they find in Problems and fail only at
 * AssertNone, so one run reports all gaps. The constructor loads the tables and atlases before
 * each test.
 */
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Tests.World;

public sealed class OreTests : FieldTest
{
    private static readonly MaterialCatalog.Def[] Ores = [.. MaterialCatalog.All.Where(static def => def.Kind == MaterialCatalog.Kind.Ore)];

    public OreTests() => LoadTablesAndAtlases();

    [Fact]
    public void EveryOreHasARegionAndSprites()
    {
        var problems = new Problems();
        var skin = CaveSkin.Create();
        foreach (var ore in Ores)
        {
            // It is enough if one region has the ore in either its outer or its deep part.
            problems.AddUnless(WorldRegions.All.Any(r => r.OreOuter == ore.Tier || r.OreDeep == ore.Tier), $"{ore.Key}: grows in no region");
            // If two ores share a tier, the lookup returns only one of them, and the other is
            // reported here.
            problems.AddUnless(MaterialCatalog.Ore(ore.Tier) == ore, $"{ore.Key}: another ore has tier {ore.Tier}");
            // The pattern demands exactly three sprites, none of them null.
            problems.AddUnless(skin.GetOreSprites(ore.Tier) is [not null, not null, not null], $"{ore.Key}: no picture in the wall, see Metal.Chain");
            // An ore without colours of its own would have those of the ore before it.
            problems.AddUnless(BagTints.GetColors(ore) != BagTints.GetColors(MaterialCatalog.Ore(ore.Tier - 1)),
                $"{ore.Key}: no colour of its own in the bag, see BagTints");
            // An ore's ingot is found by the prefix and the ore's key. If it is missing, the test
            // reports that instead of stopping with an exception.
            foreach (var def in new[] { ore, MaterialCatalog.Get(MaterialCatalog.IngotPrefix + ore.Key) })
                problems.AddUnless(AtlasManager.Instance.Find(def?.Icon ?? "") != null, $"{ore.Key}: no icon {def?.Icon}, see MaterialIcons");
        }
        problems.AssertNone();
    }

    /// <summary>Each pick must be made of ores that the picks before it can break.</summary>
    [Fact]
    public void EveryOreCanBeBroken()
    {
        var problems = new Problems();
        // The hardest ore that the picks so far can break.
        var breakableTier = 0;
        for (var tier = 1; tier <= MaxTier(Cat.Pick); tier++)
        {
            // The costs are checked before this pick raises breakableTier, because a pick can't
            // mine the ore for itself. The first pick may only need ores of need 0 and materials
            // without a tier.
            foreach (var key in Cost(Cat.Pick, tier).Keys)
            {
                // Ores and ingots have a tier, and other materials don't.
                if (MaterialCatalog.Get(key) is { Tier: > 0 } material && GetNeededPickTier(material) > breakableTier)
                    problems.Add($"{Name(Cat.Pick, tier)}: made of {key}, which no pick before it breaks");
            }
            // A pick with a lower mine_tier takes nothing away: after 3 and then 2, the value
            // stays 3.
            breakableTier = Math.Max(breakableTier, Chain(Cat.Pick, tier)!.mine_tier);
        }
        foreach (var ore in Ores) problems.AddUnless(GetNeededPickTier(ore) <= breakableTier, $"{ore.Key}: no pick breaks it");
        problems.AssertNone();

        // The need is read from a cell as the world would contain it. An ingot counts like the ore
        // of its tier.
        static int GetNeededPickTier(MaterialCatalog.Def ore) => CellData.OreCell(ore.Tier, WallType.Stone, regionNeed: 0).Need;
    }
}
