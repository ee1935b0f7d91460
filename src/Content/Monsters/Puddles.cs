using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

/// <summary>
/// Paints puddles on the floor as seen from above; the game flattens them. They have a dark rim instead of an outline. The origin is the
/// middle, and one unit is one pixel.
/// </summary>
public static class Puddles
{
    private const int ImageSizePx = 76;

    public static Dots PaintHoney(int variant) => PaintBubblingPuddle("#c86f24", "#ffb52e", "#ffe590", "#ffd060", variant);

    public static Dots PaintPoison(int variant) => PaintBubblingPuddle("#4c7a34", "#86c24a", "#d8f08a", "#b4e068", variant);

    /// <summary>Paints hardened wax with lumps and folds.</summary>
    public static Dots PaintWax(int variant)
    {
        var d = PaintPuddle(rimColour: "#d8a878", surfaceColour: "#fce4b8", highlightColour: "#fffaf0", variant);
        (float X, float Y, float R)[] lumps = [(-14, 6, 6), (13, -9, 6), (15, 10, 5), (-8, -11, 5)];
        for (var i = variant; i < variant + 2; i++)
        {
            var (x, y, r) = lumps[i % 4];
            d.PaintLayer(o => o.Oval(x, y, r, r, Hex("#fff4dc")), shadeWidth: 1, edgeDarkness: .3f);
        }
        // Folds in the wax
        return d.PaintOnPainted(m => m.Line(Hex("#e8c48e"), 1.4f, -18, -6, -8, -3, 2, -6).Line(Hex("#e8c48e"), 1.4f, 2, 14, 12, 17, 20, 13));
    }

    /// <summary>Paints ice with spikes that point upwards.</summary>
    public static Dots PaintIceWithSpikes(int variant)
    {
        var d = PaintPuddle(rimColour: "#5f92d6", surfaceColour: "#a8dcf8", highlightColour: "#ffffff", variant);
        (float X, float Y, float H)[] spikes = [(2, -12, 20), (-17, -4, 17), (18, -2, 16), (-4, 5, 21), (10, 14, 17), (-15, 16, 16), (22, 12, 13)];
        for (var i = 0; i < 6; i++)
        {
            var (x, y, h) = spikes[(i + variant) % 7];
            // The spikes are taller than they will look, because the game flattens the whole puddle.
            d.PaintLayer(o => o.Path(Hex("#7cc0f0"), $"M{x - 4} {y + 3} L{x} {y + 3 - h} L{x + 4} {y + 3} Q{x} {y + 6} {x - 4} {y + 3} Z")
                .PaintOnPainted(m => m.Path(Hex("#f2fcff"), $"M{x - 4} {y + 3} L{x} {y + 3 - h} L{x} {y + 5} Z")), shadeWidth: 1, edgeDarkness: .2f);
        }
        return d;
    }

    public static Dots PaintSporeClouds(int variant)
    {
        // Dusty ground with eight clouds of spores on it
        var d = PaintPuddle(rimColour: "#94884e", surfaceColour: "#ac9a5a", highlightColour: "#c8b46c", variant);
        (float X, float Y, float R)[] puffs =
        [
            (-10, -14, 7), (12, -14, 8), (-23, -3, 7), (24, -2, 7), (1, -3, 9), (-14, 9, 9), (14, 10, 8), (0, 18, 5),
        ];
        foreach (var (i, (x, y, r)) in puffs.Index())
        {
            var size = r - (i + variant) % 3;
            d.PaintLayer(o => o.Oval(x, y, size, size, Hex((i + variant) % 3 == 0 ? "#e6c27c" : "#f6dc9c")), shadeWidth: 2, edgeDarkness: .3f)
                .Rect(x - size / 2, y - size / 2, 2, 2, Hex("#fff4cc"));
        }
        return d;
    }

    private static Dots PaintBubblingPuddle(string rim, string surface, string gleam, string bubble, int variant)
    {
        var d = PaintPuddle(rimColour: rim, surfaceColour: surface, highlightColour: gleam, variant);
        (float X, float Y, float R)[] bubbles = [(-15, 4, 4), (6, -4, 5.5f), (19, 5, 3.5f), (-3, 13, 3), (-20, -9, 3)];
        // Each variant leaves out a different bubble.
        for (var i = variant; i < variant + 4; i++)
        {
            var (x, y, r) = bubbles[i % 5];
            d.PaintLayer(o => o.Oval(x, y, r, r, Hex(bubble)), shadeWidth: 1, edgeDarkness: .35f).Rect(x - 2, y - r * .5f, 2, 1, Hex("#fff6c8"));
        }
        return d;
    }

    /// <summary>Paints an uneven round puddle with a highlight.</summary>
    private static Dots PaintPuddle(string rimColour, string surfaceColour, string highlightColour, int variant)
    {
        var d = new Dots(ImageSizePx, ImageSizePx);
        d.Canvas.Translate(ImageSizePx / 2f, ImageSizePx / 2f);
        // Only the outline is rotated for each variant. The highlight stays at the upper left.
        d.Canvas.RotateDegrees(variant * 120);
        PaintPuddleShape(d, insetFromRim: 0, Hex(rimColour));
        PaintPuddleShape(d, 3, Hex(surfaceColour));
        d.Canvas.RotateDegrees(variant * -120);
        return d.PaintOnPainted(m => m.Line(Hex(highlightColour), 2, -27, -6, -21, -16, -12, -23).Rect(-7, -27, 3, 2, Hex(highlightColour))
            .Line(Hex(highlightColour), 1.4f, 17, 22, 25, 15));
    }

    private static void PaintPuddleShape(Dots d, float insetFromRim, SKColor colour)
    {
        (float X, float Y, float Rx, float Ry)[] lobes =
            [(0, 0, 32, 30), (-18, 4, 15, 19), (19, 0, 15, 18), (8, -12, 20, 21), (-9, 13, 18, 19), (13, 14, 15, 16)];
        foreach (var (x, y, rx, ry) in lobes) d.Oval(x, y, rx - insetFromRim, ry - insetFromRim, colour);
    }
}
