using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class PainterTests : PictureTest
{
    // Length of a cell of the world in design pixels, which the painter uses. A cell is one world unit, and the camera shows it as ten pixels.
    private const float Cell = GameUnits.HtmlCellPx;

    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);
    private static readonly Sprite White = new("white", Texture.White, default, 1);

    private readonly BossPaint paint;

    public PainterTests() => paint = new SceneObject("paint", SceneTree.Scene).Add<BossPaint>();

    [Fact]
    public void ShapesSpritesAndTextsAreDrawnInTheOrderOfTheCalls()
    {
        paint.Init();
        paint.BeginFrame();
        // The numbers px and py decide which figures this layer covers. There are no figures here.
        BossPaint.Layer[] layers = [paint.Floor, paint.Over, paint.Actor(px: 8 * Cell, py: 0)];
        // The layers are side by side. In each, a sprite covers a part of a box, and another box covers a part of the sprite.
        // Add the shapes of the three layers alternately, so that they aren't stored one layer after the other.
        for (var i = 0; i < 3; i++) DrawBox(layers[i], 3 * i, 1, 2, 2, Red);
        for (var i = 0; i < 3; i++) layers[i].Sprite(White, (3 * i + 1) * Cell, 1 * Cell, Cell, Green, anchorX: 0);
        for (var i = 0; i < 3; i++) DrawBox(layers[i], 3 * i + 1.5f, 1, 1, 0.5f, Blue);
        paint.EndFrame();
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
        paint.Org = new Vector2(Cell, 0);
        paint.BeginFrame();
        DrawBox(paint.Over, 0, 4, 1, 1, Blue);
        DrawBox(paint.Actor(px: 0, py: 2 * Cell + 0.1f), 0, 2, 1, 1, Red); // Behind the figure.
        DrawBox(paint.Actor(px: 0, py: 2 * Cell - 0.1f), 0, 3, 1, 1, Red); // In front of it.
        // Paint more sprites than there are sorting orders for the floor. Even then, the floor must stay below everything else.
        for (var i = 0; i < 60; i++)
        {
            paint.Floor.Sprite(White, 0, 1 * Cell, Cell, Blue, anchorX: 0);
            paint.Floor.Sprite(White, 0, 5 * Cell, Cell, Blue, anchorX: 0);
        }
        paint.EndFrame();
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
        ExpectedProblems = 1;
    }

    [Fact]
    public void OnlyTheLastFrameIsVisibleUntilItIsCleared()
    {
        paint.Clear();
        // Earlier frames have more shapes than later ones. Nothing of them may stay visible.
        foreach (var count in new[] { 3, 1, 2, 0 })
        {
            paint.BeginFrame();
            // One red box on the floor, and above it a row of green boxes, as many as "count".
            if (count > 0) DrawBox(paint.Floor, 0, 0, 1, 1, Red);
            for (var i = 0; i < count; i++) DrawBox(paint.Actor(px: 0, py: 0), i, 2, 1, 1, Green);
            paint.EndFrame();
            var picture = DrawFrame();
            Assert.Equal(count, Enumerable.Range(0, 4).Count(i => GetColor(picture, i + 0.5f, 2.5f) == Green));
            Assert.Equal(count > 0 ? Red : Color.Black, GetColor(picture, 0.5f, 0.5f));
        }
        // Texts disappear, too.
        paint.BeginFrame();
        paint.Over.Text("I", 5 * Cell, 3 * Cell, 4 * Cell, Red);
        paint.EndFrame();
        Assert.Contains(new Pixel(255, 0, 0), DrawFrame().Pixels.ToArray());
        paint.Clear();
        Assert.All(DrawFrame().Pixels.ToArray(), p => Assert.Equal(new Pixel(0, 0, 0), p));
    }

    [Fact]
    public void ATextStaysInsideTheGivenArea()
    {
        paint.BeginFrame();
        var area = Rect.FromEdges(2 * Cell, 3 * Cell, 6 * Cell, 6 * Cell);
        // At this position, the text would be outside of the area, and it would be too wide. So it is moved and shrunk.
        paint.Over.Text("IIIIIIIIIIII", x: 20 * Cell, y: -3 * Cell, height: 2 * Cell, Red, bounds: area);
        paint.EndFrame();
        var picture = DrawFrame();
        List<(int X, int Y)> textPixels = [];
        for (var x = 0; x < 100; x++)
            for (var y = 0; y < 80; y++)
                if (IsLit(picture, x / 10f, y / 10f)) textPixels.Add((x, y));
        Assert.InRange(textPixels.Count, low: 50, high: 40 * 30); // The text is still visible, and not larger than the area.
        // The area in pixels of the picture, with a margin of one pixel.
        Assert.All(textPixels, static pixel => Assert.True(pixel is { X: >= 19 and <= 61, Y: >= 29 and <= 61 }));
    }

    [Fact]
    public void ClippedShapesKeepTheirColourGradient()
    {
        paint.BeginFrame();
        var layer = paint.Floor;
        DrawBox(layer, 0, 0, 10, 1, Red);
        layer.Clip = true;
        // Shapes are only visible from x = 2 to x = 5.
        layer.ClipRect = new Rect(2 * Cell, 0, 3 * Cell, 8 * Cell);
        Vector2 lowerLeft = new(0, 2 * Cell), lowerRight = new(10 * Cell, 2 * Cell);
        Vector2 upperRight = new(10 * Cell, 3 * Cell), upperLeft = new(0, 3 * Cell);
        layer.QuadG(lowerLeft, lowerRight, upperRight, upperLeft, Color.Black, Color.White, Color.White, Color.Black);
        layer.Line(0, 4.5f * Cell, 10 * Cell, 4.5f * Cell, width: Cell, Green);
        layer.Sprite(White, x: 0, y: 6 * Cell, width: 10 * Cell, Blue, anchorX: 0);
        layer.Clip = false;
        DrawBox(layer, 0, 1, 10, 1, Red);
        paint.EndFrame();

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
        paint.BeginFrame();
        var layer = paint.Floor;
        layer.DashLine(0, Cell, LineLength, Cell, width: 0.4f * Cell, Red, dash: 2 * CharLength, gap: CharLength, offset);
        // The second line has a point on its way, which must not change the dashes.
        Vector2[] points = [new(0, 2 * Cell), new(3 * CharLength, 2 * Cell), new(LineLength, 2 * Cell)];
        layer.DashPolyline(points, width: 0.4f * Cell, Red, dash: 2 * CharLength, gap: CharLength, offset);
        paint.EndFrame();
        ZoomInOnLines(LineLength / Cell);
        var picture = DrawFrame();
        Assert.Equal(expectedPattern, ReadPattern(1));
        Assert.Equal(expectedPattern, ReadPattern(2));

        string ReadPattern(float y) =>
            string.Concat(Enumerable.Range(0, 8).Select(i => IsLit(picture, (i + 0.5f) * CharLength / Cell, y) ? '#' : '.'));
    }

    [Fact]
    public void SpritesArePlacedByTheirAnchor()
    {
        // The left half is red, the right half green. Each sprite is two cells wide and one cell high.
        // The painter ignores the sprite's pivot. It places the middle of the lower edge at the given point, unless there is another anchor.
        var sprite = new Sprite("two", Texture.From(2, 1, [new(255, 0, 0), new(0, 255, 0)], isSmooth: false), new Vector2(0.25f, 0), 1);
        paint.BeginFrame();
        paint.Floor.Sprite(sprite, x: 2 * Cell, y: 1 * Cell, width: 2 * Cell, Color.White);
        paint.Floor.Sprite(sprite, x: 2 * Cell, y: 3 * Cell, width: 2 * Cell, Color.White, flipX: true);
        // The anchor of this sprite is the middle of its right edge. Turned by 90 degrees, this edge is the upper one.
        paint.Floor.Sprite(sprite, x: 6 * Cell, y: 2 * Cell, width: 2 * Cell, Color.White, rotation: MathF.PI / 2, anchorX: 1, anchorY: 0.5f);
        paint.EndFrame();

        var picture = DrawFrame();
        // The first sprite, and its mirror image.
        Assert.Equal([Red, Green], [GetColor(picture, 1.5f, 1.5f), GetColor(picture, 2.5f, 1.5f)]);
        Assert.Equal([Green, Red], [GetColor(picture, 1.5f, 3.5f), GetColor(picture, 2.5f, 3.5f)]);
        // The turned sprite is red below and green above. It ends at y = 2.
        Assert.Equal([Red, Green, Color.Black], [GetColor(picture, 6, 0.5f), GetColor(picture, 6, 1.5f), GetColor(picture, 6, 2.5f)]);
    }

    [Fact]
    public void AnAddedSpriteCanBeChanged()
    {
        paint.BeginFrame();
        // The sprite begins at x = 7 and is one cell wide. Then it is made three times as wide.
        paint.Floor.Sprite(White, x: 7 * Cell, y: 4 * Cell, width: Cell, Color.White, anchorX: 0)!.Scale *= new Vector2(3, 1);
        // Without a width or a sprite, nothing is painted, so the method returns null.
        Assert.Null(paint.Floor.Sprite(White, 0, 0, width: 0, Color.White));
        Assert.Null(paint.Floor.Sprite(sprite: null, 0, 0, width: 9, Color.White));
        paint.EndFrame();
        var picture = DrawFrame();
        Assert.Equal([Color.White, Color.Black], [GetColor(picture, 9.5f, 4.5f), GetColor(picture, 6.5f, 4.5f)]);
    }

    [Fact]
    public void GroundShapesAreFlattened()
    {
        // A ring on the ground is lower than it is wide, because the ground is seen at an angle. RingG draws a circular ring.
        paint.BeginFrame();
        paint.Floor.Zone(3 * Cell, 4 * Cell, innerRadius: 1.5f * Cell, outerRadius: 2.5f * Cell, Red);
        paint.Floor.RingG(8 * Cell, 4 * Cell, innerRadius: Cell, outerRadius: 1.8f * Cell, Green, Green);
        paint.EndFrame();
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
    public void ClippedDiscsHaveALimitedRadius(bool isClipped)
    {
        paint.BeginFrame();
        paint.Floor.Clip = isClipped;
        // Larger than the picture, so that the rectangle itself hides nothing.
        paint.Floor.ClipRect = new Rect(-9999, -9999, 99999, 99999);
        // The disc contains the point that is checked, 24 cells from its middle. If it is clipped, its radius is limited to 18.5 cells, because
        // the screen normally ends before that.
        paint.Floor.Zone(-15 * Cell, 4 * Cell, innerRadius: 0, outerRadius: 5000, Red);
        paint.EndFrame();
        Assert.Equal(isClipped ? Color.Black : Red, GetColor(DrawFrame(), -15 + 24, 4));
    }

    /// <summary>Moves the camera close to lines that begin at x = 0, so that it shows their whole length and a margin.</summary>
    private void ZoomInOnLines(float lineLengthInCells)
    {
        const float PictureHeightPerWidth = 0.8f;
        Camera.Object.Position = new Vector2(lineLengthInCells / 2, 1.5f);
        Camera.HalfHeight = lineLengthInCells / 2 * PictureHeightPerWidth + 0.5f;
    }

    private static void DrawBox(BossPaint.Layer layer, float x, float y, float w, float h, Color color) =>
        layer.RoundRect(x * Cell, y * Cell, rotation: 0, 0, 0, w * Cell, h * Cell, radius: 0, color);

    private static void AddFigure(float x, float y, Color color)
    {
        var figure = new SceneObject("figure", SceneTree.Scene) { Position = new Vector2(x, y) };
        figure.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        // The sprite is four units high and begins one unit below the feet.
        figure.Add<SpriteView>(v => (v.Sprite, v.Color) = (new Sprite("tall", Texture.White, new Vector2(0, 0.25f), 1), color));
        figure.Scale = new Vector2(1, 4);
    }

    private static Color GetColor(Texture picture, float x, float y) => GetPixel(picture, x, y).ToColor();

    private bool IsLit(Texture picture, float x, float y)
    {
        var at = Camera.WorldToViewport(new Vector2(x, y)) * new Vector2(picture.Width, picture.Height);
        return picture[(int)at.X, (int)at.Y].R > 0;
    }
}
