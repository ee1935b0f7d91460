using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Places;

/// <summary>Paints the palace hall for the comics that tell the story. One unit is one pixel.</summary>
public static class ComicHall
{
    private static readonly SKColor Stone = Hex("#8a77b4"), Gilt = Hex("#f3bd4d"), Wine = Hex("#7a2a5c"), Sky = Hex("#1f2656"),
        Rune = Hex("#8fd8ff"), Moon = Hex("#ffe9b0");

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        new("comic-hall", Picture.PivotAtFoot(PaintHall())),
        new("comic-pillar", Picture.PivotAtFoot(PaintPillar())),
        new("comic-candles", Picture.PivotAtFoot(PaintCandles())),
        new("comic-flame", Picture.PivotAtFoot(PaintFlame())),
        new("comic-lamp", Picture.PivotInMiddle(PaintLamp(isLit: false))),
        new("comic-lamp-lit", Picture.PivotInMiddle(PaintLamp(isLit: true))),
        new("comic-circle", Picture.PivotInMiddle(PaintMagicCircle())),
    ];

    /// <summary>Paints the back wall: bricks, two windows that show the sleeping town, and a banner between them.</summary>
    private static Dots PaintHall()
    {
        var d = new Dots(347, 388);
        var brick = Hex("#51426f");
        d.Rect(0, 0, 347, 388, Hex("#3a2e56"));
        for (var row = 0; row < 15; row++)
        {
            for (var i = -1; i < 9; i++)
            {
                // Of every six bricks, three have another shade and one has a crack.
                int x = i * 42 + row % 2 * 21, y = row * 27, kind = (i * 7 + row * 5 + 9) % 6;
                var c = kind switch { 0 => brick.Lighten(.06f), 1 => brick.Darken(.12f), 4 => brick.Darken(.06f), _ => brick };
                d.Rect(x + 1, y + 1, 40, 25, c).Rect(x + 1, y + 1, 40, 1, c.Lighten(.14f)).Rect(x + 1, y + 24, 40, 2, c.Darken(.22f))
                    .Rect(x + 40, y + 2, 1, 23, c.Darken(.15f));
                if (kind == 2) d.Rect(x + 8, y + 9, 5, 1, c.Darken(.2f)).Rect(x + 12, y + 10, 3, 1, c.Darken(.2f));
            }
        }
        // Make the wall darker towards the ceiling.
        d.SetPixels((x, y) => d[x, y].Darken(MathF.Max(0, .5f - y / 420f)));
        foreach (var x in (int[])[115, 232]) d.PaintAt(x, 214, degrees: 0, PaintWindow);
        d.PaintAt(173.5f, 40, 0, PaintBanner);
        return d;
    }

    private static void PaintWindow(Dots d)
    {
        const string arch = "M-24 0 L-24 -92 Q-22 -122 0 -138 Q22 -122 24 -92 L24 0 Z";
        // Stone frame
        d.Path(Ink, "M-31 3 L-31 -92 Q-28 -130 0 -147 Q28 -130 31 -92 L31 3 Z")
            .Path(Stone, "M-29.5 0 L-29.5 -92 Q-27 -128 0 -145 Q27 -128 29.5 -92 L29.5 0 Z")
            .Path(Stone.Lighten(.3f), "M-29.5 0 L-29.5 -92 Q-27 -128 0 -145 L0 -142 Q-24 -126 -27 -92 L-27 0 Z")
            .Path(Ink.Darken(.3f), "M-25.5 0 L-25.5 -92 Q-23 -124 0 -140 Q23 -124 25.5 -92 L25.5 0 Z");
        d.Path(Sky, arch);
        PaintInArch(o =>
        {
            // Stars and the moon
            o.Rect(-24, -50, 48, 50, Mix(Sky, Hex("#4f62b4"), .45f)).Rect(-24, -28, 48, 28, Mix(Sky, Hex("#6a7fd0"), .5f));
            foreach (var (x, y) in ((int, int)[])[(-18, -74), (-12, -48), (9, -66), (17, -84), (14, -46), (-5, -118), (-17, -98)]) o.Rect(x, y, 1, 1, Cream);
            o.Oval(1, -97, 15, 15, Mix(Sky, Moon, .2f)).Oval(1, -97, 12, 12, Moon).Oval(-3, -100, 3, 2.6f, Moon.Darken(.14f))
                .Oval(5, -93, 2.4f, 2, Moon.Darken(.14f)).Oval(3, -103, 1.6f, 1.4f, Moon.Darken(.1f));
            // Dark houses of the town, with light in a few windows
            var house = Hex("#141a3e");
            o.Path(house, "M-24 0 L-24 -16 L-18 -24 L-12 -16 L-8 -16 L-8 -26 L-5 -26 L-5 -18 L2 -18 L2 -32 L8 -40 L14 -32 L14 -14 L20 -14 L24 -19 L24 0 Z")
                .Path(house, "M3 -33 L3 -39 L6 -36 Z M13 -33 L13 -39 L10 -36 Z").Rect(-19, -12, 3, 4, Palette.LampYellow)
                .Rect(7, -26, 3, 4, Palette.LampYellow).Rect(17, -9, 2, 3, Palette.LampYellow.Darken(.3f));
        });
        // Window bars, and reflections on the glass
        d.Rect(-1, -139, 2, 139, Stone.Darken(.45f)).Rect(-24, -74, 48, 2, Stone.Darken(.45f)).Rect(-24, -36, 48, 2, Stone.Darken(.45f));
        PaintInArch(o => o.Path(Hex("#cfe0ff").WithAlpha(34), "M-24 -46 L-24 -62 L14 -100 L22 -100 Z M-10 -8 L-4 -8 L24 -36 L24 -42 Z"));
        // Window sill
        d.Rect(-34, -2, 68, 9, Ink).Rect(-33, -1, 66, 3, Stone.Lighten(.35f)).Rect(-33, 2, 66, 4, Stone);

        // Paints only inside the arch, so that nothing covers the window's frame.
        void PaintInArch(Action<Dots> paint)
        {
            d.Canvas.Save();
            using var path = SKPath.ParseSvgPathData(arch);
            d.Canvas.ClipPath(path);
            paint(d);
            d.Canvas.Restore();
        }
    }

    private static void PaintBanner(Dots d)
    {
        // Cloth
        d.Path(Ink, "M-31 3 L31 3 L31 172 L22 188 L11 174 L0 190 L-11 174 L-22 188 L-31 172 Z")
            .Path(Wine, "M-29 4 L29 4 L29 171 L22 184 L11 170 L0 186 L-11 170 L-22 184 L-29 171 Z")
            .Path(Wine.Lighten(.1f), "M-29 4 L-20 4 L-20 180 L-22 184 L-29 171 Z").Path(Wine.Darken(.25f), "M20 4 L29 4 L29 171 L22 184 L20 181 Z");
        d.Rect(-26, 4, 2, 167, Gilt.Darken(.2f)).Rect(24, 4, 2, 167, Gilt.Darken(.35f));
        // Paw, falling sparks, and small flames near the lower end of the banner
        d.Oval(0, 28, 7, 5.6f, Gilt).Oval(-8, 20, 2.6f, 3.4f, Gilt).Oval(-3, 16, 2.6f, 3.4f, Gilt).Oval(3, 16, 2.6f, 3.4f, Gilt).Oval(8, 20, 2.6f, 3.4f, Gilt);
        for (var i = 0; i < 5; i++) d.Rect(-1 - 3 * i, 40 + 6 * i, 3, 3, Gilt.Darken(.1f)).Rect(-1 + 3 * i, 40 + 6 * i, 3, 3, Gilt.Darken(.1f));
        foreach (var x in (int[])[-15, 0, 15])
            d.Path(Gilt, $"M{x} 138 Q{x + 6} 147 {x + 4} 152 Q{x} 157 {x - 4} 152 Q{x - 6} 147 {x} 138 Z").Oval(x, 151, 1.5f, 2.4f, Cream);
        // Pole
        d.Rect(-36, -1, 72, 7, Ink).Rect(-35, 0, 70, 2, Gilt.Lighten(.3f)).Rect(-35, 2, 70, 3, Gilt.Darken(.15f));
        foreach (var x in (int[])[-36, 36]) d.Oval(x, 2.5f, 5, 5, Ink).Oval(x, 2.5f, 4, 4, Gilt).Oval(x - 1, 1.5f, 1.4f, 1.4f, Cream);
    }

    /// <summary>Paints the great lamp: a globe with the face of a cat. The cat sleeps until somebody brings its light back.</summary>
    private static Dots PaintLamp(bool isLit)
    {
        var d = new Dots(66, 76);
        d.Canvas.Translate(33, 40);
        // Metal frame with a cat's ears
        d.PaintLayer(o => o.Path(Gilt, "M-25 -6 L-23 -32 L-9 -22 Q0 -25 9 -22 L23 -32 L25 -6 Q28 22 0 27 Q-28 22 -25 -6 Z"), shadeWidth: 2);
        var glass = isLit ? Hex("#ffd45a") : Hex("#2a2444");
        d.Oval(0, 1, 21, 20, Ink).Oval(0, 1, 19.5f, 18.5f, glass);
        if (isLit) d.Oval(0, 3, 15, 13, Hex("#ffec9a")).Oval(0, 5, 9, 8, Cream);
        else d.Oval(2, 6, 14, 10, Hex("#342c54")).Path(Hex("#5f5688"), "M-14 -3 Q-10 -13 -1 -14 L-1 -12 Q-8 -11 -12 -2 Z");
        // Face: open or closed eyes
        if (isLit)
            foreach (var x in (int[])[-8, 8]) d.Oval(x, 0, 2.4f, 3.6f, Hex("#8a4a2a")).Rect(x - 1, -2, 1, 2, White);
        else
            foreach (var x in (int[])[-8, 8]) d.Line(Hex("#b9a8d8"), 1.4f, x - 4, 1, x - 2, 3.5f, x + 2, 3.5f, x + 4, 1);
        if (isLit) d.Line(Hex("#8a4a2a"), 1.2f, -4, 6, -2, 8, 0, 6, 2, 8, 4, 6);
        // Hook and foot
        return d.Rect(-2, -36, 4, 10, Gilt.Darken(.2f)).Oval(0, 28, 7, 3, Gilt.Darken(.1f)).Outline();
    }

    private static Dots PaintPillar()
    {
        var d = new Dots(74, 400);
        d.Canvas.Translate(37, 400);
        var c = Stone;
        // Shaft of the pillar with five grooves, lit from the left
        d.Rect(-22, -340, 44, 322, c);
        for (var i = 0; i < 5; i++)
            d.Rect(-19 + i * 9, -340, 5, 322, i < 3 ? c.Lighten(.12f - i * .04f) : c.Darken(.05f * i)).Rect(-14 + i * 9, -340, 1, 322, c.Darken(.3f));
        d.Rect(-22, -340, 2, 322, c.Lighten(.3f)).Rect(17, -340, 5, 322, c.Darken(.34f));
        // Three joints, because the shaft is built of four stones
        foreach (var y in (int[])[-282, -140, -86]) d.Rect(-22, y, 44, 1, c.Darken(.4f)).Rect(-22, y + 1, 44, 1, c.Lighten(.2f));
        // Golden belt with paws
        d.Rect(-24, -216, 48, 14, Ink).Rect(-23, -215, 46, 12, Gilt).Rect(-23, -215, 46, 2, Gilt.Lighten(.5f)).Rect(-23, -205, 46, 2, Gilt.Darken(.3f));
        for (var x = -16; x <= 16; x += 16)
            d.Rect(x - 2, -209, 5, 3, Wine).Rect(x - 3, -212, 2, 2, Wine).Rect(x, -213, 2, 2, Wine).Rect(x + 3, -212, 2, 2, Wine);
        // Two blocks at the foot, and three at the top
        foreach (var (y, halfWidth, height) in ((int, int, int)[])[(-18, 26, 8), (-10, 31, 10), (-352, 26, 12), (-374, 31, 22), (-400, 37, 26)])
            d.Rect(-halfWidth, y, halfWidth * 2, height, c).Rect(-halfWidth, y, halfWidth * 2, 2, c.Lighten(.38f))
                .Rect(-halfWidth, y + height - 2, halfWidth * 2, 2, c.Darken(.4f)).Rect(halfWidth - 6, y + 2, 6, height - 4, c.Darken(.2f));
        // Dark triangles in the lower corners of the middle one of the three blocks at the top
        d.Path(c.Darken(.22f), "M-28 -372 L-4 -356 L-28 -356 Z M28 -372 L4 -356 L28 -356 Z").Line(c.Lighten(.3f), 1, -27, -371, -5, -356)
            .Line(c.Darken(.4f), 1, 27, -371, 5, -356);
        return d.Outline();
    }

    private static Dots PaintCandles()
    {
        var d = new Dots(70, 112);
        d.Canvas.Translate(35, 111);
        // Candle holder
        d.PaintLayer(o => o.Line(Gilt, 3, 0, -4, 0, -62).Line(Gilt, 2.6f, -21, -64, -21, -54, -14, -46, 0, -43, 14, -46, 21, -54, 21, -64)
            .Oval(0, -4, 14, 4, Gilt).Oval(0, -30, 4, 3, Gilt).Oval(0, -43, 4, 4, Gilt), shadeWidth: 1);
        // Three candles
        foreach (var (x, y) in ((int, int)[])[(-21, -64), (0, -64), (21, -64)])
        {
            var height = x == 0 ? 26 : 18;
            d.PaintLayer(o => o.Oval(x, y, 7, 2.4f, Gilt), shadeWidth: 1).PaintLayer(o => o.Rect(x - 4, y - height, 8, height, Cream), shadeWidth: 1);
            // Melted wax and the wick
            d.Path(Cream.Darken(.14f), $"M{x - 4} {y - height} h8 v6 l-2 -3 l-2 5 l-2 -6 Z").Rect(x, y - height - 3, 1, 3, Ink);
        }
        return d.Outline();
    }

    private static Dots PaintFlame()
    {
        var d = new Dots(12, 20);
        return d.Path(Hex("#ff9a3a"), "M6 0 C8 6 11.5 9 11 14 C10.6 18 8.5 19.6 6 19.6 C3.5 19.6 1.4 18 1 14 C.6 9 5 7 6 0 Z")
            .Path(Hex("#ffd95e"), "M6 6 C7.5 10 9 11 8.8 14.5 C8.6 17.4 7.4 18.6 6 18.6 C4.6 18.6 3.4 17.4 3.2 14.5 C3 11 5.4 10 6 6 Z")
            .Oval(6, 16, 1.6f, 2.2f, Cream);
    }

    /// <summary>Paints a magic circle as seen from above. The comic lays it flat and rotates it.</summary>
    private static Dots PaintMagicCircle()
    {
        var d = new Dots(248, 248);
        d.Canvas.Translate(124, 124);
        void PaintRing(float r, float w)
        {
            // The ring is a polygon. The line ends at the corner with which it begins.
            const int corners = 96;
            var xy = new float[2 * (corners + 1)];
            for (var i = 0; i <= corners; i++) (xy[i * 2], xy[i * 2 + 1]) = (r * MathF.Cos(i * MathF.Tau / corners), r * MathF.Sin(i * MathF.Tau / corners));
            d.Line(Rune, w, xy);
        }
        PaintRing(120, 4);
        PaintRing(112, 1.6f);
        PaintRing(84, 3);
        PaintRing(46, 2);
        // Star of two triangles
        for (var i = 0; i < 2; i++)
            d.PaintAt(0, 0, degrees: i * 60, q => q.Line(Rune, 2.4f, 0, -84, 72.7f, 42, -72.7f, 42, 0, -84));
        // Signs around the edge: cats' heads, drops and runes
        for (var i = 0; i < 12; i++)
            d.PaintAt(0, 0, i * 30, q =>
            {
                if (i % 3 == 0) q.Path(Cream, "M-9 -92 L-9 -105 L-4 -100 L4 -100 L9 -105 L9 -92 Z").Rect(-5, -97, 3, 3, Rune.Darken(.5f))
                    .Rect(3, -97, 3, 3, Rune.Darken(.5f));
                else if (i % 3 == 1) q.Path(Cream, "M0 -107 Q7 -98 4 -93 Q0 -89 -4 -93 Q-7 -98 0 -107 Z");
                else q.Line(Cream, 2.6f, -7, -92, 7, -92, -7, -104, 7, -104);
            });
        // Paw in the middle
        return d.Oval(0, 10, 19, 15, Cream).Oval(-21, -8, 7, 9, Cream).Oval(-8, -21, 7, 9, Cream).Oval(8, -21, 7, 9, Cream).Oval(21, -8, 7, 9, Cream);
    }
}
