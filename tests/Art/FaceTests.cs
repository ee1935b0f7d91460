using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class FaceTests : FieldTest
{
    [Fact]
    public void ACharacterWithoutAPaintedFaceIsRenderedOnce()
    {
        // The atlas with the painted faces isn't loaded here, so the figures of the characters are rendered instead.
        // Only a hero in an open field can run the rendering, and it takes several frames. Until it is finished, Get returns null.
        Assert.Null(NpcFaces.Get("smith"));
        OpenField();
        // The hero's portrait is made first, because the heads-up display needs it.
        RunFrames(20);
        var ready = 0;
        NpcFaces.Ready += () => ready++;
        // Asking for the portrait while it is being rendered doesn't begin another one.
        for (var i = 0; i < 5; i++)
        {
            Assert.Null(NpcFaces.Get("smith"));
            RunFrames();
        }
        Assert.Equal(0, ready);
        RunFrames(5);
        // The names smith, smithIcon and smithTalk stand for the same portrait.
        var face = NpcFaces.Get("smithIcon")!;
        Assert.Equal(1, ready);
        Assert.Equal(new Vector2(192), face.Area.Size);
        Assert.Same(face, NpcFaces.Get("smithTalk"));
        // There are no characters with these names. So Ready is called only once more, for the trainer's portrait.
        foreach (var nobody in new[] { null, "lantern", "mouse" }) Assert.Null(NpcFaces.Get(nobody));
        Assert.Null(NpcFaces.Get("trainer"));
        RunFrames(10);
        Assert.Equal(2, ready);
        Assert.Equal(new Vector2(192), NpcFaces.Get("trainer")!.Area.Size);
    }

    [Fact]
    public void AnUnfinishedPortraitIsRenderedAgainAfterASceneChange()
    {
        OpenField();
        NpcFaces.Get("hero");
        // Leaving the field stops the unfinished portrait, so a later call of Get must begin another one.
        RunFrames(2);
        SceneTree.OpenScene(new SceneObject("Empty"));
        RunFrames(20);
        OpenField();
        Assert.Null(NpcFaces.Get("hero"));
        RunFrames(10);
        Assert.NotNull(NpcFaces.Get("hero"));
    }

    [Fact]
    public void ShrinkingAPortraitKeepsItsColours()
    {
        // Only the lowest row of this picture is opaque.
        var source = Texture.FromPixels(4, 4, [.. Enumerable.Repeat(new Pixel(200, 0, 0), 4), .. new Pixel[12]]);
        // 5 isn't a multiple of 2, so this picture stays as it is.
        var odd = new Texture(5, 5);
        Assert.Same(odd, NpcFaces.Shrink(odd, outSize: 2));
        var small = NpcFaces.Shrink(source, outSize: 2);
        // Half of the pixels that become one are transparent, so the result is half transparent. Its colour stays the same.
        Pixel halfTransparent = new(200, 0, 0, 128), transparent = default;
        Assert.Equal([halfTransparent, halfTransparent, transparent, transparent], small.Pixels.ToArray());
        // The large picture isn't needed any more, so it was deleted.
        Assert.False(source.IsAlive);
    }
}
