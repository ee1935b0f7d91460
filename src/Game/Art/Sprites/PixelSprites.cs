using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>
/// Makes glyphs and other small sprites of pixel art. A glyph is a sprite made from rows of text, with one character for each pixel.
/// </summary>
public static partial class PixelSprites
{
    /// <summary>Pixels of a glyph per world unit.</summary>
    public const float PixelsPerUnit = 17.28f;

    private const int MinShadowWidth = 4, ShadowHeight = 3;
    private static readonly Color ShadowColor = Color.Black.WithAlpha(0.32f);

    /// <summary>A solid white square with a width of one world unit.</summary>
    public static Sprite White => FxSprites.Get("px-white", MakeWhite);

    public static Sprite ShadowSprite => FxSprites.Get("px-shadow", MakeShadow);

    /// <summary>A white disc with a diameter of one world unit.</summary>
    public static Sprite Disc => FxSprites.Get("fx-disc", MakeDisc);

    /// <summary>A thin white ring with a diameter of one world unit.</summary>
    public static Sprite RingLine => FxSprites.Get("fx-ring-line", MakeRingLine);

    /// <summary>Shows a flat shadow. Its width is in pixels of a glyph, see <see cref="PixelsPerUnit"/>.</summary>
    public static void SetShadow(SpriteView view, float pixelWidth)
    {
        view.Sprite = ShadowSprite;
        view.NineSliceSize = new Vector2(MathF.Max(MinShadowWidth, pixelWidth), ShadowHeight) / PixelsPerUnit;
    }

    /// <summary>Returns the glyph with this id. It is made from the rows and colours of the first call; those of later calls are ignored.</summary>
    public static Sprite Glyph(string id, string[] rows, IReadOnlyDictionary<char, Color> palette) =>
        FxSprites.Get($"px-glyph-{id}", (rows, palette), static g => MakeGlyph(g.rows, g.palette));

    /// <summary>Makes a glyph whose pivot is in the middle of its lower edge. The first row is the highest one.</summary>
    public static Sprite MakeGlyph(string[] rows, IReadOnlyDictionary<char, Color> palette)
    {
        var texture = CreateTexture(rows.Max(static row => row.Length), rows.Length);
        for (var row = 0; row < texture.Height; row++)
        {
            for (var x = 0; x < texture.Width; x++)
            {
                // Short rows end with transparent pixels. Characters that aren't in the palette are transparent, too.
                var character = x < rows[row].Length ? rows[row][x] : '.';
                if (palette.TryGetValue(character, out var color)) texture[x, texture.Height - 1 - row] = color.ToPixel();
            }
        }
        return new Sprite("glyph", texture, new Vector2(0.5f, 0), PixelsPerUnit);
    }

    /// <summary>Reads colours from a text such as "s#8d9886 S#66705f", where each colour follows its character.</summary>
    public static Dictionary<char, Color> ParsePalette(string text)
    {
        var palette = new Dictionary<char, Color>();
        foreach (var entry in text.Split(' '))
            if (entry.Length > 1) palette[entry[0]] = Color.Parse(entry[1..]);
        return palette;
    }

    /// <summary>Rounds to the nearest whole number. Halves are rounded up, also below 0.</summary>
    internal static int RoundHalfUp(float v) => (int)MathF.Floor(v + 0.5f);

    public static Sprite MakeWhite() => new("white", Texture.White, new Vector2(0.5f), 1);

    public static Sprite MakeShadow()
    {
        var texture = CreateTexture(3, 3);
        for (var i = 0; i < 3; i++) texture[i, 1] = texture[1, i] = ShadowColor.ToPixel();
        return new Sprite("shadow", texture, new Vector2(0.5f), PixelsPerUnit, Vector4.One);
    }

    public static Sprite MakeDisc() => FxSprites.Radial(64, static d => Math.Clamp((1 - d) * 32, 0, 1), Color.White);

    public static Sprite MakeRingLine() => FxSprites.Radial(256,
        static d => Math.Clamp((1 - d) * 128, 0, 1) * Math.Clamp((d - 63f / 65) * 128, 0, 1), Color.White);

    /// <summary>Creates a transparent texture whose pixels stay sharp when it is enlarged.</summary>
    private static Texture CreateTexture(int width, int height) => new(width, height, "dots") { IsSmooth = false };
}
