/*
 * Paints two sprites, a striped needle and a honey cell built from nested hexagons. PaintAll
 * creates both on each call, with pivots in the middle, and the painters share only the colours.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints the queen's needles and honey.</summary>
public static class QueenProps
{
    /// <summary>
    /// Rim is both the second hexagon of the cell and its outline, so a change affects both.
    /// </summary>
    private static readonly SKColor Chitin = Hex("#6a423c"), Stripe = Hex("#ffcf3a"), Amber = Hex("#ffb42c"), Wax = Hex("#e8b04a"), Rim = Hex("#935420");

    public static IEnumerable<AtlasSprite> PaintAll() =>
        [new("boss-needle", Picture.PivotInMiddle(PaintNeedle())), new("boss-honey-cell", Picture.PivotInMiddle(PaintHoneyCell()))];

    /// <summary>Paints a needle that points to the right.</summary>
    private static Dots PaintNeedle() => new Dots(28, 11).Path(Chitin, "M1 2 L8 1 L27 5 L27 6 L8 10 L1 9 Z")
        .PaintOnPainted(d => d.Rect(0, 0, 3, 11, Stripe).Rect(5, 0, 2, 11, Stripe).Rect(1, 2, 2, 2, Cream)
            .Path(Cream, "M9 3 L19 3.4 L28 5 L28 6 L19 7 L9 6.4 Z")).Outline();

    /// <summary>Paints a honeycomb cell full of honey, lying on the ground.</summary>
    private static Dots PaintHoneyCell()
    {
        var d = new Dots(64, 54);
        d.Canvas.Translate(32, 27);
        PaintCell(1, Wax);
        PaintCell(.9f, Rim);
        PaintCell(.87f, Amber.Darken(.12f));
        // Moves the honey, its reflection and the bubbles down together, which leaves a wider rim
        // at the top than at the bottom.
        d.Canvas.Translate(0, 1.5f);
        PaintCell(.78f, Amber);
        PaintCell(.5f, Amber.Lighten(.25f));
        // Light reflected at the upper left
        d.Line(Cream, 2, -18, -8, -13, -13, -4, -17).Rect(1, -18, 4, 2, Cream);
        PaintBubble(9, 9, 5);
        PaintBubble(-12, 10, 3.4f);
        return d.Outline(Rim);

        // At scale 1 the hexagon is 60 by 51 pixels, which leaves a narrow margin on the canvas of
        // 64 by 54.
        void PaintCell(float scale, SKColor c) => d.PaintAt(0, 0, degrees: 0,
            o => o.Path(c, "M0 -25.5 L30 -12.8 L30 12.8 L0 25.5 L-30 12.8 L-30 -12.8 Z"), scaleX: scale, scaleY: scale);

        // For r = 5, a light oval with radii 5 and 4 lies on a dark one with radii 6 and 5, so a
        // dark edge one pixel wide remains.
        void PaintBubble(float x, float y, float r) =>
            d.Oval(x, y, r + 1, r, Amber.Darken(.2f)).Oval(x, y, r, r - 1, Amber.Lighten(.4f)).Rect(x - r * .4f, y - r * .5f, 2, 1, White);
    }
}
