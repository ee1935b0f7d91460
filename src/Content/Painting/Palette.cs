using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>The colours that all pictures share, and how light and shade change a colour.</summary>
public static class Palette
{
    /// <summary>The outline of everything.</summary>
    public static readonly SKColor Ink = Hex("#513d48");

    /// <summary>Lamplight: what lit sides turn towards.</summary>
    public static readonly SKColor Sun = Hex("#fff6d8");

    /// <summary>What shaded sides turn towards.</summary>
    public static readonly SKColor Dusk = Hex("#3a1f4a");

    public static readonly SKColor White = SKColors.White;
    public static readonly SKColor Cream = Hex("#fff0d8");
    public static readonly SKColor Night = Hex("#3a2430");
    public static readonly SKColor Gold = Hex("#f6c552");
    public static readonly SKColor Leather = Hex("#7a4b3c");
    public static readonly SKColor Hide = Hex("#a06a4a");

    // What the world is made of.
    public static readonly SKColor Oak = Hex("#b87d4b");
    public static readonly SKColor Bark = Hex("#8a5840");
    public static readonly SKColor Hay = Hex("#f0c878");
    public static readonly SKColor Leaf = Hex("#7fb24c");
    public static readonly SKColor Fern = Hex("#4f8a48");
    public static readonly SKColor Rock = Hex("#938da2");
    public static readonly SKColor Slate = Hex("#6d6880");
    public static readonly SKColor Iron = Hex("#777b93");
    public static readonly SKColor Brass = Hex("#f3bd4d");
    public static readonly SKColor Lamp = Hex("#ffe27a");
    public static readonly SKColor Red = Hex("#d9523f");
    public static readonly SKColor Rose = Hex("#f08aa0");
    public static readonly SKColor Teal = Hex("#4a949c");

    public static SKColor Hex(string code) => SKColor.Parse(code);

    public static SKColor Lit(this SKColor c, float t = .3f) => Mix(c, Sun, t);

    public static SKColor Dim(this SKColor c, float t = .25f) => Mix(c, Dusk, t);

    /// <summary>From a to b; the opacity stays a's.</summary>
    public static SKColor Mix(SKColor a, SKColor b, float t) => new(
        (byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t),
        (byte)(a.Blue + (b.Blue - a.Blue) * t), a.Alpha);

    /// <summary>One colour seen through another.</summary>
    public static SKColor Over(SKColor top, SKColor under)
    {
        float a = top.Alpha / 255f, b = under.Alpha / 255f * (1 - a), sum = a + b;
        if (sum <= 0) return SKColors.Empty;
        byte Part(byte x, byte y) => (byte)MathF.Round((x * a + y * b) / sum);
        return new SKColor(
            Part(top.Red, under.Red), Part(top.Green, under.Green), Part(top.Blue, under.Blue), (byte)MathF.Round(sum * 255));
    }
}
