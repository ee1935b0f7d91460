/*
 * Builds two stage backgrounds and a small snowflake as named sprites. PaintAll is the entry: it
 * calls the painting methods, cuts the corners of both backgrounds and gives each result its
 * pivot. Each scene is painted from back to front on one Dots canvas: first the glow, then distant
 * things, light rays, ground and shrines, and last what hangs in front. Later strokes cover
 * earlier ones, so the order of the calls decides what stays visible.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Places;

/// <summary>Paints the backgrounds of the screen on which spirits give blessings. The origin is the upper left corner, and one unit is one pixel.</summary>
public static class BlessArt
{
    /// <summary>
    /// Only the light rays use GroundY. The ground strips are written out as 138 and 33, which is
    /// 171 - 138, and the path in RoundCorners repeats 293 and 171, so a new size must be carried
    /// to those places too.
    /// </summary>
    private const int ImageWidthPx = 293, ImageHeightPx = 171, GroundY = 138;

    private static readonly SKColor Ice = Hex("#a8e4fa");

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        new("bless-stage-forest", Picture.PivotInMiddle(RoundCorners(PaintForest()))),
        new("bless-stage-frost", Picture.PivotInMiddle(RoundCorners(PaintSnowyLandscape()))),
        new("shrine-flake", Snowflake.PaintPicture()),
    ];

    private static Piece Snowflake => new("shrine-flake", 15, 15, d => d.PaintAt(0, -6, degrees: 0, static q =>
    {
        // Each line runs through the centre from -6 to 6, so three turns of 0, 60 and 120 degrees
        // give six arms.
        for (var i = 0; i < 3; i++) q.PaintAt(0, 0, i * 60, static o => o.Line(Hex("#5ab4f0"), 1.6f, -6, 0, 6, 0)
            .Line(Hex("#5ab4f0"), 1, 3, -2, 5, 0, 3, 2).Line(Hex("#5ab4f0"), 1, -3, -2, -5, 0, -3, 2));
        q.Oval(0, 0, 1.6f, 1.6f, White);
    })) { OutlineColour = Hex("#2f66a0") };

    private static Dots PaintForest()
    {
        var (dark, light) = (Hex("#1f4a42"), Hex("#8fd88a"));
        var d = CreateGlowingBackground(dark, light);
        // Tree trunks
        foreach (var x in new[] { 34, 58, 88, 196, 226, 262 }) d.PaintOnPainted(m => m.Rect(x, 0, 8, 140, dark.Darken(.3f)));
        PaintLightRays(d, light, .16f);

        var grass = Hex("#3f8a4a");
        // The ground goes over the trunks, which reach down to 140, so no gap shows between trunk
        // and grass.
        d.Rect(0, 138, ImageWidthPx, 33, grass).Rect(0, 138, ImageWidthPx, 1, grass.Lighten(.35f)).Rect(0, 154, ImageWidthPx, 17, grass.Darken(.16f));
        // The remainder makes y jump between 144 and 155 instead of sloping: i = 1 gives 151 and i
        // = 2 gives 146.
        for (var i = 0; i < 16; i++) d.Tuft(8 + i * 18.4f, 144 + i * 7 % 12, maxHeight: 4, i % 2 == 0 ? Leaf : grass.Lighten(.2f), blades: 3);
        PasteShrine(d, "shrine-moss-awake", 46, 150);
        PasteShrine(d, "shrine-moss-awake", 247, 150);
        foreach (var (x, y, petal) in new[]
                 {
                     (8, 158, Rose), (98, 150, Rose), (112, 162, LampYellow), (146, 160, White), (180, 164, Rose), (192, 148, LampYellow),
                         (286, 160, LampYellow),
                 }) d.Flower(x, y, petal, radius: 2);

        d.PaintAt(0, 0, degrees: 0, PaintPalmLeaves);
        // A scale of -1 at the right edge mirrors the leaves of the left corner.
        d.PaintAt(ImageWidthPx, 0, 0, PaintPalmLeaves, scaleX: -1);
        return d;

        // Four leaves that fan out from the upper left corner
        static void PaintPalmLeaves(Dots o)
        {
            foreach (var (degrees, length) in new[] { (4, 40), (24, 44), (46, 42), (68, 34) })
                o.PaintAt(-4, -4, degrees, q => q.PaintLayer(l => l.Path(Fern, $"M0 0 Q{length / 2} -9 {length} 0 Q{length / 2} 8 0 0 Z")
                    .PaintOnPainted(m => m.Line(Fern.Lighten(.3f), 1, 0, 0, length - 4, 0)), shadeWidth: 1));
        }
    }

    private static Dots PaintSnowyLandscape()
    {
        var (dark, light) = (Hex("#2a4f86"), Hex("#a4dcf4"));
        var d = CreateGlowingBackground(dark, light);
        // Northern lights
        d.PaintOnPainted(m => m.Path(Mix(dark, Hex("#58c8b4"), .5f), "M0 32 Q60 22 120 36 Q190 50 293 26 L293 38 Q200 60 120 46 Q60 36 0 44 Z")
            .Path(Mix(dark, Hex("#9a86e0"), .55f), "M0 46 Q80 40 140 54 Q220 66 293 46 L293 54 Q210 76 130 64 Q70 52 0 60 Z"));
        PaintLightRays(d, light, .2f);

        // Snow with short lines at places that look random
        var snow = Hex("#d4f0fa");
        d.Rect(0, 138, ImageWidthPx, 33, snow).Rect(0, 138, ImageWidthPx, 1, White).Rect(0, 154, ImageWidthPx, 17, Hex("#a8d4ea"));
        // The remainders scatter the lines in the same way on each run: i = 4 gives x = 12 + 284 %
        // 270 = 26 and y = 144 + 20 = 164.
        for (var i = 0; i < 12; i++) d.Rect(12 + i * 71 % 270, 144 + i * 5 % 24, 7 + i % 4, 1, i % 3 == 0 ? Ice : White);
        foreach (var x in new[] { 46, 247 })
        {
            PasteShrine(d, "shrine-frost-pedestal", x, 152);
            // The crystal is pasted after its pedestal and 36 pixels higher, so it stands in front
            // where the two overlap.
            PasteShrine(d, "shrine-frost-crystal-awake", x, 116);
        }
        // Ice crystals
        foreach (var x in new[] { 96, 192 }) d.Shard(x, 160, halfWidth: 4, height: 15, degrees: -14, Ice).Shard(x + 8, 160, 4, 12, 12, Ice);
        // Icicles
        foreach (var (x, h) in new[]
                 {
                     (5, 14), (16, 9), (27, 28), (40, 12), (52, 20), (66, 15), (86, 30), (126, 16), (166, 26), (178, 10), (206, 31),
                     (220, 14), (232, 20), (246, 27), (258, 12), (267, 32), (285, 25),
                 })
            d.PaintLayer(o => o.Polygon(Ice.Lighten(.3f), x - 4, -2, x + 5, -2, x, h)
                .PaintOnPainted(m => m.Polygon(White, x - 4, -2, x - 1, -2, x - 1, h - 4)), shadeWidth: 0);
        // Snowflakes
        foreach (var (x, y) in new[] { (92, 52), (141, 24), (161, 44), (207, 60), (121, 90), (186, 96) }) d.Rect(x, y, 2, 2, White);
        return d;
    }

    /// <summary>Creates a background that is lightest in the middle.</summary>
    private static Dots CreateGlowingBackground(SKColor dark, SKColor light)
    {
        var d = new Dots(ImageWidthPx, ImageHeightPx).Rect(0, 0, ImageWidthPx, ImageHeightPx, dark);
        // The largest oval comes first, because each smaller and lighter one must lie on top. The
        // share of the dark colour falls from .9 at i = 5 to .42 at i = 1.
        for (var i = 5; i > 0; i--) d.Oval(146, 78, 30 * i, 22 * i, Mix(light, dark, .3f + .12f * i));
        return d;
    }

    private static void PaintLightRays(Dots d, SKColor light, float strength)
    {
        foreach (var (topX, footX, width) in new[] { (118, 92, 14), (138, 128, 12), (160, 164, 14), (176, 200, 10) })
            d.SetPixels((x, y) =>
            {
                // Each ray gets wider towards the ground.
                var middleX = topX + (footX - topX) * y / (float)GroundY;
                // A null leaves the pixel as it is. For the first ray at y = 69 the middle is 118
                // - 26 * 69 / 138 = 105, and the half width is 14 * (.35 + .345), about 9.7.
                return y < GroundY && MathF.Abs(x - middleX) < width * (.35f + y / 200f) ? Mix(d[x, y], light, strength) : null;
            });
    }

    /// <summary>
    /// The name must match a piece in SanctumArt.All exactly. The piece is painted anew for each
    /// call.
    /// </summary>
    private static void PasteShrine(Dots d, string name, float x, float foot) =>
        d.PasteAtPivot(Array.Find(SanctumArt.All, p => p.Name == name)!.PaintPicture(), x, foot);

    private static Dots RoundCorners(Dots d)
    {
        var shape = new Dots(ImageWidthPx, ImageHeightPx).Path(White, "M6 0 L287 0 Q293 0 293 6 L293 165 Q293 171 287 171 L6 171 Q0 171 0 165 L0 6 Q0 0 6 0 Z");
        // This has to be the last step on a background, since anything painted later could fill
        // the cleared corners again.
        return d.SetPixels((x, y) => shape.IsPainted(x, y) ? null : SKColors.Transparent);
    }
}
