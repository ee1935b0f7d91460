using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class FaceTests : FieldTest
{
    [Fact]
    public void APortraitWithoutAPaintingIsRenderedOnce()
    {
        Assert.Null(NpcFaces.Get("smith"));
        OpenField();
        // The hero's portrait is made first, because the heads-up display needs it.
        RunFrames(20);
        var ready = 0;
        NpcFaces.Ready += () => ready++;
        for (var i = 0; i < 5; i++)
        {
            Assert.Null(NpcFaces.Get("smith"));
            RunFrames();
        }
        Assert.Equal(0, ready);
        RunFrames(5);
        var face = NpcFaces.Get("smithIcon")!;
        Assert.Equal((1, new Vector2(192)), (ready, face.Area.Size));
        Assert.Same(face, NpcFaces.Get("smithTalk"));
        foreach (var nobody in new[] { null, "lantern", "mouse" }) Assert.Null(NpcFaces.Get(nobody));
        Assert.Null(NpcFaces.Get("trainer"));
        RunFrames(10);
        Assert.Equal((2, new Vector2(192)), (ready, NpcFaces.Get("trainer")!.Area.Size));
    }

    [Fact]
    public void APortraitIsRenderedAgainInANewField()
    {
        OpenField();
        NpcFaces.Get("hero");
        RunFrames(2);
        SceneTree.Open(new SceneObject("Empty"));
        RunFrames(20);
        OpenField();
        Assert.Null(NpcFaces.Get("hero"));
        RunFrames(10);
        Assert.NotNull(NpcFaces.Get("hero"));
    }

    [Fact]
    public void PortraitsAreScaledByWholeFactorsIgnoringTransparentPixels()
    {
        var source = Texture.From(4, 4, [.. Enumerable.Repeat(new Pixel(200, 0, 0), 4), .. new Pixel[12]]);
        var odd = new Texture(5, 5);
        Assert.Same(odd, NpcFaces.Shrink(odd, 2));
        var small = NpcFaces.Shrink(source, 2);
        Assert.Equal([new(200, 0, 0, 128), new(200, 0, 0, 128), default, default], small.Pixels.ToArray());
        Assert.False(source.IsAlive);
    }
}
