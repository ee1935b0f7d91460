/*
 * Builds the atlas sprites for the comics' small pictures: rewards, symbols, props and the frames
 * of a fire. Two tables pair a name and a size with a paint method or a short lambda, and PaintAll
 * turns their entries into sprites through Piece. The paint methods keep no state and only draw on
 * the Dots they are given, so they don't depend on each other's order. Within one method the order
 * does matter: later shapes cover the ends of earlier ones, and PaintOnPainted needs the
 * silhouette to be there already. The drawings stand near y = 0 and grow towards negative y.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Places;

/// <summary>Paints rewards and other small things of the comics at the size at which they are shown. <see cref="Piece"/> explains the coordinates.</summary>
public static class ComicThings
{
    /// <summary>
    /// The numbers are width and height, and must grow with the drawing. The king's body, for
    /// example, reaches from -72 to 72 and up to -117, which just fits into 152 by 122. What
    /// follows "reward-" is the name of a lair in ComicLairs; "slime" and "camp" have no such
    /// entry.
    /// </summary>
    private static readonly Piece[] Rewards =
    [
        new("reward-mine", 72, 72, PaintCarrot),
        new("reward-moss", 68, 76, PaintSeed),
        new("reward-queen", 68, 80, PaintHoney),
        new("reward-crystal", 72, 80, PaintThorns),
        new("reward-penguin", 76, 74, PaintIceCrown),
        new("reward-sanctuary", 72, 76, PaintBossHorn),
        new("reward-twins", 76, 76, PaintTwinFlames),
        new("pick", 96, 96, PaintPickaxe),
        new("chest", 108, 100, PaintChest),
        new("king", 152, 122, PaintSlimeKing),
        new("king-crown", 58, 36, PaintKingCrown),
    ];

    /// <summary>
    /// Same layout as Rewards, and the names share the same "comic-" prefix, so a name should occur
    /// in only one of the two tables. The sizes are tight: the drop is 16 wide and reaches up to
    /// -24, in a picture of 18 by 26.
    /// </summary>
    private static readonly Piece[] SymbolsAndProps =
    [
        new("heart", 28, 26, d => d.Path(Hex("#f0455a"), "M0 -2 C-16 -12 -11 -23 -5 -22 C-2 -22 0 -19 0 -17 C0 -19 2 -22 5 -22 C11 -23 16 -12 0 -2 Z")
            .Rect(-7, -19, 3, 3, White)),
        new("bang", 14, 40, d => d.Path(Palette.LampYellow, "M-4 -37 L4 -37 L2.5 -13 L-2.5 -13 Z").Oval(0, -6, 4, 4, Palette.LampYellow)
            .Rect(-2, -34, 1, 14, White)),
        new("note", 28, 34, d => d.Oval(-7, -5, 5, 4, Rose).Oval(7, -8, 5, 4, Rose).Line(Rose, 2.4f, -3, -6, -3, -28, 11, -31, 11, -9)
            .Path(Rose, "M-4 -30 L12 -33 L12 -26 L-4 -23 Z")),
        new("drop", 18, 26, d => d.Path(Hex("#8fdcff"), "M0 -24 C4 -16 8 -13 8 -8 C8 -3 4 -1 0 -1 C-4 -1 -8 -3 -8 -8 C-8 -13 -4 -16 0 -24 Z")
            .Rect(-4, -10, 2, 4, White)),
        new("star", 16, 16, d => d.Star(0, -8, 7, Palette.LampYellow)),
        new("bowl", 66, 36, PaintFoodBowl),
        new("rubble", 150, 26, PaintRubble),
        new("plank", 62, 24, PaintPlank),
    ];

    /// <summary>
    /// The collection expression runs through both tables and the flames at once, so a call returns
    /// only after everything is painted, and a second call paints it again. The fire's frames are
    /// numbered from 0, as in "comic-fire/0", up to FlameFrameCount - 1.
    /// </summary>
    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        .. Rewards.Concat(SymbolsAndProps).Select(p => new AtlasSprite("comic-" + p.Name, p.PaintPicture())),
        .. Enumerable.Range(0, CampArt.FlameFrameCount).Select(i => new AtlasSprite($"comic-fire/{i}", CampArt.PaintFlame(i, scale: 1.9f))),
    ];

    /// <summary>
    /// The leaves come first, so that the thick upper end of the carrot hides where they begin.
    /// </summary>
    private static void PaintCarrot(Dots d)
    {
        // One upright leaf, drawn around its own origin, is moved and turned three times. The
        // growing angles fan the leaves out to the right.
        foreach (var (x, y, angle) in ((int, int, int)[])[(13, -52, 10), (20, -50, 38), (23, -44, 68)])
            d.PaintAt(x, y, degrees: angle, o => o.PaintLayer(q => q.Path(Fern.Lighten(.15f), "M-3 2 Q-8 -10 0 -17 Q8 -10 3 2 Z"), shadeWidth: 1));
        // Carrot
        d.PaintLayer(o => o.Path(Hex("#ff9a2e"), "M-29 -3 Q-22 -30 2 -49 Q14 -56 22 -46 Q28 -36 18 -27 Q-4 -9 -29 -3 Z"), shadeWidth: 3);
        // Light along the upper edge and four short grooves. They have to follow the body, because
        // PaintOnPainted leaves empty pixels alone.
        d.PaintOnPainted(o => o.Path(Hex("#ffc46a"), "M-22 -12 Q-12 -32 4 -44 L7 -41 Q-8 -28 -18 -10 Z").Line(Hex("#c8642a"), 1.4f, 8, -48, 13, -41)
            .Line(Hex("#c8642a"), 1.4f, -4, -20, 1, -14).Line(Hex("#c8642a"), 1.4f, 9, -29, 13, -24).Line(Hex("#c8642a"), 1.4f, -12, -27, -8, -23));
    }

    private static void PaintSeed(Dots d)
    {
        // The stem starts at y = -54, three pixels below the top of the acorn's cap at -57, so the
        // cap painted later closes the gap between them.
        d.Line(Fern, 2.4f, 0, -54, 1, -64).PaintLayer(o => o.Path(Leaf, "M1 -63 Q-20 -74 -27 -60 Q-12 -54 1 -63 Z"), shadeWidth: 1)
            .PaintLayer(o => o.Path(Leaf.Lighten(.1f), "M1 -64 Q8 -78 28 -72 Q22 -58 1 -64 Z"), shadeWidth: 1);
        // Acorn
        d.PaintLayer(o => o.Path(Hex("#8fb04a"), "M-24 -36 L24 -36 Q24 -12 0 -2 Q-24 -12 -24 -36 Z"), shadeWidth: 3)
            .PaintLayer(o => o.Path(LightLeather.Darken(.05f), "M-30 -34 Q-28 -56 0 -57 Q28 -56 30 -34 Q0 -28 -30 -34 Z"), shadeWidth: 2);
        // Seven crossed pairs of lines, from x = -24 to 24, make the pattern of the cap. They all
        // rise to -54, but at x = 24 the round cap ends at about -48; PaintOnPainted cuts off the
        // rest.
        d.PaintOnPainted(o => { for (var x = -24; x < 26; x += 8) o.Line(Leather, 1, x, -34, x + 6, -54).Line(Leather, 1, x + 6, -34, x, -54); });
        // Sleeping face
        d.Line(Ink, 1.2f, -12, -22, -9, -20, -6, -22).Line(Ink, 1.2f, 6, -22, 9, -20, 12, -22).Line(Ink, 1, -2, -15, 2, -15)
            .Oval(-14, -17, 3, 1.6f, Rose.Lighten(.2f)).Oval(14, -17, 3, 1.6f, Rose.Lighten(.2f));
    }

    /// <summary>
    /// The pale strip at the top of the jar is the space above the honey, and the wavy path is the
    /// honey's surface. Both are wider than the jar and rely on PaintOnPainted to trim them. The
    /// lid comes later and overlaps the jar's upper edge by one pixel.
    /// </summary>
    private static void PaintHoney(Dots d)
    {
        // Jar full of honey
        d.PaintLayer(o => o.Path(Hex("#ffd27a"), "M-22 -44 L22 -44 Q31 -36 30 -22 Q30 -2 18 -1 L-18 -1 Q-30 -2 -30 -22 Q-31 -36 -22 -44 Z"), shadeWidth: 3)
            .PaintOnPainted(o => o.Rect(-32, -44, 64, 12, Hex("#f4ecff"))
            .Path(Hex("#ffe9b8"), "M-32 -33 Q-14 -28 0 -33 Q14 -38 32 -33 L32 -30 Q14 -34 0 -29 Q-14 -24 -32 -29 Z").Rect(-25, -34, 3, 18, White)
            .Rect(-25, -12, 3, 4, White));
        // Heart on the jar
        d.Path(Hex("#e07a2a"), "M0 -6 C-16 -16 -10 -26 -4 -24 C-1 -23 0 -21 0 -19 C0 -21 1 -23 4 -24 C10 -26 16 -16 0 -6 Z");
        // Lid with a crown
        d.PaintLayer(o => o.Rect(-24, -51, 48, 8, Hex("#8a62c0")), shadeWidth: 1)
            .PaintLayer(o => o.Path(Gold, "M-17 -52 L-20 -70 L-9 -61 L0 -75 L9 -61 L20 -70 L17 -52 Z"), shadeWidth: 2)
            .Path(Hex("#e84f6a"), "M0 -64 L4 -59 L0 -54 L-4 -59 Z").Oval(-20, -71, 2.4f, 2.4f, Gold).Oval(20, -71, 2.4f, 2.4f, Gold)
            .Oval(0, -76, 2.4f, 2.4f, Gold);
    }

    private static void PaintThorns(Dots d)
    {
        // The positions of the thorns below follow this line by hand. At y = -46 the stem is two
        // thirds of the way from (-4, -30) to (4, -54), so its middle is at x = 1.3, and the thorn
        // there has x = 1. Whoever bends the stem has to move the thorns too.
        d.PaintLayer(o => o.Line(Fern, 8, -10, -3, -4, -30, 4, -54, 6, -74), shadeWidth: 2);
        // Thorns on the stem. Those with side 1 point to the right, those with side -1 to the left.
        foreach (var (x, y, side) in ((int, int, int)[])[(4, -56, 1), (-4, -34, 1), (1, -46, -1)])
            d.PaintAt(x, y, degrees: 0, o => o.PaintLayer(q => q.Path(Hex("#ff9f3a"), "M0 6 Q20 8 30 -18 Q14 -12 2 -9 Z"), shadeWidth: 2)
                .Line(Hex("#ffd28a"), 1, 6, -7, 16, -9, 24, -13), scaleX: side);
    }

    /// <summary>
    /// The spikes are listed from the outside to the middle, because neighbours overlap by three or
    /// four pixels and the higher one should be in front. Their flat ends at y = -10 vanish behind
    /// the band, whose upper edge lies between -17 and -13.
    /// </summary>
    private static void PaintIceCrown(Dots d)
    {
        // Five spikes of ice, the highest one in the middle
        foreach (var (x, w, h, c) in ((int X, int HalfWidth, int Height, string Colour)[])[(-26, 8, 44, "#a8dcf8"), (26, 8, 44, "#a8dcf8"),
            (-14, 8, 58, "#c0e8fb"), (14, 8, 58, "#c0e8fb"), (0, 9, 70, "#d4f2ff")])
            d.PaintLayer(o => o.Path(Hex(c), $"M{x - w} -10 L{x - w} {-h + 14} L{x} {-h} L{x + w} {-h + 14} L{x + w} -10 Z"), shadeWidth: 1)
                .Path(White, $"M{x - w + 2} -14 L{x - w + 2} {-h + 15} L{x} {-h + 3} L{x - 2} -14 Z");
        // Band with jewels
        d.PaintLayer(o => o.Path(Hex("#6aa8e0"), "M-34 -17 Q0 -9 34 -17 L33 -4 Q0 5 -33 -4 Z"), shadeWidth: 2).Path(White, "M0 -13 L6 -6 L0 1 L-6 -6 Z")
            .Path(Hex("#bfe8ff"), "M0 -10 L4 -6 L0 -2 L-4 -6 Z").Rect(-22, -11, 3, 3, White).Rect(19, -11, 3, 3, White);
    }

    private static void PaintBossHorn(Dots d)
    {
        // Horn with a violet band around its lower end
        d.PaintLayer(o => o.Path(Hex("#e4dcf4"), "M28 -70 L14 -8 Q0 -1 -17 -12 Z"), shadeWidth: 2)
            .PaintLayer(o => o.Path(Hex("#8a6ac0"), "M-22 -18 Q-4 -2 18 -5 L16 2 Q-12 4 -28 -10 Z"), shadeWidth: 2);
        // Rings around the horn, which get shorter towards its tip
        d.PaintOnPainted(o =>
        {
            // A ring falls by five pixels over its first half and then runs level, which makes it
            // look curved. The lowest goes from (-7, -22) over (5, -17) to (17, -17), one pixel
            // past the horn's right edge, where PaintOnPainted trims it.
            foreach (var (x, y, w) in ((int, int, int)[])[(-7, -22, 24), (2, -33, 19), (10, -44, 14), (17, -54, 9), (23, -62, 5)])
                o.Line(Hex("#9a7ad0"), 2, x, y, x + w * .5f, y + 5, x + w, y + 5);
        });
        // Sparkle
        d.Path(Cream, "M-8 -62 L-6 -56 L0 -54 L-6 -52 L-8 -46 L-10 -52 L-16 -54 L-10 -56 Z");
    }

    private static void PaintTwinFlames(Dots d)
    {
        // The dark oval comes first, so that the flames stand on it. Different loop positions give
        // the two flames different shapes. The faces below use the same x values, -14 and 16, and
        // must move with the flames.
        d.PaintLayer(o => o.Oval(0, -5, 34, 5, Slate.Darken(.3f)), shadeWidth: 1).Flames(-14, -6, width: 34, height: 62, loopPosition: .2f, Fire.Ember)
            .Flames(16, -6, 30, 52, .6f, Fire.Violet);
        // Sleeping faces
        foreach (var x in (int[])[-14, 16]) d.Rect(x - 6, -20, 2, 4, Night).Rect(x + 4, -20, 2, 4, Night).Line(Night, 1, x - 2, -13, x, -12, x + 2, -13);
    }

    private static void PaintPickaxe(Dots d)
    {
        // The handle reaches up to y = -78, behind the metal head. The leather binding, painted
        // last, hides the place where they cross and has the same middle, x = 0.5.
        d.PaintLayer(o => o.Rect(-4, -78, 9, 76, Oak), shadeWidth: 2).Rect(-4, -16, 9, 3, Oak.Darken(.4f)).Rect(-4, -22, 9, 2, Oak.Darken(.4f));
        // Metal head
        d.PaintLayer(o => o.Path(Rock.Lighten(.3f), "M-42 -62 Q-32 -86 -10 -88 L10 -88 Q32 -86 42 -62 Q26 -72 10 -72 L-10 -72 Q-26 -72 -42 -62 Z"),
            shadeWidth: 3)
            .PaintOnPainted(o => o.Path(White, "M-38 -67 Q-29 -84 -10 -86 L-10 -84 Q-26 -82 -35 -68 Z"))
            .PaintLayer(o => o.Rect(-9, -90, 19, 21, LightLeather), shadeWidth: 2);
    }

    private static void PaintChest(Dots d)
    {
        var red = Hex("#c03a5a");
        // Lid and body meet at y = -46. The body is darker, so the two stay distinct even before
        // the golden band covers the joint.
        d.PaintLayer(o => o.Path(red, "M-46 -46 Q-46 -92 -24 -92 L24 -92 Q46 -92 46 -46 Z"), shadeWidth: 3)
            .PaintLayer(o => o.Rect(-46, -46, 92, 42, red.Darken(.12f)), shadeWidth: 2);
        // Seven joints between boards, from y = -80 to -14. They have the chest's full width, but
        // at -80 the round lid starts only at about x = -41 instead of -46, so PaintOnPainted has
        // to shorten them. The golden parts come later and cover them.
        d.PaintOnPainted(o => { for (var y = -80; y < -6; y += 11) o.Rect(-46, y, 92, 1, red.Darken(.4f)); });
        // Golden bands
        foreach (var x in (int[])[-35, 25]) d.PaintLayer(o => o.Rect(x, -92, 11, 88, Gold), shadeWidth: 1).Rect(x + 4, -80, 3, 3, Gold.Darken(.4f))
            .Rect(x + 4, -56, 3, 3, Gold.Darken(.4f)).Rect(x + 4, -20, 3, 3, Gold.Darken(.4f));
        // These two bands stick out five pixels on either side and run over the upright ones. The
        // upper one hides the joint between lid and body, the lower one the chest's bottom edge.
        d.PaintLayer(o => o.Rect(-51, -51, 102, 8, Gold), shadeWidth: 1).PaintLayer(o => o.Rect(-51, -6, 102, 7, Gold), shadeWidth: 1);
        // Lock with a crown
        d.PaintLayer(o => o.Path(Gold.Lighten(.1f), "M-14 -66 L14 -66 L14 -36 Q12 -26 0 -24 Q-12 -26 -14 -36 Z"), shadeWidth: 2)
            .PaintLayer(o => o.Path(Gold.Lighten(.2f), "M-14 -65 L-16 -80 L-7 -72 L0 -84 L7 -72 L16 -80 L14 -65 Z"), shadeWidth: 1)
            .Oval(0, -50, 4.4f, 4.4f, Night).Path(Night, "M-2 -49 L2 -49 L4 -37 L-4 -37 Z").Oval(0, -71, 2.6f, 2.6f, Hex("#6fd8ff"));
        // Jewels
        foreach (var x in (int[])[-19, 19]) d.PaintLayer(o => o.Oval(x, -28, 4, 4, Hex("#6fd8ff")), shadeWidth: 1).Rect(x - 2, -30, 1, 1, White);
    }

    /// <summary>
    /// The king has no crown here: it is a separate picture, "king-crown".
    /// </summary>
    private static void PaintSlimeKing(Dots d)
    {
        // The body's tones are derived from this colour, but the shine "#dff8b8" is fixed and has
        // to be adapted by hand.
        var jelly = Hex("#9ad45c");
        // This plain silhouette must come first. The shadows below run down to y = 0 across the
        // full width, and only PaintOnPainted gives them the body's rounded lower corners.
        d.Path(jelly, "M-72 -18 Q-72 -114 0 -117 Q72 -114 72 -18 Q72 -3 54 -2 L-54 -2 Q-72 -3 -72 -18 Z");
        // Body of jelly, with light on the left, shadow at the bottom, and bubbles
        d.PaintOnPainted(o => o.Path(jelly.Lighten(.18f), "M-66 -34 Q-62 -108 4 -112 Q-44 -98 -50 -40 Z")
                .Path(jelly.Darken(.16f), "M72 -60 Q64 -14 -72 -22 L-72 0 L72 0 Z")
                .Path(jelly.Darken(.32f), "M-72 -12 Q0 2 72 -16 L72 0 L-72 0 Z").Oval(40, -84, 5, 5, jelly.Darken(.12f))
                .Oval(54, -62, 3, 3, jelly.Lighten(.3f)).Oval(-6, -96, 3, 3, jelly.Lighten(.35f)))
            .Oval(-38, -92, 13, 6, Hex("#dff8b8"), -32).Rect(-54, -78, 4, 4, Hex("#dff8b8"));
        // Face: the slime king squeezes his eyes shut, because he is about to burst.
        d.Line(Night, 3, -28, -64, -16, -57, -28, -50).Line(Night, 3, 28, -64, 16, -57, 28, -50).Line(Night, 2.4f, -2, -46, 3, -43, -2, -40, 3, -37, -2, -34)
            .Oval(-34, -41, 11, 7, Rose.Lighten(.15f)).Oval(34, -41, 11, 7, Rose.Lighten(.15f));
    }

    /// <summary>
    /// The balls come last, to cover the crown's sharp tips. They reach x = -29 and 29, which uses
    /// up the picture's whole width of 58.
    /// </summary>
    private static void PaintKingCrown(Dots d) => d.PaintLayer(o => o.Path(Gold, "M-22 -3 L-27 -26 L-13 -16 L0 -32 L13 -16 L27 -26 L22 -3 Q0 2 -22 -3 Z"),
        shadeWidth: 2)
        .Path(Rose, "M0 -19 L6 -12 L0 -5 L-6 -12 Z").Oval(-16, -8, 2, 2, Teal.Lighten(.4f)).Oval(16, -8, 2, 2, Teal.Lighten(.4f))
        .PaintLayer(o => o.Oval(-26, -27, 3, 3, Gold).Oval(0, -32, 3, 3, Gold).Oval(26, -27, 3, 3, Gold), shadeWidth: 1);

    /// <summary>
    /// The contents come before the bowl, whose rim then hides their lower parts. "x % 3" makes the
    /// biscuits uneven; in C# the remainder keeps the sign of x, so -22, -14, -6 and 1 give the
    /// heights -24, -23, -25 and -26.
    /// </summary>
    private static void PaintFoodBowl(Dots d)
    {
        // Biscuits and a fish
        foreach (var x in (int[])[-22, -14, -6, 1]) d.PaintLayer(o => o.Oval(x, -25 - x % 3, 5, 4, LightLeather), shadeWidth: 1);
        // The belly ends at -20 to -19, behind the rim, which covers -24 to -19. So the fish seems
        // to stick in the bowl.
        d.PaintLayer(o => o.Path(Hex("#6fb0d8"), "M2 -20 Q8 -34 24 -27 L31 -34 L30 -19 Z"), shadeWidth: 1).Rect(9, -26, 2, 2, Night);
        // Bowl with a paw
        d.PaintLayer(o => o.Path(Red.Lighten(.1f), "M-31 -22 L31 -22 L24 -2 L-24 -2 Z"), shadeWidth: 2)
            .PaintLayer(o => o.Rect(-32, -24, 64, 5, Cream), shadeWidth: 1)
            .Oval(0, -9, 4, 3, Cream).Oval(-5, -13, 1.6f, 1.8f, Cream).Oval(0, -15, 1.6f, 1.8f, Cream).Oval(5, -13, 1.6f, 1.8f, Cream);
    }

    /// <summary>
    /// A stone's centre depends on its radius, so that big and small ones rest on the same ground:
    /// radius 7 gives a lower edge at -0.4, radius 4 one at 0.2. The outer stones reach -74 and 75,
    /// so the width of 150 leaves no room for wider rubble.
    /// </summary>
    private static void PaintRubble(Dots d)
    {
        // Both boards are the same rectangle, tilted in opposite directions. The second is a
        // little darker, to tell them apart.
        var wood = Hex("#6a5a92");
        // Broken boards
        d.PaintAt(-38, -10, degrees: -10, o => o.PaintLayer(q => q.Rect(-24, -4, 48, 9, wood), shadeWidth: 1).Rect(-18, 0, 30, 1, wood.Darken(.3f)))
            .PaintAt(40, -9, 9, o => o.PaintLayer(q => q.Rect(-24, -4, 48, 9, wood.Darken(.1f)), shadeWidth: 1));
        // Stones
        foreach (var (x, r) in ((int, int)[])[(-67, 7), (-6, 5), (6, 4), (68, 7)]) d.PaintLayer(o => o.Oval(x, -r + 1, r, r * .8f, Slate.Lighten(.1f)),
            shadeWidth: 1);
    }

    /// <summary>
    /// The plank is drawn level around its own middle, with jagged ends, and then tilted. Its
    /// lowest corner, (-27, 5), thereby gets about 11 pixels below that middle, so the shift by -11
    /// puts it on the ground. A change of angle or length needs another shift.
    /// </summary>
    private static void PaintPlank(Dots d) => d.PaintAt(0, -11, degrees: -14, o =>
        o.PaintLayer(q => q.Path(Hex("#5f5086"), "M-27 -5 L24 -5 L28 0 L22 1 L26 5 L-27 5 L-23 1 Z"), shadeWidth: 1).Rect(-18, 0, 32, 1, Hex("#3f3462")));
}
