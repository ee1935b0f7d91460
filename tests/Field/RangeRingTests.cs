using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class RangeRingTests : PictureTest
{
    private const float CellPx = 86.4f;

    /// <summary>The ring is in the middle of the picture, which is 24 cells wide and 20 high.</summary>
    private readonly SpriteView ring;

    public RangeRingTests() : base(240, 200)
    {
        Shader.AddAssembly(typeof(RangeRings).Assembly);
        ring = new SceneObject("ring", SceneTree.SceneRoot) { Position = new Vector2(12.05f, 10.05f) }.Add<SpriteView>();
    }

    [Fact]
    public void TheSpriteOfARingReachesThreePixelsBeyondItsLine()
    {
        // The line is 3 pixels wide. Half of it is outside the radius, and three more pixels leave room for its soft edge.
        const float MarginPx = 1.5f + 3;
        RangeRings.Apply(ring, rPx: 100);
        // The ground is seen at an angle, so the ring is less high than wide.
        Assert.Equal(2 * (100 + MarginPx) / CellPx, ring.Object.Scale.X, 0.0001f);
        Assert.Equal(2 * (73 + MarginPx) / CellPx, ring.Object.Scale.Y, 0.0001f);
        // A radius is at least half a pixel.
        RangeRings.Apply(ring, rPx: 0.1f);
        Assert.Equal(2 * (0.5f + MarginPx) / CellPx, ring.Object.Scale.X, 0.0001f);
    }

    [Fact]
    public void ARingIsAnEllipseAndTintsTheGroundInside()
    {
        // The ring reaches 10 cells to the left and right, but only 7.3 up and down.
        ring.Color = new Color(1, 0, 0);
        RangeRings.Apply(ring, 10 * CellPx, widthPx: CellPx, dashPx: 0, gapPx: 0, dashOffsetPx: 0, fill: new Color(0, 0, 1, 0.5f));
        var picture = DrawFrame();
        Pixel line = new(255, 0, 0, 255), fill = new(0, 0, 128, 255), outside = new(0, 0, 0, 255);
        // The middle of the ring is at (12, 10). First check the right end and the top of the line.
        Assert.Equal(line, GetPixel(picture, 22, 10));
        Assert.Equal(line, GetPixel(picture, 12, 17.3f));
        Assert.Equal(fill, GetPixel(picture, 12, 10));
        // Above the ring, and to the upper right of it.
        Assert.Equal(outside, GetPixel(picture, 12, 18.5f));
        Assert.Equal(outside, GetPixel(picture, 20.5f, 16.5f));
    }

    [Fact]
    public void TheDashesOfARingMoveAlongItsLineWithTheirOffset()
    {
        // Dashes and gaps are one cell long. At first, a dash begins at the right end of the ring. Then they move on by one cell.
        RangeRings.Apply(ring, 10 * CellPx, widthPx: CellPx, dashPx: CellPx, gapPx: CellPx, dashOffsetPx: 0, fill: Color.Clear);
        var before = GetPixel(DrawFrame("Dashes"), 22, 10.5f);
        RangeRings.Apply(ring, 10 * CellPx, widthPx: CellPx, dashPx: CellPx, gapPx: CellPx, dashOffsetPx: CellPx, fill: Color.Clear);
        Assert.Equal((255, 0), (before.R, GetPixel(DrawFrame("DashesLater"), 22, 10.5f).R));
    }
}
