using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Tests.Hazards;

public sealed class PlacementTests : FieldTest
{
    private const float T = 86.4f;

    private FieldHazards Hazards => Field.Hazards!;

    [Theory]
    [InlineData(7)]
    [InlineData(2024)]
    public void ASeedHasItsHazardsAndNoneWhereTheyDontBelong(int seed)
    {
        Open(seed);
        foreach (var (cx, cy) in Chunks()) World.EnsureChunk(cx, cy);
        // The puzzles have brought their own.
        var puzzles = Hazards.All.Where(static h => h.Fixed).ToArray();
        var first = Placed();
        Assert.Equal([K.Vine, K.Spore, K.Gas, K.Honey, K.Sand, K.Thin, K.Roll, K.Statue, K.Tower, K.Vent],
            Wild().Select(h => h.Kind).Distinct().OrderBy(k => Array.IndexOf(Rows, k)));
        foreach (var h in Wild())
        {
            // All that a lane runs over, else the spot itself.
            var (from, to) = h.Kind == K.Roll ? (h.X0 / T, h.X1 / T) : (h.X / T, h.X / T);
            for (var x = from; x <= to; x++)
            {
                var p = new Vector2(x, h.Y / T);
                Assert.True(Vector2.Distance(p, WorldGenerator.CampCenter) >= 24, $"{h.Kind} in the camp at {p}");
                Assert.False(FieldLairs.NearLair(p), $"{h.Kind} in a lair at {p}");
                Assert.False(World.Generator.Sites.InSite(p.X, p.Y), $"{h.Kind} in a site at {p}");
                Assert.False(FieldShrineMaps.InShrine(p.X, p.Y) || FieldShrineMaps.FortAt(p.X, p.Y), $"{h.Kind} in a shrine at {p}");
                Assert.False(World.Blocks((int)p.X, (int)p.Y), $"{h.Kind} in a wall at {p}");
            }
        }

        // Another visit, with walls mined in between, finds them where they were.
        foreach (var h in Wild().ToArray())
            for (var i = 0; i < 9; i++) World.Clear((int)(h.X / T) - 1 + i % 3, (int)(h.Y / T) - 1 + i / 3, out _);
        World.UnloadFar(new CellPos(500, 500), 0);
        Assert.Equal(puzzles, Hazards.All);
        foreach (var (cx, cy) in Chunks()) World.EnsureChunk(cx, cy);
        Assert.Equal(first, Placed());
    }

    private static readonly K[] Rows = [K.Vine, K.Spore, K.Gas, K.Honey, K.Sand, K.Thin, K.Roll, K.Statue, K.Tower, K.Vent, K.Comb];

    /// <summary>Around the camp, and around everything that was drawn by hand.</summary>
    private static HashSet<(int Cx, int Cy)> Chunks()
    {
        var chunks = new HashSet<(int, int)>();
        Around(1000, 1000, 4);
        foreach (var lair in FieldLairs.All) Around(lair.X, lair.Y, 1);
        foreach (var map in FieldShrineMaps.Shrines.Concat(FieldShrineMaps.Frosts).Concat(FieldShrineMaps.Altars)) Around(map.X0, map.Y0, 1);
        foreach (var site in FieldShrineMaps.HellSites) Around(site.X0, site.Y0, 1);
        return chunks;

        void Around(int x, int y, int radius)
        {
            var (mx, my) = WorldGrid.GetChunkPosition(x, y);
            for (var cy = my - radius; cy <= my + radius; cy++)
                for (var cx = mx - radius; cx <= mx + radius; cx++) chunks.Add((cx, cy));
        }
    }

    private void Open(int seed)
    {
        OpenField(seed: seed);
        Field.wallStreamer!.IsEnabled = false;
    }

    /// <summary>What stands where, once all chunks had their turn.</summary>
    private IEnumerable<Hz> Wild() => Hazards.All.Where(static h => !h.Fixed);

    private (K Kind, float X, float Y, float R, float X0, float X1)[] Placed()
    {
        RunFrames(Chunks().Count / 4 + 20);
        return [.. Wild().Select(h => (h.Kind, h.X, h.Y, h.R, h.X0, h.X1))];
    }
}
