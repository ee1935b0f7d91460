/*
 * Turns the WallMaterials table into sprites, three for each material. CreateWallMaterialSprites
 * runs the same paint method for each of them, through CreateIcon for the full size and through
 * PaintHalfSize for the two small ones. The paint methods take no tone from outside but choose
 * their own, and share no state, so they can run any number of times. Most of them start from
 * PaintWallBlock and add details; honeycomb and quartz have shapes of their own.
 */
using Lampwarren.Content.Painting;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of wall materials. Each is painted twice: at full size for screens, and at half size for pieces that lie on the ground or fly into the
// bag.
public static partial class MaterialIcons
{
    /// <summary>
    /// The key becomes part of three sprite names: "dirt" gives mat-sq-dirt-ui, mat-sq-dirt-g and
    /// mat-sq-dirt-f. A new row here is enough to get all three.
    /// </summary>
    private static readonly (string Key, Action<Dots> Paint)[] WallMaterials =
    [
        ("dirt", PaintDirt), ("stone", PaintStone), ("moss", PaintMoss), ("honey", PaintHoneycomb), ("sand", PaintSand), ("ice", PaintIceBlock),
        ("quartz", PaintQuartz), ("lava", PaintLava),
    ];

    /// <summary>
    /// The list holds all "-ui" sprites first, then all "-g", then all "-f". The last two show the
    /// same picture under two names, painted anew for each.
    /// </summary>
    public static IEnumerable<AtlasSprite> CreateWallMaterialSprites() =>
    [
        .. WallMaterials.Select(static l => CreateIcon($"mat-sq-{l.Key}-ui", l.Paint)),
        .. WallMaterials.Select(static l => new AtlasSprite($"mat-sq-{l.Key}-g", Picture.PivotInMiddle(PaintHalfSize(l.Paint)))),
        .. WallMaterials.Select(static l => new AtlasSprite($"mat-sq-{l.Key}-f", Picture.PivotInMiddle(PaintHalfSize(l.Paint)))),
    ];

    /// <summary>
    /// Lets a paint method keep its coordinates for 32 pixels, and shrinks them through the canvas.
    /// </summary>
    private static Dots PaintHalfSize(Action<Dots> paint)
    {
        // 32 pixels at half size are 16, plus one free pixel on each side for the outline.
        var d = new Dots(18, 18);
        // Move before scaling: the canvas then halves a point first and shifts it by a full pixel,
        // so 30 becomes 30 / 2 + 1 = 16. The other way round, the shift would shrink to half a
        // pixel.
        d.Canvas.Translate(1, 1);
        d.Canvas.Scale(.5f);
        paint(d);
        return d.Outline();
    }

    private static Dots PaintWallBlock(this Dots d, Tone t, Action<Dots>? paintDetails = null)
    {
        d.Polygon(t.Main, 4, 5, 7, 3, 24, 3, 28, 6, 28, 15, 30, 18, 30, 27, 27, 30, 5, 30, 2, 27, 2, 17, 4, 14);
        // These areas run past the block's edge, as far as 31, and rely on PaintOnPainted to cut
        // them off at its uneven outline.
        return d.PaintOnPainted(m =>
        {
            // The block's right and lower sides are dark, and its top is light.
            m.Polygon(t.Dark, 23, 12, 30, 10, 30, 31, 22, 31, 24, 26).Polygon(t.Dark, 2, 27, 30, 26, 30, 31, 2, 31)
                .Polygon(t.Light, 2, 2, 30, 2, 29, 9, 22, 11, 13, 10, 6, 12, 2, 11);
            // Details come last, so they lie on top of the shading, and they are held inside the
            // block as well. Without any, the block stays plain.
            paintDetails?.Invoke(m);
        });
    }

    private static void PaintDirt(Dots d)
    {
        var t = Tone.Of("#b58a5e", "#d4a978", "#8a6244");
        // Specks on the light top use the main tone, those further down the dark one, so that both
        // stand out. The worm is left out of these details because it rises above the block's
        // upper edge and would be cut off.
        d.PaintWallBlock(t, m => m.Oval(10, 18, 2.4f, 2.4f, t.Light).Oval(19, 22, 2, 2, Hex("#a8a6b4")).Rect(13, 15, 3, 1, t.Dark).Rect(21, 16, 2, 1, t.Dark)
            .Rect(6, 24, 3, 1, t.Dark).Rect(21, 6, 4, 1, t.Main).Rect(7, 7, 3, 1, t.Main));
        // Worm
        d.Line(Ink, 4.6f, 13, 9, 13, 4, 20, 3).Line(Hex("#f5a09a"), 2.6f, 13, 9, 13, 4, 20, 3);
    }

    private static void PaintStone(Dots d)
    {
        var t = Tone.Of("#9c99ab", "#c3c1d0", "#6f6c84");
        d.PaintWallBlock(t, m => m.Line(t.Dark, 1, 12, 12, 15, 16, 12, 20, 14, 25).Line(t.Dark, 1, 15, 16, 20, 18).Rect(6, 7, 4, 1, t.Main)
            .Rect(20, 6, 5, 1, t.Main));
    }

    private static void PaintMoss(Dots d)
    {
        // Two tones: "t" for the stone and "green" for the moss over it.
        var t = Tone.Of("#8a927f", "#a8b09a", "#626a5c");
        var green = Tone.Of("#7ab648", "#b4dc70", "#56903a");
        // Stone with a crack, and moss that hangs down from the top
        d.PaintWallBlock(t, m => m.Line(t.Dark, 1, 19, 18, 17, 22, 20, 27)
            .Polygon(green.Main, 2, 2, 30, 2, 30, 14, 26, 18, 24, 14, 19, 13, 15, 16, 13, 22, 9, 22, 8, 15, 2, 17)
            .Polygon(green.Light, 2, 2, 30, 2, 29, 7, 20, 9, 10, 8, 2, 10).Polygon(green.Dark, 9, 21, 13, 21, 13, 23, 9, 23));
        // Flowers
        d.PaintFourPointStar(10, 6, 1, Hex("#f8a8a0")).PaintFourPointStar(22, 5, 1, White);
    }

    /// <summary>
    /// Cells are 10 pixels wide, and the lower row is shifted by 5, so the points of the two rows
    /// interlock between y = 19 and 22. The outer cells stick out: the one at x = 4 starts at -1.
    /// </summary>
    private static void PaintHoneycomb(Dots d)
    {
        var t = Tone.Of("#d8862a", "#ffcf4a", "#b4641c");
        // Block of wax
        d.Polygon(t.Main, 2, 3, 30, 3, 30, 29, 26, 30, 4, 30, 2, 28).PaintOnPainted(m =>
        {
            // Cells with honey
            foreach (var (x, y) in new[] { (9f, 16f), (19f, 16f), (4f, 24f), (14f, 24f), (24f, 24f), (28f, 16f) })
                m.Polygon(t.Dark, x - 5, y - 2, x, y - 5, x + 5, y - 2, x + 5, y + 3, x, y + 6, x - 5, y + 3).Oval(x, y + .5f, 3.4f, 3.8f, Hex("#ffc040"));
            // Honey that runs down from the top, with reflections
            m.Polygon(t.Light, 2, 2, 30, 2, 30, 14, 26, 17, 25, 11, 18, 10, 13, 13, 10, 10, 5, 11, 2, 13).Rect(6, 5, 9, 1, White).Rect(25, 9, 1, 4, White);
        });
    }

    private static void PaintSand(Dots d)
    {
        var t = Tone.Of("#dcb878", "#fbe6b0", "#b48e54");
        d.PaintWallBlock(t, m => m.Line(t.Dark, 1, 2, 17, 12, 16, 20, 19, 30, 18).Line(t.Light, 1, 2, 23, 14, 22, 24, 24, 30, 23));
        // Shell
        d.Path(Hex("#f0988a"), "M12 5 Q17 1 22 5 L17 12 Z").Line(Hex("#c86a60"), 1, 15, 5, 16, 10).Line(Hex("#c86a60"), 1, 19, 5, 18, 10);
    }

    private static void PaintIceBlock(Dots d)
    {
        var t = Tone.Of("#a4dff6", "#f2fdff", "#5f9fd0");
        d.PaintWallBlock(t, m => m.Line(White, 2, 5, 23, 10, 15).Line(White, 1.4f, 10, 24, 15, 16).Line(t.Dark, 1, 21, 13, 19, 18, 23, 22));
    }

    private static void PaintQuartz(Dots d)
    {
        var t = Tone.Of("#a992dc", "#e4d8fb", "#6f58a8");
        // The outer crystals come first and the tallest last, in front. The dark strip then covers
        // their feet at y = 30.
        d.CrystalSpike(footX: 5, footY: 30, tipX: 3, tipY: 11, width: 6, t).CrystalSpike(27, 30, 29, 11, 6, t).CrystalSpike(21, 30, 22, 5, 8, t)
            .CrystalSpike(12, 30, 12, 2, 9, t)
            .Rect(4, 29, 24, 2, t.Dark);
    }

    private static void PaintLava(Dots d)
    {
        var t = Tone.Of("#6e4c5a", "#93707c", "#46303c");
        // Each stream is painted twice along the same points: wide in orange, then thin in yellow.
        // All the orange has to come first, or a later stream would cover the yellow at the forks
        // 12, 17 and 20, 19. Change a point in both lines.
        d.PaintWallBlock(t, m => m.Line(Hex("#f0641e"), 3, 8, 31, 9, 23, 12, 17, 9, 12).Line(Hex("#f0641e"), 3, 12, 17, 20, 19, 24, 14, 30, 13)
            .Line(Hex("#f0641e"), 3, 20, 19, 21, 26, 24, 31).Line(Hex("#ffc24a"), 1, 8, 31, 9, 23, 12, 17, 9, 12)
            .Line(Hex("#ffc24a"), 1, 12, 17, 20, 19, 24, 14, 30, 13).Line(Hex("#ffc24a"), 1, 20, 19, 21, 26, 24, 31));
    }
}
