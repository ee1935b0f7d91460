using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class RangeRingTests : PictureTest
{
    private readonly SpriteView ring;

    public RangeRingTests() : base(240, 200)
    {
        Shader.AddFrom(typeof(RangeRings).Assembly);
        ring = new SceneObject("ring", SceneTree.Scene) { Position = new Vector2(12.05f, 10.05f) }.Add<SpriteView>();
    }

    [Fact]
    public void TheQuadReachesThreePixelsBeyondTheLine()
    {
        RangeRings.Apply(ring, 100);
        Assert.Equal(209 / 86.4f, ring.Object.Scale.X, 0.0001f);
        Assert.Equal(155 / 86.4f, ring.Object.Scale.Y, 0.0001f);
        RangeRings.Apply(ring, 0.1f);
        Assert.Equal(10 / 86.4f, ring.Object.Scale.X, 0.0001f);
    }

    [Fact]
    public void ALineAroundATintedGroundLiesOnTheSquashedFloor()
    {
        ring.Color = new Color(1, 0, 0);
        RangeRings.Apply(ring, 864, 86.4f, 0, 0, 0, new Color(0, 0, 1, 0.5f));
        var picture = DrawFrame();
        Assert.Equal(new Pixel(255, 0, 0, 255), GetPixel(picture, 22, 10));
        Assert.Equal(new Pixel(255, 0, 0, 255), GetPixel(picture, 12, 17.3f));
        Assert.Equal(new Pixel(0, 0, 128, 255), GetPixel(picture, 12, 10));
        Assert.Equal(new Pixel(0, 0, 0, 255), GetPixel(picture, 12, 18.5f));
        Assert.Equal(new Pixel(0, 0, 0, 255), GetPixel(picture, 20.5f, 16.5f));
    }

    [Fact]
    public void DashesRunAlongTheLineWhenTheirStartMoves()
    {
        RangeRings.Apply(ring, 864, 86.4f, 86.4f, 86.4f, 0, Color.Clear);
        var before = GetPixel(DrawFrame("Dashes"), 22, 10.5f);
        RangeRings.Apply(ring, 864, 86.4f, 86.4f, 86.4f, 86.4f, Color.Clear);
        Assert.Equal((255, 0), (before.R, GetPixel(DrawFrame("DashesLater"), 22, 10.5f).R));
    }
}
