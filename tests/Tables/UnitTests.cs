using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Tables;

public sealed class UnitTests : GameTest
{
    [Theory]
    [InlineData("2026-03-05 08:59:59", "2026-03-04")]
    [InlineData("2026-03-05 09:00:00", "2026-03-05")]
    [InlineData("2026-01-01 00:10:00", "2025-12-31")]
    public void TheGameDayBeginsAtNine(string now, string day)
    {
        // The tests give local times. The local time is nine hours ahead of UTC.
        ClockSource.UtcOffset = TimeSpan.FromHours(9);
        ClockSource.SetUtcNow(DateTime.Parse(now) - ClockSource.UtcOffset);
        Assert.Equal(day, GameDay.Today);
    }

    [Fact]
    public void PointsAreConvertedToCellsAlsoBelowZero()
    {
        Assert.Equal(new CellPos(-1, 3), GameUnits.WorldToCell(new Vector2(-0.2f, 3.9f)));
        Assert.Equal(new Vector2(1000.5f, 1000.5f), GameUnits.CellToWorld(new CellPos(1000, 1000)));
        // A world unit has 100 pixels of a sprite, or 86.4 design pixels.
        Assert.Equal(0.864f, GameUnits.PxToUnits(86.4f));
        Assert.Equal(1, GameUnits.HtmlPxToUnits(86.4f));
    }
}
