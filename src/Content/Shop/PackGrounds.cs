using Lampwarren.Content.Painting;
using Lampwarren.Content.Screens;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Shop;

/// <summary>Paints the backgrounds behind the figures that advertise the shop's packs. Banners show only the lower part of them.</summary>
// Coordinates are in pixels of the art, from the upper left. Glows and rays start behind the middle of the figure.
public static class PackGrounds
{
    private const int ImageWidthPx = 293, ImageHeightPx = 179;
    private const float FigureCentreX = 219, FigureCentreY = 96;

    /// <summary>There are no stars on the left, because the banner's texts are there and would be hard to read.</summary>
    private static readonly (int X, int Y)[] NightStars = [(187, 20), (160, 66), (268, 70), (250, 34), (284, 108), (176, 112)],
        WhirlStars = [(160, 38), (166, 84), (160, 122), (272, 140), (278, 60)];

    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        new("pack-ground-green", Picture.PivotInMiddle(PaintMeadow())), new("pack-ground-blue", Picture.PivotInMiddle(PaintNight())),
        new("pack-ground-teal", Picture.PivotInMiddle(PaintWhirlingRays())),
        new("pack-ground-purple", Picture.PivotInMiddle(PaintDawn())), new("pack-ground-coral", Picture.PivotInMiddle(PaintRoom())),
    ];

    private static Dots CreatePlainBackground(string colour) => new Dots(ImageWidthPx, ImageHeightPx).Rect(0, 0, ImageWidthPx, ImageHeightPx, Hex(colour));

    /// <summary>Paints rays around the centre. A <paramref name="bend"/> above 0 turns them into a whirl.</summary>
    private static Dots PaintRays(this Dots d, string colour, int count, float bend = 0, float centreY = FigureCentreY)
    {
        for (var i = 0; i < count; i++)
        {
            // The outline goes from the centre outward along one edge of the ray, and back along the other edge. Gaps are as wide as rays.
            const int pointsPerEdge = 8, pointDistance = 40, pointCount = 2 * pointsPerEdge + 1;
            // x and y of each point
            var outline = new float[2 * pointCount];
            for (var k = 0; k < pointCount; k++)
            {
                var isFirstEdge = k <= pointsPerEdge;
                var distance = (isFirstEdge ? k : 2 * pointsPerEdge - k) * pointDistance;
                // A bend turns the ray more and more on its way outwards.
                var (sin, cos) = MathF.SinCos((i + (isFirstEdge ? 0f : .5f)) * MathF.Tau / count + distance * bend);
                (outline[2 * k], outline[2 * k + 1]) = (FigureCentreX + distance * cos, centreY + distance * sin);
            }
            d.Polygon(Hex(colour), outline);
        }
        return d;
    }

    private static Dots PaintRoundGlow(this Dots d, string colour, byte strength, params ReadOnlySpan<float> radii)
    {
        foreach (var r in radii) d.Oval(FigureCentreX, FigureCentreY, r, r, Hex(colour).WithAlpha(strength));
        return d;
    }

    private static Dots PaintHills(this Dots d, float top, float waveHeight, string colour)
    {
        for (var x = 0; x < ImageWidthPx; x++)
        {
            // "top" also shifts the waves, so that the rows of hills differ.
            var y = MathF.Round(top - waveHeight * MathF.Abs(MathF.Sin(x * .047f + top)));
            d.Rect(x, y, 1, ImageHeightPx - y, Hex(colour));
        }
        return d;
    }

    private static Dots PaintMeadow()
    {
        var d = CreatePlainBackground("#3f9a4a").PaintRays("#55ab55", count: 14).PaintRoundGlow("#d8f08a", strength: 48, radii: [62, 47, 32])
            .PaintHills(top: 138, waveHeight: 10, "#328046").PaintHills(158, 8, "#28683c");
        string[] petals = ["#fff6e0", "#ff9ab0", "#ffe27a"];
        for (var i = 0; i < 13; i++) d.Rect(11 + i * 23, 163 + i * 7 % 11, 3, 3, Hex(petals[i % 3]));
        return d;
    }

    private static Dots PaintNight()
    {
        var d = CreatePlainBackground("#2f4f96");
        for (var i = 4; i > 0; i--) d.Oval(FigureCentreX, FigureCentreY + 26, 34 * i, 24 * i, Mix(Hex("#4577c4"), Hex("#2f4f96"), i / 5f));
        // Milky Way: a wavy band of stars. The remainders (%) make their positions look random.
        for (var i = 0; i < 150; i++)
        {
            var x = i * 61 % ImageWidthPx;
            var bandY = 44 - x * .12f + 14 * MathF.Sin(x * .03f);
            d.Rect(x, bandY + i * 37 % 19, 1, 1, Hex(i % 3 == 0 ? "#ffffff" : "#9ab8ee"));
        }
        foreach (var (x, y) in NightStars) d.PaintFourPointStar(x, y, 3, White);
        // Moon and hills.
        return d.Oval(156, 44, 14, 14, Hex("#ffe6a8")).Oval(162, 40, 13, 13, Hex("#3459a4")).PaintHills(top: 150, waveHeight: 4, "#2f3f7e")
            .PaintHills(162, 3, "#31326c");
    }

    private static Dots PaintWhirlingRays()
    {
        var d = CreatePlainBackground("#2f8a7e").PaintRays("#3f9c8e", count: 9, .012f).PaintRoundGlow("#d0fff0", strength: 60, radii: [54, 38, 22]);
        foreach (var (x, y) in WhirlStars) d.PaintFourPointStar(x, y, 3, White);
        return d;
    }

    private static Dots PaintDawn()
    {
        var d = CreatePlainBackground("#5c3fa8").PaintRays("#7450b8", count: 16, centreY: 112);
        for (var i = 3; i > 0; i--) d.Oval(FigureCentreX, 128, 50 * i, 34 * i, Hex("#b89af0").WithAlpha(70));
        d.Oval(FigureCentreX, 172, 100, 66, Hex("#d9a6d8")).Oval(FigureCentreX, 178, 72, 50, Hex("#ffd2b4"));
        // Two rows of clouds. The second one is farther right and lower. The remainders (%) make their sizes look random.
        foreach (var (colour, offsetX, offsetY) in new[] { ("#dccff8", 0, 4f), ("#fbf2ff", 17, 12f) })
            for (var i = 0; i < 10; i++) d.Oval(i * 33 + offsetX, 172 + offsetY - i * 5 % 9, 19 - i * 3 % 6, 14 - i * 2 % 5, Hex(colour));
        return d;
    }

    private static Dots PaintRoom()
    {
        var d = CreatePlainBackground("#e9705e");
        // Wallpaper with paw prints.
        for (var x = 0; x < ImageWidthPx; x += 24) d.Rect(x, 0, 12, ImageHeightPx, Hex("#e3675a"));
        for (var i = 0; i < 40; i++)
        {
            // Four rows of ten. Every second row is shifted by half the distance between two prints.
            var (row, column) = (i / 10, i % 10);
            var (x, y) = (12 + column * 30 + row % 2 * 15, 16 + row * 36);
            d.Oval(x, y, 2, 1.6f, Hex("#f08a74")).Rect(x - 3, y - 3, 1, 1, Hex("#f08a74")).Rect(x, y - 4, 1, 1, Hex("#f08a74"))
                .Rect(x + 2, y - 3, 1, 1, Hex("#f08a74"));
        }
        d.PaintRoundGlow("#ffd09a", strength: 44, radii: [82, 58, 36]);
        // Skirting board, floor and carpet.
        d.Rect(0, 146, ImageWidthPx, 5, Hex("#f6a288")).Rect(0, 151, ImageWidthPx, ImageHeightPx - 151, Hex("#b8423f"));
        for (var x = 42; x < ImageWidthPx; x += 52) d.Rect(x, 151, 1, ImageHeightPx - 151, Hex("#98343a"));
        return d.Oval(FigureCentreX, 167, 74, 9, Hex("#d8ecd8")).Oval(FigureCentreX, 167, 70, 7, Hex("#4a949c"))
            .Oval(FigureCentreX, 167, 60, 5, Hex("#5fb0b4"));
    }
}
