using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class FieldLairsTests
{
    [Fact]
    public void TheNextLairIsTheFirstWhoseBossIsNotBeaten()
    {
        // The argument lists the bosses that were beaten.
        Assert.Equal("slime", FieldLairs.FindNextLair(null)?.Id);
        Assert.Equal("mine", FieldLairs.FindNextLair(["slime", "moss"])?.Id);
        Assert.Null(FieldLairs.FindNextLair([.. FieldLairs.All.Select(lair => lair.Id)]));
    }

    [Fact]
    public void TheHellBossesHaveFixedLairs()
    {
        Assert.Equal([("h1", "hellbat", 640, 673), ("h3", "helldragon", 1366, 700)], FieldLairs.Hell.Select(l => (l.Id, l.Battle, l.X, l.Y)));
        Assert.True(FieldLairs.IsHell(FieldLairs.Hell[0]));
        Assert.Null(FieldLairs.Get("h1"));
    }

    /// <summary>The distance is measured from the edges of the lair's cell (932, 974). They are at x = 932 and x = 933.</summary>
    [Theory]
    [InlineData(942, true)]
    [InlineData(943, false)]
    [InlineData(922.5, true)]
    [InlineData(922, false)]
    public void PointsLessThanTenCellsBesideALairAreNearIt(float x, bool isNear) => Assert.Equal(isNear, FieldLairs.NearLair(x, y: 974));

    [Fact]
    public void DoorsAreListedRowByRow()
    {
        // DoorCells must remove this cell from the list before it adds those of the doors.
        var cells = new List<CellPos> { new(1, 1) };
        FieldShrineMaps.DoorCells(FieldShrineMaps.HellGet("h1")!, group: 1, cells);
        Assert.Equal([new(639, 664), new(640, 664), new(641, 664), new(639, 665), new(640, 665), new(641, 665)], cells);
    }
}
