using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Places;

// Small things that belong to the hazards, such as snowballs, bees and warnings.
public static partial class HazardArt
{
    /// <summary>Paints what remains of a laser tower until it grows again.</summary>
    private static void PaintTowerStump(Dots d) => d.Board(-12, -6, 24, 6, Slate).PaintLayer(o =>
        {
            o.Path(Rock, "M-9 -12 L9 -12 L11 -6 L-11 -6 Z");
            o.PaintOnPainted(m => m.Rect(-5, -9, 10, 1, Violet.Darken(.35f)));
        }, shadeWidth: 1)
        .Shard(-5.5f, -10, halfWidth: 3, height: 6, degrees: -20, Violet.Darken(.3f)).Shard(6, -10, 2.6f, 5, 24, Violet.Darken(.3f))
        .Shard(0, -10, 3.6f, 7, 6, Violet.Darken(.15f));

    /// <summary>Paints a snowball with hollows, so that players can see it roll.</summary>
    private static void PaintSnowball(Dots d) => d.PaintLayer(o =>
    {
        o.Oval(0, -16, 15, 15, Hex("#eef7ff"));
        o.PaintOnPainted(m => m.Oval(7, -8, 14, 10, Hex("#cfe2f4")).Oval(-3, -18, 12.5f, 11, Hex("#eef7ff"))
            .Oval(-7, -21, 3.4f, 2.4f, White).Oval(6, -19, 3, 2.2f, Hex("#b4cfe8")).Oval(-3, -11, 3.6f, 2.4f, Hex("#b4cfe8"))
            .Oval(9, -11, 2, 1.6f, Hex("#a4c2de")).Oval(-10, -14, 1.6f, 2, Hex("#c4dcf0")));
    }, shadeWidth: 2, edgeDarkness: .4f);

    /// <summary>Paints an angry bee that looks to the right.</summary>
    private static void PaintBee(Dots d)
    {
        SKColor wing = Hex("#dff2ff"), gold = Hex("#ffc93c");
        // Wings
        d.PaintAt(-3, -13, degrees: -28, q => q.PaintLayer(o => o.Oval(0, -4, 3.6f, 6, wing), shadeWidth: 1))
            .PaintAt(3, -13, 12, q => q.PaintLayer(o => o.Oval(0, -4, 3.6f, 6, wing.Lighten(.3f)), shadeWidth: 1));
        // Sting, and the striped body
        d.Path(Ink, "M-12 -9 L-16 -7.5 L-12 -6 Z");
        d.PaintLayer(o =>
        {
            o.Oval(0, -8, 12, 6.6f, gold);
            o.PaintOnPainted(m => m.Rect(-7, -16, 3, 16, Night).Rect(-1, -16, 3, 16, Night));
        });
        // Eye with an angry brow, and two antennae
        d.Eye(8, -9, width: 3, height: 4).Line(Ink, 1, 5, -13, 10, -11).Line(Ink, 1, 6, -14, 9, -18).Line(Ink, 1, 9, -13, 13, -16);
    }

    private static void PaintHoneycombCell(Dots d, bool isFull)
    {
        const string six = "M-5 -8 L-2.6 -11 L2.6 -11 L5 -8 L5 -4 L2.6 -1 L-2.6 -1 L-5 -4 Z";
        SKColor honey = Hex("#ffb930");
        d.Path(isFull ? honey : Hex("#7a4810"), six)
            .PaintOnPainted(m => _ = isFull ? m.Path(honey.Darken(.2f), "M-6 -4 L6 -5 L6 0 L-6 0 Z")
            .Rect(-3, -9, 3, 2, Cream) : m.Rect(-3, -5, 6, 4, Hex("#a8661a")));
    }

    /// <summary>Paints the exclamation mark above a hazard that is about to strike.</summary>
    private static void PaintExclamationMark(Dots d) => d.PaintLayer(o =>
        o.Path(Hex("#ff4a4a"), "M-3 -22 L3 -22 L4 -21 L4 -18 L2 -9 L-2 -9 L-4 -18 L-4 -21 Z").Rect(-3, -6, 6, 4, Hex("#ff4a4a"))
            .Rect(-2, -7, 4, 6, Hex("#ff4a4a")).PaintOnPainted(m => m.Rect(-2, -21, 1, 7, Hex("#ffb4a0")).Rect(-2, -6, 1, 2, Hex("#ffb4a0"))), shadeWidth: 0);
}
