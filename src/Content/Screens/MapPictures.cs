using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Paints the paper, pins, rings and buttons of the world map.</summary>
// Coordinates are in pixels of the art, from the upper left of each image.
public static class MapPictures
{
    private const int PaperSizePx = 335;

    /// <summary>Width of the paper's painted edge. The map itself is visible inside of the edge.</summary>
    private const int PaperEdgeWidthPx = 24;

    private static readonly Tone Pin = Tone.Of("#3fae6a", "#8fe0a4", "#237a4a"), LockedPin = Tone.Of("#a4a4ac", "#d8d8de", "#74747e"),
        Flag = Tone.Of("#d9523f", "#ff9a80", "#9c2f2c"), Wind = Tone.Of("#8a5f48", "#f2d9ae", "#5e3f33");

    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        .. CreatePaperEdgeSprites(),
        new("map-pin-on", Picture.PivotAtFoot(PaintCatPin(Pin, Hex("#fff3d8")))),
        new("map-pin-locked", Picture.PivotAtFoot(PaintCatPin(LockedPin, Hex("#dcdcd6")))),
        new("map-pin-cross", Picture.PivotInMiddle(PaintCross())),
        new("map-camp", Picture.PivotAtFoot(PaintCamp())),
        new("map-horns", Picture.PivotInMiddle(PaintHornedBossRing())),
        new("map-way", Picture.PivotInMiddle(PaintArrow())),
        new("map-hint-ring", Picture.PivotInMiddle(PaintHintRing())),
        new("map-rose", Picture.PivotInMiddle(PaintWindRose())),
        UiIcons.CreateIcon("btn-edit", PaintPencil),
        UiIcons.CreateIcon("btn-trash", PaintTrash),
        UiIcons.CreateIcon("btn-here", PaintCrosshairs),
        UiIcons.CreateIcon("btn-zoom-in", d => PaintMagnifier(d, plus: true)),
        UiIcons.CreateIcon("btn-zoom-out", d => PaintMagnifier(d, plus: false)),
    ];

    /// <summary>
    /// Creates the four edges of the paper as separate sprites. A single sprite would include the transparent middle, and the game would have to
    /// draw that, too.
    /// </summary>
    private static AtlasSprite[] CreatePaperEdgeSprites()
    {
        const int Inner = PaperSizePx - 2 * PaperEdgeWidthPx;
        var sheet = PaintTornPaperFrame();
        return
        [
            new("map-paper-top", Picture.PivotInMiddle(sheet.Crop(0, 0, PaperSizePx, PaperEdgeWidthPx))),
            new("map-paper-bottom", Picture.PivotInMiddle(sheet.Crop(0, PaperSizePx - PaperEdgeWidthPx, PaperSizePx, PaperEdgeWidthPx))),
            new("map-paper-left", Picture.PivotInMiddle(sheet.Crop(0, PaperEdgeWidthPx, PaperEdgeWidthPx, Inner))),
            new("map-paper-right", Picture.PivotInMiddle(sheet.Crop(PaperSizePx - PaperEdgeWidthPx, PaperEdgeWidthPx, PaperEdgeWidthPx, Inner))),
        ];
    }

    private static Dots PaintTornPaperFrame()
    {
        // A frame of torn paper with a burnt line along its inner edge. The middle of the image stays empty.
        SKColor light = Hex("#f3dfb2"), shade = Hex("#dcb987"), edge = Hex("#a4703f"), spot = Hex("#e6cb98");
        var d = new Dots(PaperSizePx, PaperSizePx);
        return d.SetPixels((x, y) =>
        {
            var distanceToEdge = Math.Min(Math.Min(x, PaperSizePx - 1 - x), Math.Min(y, PaperSizePx - 1 - y));
            // The paper is wider near the corners, so that the empty middle has round corners.
            float toSide = PaperSizePx / 2f - MathF.Abs(x - PaperSizePx / 2f), toTopOrBottom = PaperSizePx / 2f - MathF.Abs(y - PaperSizePx / 2f),
                extraWidth = MathF.Max(0, (26 - toSide - toTopOrBottom) * 0.45f);
            // The diagonals divide the image into four triangles, one for each edge. "along" is the position along that edge.
            var isInLeftTriangle = x < y && x < PaperSizePx - 1 - y;
            var isInRightTriangle = x >= y && x >= PaperSizePx - 1 - y;
            var along = isInLeftTriangle || isInRightTriangle ? y : x;
            // Three waves of different lengths make the torn edge uneven.
            var paperWidth = 4.5f + 1.6f * GetTornEdgeWave(along, 23) + 0.9f * GetTornEdgeWave(along, 9) + 0.5f * GetTornEdgeWave(along, 4)
                + extraWidth;
            var isInEmptyMiddle = distanceToEdge > paperWidth;
            if (isInEmptyMiddle) return null;
            if (distanceToEdge > paperWidth - 1.2f) return edge;
            if (distanceToEdge > paperWidth - 2.4f) return shade;
            if (distanceToEdge == 0) return shade;
            return (x * 31 + y * 17) % 97 == 0 ? spot : light;
        });
    }

    private static float GetTornEdgeWave(int along, float waveLength) => MathF.Sin(along * MathF.Tau / waveLength + waveLength);

    /// <summary>Paints a map pin with cat's ears and an empty face, on which the game writes a number.</summary>
    private static Dots PaintCatPin(Tone t, SKColor face)
    {
        var d = new Dots(24, 36);
        // Pin
        d.Path(t.Main, "M2 1 L8 6 L16 6 L22 1 L23 14 Q23 22 12 35 Q1 22 1 14 Z")
            .PaintOnPainted(o => o.Path(t.Dark, "M20 2 L23 1 L23 16 Q22 24 12 35 L12 30 Q19 22 19 14 Z").Path(t.Light, "M2 2 L4 4 L4 16 Q3 14 2 13 Z"));
        // Pink insides of the ears
        d.Polygon(Hex("#ffb9a6"), 4, 4, 7, 7, 4, 9).Polygon(Hex("#ffb9a6"), 20, 4, 17, 7, 20, 9);
        // Round face without eyes and mouth, with a dark ring around it
        d.Oval(12, 15, 8.4f, 8.4f, t.Dark).Oval(12, 15, 7.6f, 7.6f, face);
        return d.Outline();
    }

    private static Dots PaintCross()
    {
        var d = new Dots(17, 17);
        return d.Oval(8.5f, 8.5f, 7.4f, 7.4f, Flag.Main).Oval(8, 7.6f, 6, 5.6f, Hex("#ef6a58"))
            .Line(White, 2.4f, 5.5f, 5.5f, 11.5f, 11.5f).Line(White, 2.4f, 11.5f, 5.5f, 5.5f, 11.5f).Outline();
    }

    private static Dots PaintCamp()
    {
        var d = new Dots(38, 40);
        // Large red pin
        d.Path(Flag.Main, "M19 2 Q36 3 36 17 Q36 28 24 32 L19 38 L14 32 Q2 28 2 17 Q2 3 19 2 Z")
            .PaintOnPainted(o => o.Path(Flag.Dark, "M32 6 Q36 12 35 20 Q32 30 23 32 L19 38 L17 36 Q30 28 32 16 Z")
                .Path(Flag.Light, "M5 12 Q8 4 18 4 Q9 6 7 14 Z"));
        // Night sky above a meadow
        d.Oval(19, 17, 14, 12.6f, Hex("#3f4a6c")).Path(Hex("#5f8f4c"), "M6 22 Q19 18 32 22 Q28 30 19 30 Q10 30 6 22 Z");
        // Tent with a flag, and four stars
        d.Polygon(Hex("#fff3d8"), 19, 9, 28, 25, 10, 25).Polygon(Hex("#d8b98e"), 19, 9, 28, 25, 23, 25)
            .Polygon(Hex("#4a3440"), 19, 15, 22, 25, 16, 25).Line(Gold, 1, 19, 6, 19, 10).Rect(19, 6, 4, 2, Gold)
            .Rect(9, 12, 1, 1, White).Rect(27, 10, 1, 1, White).Rect(12, 8, 1, 1, White).Rect(30, 15, 1, 1, White);
        return d.Outline();
    }

    /// <summary>Paints a ring with horns, which surrounds a boss on the map. It is white, so that the screen can tint it.</summary>
    private static Dots PaintHornedBossRing()
    {
        var d = new Dots(34, 42);
        d.Path(White, "M1 1 Q8 2 13 8 L6 13 Q1 8 1 1 Z M33 1 Q26 2 21 8 L28 13 Q33 8 33 1 Z");
        return d.Ring(17, 25, 15, White, 2.4f);
    }

    /// <summary>Paints an arrow that points to the right. It is grey, so that the screen can tint it.</summary>
    private static Dots PaintArrow() => new Dots(18, 14).Path(Hex("#ececec"), "M2 2 L16 7 L2 12 L6 7 Z")
        .PaintOnPainted(static o => o.Path(Hex("#a0a0a0"), "M16 7 L2 12 L4 9 Z").Path(White, "M3 3 L11 6 L7 6 Z")).Outline();

    private static Dots PaintHintRing()
    {
        const int Size = 51, Dashes = 20;
        const float radius = 24.4f, dashShare = 0.62f;
        return new Dots(Size, Size).SetPixels(static (x, y) =>
        {
            float dx = x - Size / 2, dy = y - Size / 2, distance = MathF.Sqrt(dx * dx + dy * dy);
            // 0 where a dash begins, nearly 1 where the gap after it ends. Adding 1 makes negative angles positive.
            var positionInDash = (MathF.Atan2(dy, dx) / MathF.Tau + 1) * Dashes % 1;
            return MathF.Abs(distance - radius) < 0.8f && positionInDash < dashShare ? White : null;
        });
    }

    /// <summary>Paints a compass rose with a cat's head at its north point.</summary>
    private static Dots PaintWindRose()
    {
        var d = new Dots(44, 58);
        const float middleX = 22, middleY = 36;
        // Long spikes, each half light and half dark. (x, y) is the tip.
        foreach (var (x, y) in new[] { (22f, 16f), (43f, 36f), (22f, 57f), (1f, 36f) })
        {
            // Leads from the middle to one side of the spike, at right angles to it: sideways for a spike that points up or down.
            var (sideX, sideY) = (Math.Sign(y - middleY) * 3.4f, Math.Sign(x - middleX) * 3.4f);
            d.Polygon(Wind.Light, middleX, middleY, middleX + sideX, middleY + sideY, x, y)
                .Polygon(Wind.Main, middleX, middleY, middleX - sideX, middleY - sideY, x, y);
        }
        // Short diagonal spikes. Each polygon has the corners of a small diamond around the middle, and then the tip (x, y).
        foreach (var (x, y) in new[] { (13f, 27f), (31f, 27f), (31f, 45f), (13f, 45f) })
            d.Polygon(Wind.Main, middleX, middleY - 3, middleX + 3, middleY, middleX, middleY + 3, middleX - 3, middleY, x, y);
        d.Oval(middleX, middleY, 3, 3, Flag.Main).Rect(21, 12, 2, 6, Wind.Light);
        // Cat's head.
        d.Path(Wind.Light, "M16 1 L19 4 L25 4 L28 1 L28 10 Q22 14 16 10 Z").Rect(19, 6, 1, 2, Wind.Dark).Rect(24, 6, 1, 2, Wind.Dark)
            .Rect(21, 8, 2, 1, Wind.Dark);
        return d.Outline(Wind.Dark);
    }

    private static void PaintPencil(Dots d) => d.PaintTurned(degrees: 45, x: 16, y: 16, static o => o
        .Rect(12, 7, 8, 18, Gold).Rect(12, 7, 3, 18, Hex("#ffe9a0")).Rect(18, 7, 2, 18, Hex("#dc9430"))
        .Rect(12, 4, 8, 3, Hex("#b8c4d4")).Rect(12, -1, 8, 5, Rose).Rect(12, -1, 3, 5, Hex("#ffc0cc"))
        .Polygon(Hex("#f6d8b0"), 12, 25, 20, 25, 16, 33).Polygon(Ink, 14.6f, 30, 17.4f, 30, 16, 33));

    /// <summary>Paints a bin with a fishbone sticking out.</summary>
    private static void PaintTrash(Dots d)
    {
        SKColor steel = Hex("#9aa6ba"), light = Hex("#ccd6e2"), dark = Hex("#6e7a92");
        d.Line(Cream, 1.6f, 16, 2, 16, 12).Line(Cream, 1.4f, 12, 6, 20, 4).Line(Cream, 1.4f, 12, 10, 20, 8).Line(Cream, 1.6f, 12, 1, 16, 4, 20, 1)
            .Polygon(steel, 6, 14, 26, 14, 24, 30, 8, 30).Polygon(light, 6, 14, 11, 14, 12, 30, 8, 30).Polygon(dark, 22, 14, 26, 14, 24, 30, 21, 30)
            .Rect(4, 11, 24, 4, steel).Rect(4, 11, 24, 1, light).Line(dark, 1, 14, 17, 14.6f, 28).Line(dark, 1, 18.5f, 17, 18, 28);
    }

    /// <summary>Paints the hero's head inside blue crosshairs, for the button that shows the hero on the map.</summary>
    private static void PaintCrosshairs(Dots d)
    {
        var blue = Hex("#3a8cff");
        d.Ring(16, 16, 12, blue, 2.4f).Oval(16, 16, 10, 10, Hex("#d9eaff"))
            .Rect(14, 0, 4, 7, blue).Rect(14, 25, 4, 7, blue).Rect(0, 14, 7, 4, blue).Rect(25, 14, 7, 4, blue)
            .Path(Hex("#f2a65a"), "M9 9 L13 12 L19 12 L23 9 L23 19 Q16 25 9 19 Z").Rect(12, 15, 2, 3, Ink).Rect(18, 15, 2, 3, Ink)
            .Rect(15, 18, 2, 1, Rose).Rect(13, 19, 6, 2, Cream);
    }

    private static void PaintMagnifier(Dots d, bool plus)
    {
        var blue = Hex("#2f78d8");
        d.Line(Hex("#74452f"), 6, 21, 22, 28, 29).Line(Hex("#b8764a"), 3.4f, 21, 21, 27.4f, 28)
            .Oval(13, 13, 12, 12, Gold).Oval(13, 13, 9.4f, 9.4f, Hex("#bfe4ff")).Path(White, "M6 12 Q6 6 12 5 Q8 8 8 13 Z").Rect(8, 11.5f, 10, 3, blue);
        if (plus) d.Rect(11.5f, 8, 3, 10, blue);
    }
}
