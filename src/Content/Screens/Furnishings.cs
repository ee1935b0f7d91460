/*
 * Draws screen art from rectangles, ovals and polygons, and hands it out as named atlas sprites.
 * CreateSprites is the entry point: it wraps finished pictures with their pivot in the middle,
 * passes the button painters as callbacks to UiIcons, and sends the gear slot shapes through
 * CreateSilhouette. Painters work from back to front, so the order of the calls is part of the
 * picture. Steps that act on a whole image, such as Outline and RoundCorners, must follow the
 * shapes they should affect. Apart from one fixed colour, nothing is shared between calls.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Paints the furniture of the screens, such as the gear rack and the potion belt, and the silhouettes in empty gear slots.</summary>
// Coordinates are in pixels of the art, from the upper left of each image.
public static class Furnishings
{
    private static readonly SKColor Teal = Hex("#3f8f9c");

    /// <summary>
    /// The list is built at once, not lazily, so each call paints the whole set again. Callers
    /// should keep the result.
    /// </summary>
    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        new("gear-rack", Picture.PivotInMiddle(PaintHeroGearRack())),
        new("profile-wall", Picture.PivotInMiddle(PaintWall())),
        new("profile-fish", Picture.PivotInMiddle(PaintFishPicture())),
        new("potion-belt", Picture.PivotInMiddle(PaintBelt())),
        new("stall-awning", Picture.PivotInMiddle(PaintAwning(Hex("#5cae6a"), Hex("#3f8a54")))),
        UiIcons.CreateIcon("btn-chest", PaintChest),
        UiIcons.CreateIcon("btn-train", PaintDumbbell),
        UiIcons.CreateIcon("btn-reroll", PaintDice),
        CreateSilhouette("pick", static d => d.PaintTurned(degrees: 45, x: 16, y: 16, static o => o.Rect(14, 4, 4, 27, White)
            .Path(White, "M3 10 Q16 -4 29 10 L26 12 Q16 4 6 12 Z"))),
        CreateSilhouette("weapon", static d => d.PaintTurned(45, 16, 16, static o => o.Path(White, "M13 -2 L16 -6 L19 -2 L19 20 L13 20 Z")
            .Rect(8, 20, 16, 3, White).Rect(14, 23, 4, 9, White))),
        CreateSilhouette("armor", static d => d.Path(White, "M9 3 L23 3 L29 29 L20 29 L16 10 L12 29 L3 29 Z")),
        CreateSilhouette("lantern", static d => d.Ring(16, 5, 4, White, 2).Rect(8, 8, 16, 3, White).Rect(10, 12, 12, 14, White).Rect(7, 27, 18, 3, White)),
        CreateSilhouette("acc-1", static d => d.Path(White, "M15 22 Q4 20 3 8 Q14 8 16 20 Q18 8 29 8 Q28 20 17 22 Z").Rect(5, 24, 22, 3, White)),
        CreateSilhouette("acc-2", static d => d.Polygon(White, 4, 27, 3, 10, 10, 17, 16, 5, 22, 17, 29, 10, 28, 27)),
    ];

    /// <summary>Creates the silhouette that an empty gear slot shows. It is white, so that the slot can tint it.</summary>
    private static AtlasSprite CreateSilhouette(string name, Action<Dots> paint)
    {
        // The shapes passed in use fixed coordinates up to about 32, which do not scale with
        // IconSizePx. Whoever changes that size must redraw them.
        var d = new Dots(IconBrush.IconSizePx, IconBrush.IconSizePx);
        paint(d);
        // The prefix becomes part of the sprite's name: "pick" is found as "ghost-pick".
        return new AtlasSprite("ghost-" + name, Picture.PivotInMiddle(d));
    }

    private static Dots PaintHeroGearRack()
    {
        SKColor oak = Hex("#cb9264"), light = Hex("#dba878"), dark = Hex("#a26c48"), edge = Hex("#7d5040");
        var d = new Dots(182, 123);
        d.Rect(0, 0, 182, 123, edge).Rect(1, 1, 180, 121, oak);
        // Six planks with grain and a knot each. The remainder (%) makes the positions of the knots look random.
        for (var row = 0; row < 6; row++)
        {
            // Six planks of 20.3 pixels make 121.8, which fills the 121 pixels inside the rim. The
            // light line at the top and the dark one 19 pixels lower make the joint between two
            // planks.
            var y = 1 + row * 20.3f;
            d.Rect(1, y, 180, 1, light).Rect(1, y + 19, 180, 1, dark);
            // The seed changes with the row, from 17 to 22, so that the planks do not repeat one
            // grain pattern.
            foreach (var spot in Surface.ScatterPoints(170, 14, count: 5, seed: 17 + row))
                d.Rect(4 + spot.X, y + 3 + spot.Y * 0.8f, 10, 1, spot.X % 2 > 1 ? dark : light);
            // The remainder is taken before 20 is added, so x stays between 20 and 169, within the
            // rack. Rows 0 to 5 give 20, 73, 126, 29, 82 and 135.
            d.Oval(20 + row * 53 % 150, y + 11, 2.4f, 1.4f, dark);
        }
        // Nails in the corners.
        foreach (var (x, y) in new[] { (4f, 4f), (177f, 4f), (4f, 118f), (177f, 118f) }) d.Oval(x, y, 2.6f, 2.6f, edge).Oval(x, y, 1.6f, 1.6f, Hex("#f0c878"));
        return RoundCorners(d, edge);
    }

    private static Dots PaintWall()
    {
        const int Width = 293, Height = 104;
        SKColor paper = Hex("#8d6d80"), stripe = Hex("#957588"), panelColour = Hex("#6b4a55"), rim = Hex("#523944");
        var d = new Dots(Width, Height);
        d.Rect(0, 0, Width, Height, rim).Rect(1, 1, Width - 2, Height - 2, paper);
        // Stripes of the wallpaper.
        for (var x = 10; x < Width - 10; x += 24) d.Rect(x, 1, 12, 86, stripe);
        // Warm glow behind the portrait.
        foreach (var (radiusX, radiusY, strength) in new[] { (56f, 46f, 0.12f), (44f, 44f, 0.2f), (31f, 31f, 0.3f) })
            d.PaintOnPainted(o => o.Oval(58, 50, radiusX, radiusY, Mix(paper, Hex("#ffce82"), strength)));
        // Panels.
        d.Rect(1, 87, Width - 2, 1, Hex("#b08d96")).Rect(1, 88, Width - 2, Height - 89, panelColour);
        // Panels are 20 wide with gaps of 6. The last one starts at 266 and ends at 286, which
        // leaves the same gap of 6 before the right rim.
        for (var x = 6; x < Width - 20; x += 26) d.Rect(x, 92, 20, 8, Hex("#5c3f4a"));
        // String of lights: four arcs that sag, with a bulb of each colour.
        const int ArcWidth = 75;
        SKColor[] bulbs = [Hex("#ffb08a"), Hex("#b8f0a0"), Hex("#f2b0f0"), Hex("#a8e4ff"), Hex("#ffe27a")];
        // The arcs start at -4, 71, 146 and 221. Together they are 300 wide, so they overhang the
        // wall by 4 pixels on the left and 3 on the right.
        for (var left = -4; left < Width; left += ArcWidth)
        {
            for (var x = 0; x <= ArcWidth; x++) d.Rect(left + x, 3 + GetSag(x), 1, 1, rim);
            for (var i = 0; i < bulbs.Length; i++)
            {
                // Bulbs sit in the middle of five sections of 15 pixels, which add up to ArcWidth.
                // Another number of bulbs needs another spacing. The third is at 37.5, where the
                // wire sags by the full 10 pixels.
                var x = 7.5f + i * 15;
                d.Oval(left + x, 7 + GetSag(x), 2, 2.8f, bulbs[i]);
            }
        }
        return RoundCorners(d, rim);

        // Half a sine wave: 0 at both ends of an arc, so that neighbouring arcs meet at the same
        // height, and about 3.1 at x = 7.5.
        static float GetSag(float xInArc) => 10 * MathF.Sin(MathF.PI * xInArc / ArcWidth);
    }

    private static Dots PaintFishPicture()
    {
        SKColor frame = Hex("#a8704c"), dark = Hex("#523944");
        // The frame starts at y = 6 and is painted after the cord, so it covers the cord's lower
        // ends.
        var d = new Dots(28, 25);
        // Cord and nail.
        d.Line(dark, 1, 6, 6, 14, 1).Line(dark, 1, 14, 1, 22, 6).Rect(13, 0, 2, 2, Hex("#f0c878"));
        // Frame.
        d.Rect(0, 6, 28, 19, dark).Rect(1, 7, 26, 17, frame).Rect(1, 7, 26, 1, Hex("#d49a68")).Rect(3, 9, 22, 13, Hex("#bfe6f2"));
        // Fish.
        return d.Oval(13, 15.5f, 5.5f, 3.4f, Hex("#f08a5a")).Polygon(Hex("#f08a5a"), 17, 15.5f, 22, 12, 22, 19).Rect(9, 14, 1, 1, dark)
            .Rect(12, 13, 1, 5, Hex("#ffc08a"));
    }

    /// <summary>
    /// Adds the distances to the nearest side and to the nearest upper or lower edge. Sums below 4
    /// are cleared, a sum of 4 becomes the rim, and null keeps the pixel. At the upper left, (1, 2)
    /// is cleared, (2, 2) is rim and (0, 5) stays. Callers pass the colour of their one-pixel
    /// border, so that the border runs on around the corner. It must come last, or later shapes
    /// could fill the corners again.
    /// </summary>
    private static Dots RoundCorners(Dots d, SKColor rim) => d.SetPixels((x, y) =>
        (Math.Min(x, d.Width - 1 - x) + Math.Min(y, d.Height - 1 - y)) switch { < 4 => SKColor.Empty, 4 => rim, _ => null });

    private static Dots PaintBelt()
    {
        const int Width = 293;
        SKColor hide = Hex("#a0674a"), dark = Hex("#7a4a38"), thread = Hex("#ffd27a");
        var d = new Dots(Width, 36);
        // Strap that sags in the middle, with two seams.
        for (var x = 0; x < Width; x++)
        {
            // The sag is 0 at the left end and 4 in the middle, where the strap reaches from y = 9
            // to 31 and still leaves room for the outline. The lighter hide leaves one dark pixel
            // above and three below.
            var sag = 4 * MathF.Sin(MathF.PI * x / Width);
            d.Rect(x, 5 + sag, 1, 22, dark).Rect(x, 6 + sag, 1, 18, hide);
            // Stitches are 5 pixels long with gaps of 4. They use the same sag as the strap, so
            // the seams stay parallel to its edges.
            if (x % 9 < 5) d.Rect(x, 9 + sag, 1, 1, thread).Rect(x, 21 + sag, 1, 1, thread);
        }
        // Outlined before the rivets and the buckle are added, so only the strap gets this line.
        // The buckle brings its own dark border.
        d.Outline();
        // Rivets.
        foreach (var x in new[] { 10f, Width - 11 }) d.Oval(x, 15.5f, 3, 3, dark).Oval(x, 15, 2, 2, thread).Rect(x - 1, 13, 1, 1, Cream);
        return PaintBuckle(d, 147, 18);
    }

    /// <summary>
    /// (x, y) is the middle of the buckle, which reaches 16 pixels to each side; the pin sticks out
    /// one pixel farther on the right. Overlapping rectangles of different proportions make the
    /// stepped corners, and the brass is one pixel smaller all round, which leaves the dark border.
    /// </summary>
    private static Dots PaintBuckle(Dots d, int x, int y)
    {
        SKColor brass = Hex("#f2bd45"), light = Hex("#ffe08a"), shade = Hex("#c98a30"), hole = Hex("#5c372e");
        // Frame of the buckle.
        d.Rect(x - 14, y - 16, 28, 32, Ink).Rect(x - 16, y - 14, 32, 28, Ink).Rect(x - 15, y - 15, 30, 30, Ink)
            .Rect(x - 14, y - 15, 28, 30, brass).Rect(x - 15, y - 14, 30, 28, brass)
            .Rect(x - 13, y - 15, 26, 2, light).Rect(x - 15, y - 13, 2, 24, light).Rect(x - 14, y + 12, 28, 3, shade)
            .Rect(x - 9, y - 9, 18, 18, shade).Rect(x - 8, y - 9, 17, 17, hole);
        // Cat.
        d.Rect(x - 5, y - 4, 8, 5, light).Rect(x - 5, y - 6, 2, 2, light).Rect(x + 1, y - 6, 2, 2, light).Rect(x - 3, y - 2, 1, 2, hole)
            .Rect(x, y - 2, 1, 2, hole);
        // Pin.
        return d.Rect(x - 5, y + 1, 22, 4, Ink).Rect(x - 4, y + 2, 20, 2, Hex("#fff0c0"));
    }

    internal static Dots PaintAwning(SKColor stripe, SKColor stripeShade)
    {
        // Width must equal Stripes times lowerWidth: 13 × 27 = 351. The odd number puts the
        // coloured stripe at both ends.
        const int Width = 351, Stripes = 13;
        SKColor cream = Hex("#fff0d8"), creamShade = Hex("#d8c2a6");
        // The awning's stripes get a little wider towards the bottom and have a round lower end.
        const float upperWidth = 26.2f, lowerWidth = 27;
        var d = new Dots(Width, 38);
        for (var i = 0; i < Stripes; i++)
        {
            // The upper edge runs from 5 to 345.6 and the lower from 0 to 351, so the outer
            // stripes slant outwards while the middle one, i = 6, is almost upright.
            float left = 5 + i * upperWidth, right = left + upperWidth, lowerLeft = i * lowerWidth, lowerRight = lowerLeft + lowerWidth;
            var (main, dark) = i % 2 == 0 ? (stripe, stripeShade) : (cream, creamShade);
            // The shade polygon reaches down to y = 38, below the round end, so it is painted only
            // on pixels that already have colour.
            d.Polygon(main, left, 3, right, 3, lowerRight, 30, lowerLeft, 30).Oval((lowerLeft + lowerRight) / 2, 29, 13.4f, 8, main)
                .PaintOnPainted(o => o.Rect(lowerLeft, 27, lowerWidth, 1, dark).Polygon(dark, right - 2, 3, right, 3, lowerRight, 38, lowerRight - 3, 38));
            if (i % 2 == 0) d.Line(stripe.Lighten(.45f), 2, left + 7, 6, lowerLeft + 6, 24);
        }
        // Rod.
        return d.Outline().Rect(4, 0, Width - 8, 3, Hex("#f3bd4d")).Rect(4, 0, Width - 8, 1, Hex("#ffe9a0"));
    }

    private static void PaintChest(Dots d)
    {
        SKColor dark = Hex("#2a6478"), gold = Hex("#ffc94a");
        // The gold bands go over the body, and the cream disc over their crossing strip. The brown
        // oval with three squares above it forms a paw print.
        d.Path(Teal, "M3 11 Q3 3 9 3 L23 3 Q29 3 29 11 L29 29 L3 29 Z").Rect(3, 24, 26, 5, dark).Rect(5, 4, 22, 2, Hex("#86ccd0"))
            .Rect(7, 3, 3, 26, gold).Rect(22, 3, 3, 26, gold).Rect(3, 12, 26, 3, gold)
            .Oval(16, 16, 5.6f, 5.6f, Cream).Oval(16, 17.6f, 2.2f, 1.8f, Hex("#7a4a38"))
            .Rect(12, 14, 2, 2, Hex("#7a4a38")).Rect(15, 13, 2, 2, Hex("#7a4a38")).Rect(18, 14, 2, 2, Hex("#7a4a38"));
    }

    /// <summary>
    /// Drawn level and then turned around (16, 16). The weights span 1 to 11 and 21 to 31, evenly
    /// around that point, and cover the ends of the bar.
    /// </summary>
    private static void PaintDumbbell(Dots d) => d.PaintTurned(degrees: -25, x: 16, y: 16, static o =>
    {
        o.Rect(8, 14, 16, 4, Hex("#a86c44")).Rect(8, 14, 16, 1, Hex("#d49a68"));
        foreach (var x in new[] { 1f, 21f })
            o.Rect(x, 6, 10, 20, Hex("#8d86a0")).Rect(x, 6, 10, 3, Hex("#b9b2c8")).Rect(x, 23, 10, 3, Hex("#645e78"))
                .Oval(x + 5, 17, 2.4f, 2, Hex("#f2a0b4")).Rect(x + 2, 13, 2, 2, Hex("#f2a0b4")).Rect(x + 6, 13, 2, 2, Hex("#f2a0b4"));
    });

    private static void PaintDice(Dots d)
    {
        var pip = Hex("#e8505a");
        // Three faces share the corner (16, 16) and get darker from top to left to right, as if
        // lit from above. They show one, two and three pips; the last pip painted is the midpoint
        // between the other two on the right face.
        d.Polygon(Hex("#fff3e2"), 16, 2, 29, 9, 16, 16, 3, 9).Polygon(Hex("#f3d2c4"), 3, 9, 16, 16, 16, 31, 3, 23)
            .Polygon(Hex("#d9ae9f"), 29, 9, 16, 16, 16, 31, 29, 23)
            .Oval(16, 9, 2.6f, 1.6f, pip).Oval(7, 16, 1.4f, 1.8f, pip).Oval(12, 23, 1.4f, 1.8f, pip).Oval(20, 18, 1.4f, 1.8f, pip).Oval(25, 22, 1.4f, 1.8f, pip)
            .Oval(22.5f, 20, 1.2f, 1.6f, pip);
    }
}
