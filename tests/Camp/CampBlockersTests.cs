using Lampwarren.Game.Camp;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp;

public sealed class CampBlockersTests : GameTest
{
    private static readonly Vector2 Start = new(0, 3);

    [Theory]
    [InlineData(2, 0, 2, 0)]             // on the edge, the body can stand
    [InlineData(0, 0.5f, 0, 1.002f)]     // inside, it is pushed out, away from the centre
    [InlineData(0, 0, 0, 3)]             // at the centre there is no direction to push it, so it goes back to the start
    [InlineData(1, 0, 0, 3)]             // it would be pushed into a wall
    [InlineData(0, -0.5f, 0, 3)]         // it would be pushed into the next blocker
    public void ABodySlidesAroundABlockerOrStaysWhereItWas(float x, float y, float expectedX, float expectedY)
    {
        // There are two blockers: one at the origin, and one below it, too near for the body to pass between them.
        // On the right, a wall begins at 1.5.
        CampBlockers.Add(new Vector2(0, -1.5f), radiusX: 1, radiusY: 0.5f);
        CampBlockers.Add(Vector2.Zero, radiusX: 1, radiusY: 0.5f);
        var wanted = new Vector2(x, y);
        var end = CampBlockers.Slide(wanted, previousPosition: Start, radiusX: 1, radiusY: 0.5f, hitsTerrain: static p => p.X > 1.5f);
        Assert.Equal(expectedX, end.X, 3);
        Assert.Equal(expectedY, end.Y, 3);
    }
}
