using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints the dragon's fire and the bat's blood.</summary>
public static class TwinsProps
{
    private static readonly SKColor Blood = Hex("#a81c34"), Clot = Hex("#8e142c"), Crust = Hex("#451020"), Sheen = Hex("#ff9aa8");

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        new("boss-fire-puff", Picture.PivotInMiddle(PaintUntintedFireCloud())),
        new("boss-fire-ball", Picture.PivotInMiddle(PaintFireball())),
        new("boss-blood-drop", Picture.PivotAtFoot(PaintBloodDrop())),
        new("boss-blood-pool", Picture.PivotInMiddle(PaintBloodPool())),
    ];

    /// <summary>Paints a cloud with a thin rim. It is white, because the game tints it and draws several on top of each other.</summary>
    private static Dots PaintUntintedFireCloud()
    {
        var d = new Dots(72, 72);
        d.Canvas.Translate(36, 36);
        PaintBillows(White.WithAlpha(120), 24, 11.5f);
        PaintBillows(White.WithAlpha(205), 20, 11);
        PaintBillows(White, 15.5f, 11.5f);
        return d;

        void PaintBillows(SKColor c, float distance, float size)
        {
            // Paint the shape on an image of its own first: otherwise the circles would be less transparent where they overlap.
            var shape = new Dots(72, 72);
            shape.Canvas.Translate(36, 36);
            shape.Oval(0, 0, distance + 2, distance + 2, c.WithAlpha(255));
            // Nine circles around the middle. Their sizes seem random.
            for (var i = 0; i < 9; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9 + .3f);
                var r = size - i * 4 % 9 * .35f;
                shape.Oval(distance * cos, distance * sin, r, r, c.WithAlpha(255));
            }
            // Then give the pixels that the shape covers the colour c, which may be half transparent. Null leaves a pixel as it is.
            d.SetPixels((x, y) => shape.IsPainted(x, y) ? c : null);
        }
    }

    /// <summary>Paints a fireball, which spins as it flies.</summary>
    private static Dots PaintFireball()
    {
        var d = new Dots(46, 46);
        d.Canvas.Translate(23, 23);
        // Seven flames around a ball, in three sizes on top of each other
        foreach (var (r, reach, c) in new[] { (16f, 22f, Fire.Ember.Rim), (13f, 18f, Fire.Ember.Body), (9.5f, 13f, Fire.Ember.Warm) })
        {
            for (var i = 0; i < 7; i++)
                d.PaintAt(0, 0, degrees: i * 360f / 7, q =>
                    q.Path(c, $"M{-r * .5f} {-r * .7f} Q{-r * .2f} {-reach} {r * .35f} {-reach - 1} Q{r * .25f} {-r} {r * .6f} {-r * .6f} Z"));
            d.Oval(0, 0, r, r, c);
        }
        return d.Oval(0, 0, 6, 6, Fire.Ember.Heart);
    }

    private static Dots PaintBloodDrop()
    {
        var d = new Dots(12, 19);
        return d.Path(Hex("#c81e3c"), "M6 1 Q7 6 10 10 Q12 17 6 18 Q0 17 2 10 Q5 6 6 1 Z")
            .PaintOnPainted(m => m.Path(Clot, "M12 9 L12 19 L4 19 Q9 16 10 9 Z").Rect(3, 10, 2, 4, Sheen)).Outline(Crust);
    }

    /// <summary>Paints a pool of blood as the player sees it, already flattened by perspective.</summary>
    private static Dots PaintBloodPool()
    {
        var d = new Dots(60, 43);
        d.Canvas.Translate(30, 21.5f);
        // The same ellipses in three sizes form a dark edge, a rim and the blood.
        PaintLobes(0, Crust);
        PaintLobes(1, Clot);
        PaintLobes(4, Blood);
        return d.Line(Sheen, 1.6f, -18, -6, -14, -10, -7, -12).Rect(-3, -12, 3, 1, Sheen).Rect(9, 5, 4, 4, Blood.Lighten(.2f))
            .Rect(-14, 5, 4, 2, Blood.Lighten(.2f));

        void PaintLobes(float inset, SKColor c)
        {
            (float X, float Y, float Rx, float Ry)[] lobes = [(0, 0, 24, 15), (-10, -7, 14, 12), (-18, 4, 12, 10), (16, -5, 14, 11), (10, 9, 16, 12)];
            foreach (var (x, y, rx, ry) in lobes) d.Oval(x, y, rx - inset, ry - inset, c);
        }
    }
}
