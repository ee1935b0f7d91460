using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class PainterTests : PictureTest
{
    // Ten picture pixels for each unit, and so for each of these.
    private const float U = GameUnits.HtmlCellPx;

    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);
    private static readonly Sprite White = new("white", Texture.White, default, 1);

    private readonly BossPaint paint;

    public PainterTests() => paint = new SceneObject("paint", SceneTree.Scene).Add<BossPaint>();

    [Fact]
    public void ShapesSpritesAndTextsShowInTheOrderOfTheCallsWhateverTheLayer()
    {
        paint.Init();
        paint.BeginFrame();
        BossPaint.Layer[] layers = [paint.Floor, paint.Over, paint.Actor(8 * U, 0)];
        // Their shapes lie mixed in memory.
        for (var i = 0; i < 3; i++) Box(layers[i], 3 * i, 1, 2, 2, Red);
        for (var i = 0; i < 3; i++) layers[i].Sprite(White, (3 * i + 1) * U, 1 * U, U, Green, ax: 0);
        for (var i = 0; i < 3; i++) Box(layers[i], 3 * i + 1.5f, 1, 1, 0.5f, Blue);
        paint.EndFrame();
        var picture = Draw();
        for (var i = 0; i < 3; i++)
            Assert.Equal([Red, Green, Blue], [See(picture, 3 * i + 0.5f, 1.2f), See(picture, 3 * i + 1.2f, 1.2f), See(picture, 3 * i + 1.7f, 1.2f)]);
    }

    [Fact]
    public void ActorLayersStandAmongTheFiguresFloorBelowAndOverlayAbove()
    {
        Figure(1, 2, Green);
        paint.Org = new Vector2(U, 0);
        paint.BeginFrame();
        Box(paint.Over, 0, 4, 1, 1, Blue);
        Box(paint.Actor(0, 2 * U + 0.1f), 0, 2, 1, 1, Red);
        Box(paint.Actor(0, 2 * U - 0.1f), 0, 3, 1, 1, Red);
        // More than the floor has orders for.
        for (var i = 0; i < 60; i++)
        {
            paint.Floor.Sprite(White, 0, 1 * U, U, Blue, ax: 0);
            paint.Floor.Sprite(White, 0, 5 * U, U, Blue, ax: 0);
        }
        paint.EndFrame();
        var picture = Draw();
        Assert.Equal([Green, Green, Red, Blue, Blue], [.. new[] { 1.5f, 2.5f, 3.5f, 4.5f, 5.5f }.Select(y => See(picture, 1.5f, y))]);
    }

    [Fact]
    public void PaintingWhereNobodyCanSeeItIsAnError()
    {
        var asleep = new SceneObject("Nowhere").Add<BossPaint>();
        for (var i = 0; i < 2; i++) asleep.Clear();
        ExpectedProblems = 1;
    }

    [Fact]
    public void OnlyTheLastFrameShowsAndClearWipesIt()
    {
        paint.Clear();
        foreach (var count in new[] { 3, 1, 2, 0 })
        {
            paint.BeginFrame();
            if (count > 0) Box(paint.Floor, 0, 0, 1, 1, Red);
            for (var i = 0; i < count; i++) Box(paint.Actor(0, 0), i, 2, 1, 1, Green);
            paint.EndFrame();
            var picture = Draw();
            Assert.Equal(count, Enumerable.Range(0, 4).Count(i => See(picture, i + 0.5f, 2.5f) == Green));
            Assert.Equal(count > 0 ? Red : Color.Black, See(picture, 0.5f, 0.5f));
        }
        paint.BeginFrame();
        paint.Over.Text("I", 5 * U, 3 * U, 4 * U, Red);
        paint.EndFrame();
        Assert.Contains(new Pixel(255, 0, 0), Draw().Pixels.ToArray());
        paint.Clear();
        Assert.All(Draw().Pixels.ToArray(), p => Assert.Equal(new Pixel(0, 0, 0), p));
    }

    /// <summary>Where it belongs there is no room for it, nor is it narrow enough.</summary>
    [Fact]
    public void ATextKeepsWithinTheRoomItIsGiven()
    {
        paint.BeginFrame();
        paint.Over.Text("IIIIIIIIIIII", 20 * U, -3 * U, 2 * U, Red, Rect.FromEdges(2 * U, 3 * U, 6 * U, 6 * U));
        paint.EndFrame();
        var picture = Draw();
        List<(int X, int Y)> lit = [];
        for (var x = 0; x < 100; x++)
            for (var y = 0; y < 80; y++)
                if (Lit(picture, x / 10f, y / 10f)) lit.Add((x, y));
        Assert.InRange(lit.Count, 50, 1200);
        Assert.All(lit, static dot => Assert.True(dot is { X: >= 19 and <= 61, Y: >= 29 and <= 61 }));
    }

    [Fact]
    public void WhatIsDrawnWhileClippingIsCutWithItsColoursBlended()
    {
        paint.BeginFrame();
        var layer = paint.Floor;
        Box(layer, 0, 0, 10, 1, Red);
        layer.Clip = true;
        layer.ClipRect = new Rect(2 * U, 0, 3 * U, 8 * U);
        layer.QuadG(new(0, 2 * U), new(10 * U, 2 * U), new(10 * U, 3 * U), new(0, 3 * U), Color.Black, Color.White, Color.White, Color.Black);
        layer.Line(0, 4.5f * U, 10 * U, 4.5f * U, U, Green);
        layer.Sprite(White, 0, 6 * U, 10 * U, Blue, ax: 0);
        layer.Clip = false;
        Box(layer, 0, 1, 10, 1, Red);
        paint.EndFrame();
        var picture = Draw();
        Assert.Equal([Red, Red, Blue], [See(picture, 0.5f, 0.5f), See(picture, 9.5f, 1.5f), See(picture, 9.5f, 7)]);
        foreach (var y in (float[])[2.5f, 4.5f])
            Assert.Equal([Color.Black, Color.Black], [See(picture, 1.9f, y), See(picture, 5.1f, y)]);
        Assert.Equal(Green, See(picture, 3, 4.5f));
        Assert.InRange(See(picture, 4.95f, 2.5f).G, 0.47f, 0.52f);
    }

    [Theory]
    [InlineData(5, "#.##.##.")]
    [InlineData(-5, ".##.##.#")]
    [InlineData(50, "#.##.##.")]
    public void DashesStartWithinTheirPeriodAndMarchBackwards(float off, string expected)
    {
        // A dot of the pattern is five pixels of the painter: dashes of ten, gaps of five.
        const float Dot = 5;
        paint.BeginFrame();
        var layer = paint.Floor;
        layer.DashLine(0, U, 8 * Dot, U, 0.4f * U, Red, 2 * Dot, Dot, off);
        layer.DashPolyline([new(0, 2 * U), new(3 * Dot, 2 * U), new(8 * Dot, 2 * U)], 0.4f * U, Red, 2 * Dot, Dot, off);
        paint.EndFrame();
        Camera.Object.Position = new Vector2(4 * Dot / U, 1.5f);
        Camera.HalfHeight = 4 * Dot / U * 0.8f + 0.5f;
        var picture = Draw();
        foreach (var y in (float[])[1, 2])
            Assert.Equal(expected, string.Concat(Enumerable.Range(0, 8).Select(i => Lit(picture, (i + 0.5f) * Dot / U, y) ? '#' : '.')));
    }

    [Fact]
    public void SpritesHangOnTheirAnchorAndCanStillBeChanged()
    {
        // Red on the left, green on the right, with a pivot off the middle.
        var sprite = new Sprite("two", Texture.From(2, 1, [new(255, 0, 0), new(0, 255, 0)], smooth: false), new Vector2(0.25f, 0), 1);
        paint.BeginFrame();
        paint.Floor.Sprite(sprite, 2 * U, 1 * U, 2 * U, Color.White);
        paint.Floor.Sprite(sprite, 2 * U, 3 * U, 2 * U, Color.White, flipX: true);
        paint.Floor.Sprite(sprite, 6 * U, 2 * U, 2 * U, Color.White, MathF.PI / 2, ax: 1, ay: 0.5f);
        paint.Floor.Sprite(White, 7 * U, 4 * U, U, Color.White, ax: 0)!.Scale *= new Vector2(3, 1);
        Assert.Null(paint.Floor.Sprite(sprite, 0, 0, 0, Color.White));
        Assert.Null(paint.Floor.Sprite(null, 0, 0, 9, Color.White));
        paint.EndFrame();
        var picture = Draw();
        Assert.Equal([Red, Green], [See(picture, 1.5f, 1.5f), See(picture, 2.5f, 1.5f)]);
        Assert.Equal([Green, Red], [See(picture, 1.5f, 3.5f), See(picture, 2.5f, 3.5f)]);
        Assert.Equal([Red, Green, Color.Black], [See(picture, 6, 0.5f), See(picture, 6, 1.5f), See(picture, 6, 2.5f)]);
        Assert.Equal([Color.White, Color.Black], [See(picture, 9.5f, 4.5f), See(picture, 6.5f, 4.5f)]);
    }

    [Fact]
    public void GroundShapesAreSquashedRingsHaveHolesAndHugeDiscsAreCutOnlyWhenClipping()
    {
        paint.BeginFrame();
        paint.Floor.Zone(3 * U, 4 * U, 1.5f * U, 2.5f * U, Red);
        paint.Floor.RingG(8 * U, 4 * U, U, 1.8f * U, Green, Green);
        paint.EndFrame();
        var picture = Draw();
        Assert.Equal([Color.Black, Red, Red, Color.Black], [See(picture, 3, 4), See(picture, 5, 4), See(picture, 3, 5.5f), See(picture, 3, 6)]);
        Assert.Equal([Color.Black, Green, Green], [See(picture, 8, 4), See(picture, 9.5f, 4), See(picture, 8, 5.5f)]);

        // 1600 pixels are 18.5 units.
        foreach (var clip in (bool[])[false, true])
        {
            paint.BeginFrame();
            paint.Floor.Clip = clip;
            paint.Floor.ClipRect = new Rect(-9999, -9999, 99999, 99999);
            paint.Floor.Zone(-15 * U, 4 * U, 0, 5000, Red);
            paint.EndFrame();
            Assert.Equal(clip ? Color.Black : Red, See(Draw(), 9, 4));
        }
    }

    private static void Box(BossPaint.Layer layer, float x, float y, float w, float h, Color color) =>
        layer.RoundRect(x * U, y * U, 0, 0, 0, w * U, h * U, 0, color);

    private static void Figure(float x, float y, Color color)
    {
        var figure = new SceneObject("figure", SceneTree.Scene) { Position = new Vector2(x, y) };
        figure.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        // As tall as all that is painted here.
        figure.Add<SpriteView>(v => (v.Sprite, v.Color) = (new Sprite("tall", Texture.White, new Vector2(0, 0.25f), 1), color));
        figure.Scale = new Vector2(1, 4);
    }

    private static Color See(Texture picture, float x, float y) => At(picture, x, y).ToColor();

    private bool Lit(Texture picture, float x, float y)
    {
        var at = Camera.WorldToViewport(new Vector2(x, y)) * new Vector2(picture.Width, picture.Height);
        return picture[(int)at.X, (int)at.Y].R > 0;
    }
}
