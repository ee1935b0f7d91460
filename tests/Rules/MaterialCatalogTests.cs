/*
 * Checks that the material catalogue agrees with the texts, sprites, regions, ore tiers and wall
 * types of the game. The first test compares catalogue and texts in both directions. The other two
 * check lookups, including those that must find nothing.
 */
using Lampwarren.Content.Screens;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class MaterialCatalogTests : GameTest
{
    [Fact]
    public void EveryMaterialHasAColourASpriteANameAndARegion()
    {
        GameTables.Load();
        // Problems are gathered and asserted at the end, so one run names all faulty materials.
        var problems = new Problems();
        var painted = MaterialIcons.CreateSprites().Select(static icon => icon.Name).ToHashSet();
        foreach (var def in MaterialCatalog.All)
        {
            // A colour that can't be read becomes magenta.
            problems.AddUnless(def.Color != new Color(1, 0, 1) && def.Color.A == 1, def.Key + ": no colour");
            // Icon and Region may be null, but a name that is set must exist.
            problems.AddUnless(def.Icon == null || painted.Contains(def.Icon), $"{def.Key}: no sprite {def.Icon}, see MaterialIcons");
            problems.AddUnless(Loc.Has(def.NameKey), def.Key + ": no name");
            problems.AddUnless(def.Region == null || WorldRegions.All.Any(r => r.Key == def.Region), def.Key + ": no such region");
        }
        // This is the other direction: it finds texts that no material uses.
        foreach (var key in TableManager.Instance.GetTable<Local>()!.RowsByKey.Keys.Where(static key => key.StartsWith("mat_")))
            problems.AddUnless(MaterialCatalog.All.Any(def => def.NameKey == key), key + ": no such material in MaterialCatalog");
        problems.AssertNone();
    }

    [Fact]
    public void OresAreFoundByTheirTier()
    {
        // Moonlight is the ore of tier 8. The first ore has tier 2.
        Assert.Equal("wall-ore-tier-8-moonlight-64", MaterialCatalog.Ore(8)?.Icon);
        Assert.Equal((null, null), (MaterialCatalog.Ore(1), MaterialCatalog.Ore(MaterialCatalog.HighestOreTier + 1)));
    }

    [Fact]
    public void EveryBreakableWallYieldsAMaterial()
    {
        foreach (var type in Enum.GetValues<WallType>())
        {
            var key = MaterialCatalog.FromWall(type);
            var isEmptyOrUnbreakable = type is WallType.None or WallType.Rock;
            // Planks belong to houses and yield nothing.
            var yieldsMaterial = !isEmptyOrUnbreakable && type != WallType.Plank;
            // A missing material gives null, which doesn't equal Wall. So None, Rock and Plank
            // must yield no wall material, and a wall type added later fails here until it yields
            // one.
            Assert.Equal(yieldsMaterial, MaterialCatalog.Get(key)?.Kind == MaterialCatalog.Kind.Wall);
        }
    }
}
