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
    private static readonly Dictionary<char, Color> Palette = PixelSprites.ParsePalette("a#ff0000  b#00ff00 a#0000ff x");

    [Fact]
    public void ANameAlwaysReturnsTheSameSpriteAndPaintedOnesAreUsedFirst()
    {
        var made = 0;
        Sprite Make()
        {
            made++;
            return FxSprites.Radial(8, static _ => 1, Color.White);
        }
        var early = FxSprites.Get("test-early", Make);
        var dots = new Dots(2, 2);
        AssetLoader.Add("Atlas/test-made", () => new Atlas(AtlasPacker.Pack("test-made",
            [new AtlasSprite("test-early", Picture.PivotInMiddle(dots)), new AtlasSprite("test-painted", Picture.PivotInMiddle(dots))])), AtlasManager.AtlasLabel);
        var loading = AtlasManager.Instance.Load();
        while (loading.MoveNext()) RunFrames();

        Assert.Same(early, FxSprites.Get("test-early", Make));
        Assert.Same(AtlasManager.Instance.Find("test-painted"), FxSprites.Get("test-painted", Make));
        Assert.Equal((1, "test-early"), (made, early.Name));
        early.Texture.Dispose();
        Assert.Same(AtlasManager.Instance.Find("test-early"), FxSprites.Get($"test-{"early"}", Make, static m => m()));
        var joined = FxSprites.Get($"test-{1}-{'x'}", Make, static m => m());
        Assert.Same(joined, FxSprites.Get("test-1-x", Make));
        Assert.Equal((2, "test-1-x"), (made, joined.Name));
    }

    [Fact]
    public void RoundSpritesHaveTheRightOpacityAtEachDistance()
    {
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
            // Measure longer distances towards a corner, because the texture ends at a distance of 1 elsewhere.
            var (x, y) = distance > 1 ? (distance * 0.7071f, distance * 0.7071f) : (distance, 0);
            var found = sprite.Texture[Math.Min(half + (int)(x * half), 2 * half - 1), Math.Min(half + (int)(y * half), 2 * half - 1)].A / 255f;
            Assert.True(MathF.Abs(found - alpha) < 0.03f, $"{sprite} at {distance}: {found}, not {alpha}");
            Assert.Equal(Vector2.One, sprite.Size);
        }
    }

    [Fact]
    public void GlyphsAreReadFromTheTopRowAndHaveTheirPivotAtTheBottom()
    {
        var glyph = PixelSprites.MakeGlyph(["ab", "b", "..z"], Palette);
        Assert.Equal((3, 3, 1.5f, 0), (glyph.Texture.Width, glyph.Texture.Height, glyph.Pivot.X, glyph.Pivot.Y));
        Pixel blue = new(0, 0, 255), green = new(0, 255, 0);
        Assert.Equal([default, default, default, green, default, default, blue, green, default], glyph.Texture.Pixels.ToArray());
    }

    [Theory]
    [InlineData(0.024f, 0)]
    [InlineData(0.025f, 0)]
    [InlineData(0.125f, 2)]
    [InlineData(5, 24)]
    [InlineData(-1, 0)]
    public void MoundsRiseInSteps(float height, int step) => Assert.Equal(step, PixelSprites.MoundKey(height));

    [Theory]
    [InlineData(0, 16, 5, 6)]
    [InlineData(24, 36, 21, 28)]
    public void MoundsHaveTheHeightOfTheirStep(int step, int rows, int shoulder, int cap)
    {
        var texture = PixelSprites.MakeMound(step / 20f, Color.White, Color.Black).Texture;
        int Top(int x) => Enumerable.Range(0, texture.Height).Last(y => texture[x, y].A > 0);
        Assert.Equal((rows, shoulder, cap), (texture.Height, Top(15), Top(20)));
    }

    [Fact]
    public void MaterialsAreSquaresInTheirColourWithADarkRim()
    {
        var dirt = MatIcons.MakeSquare("dirt", MatIcons.Square.Ground).Texture;
        Assert.Equal(Color.Parse("#b28a65").ToPixel(), dirt[17, 17]);
        Assert.Equal(MatIcons.Edge.ToPixel(), dirt[2, 17]);
        Assert.Equal((byte)0, dirt[0, 0].A);
        Assert.Equal(new Pixel(204, 204, 204), MatIcons.MakeSquare("nothing", MatIcons.Square.Ui).Texture[32, 32]);
        Assert.Equal("mat-sq-nothing-f", MatIcons.Get("nothing", MatIcons.Square.Fly).Name);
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
    public void TheFurnaceLevelDependsOnTheCampLevel(int camp, int tier) => Assert.Equal(tier, PixelFurnace.Tier(camp));

    [Fact]
    public void ShrineArtKeepsItsSizesAndOutlinesHolesOnce()
    {
        Assert.Equal(ShrineArt.Get("shrine-touch").Texture.Pixels.ToArray(), ShrineArt.Get("shrine-awake").Texture.Pixels.ToArray());
        Assert.Equal(new Vector2(36, 38), ShrineArt.Get("rune").Area.Size);
        Assert.Equal(22, ShrineArt.Names.Select(ShrineArt.Get).Distinct().Count());

        var ring = new ShrineArt.Grid(7, 7);
        ring.Rect(1, 1, 5, 5, 's');
        ring.Rect(2, 2, 3, 3, '\0');
        ring.Outline();
        Assert.Equal([".ooooo.", "ossssso", "osoooso", "oso.oso", "osoooso", "ossssso", ".ooooo."], ring.Rows());
    }
}
