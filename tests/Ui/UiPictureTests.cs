/*
 * Draws small trees of UI elements into an off-screen target and checks the colours of single
 * pixels. Each test hands its elements to Draw, which puts them on a new canvas, runs the frame
 * loop, renders the canvas on black and returns the picture. The elements stand apart from each
 * other, so a checked pixel shows the effect of only one of them. Positions in the picture count
 * from the lower left, like those given to Pin.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Tests.Support;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Tests.Ui;

public sealed class UiPictureTests : PictureTest
{
    private static readonly Pixel Black = new(0, 0, 0);
    private static readonly Pixel White = new(255, 255, 255);
    private static readonly Pixel Red = new(255, 0, 0);
    private static readonly Color RedColor = new(1, 0, 0);

    /// <summary>
    /// Stretched to a width of 20, each of the two pixels covers 10 columns. As a mask at x = 100,
    /// it shows its child from 100 to 109 and hides it from 110 to 119. Without smoothing, the edge
    /// between them stays sharp.
    /// </summary>
    private readonly Sprite leftHalfOpaque = new("half", Texture.FromPixels(2, 1, [Pixel.White, Pixel.Clear], "half", isSmooth: false), default, 1);

    [Fact]
    public void ClipsMasksFadesAndShadowsAreDrawn()
    {
        // Six elements of 20 × 20, side by side at x = 0, 100, 200 and so on.
        // The red child is larger than its parent, which clips it. Only their common area is visible.
        UiNode clipped = Layer().Pin(Align.LowerLeft, 0, 0, 20, 20).WithComponent(new ClipArea())
            .WithChildren(ColorArea(RedColor).Pin(Align.LowerLeft, 10, 10, 50, 50));
        // The mask itself is nearly transparent, which doesn't matter for its child.
        UiNode masked = Icon(leftHalfOpaque, 20).Pin(Align.LowerLeft, 100, 0, 20, 20).WithComponent(new Mask())
            .Configure(m => (m.ShouldKeepAspect, m.Color) = (false, Color.White.Fade(0.004f)))
            .WithChildren(ColorArea(RedColor).FillParent());
        // The opacities of two fade groups are multiplied.
        UiNode faded = Layer().Pin(Align.LowerLeft, 200, 0, 20, 20).WithComponent(new FadeGroup { Alpha = 0.6f }).WithChildren(
            Layer().FillParent().WithComponent(new FadeGroup { Alpha = 0.5f }).WithChildren(ColorArea(Color.White).FillParent()));
        // An invisible element 20 pixels higher than the others, whose shadow is visible below it.
        UiNode shadow = ColorArea(Color.White.Fade(0)).Pin(Align.LowerLeft, 300, 20, 20, 20)
            .WithComponent(new Shadow { Offset = new Vector2(0, -20), Color = RedColor });
        // Half of the 20 rows are filled, so y = 5 is white and y = 15 keeps the black background.
        UiNode filledUp = ColorArea(Color.White).Pin(Align.LowerLeft, 400, 0, 20, 20).Configure(i => (i.Mode, i.FilledShare) = (ImageMode.FilledUp, 0.5f));
        // Half a turn from the top covers the right half, from x = 510. So both points at x = 515
        // are white, the low and the high one.
        UiNode filledClockwise = ColorArea(Color.White).Pin(Align.LowerLeft, 500, 0, 20, 20)
            .Configure(i => (i.Mode, i.FilledShare) = (ImageMode.FilledClockwise, 0.5f));
        var picture = Draw(clipped, masked, faded, shadow, filledUp, filledClockwise);

        (int X, int Y, Pixel Expected)[] points =
        [
            (5, 5, Black), (15, 15, Red), (25, 15, Black), (15, 25, Black), // clipped
            (102, 10, Red), (117, 10, Black), // masked
            (210, 10, new Color(0.6f * 0.5f, 0.6f * 0.5f, 0.6f * 0.5f).ToPixel()), // faded
            (310, 10, Red), (310, 30, Black), // shadow
            (410, 5, White), (410, 15, Black), // filled from below
            (505, 10, Black), (515, 4, White), (515, 16, White), // filled clockwise from the top
        ];
        foreach (var (x, y, expected) in points)
        {
            var pixel = picture[x, y];
            // The tolerance of 1 allows for rounding: the faded white is 0.6 × 0.5 × 255 = 76.5,
            // which isn't a whole number. Red and green are enough to tell black, red and white
            // apart.
            Assert.True(Math.Abs(pixel.R - expected.R) <= 1 && Math.Abs(pixel.G - expected.G) <= 1, $"{pixel} instead of {expected} at {x}, {y}");
        }
    }

    [Fact]
    public void FailingGraphicDoesNotAffectOthers()
    {
        ExpectedLoggedErrorCount = 1;
        var picture = Draw(
            Layer().Pin(Align.LowerLeft, 0, 0, 20, 20).WithComponent(new ThrowsAfterPainting { Color = RedColor }),
            ColorArea(Color.White).Pin(Align.LowerLeft, 30, 0, 20, 20));
        // The quad was added to the mesh before the exception, so it still appears.
        Assert.Equal(Red, picture[10, 10]);
        Assert.Equal(White, picture[40, 10]);
    }

    private Texture Draw(params ReadOnlySpan<UiNode> pieces)
    {
        var canvas = UiRect.Create("Canvas", SceneTree.SceneRoot).Object.Add<Canvas>();
        canvas.WithChildren(pieces);
        RunFrames();
        var target = new RenderTarget(750, 100);
        canvas.Draw(target.BeginDrawing(new Rect(0, 0, 750, 100), Color.Black));
        target.EndDrawing();
        // The tests read pixels by index from the returned target, so they are fetched here, after
        // drawing has ended.
        target.DownloadPixels();
        return target;
    }

    private sealed class ThrowsAfterPainting : MeshGraphic
    {
        protected override void Paint(Mesh mesh)
        {
            mesh.AddQuad(Area.LocalRect, Color);
            throw new InvalidOperationException("provoked");
        }
    }
}
