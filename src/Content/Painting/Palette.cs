using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>The colours that all sprites share, and functions that lighten, darken and mix colours.</summary>
public static class Palette
{
    /// <summary>Colour of all outlines.</summary>
    public static readonly SKColor Ink = Hex("#513d48");

    /// <summary>The colour that <see cref="Lighten"/> mixes into other colours.</summary>
    public static readonly SKColor Lamplight = Hex("#fff6d8");

    /// <summary>The colour that <see cref="Darken"/> mixes into other colours.</summary>
    public static readonly SKColor ShadowTint = Hex("#3a1f4a");

    public static readonly SKColor White = SKColors.White;
    public static readonly SKColor Cream = Hex("#fff0d8");
    public static readonly SKColor Night = Hex("#3a2430");
    public static readonly SKColor Gold = Hex("#f6c552");
    public static readonly SKColor Leather = Hex("#7a4b3c");
    public static readonly SKColor LightLeather = Hex("#a06a4a");

    // Materials.
    public static readonly SKColor Oak = Hex("#b87d4b");
    public static readonly SKColor Bark = Hex("#8a5840");
    public static readonly SKColor Hay = Hex("#f0c878");
    public static readonly SKColor Leaf = Hex("#7fb24c");
    public static readonly SKColor Fern = Hex("#4f8a48");
    public static readonly SKColor Rock = Hex("#938da2");
    public static readonly SKColor Slate = Hex("#6d6880");
    public static readonly SKColor Iron = Hex("#777b93");
    public static readonly SKColor Brass = Hex("#f3bd4d");
    public static readonly SKColor LampYellow = Hex("#ffe27a");
    public static readonly SKColor Red = Hex("#d9523f");
    public static readonly SKColor Rose = Hex("#f08aa0");
    public static readonly SKColor Teal = Hex("#4a949c");

    public static SKColor Hex(string code) => SKColor.Parse(code);

    public static SKColor Lighten(this SKColor c, float t = .3f) => Mix(c, Lamplight, t);

    public static SKColor Darken(this SKColor c, float t = .25f) => Mix(c, ShadowTint, t);

    /// <summary>Mixes two colours: t = 0 gives a, t = 1 gives b. The opacity is always that of a.</summary>
    public static SKColor Mix(SKColor a, SKColor b, float t) => new(
        (byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t),
        (byte)(a.Blue + (b.Blue - a.Blue) * t), a.Alpha);

    /// <summary>Returns the colour that is visible when a translucent colour lies on another one.</summary>
    public static SKColor BlendOver(SKColor top, SKColor under)
    {
        float a = top.Alpha / 255f, b = under.Alpha / 255f * (1 - a), sum = a + b;
        if (sum <= 0) return SKColors.Empty;
        byte Part(byte x, byte y) => (byte)MathF.Round((x * a + y * b) / sum);
        return new SKColor(Part(top.Red, under.Red), Part(top.Green, under.Green), Part(top.Blue, under.Blue), (byte)MathF.Round(sum * 255));
    }
}
