using Lampwarren.Game.Core;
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
        Calendar.LocalNow = DateTime.Parse(now);
        Assert.Equal(day, GameDay.Today);
    }
}
