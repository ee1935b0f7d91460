using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class PetTests : GameTest
{
    // The names of frames begin with "a" for the attack, "w" for the walk, and "i" while the pet stands and breathes.
    [Theory]
    [InlineData("sprout", 0.1f, false, 0, "a0")]
    [InlineData("sprout", 0.11f, false, 0, "a1")]
    [InlineData("sprout", 0.919f, true, 0, "a8")]
    [InlineData("sprout", 0.921f, true, 0.3f, "w2")]
    [InlineData("sprout", 99, true, 0.6f, "w0")]
    [InlineData("horn", 99, false, 0.3f, "i1")]
    [InlineData("horn", 99, false, 0.5f, "i0")]
    public void TheRightAnimationFrameIsShown(string pet, float secondsSinceAttack, bool isWalking, float time, string frame)
    {
        // The seed 1 delays the breathing animation by one frame.
        var sprite = PixelPets.FrameFor(pet, secondsSinceAttack, isWalking, timeWalked: new Instant(time), time: new Instant(time), seed: 1)!;
        Assert.EndsWith("-" + frame, sprite.Name);
    }

    /// <summary>If a frame is wrong, the message tells whoever has painted it what to change.</summary>
    [Fact]
    public void EveryPetHasAllFramesWithValidColours()
    {
        var problems = new Problems();
        // Letters without a colour are painted in magenta. The opacity of these pixels doesn't matter.
        var unknown = new Pixel(255, 0, 255);
        foreach (var (pet, key, name) in PixelPets.GetAllFrames())
        {
            var pixels = PixelPets.Make(pet, key)!.Texture.Pixels.ToArray();
            problems.AddUnless(!pixels.Any(p => p.R == unknown.R && p.G == unknown.G && p.B == unknown.B), $"{name}: a letter of its picture has no colour");
            var dots = pixels.Count(static p => p.A > 0);
            problems.AddUnless(dots is >= 150 and <= 700, $"{name}: {dots} dots, the others have 150 to 700");
        }
        problems.AssertNone();
    }

    [Fact]
    public void UnknownPetsHaveNoSprite()
    {
        Assert.True(PixelPets.Has("sandwing"));
        Assert.Equal(22, PixelPets.Width("sandwing"));
        Assert.True(PixelPets.Floats("sandwing"));

        // Unknown pets have the default width.
        Assert.False(PixelPets.Has(null));
        Assert.Equal(20, PixelPets.Width("nobody"));
        Assert.False(PixelPets.Floats("nobody"));
        Assert.Null(PixelPets.FrameFor("nobody", secondsSinceAttack: 0, isWalking: false, timeWalked: default, time: default, seed: 0));
    }

    [Fact]
    public void APetThatIsPressedDownGetsWiderAndStaysOnTheGround()
    {
        // "i0" and "i1" are the frames of a pet that stands and breathes. In "a1" it crouches before it attacks.
        var (rest, pressed) = (FindBounds("sprout", "i0"), FindBounds("sprout", "a1"));
        Assert.Equal((rest.Bottom, rest.Top - 2), (pressed.Bottom, pressed.Top));
        Assert.True(pressed.Width > rest.Width);
        // A flying pet keeps its width while it breathes. It moves up and down.
        var (up, down) = (FindBounds("sandwing", "i0"), FindBounds("sandwing", "i1"));
        Assert.Equal((up.Bottom - 1, up.Width), (down.Bottom, down.Width));
    }

    private static Rect FindBounds(string pet, string frame)
    {
        var texture = PixelPets.Make(pet, frame)!.Texture;
        var dots =
            from y in Enumerable.Range(0, texture.Height)
            from x in Enumerable.Range(0, texture.Width)
            where texture[x, y].A > 0
            select (x, y);
        var all = dots.ToList();
        return Rect.FromEdges(all.Min(static d => d.x), all.Min(static d => d.y), all.Max(static d => d.x) + 1, all.Max(static d => d.y) + 1);
    }
}
