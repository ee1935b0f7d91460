using Lampwarren.Content.Cat;
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Shop;

/// <summary>Paints the hero large and from the front, as the shop shows him.</summary>
// The origin is between his feet, with y pointing down. He is about a hundred units high; the caller chooses the size of a unit.
public static class PackCat
{
    public enum Mood { Happy, Merry, Amazed, Asleep }

    private static readonly SKColor Coat = CatLooks.Get("hero").Fur, Stripe = CatLooks.Get("hero").Mark, Pink = Hex("#f2928c"), Blush = Hex("#ffb3a0"),
        Throat = Hex("#7a2f3c"), Iris = Hex("#2f8578");

    /// <summary>Paints the whole hero. A transparent cape colour means no cape. If he isn't waving, his paws are folded in front of the chest.</summary>
    public static Dots PaintCat(this Dots d, Mood mood, SKColor capeColour, SKColor capeTrimColour, bool isWaving = true)
    {
        var hasCape = capeColour.Alpha > 0;
        // Tail.
        d.PaintLayer(static o => o.Line(Coat, 10, 20, -9, 36, -14, 41, -28, 34, -38)
            .PaintOnPainted(static s => s.Line(Stripe, 4, 33, -7, 38, -19).Line(Stripe, 4, 35, -24, 47, -27).Line(Stripe, 4, 34, -34, 42, -38)));
        // Cape behind the body.
        if (hasCape) d.PaintLayer(o => o.PaintMirrorPair(t => t.Path(capeColour.Darken(.12f), "M16 -34 L34 -4 L28 0 L22 -3 L12 -1 L6 -20 Z")
            .Line(capeTrimColour, 2.4f, 33, -4, 28, 0, 22, -3)));
        // Body.
        d.PaintLayer(static o => o.Path(Coat, "M-22 -5 C-26 -22 -19 -38 0 -38 C19 -38 26 -22 22 -5 C18 2 -18 2 -22 -5 Z")
            .PaintOnPainted(static s => s.Oval(0, -12, 14, 13, Cream)), shadeWidth: 3);
        // Feet.
        foreach (var x in (float[])[-14, 14])
            d.PaintLayer(o => o.Oval(x, -4, 10, 5.6f, Coat.Lighten(.12f)).Rect(x - 4, -3, 1.6f, 3, Stripe).Rect(x + 3, -3, 1.6f, 3, Stripe));
        // Cape over the shoulders, with its clasp.
        if (hasCape)
        {
            d.PaintLayer(o => o.Path(capeColour, "M-27 -37 L27 -37 L26 -21 Q0 -14 -26 -21 Z")
                .Line(capeTrimColour, 2.6f, -26, -35, -10, -30, 0, -29, 10, -30, 26, -35), shadeWidth: 3);
            d.PaintLayer(static o => o.Oval(0, -28, 4.4f, 4.4f, White), shadeWidth: 1);
        }
        // Folded paws.
        if (!isWaving)
            foreach (var x in (float[])[-9, 9]) d.PaintLayer(o => o.Oval(x, -25, 8, 7, Coat.Lighten(.12f)));
        d.PaintHead(mood);
        // Raised paws.
        if (isWaving)
            d.PaintLayer(static o => o.Oval(-31, -37, 8.4f, 8, Coat.Lighten(.12f))).PaintLayer(static o => o.Oval(31, -35, 7, 6.4f, Coat.Lighten(.12f)));
        return d;
    }

    /// <summary>Paints only the head. The chin is 33 units above the origin.</summary>
    public static Dots PaintHead(this Dots d, Mood mood)
    {
        // Ears.
        d.PaintLayer(static o => o.PaintMirrorPair(static t => t.Path(Coat, "M35 -62 Q36 -84 29 -101 Q16 -95 8 -83 Z")
            .Path(Pink, "M30 -74 Q31 -84 27 -93 Q20 -89 16 -82 Z")), shadeWidth: 2);
        // Head with its markings.
        d.PaintLayer(static o => o.Path(Coat, "M-37 -58 C-37 -79 -24 -88 0 -88 C24 -88 37 -79 37 -58 C37 -53 39 -50 45 -46 L36 -41 C29 -35 15 -33 0 -33 "
            + "C-15 -33 -29 -35 -36 -41 L-45 -46 C-39 -50 -37 -53 -37 -58 Z").PaintOnPainted(static s =>
        {
            s.Path(Stripe, "M-11 -90 L-7 -74 L-5 -90 Z M-3 -90 L0 -66 L3 -90 Z M5 -90 L7 -74 L11 -90 Z")
                .PaintMirrorPair(static t => t.Path(Stripe, "M48 -58 L31 -55 L48 -51 Z M48 -48 L33 -47 L46 -42 Z"))
                .Oval(0, -41, 18, 12.6f, Cream).PaintMirrorPair(static t => t.Oval(27, -46, 5.4f, 3, Blush));
        }), shadeWidth: 3);
        return d.Polygon(Pink, -4.4f, -53, 4.4f, -53, 0, -48.6f).PaintMirrorPair(t => PaintEye(t, mood)).PaintMouth(mood);
    }

    /// <summary>Paints the eye on the right. The other one is its mirror image.</summary>
    private static Dots PaintEye(Dots d, Mood mood) => mood switch
    {
        Mood.Amazed => d.Oval(18, -60, 6.8f, 9.6f, Night).Oval(18, -55.6f, 5, 4.4f, Iris).Rect(15, -67, 5, 5, White).Rect(20, -58, 2.4f, 2.4f, White),
        Mood.Asleep => d.Line(Night, 2.6f, 10, -60, 14, -56, 20, -56, 25, -60),
        _ => d.Line(Night, 3, 10, -57, 14, -62, 21, -62, 25, -57), // Closed with joy
    };

    private static Dots PaintMouth(this Dots d, Mood mood) => mood switch
    {
        Mood.Merry => d.Path(Night, "M-9 -49 L9 -49 L8 -38 Q0 -33 -8 -38 Z").Path(Throat, "M-7 -47 L7 -47 L6 -39 Q0 -35 -6 -39 Z")
            .Oval(0, -38, 4.6f, 2.6f, Hex("#ff8f8f")),
        Mood.Amazed => d.Oval(0, -42, 4.4f, 5.6f, Night).Oval(0, -41.6f, 2.8f, 4, Throat),
        _ => d.Line(Night, 2, -7, -44.6f, -5, -42, -2, -42, 0, -45, 2, -42, 5, -42, 7, -44.6f),
    };
}
