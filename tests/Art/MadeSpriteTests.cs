using Lampwarren.Bake;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Furnace;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Art;

public sealed class MadeSpriteTests : GameTest
{
    // "x" has no colour. "a" is defined twice, and the last definition counts.
    private static readonly Dictionary<char, Color> Palette = PixelSprites.ParsePalette("a#ff0000  b#00ff00 a#0000ff x");

    private int madeSpriteCount;

    [Fact]
    public void ASpriteIsMadeOnceUnlessAnAtlasContainsIt()
    {
        // "test-early" is made in code, because the atlas isn't loaded yet. The painted version must not replace it while its texture exists.
        var madeSprite = FxSprites.Get("test-early", MakeCountedSprite);
        var picture = Picture.PivotInMiddle(new Dots(2, 2));
        AtlasSprite[] paintedSprites = [new AtlasSprite("test-early", picture), new AtlasSprite("test-painted", picture)];
        AssetLoader.Add("Atlas/test-made", () => new Atlas(AtlasPacker.Pack("test-made", paintedSprites)), AtlasManager.AtlasLabel);
        var loading = AtlasManager.Instance.Load();
        while (loading.MoveNext()) RunFrames();

        Assert.Same(madeSprite, FxSprites.Get("test-early", MakeCountedSprite));
        Assert.Same(AtlasManager.Instance.Find("test-painted"), FxSprites.Get("test-painted", MakeCountedSprite));
        Assert.Equal(1, madeSpriteCount);
        Assert.Equal("test-early", madeSprite.Name);
        // When the texture of the made sprite is disposed, the painted one replaces it. The interpolated name calls the other overload of Get.
        madeSprite.Texture.Dispose();
        Assert.Same(AtlasManager.Instance.Find("test-early"), FxSprites.Get($"test-{"early"}", MakeCountedSprite, static make => make()));
        Assert.Equal(1, madeSpriteCount);
    }

    /// <summary>Interpolated strings call an overload that allocates no memory for the name.</summary>
    [Fact]
    public void BothOverloadsOfGetFindTheSameSprites()
    {
        var joined = FxSprites.Get($"test-{1}-{'x'}", MakeCountedSprite, static make => make());
        Assert.Same(joined, FxSprites.Get("test-1-x", MakeCountedSprite));
        Assert.Equal(1, madeSpriteCount);
        Assert.Equal("test-1-x", joined.Name);
    }

    [Fact]
    public void RoundSpritesHaveTheRightOpacityAtEachDistance()
    {
        // The distance is measured from the middle of the sprite. 1 is its edge.
        (Sprite Sprite, float Distance, float Alpha)[] cases =
        [
            (FxSprites.Hole, 0, 1), (FxSprites.Hole, 0.6f, 0.75f), (FxSprites.Hole, 0.99f, 0.02f),
            (FxSprites.Vignette, 0.55f, 0), (FxSprites.Vignette, 0.8f, 0.45f), (FxSprites.Vignette, 1.3f, 1),
            (FxSprites.Circle, 0.9f, 1), (FxSprites.Circle, 1.1f, 0), (FxSprites.SoftGlow, 0.5f, 0.5f),
            (PixelSprites.RingLine, 0.985f, 1), (PixelSprites.RingLine, 0.95f, 0),
        ];
        foreach (var (sprite, distance, alpha) in cases)
        {
            var half = sprite.Texture.Width / 2;
            // Measure from the middle to the right. The texture ends there at a distance of 1, so measure longer distances towards a corner.
            var direction = distance > 1 ? new Vector2(0.7071f) : Vector2.UnitX;
            var actualAlpha = sprite.Texture[GetPixelIndex(direction.X), GetPixelIndex(direction.Y)].A / 255f;
            Assert.True(MathF.Abs(actualAlpha - alpha) < 0.03f, $"{sprite} at {distance}: {actualAlpha}, not {alpha}");
            Assert.Equal(Vector2.One, sprite.Size);

            int GetPixelIndex(float component) => Math.Min(half + (int)(distance * component * half), 2 * half - 1);
        }
    }

    [Fact]
    public void GlyphsAreReadFromTheTopRowAndHaveTheirPivotAtTheBottom()
    {
        // Shorter rows are filled up with transparent pixels. Letters without a colour are transparent, too. In the palette, "a" is blue and "b" is green.
        var glyph = PixelSprites.MakeGlyph(["ab", "b", "..z"], Palette);
        Assert.Equal((3, 3), (glyph.Texture.Width, glyph.Texture.Height));
        Assert.Equal(new Vector2(1.5f, 0), glyph.PivotPx);
        Pixel blue = new(0, 0, 255), green = new(0, 255, 0), clear = default;
        // A texture begins with its lowest row.
        Assert.Equal(
        [
            clear, clear, clear, // "..z"
            green, clear, clear, // "b"
            blue, green, clear, // "ab"
        ], glyph.Texture.Pixels.ToArray());
    }

    [Theory]
    [InlineData(0.024f, 0)]
    [InlineData(0.025f, 0)]
    [InlineData(0.125f, 2)]
    [InlineData(5, 24)]
    [InlineData(-1, 0)]
    // A mound of height 1 has 20 steps. The highest possible mound has 24.
    public void MoundKeyIsTheHeightInTwentieths(float height, int key) => Assert.Equal(key, PixelSprites.MoundKey(height));

    // The height of a mound is counted in steps: 0 is a flat mound, and 20 is a full one. In the sprite, y grows upwards.
    [Theory]
    [InlineData(0, 16, 5, 6)]
    [InlineData(24, 36, 21, 28)]
    public void HigherMoundsHaveHigherSprites(int heightInSteps, int textureHeight, int topPixelYBesideMiddle, int topPixelYInMiddle)
    {
        var texture = PixelSprites.MakeMound(heightInSteps / 20f, Color.White, Color.Black).Texture;
        int FindTopPixelY(int x) => Enumerable.Range(0, texture.Height).Last(y => texture[x, y].A > 0);
        Assert.Equal(textureHeight, texture.Height);
        Assert.Equal(topPixelYBesideMiddle, FindTopPixelY(x: 15));
        Assert.Equal(topPixelYInMiddle, FindTopPixelY(x: 20));
    }

    [Fact]
    public void CraftingMaterialsAreSquaresInTheirColourWithADarkRim()
    {
        // The texture is 34 pixels wide. (17, 17) is its middle, (2, 17) on the square's rim, and (0, 0) outside of the round corner.
        var dirt = MatIcons.MakeSquare("dirt", MatIcons.Square.Ground).Texture;
        Assert.Equal(Color.Parse("#b28a65").ToPixel(), dirt[17, 17]);
        Assert.Equal(MatIcons.Edge.ToPixel(), dirt[2, 17]);
        Assert.Equal((byte)0, dirt[0, 0].A);
        // Unknown materials are grey. The square for screens (Ui) is 64 pixels wide, so this is its middle.
        Assert.Equal(new Pixel(204, 204, 204), MatIcons.MakeSquare("nothing", MatIcons.Square.Ui).Texture[32, 32]);
        // A sprite for materials that fly to the bag has a name that ends with the first letter of "Fly".
        Assert.Equal("mat-sq-nothing-f", MatIcons.Get("nothing", MatIcons.Square.Fly).Name);
        // Dirt has no painted icon, only its square.
        Assert.Null(MatIcons.Icon("dirt"));
    }

    [Theory]
    [InlineData(-3, 1)]
    [InlineData(5, 1)]
    [InlineData(6, 2)]
    [InlineData(8, 2)]
    [InlineData(9, 3)]
    [InlineData(10, 3)]
    [InlineData(11, 4)]
    public void TheFurnaceLevelDependsOnTheCampLevel(int campLevel, int furnaceLevel) => Assert.Equal(furnaceLevel, PixelFurnace.Tier(campLevel));

    [Fact]
    public void AllShrineSpritesExist()
    {
        // The shrine looks the same in the states "touch" and "awake", because the glowing rune of an awake shrine is a sprite of its own.
        Assert.Equal(ShrineArt.Get("shrine-touch").Texture.Pixels.ToArray(), ShrineArt.Get("shrine-awake").Texture.Pixels.ToArray());
        Assert.Equal(new Vector2(36, 38), ShrineArt.Get("rune").Area.Size);
        Assert.Equal(22, ShrineArt.Names.Select(ShrineArt.Get).Distinct().Count());
    }

    [Fact]
    public void AnOutlineAlsoGoesAroundHoles()
    {
        // A frame of the letter 's' with a hole of 3 × 3 pixels. The outline is painted with 'o'.
        var ring = new ShrineArt.Grid(7, 7);
        ring.Rect(1, 1, 5, 5, 's');
        ring.Rect(2, 2, 3, 3, '\0');
        ring.Outline();
        Assert.Equal([".ooooo.", "ossssso", "osoooso", "oso.oso", "osoooso", "ossssso", ".ooooo."], ring.Rows());
    }

    private Sprite MakeCountedSprite()
    {
        madeSpriteCount++;
        return FxSprites.Radial(8, static _ => 1, Color.White);
    }
}
