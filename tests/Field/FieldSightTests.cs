using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.World;
using Lampwarren.Tests.World;

namespace Lampwarren.Tests.Field;

public sealed class FieldSightTests
{
    private static readonly Vector2 Hero = new(1000.5f, 1000.5f);

    private readonly WorldGrid grid = new(WorldGeneratorTests.CreateGenerator(1), null);

    [Fact]
    public void TheHeroSeesTheCampAndItsWallsButNotBehindThem()
    {
        var sight = new FieldSight(grid, null);
        var seenEvents = 0;
        sight.Seen += (_, _) => seenEvents++;
        sight.Update(Hero, 0);
        Assert.True(sight.IsSeen(996, 1003) && sight.IsLit(996, 1003) && sight.ShowAt(996, 1003));
        Assert.True(sight.IsSeen(1004, 1000) && sight.ShowAt(1004, 1000));
        Assert.False(sight.IsSeen(1005, 1000));
        Assert.Equal(seenEvents, sight.SeenCount);

        var before = sight.SeenCount;
        grid.Clear(1004, 1000, out _);
        sight.Update(Hero, 0.05f);
        Assert.Equal(before, sight.SeenCount); // The hero looks around only ten times a second.
        sight.Update(Hero, 0.06f);
        Assert.True(sight.IsSeen(1005, 1000));
    }

    [Fact]
    public void AWallStaysInFogUntilAnOpenCellBesideItWasSeen()
    {
        var sight = new FieldSight(grid, null);
        sight.MarkSeen(995, 1000);
        Assert.True(grid.IsSolid(995, 1000));
        Assert.False(sight.ShowAt(995, 1000));
        sight.MarkSeen(996, 1001);
        Assert.True(sight.ShowAt(995, 1000));
    }

    [Fact]
    public void SeenCellsAreSavedAndLoaded()
    {
        var saved = new Dictionary<int, string>();
        var first = new FieldSight(grid, null);
        first.Update(Hero, 0);
        first.MarkSeen(501, 1498);
        first.MarkSeen(500, 1498);
        Assert.True(first.Dirty);
        first.WriteTo(saved);
        Assert.False(first.Dirty);
        Assert.All(saved.Values, text => Assert.Equal(172, text.Length));

        var next = new FieldSight(grid, saved);
        Assert.Equal(first.SeenCount, next.SeenCount);
        Assert.Equal(GetSeenCells(first), GetSeenCells(next));
        Assert.Contains(new CellPos(501, 1498), GetSeenCells(next));

        next.Update(Hero, 0);
        Assert.False(next.Dirty); // He has seen nothing new.
        saved.Clear();
        next.WriteTo(saved);
        Assert.Empty(saved);
    }

    [Fact]
    public void ADamagedTextIsReadAsAnUnseenChunk()
    {
        var key = WorldGrid.ChunkKey(31, 31);
        var texts = new Dictionary<int, string> { [key] = "not Base64!", [-7] = "", [int.MaxValue] = "AQ==" };
        var broken = new FieldSight(grid, texts);
        Assert.Equal(0, broken.SeenCount);
        Assert.False(broken.IsSeen(992, 992));

        var brief = new FieldSight(grid, new Dictionary<int, string> { [key] = Convert.ToBase64String([0b101]) });
        Assert.Equal([new(992, 992), new(994, 992)], GetSeenCells(brief));
    }

    private static List<CellPos> GetSeenCells(FieldSight sight)
    {
        var cells = new List<CellPos>();
        sight.ForEachSeen((x, y) => cells.Add(new(x, y)));
        return cells;
    }
}
