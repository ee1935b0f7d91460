using Lampwarren.Game.Camp;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp;

public sealed class CampBlockersTests : GameTest
{
    private static readonly Vector2 From = new(0, 3);

    [Theory]
    [InlineData(2, 0, 2, 0)]             // its edge doesn't hold anybody
    [InlineData(0, 0.5f, 0, 1.002f)]     // pushed out along the way from the middle …
    [InlineData(0, 0, 0, 3)]             // … which the middle itself doesn't have
    [InlineData(1, 0, 0, 3)]             // into a wall
    [InlineData(0, -0.5f, 0, 3)]         // into the next thing
    public void A_body_slides_round_what_stands_there(float x, float y, float toX, float toY)
    {
        CampBlockers.Add(new Vector2(0, -1.5f), 1, 0.5f);
        CampBlockers.Add(Vector2.Zero, 1, 0.5f);
        var end = CampBlockers.Slide(new Vector2(x, y), From, 1, 0.5f, static p => p.X > 1.5f);
        Assert.Equal(toX, end.X, 3);
        Assert.Equal(toY, end.Y, 3);
    }
}
