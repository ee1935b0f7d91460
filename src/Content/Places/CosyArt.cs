/*
 * Builds the table of camp decorations that other code can look up and paint, and holds the
 * drawing code behind it. An entry in All pairs a name and a pixel size with a delegate that
 * receives a Dots, and nothing is drawn until that delegate is called. The private painters place
 * fixed shapes around x = 0, with y negative above the origin, so later calls cover earlier ones
 * and the order of the calls is part of each picture. Variants such as the two tents or fences
 * share a painter and differ by arguments, and some painters reuse others at a smaller scale
 * through PaintAt. No state changes between paintings here, apart from what happens to the Dots
 * that is passed in.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

/// <summary>Paints decorations that turn the camp into a home, such as tents, fences and flowers. <see cref="Piece"/> explains the coordinates.</summary>
public static class CosyArt
{
    /// <summary>
    /// These are parsed once, when the class is initialised. Colours written as Hex(...) inside a
    /// painter are parsed again at each painting.
    /// </summary>
    private static readonly SKColor Milk = Hex("#fbf6ea"), Wool = Hex("#f28fa8"), Linen = Hex("#f6e2bd"), Fish = Hex("#8fc4e0");

    /// <summary>
    /// The two numbers are the width and height, which the shapes have to fit. Pieces that lie on
    /// the ground or hang from above also set HeightBelowOriginPx, because they reach to positive
    /// y. The small tent scales the canvas before it paints, since scaling affects only later
    /// drawing: 84 by 70 times .82 gives 68.9 by 57.4, just within 70 by 58.
    /// </summary>
    public static readonly Piece[] All =
    [
        new("tent-big", 84, 70, d => PaintTent(d, Linen, Red, hasFlag: true)),
        new("tent-small", 70, 58, d => { d.Canvas.Scale(.82f); PaintTent(d, Linen, Teal, hasFlag: false); }),
        new("log-seat", 40, 16, PaintLogSeat),
        new("wood-pile", 42, 28, PaintWoodPile),
        new("stew-pot", 34, 44, PaintStewPot),
        new("fish-rack", 50, 46, PaintFishRack),
        new("fence", 46, 24, d => PaintFence(d, isOld: false)),
        new("fence-old", 46, 24, d => PaintFence(d, isOld: true)),
        new("sign-paths", 36, 48, PaintSignpost),
        new("notice-board", 48, 48, PaintNoticeBoard),
        new("crate-apples", 28, 30, d => PaintCrate(d, hasApples: true)),
        new("crates", 44, 46, PaintCrates),
        new("sack", 24, 26, PaintSack),
        new("barrel-water", 28, 32, PaintBarrel),
        new("lamp-post", 26, 66, PaintLampPost),
        new("lamp-string", 96, 34, PaintLampString) { HeightBelowOriginPx = 33 },
        new("bunting", 96, 26, PaintStringOfFlags) { HeightBelowOriginPx = 25 },
        new("cat-bed", 36, 20, PaintCatBed),
        new("wool", 18, 14, PaintYarn),
        new("milk", 20, 10, PaintBowl),
        new("scratch-post", 28, 44, PaintScratchPost),
        new("bookshelf", 36, 54, PaintBookshelf),
        new("tea-table", 32, 26, PaintTeaTable),
        new("rug", 72, 40, PaintRug) { HeightBelowOriginPx = 20 },
        new("stone-ring", 104, 58, PaintStoneRing) { HeightBelowOriginPx = 29 },
        new("paving", 46, 26, PaintPaving) { HeightBelowOriginPx = 13 },
        new("flowers-a", 22, 14, d => PaintFlowers(d, Rose, Cream)),
        new("flowers-b", 22, 14, d => PaintFlowers(d, Hex("#8fb4f0"), LampYellow)),
        new("flower-pot", 18, 26, PaintFlowerPot),
        new("flower-bed", 48, 18, PaintFlowerBed),
        new("mushrooms", 22, 18, PaintMushrooms),
        new("grass", 20, 12, d => d.Tuft(-3, 0, maxHeight: 9, Leaf, blades: 5).Tuft(5, 0, 6, Fern, 3)),
        new("pebbles", 22, 10, d => d.Stone(-5, -3, 4, 2.8f).Stone(3, -2.4f, 2.6f, 2, Slate.Lighten(.15f)).Stone(8, -2, 1.8f, 1.5f)),
    ];

    /// <summary>
    /// The cloth is painted after the poles, so that only their crossed tips show above the ridge
    /// at y = -58. The entrance, flap and patch then go on top of the cloth. Both tents use the
    /// same coordinates, so a change of shape affects the two of them.
    /// </summary>
    private static void PaintTent(Dots d, SKColor cloth, SKColor trim, bool hasFlag)
    {
        // Crossed poles
        d.Line(Bark, 3, -2, -66, 3, -55).Line(Bark, 3, 4, -66, -2, -55);
        // The cloth and its trim share one layer, so they are handled as a single shape. Smaller
        // details below pass a shadeWidth of 0 or 1 instead of the default.
        d.PaintLayer(o =>
        {
            o.Path(cloth, "M0 -58 L26 -50 L39 -2 L-38 -2 Q-20 -24 0 -58 Z");
            // The shaded side and the trim are drawn a little past the outline, for example to y =
            // 0 where the cloth ends at -2. PaintOnPainted is relied on to keep them on the cloth.
            o.PaintOnPainted(m => m.Path(cloth.Darken(.18f), "M0 -59 L28 -52 L42 0 L22 0 Q16 -34 0 -59 Z")
                .Path(trim, "M14 -60 L27 -52 L41 0 L34 0 Q28 -34 14 -60 Z").Path(trim, "M-9 -46 L-2 -58 L0 -54 L-33 0 L-42 0 Z")
                .Rect(-44, -5, 90, 2, trim.Darken(.1f)));
        });
        // Entrance with lamplight inside and a blanket on the floor
        d.Path(Night.Lighten(.06f), "M-2 -40 Q10 -20 13 -2 L-19 -2 Q-8 -18 -2 -40 Z")
            .PaintOnPainted(m => m.Path(Hex("#8a5a48"), "M-2 -34 Q7 -16 9 -2 L-13 -2 Q-6 -16 -2 -34 Z")
                .Path(Hex("#e09a50"), "M-2 -20 Q3 -8 4 -2 L-8 -2 Q-4 -10 -2 -20 Z").Rect(-19, -5, 34, 4, Wool).Rect(-19, -3, 34, 1, Wool.Lighten(.5f)));
        // Flap
        d.PaintLayer(o => o.Path(cloth.Lighten(.2f), "M-2 -41 Q-10 -20 -20 -2 L-29 -2 Q-12 -24 -2 -41 Z"), shadeWidth: 1);
        // Patch
        d.PaintLayer(o =>
        {
            o.Path(Red.Lighten(.1f), "M9 -25 L16 -22 L14 -14 L8 -16 Z");
            o.PaintOnPainted(m => m.Rect(11, -21, 2, 2, Cream));
        }, shadeWidth: 0);
        // The flag's right edge runs in from x = 18 to 14 and out again, which makes a notch. Its
        // top at y = -69 nearly uses up the 70 pixels of height given in All.
        if (hasFlag)
            d.Line(Bark, 1, 4, -66, 4, -68).PaintLayer(o =>
            {
                o.Path(trim, "M4 -69 L18 -66 L14 -62 L18 -58 L4 -60 Z");
                o.PaintOnPainted(m => m.Oval(9, -63, 1.6f, 1.4f, Cream));
            }, shadeWidth: 0);
        // Pegs
        foreach (int x in (int[])[-39, 39]) d.Line(Bark, 2, x, 0, x - MathF.Sign(x), -4);
    }

    /// <summary>
    /// The top of the log is at y = -10, so moss centred there would stick out by half its height.
    /// It is therefore painted with PaintOnPainted, while the last light dot goes straight onto the
    /// picture.
    /// </summary>
    private static void PaintLogSeat(Dots d) => d.WoodenLog(-15, -5, 15, -5, 5)
        .PaintOnPainted(m => m.Oval(-6, -10, 5, 2, Leaf).Oval(-9, -8, 2, 2, Leaf)).Oval(-2, -10, 1, 1, Leaf.Lighten());

    private static void PaintWoodPile(Dots d)
    {
        // Logs, seen from their cut ends
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 4 - row; i++)
            {
                // Rows hold 4, 3 and 2 logs. A row starts 5 pixels further right, half the spacing
                // of 10, so its logs sit over the gaps below: x is -15, -5, 5, 15, then -10, 0,
                // 10, then -5, 5. The step of 8 upwards is less than a log's height of 9.2, so the
                // rows touch.
                int x = -15 + i * 10 + row * 5, y = -5 - row * 8;
                d.PaintLayer(o => o.Oval(x, y, 5, 4.6f, Bark).PaintOnPainted(m => m.Oval(x, y, 3.6f, 3.2f, Hay).Oval(x, y, 1.6f, 1.4f, Oak)), shadeWidth: 1);
            }
        // Axe
        d.Line(Oak, 2, 8, -22, 17, -27).PaintLayer(o => o.Path(Hex("#c0c8da"), "M6 -25 L11 -21 L6 -16 L3 -19 Z"), shadeWidth: 1);
    }

    /// <summary>
    /// Painted from back to front: poles and chain, fire, pot, then stew. The stew's oval reaches
    /// up to y = -25.6 and so covers the lower end of the chain at -24.
    /// </summary>
    private static void PaintStewPot(Dots d)
    {
        // Three poles, tied together over a fire, and the chain of the pot
        d.Line(Bark, 3, -13, 0, 0, -40).Line(Bark, 3, 13, 0, 0, -40).Line(Bark, 3, -2, -42, 4, -36).Line(Ink, 1, 0, -37, 0, -24);
        // The delegate gets no time, so the loop position is a constant. The flames rise from -1
        // to about -13, and the pot, whose bottom is at -9, is painted over their tips.
        d.Flames(0, -1, width: 14, height: 12, loopPosition: .3f, Fire.Ember);
        // Pot
        d.PaintLayer(o =>
        {
            o.Path(Slate, "M-10 -23 L10 -23 Q12 -11 5 -9 L-5 -9 Q-12 -11 -10 -23 Z");
            o.PaintOnPainted(m => m.Oval(-6, -17, 1.6f, 3, Slate.Lighten(.4f)));
        });
        // Stew with a fish
        d.PaintLayer(o => o.Oval(0, -23, 11, 2.6f, Hex("#f0b060")), shadeWidth: 0).Rect(-5, -24, 3, 2, Red).Rect(2, -24, 3, 1, Leaf)
            .PaintLayer(o => o.Path(Fish, "M4 -25 L7 -31 L10 -32 L9 -28 L8 -24 Z"), shadeWidth: 0);
    }

    private static void PaintFishRack(Dots d)
    {
        // Two posts with a pole, and four fish on it
        d.Line(Bark, 3, -20, 0, -17, -42).Line(Bark, 3, 20, 0, 17, -42).Line(Oak, 2.4f, -22, -39, 22, -39);
        for (int i = 0; i < 4; i++)
        {
            // Fish hang at x = -13, -4.4, 4.2 and 12.8. The term i % 2 lowers every second one by
            // a pixel, and the same test below alternates the colours.
            float x = -13 + i * 8.6f, y = -38 + i % 2;
            var c = i % 2 == 0 ? Fish : Hex("#f0a890");
            d.Line(Ink, 1, x, -39, x, y + 3).PaintLayer(o =>
            {
                // The outline starts at the head, at y + 2, bulges on both sides, narrows to 2
                // pixels at y + 15 and spreads into the tail at y + 20. It mirrors around x, so an
                // offset changed on one side has to be changed on the other.
                o.Path(c, $"M{x} {y + 2} Q{x + 4.5f} {y + 8} {x + 1} {y + 15} L{x + 3.4f} {y + 20} L{x - 3.4f} {y + 20} L{x - 1} {y + 15} "
                    + $"Q{x - 4.5f} {y + 8} {x} {y + 2} Z");
                o.PaintOnPainted(m => m.Rect(x - 1, y + 5, 1, 1, Night).Rect(x - 2, y + 9, 4, 1, c.Darken(.25f)));
            }, shadeWidth: 1);
        }
    }

    /// <summary>
    /// Pickets start at x = -20, -8, 4 and 16. On an old fence the upper rail ends at x = 3, just
    /// before the gap left by the picket at 4, so the rail's length and the skipped index belong
    /// together.
    /// </summary>
    private static void PaintFence(Dots d, bool isOld)
    {
        // Two rails. Those of an old fence are broken off or crooked.
        d.Board(-22, -15, isOld ? 25 : 44, 3, Oak);
        // The crooked rail is drawn around its own origin at (0, -8), so it turns about its
        // middle. At 9 degrees and about 20 pixels to either side, its ends are some 3 pixels off
        // level.
        if (!isOld) d.Board(-22, -8, 44, 3, Oak);
        else d.PaintAt(0, -8, degrees: 9, q => q.Board(-21, 0, 40, 3, Oak.Darken(.1f)));
        // Four pickets. An old fence has lost the third one.
        for (int i = 0; i < 4; i++)
            if (!isOld || i != 2)
                d.PaintLayer(o => o.Path(i % 2 == 0 ? Oak.Lighten(.15f) : Oak,
                        $"M{-20 + i * 12} 0 L{-20 + i * 12} {-18 + i % 2} L{-18 + i * 12} {-21 + i % 2} L{-16 + i * 12} {-18 + i % 2} L{-16 + i * 12} 0 Z"),
                    shadeWidth: 1);
        d.Tuft(-12, 0, maxHeight: 5, Leaf, blades: 3).Tuft(10, 0, 6, Fern, 3);
    }

    private static void PaintSignpost(Dots d)
    {
        // The post comes first so that both signs cover it, and the stones and grass come last to
        // hide its foot.
        d.Board(-2, -44, 4, 44, Bark);
        // Upper sign with writing
        d.PaintLayer(o =>
        {
            // The point at y = -37.5 is halfway between the edges at -42 and -33. This sign points
            // right, and the lower one mirrors it to point left.
            o.Path(Hay, "M-14 -42 L9 -42 L14 -37.5 L9 -33 L-14 -33 Z");
            o.PaintOnPainted(m => m.Rect(-10, -39, 14, 1, Bark).Rect(-10, -37, 9, 1, Bark));
        }, shadeWidth: 1);
        // Lower sign with a paw
        d.PaintLayer(o =>
        {
            o.Path(Oak.Lighten(.2f), "M12 -30 L-9 -30 L-14 -25.5 L-9 -21 L12 -21 Z");
            // One oval is the pad and four single pixels are the toes. The inner two are a pixel
            // higher, which gives the arc of a paw.
            o.PaintOnPainted(m => m.Oval(2, -24.5f, 2, 1.6f, Cream).Rect(-1, -28, 1, 1, Cream).Rect(1, -29, 1, 1, Cream)
                .Rect(3, -29, 1, 1, Cream).Rect(5, -28, 1, 1, Cream));
        }, shadeWidth: 1);
        d.Stone(-6, -2.6f, 4, 2.8f).Stone(5, -2.4f, 3.6f, 2.6f, Slate.Lighten(.2f)).Tuft(9, 0, maxHeight: 6, Leaf, blades: 3);
    }

    private static void PaintNoticeBoard(Dots d)
    {
        // Wooden board
        d.Board(-20, -36, 4, 36, Bark).Board(16, -36, 4, 36, Bark).PaintLayer(o =>
        {
            o.Rect(-20, -38, 40, 24, Oak);
            // Lines at -30 and -22 split the board's 24 pixels into three planks of 8.
            o.PaintOnPainted(m => m.Rect(-20, -30, 40, 1, Oak.Darken()).Rect(-20, -22, 40, 1, Oak.Darken()));
        });
        // Roof
        d.PaintLayer(o => o.Path(Bark, "M-24 -38 L-18 -45 L18 -45 L24 -38 Z"));
        // Papers on the notice board: a list, a portrait of a cat, and a yellow note
        d.PaintLayer(o => o.Rect(-16, -35, 11, 13, Cream), shadeWidth: 0).Rect(-14, -32, 7, 1, Oak).Rect(-14, -30, 5, 1, Oak)
            .Rect(-14, -28, 6, 1, Oak).Rect(-12, -36, 2, 2, Red);
        // The ears, face and eyes have their own absolute coordinates, as does the writing on the
        // other papers. Moving a paper means moving what is on it by the same amount.
        d.PaintLayer(o => o.Path(Milk, "M-2 -34 L8 -35 L9 -25 L-1 -24 Z"), shadeWidth: 0)
            .Path(Hex("#f2a65a"), "M1 -27 L0 -33 L3 -31 L5 -31 L7 -33 L7 -27 Z").Rect(2, -29, 1, 1, Night).Rect(5, -29, 1, 1, Night);
        d.PaintLayer(o => o.Rect(7, -23, 8, 7, LampYellow), shadeWidth: 0).Rect(9, -21, 4, 1, Bark).Rect(9, -19, 3, 1, Bark);
    }

    private static void PaintCrate(Dots d, bool hasApples)
    {
        // Apples are painted before the box, so the front hides their lower parts. An apple at y =
        // -20 with a radius of 3.4 shows only from -23.4 to the edge of the board at -21.
        if (hasApples)
        {
            (float, float, SKColor)[] apples = [(-7, -20, Red), (0, -21, Leaf), (7, -20, Red), (-3, -23, Red), (4, -24, Hex("#f0a040"))];
            foreach (var (x, y, c) in apples)
                d.PaintLayer(o => { o.Oval(x, y, 3.6f, 3.4f, c); o.PaintOnPainted(m => m.Rect(x - 2, y - 2, 1, 1, White)); }, shadeWidth: 1);
        }
        // Wooden box with a board across its front
        d.PaintLayer(o => o.Rect(-12, -20, 24, 20, Oak.Darken(.15f)))
            .PaintAt(0, -10, degrees: 0, q => q.PaintLayer(o => o.Line(Hay, 3, -9, 7, 9, -7), shadeWidth: 0));
        // The frame comes last because it covers the ends of the diagonal board, which runs from y
        // = -3 to -17 while the frame's boards cover -5 to 0 and -21 to -16.
        d.Board(-13, -21, 26, 5, Oak).Board(-13, -5, 26, 5, Oak).Board(-13, -21, 4, 21, Oak.Lighten(.1f)).Board(9, -21, 4, 21, Oak.Lighten(.1f));
    }

    private static void PaintCrates(Dots d)
    {
        // The upper crate's origin is at y = -21, the height of an unscaled crate, so it stands on
        // the left one. The small crate reaches 13 times .62, about 8 pixels, to each side of x =
        // 13, and so begins where the left one ends at x = 5.
        d.PaintAt(-8, 0, degrees: 0, q => PaintCrate(q, hasApples: false)).PaintAt(13, 0, 0, q => PaintCrate(q, hasApples: false), scaleX: .62f, scaleY: .62f)
            .PaintAt(-7, -21, 0, q => PaintCrate(q, hasApples: true), scaleX: .78f, scaleY: .78f);
    }

    private static void PaintSack(Dots d)
    {
        d.PaintLayer(o =>
        {
            // The outline narrows to 10 pixels at y = -17 and widens again to the open top at -23.
            // The red band painted afterwards is 12 wide, so it wraps the whole neck.
            o.Path(Linen.Darken(.1f), "M-10 -4 Q-12 -14 -5 -17 L-7 -23 L7 -23 L5 -17 Q12 -14 10 -4 Q9 0 0 0 Q-9 0 -10 -4 Z");
            // Paw print
            o.PaintOnPainted(m => m.Oval(0, -6.5f, 3, 2.4f, Bark).Rect(-4, -12, 2, 2, Bark).Rect(-1, -13, 2, 2, Bark).Rect(2, -12, 2, 2, Bark));
        });
        d.Rect(-6, -18, 12, 2, Red).Rect(4, -17, 2, 5, Red);
    }

    private static void PaintBarrel(Dots d)
    {
        d.PaintLayer(o =>
        {
            // The control points at x = 14 and -14 pull the sides outwards, but a quadratic curve
            // goes only half of the way: the barrel is widest at 12 to each side, not 14.
            o.Path(Oak, "M-10 -27 L10 -27 Q14 -13 10 0 L-10 0 Q-14 -13 -10 -27 Z");
            o.PaintOnPainted(m =>
            {
                // Gives the joints between staves at x = -8, -3, 2 and 7.
                for (int x = -8; x < 12; x += 5) m.Rect(x, -28, 1, 28, Oak.Darken(.25f));
                // The hoops are 30 wide on a barrel of at most 24, so that they reach both edges
                // wherever they are placed. PaintOnPainted is relied on to drop the rest.
                m.Rect(-15, -21, 30, 3, Iron).Rect(-15, -7, 30, 3, Iron).Rect(-9, -21, 4, 1, Iron.Lighten(.6f)).Rect(-9, -7, 4, 1, Iron.Lighten(.6f));
            });
        });
        // Water and a ladle
        d.PaintLayer(o => o.Oval(0, -27, 10, 3, Hex("#6fc4e0")), shadeWidth: 0).Rect(-6, -28, 5, 1, White)
            .PaintLayer(o => o.Path(Hay, "M5 -27 L9 -33 L11 -32 L8 -26 Z"), shadeWidth: 0);
    }

    private static void PaintLampPost(Dots d)
    {
        d.Stone(-4, -2.4f, 4, 2.8f).Stone(4, -2.2f, 4, 2.6f, Slate.Lighten(.2f)).Board(-2, -58, 4, 56, Bark)
            .PaintLayer(o => o.Line(Bark, 2.6f, 0, -56, 9, -58).Line(Bark, 2, 0, -49, 6, -57), shadeWidth: 1);
        // Moving only x leaves heights unchanged inside the delegate, so ropeTopY is a height of
        // this piece. At x = 8 the arm is at about -57.8, which is where the rope has to begin.
        d.PaintAt(8, 0, degrees: 0, q => CampArt.PaintLantern(q, ropeTopY: -57));
        d.PaintOnPainted(m => m.Rect(-2, -30, 4, 3, Red).Rect(-2, -26, 4, 1, Cream)).Tuft(-8, 0, maxHeight: 5, Leaf, blades: 3);
    }

    /// <summary>Paints a string of lamps. Its two ends are at the upper edge of the image, and its middle sags.</summary>
    private static void PaintLampString(Dots d)
    {
        // A parabola with its lowest point in the middle: y is 16 at x = 0 and about .3 at x = 46
        // or -46. Larger y is lower, so the ends are the high points.
        float GetCordY(float x) => 16 - x * x * .0074f;
        // The curve is drawn as straight pieces of 2 pixels. The last one starts at 44 and ends at
        // 46, so the cord is symmetrical. It is painted before the lamps, which hang in front of
        // it.
        for (int x = -46; x < 46; x += 2) d.Line(Ink, 1, x, GetCordY(x), x + 2, GetCordY(x + 2));
        SKColor[] glass = [LampYellow, Hex("#ff9a7a"), Hex("#9fe8c0"), LampYellow, Hex("#f0a8e0"), Hex("#9fd8ff")];
        for (int i = 0; i < 6; i++)
        {
            // Lamps hang at x = -37 to 38 in steps of 15, and y follows the cord so that they keep
            // the same distance from it.
            float x = -37 + i * 15, y = GetCordY(x) + 2;
            d.PaintLayer(o =>
            {
                // The index i is read inside the delegate, so PaintLayer has to run it before the
                // loop moves on. Run after the loop, i would be 6, past the end of the six
                // colours.
                o.Oval(x, y + 5, 4, 4.6f, glass[i]).Rect(x - 2, y - .6f, 4, 2, Brass);
                o.PaintOnPainted(m => m.Oval(x - .5f, y + 5, 1.8f, 2.2f, White));
            }, shadeWidth: 0);
        }
    }

    private static void PaintStringOfFlags(Dots d)
    {
        // The cord is highest at both ends.
        float GetCordY(float x) => 10 - x * x * .0044f;
        // One colour for each of the eight flags. The number of flags in the loop has to match.
        SKColor[] cloth = [Red, Cream, Teal, LampYellow, Rose, Leaf, Cream, Red];
        for (int i = 0; i < 8; i++)
        {
            // A triangular flag
            float x = -42 + i * 12, leftY = GetCordY(x - 4), rightY = GetCordY(x + 4);
            // Both upper corners are taken from the cord, so a flag tilts with it, and the tip is
            // 10 below their average. For x = -42 the corners are at about .7 and 3.6, and the tip
            // is at 12.2.
            d.PaintLayer(o => o.Path(cloth[i], $"M{x - 4} {leftY} L{x + 4} {rightY} L{x} {(leftY + rightY) / 2 + 10} Z"), shadeWidth: 1);
        }
        // Unlike the cord of the lamps, this one is painted last, so that it covers the upper
        // edges of the flags.
        for (int x = -46; x < 46; x += 2) d.Line(Ink, 1, x, GetCordY(x), x + 2, GetCordY(x + 2));
    }

    private static void PaintCatBed(Dots d)
    {
        d.PaintLayer(o =>
        {
            o.Oval(0, -8, 16, 8, Oak.Lighten(.15f));
            // Seven slanted strokes, from x = -15 to 15, suggest wicker on the lower front. The
            // cushion painted next is smaller than the basket, which leaves a rim visible around
            // it.
            o.PaintOnPainted(m => { for (int i = -3; i < 4; i++) m.Line(Oak.Darken(.1f), 1, i * 5, -4, i * 5 + 2, 0); });
        }).PaintLayer(o => o.Oval(0, -10, 12.5f, 4.6f, Wool), shadeWidth: 1).PaintOnPainted(m => m.Oval(-1, -10, 8, 2.4f, Wool.Lighten(.35f)));
    }

    /// <summary>
    /// The loose thread is painted first and starts at x = 3, behind the ball, whose right edge is
    /// at 5. It therefore seems to come out from under the ball.
    /// </summary>
    private static void PaintYarn(Dots d) => d.Line(Wool, 1, 3, -2, 7, -1, 8, -2).PaintLayer(o =>
    {
        o.Oval(-1, -6, 6, 5.6f, Wool);
        o.PaintOnPainted(m => m.Line(Wool.Lighten(.5f), 1, -6, -8, -1, -5, 5, -8).Line(Wool.Lighten(.5f), 1, -5, -4, 0, -1, 5, -4)
            .Line(Wool.Darken(.2f), 1, -3, -11, 0, -8, 4, -10));
    }, shadeWidth: 1);
    private static void PaintBowl(Dots d) => d.PaintLayer(o =>
    {
        o.Path(Teal, "M-9 -6 L9 -6 L6 0 L-6 0 Z");
        // The stripe has the width of the rim, 18, although the bowl has narrowed to 15 at this
        // height. The excess is left to PaintOnPainted.
        o.PaintOnPainted(m => m.Rect(-9, -3, 18, 1, Cream));
    }, shadeWidth: 1).PaintLayer(o => o.Oval(0, -6, 8.4f, 2, Milk), shadeWidth: 0);

    private static void PaintScratchPost(Dots d)
    {
        // Foot of the scratching post, and its pole with rope around it
        d.Board(-12, -4, 24, 4, Oak).PaintLayer(o =>
        {
            o.Rect(-4, -34, 8, 31, Hay);
            // Ten turns of rope, 3 pixels apart, each rising by 2 from left to right. They begin
            // and end a pixel outside the pole so that no gap shows at its edges.
            o.PaintOnPainted(m => { for (int y = -33; y < -3; y += 3) m.Line(Oak, 1, -5, y + 1, 5, y - 1); });
        });
        // Platform with a toy on a string
        d.PaintLayer(o => o.Oval(0, -35, 11, 4, Teal)).PaintOnPainted(m => m.Oval(-2, -36, 6, 1.6f, Teal.Lighten(.3f)))
            .Line(Ink, 1, 9, -33, 9, -25).PaintLayer(o => o.Oval(9, -23, 2.6f, 2.6f, Wool), shadeWidth: 0)
            // Scratches
            .Line(Hay.Lighten(), 1, -3, -16, -6, -12).Line(Hay.Lighten(), 1, -1, -13, -5, -9);
    }

    private static void PaintBookshelf(Dots d)
    {
        // The dark openings end at y = -22 and -4. These are the heights passed as foot below, so
        // books stand on the shelves only while the numbers agree.
        d.PaintLayer(o => o.Rect(-16, -40, 32, 40, Oak)).Rect(-13, -37, 26, 15, Bark.Darken()).Rect(-13, -19, 26, 15, Bark.Darken());
        // Books on both shelves
        SKColor[] colours = [Red, Teal, LampYellow, Leaf, Rose, Cream];
        // Books are 3 wide and 3 apart, so they touch. Heights repeat 9, 10, 11, which fits the 15
        // pixels of an opening.
        for (int i = 0; i < 6; i++) PaintBook(-12 + i * 3, foot: -22, height: 9 + i % 3, colours[i]);
        // Starts at x = 2 to leave room for the bottle on the left, and takes the colours from the
        // end of the array, so the two shelves look different.
        for (int i = 0; i < 3; i++) PaintBook(2 + i * 3, foot: -4, height: 11 - i, colours[5 - i]);
        // Vase, bottle and flower pot
        d.PaintLayer(o => o.Oval(10, -25, 2.6f, 3, Brass), shadeWidth: 0);
        CampArt.PaintPotionBottle(d, -7, -4, Hex("#c07ff0"));
        // The pot's origin is its foot, so y = -40 puts it on top of the bookcase. At half scale
        // its flowers reach about 12 pixels higher, to roughly -52, within the piece's height of
        // 54.
        d.PaintAt(-4, -40, degrees: 0, q => PaintFlowerPot(q), scaleX: .5f, scaleY: .5f);

        // Measures upwards from the shelf, so books of any height stand level. The darker last
        // column separates a book from its neighbour.
        void PaintBook(int x, int foot, int height, SKColor colour) =>
            d.Rect(x, foot - height, 3, height, colour).Rect(x + 2, foot - height, 1, height, colour.Darken());
    }

    private static void PaintTeaTable(Dots d)
    {
        // Table with a striped cloth
        d.Board(-2, -12, 4, 11, Bark).PaintLayer(o => o.Oval(0, -1.6f, 7, 1.8f, Bark), shadeWidth: 0).PaintLayer(o =>
        {
            o.Oval(0, -13, 14, 4.4f, Cream);
            // The stripes are as wide as the whole table top, though the oval is narrower at these
            // heights, and rely on PaintOnPainted to end at its edge.
            o.PaintOnPainted(m => m.Rect(-14, -11, 28, 1, Red).Rect(-14, -9, 28, 1, Red));
        });
        // Teapot, and a cup with two wisps of steam
        d.PaintLayer(o => o.Oval(-5, -18, 4.4f, 4, Teal).Line(Teal, 2, -9, -18, -12, -21).Rect(-6, -23, 2, 2, Teal), shadeWidth: 1)
            .PaintLayer(o => o.Path(Cream, "M3 -18 L9 -18 L8 -14 L4 -14 Z"), shadeWidth: 0).Rect(5, -21, 1, 2, Milk).Rect(7, -23, 1, 2, Milk);
    }

    // ---- On the ground ----

    private static void PaintRug(Dots d)
    {
        // Fringes, which stick out above and below the rug
        for (int i = 0; i < 13; i++) d.Rect(-31 + i * 5, -17, 2, 34, Linen);
        // The fringes are strips running from y = -17 to 17 behind the rug. The rug covers -15 to
        // 15, which leaves 2 pixels of them at either edge.
        d.PaintLayer(o =>
        {
            o.Rect(-33, -15, 66, 30, Red);
            // Each shape covers the middle of the one before: 60 by 24 in yellow under 56 by 20 in
            // red leaves a yellow border 2 pixels wide. The last path holds two diamonds, one at
            // each side.
            o.PaintOnPainted(m => m.Rect(-30, -12, 60, 24, LampYellow).Rect(-28, -10, 56, 20, Red.Darken(.15f))
                .Path(Cream, "M0 -8 L14 0 L0 8 L-14 0 Z").Path(Teal, "M0 -5 L9 0 L0 5 L-9 0 Z")
                .Path(LampYellow, "M-22 -4 L-17 0 L-22 4 L-26 0 Z M22 -4 L17 0 L22 4 L26 0 Z"));
        }, shadeWidth: 1);
    }

    /// <summary>Paints the ring of flat stones around the fire, 100 pixels wide. The stones differ in size and colour.</summary>
    private static void PaintStoneRing(Dots d)
    {
        for (int i = 0; i < 18; i++)
        {
            // The 18 stones are 20 degrees apart. Dividing by 18f matters, because integer
            // division would give 0 for all of them and pile the stones up in one place.
            var (sin, cos) = MathF.SinCos(i / 18f * MathF.Tau);
            // Radii of 45 and 23 flatten the circle into an oval, as for ground seen at an angle.
            // The remainders of i vary size and colour without randomness, so the ring is the same
            // at each painting.
            d.PaintLayer(o => o.Oval(cos * 45, sin * 23, 5.5f + i % 3, 3.2f + i % 2 * .5f, i % 4 == 0 ? Slate.Lighten(.3f)
                : Rock.Lighten(i % 3 * .08f)), shadeWidth: 1);
        }
    }

    private static void PaintPaving(Dots d)
    {
        // Each entry is a stone's centre and its two radii. Together they span about 21 pixels to
        // each side and -10.6 to 9.8 in height, within the 46 by 26 of the piece.
        foreach (var (x, y, rx, ry) in ((float, float, float, float)[])[(-14, -6, 7, 4), (2, -7, 6.5f, 3.6f), (15, -3, 6, 3.6f),
            (-7, 4, 8, 4.2f), (10, 6, 7, 3.8f)])
            d.PaintLayer(o =>
            {
                o.Oval(x, y, rx, ry, Rock.Lighten(.12f));
                o.PaintOnPainted(m => m.Rect(x - 3, y - 1, 3, 1, Rock.Lighten(.5f)));
            }, shadeWidth: 1);
    }

    private static void PaintFlowers(Dots d, SKColor outerColour, SKColor middleColour)
    {
        d.Tuft(0, 0, maxHeight: 7, Fern, blades: 6);
        // Each stem ends 2 pixels below the centre of its flower, which is the flower's radius. A
        // flower that is moved needs its stem moved too.
        d.Line(Leaf, 1, -6, 0, -7, -6).Line(Leaf, 1, 1, 0, 1, -8).Line(Leaf, 1, 6, 0, 7, -5);
        d.Flower(-7, -8, outerColour, radius: 2).Flower(1, -10, middleColour, 2).Flower(7, -7, outerColour, 2);
    }

    private static void PaintFlowerPot(Dots d)
    {
        // Leaves and stems start at y = -9 or -10, behind the rim that is painted afterwards from
        // -10 to -7, so they seem to grow out of the pot. The bookshelf also uses this painter, so
        // changes show there as well.
        d.Tuft(0, -9, maxHeight: 10, Leaf, blades: 5).Line(Fern, 1, 0, -9, 0, -19).Line(Fern, 1, 0, -10, -5, -16)
            .Line(Fern, 1, 0, -10, 5, -17).Flower(0, -21, Rose, radius: 2.4f).Flower(-5, -17, Cream, 2).Flower(5, -18, Rose, 2);
        d.PaintLayer(o => o.Path(Hex("#d98a5a"), "M-6 -8 L6 -8 L4 0 L-4 0 Z"), shadeWidth: 1).Board(-7, -10, 14, 3, Hex("#e8a070"));
    }

    private static void PaintFlowerBed(Dots d)
    {
        // One colour for each of the six flowers in the loop below.
        SKColor[] c = [Rose, LampYellow, Hex("#8fb4f0"), Cream, Rose, Hex("#c79af0")];
        d.PaintLayer(o => o.Oval(0, -4, 21, 4, Bark.Darken()), shadeWidth: 1);
        for (int i = 0; i < 6; i++)
            d.Tuft(-16 + i * 6.4f, -4, maxHeight: 6, i % 2 == 0 ? Leaf : Fern, blades: 3).Flower(-16 + i * 6.4f, -11 - i % 2 * 2, c[i], radius: 2);
        // Seven stones from x = -20 to about 20 are painted last, to stand in front of the soil
        // and the feet of the plants.
        for (int i = 0; i < 7; i++) d.Stone(-20 + i * 6.7f, -2.4f, 3.4f, 2.4f, i % 2 == 0 ? Rock : Slate.Lighten(.2f));
    }

    private static void PaintMushrooms(Dots d)
    {
        // The mushroom is drawn with its foot at the local origin, so scaling keeps it on the
        // ground. The full cap is 14 wide and 14 high.
        void PaintMushroom(float x, float scale, SKColor cap) =>
            d.PaintAt(x, 0, degrees: 0, q => q.PaintLayer(o => o.Rect(-2, -7, 4, 7, Cream), shadeWidth: 1).PaintLayer(o =>
            {
                o.Path(cap, "M-7 -6 Q-7 -14 0 -14 Q7 -14 7 -6 Z");
                o.PaintOnPainted(m => m.Rect(-4, -10, 2, 2, Cream).Rect(1, -12, 2, 2, Cream).Rect(3, -8, 2, 2, Cream));
            }, shadeWidth: 1), scaleX: scale, scaleY: scale);
        // The large mushroom comes first, because the caps overlap: its cap reaches x = 3.4 and
        // the small one's begins at .1, so the small one stands in front.
        PaintMushroom(-4, 1.05f, Red);
        PaintMushroom(5, .7f, Hex("#f0a040"));
    }
}
