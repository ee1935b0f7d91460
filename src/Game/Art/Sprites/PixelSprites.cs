using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>
/// Pictures written as rows of text, one character for each dot, and the other small sprites of crisp dots. A dot of a
/// glyph is five design pixels.
/// </summary>
public static partial class PixelSprites
{
    /// <summary>Dots of glyphs for each world unit.</summary>
    public const float DotsPerUnit = 17.28f;

    private const int LeastShadow = 4, ShadowHeight = 3;
    private static readonly Color Shade = Color.Black.WithAlpha(0.32f);

    /// <summary>A solid square, one unit wide.</summary>
    public static Sprite White => FxSprites.Get("px-white", MakeWhite);

    public static Sprite ShadowSprite => FxSprites.Get("px-shadow", MakeShadow);

    /// <summary>One unit across, with a soft rim of one pixel.</summary>
    public static Sprite Disc => FxSprites.Get("fx-disc", MakeDisc);

    /// <summary>A thin ring, one unit across.</summary>
    public static Sprite RingLine => FxSprites.Get("fx-ring-line", MakeRingLine);

    /// <summary>Makes it the flat shadow of something so many dots wide.</summary>
    public static void SetShadow(SpriteView sr, float widthDots)
    {
        sr.Sprite = ShadowSprite;
        sr.SlicedSize = new Vector2(MathF.Max(LeastShadow, widthDots), ShadowHeight) / DotsPerUnit;
    }

    /// <summary>The picture of an id: rows and colours count only at its first request.</summary>
    public static Sprite Glyph(string id, string[] rows, IReadOnlyDictionary<char, Color> palette) =>
        FxSprites.Get($"px-glyph-{id}", (rows, palette), static g => MakeGlyph(g.rows, g.palette));

    /// <summary>A sprite that stands on its bottom centre. Characters without a colour stay clear.</summary>
    /// <param name="rows">From the top; short ones end in clear dots.</param>
    /// <param name="palette">See <see cref="Palette"/>.</param>
    public static Sprite MakeGlyph(string[] rows, IReadOnlyDictionary<char, Color> palette)
    {
        var texture = NewTexture(rows.Max(static r => r.Length), rows.Length);
        for (var r = 0; r < texture.Height; r++)
            for (var x = 0; x < texture.Width; x++)
                if (palette.TryGetValue(x < rows[r].Length ? rows[r][x] : '.', out var color))
                    texture[x, texture.Height - 1 - r] = color.ToPixel();
        return new Sprite("glyph", texture, new Vector2(0.5f, 0), DotsPerUnit);
    }

    /// <summary>Reads colours written as "s#8d9886 S#66705f": a character, then its colour.</summary>
    public static Dictionary<char, Color> Palette(string text)
    {
        var palette = new Dictionary<char, Color>();
        foreach (var entry in text.Split(' '))
            if (entry.Length > 1) palette[entry[0]] = Color.Parse(entry[1..]);
        return palette;
    }

    /// <summary>Halves go up, below 0 too.</summary>
    internal static int JsRound(float v) => (int)MathF.Floor(v + 0.5f);

    public static Sprite MakeWhite() => new("white", Texture.White, new Vector2(0.5f), 1);

    public static Sprite MakeShadow()
    {
        var texture = NewTexture(3, 3);
        for (var i = 0; i < 3; i++) texture[i, 1] = texture[1, i] = Shade.ToPixel();
        return new Sprite("shadow", texture, new Vector2(0.5f), DotsPerUnit, Vector4.One);
    }

    public static Sprite MakeDisc() => FxSprites.Radial(64, static d => Math.Clamp((1 - d) * 32, 0, 1), Color.White);

    public static Sprite MakeRingLine() => FxSprites.Radial(256,
        static d => Math.Clamp((1 - d) * 128, 0, 1) * Math.Clamp((d - 63f / 65) * 128, 0, 1), Color.White);

    /// <summary>Clear, and made of crisp dots.</summary>
    private static Texture NewTexture(int width, int height) => new(width, height, "dots") { IsSmooth = false };
}
