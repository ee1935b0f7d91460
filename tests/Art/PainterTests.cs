using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class PainterTests : PictureTest
{
    // Painter units for each world unit. The camera shows a world unit as ten pixels.
    private const float Unit = GameUnits.HtmlCellPx;

    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);
    private static readonly Sprite White = new("white", Texture.White, default, 1);

    private readonly BossPaint paint;

    public PainterTests() => paint = new SceneObject("paint", SceneTree.Scene).Add<BossPaint>();

    [Fact]
    public void ShapesSpritesAndTextsAreDrawnInTheOrderOfTheCalls()
    {
        paint.Init();
        paint.BeginFrame();
        BossPaint.Layer[] layers = [paint.Floor, paint.Over, paint.Actor(8 * Unit, 0)];
        // Add the shapes of the three layers alternately, so that they aren't stored one layer after the other.
        for (var i = 0; i < 3; i++) DrawBox(layers[i], 3 * i, 1, 2, 2, Red);
        for (var i = 0; i < 3; i++) layers[i].Sprite(White, (3 * i + 1) * Unit, 1 * Unit, Unit, Green, anchorX: 0);
        for (var i = 0; i < 3; i++) DrawBox(layers[i], 3 * i + 1.5f, 1, 1, 0.5f, Blue);
        paint.EndFrame();
        var picture = DrawFrame();
        for (var i = 0; i < 3; i++)
            Assert.Equal([Red, Green, Blue], [GetColor(picture, 3 * i + 0.5f, 1.2f), GetColor(picture, 3 * i + 1.2f, 1.2f), GetColor(picture, 3 * i + 1.7f, 1.2f)]);
    }

    [Fact]
    public void ActorLayersAreSortedWithCharactersBetweenFloorAndOverlay()
    {
        AddCharacter(1, 2, Green);
        paint.Org = new Vector2(Unit, 0);
        paint.BeginFrame();
        DrawBox(paint.Over, 0, 4, 1, 1, Blue);
        DrawBox(paint.Actor(0, 2 * Unit + 0.1f), 0, 2, 1, 1, Red);
        DrawBox(paint.Actor(0, 2 * Unit - 0.1f), 0, 3, 1, 1, Red);
        // Paint more sprites than there are sorting orders for the floor.
        for (var i = 0; i < 60; i++)
        {
            paint.Floor.Sprite(White, 0, 1 * Unit, Unit, Blue, anchorX: 0);
            paint.Floor.Sprite(White, 0, 5 * Unit, Unit, Blue, anchorX: 0);
        }
        paint.EndFrame();
        var picture = DrawFrame();
        Assert.Equal([Green, Green, Red, Blue, Blue], [.. new[] { 1.5f, 2.5f, 3.5f, 4.5f, 5.5f }.Select(y => GetColor(picture, 1.5f, y))]);
    }

    [Fact]
    public void PaintingOutsideOfTheSceneIsLoggedAsAnError()
    {
        var asleep = new SceneObject("Nowhere").Add<BossPaint>();
        for (var i = 0; i < 2; i++) asleep.Clear();
        ExpectedProblems = 1;
    }

    [Fact]
    public void OnlyTheLastFrameIsVisibleUntilItIsCleared()
    {
        paint.Clear();
        foreach (var count in new[] { 3, 1, 2, 0 })
        {
            paint.BeginFrame();
            if (count > 0) DrawBox(paint.Floor, 0, 0, 1, 1, Red);
            for (var i = 0; i < count; i++) DrawBox(paint.Actor(0, 0), i, 2, 1, 1, Green);
            paint.EndFrame();
            var picture = DrawFrame();
            Assert.Equal(count, Enumerable.Range(0, 4).Count(i => GetColor(picture, i + 0.5f, 2.5f) == Green));
            Assert.Equal(count > 0 ? Red : Color.Black, GetColor(picture, 0.5f, 0.5f));
        }
        paint.BeginFrame();
        paint.Over.Text("I", 5 * Unit, 3 * Unit, 4 * Unit, Red);
        paint.EndFrame();
        Assert.Contains(new Pixel(255, 0, 0), DrawFrame().Pixels.ToArray());
        paint.Clear();
        Assert.All(DrawFrame().Pixels.ToArray(), p => Assert.Equal(new Pixel(0, 0, 0), p));
    }

    /// <summary>At its own position the text would be outside of the allowed area, and it would be too wide.</summary>
    [Fact]
    public void ATextStaysInsideTheGivenArea()
    {
        paint.BeginFrame();
        paint.Over.Text("IIIIIIIIIIII", 20 * Unit, -3 * Unit, 2 * Unit, Red, Rect.FromEdges(2 * Unit, 3 * Unit, 6 * Unit, 6 * Unit));
        paint.EndFrame();
        var picture = DrawFrame();
        List<(int X, int Y)> lit = [];
        for (var x = 0; x < 100; x++)
            for (var y = 0; y < 80; y++)
                if (IsLit(picture, x / 10f, y / 10f)) lit.Add((x, y));
        Assert.InRange(lit.Count, 50, 1200);
        Assert.All(lit, static dot => Assert.True(dot is { X: >= 19 and <= 61, Y: >= 29 and <= 61 }));
    }

    [Fact]
    public void ClippedShapesKeepTheirColourGradient()
    {
        paint.BeginFrame();
        var layer = paint.Floor;
        DrawBox(layer, 0, 0, 10, 1, Red);
        layer.Clip = true;
        layer.ClipRect = new Rect(2 * Unit, 0, 3 * Unit, 8 * Unit);
        layer.QuadG(new(0, 2 * Unit), new(10 * Unit, 2 * Unit), new(10 * Unit, 3 * Unit), new(0, 3 * Unit), Color.Black, Color.White, Color.White, Color.Black);
        layer.Line(0, 4.5f * Unit, 10 * Unit, 4.5f * Unit, Unit, Green);
        layer.Sprite(White, 0, 6 * Unit, 10 * Unit, Blue, anchorX: 0);
        layer.Clip = false;
        DrawBox(layer, 0, 1, 10, 1, Red);
        paint.EndFrame();
        var picture = DrawFrame();
        Assert.Equal([Red, Red, Blue], [GetColor(picture, 0.5f, 0.5f), GetColor(picture, 9.5f, 1.5f), GetColor(picture, 9.5f, 7)]);
        foreach (var y in (float[])[2.5f, 4.5f])
            Assert.Equal([Color.Black, Color.Black], [GetColor(picture, 1.9f, y), GetColor(picture, 5.1f, y)]);
        Assert.Equal(Green, GetColor(picture, 3, 4.5f));
        Assert.InRange(GetColor(picture, 4.95f, 2.5f).G, 0.47f, 0.52f);
    }

    [Theory]
    [InlineData(5, "#.##.##.")]
    [InlineData(-5, ".##.##.#")]
    [InlineData(50, "#.##.##.")]
    public void DashOffsetsMoveTheDashesBackwards(float off, string expected)
    {
        // Each character of the pattern stands for five painter units: dashes are ten long, and gaps are five.
        const float Dot = 5;
        paint.BeginFrame();
        var layer = paint.Floor;
        layer.DashLine(0, Unit, 8 * Dot, Unit, 0.4f * Unit, Red, 2 * Dot, Dot, off);
        layer.DashPolyline([new(0, 2 * Unit), new(3 * Dot, 2 * Unit), new(8 * Dot, 2 * Unit)], 0.4f * Unit, Red, 2 * Dot, Dot, off);
        paint.EndFrame();
        Camera.Object.Position = new Vector2(4 * Dot / Unit, 1.5f);
        Camera.HalfHeight = 4 * Dot / Unit * 0.8f + 0.5f;
        var picture = DrawFrame();
        foreach (var y in (float[])[1, 2])
            Assert.Equal(expected, string.Concat(Enumerable.Range(0, 8).Select(i => IsLit(picture, (i + 0.5f) * Dot / Unit, y) ? '#' : '.')));
    }

    [Fact]
    public void SpritesArePlacedByTheirAnchorAndCanBeChangedAfterwards()
    {
        // The left half is red, the right half green, and the pivot isn't in the middle.
        var sprite = new Sprite("two", Texture.From(2, 1, [new(255, 0, 0), new(0, 255, 0)], isSmooth: false), new Vector2(0.25f, 0), 1);
        paint.BeginFrame();
        paint.Floor.Sprite(sprite, 2 * Unit, 1 * Unit, 2 * Unit, Color.White);
        paint.Floor.Sprite(sprite, 2 * Unit, 3 * Unit, 2 * Unit, Color.White, flipX: true);
        paint.Floor.Sprite(sprite, 6 * Unit, 2 * Unit, 2 * Unit, Color.White, MathF.PI / 2, anchorX: 1, anchorY: 0.5f);
        paint.Floor.Sprite(White, 7 * Unit, 4 * Unit, Unit, Color.White, anchorX: 0)!.Scale *= new Vector2(3, 1);
        Assert.Null(paint.Floor.Sprite(sprite, 0, 0, 0, Color.White));
        Assert.Null(paint.Floor.Sprite(null, 0, 0, 9, Color.White));
        paint.EndFrame();
        var picture = DrawFrame();
        Assert.Equal([Red, Green], [GetColor(picture, 1.5f, 1.5f), GetColor(picture, 2.5f, 1.5f)]);
        Assert.Equal([Green, Red], [GetColor(picture, 1.5f, 3.5f), GetColor(picture, 2.5f, 3.5f)]);
        Assert.Equal([Red, Green, Color.Black], [GetColor(picture, 6, 0.5f), GetColor(picture, 6, 1.5f), GetColor(picture, 6, 2.5f)]);
        Assert.Equal([Color.White, Color.Black], [GetColor(picture, 9.5f, 4.5f), GetColor(picture, 6.5f, 4.5f)]);
    }

    [Fact]
    public void GroundShapesAreFlattenedAndHugeDiscsAreLeftOutWhileClipping()
    {
        paint.BeginFrame();
        paint.Floor.Zone(3 * Unit, 4 * Unit, 1.5f * Unit, 2.5f * Unit, Red);
        paint.Floor.RingG(8 * Unit, 4 * Unit, Unit, 1.8f * Unit, Green, Green);
        paint.EndFrame();
        var picture = DrawFrame();
        Assert.Equal([Color.Black, Red, Red, Color.Black], [GetColor(picture, 3, 4), GetColor(picture, 5, 4), GetColor(picture, 3, 5.5f), GetColor(picture, 3, 6)]);
        Assert.Equal([Color.Black, Green, Green], [GetColor(picture, 8, 4), GetColor(picture, 9.5f, 4), GetColor(picture, 8, 5.5f)]);

        // A disc with a radius over 1,600 pixels (18.5 world units) is left out while clipping.
        foreach (var clip in (bool[])[false, true])
        {
            paint.BeginFrame();
            paint.Floor.Clip = clip;
            paint.Floor.ClipRect = new Rect(-9999, -9999, 99999, 99999);
            paint.Floor.Zone(-15 * Unit, 4 * Unit, 0, 5000, Red);
            paint.EndFrame();
            Assert.Equal(clip ? Color.Black : Red, GetColor(DrawFrame(), 9, 4));
        }
    }

    private static void DrawBox(BossPaint.Layer layer, float x, float y, float w, float h, Color color) =>
        layer.RoundRect(x * Unit, y * Unit, 0, 0, 0, w * Unit, h * Unit, 0, color);

    private static void AddCharacter(float x, float y, Color color)
    {
        var figure = new SceneObject("figure", SceneTree.Scene) { Position = new Vector2(x, y) };
        figure.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        // High enough to cover everything that is painted in this test.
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
