/*
 * Paints lanterns that are chosen by their index in one list of names. Paint draws the bare shape
 * around the ring at (0, 0), and its callers decide where that point lies, how large the lantern
 * is and when it is shaded and outlined. That lets the held picture, the icon and the lamp in
 * HeldArt share the same shapes. Within a lantern the parts are painted from back to front, so the
 * order of the calls decides what stays visible.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the sixteen lanterns.</summary>
// Coordinates are in pixels of the art. The ring by which the lantern hangs is at (0, 0); the lantern is 21 pixels high, with y pointing down.
public static class Lanterns
{
    /// <summary>
    /// The position in this list is the lantern's index, so moving a name changes what every stored
    /// or fixed index shows. Each name needs a case of the same spelling in Paint; a name without
    /// one would paint nothing.
    /// </summary>
    public static readonly string[] Names =
    [
        "basic-wood", "miner", "pumpkin", "mushroom", "moss", "acorn", "honey", "rose", "pearl-shell", "waterdrop",
        "snowflake", "frost", "moon", "star-candy", "lava", "ghost",
    ];

    private static readonly SKColor Glow = Hex("#ffe27a"), Core = Hex("#fffbe0"), Brass = Hex("#d99a3f"),
        Wood = Hex("#a06a42"), Iron = Hex("#6f7890"), Leaf = Hex("#6fb84f");

    /// <summary>
    /// The ring is placed at (12, 2), which is also the pivot. The lowest point of any lantern is
    /// about y = 21, which lands at 23 and leaves one pixel below it in the image of 24.
    /// </summary>
    public static Picture PaintHeld(int index, float scale = 1)
    {
        var d = Dots.CreateScaled(24, 24, scale);
        d.Canvas.Translate(12, 2);
        Paint(d, index);
        return new(d.ShadeAndOutline(), 12, 2, scale);
    }

    /// <summary>
    /// The move comes before the scaling, so (16, 1.6) counts in pixels of the icon. The lowest
    /// point, y = 21, lands at 21 × 1.38 + 1.6 ≈ 30.6, just inside the 32 pixels.
    /// </summary>
    public static Dots Icon(int index)
    {
        var d = new Dots(32, 32);
        d.Canvas.Translate(16, 1.6f);
        d.Canvas.Scale(1.38f);
        Paint(d, index);
        return d.ShadeAndOutline(shadeWidth: 2, light: .2f, dark: .16f);
    }

    /// <summary>
    /// An open loop from (-2, 3) over the top to (2, 3). Paint it before the body, which then
    /// covers or meets its two ends.
    /// </summary>
    private static void PaintRing(Dots d, SKColor c) => d.Line(c, 1.2f, -2, 3, -2, 1, 0, -.4f, 2, 1, 2, 3);

    /// <summary>Paints the glow in the middle, which has the same warm colours in all lanterns.</summary>
    private static void PaintGlow(Dots o, float y, float r = 2.6f) => o.Oval(0, y, r + 1.4f, r + 1.6f, Glow).Oval(0, y + .4f, r - .4f, r, Core);

    /// <summary>
    /// The caller must set the canvas so that (0, 0) is the ring, and shade the result afterwards.
    /// An index outside the list throws an exception.
    /// </summary>
    public static void Paint(Dots d, int index)
    {
        switch (Names[index])
        {
            case "basic-wood":
                PaintRing(d, Iron);
                d.Path(Wood, "M-6 5 L0 2 L6 5 L6 7 L-6 7 Z").Rect(-5, 7, 10, 10, Glow).Rect(-6, 16.6f, 12, 2.6f, Wood)
                    .PaintOnPainted(o =>
                    {
                        PaintGlow(o, 12);
                        // The glow reaches x = ±4, over the inner edges of the posts at ±3.4, so
                        // the posts are painted after it.
                        o.Rect(-5, 7, 1.6f, 10, Wood).Rect(3.4f, 7, 1.6f, 10, Wood);
                    });
                break;
            case "miner":
                PaintRing(d, Iron);
                d.Path(Brass, "M-3.6 3 L3.6 3 L6 7 L-6 7 Z").Rect(-4.6f, 7, 9.2f, 8.4f, Glow)
                    .Path(Brass, "M-6 15 L6 15 L7 19.8 L-7 19.8 Z").PaintOnPainted(o =>
                    {
                        PaintGlow(o, 11);
                        // The dark bars also follow the glow; the bright rows then mark the edges
                        // of the brass.
                        o.Rect(-4.6f, 7, 1, 8, Brass.Darken(.35f)).Rect(3.6f, 7, 1, 8, Brass.Darken(.35f))
                            .Rect(-7, 16.6f, 14, 1, Brass.Lighten(.5f)).Rect(-6, 5, 12, 1, Brass.Lighten(.5f));
                    });
                break;
            case "pumpkin":
                // A stem replaces the ring. The middle lobe overlaps the two side lobes, and the
                // face comes last as one path in the brightest colour, so it needs no separate
                // glow.
                d.Line(Leaf, 2, 0, 5, 0, 2, 2.4f, .6f).Oval(-4, 12, 5, 7, Hex("#f08a30")).Oval(4, 12, 5, 7, Hex("#f08a30"))
                    .Oval(0, 12, 4.4f, 7.4f, Hex("#ffa648"))
                    .Path(Core, "M-6 11.4 L-4 8 L-2 11.4 Z M2 11.4 L4 8 L6 11.4 Z "
                        + "M-5.6 13.4 L5.6 13.4 L3.4 16.6 L1.4 15 L-1.4 15 L-3.4 16.6 Z");
                break;
            case "mushroom":
                PaintRing(d, Leaf);
                // The glowing stem is finished first, because the cap then hides its top. The
                // spots are limited to painted pixels and cannot stick out beyond the cap's edge.
                d.Path(Glow, "M-3.6 10 L3.6 10 L5 18 C3 19.8 -3 19.8 -5 18 Z").PaintOnPainted(o => PaintGlow(o, 15, 2))
                    .Path(Hex("#e0503f"), "M-9 11.4 C-9 5 -4 2.4 0 2.4 C4 2.4 9 5 9 11.4 C5 12.8 -5 12.8 -9 11.4 Z")
                    .PaintOnPainted(o => o.Oval(-4, 7.4f, 1.8f, 1.5f, Core).Oval(3.4f, 6, 1.5f, 1.3f, Core).Oval(5.6f, 10, 1.5f, 1, Core)
                        .Oval(-.4f, 10, 1.3f, 1, Core));
                break;
            case "moss":
                PaintRing(d, Wood);
                // The stone is 7.4 wide to each side, the moss 8.4. The moss is therefore painted
                // outside PaintOnPainted, which would cut off its overhang.
                d.Oval(0, 12, 7.4f, 7, Hex("#8f8a92")).PaintOnPainted(o =>
                {
                    o.Oval(0, 12.6f, 4.6f, 4.4f, Hex("#d8f07a")).Oval(0, 13, 2.6f, 2.6f, Core);
                }).Path(Leaf,
                    "M-8.4 11 C-8 4.6 -4 3.4 0 3.4 C4 3.4 8 4.6 8.4 11 C6.6 11.6 6.4 8.6 4.6 8.8 C4 11 2 8.4 0 8 "
                        + "C-2 8.4 -3 11.4 -4.6 8.8 C-6 8.8 -6.6 12 -8.4 11 Z");
                break;
            case "acorn":
                // The cap is painted over the lit nut, then two crossing zigzags give it its
                // pattern.
                d.Line(Wood.Darken(), 2, 0, 4, 0, 0).Path(Glow, "M-6 8 L6 8 C6.6 14 3 17.6 0 20 C-3 17.6 -6.6 14 -6 8 Z")
                    .PaintOnPainted(o => PaintGlow(o, 12.4f, 2.4f)).Path(Wood, "M-8 9.6 C-8 4.6 -4 3 0 3 C4 3 8 4.6 8 9.6 C4 10.8 -4 10.8 -8 9.6 Z")
                    .PaintOnPainted(o => o.Line(Wood.Darken(), 1, -6, 6, 0, 9.6f, 6, 6).Line(Wood.Darken(), 1, -3, 3.6f, 3, 5.6f));
                break;
            case "honey":
                PaintRing(d, Brass);
                // Three nested hexagons get brighter towards the middle. The drop hangs below the
                // comb's edge at 18.8, so it is painted freely.
                d.Path(Hex("#f4a92f"), "M-4.4 3.4 L4.4 3.4 L8.4 11 L4.4 18.8 L-4.4 18.8 L-8.4 11 Z")
                    .PaintOnPainted(o => o.Path(Glow, "M-3 6 L3 6 L5.8 11 L3 16.2 L-3 16.2 L-5.8 11 Z")
                        .Path(Core, "M-1.6 8.6 L1.6 8.6 L3 11 L1.6 13.6 L-1.6 13.6 L-3 11 Z"))
                    .Path(Hex("#ffd04a"), "M3 18 C5.4 18 5.4 20.6 4 20.6 C2.6 20.6 2.6 19 3 18 Z");
                break;
            case "rose":
                d.Line(Leaf, 1.8f, 0, 4, 0, 0).Path(Leaf, "M0 5 L-6 2.6 L-4 7 Z M0 5 L6 2.6 L4 7 Z")
                    .Path(Hex("#e8557a"), "M-7.6 9 C-8 5 -3 4 0 5 C3 4 8 5 7.6 9 C9 14 5 19 0 19.6 C-5 19 -9 14 -7.6 9 Z")
                    .PaintOnPainted(o =>
                    {
                        o.Path(Hex("#ff9ab4"), "M-7 9 C-4 12 -2 13 0 13.6 C2 13 4 12 7 9 C5 16 2 18 0 18.6 C-2 18 -5 16 -7 9 Z");
                        // This glow is small and comes after the inner petals, which would
                        // otherwise cover it.
                        PaintGlow(o, 9, 1.8f);
                    });
                break;
            case "pearl-shell":
                PaintRing(d, Brass);
                d.Path(Hex("#f4b8c8"), "M0 3 C6 3 9.4 8 8.6 12 L0 19.6 L-8.6 12 C-9.4 8 -6 3 0 3 Z").PaintOnPainted(o =>
                {
                    // The ribs fan out from one point at the bottom, (0, 19), to the upper edge.
                    // The pearl then covers their middle.
                    foreach (float x in (float[])[-6, -2.6f, 2.6f, 6]) o.Line(Hex("#d8849c"), 1, 0, 19, x, 4);
                    o.Oval(0, 11.4f, 4.4f, 4.4f, Glow).Oval(0, 11.4f, 3.2f, 3.2f, Core).Rect(-1.6f, 9.6f, 1.4f, 1.4f, White);
                });
                break;
            case "waterdrop":
                PaintRing(d, Iron);
                d.Path(Hex("#4fa8e4"), "M0 2.6 C2 7 7.4 9.4 7.4 13.6 C7.4 17.4 4 19.8 0 19.8 C-4 19.8 -7.4 17.4 -7.4 13.6 " +
                    "C-7.4 9.4 -2 7 0 2.6 Z")
                    .PaintOnPainted(o =>
                    {
                        o.Oval(0, 13.6f, 5, 4.8f, Hex("#a9e4ff"));
                        PaintGlow(o, 13.6f, 1.9f);
                        o.Line(White, 1, -5.6f, 12, -4, 9.4f);
                    });
                break;
            case "snowflake":
                PaintRing(d, Hex("#9cc4e8"));
                // Each bar runs through the centre and has a fork at both ends, so three bars at
                // 0, 60 and 120 degrees give six arms.
                foreach (float a in (float[])[0, 60, 120])
                {
                    d.Canvas.Save();
                    // Moves the centre of rotation to the middle of the flake. Save and Restore
                    // undo this for each bar; otherwise the moves and angles would add up.
                    d.Canvas.Translate(0, 11.4f);
                    d.Canvas.RotateDegrees(a);
                    d.Line(Hex("#e4f8ff"), 2.4f, 0, -8, 0, 8).Line(Hex("#e4f8ff"), 1.8f, -2.8f, -7, 0, -4.4f, 2.8f, -7)
                        .Line(Hex("#e4f8ff"), 1.8f, -2.8f, 7, 0, 4.4f, 2.8f, 7);
                    d.Canvas.Restore();
                }
                d.Oval(0, 11.4f, 4, 4, Hex("#78dcff")).Oval(0, 11.4f, 2.4f, 2.4f, Core);
                break;
            case "frost":
                PaintRing(d, Hex("#5a7fb0"));
                d.Path(Hex("#78c8f4"), "M-5 3.4 L5 3.4 L8 8 L6.4 16 L4 12.6 L0 20.6 L-4 12.6 L-6.4 16 L-8 8 Z")
                    .PaintOnPainted(o =>
                    {
                        // Only the left half is repainted, up to x = 0, which gives the ice a
                        // bright and a dark side.
                        o.Path(Hex("#d4f4ff"), "M-5 3.4 L0 3.4 L0 20 L-4 12.6 L-6.4 16 L-8 8 Z");
                        PaintGlow(o, 9, 2.1f);
                    });
                break;
            case "moon":
                PaintRing(d, Hex("#8a9ad0"));
                // Cutting a smaller disc, shifted to the upper right, out of the full one leaves a
                // crescent. The little lamp is painted into the gap afterwards, since the cut
                // would erase it.
                d.Oval(0, 11.4f, 8.2f, 8.2f, Hex("#ffe9a0")).EraseOval(3.4f, 9.4f, 6, 6);
                d.Oval(3.4f, 10, 2.4f, 2.4f, Hex("#bcd4ff")).Oval(3.4f, 10, 1.2f, 1.2f, Core).Line(Hex("#8a9ad0"), 1, 3.4f, 4.4f, 3.4f, 7.4f);
                break;
            case "star-candy":
                PaintRing(d, Hex("#d06a9a"));
                // The wrapper's ends are added outside PaintOnPainted, because they stick out
                // beyond the star.
                d.Star(0, 11.8f, 9.6f, Hex("#ff9fc4"), points: 5, innerShare: .58f).PaintOnPainted(o =>
                {
                    o.Star(0, 12, 6, Glow, 5, .6f);
                    o.Oval(0, 12, 2.2f, 2.2f, Core);
                }).Path(Hex("#8fdcf4"), "M-8 17 L-4 18 L-6 21 Z M8 17 L4 18 L6 21 Z");
                break;
            case "lava":
                PaintRing(d, Iron);
                // The glow lies over the bright crack, and both are limited to the rock.
                d.Path(Hex("#85707c"), "M-5 4 L5 4 L8 9 L7 16 L3 19.6 L-4 19.6 L-8 15 L-7.4 8 Z").PaintOnPainted(o =>
                {
                    o.Path(Hex("#ff6a2f"), "M-4 6 L-1 8 L3 6 L5.6 10 L3 13 L5 16 L0 18 L-5 15 L-3 12 L-6 9 Z");
                    PaintGlow(o, 11.6f, 1.9f);
                });
                break;
            case "ghost":
                PaintRing(d, Hex("#8a7ab0"));
                // The lower edge is a zigzag between y = 16.8 and 19.4. The light is bluish here,
                // with eyes and mouth painted over it.
                d.Path(Hex("#e8e0ff"), "M-7 19 L-7 10 C-7 5 -4 2.8 0 2.8 C4 2.8 7 5 7 10 L7 19 L4.6 16.8 L2.4 19.4 L0 16.8 L-2.4 19.4 " +
                    "L-4.6 16.8 Z")
                    .PaintOnPainted(o => o.Oval(0, 12.8f, 4.8f, 4.4f, Hex("#b8f0ff")).Oval(-2.6f, 9.6f, 1.2f, 1.7f, Ink)
                        .Oval(2.6f, 9.6f, 1.2f, 1.7f, Ink).Oval(0, 13, 1.2f, 1.1f, Ink));
                break;
        }
    }

    /// <summary>
    /// Returns nothing, so it ends a chain of calls. It removes everything painted so far inside
    /// the oval, in the canvas's current coordinates.
    /// </summary>
    private static void EraseOval(this Dots d, float x, float y, float rx, float ry)
    {
        // Clear makes pixels transparent whatever the paint's colour. Without smoothing the cut
        // has a hard edge and leaves no half-transparent pixels.
        using var p = new SKPaint { BlendMode = SKBlendMode.Clear, IsAntialias = false };
        d.Canvas.DrawOval(x, y, rx, ry, p);
    }
}
