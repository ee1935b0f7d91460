using Lampwarren.Content.Painting;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

// Parts of the loading screen: more sky above the title picture, and the progress bar. The bar is a wick that burns towards a lamp.
public static partial class TitleArt
{
    /// <summary>Height of the loading screen's picture in pixels. It is large, because a narrow window shows more of the sky at the top.</summary>
    public const int LoadingScreenHeightPx = 834;

    /// <summary>The part of the title picture that gets brighter when the great lamp flares up, in pixels from the upper left.</summary>
    public const int GlowX = 30, GlowY = 200, GlowWidth = 316, GlowHeight = 396;

    public const int ProgressBarWidthPx = 190;

    private static readonly SkiaSharp.SKColor DarkViolet = Hex("#1c1030");

    /// <summary>Paints the title picture with more night sky above it.</summary>
    public static Dots PaintLoadingScreen()
    {
        var d = new Dots(TitlePictureWidthPx, LoadingScreenHeightPx).Rect(0, 0, TitlePictureWidthPx, LoadingScreenHeightPx, Sky);
        // Stars at places that look random. A few are larger.
        for (int i = 0; i < 26; i++)
        {
            int x = i * 131 % 367 + 3, y = i * 59 % (LoadingScreenHeightPx - TitlePictureHeightPx - 8) + 4;
            d.Rect(x, y, 1, 1, Hex("#b8a8e8"));
            if (i % 8 == 3) d.Rect(x - 1, y, 3, 1, Cream).Rect(x, y - 1, 1, 3, Cream);
        }
        return d.Paste(PaintTitlePicture(), 0, LoadingScreenHeightPx - TitlePictureHeightPx);
    }

    public static Dots PaintLampGlow() => PaintTitlePicture(glow: 1).Crop(GlowX, GlowY, GlowWidth, GlowHeight);

    public static Dots PaintEmptyProgressBar()
    {
        var d = new Dots(ProgressBarWidthPx + 6, 12);
        // Dark wood with a groove
        d.Rect(1, 0, ProgressBarWidthPx + 4, 12, DarkViolet).Rect(0, 1, ProgressBarWidthPx + 6, 10, DarkViolet);
        d.Rect(2, 2, ProgressBarWidthPx + 2, 8, Hex("#6d4a72")).Rect(2, 3, ProgressBarWidthPx + 2, 7, Hex("#4b3560"))
            .Rect(3, 3, ProgressBarWidthPx, 6, Hex("#2a1a3c"));
        // Wick in the groove, twisted like a rope
        for (int x = 0; x < ProgressBarWidthPx; x += 6) d.Rect(x + 4, 5, 4, 2, Hex("#7d5f86")).Rect(x + 5, 5, 2, 1, Hex("#a88aa8"));
        return d;
    }

    public static Dots PaintProgressFill() => new Dots(ProgressBarWidthPx, 6).Rect(0, 0, ProgressBarWidthPx, 6, Hex("#f58f3c"))
        .Rect(0, 0, ProgressBarWidthPx, 4, Hex("#ffb545")).Rect(0, 0, ProgressBarWidthPx, 3, Hex("#ffd868")).Rect(0, 0, ProgressBarWidthPx, 1, Hex("#fff0b0"));

    /// <summary>Paints the flame that moves along the progress bar, like the flame of a burning fuse. Its four frames are side by side.</summary>
    public static Dots PaintProgressFlame()
    {
        var d = new Dots(4 * 14, 18);
        for (int i = 0; i < 4; i++) d.Flames(7 + i * 14, 17, width: 10, height: 16, loopPosition: i / 4f, Fire.Gold);
        return d;
    }

    public static Dots PaintProgressLamp(bool isLit)
    {
        var d = new Dots(34, 34);
        if (isLit)
            foreach (var (r, a) in ((float, byte)[])[(16, 26), (12, 40)]) d.Oval(17, 19, r, r, LampYellow.WithAlpha(a));
        return d.PaintLayer(o =>
        {
            // Hook, roof, frame and foot
            o.Line(Brass, 1, 14, 10, 17, 6, 20, 10).Path(Brass, "M17 8 L24 13 L10 13 Z").Rect(11, 13, 12, 12, Brass).Rect(9, 25, 16, 3, Brass);
            // Glass with a flame, or with a reflection and the cold wick
            o.PaintOnPainted(m =>
            {
                m.Rect(13, 14, 8, 11, isLit ? LampYellow : Hex("#5a4a6a"));
                if (isLit) m.Oval(17, 20, 3, 4, White);
                else m.Rect(14, 15, 1, 5, Hex("#8a7a9a")).Rect(17, 21, 1, 4, Hex("#2a1a3c"));
            });
        }, shadeWidth: 1);
    }
}
