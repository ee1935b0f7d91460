/*
 * Draws the icons of the trainable skills, along with the paw and sword that other icons use as
 * well. PaintPawAt and PaintSword take position, size, angle or colour, so that one drawing serves
 * several icons. PaintManaDrop does the same for the mana skills, which differ in fill, badge and
 * symbol. Shapes are layered from back to front, usually from dark to light, so reordering calls
 * changes the picture.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of the skills that the hero can train.
public static partial class UiIcons
{
    private static void PaintClaws(Dots d)
    {
        // Each claw is the same shape moved right by x. The offsets are integers on purpose: the
        // path text is formatted with the current culture, and a fraction could get a decimal
        // comma there.
        foreach (var (x, c) in new[] { (0, Gold), (8, Fur), (16, Red) })
            d.Path(c.Dark, $"M{x + 12} 1 Q{x + 15} 16 {x + 1} 31 Q{x + 6} 16 {x + 12} 1Z")
                .Path(c.Main, $"M{x + 12} 3 Q{x + 13} 16 {x + 2} 29 Q{x + 7} 16 {x + 12} 3Z")
                .Path(c.Light, $"M{x + 11} 8 Q{x + 10} 15 {x + 5} 22 Q{x + 8} 15 {x + 11} 8Z");
    }

    private static void PaintPawPunch(Dots d)
    {
        // Ten points are 36 degrees apart, so a turn of 18 moves them by half a step. Both stars
        // need the same turn for their points to line up.
        d.Star(16, 16, 16, Gold.Main, points: 10, innerShare: .66f, degrees: 18).Star(16, 16, 12.5f, Gold.Light, 10, .68f, 18);
        PaintPawAt(d, 16, 18, .82f);
    }

    /// <summary>
    /// This scale nearly fills the canvas: the rim's lower edge is at 18 + (4 + 6.6) × 1.12 + 1.2,
    /// about 31.1.
    /// </summary>
    private static void PaintPaw(Dots d) => PaintPawAt(d, 16, 18, 1.12f);

    private static void PaintPawAt(Dots d, float x, float y, float scale)
    {
        // The first pass paints a dark rim, the second one the paw.
        foreach (var isRim in new[] { true, false })
        {
            // The rim is added after scaling, so it is 1.2 pixels wide at every size.
            float rimWidth = isRim ? 1.2f : 0;
            var c = isRim ? Fur.Dark : Fur.Main;
            // All rims are painted before any fill, because the outer toes almost touch the sole.
            // A rim painted together with its own toe would cut into the neighbouring part.
            d.Oval(x, y + 4 * scale, 8.4f * scale + rimWidth, 6.6f * scale + rimWidth, c);
            foreach (var (dx, dy) in new[] { (-8.6f, -3.4f), (-3.4f, -8.4f), (3.4f, -8.4f), (8.6f, -3.4f) })
                d.Oval(x + dx * scale, y + dy * scale, 3.2f * scale + rimWidth, 4 * scale + rimWidth, c);
        }
        // Pads.
        d.Oval(x, y + 5 * scale, 4.6f * scale, 3.4f * scale, Hex("#ff9aa0"));
        // These are the toe positions from above, each .6 lower. Change both lists together.
        foreach (var (dx, dy) in new[] { (-8.6f, -2.8f), (-3.4f, -7.8f), (3.4f, -7.8f), (8.6f, -2.8f) })
            d.Oval(x + dx * scale, y + dy * scale, 1.5f * scale, 1.9f * scale, Hex("#ff9aa0"));
    }

    /// <summary>
    /// The upright sword runs from y -4 to 34.6, longer than the canvas. It relies on being turned:
    /// at 45 degrees the tip, 20 pixels from the centre, lands about 14.1 to the side and 14.1 up,
    /// which fits.
    /// </summary>
    private static void PaintSword(Dots d, float degrees, Tone grip) => d.PaintTurned(degrees, x: 16, y: 16, o => o
        .Polygon(Steel.Main, 12.5f, 20, 12.5f, 1, 16, -4, 19.5f, 1, 19.5f, 20)
            .Polygon(Steel.Light, 12.5f, 20, 12.5f, 1, 16, -4, 16, 20)
        .Polygon(Steel.Dark, 18, 20, 18, 0, 19.5f, 1, 19.5f, 20)
        .Rect(8, 20, 16, 4, Gold.Main).Rect(8, 23, 16, 1.4f, Gold.Dark).Rect(14, 24, 4, 7, grip.Main).Rect(16.6f, 24, 1.4f, 7, grip.Dark)
        .Oval(16, 32, 3, 2.6f, Gold.Main));

    private static void PaintSwiftSword(Dots d)
    {
        // Lines of speed.
        d.Rect(1, 8, 9, 2, Blue.Light).Rect(4, 13, 8, 2, Blue.Main).Rect(17, 22, 9, 2, Blue.Main).Rect(20, 27, 10, 2, Blue.Light);
        // The sword comes last so that it lies over the lines of speed.
        PaintSword(d, degrees: 45, Blue);
    }

    private static void PaintWingBoot(Dots d)
    {
        // The shade's path reaches x 31, past the boot's edge at 30. PaintOnPainted limits it to
        // painted pixels, so it must come after the boot's shape.
        d.Path(Wood.Main, "M11 3 L21 3 L21 16 Q29 18 30 25 L30 28 L9 28 L11 16 Z")
            .PaintOnPainted(o => o.Path(Wood.Dark, "M18 3 L22 3 L22 16 Q29 18 31 28 L26 25 Q18 21 18 3Z"))
            .Rect(9, 27, 21, 3, Hex("#5a3a34")).Rect(10, 2, 12, 4, Paper.Light).Rect(10, 5, 12, 1, Paper.Dark);
        // Wing.
        d.Path(White, "M13 11 Q4 11 1 6 Q0 16 3 18 Q2 22 7 22 Q12 22 14 17 Z").Path(Hex("#a8cdf0"), "M13 14 Q6 15 2 11 L3 14 Q7 17 13 16Z")
            .Path(Hex("#a8cdf0"), "M12 18 Q7 20 3 17 L4 20 Q8 22 12 20Z");
    }

    private static void PaintTarget(Dots d)
    {
        // The rings share one centre and go from large to small, since a larger disc would cover
        // those before it.
        d.Oval(15, 17, 13.5f, 13.5f, Red.Main).Oval(15, 17, 10, 10, Cream).Oval(15, 17, 6.6f, 6.6f, Red.Main)
            .Oval(15, 17, 3, 3, Cream).Rect(5, 8, 3, 2, Red.Light);
        // Arrow.
        d.Line(Ink, 3.4f, 15, 17, 25, 7).Line(Gold.Main, 1.8f, 15, 17, 25, 7)
            .Polygon(Blue.Main, 22, 7, 27, 1, 27, 5, 31, 5, 25, 10).Polygon(Blue.Light, 22, 7, 27, 1, 27, 5);
    }

    /// <summary>
    /// The inner share grows as the stars shrink, so the inner ones look rounder: the inner radius
    /// falls only from about 7.4 to 4, while the outer one falls from 16 to 6.4.
    /// </summary>
    private static void PaintExclamationStar(Dots d) => d.Star(16, 16, 16, Red.Dark, points: 8, innerShare: .46f).Star(16, 16, 14, Red.Main, 8, .47f)
        .Star(16, 16, 10, Hex("#ffa03a"), 8, .56f)
        .Star(16, 16, 6.4f, Gold.Light, 8, .62f)
            .SetPixelsFromText(14, 11, "aaaa/aaaa/aaaa/.aa./.aa./..../.aa./.aa.", ('a', Red.Dark));

    /// <summary>Paints a full or half-full drop of mana with a round badge.</summary>
    private static void PaintManaDrop(Dots d, bool isFull, Tone badge, string symbol)
    {
        // The smaller drop leaves a dark edge. If the drop is not full, it starts pale and gets
        // its liquid below.
        d.PaintDrop(14, 1, 9.4f, Blue.Dark).PaintDrop(13.6f, 3, 8.2f, isFull ? Blue.Main : Hex("#dcebf8"));
        if (isFull)
        {
            // Only shade is needed here, because the drop is already blue.
            d.PaintOnPainted(o => o.Path(Mix(Blue.Main, Blue.Dark, .5f), "M6 24 Q16 28 21 16 L26 20 L20 32 L6 32Z"));
        }
        else
        {
            // The liquid's surface lies near y 20. Its path is wider than the drop and relies on
            // PaintOnPainted to be cut to shape.
            d.PaintOnPainted(o => o.Path(Blue.Main, "M0 20 Q7 17 14 20 Q20 22 28 19 L28 32 L0 32Z"))
                .PaintOnPainted(o => o.Path(Blue.Dark, "M4 25 Q14 30 24 24 L24 34 L4 34Z"));
        }
        // The badge has to follow the PaintOnPainted calls above, or they would colour it too. A
        // symbol of 7 × 7 pixels placed at (20, 20) is centred on 23.5, like the badge.
        d.Path(White, "M8 18 Q8 14 11 12 L12 13 Q10 16 10 20 L8 20Z");
        // Badge with a white symbol.
        d.Oval(23.5f, 23.5f, 7.8f, 7.8f, Ink).Oval(23.5f, 23.5f, 6.8f, 6.8f, badge.Dark)
            .Oval(23.5f, 23, 6.4f, 6, badge.Main).SetPixelsFromText(20, 20, symbol, ('a', White));
    }
}
