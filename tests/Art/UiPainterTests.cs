using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Tests.Support;
using Lampwarren.Tests.Ui;

namespace Lampwarren.Tests.Art;

public sealed class UiPainterTests : UiTest
{
    // The painter's (0, 0) is the upper left corner of this area. The mesh has its origin in the middle of the area, and y points up.
    private const float Left = -50, Top = 100;
    private static readonly Rect PaintedArea = new(Left, -100, 100, 200);

    private readonly Mesh mesh = new();
    private readonly UiPainter painter = new();

    public UiPainterTests() => painter.Begin(mesh, PaintedArea, Color.White);

    [Theory]
    [InlineData(5, 12)]
    [InlineData(50, 60)]
    [InlineData(200, 96)]
    public void LargeCirclesHaveMoreCorners(float radius, int corners)
    {
        painter.Circle(0, 0, radius, Color.White);
        // A circle has a vertex in its middle, and two at each corner: inside and outside of the soft edge. Three triangles lead to the next corner.
        Assert.Equal(1 + 2 * corners, mesh.Vertices.Length);
        Assert.Equal(3 * 3 * corners, mesh.Indices.Length);
    }

    [Fact]
    public void CoordinatesStartInTheUpperLeftCornerAndUseTheTransform()
    {
        painter.Save();
        painter.Translate(10, 20);
        painter.Rotate(MathF.PI / 2);
        painter.Scale(2, 1);
        painter.Alpha = 0.5f;
        painter.Line(new(0, 0), new(5, 0), 2, Color.White);
        painter.Restore();
        // Save was called only once, so a second Restore does nothing.
        painter.Restore();
        painter.Rect(0, 0, 4, 4, Color.White);
        // The line goes down from (10, 20) for ten pixels and is two pixels wide. The first four vertices belong to it.
        AssertNear(Rect.FromEdges(Left + 9, Top - 30, Left + 11, Top - 20), GetBoundsOfVertices(0, 4));
        Assert.Equal(0.5f, mesh.Vertices[0].Color.A);
        AssertNear(Rect.FromEdges(Left, Top - 4, Left + 4, Top), GetBoundsOfVertices(4, 8));
        Assert.Equal(1, mesh.Vertices[4].Color.A);
    }

    [Fact]
    public void ARingIsClosedAndAnArcIsOpen()
    {
        // A ring consists of sections. Each begins with four vertices and has six triangles up to the next section. The last leads to the first.
        const int VerticesPerSection = 4, IndicesPerSection = 6 * 3;
        // (50, 100) is the middle of the painted area, where the mesh has its origin.
        painter.Ring(cx: 50, cy: 100, radius: 40, width: 6, Color.White);
        // The ring surrounds a circle of radius 40 and overlaps it by 1, so it reaches from 39 to 45. Half of its soft edge (0.45) is outside of that.
        Assert.Equal(45 + 0.45f, mesh.Bounds.Right, 0.01f);
        var sections = mesh.Vertices.Length / VerticesPerSection;
        Assert.Equal(sections * IndicesPerSection, mesh.Indices.Length);

        mesh.Clear();
        // Half of the same ring. The radius of an arc is that of its middle line.
        painter.Arc(cx: 50, cy: 100, radius: 42, width: 6, startAngle: 0, MathF.PI, Color.White);
        // Unlike a ring, an arc isn't closed. So it has four more vertices, where its last section ends.
        sections = (mesh.Vertices.Length - 4) / VerticesPerSection;
        Assert.Equal(sections * IndicesPerSection, mesh.Indices.Length);
    }

    [Fact]
    public void EmptyShapesPaintNothing()
    {
        painter.Circle(0, 0, radius: 0, Color.White);
        painter.Fill([default, Vector2.One], Color.White);
        painter.Arc(0, 0, radius: 5, width: 0, startAngle: 0, endAngle: 1, Color.White);
        painter.Line(from: default, default, 3, Color.White);
        painter.Stroke([default], 3, Color.White);
        Assert.Equal(0, mesh.Vertices.Length);
    }

    [Fact]
    public void ARoundedRectangleWithoutARadiusIsAPlainRectangle()
    {
        painter.RoundRect(0, 0, 10, 10, radius: 0, Color.White);
        AssertNear(new Rect(-50, 100 - 10, 10, 10), mesh.Bounds);
    }

    [Fact]
    public void ColoursAreBlendedBetweenTheirStops()
    {
        Color[] stops = [Color.Black, Color.White, new(1, 0, 0)];
        // Halfway between white and red.
        Assert.Equal(new Color(1, 0.5f, 0.5f), UiPainter.Grad(stops, 0.75f));
        // A gradient whose start and end are the same has the first colour.
        Assert.Equal(Color.Black, UiPainter.LinearY(5, 5, stops)(new Vector2(0, 9)));
        Assert.Equal(default, UiPainter.Hex("no colour")); // Stops can be read from texts. Invalid ones are transparent.
    }

    [Fact]
    public void ProfileFramesAreDimmedWhenLockedAndAllocateNothing()
    {
        foreach (var frame in ProfileBalance.Frames)
        {
            Paint(frame.Id, isDimmed: false);
            var full = mesh.Vertices.ToArray();
            Assert.NotEmpty(full);
            Paint(frame.Id, isDimmed: true);
            Assert.All(full.Zip(mesh.Vertices.ToArray()), v => Assert.Equal(0.55f * v.First.Color.A, v.Second.Color.A, 0.001f));
            // Dimming a frame must not reduce the opacity of what is painted after the frame.
            Assert.Equal(1, painter.Alpha);
            // The id is compared with itself, so that a failure names the frame.
            Assert.Equal((frame.Id, 0), (frame.Id, Garbage.MeasureAllocatedBytes(() => Paint(frame.Id, isDimmed: false))));
        }

        void Paint(string id, bool isDimmed)
        {
            mesh.Clear();
            painter.Begin(mesh, PaintedArea, Color.White);
            ProfileFrames.Draw(painter, 50, 100, radius: 44, id, new Instant(0.7), isDimmed);
        }
    }

    [Fact]
    public void ImagesWithoutAnimationArePaintedOnce()
    {
        var times = 0;
        var paint = Show(Widgets.Layer().Size(90, 90).AddComponent(new UiPaint { Painter = _ => times++ }));
        Draw(5);
        Assert.Equal(1, times);
        paint.Animate = true;
        Draw(5);
        Assert.Equal(6, times);

        void Draw(int frames)
        {
            for (; frames > 0; frames--)
            {
                RunFrames();
                // Read the bounds, as the renderer does. This makes the element paint itself if that is necessary.
                _ = paint.Bounds;
            }
        }
    }

    private static void AssertNear(Rect expected, Rect actual) =>
        Assert.True(Vector2.Distance(expected.Min, actual.Min) + Vector2.Distance(expected.Max, actual.Max) < 0.01f, $"{expected} {actual}");

    private Rect GetBoundsOfVertices(int first, int end)
    {
        var points = mesh.Vertices[first..end].ToArray().Select(v => v.Position).ToArray();
        return Rect.FromEdges(points.Min(p => p.X), points.Min(p => p.Y), points.Max(p => p.X), points.Max(p => p.Y));
    }
}
