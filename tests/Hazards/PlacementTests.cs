using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Tests.Hazards;

public sealed class PlacementTests : FieldTest
{
    private const float PxPerCell = 86.4f;

    /// <summary>The kinds that the generator places in the cave. Honeycombs and the traps of the puzzles aren't among them.</summary>
    private static readonly HazardKind[] GeneratedKinds =
    [
        HazardKind.Vine, HazardKind.Spore, HazardKind.Gas, HazardKind.Honey, HazardKind.Sand, HazardKind.Thin, HazardKind.Roll,
        HazardKind.Statue, HazardKind.Tower, HazardKind.Vent,
    ];

    private FieldHazards Hazards => Field.Hazards!;

    [Theory]
    [InlineData(7)]
    [InlineData(2024)]
    public void ASeedAlwaysPlacesTheSameHazardsAndOnlyWhereTheyBelong(int seed)
    {
        OpenFieldWithSeed(seed);
        foreach (var (cx, cy) in GetChunksAroundFixedPlaces()) World.EnsureChunk(cx, cy);
        // The puzzles have already added their own hazards.
        var puzzleHazards = Hazards.All.Where(static h => h.Fixed).ToArray();
        var hazardsBeforeMining = WaitForHazards();
        Assert.Equal(GeneratedKinds, GeneratedHazards().Select(static h => h.Kind).Distinct().Order());
        foreach (var h in GeneratedHazards())
        {
            // A snowball must have its whole lane free, other hazards only their own position.
            var (from, to) = h.Kind == HazardKind.Roll ? (h.HazardLeftX / PxPerCell, h.HazardRightX / PxPerCell) : (h.X / PxPerCell, h.X / PxPerCell);
            for (var x = from; x <= to; x++) AssertIsAllowedAt(h.Kind, new Vector2(x, h.Y / PxPerCell));
        }

        // Mine all walls in the 3 × 3 cells around each hazard, and unload the chunks. The new floor must not move the hazards.
        foreach (var h in GeneratedHazards().ToArray())
            for (var i = 0; i < 9; i++) World.Clear((int)(h.X / PxPerCell) - 1 + i % 3, (int)(h.Y / PxPerCell) - 1 + i / 3, out _);
        // This position is far away from all chunks, so they are all unloaded. Only the hazards of the puzzles remain.
        World.UnloadFar(new CellPos(500, 500), keepRadiusChunks: 0);
        Assert.Equal(puzzleHazards, Hazards.All);
        foreach (var (cx, cy) in GetChunksAroundFixedPlaces()) World.EnsureChunk(cx, cy);
        Assert.Equal(hazardsBeforeMining, WaitForHazards());
    }

    private static void AssertIsAllowedAt(HazardKind kind, Vector2 p)
    {
        Assert.True(Vector2.Distance(p, WorldGenerator.CampCenter) >= 24, $"{kind} in the camp at {p}");
        Assert.False(FieldLairs.NearLair(p), $"{kind} in a lair at {p}");
        Assert.False(World.Generator.Sites.InSite(p.X, p.Y), $"{kind} in a site at {p}");
        Assert.False(FieldShrineMaps.InShrine(p.X, p.Y) || FieldShrineMaps.FortAt(p.X, p.Y), $"{kind} in a shrine at {p}");
        Assert.False(World.Blocks((int)p.X, (int)p.Y), $"{kind} in a wall at {p}");
    }

    /// <summary>Hazards must keep out of the camp and of everything that was placed by hand: lairs, shrines, altars and sites in hell.</summary>
    private static HashSet<(int Cx, int Cy)> GetChunksAroundFixedPlaces()
    {
        var chunks = new HashSet<(int, int)>();
        AddChunksAround(1000, 1000, radius: 4); // The camp.
        foreach (var lair in FieldLairs.All) AddChunksAround(lair.X, lair.Y, radius: 1);
        foreach (var map in FieldShrineMaps.Shrines.Concat(FieldShrineMaps.Frosts).Concat(FieldShrineMaps.Altars)) AddChunksAround(map.X0, map.Y0, radius: 1);
        foreach (var site in FieldShrineMaps.HellSites) AddChunksAround(site.X0, site.Y0, radius: 1);
        return chunks;

        void AddChunksAround(int x, int y, int radius)
        {
            var (mx, my) = WorldGrid.GetChunkPosition(x, y);
            for (var cy = my - radius; cy <= my + radius; cy++)
                for (var cx = mx - radius; cx <= mx + radius; cx++) chunks.Add((cx, cy));
        }
    }

    private void OpenFieldWithSeed(int seed)
    {
        OpenField(seed: seed);
        Field.wallStreamer!.IsEnabled = false;
    }

    /// <summary>Returns the hazards that the world generator has placed, without those of the puzzles.</summary>
    private IEnumerable<Hazard> GeneratedHazards() => Hazards.All.Where(static h => !h.Fixed);

    /// <summary>Waits until all chunks have their hazards, then returns these with their positions.</summary>
    private (HazardKind Kind, float X, float Y, float Radius, float LeftX, float RightX)[] WaitForHazards()
    {
        RunFrames(GetChunksAroundFixedPlaces().Count / 4 + 20);
        return [.. GeneratedHazards().Select(h => (h.Kind, h.X, h.Y, h.Radius, h.HazardLeftX, h.HazardRightX))];
    }
}
