using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.World;
using Lampwarren.Tests.World;

namespace Lampwarren.Tests.Field;

public sealed class FieldSightTests
{
    private static readonly Vector2 HeroPosition = new(1000.5f, 1000.5f);

    private readonly WorldGrid grid = new(WorldGeneratorTests.CreateGenerator(1), brokenCells: null);

    [Fact]
    public void TheHeroSeesTheCampAndItsWallsButNotBehindThem()
    {
        var sight = new FieldSight(grid, saved: null);
        var seenEvents = 0;
        sight.Seen += (_, _) => seenEvents++;
        sight.Update(HeroPosition, dt: 0);
        // An open cell in the corner of the camp.
        Assert.True(sight.IsSeen(996, 1003));
        Assert.True(sight.IsLit(996, 1003));
        // ShowAt returns whether a cell is drawn without fog.
        Assert.True(sight.ShowAt(996, 1003));
        // The hero also sees the wall of the camp, but not the cell behind it.
        Assert.True(sight.IsSeen(1004, 1000));
        Assert.True(sight.ShowAt(1004, 1000));
        Assert.False(sight.IsSeen(1005, 1000));
        Assert.Equal(seenEvents, sight.SeenCount);

        // Break the wall.
        var before = sight.SeenCount;
        grid.Clear(1004, 1000, out _);
        sight.Update(HeroPosition, 0.05f);
        Assert.Equal(before, sight.SeenCount); // The hero looks around only ten times a second.
        sight.Update(HeroPosition, 0.06f);
        Assert.True(sight.IsSeen(1005, 1000));
    }

    [Fact]
    public void AWallStaysInFogUntilAnOpenCellBesideItWasSeen()
    {
        var sight = new FieldSight(grid, saved: null);
        sight.MarkSeen(995, 1000);
        Assert.True(grid.IsSolid(995, 1000));
        Assert.False(sight.ShowAt(995, 1000));
        // This open cell of the camp touches only a corner of the wall. That counts as beside it.
        sight.MarkSeen(996, 1001);
        Assert.True(sight.ShowAt(995, 1000));
    }

    [Fact]
    public void SeenCellsAreSavedAndLoaded()
    {
        // Each chunk is saved as one bit for each cell, in Base64.
        const int BytesPerChunk = 32 * 32 / 8, TextLength = (BytesPerChunk + 2) / 3 * 4;
        var saved = new Dictionary<int, string>();
        var first = new FieldSight(grid, saved: null);
        first.Update(HeroPosition, dt: 0);
        // Of these two cells, only the first is inside the world, which is surrounded by rock.
        first.MarkSeen(501, 1498);
        first.MarkSeen(500, 1498);
        Assert.True(first.Dirty);
        first.WriteTo(saved);
        Assert.False(first.Dirty);
        Assert.All(saved.Values, text => Assert.Equal(TextLength, text.Length));

        var next = new FieldSight(grid, saved);
        Assert.Equal(first.SeenCount, next.SeenCount);
        Assert.Equal(GetSeenCells(first), GetSeenCells(next));
        Assert.Contains(new CellPos(501, 1498), GetSeenCells(next));

        next.Update(HeroPosition, dt: 0);
        Assert.False(next.Dirty); // He has seen nothing new.
        saved.Clear();
        next.WriteTo(saved);
        Assert.Empty(saved);
    }

    [Fact]
    public void AChunkWhoseSavedTextIsDamagedCountsAsUnseen()
    {
        // A chunk is 32 cells wide, so this one begins at cell (992, 992).
        var key = WorldGrid.ChunkKey(chunkX: 31, chunkY: 31);
        // The second and third key belong to no chunk.
        var texts = new Dictionary<int, string> { [key] = "not Base64!", [-7] = "", [int.MaxValue] = "AQ==" };
        var broken = new FieldSight(grid, texts);
        Assert.Equal(0, broken.SeenCount);
        Assert.False(broken.IsSeen(992, 992));

        // A text that is too short contains only the first cells of the chunk. The first and the third of them are seen.
        var tooShort = new FieldSight(grid, new Dictionary<int, string> { [key] = Convert.ToBase64String([0b101]) });
        Assert.Equal([new(992, 992), new(994, 992)], GetSeenCells(tooShort));
    }

    private static List<CellPos> GetSeenCells(FieldSight sight)
    {
        var cells = new List<CellPos>();
        sight.ForEachSeen((x, y) => cells.Add(new(x, y)));
        return cells;
    }
}
