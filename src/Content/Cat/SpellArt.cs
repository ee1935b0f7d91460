using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the spells of the staffs. Most have a face, because they should look like toys rather than weapons.</summary>
// Coordinates are in pixels of the art, from the upper left of each image.
public static class SpellArt
{
    private static readonly SKColor OutlineColour = Hex("#5b2b2b");

    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        CreateCentredSprite("star", 22, 21, PaintStar),
        .. CreateSeveral(2, i => CreateCentredSprite($"shard-{i}", 11, 10, d => d
            .Star(5.5f, 5.6f, 5.2f, Hex(i == 0 ? "#ffc93f" : "#fff6c9"), points: 5, innerShare: .5f)
            .Shade(width: 1, light: .5f, dark: .14f))),
        .. CreateSeveral(3, i => CreateCentredSprite($"wisp/{i}", 12, 20, d => PaintWisp(d, i - 1))),
        CreateCentredSprite("seed", 10, 10, d => d.Oval(4.4f, 6.6f, 3.7f, 3, Hex("#c99357")).Shade(1, .3f, .2f)
            .Path(Hex("#7cc354"), "M5 4 Q5 0 10 0 Q10 4 5 4 Z")),
        .. CreateSeveral(3, i => CreateStandingSprite($"thorn-{i}", 9, 9 + 2 * i, d => PaintThorn(d, 9 + 2 * i))),
        CreateCentredSprite("cloud", 56, 34, PaintCloud),
        .. CreateSeveral(2, c => CreateSeveral(3, i => CreateCentredSprite($"butterfly-{c}/{i}", 18, 15, d => PaintButterfly(d, c, i))))
            .SelectMany(static b => b),
        CreateCentredSprite("jelly", 34, 29, PaintJellyPaw),
        .. CreateSeveral(4, i => CreateStandingSprite($"tornado/{i}", 38, 43, d => PaintTornado(d, i), Hex("#5f4a94"))),
        .. CreateSeveral(3, i => CreateCentredSprite($"bubble-{i}", 4 + 4 * i, 4 + 4 * i, d => PaintBubble(d, 4 + 4 * i, Hex("#5cc6c0")), Hex("#bdeee9"))),
        .. CreateSeveral(3, i => CreateCentredSprite($"bubble-pale-{i}", 4 + 4 * i, 4 + 4 * i, d => PaintBubble(d, 4 + 4 * i, Hex("#bdeee9")), Hex("#f4fffd"))),
    ];

    private static IEnumerable<T> CreateSeveral<T>(int count, Func<int, T> make) => Enumerable.Range(0, count).Select(make);

    private static AtlasSprite CreateCentredSprite(string name, int w, int h, Action<Dots> paint, SKColor? line = null) =>
        new("spell-" + name, Picture.PivotInMiddle(PaintAndOutline(w, h, paint, line)));

    private static AtlasSprite CreateStandingSprite(string name, int w, int h, Action<Dots> paint, SKColor? line = null) =>
        new("spell-" + name, Picture.PivotAtFoot(PaintAndOutline(w, h, paint, line)));

    private static Dots PaintAndOutline(int w, int h, Action<Dots> paint, SKColor? line)
    {
        var d = new Dots(w + 2, h + 2);
        d.Canvas.Translate(1, 1);
        paint(d);
        return d.Outline(line ?? OutlineColour);
    }

    private static void PaintStar(Dots d) => d.Star(11, 11.5f, 11, Hex("#ffc93f"), points: 5, innerShare: .55f).Shade(width: 2, light: .35f, dark: .2f)
        .PaintOnPainted(o => o.Oval(11, 12, 5, 4.6f, Hex("#fff6c9"))
            .Rect(8, 10, 1, 3, OutlineColour).Rect(13, 10, 1, 3, OutlineColour).Rect(10, 14, 2, 1, Hex("#ec5f4a")));

    /// <summary>Paints a flame with eyes. Its tip leans to the left (-1), to the right (1) or not at all (0).</summary>
    private static void PaintWisp(Dots d, int lean) => d
        .Path(Hex("#ff8a3a"), $"M{6 + 2 * lean} 0 Q{7 + lean} 5 10 8 Q12 11 11.5 14 Q10.5 20 6 20 Q1.5 20 .5 14 Q0 10 3 7 Q5 4 {6 + 2 * lean} 0 Z")
        .Shade(width: 1, light: .2f, dark: .16f)
        .PaintOnPainted(o => o.Path(Hex("#ffc847"), "M6 7 Q10 11 9.5 15 Q8 20 6 20 Q4 20 2.5 15 Q2 11 6 7 Z")
            .Oval(6, 16, 3, 3.4f, Hex("#ffe79c")).Rect(4, 14, 1, 2, OutlineColour).Rect(7, 14, 1, 2, OutlineColour));

    private static void PaintThorn(Dots d, int h) => d.Polygon(Hex("#8f6a45"), 2, h, 5.4f, 0, 8, h).Shade(width: 1, light: .3f, dark: .2f)
        .PaintOnPainted(o => o.Rect(5, 0, 1, 2, Hex("#e6d0ac"))).Path(Hex("#7cc354"), $"M3 {h - 2} Q1 {h - 5} 0 {h - 4} Q0 {h - 2} 3 {h - 2} Z");

    private static void PaintCloud(Dots d)
    {
        SKColor body = Hex("#d7e9f6"), underside = Hex("#a9c9e4"), cheek = Hex("#f2a0ac");
        // A cloud of five balls, with a dark underside and lit tops
        d.Oval(10, 22, 10, 8, body).Oval(21, 12, 12, 11.5f, body).Oval(36, 13, 11, 10.5f, body).Oval(46, 22, 10, 8, body).Oval(28, 23, 13, 10.5f, body)
            .PaintOnPainted(o => o.Oval(10, 29, 9, 4, underside).Oval(28, 32, 12, 5, underside).Oval(46, 29, 9, 4, underside))
            .Oval(17, 8, 5, 3, White).Oval(35, 8, 3.4f, 2, White).Oval(8, 18, 2.6f, 1.8f, White);
        // Angry face
        d.Line(OutlineColour, 1, 18, 16, 21, 18).Line(OutlineColour, 1, 37, 16, 34, 18).Rect(20, 19, 2, 3, OutlineColour).Rect(34, 19, 2, 3, OutlineColour)
            .Rect(15, 23, 4, 2, cheek).Rect(37, 23, 4, 2, cheek).Rect(26, 25, 4, 1, OutlineColour);
    }

    /// <summary>Paints a pink butterfly (colour 0) or a paler one (colour 1). Its wings are open in step 0 and nearly closed in step 2.</summary>
    private static void PaintButterfly(Dots d, int colourIndex, int wingFoldStep)
    {
        var (wing, light) = colourIndex == 0 ? (Hex("#ff86ab"), Hex("#ffc0d3")) : (Hex("#ffc0d3"), Hex("#fff0f5"));
        d.PaintAt(9, 0, degrees: 0, half => half.PaintMirrorPair(o => o
            .Path(wing, "M0 6 Q2 1 6 .4 Q9.4 .4 8.4 5 Q7.6 8 4 8 Q7.6 9 6.8 12 Q5 15 0 11 Z")
            .Path(light, "M3 6 Q4 2.6 6.6 2.4 Q7.4 4 6 6 Z M3 10 L5.4 10 L4.6 12 Z")), scaleX: wingFoldStep switch { 0 => 1, 1 => .68f, _ => .36f });
        d.Rect(8, 3, 2, 9, Hex("#7a3b45"));
    }

    private static void PaintJellyPaw(Dots d)
    {
        // A paw made of jelly: the large pad and four toes
        SKColor body = Hex("#ff7f9a"), underside = Hex("#dd5f7e"), light = Hex("#ffd3dc");
        foreach (var (x, y, rx, ry) in ((float, float, float, float)[])[(17, 21, 9.6f, 7.4f), (5, 12, 4.8f, 5.4f), (12.4f, 5.4f, 4.8f, 5.4f),
            (21.6f, 5.4f, 4.8f, 5.4f), (29, 12, 4.8f, 5.4f)])
        {
            d.PaintLayer(o => o.Oval(x, y, rx, ry, body).PaintOnPainted(i => i.Oval(x, y + ry, rx, ry * .8f, underside)), shadeWidth: 0, edgeDarkness: 1)
                .Rect(x - rx * .5f, y - ry * .6f, rx * .5f, 1.4f, light);
        }
    }

    /// <summary>Paints rings of wind that get narrower towards the ground and sway from frame to frame.</summary>
    private static void PaintTornado(Dots d, int frame)
    {
        SKColor[] rings = [Hex("#efe8ff"), Hex("#cdbff0"), Hex("#b9a6e6"), Hex("#a58fd8")];
        float[] radii = [17, 13, 11.5f, 9, 7, 5.4f, 4, 2.8f];
        for (var i = radii.Length - 1; i >= 0; i--)
        {
            // The lower a ring, the farther it sways to both sides of the middle.
            float sway = MathF.Sin(frame * MathF.PI / 2 + i * .8f) * (.4f + .35f * i), x = 19 + sway, y = 4 + i * 5.1f, r = radii[i];
            // A ring of wind, with a shadow on its underside and a white highlight at its upper left
            d.PaintLayer(o => o.Oval(x, y, r, 3.2f, rings[Math.Min(i, 3)])
                .PaintOnPainted(s => s.Oval(x + 1, y + 3.4f, r * .9f, 2.2f, Hex("#8b72c8"))), shadeWidth: 0, edgeDarkness: .3f)
                .Rect(x - r * .6f, y - 1.4f, r * .6f, 1, White);
        }
    }

    private static void PaintBubble(Dots d, int size, SKColor color)
    {
        var r = size / 2f;
        d.Oval(r, r, r, r, color.WithAlpha(90));
        if (size > 4) d.Rect(r - r * .5f, r - r * .5f, size / 5f, size / 5f, White);
    }
}
