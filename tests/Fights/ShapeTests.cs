/*
 * Checks that the area where a boss attack hurts is the same as the area that its warning paints
 * on the floor. Each shape is painted once, and then a grid of points around the middle of the
 * arena is put to both Reaches and the painted floor, which must agree. Points near an edge are
 * left out.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Penguin;
using Lampwarren.Game.Bosses.Sanctuary;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Tests.Support;
using RingShape = Lampwarren.Game.Bosses.Shapes.Ring;

namespace Lampwarren.Tests.Fights;

public sealed class ShapeTests : GameTest
{
    private static readonly Vector2 Center = BossBrain.ArenaCenter;

    public static TheoryData<IShape> AllShapes { get; } =
    [
        new Disc(Center, 75), new Band(Center, Center + new Vector2(-160, 190), 40), Band.FromAngle(Center, angle: 2, 0, 60), new RingShape(Center, 120, 260),
        new RingShape(Center, 150, 230).GrowByHeroRadius(), new Box(Rect.Around(Center, new Vector2(240, 170))), Box.Row(Center.Y, 30).GrowByHeroRadius(),
        new Fan(Center, 300, 2.8f, 3.9f), new WindShelter(Center - new Vector2(200, 150), Center, 45), new Beam(Center, 2.2f, 60),
        new Halo(Center, 90, 330, [0.4f, 2.5f, 4.8f], 0.4f),
    ];

    [Theory]
    [MemberData(nameof(AllShapes), DisableDiscoveryEnumeration = true)]
    public void AShapeHurtsExactlyWhereItsWarningIsPainted(IShape shape)
    {
        // Don't test points that are closer to an edge than this, because round edges are painted as polygons. In design pixels.
        const float EdgeTolerance = 4;
        var paint = new SceneObject("paint", SceneTree.SceneRoot).Add<BossPaint>();
        paint.BeginFrame();
        shape.Fill(paint.Floor, Color.White);
        paint.EndFrame();
        Vector2[] offsets = [new(EdgeTolerance, 0), new(-EdgeTolerance, 0), new(0, EdgeTolerance), new(0, -EdgeTolerance)];
        var (pointsInside, pointsOutside) = (0, 0);
        // Steps of 13 pixels give 62 x 62 points, so the disc with radius 75 gets about 100 of
        // them.
        for (var x = Center.X - 400; x <= Center.X + 400; x += 13)
        {
            for (var y = Center.Y - 400; y <= Center.Y + 400; y += 13)
            {
                var point = new Vector2(x, y);
                var isHit = shape.Reaches(point);
                // For example, 77 pixels to the right of that disc's center is outside, but 4
                // pixels further left is inside, so the point is skipped.
                var isNearEdge = offsets.Any(offset => shape.Reaches(point + offset) != isHit);
                if (isNearEdge) continue;
                // The color doesn't matter here, so any paint counts as a warning.
                Assert.True(isHit == paint.Floor.Covers(point, static _ => true), $"{shape} at {point}: hurts {isHit}");
                if (isHit) pointsInside++;
                else pointsOutside++;
            }
        }
        // Without this, a shape that neither hurts nor paints anything would pass, because both
        // answers would agree everywhere.
        Assert.True(pointsInside > 20 && pointsOutside > 20, $"{pointsInside} {pointsOutside}");
    }
}
