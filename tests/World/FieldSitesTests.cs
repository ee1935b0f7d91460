using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class FieldSitesTests
{
    [Fact]
    public void ObjectsOfSitesLieOnOpenGroundOutsideShrinesAndLairs()
    {
        var kinds = new HashSet<(FieldSites.Kind, bool)>();
        // A den is a type of site. With the last two seeds, dens would reach into an altar room if the generator didn't prevent it.
        foreach (var seed in new[] { 1, 23757, 87109 })
        {
            var world = WorldGeneratorTests.CreateGenerator(seed);
            foreach (var site in GetAllSites(world))
            {
                kinds.Add((site.Type, site.Big));
                Assert.NotEqual(RegionId.Hive, site.Region); // the hive is small and belongs to its boss
                foreach (var thing in site.Objs)
                {
                    Assert.Same(site, world.Sites.SiteOf(thing.X, thing.Y));
                    Assert.Equal(thing.Ch, site.At(thing.X, thing.Y));
                    Assert.False(world.BaseCell(thing.X, thing.Y).IsSolid);
                    Assert.False(FieldShrineMaps.InShrine(thing.X, thing.Y) || FieldLairs.NearLair(thing.X, thing.Y));
                }
            }
        }
        // There are three types of sites, and one of them also exists in a large form.
        Assert.Equal(4, kinds.Count);
    }

    [Fact]
    public void TheSameSeedLeadsToTheSameObjectIds()
    {
        var ids = GetObjectIds();
        // The second call uses a new generator with the same seed.
        Assert.Equal(ids, GetObjectIds());
        Assert.Equal(ids.Count, ids.Distinct().Count());
        // An id consists of the site's position and the index of the object in it.
        Assert.Matches("^site[0-9]+_[0-9]+:0$", ids[0]);

        static List<string> GetObjectIds() =>
            [.. GetAllSites(WorldGeneratorTests.CreateGenerator(9)).SelectMany(static site => site.Objs).Select(static thing => thing.Id)];
    }

    private static IEnumerable<FieldSites.Site> GetAllSites(WorldGenerator world)
    {
        var sites = new List<FieldSites.Site>();
        world.Sites.SitesNear(x0: 501, y0: 501, x1: 1498, y1: 1498, sites);
        return sites;
    }
}
