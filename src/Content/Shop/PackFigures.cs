/*
 * Builds the sprites of the pack figures and of three swords, each in two sizes. CreateSprites
 * sends every entry of Figures through PaintFigure once per scale; PaintFigure prepares the image,
 * calls the entry's paint action, then adds the outline and the shadow. The paint methods arrange
 * props around the hero from PackCat and work from back to front: what is painted later covers
 * what is there already, so the order of their calls decides what stays visible.
 */
using Lampwarren.Content.Cat;
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Shop.PackCat;

namespace Lampwarren.Content.Shop;

/// <summary>Paints the figure that advertises a pack: small on the pack's banner, large when the purchase is celebrated.</summary>
// The origin is between the figure's feet, with y pointing down. The scales are pixels per unit.
public static class PackFigures
{
    /// <summary>
    /// With the origin at the feet, a figure has room from x = -73 to 73 and from y = -128 to 6.
    /// The scales only change the pixels per unit, so both sizes share one set of coordinates: 146
    /// units are about 128 pixels on the banner and about 193 in the celebration.
    /// </summary>
    private const float ImageWidthUnits = 146, ImageHeightUnits = 134, FeetY = 128, BannerScale = .88f, CelebrationScale = 1.32f;

    /// <summary>
    /// Some of these colours link several figures: BagLeather is in the bag, the backpack and the
    /// paw print on the chest.
    /// </summary>
    private static readonly SKColor Gold = Hex("#ffc94a"), Red = Hex("#e2524c"), Card = Hex("#dba365"), BagLeather = Hex("#a8684a"), Chest = Hex("#3f8f9c");

    /// <summary>
    /// The Id becomes part of the sprite names, so "miner" gives "pack-miner" and
    /// "pack-miner-large". Each action runs once per scale and gets an image whose origin is
    /// already between the feet; it must leave the outline and the shadow to PaintFigure.
    /// </summary>
    private static readonly (string Id, Action<Dots> Paint)[] Figures =
    [
        ("starter", static d => d.PaintCat(Mood.Merry, capeColour: Hex("#f3a12f"), capeTrimColour: Hex("#ffe27a"))),
        ("starlight", static d => PaintLittleStar(d.PaintCat(Mood.Amazed, Hex("#4f7fd8"), Hex("#ffe08a")))),
        ("angel", PaintAngel), ("miner", PaintMiner), ("pass", PaintCatInBag), ("remote", PaintCatOnChest), ("noads", PaintCatOnTelevision),
        ("bundle", PaintCatInBox),
    ];

    /// <summary>
    /// Building the list paints everything at once: 16 sprites from the eight figures and 6 from
    /// the three metals.
    /// </summary>
    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        .. Figures.SelectMany(static f => (AtlasSprite[])
        [
            new("pack-" + f.Id, PaintFigure(f.Paint, BannerScale)),
            new($"pack-{f.Id}-large", PaintFigure(f.Paint, CelebrationScale)),
        ]),
        .. ((string[])["sun", "starlight", "dawn"]).SelectMany(static metal =>
            (AtlasSprite[])[new($"sword-{metal}-large", PaintSword(metal, 2.3f)), new($"sword-{metal}-feast", PaintSword(metal, 3.7f))]),
    ];

    /// <summary>
    /// A metal added to the list in CreateSprites needs a held item called "sword-" plus its name,
    /// because the result of Find is used without a check.
    /// </summary>
    private static Picture PaintSword(string metal, float scale) =>
        Picture.PivotInMiddle(HeldArt.PaintHeld(HeldArt.Find("sword-" + metal)!, degrees: 32, scale).Art);

    private static Picture PaintFigure(Action<Dots> paint, float scale)
    {
        var d = Dots.CreateScaled(ImageWidthUnits, ImageHeightUnits, scale);
        d.Canvas.Translate(ImageWidthUnits / 2, FeetY);
        paint(d);
        // This has to wait until the figure is complete, because anything painted afterwards would
        // lie over the outline.
        d.Outline();
        // Paint the shadow on an image of its own, because it must not get an outline.
        var ground = Dots.CreateScaled(ImageWidthUnits, ImageHeightUnits, scale);
        ground.Canvas.Translate(ImageWidthUnits / 2, FeetY);
        // The shadow reaches 5 units below the feet, and the image has 6 there (134 - 128).
        ground.Oval(0, 0, 36, 5, Hex("#2a1830").WithAlpha(90));
        // Both images have the same size and scale, so pasting at 0, 0 puts the feet exactly on
        // the shadow.
        return Picture.PivotAtFoot(ground.Paste(d, 0, 0));
    }

    /// <summary>
    /// The star spans x = 42 to 66, which leaves 7 units to the edge of the image.
    /// </summary>
    private static void PaintLittleStar(Dots d) => d.PaintLayer(static o => o.Star(54, -72, 12, Gold, points: 5, innerShare: .55f, degrees: 12))
        .Rect(51, -74, 2, 4, Night).Rect(57, -73, 2, 4, Night).Rect(53, -68, 4, 1.4f, Night);

    private static void PaintAngel(Dots d)
    {
        // The wings come before the cat so that his cape, 27 units wide to each side at the
        // shoulders, hides where they start at x = 16.
        d.PaintLayer(static o =>
            o.PaintMirrorPair(static t => t.Path(White, "M16 -30 Q38 -52 58 -56 Q58 -46 50 -42 Q56 -40 52 -34 Q46 -32 44 -32 Q48 -28 42 -24 Q30 -20 16 -22 Z")
            .Line(Hex("#f0c8d8"), 1.4f, 26, -32, 50, -43).Line(Hex("#f0c8d8"), 1.4f, 26, -26, 44, -32)));
        d.PaintCat(Mood.Happy, capeColour: Hex("#f283a4"), capeTrimColour: Hex("#fff0c8"), isWaving: false);
        // Halo: an ellipse above the head, drawn as a line through 21 points.
        float[] halo = [.. Enumerable.Range(0, 21).SelectMany(static i =>
            (float[])[19 * MathF.Cos(i * MathF.Tau / 20), -108 + 5 * MathF.Sin(i * MathF.Tau / 20)])];
        // The 21 points are 18 degrees apart, so the last one meets the first and closes the
        // ellipse. The dark line is 1.8 units wider than the golden one above it and shows as a
        // rim of .9 on both sides.
        d.Line(Ink, 5.2f, halo).Line(Gold, 3.4f, halo);
    }

    /// <summary>
    /// The ores' shapes grow with their radius, and their bases lie .6 radii below their positions:
    /// -5 + 9 * .6 = .4 for the first one, which is about ground level.
    /// </summary>
    private static void PaintMiner(Dots d)
    {
        d.PaintCat(Mood.Amazed, capeColour: Hex("#c4643a"), capeTrimColour: Hex("#e89a5a"));
        // Helmet with a lamp.
        d.PaintLayer(static o => o.Path(Hex("#f0b73a"), "M-26 -82 C-24 -104 24 -104 26 -82 L31 -80 L31 -76 Q0 -84 -31 -76 L-31 -80 Z")
            .Rect(-22, -92, 4, 8, Hex("#ffe08a")), shadeWidth: 3)
            .PaintLayer(static o => o.Oval(0, -90, 8, 8, Hex("#8f8aa0")).Oval(0, -90, 5.4f, 5.4f, Hex("#fffbe0")), shadeWidth: 1);
        // The lantern with index 1 is the miner's.
        d.PaintLayer(static o => o.PaintAt(52, -44, degrees: 0, static l => Lanterns.Paint(l, index: 1), scaleX: 2, scaleY: 2));
        // Ores on the ground: position, radius and colour. Each has a lit side.
        foreach (var (x, y, r, c) in new[] { (-54f, -5f, 9f, "#b8c0d0"), (-41f, -3f, 6.4f, "#d9764a"), (40f, -2f, 5.4f, "#b8c0d0"), (60f, -1f, 5f, "#d9764a") })
            d.PaintLayer(o => o.Polygon(Hex(c), x - r, y + r * .6f, x - r * .6f, y - r * .5f, x + r * .1f, y - r, x + r * .8f, y - r * .2f, x + r, y + r * .6f)
                .Polygon(Hex(c).Lighten(.4f), x - r * .5f, y - r * .3f, x + r * .1f, y - r * .9f, x + r * .1f, y));
    }

    private static void PaintCatInBag(Dots d)
    {
        // A pickaxe and a map stick out behind the bag.
        d.PaintLayer(static o => o.Line(Bark, 5, -36, -20, -50, -70)).PaintLayer(static o =>
            o.Path(Hex("#bcc8d8"), "M-64 -64 Q-56 -82 -38 -78 L-38 -72 Q-52 -74 -60 -60 Z"));
        // The cat's head, painted later, reaches x = 37 beside the upper end of the red cross,
        // which starts at x = 38. Moving the map left would hide the cross.
        d.PaintLayer(static o => o.Polygon(Cream, 34, -72, 54, -68, 48, -34, 30, -38)).Line(Red, 2.4f, 38, -60, 46, -50).Line(Red, 2.4f, 46, -60, 38, -50);
        // Back of the bag.
        d.PaintLayer(static o => o.Path(BagLeather.Darken(.3f), "M-32 -20 L-26 -60 L26 -60 L32 -20 Z"));
        // An empty colour has an alpha of 0, so PaintCat leaves out the cape and never uses the
        // trim colour.
        d.PaintCat(Mood.Happy, capeColour: SKColors.Empty, capeTrimColour: default, isWaving: false);
        // Front of the bag, with the paws on its edge.
        d.PaintLayer(static o => o.Path(BagLeather.Lighten(.1f), "M-42 -30 Q-20 -22 0 -24 Q20 -22 42 -30 L40 2 L-40 2 Z"), shadeWidth: 3)
            .PaintLayer(static o => o.Path(BagLeather.Lighten(.25f), "M-22 -16 L22 -16 L20 0 L-20 0 Z"))
            .PaintLayer(static o => o.Rect(-5, -26, 10, 15, Gold)).Rect(-1.6f, -19, 3.2f, 4, Night);
        // These paws can't come from PaintCat, because the front of the bag has to be painted
        // between him and them.
        d.PaintLayer(static o => o.Oval(-19, -28, 8, 6, Hex("#f6b76e"))).PaintLayer(static o => o.Oval(19, -28, 8, 6, Hex("#f6b76e")));
    }

    private static void PaintCatOnChest(Dots d)
    {
        // At full size, ears lifted by 30 would reach y = -131, above the image's upper edge at
        // -128. Scaled by .74 they end near -105. The feet, now at y = -30, disappear behind the
        // chest, which is 46 high.
        d.PaintAt(0, -30, degrees: 0, static o => o.PaintCat(Mood.Merry, capeColour: Hex("#2f8f56"), capeTrimColour: Hex("#9adf8a")),
            scaleX: .74f, scaleY: .74f);
        // Wings of the chest.
        d.PaintLayer(static o =>
            o.PaintMirrorPair(static t => t.Path(White, "M30 -24 Q50 -46 66 -44 Q66 -36 60 -33 Q66 -30 60 -25 Q56 -22 54 -22 Q56 -16 48 -14 Q38 -12 30 -16 Z")
            .Line(Hex("#bcd4e8"), 1.6f, 36, -24, 58, -34).Line(Hex("#bcd4e8"), 1.6f, 36, -18, 54, -23)));
        PaintPawChest(d, 0, 0, halfWidth: 38, height: 46);
    }

    /// <summary>Paints a chest with golden bands and a paw print.</summary>
    private static void PaintPawChest(Dots d, float x, float y, float halfWidth, float height) => d.PaintAt(x, y, degrees: 0, o => o.PaintLayer(t => t
        .Path(Chest, $"M{-halfWidth} 0 L{-halfWidth} {-height * .72f} Q{-halfWidth} {-height} {-halfWidth + 10} {-height} " +
            $"L{halfWidth - 10} {-height} Q{halfWidth} {-height} {halfWidth} {-height * .72f} L{halfWidth} 0 Z")
        .PaintOnPainted(i => i.Rect(-halfWidth, -height * .6f, 2 * halfWidth, 4, Gold).Rect(-halfWidth * .7f, -height, 5, height, Gold)
        .Rect(halfWidth * .7f - 5, -height, 5, height, Gold).Rect(-halfWidth, -4, 2 * halfWidth, 4, Chest.Darken(.3f))), shadeWidth: 3)
            .PaintLayer(t => t.Oval(0, -height * .5f, height * .2f, height * .2f, Cream), shadeWidth: 1)
        .Oval(0, -height * .46f, height * .08f, height * .06f, BagLeather).Rect(-height * .13f, -height * .58f, height * .07f, height * .07f, BagLeather)
        .Rect(-height * .03f, -height * .63f, height * .07f, height * .07f, BagLeather)
        .Rect(height * .07f, -height * .58f, height * .07f, height * .07f, BagLeather));

    private static void PaintCatOnTelevision(Dots d)
    {
        // The shift moves the chin from y = -33 to -53. With less than 17 units, the television,
        // whose top is at -50, would cover it.
        d.PaintAt(0, -20, degrees: 0, static o => o.PaintHead(Mood.Asleep));
        // Television with two knobs.
        d.PaintLayer(static o => o.Path(Hex("#e2505c"), "M-48 -50 L48 -50 Q52 -50 52 -46 L52 0 L-52 0 L-52 -46 Q-52 -50 -48 -50 Z")
            .Rect(-52, -9, 104, 9, Hex("#b83a56")), shadeWidth: 3)
            .Rect(-45, -42, 68, 31, Night).Polygon(Hex("#6a5a88"), -43, -40, -22, -40, -36, -13, -43, -13).Rect(-43, -40, 64, 1.6f, Hex("#6a5a88"));
        foreach (var y in (float[])[-36, -20]) d.PaintLayer(o => o.Oval(37, y, 6, 6, Gold), shadeWidth: 1).Rect(35.6f, y - 4, 3, 7, Hex("#a86a28"));
        // Paws.
        foreach (var x in (float[])[-25, 25]) d.PaintLayer(o => o.Oval(x, -50, 9, 6, Hex("#f6b76e")));
        // Pulled plug.
        d.Line(Night, 4, -54, -6, -60, -4, -64, -10, -60, -15).PaintLayer(static o => o.Rect(-66, -24, 9, 9, Cream).Rect(-65, -28, 2, 4, Cream)
            .Rect(-60, -28, 2, 4, Cream));
        // Letters Z, because the cat sleeps.
        foreach (var (x, y, s) in new[] { (48f, -72f, 1f), (56f, -92f, 1.5f) })
            d.Line(Ink, 5 * s, x, y, x + 9 * s, y, x, y + 9 * s, x + 9 * s, y + 9 * s)
                .Line(White, 3 * s, x, y, x + 9 * s, y, x, y + 9 * s, x + 9 * s, y + 9 * s);
    }

    private static void PaintCatInBox(Dots d)
    {
        // The hero sits in a gift box, between a backpack and a chest.
        d.PaintLayer(static o => o.Path(BagLeather.Lighten(.2f), "M-54 -24 L-54 -50 Q-52 -64 -40 -64 Q-26 -64 -24 -50 L-24 -24 Z")
            .Rect(-46, -46, 12, 10, Gold), shadeWidth: 3);
        // The chest's rounded corners are 10 units wide at any size, so halfWidth must not drop
        // below 10. Here the straight top edge runs from -8 to 8 around x = 42.
        PaintPawChest(d, 42, -22, halfWidth: 18, height: 36);
        // Raised by 8, his chin is at y = -41, just above the box's upper edge at -38. The box is
        // painted next and hides most of what is below that edge.
        d.PaintAt(0, -8, degrees: 0, static o => o.PaintCat(Mood.Amazed, capeColour: Hex("#8a5ad0"), capeTrimColour: Hex("#d8c0ff")));
        // Box with a bow.
        d.PaintLayer(static o => o.Polygon(Card, -52, -36, 52, -36, 48, 2, -48, 2).Rect(-6, -36, 12, 38, Red), shadeWidth: 3)
            .PaintLayer(static o => o.Polygon(Card.Lighten(.16f), -52, -38, 52, -38, 64, -28, -64, -28).Rect(-7, -38, 14, 10, Red));
        // The loops start 2 units from the middle, and the knot, with a radius of 4.4, covers the
        // gap between them.
        d.PaintLayer(static o => o.PaintMirrorPair(static t => t.Path(Red, "M2 -33 Q16 -44 19 -36 L19 -28 Q14 -24 2 -31 Z")))
            .PaintLayer(static o => o.Oval(0, -32, 4.4f, 4.4f, Red.Lighten(.2f)), shadeWidth: 1);
    }
}
