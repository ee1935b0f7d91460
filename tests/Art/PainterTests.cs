using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class PainterTests : PictureTest
{
    // The painter measures in design pixels. A cell of the world is this many design pixels wide, and one world unit.
    private const float CellPx = GameUnits.HtmlCellPx;

    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);
    private static readonly Sprite White = new("white", Texture.White, default, 1);

    private readonly BossPaint painter;

    public PainterTests() => painter = new SceneObject("paint", SceneTree.SceneRoot).Add<BossPaint>();

    [Fact]
    public void ShapesSpritesAndTextsAreDrawnInTheOrderOfTheCalls()
    {
        painter.Init();
        painter.BeginFrame();
        // The numbers px and py decide which figures this layer covers. There are no figures here.
        BossPaint.Layer[] layers = [painter.Floor, painter.Over, painter.Actor(px: 8 * CellPx, py: 0)];
        // The layers are side by side. In each, a sprite covers a part of a box, and another box covers a part of the sprite.
        // Add the shapes of the three layers alternately, so that they aren't stored one layer after the other.
        for (var i = 0; i < 3; i++) DrawBox(layers[i], 3 * i, 1, 2, 2, Red);
        for (var i = 0; i < 3; i++) layers[i].Sprite(White, (3 * i + 1) * CellPx, 1 * CellPx, CellPx, Green, anchorX: 0);
        for (var i = 0; i < 3; i++) DrawBox(layers[i], 3 * i + 1.5f, 1, 1, 0.5f, Blue);
        painter.EndFrame();
        var picture = DrawFrame();
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal(Red, GetColor(picture, 3 * i + 0.5f, 1.2f));
            Assert.Equal(Green, GetColor(picture, 3 * i + 1.2f, 1.2f));
            Assert.Equal(Blue, GetColor(picture, 3 * i + 1.7f, 1.2f));
        }
    }

    [Fact]
    public void FiguresAndActorLayersAreDrawnBetweenFloorAndOverlay()
    {
        // The figure's feet are at y = 2, and its sprite reaches from y = 1 to 5. All other shapes are in the same column, from x = 1 to 2.
        AddFigure(1, 2, Green);
        // The painter's origin is one cell to the right of the world's.
        painter.Org = new Vector2(CellPx, 0);
        painter.BeginFrame();
        DrawBox(painter.Over, 0, 4, 1, 1, Blue);
        DrawBox(painter.Actor(px: 0, py: 2 * CellPx + 0.1f), 0, 2, 1, 1, Red); // Behind the figure.
        DrawBox(painter.Actor(px: 0, py: 2 * CellPx - 0.1f), 0, 3, 1, 1, Red); // In front of it.
        // Paint more sprites than there are sorting orders for the floor. Even then, the floor must stay below everything else.
        for (var i = 0; i < 60; i++)
        {
            painter.Floor.Sprite(White, 0, 1 * CellPx, CellPx, Blue, anchorX: 0);
            painter.Floor.Sprite(White, 0, 5 * CellPx, CellPx, Blue, anchorX: 0);
        }
        painter.EndFrame();
        var picture = DrawFrame();
        Assert.Equal(Green, GetColor(picture, 1.5f, 1.5f)); // The figure covers the floor.
        Assert.Equal(Green, GetColor(picture, 1.5f, 2.5f)); // It covers the actor behind it.
        Assert.Equal(Red, GetColor(picture, 1.5f, 3.5f)); // The actor in front covers the figure.
        Assert.Equal(Blue, GetColor(picture, 1.5f, 4.5f)); // The overlay covers the figure.
        Assert.Equal(Blue, GetColor(picture, 1.5f, 5.5f)); // Above the figure, the floor is visible.
    }

    [Fact]
    public void APainterThatIsNotInTheSceneLogsOneError()
    {
        var painterWithoutScene = new SceneObject("Nowhere").Add<BossPaint>();
        for (var i = 0; i < 2; i++) painterWithoutScene.Clear();
        ExpectedLoggedErrorCount = 1;
    }

    [Fact]
    public void OnlyTheLastFrameIsVisibleUntilItIsCleared()
    {
        painter.Clear();
        // Earlier frames have more shapes than later ones. Nothing of them may stay visible.
        foreach (var count in new[] { 3, 1, 2, 0 })
        {
            painter.BeginFrame();
            // One red box on the floor, and above it a row of green boxes, as many as "count".
            if (count > 0) DrawBox(painter.Floor, 0, 0, 1, 1, Red);
            for (var i = 0; i < count; i++) DrawBox(painter.Actor(px: 0, py: 0), i, 2, 1, 1, Green);
            painter.EndFrame();
            var picture = DrawFrame();
            Assert.Equal(count, Enumerable.Range(0, 4).Count(i => GetColor(picture, i + 0.5f, 2.5f) == Green));
            Assert.Equal(count > 0 ? Red : Color.Black, GetColor(picture, 0.5f, 0.5f));
        }
        // Texts disappear, too.
        painter.BeginFrame();
        painter.Over.Text("I", 5 * CellPx, 3 * CellPx, 4 * CellPx, Red);
        painter.EndFrame();
        Assert.Contains(new Pixel(255, 0, 0), DrawFrame().Pixels.ToArray());
        painter.Clear();
        Assert.All(DrawFrame().Pixels.ToArray(), p => Assert.Equal(new Pixel(0, 0, 0), p));
    }

    [Fact]
    public void ATextStaysInsideTheGivenArea()
    {
        painter.BeginFrame();
        var area = Rect.FromEdges(2 * CellPx, 3 * CellPx, 6 * CellPx, 6 * CellPx);
        // At this position, the text would be outside of the area, and it would be too wide. So it is moved and shrunk.
        painter.Over.Text("IIIIIIIIIIII", x: 20 * CellPx, y: -3 * CellPx, height: 2 * CellPx, Red, bounds: area);
        painter.EndFrame();
        var picture = DrawFrame();
        List<(int X, int Y)> textPixels = [];
        for (var x = 0; x < 100; x++)
            for (var y = 0; y < 80; y++)
                if (HasRedAt(picture, x / 10f, y / 10f)) textPixels.Add((x, y));
        Assert.InRange(textPixels.Count, low: 50, high: 40 * 30); // The text is still visible, and not larger than the area.
        // The area in pixels of the picture, with a margin of one pixel.
        Assert.All(textPixels, static pixel => Assert.True(pixel is { X: >= 19 and <= 61, Y: >= 29 and <= 61 }));
    }

    [Fact]
    public void ClippedShapesKeepTheirColourGradient()
    {
        painter.BeginFrame();
        var layer = painter.Floor;
        DrawBox(layer, 0, 0, 10, 1, Red);
        layer.Clip = true;
        // Shapes are only visible from x = 2 to x = 5.
        layer.ClipRect = new Rect(2 * CellPx, 0, 3 * CellPx, 8 * CellPx);
        Vector2 lowerLeft = new(0, 2 * CellPx), lowerRight = new(10 * CellPx, 2 * CellPx);
        Vector2 upperRight = new(10 * CellPx, 3 * CellPx), upperLeft = new(0, 3 * CellPx);
        layer.QuadG(lowerLeft, lowerRight, upperRight, upperLeft, Color.Black, Color.White, Color.White, Color.Black);
        layer.Line(0, 4.5f * CellPx, 10 * CellPx, 4.5f * CellPx, width: CellPx, Green);
        layer.Sprite(White, x: 0, y: 6 * CellPx, width: 10 * CellPx, Blue, anchorX: 0);
        layer.Clip = false;
        DrawBox(layer, 0, 1, 10, 1, Red);
        painter.EndFrame();

        var picture = DrawFrame();
        // The red boxes aren't clipped, because they were painted while Clip was off. Sprites, such as the blue one, are never clipped.
        Assert.Equal(Red, GetColor(picture, 0.5f, 0.5f));
        Assert.Equal(Red, GetColor(picture, 9.5f, 1.5f));
        Assert.Equal(Blue, GetColor(picture, 9.5f, 7));
        // The gradient (at y = 2.5) and the line (at y = 4.5) are cut off on both sides.
        foreach (var y in (float[])[2.5f, 4.5f])
        {
            Assert.Equal(Color.Black, GetColor(picture, 1.9f, y));
            Assert.Equal(Color.Black, GetColor(picture, 5.1f, y));
        }
        Assert.Equal(Green, GetColor(picture, 3, 4.5f));
        // The gradient is black at x = 0 and white at x = 10, so it must be grey here.
        Assert.InRange(GetColor(picture, 4.95f, 2.5f).G, 0.47f, 0.52f);
    }

    [Theory]
    [InlineData(5, "#.##.##.")]
    [InlineData(-5, ".##.##.#")]
    [InlineData(50, "#.##.##.")]
    public void DashOffsetsMoveTheDashesBackwards(float offset, string expectedPattern)
    {
        // Each character of the pattern stands for five design pixels: dashes are ten long, and gaps are five.
        const float CharLength = 5, LineLength = 8 * CharLength;
        painter.BeginFrame();
        var layer = painter.Floor;
        layer.DashLine(0, CellPx, LineLength, CellPx, width: 0.4f * CellPx, Red, dash: 2 * CharLength, gap: CharLength, offset);
        // The second line has a point on its way, which must not change the dashes.
        Vector2[] points = [new(0, 2 * CellPx), new(3 * CharLength, 2 * CellPx), new(LineLength, 2 * CellPx)];
        layer.DashPolyline(points, width: 0.4f * CellPx, Red, dash: 2 * CharLength, gap: CharLength, offset);
        painter.EndFrame();
        FitCameraToLines(LineLength / CellPx);
        var picture = DrawFrame();
        Assert.Equal(expectedPattern, ReadPattern(1));
        Assert.Equal(expectedPattern, ReadPattern(2));

        string ReadPattern(float y) =>
            string.Concat(Enumerable.Range(0, 8).Select(i => HasRedAt(picture, (i + 0.5f) * CharLength / CellPx, y) ? '#' : '.'));
    }

    [Fact]
    public void SpritesArePlacedByTheirAnchor()
    {
        // The left half is red, the right half green. Each sprite is two cells wide and one cell high.
        // The painter ignores the sprite's pivot. It places the middle of the lower edge at the given point, unless there is another anchor.
        var sprite = new Sprite("two", Texture.FromPixels(2, 1, [new(255, 0, 0), new(0, 255, 0)], isSmooth: false), new Vector2(0.25f, 0), 1);
        painter.BeginFrame();
        painter.Floor.Sprite(sprite, x: 2 * CellPx, y: 1 * CellPx, width: 2 * CellPx, Color.White);
        painter.Floor.Sprite(sprite, x: 2 * CellPx, y: 3 * CellPx, width: 2 * CellPx, Color.White, flipX: true);
        // The anchor of this sprite is the middle of its right edge. Turned by 90 degrees, this edge is the upper one.
        painter.Floor.Sprite(sprite, x: 6 * CellPx, y: 2 * CellPx, width: 2 * CellPx, Color.White, rotation: MathF.PI / 2, anchorX: 1, anchorY: 0.5f);
        painter.EndFrame();

        var picture = DrawFrame();
        // The first sprite, and its mirror image.
        Assert.Equal([Red, Green], [GetColor(picture, 1.5f, 1.5f), GetColor(picture, 2.5f, 1.5f)]);
        Assert.Equal([Green, Red], [GetColor(picture, 1.5f, 3.5f), GetColor(picture, 2.5f, 3.5f)]);
        // The turned sprite is red below and green above. It ends at y = 2.
        Assert.Equal([Red, Green, Color.Black], [GetColor(picture, 6, 0.5f), GetColor(picture, 6, 1.5f), GetColor(picture, 6, 2.5f)]);
    }

    [Fact]
    public void AnAddedSpriteCanStillBeScaled()
    {
        painter.BeginFrame();
        // The sprite begins at x = 7 and is one cell wide. Then it is made three times as wide.
        painter.Floor.Sprite(White, x: 7 * CellPx, y: 4 * CellPx, width: CellPx, Color.White, anchorX: 0)!.Scale *= new Vector2(3, 1);
        // Without a width or a sprite, nothing is painted, so the method returns null.
        Assert.Null(painter.Floor.Sprite(White, 0, 0, width: 0, Color.White));
        Assert.Null(painter.Floor.Sprite(sprite: null, 0, 0, width: 9, Color.White));
        painter.EndFrame();
        var picture = DrawFrame();
        Assert.Equal([Color.White, Color.Black], [GetColor(picture, 9.5f, 4.5f), GetColor(picture, 6.5f, 4.5f)]);
    }

    [Fact]
    public void GroundShapesAreFlattened()
    {
        // A ring on the ground is lower than it is wide, because the ground is seen at an angle. RingG draws a circular ring.
        painter.BeginFrame();
        painter.Floor.Zone(3 * CellPx, 4 * CellPx, innerRadius: 1.5f * CellPx, outerRadius: 2.5f * CellPx, Red);
        painter.Floor.RingG(8 * CellPx, 4 * CellPx, innerRadius: CellPx, outerRadius: 1.8f * CellPx, Green, Green);
        painter.EndFrame();
        var picture = DrawFrame();
        // The red ring reaches 2 units to the right, but not 2 units up.
        Assert.Equal([Color.Black, Red], [GetColor(picture, 3, 4), GetColor(picture, 3 + 2, 4)]);
        Assert.Equal([Red, Color.Black], [GetColor(picture, 3, 4 + 1.5f), GetColor(picture, 3, 4 + 2)]);
        // The green ring reaches equally far in both directions.
        Assert.Equal([Color.Black, Green, Green], [GetColor(picture, 8, 4), GetColor(picture, 8 + 1.5f, 4), GetColor(picture, 8, 4 + 1.5f)]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyClippedDiscsHaveAMaximumRadius(bool isClipped)
    {
        painter.BeginFrame();
        painter.Floor.Clip = isClipped;
        // Larger than the picture, so that the rectangle itself hides nothing.
        painter.Floor.ClipRect = new Rect(-9999, -9999, 99999, 99999);
        // The checked point is 24 cells from the disc's middle. The painter reduces the radius of clipped discs to 18.5 cells, which normally
        // still reaches beyond the screen.
        painter.Floor.Zone(-15 * CellPx, 4 * CellPx, innerRadius: 0, outerRadius: 5000, Red);
        painter.EndFrame();
        Assert.Equal(isClipped ? Color.Black : Red, GetColor(DrawFrame(), -15 + 24, 4));
    }

    /// <summary>Moves the camera close to lines that begin at x = 0, so that it shows their whole length and a margin.</summary>
    private void FitCameraToLines(float lineLengthInCells)
    {
        const float PictureHeightPerWidth = 0.8f;
        Camera.Object.Position = new Vector2(lineLengthInCells / 2, 1.5f);
        Camera.ViewHalfHeight = lineLengthInCells / 2 * PictureHeightPerWidth + 0.5f;
    }

    private static void DrawBox(BossPaint.Layer layer, float x, float y, float w, float h, Color color) =>
        layer.RoundRect(x * CellPx, y * CellPx, rotation: 0, 0, 0, w * CellPx, h * CellPx, radius: 0, color);

    private static void AddFigure(float x, float y, Color color)
    {
        var figure = new SceneObject("figure", SceneTree.SceneRoot) { Position = new Vector2(x, y) };
        figure.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        // The sprite is four units high and begins one unit below the feet.
        figure.Add<SpriteView>(v => (v.Sprite, v.Color) = (new Sprite("tall", Texture.White, new Vector2(0, 0.25f), 1), color));
        figure.Scale = new Vector2(1, 4);
    }

    private static Color GetColor(Texture picture, float x, float y) => GetPixel(picture, x, y).ToColor();

    private bool HasRedAt(Texture picture, float x, float y)
    {
        var at = Camera.WorldToViewport(new Vector2(x, y)) * new Vector2(picture.Width, picture.Height);
        return picture[(int)at.X, (int)at.Y].R > 0;
    }
}
