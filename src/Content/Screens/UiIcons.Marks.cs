/*
 * Paints pictures of rewards, potions, monsters and weather by stacking shapes on the Dots passed
 * in, with later calls covering earlier ones. Colours come from the shared palette tones, or from
 * a tone built inside the method. PaintOnPainted confines shading to what is already there, so it
 * has to follow the silhouette and precede parts that should stay unshaded. PaintPotion takes its
 * colours and symbol as arguments, and PaintCrossedSwords relies on the same PaintSword as
 * PaintSwordAndShield.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of goods, potions, missions and rewards, and the small icons in texts. Those show a single bold object, because they are as small as
// a letter.
public static partial class UiIcons
{
    /// <summary>
    /// The first polygon is the whole outline, and the others are facets that share its corners.
    /// The triangle (10, 12), (22, 12), (16, 29) has no facet of its own: the outline's colour
    /// shows through there. Move a shared corner in each polygon that uses it, or gaps in the wrong
    /// shade appear.
    /// </summary>
    internal static void PaintGem(Dots d) => d.Polygon(Pink.Main, 8, 4, 24, 4, 30, 12, 16, 29, 2, 12).Polygon(Pink.Light, 8, 4, 2, 12, 10, 12, 13, 4)
        .Polygon(Mix(Pink.Main, Pink.Light, .5f), 13, 4, 19, 4, 22, 12, 10, 12).Polygon(Pink.Dark, 30, 12, 16, 29, 22, 12)
        .Polygon(Mix(Pink.Main, Pink.Light, .3f), 2, 12, 10, 12, 16, 29)
            .Polygon(Mix(Pink.Main, Pink.Dark, .3f), 24, 4, 30, 12, 22, 12, 19, 4).Rect(8, 6, 3, 2, White).Rect(7, 8, 1, 2, White);

    private static void PaintFeather(Dots d)
    {
        SKColor lightBlue = Hex("#7cc0f4"), darkBlue = Hex("#4a86d0");
        // The notch at (22, 17) and (24, 21) is echoed by the dark path at (19, 18) and (23, 22),
        // so reshape both together. The shaft is painted last because it lies over the vane and
        // runs on to (2, 30).
        d.Path(lightBlue, "M5 24 Q3 11 14 5 Q22 1 30 2 Q31 10 27 17 L22 17 L24 21 Q17 27 8 27 Z")
            .PaintOnPainted(o => o.Path(White, "M5 24 Q4 12 14 6 L29 2 Q15 10 7 26Z")
                .Path(darkBlue, "M29 4 Q30 12 26 18 L19 18 L23 22 Q16 27 8 27 L12 22 Q24 15 29 4Z"));
        // Shaft.
        d.Line(Gold.Main, 2, 2, 30, 9, 22, 22, 9).Line(Hex("#dff2ff"), 1, 8, 14, 10, 18).Line(Hex("#dff2ff"), 1, 13, 9, 15, 13);
    }

    /// <summary>
    /// The three violet stars share the centre (15, 17) and shrink from 15 to 8.6, so they have to
    /// go from dark to light. The inner share sets how thin the points are: 15 × .33 puts the
    /// notches about 5 from the centre.
    /// </summary>
    private static void PaintMagicSparks(Dots d) => d.Star(15, 17, 15, Violet.Dark, points: 4, innerShare: .33f)
        .Star(15, 17, 13.4f, Violet.Main, 4, .33f).Star(15, 17, 8.6f, Violet.Light, 4, .40f)
        .Rect(14, 16, 2, 2, White).Star(26, 6, 5.6f, Gold.Main, 4, .36f).Star(5, 27, 4.6f, Pink.Main, 4, .39f);

    /// <summary>
    /// The band is painted over the points' lower part, and the jewels over the band. The blue
    /// ones, at x 8 and 22 and 2 wide, lie evenly about x 16.
    /// </summary>
    private static void PaintCrown(Dots d) => d.Polygon(Gold.Main, 4, 26, 2, 9, 10, 16, 16, 4, 22, 16, 30, 9, 28, 26)
        .Polygon(Gold.Light, 4, 20, 3, 11, 10, 17, 15, 7, 12, 20)
        .Polygon(Gold.Dark, 30, 9, 28, 26, 23, 26, 23, 17).Rect(4, 22, 24, 6, Gold.Dark).Rect(4, 22, 24, 2, Gold.Light).Oval(16, 24.5f, 2.6f, 2.6f, Red.Main)
        .Rect(8, 24, 2, 2, Blue.Main).Rect(22, 24, 2, 2, Blue.Main);

    /// <summary>
    /// The brows slope down towards the nose, and the pupils sit at the inner side of each eye, x
    /// 11 and 19, which makes the stare angry. The whites follow the brows and cut into their lower
    /// edge.
    /// </summary>
    private static void PaintAngryFace(Dots d) => d.Oval(16, 17, 14, 13, Red.Dark).Oval(15.6f, 16.2f, 13, 12, Red.Main)
        .Line(Ink, 3, 7, 10, 13, 14).Line(Ink, 3, 25, 10, 19, 14)
        .Rect(9, 15, 4, 4, White).Rect(19, 15, 4, 4, White).Rect(11, 16, 2, 3, Ink).Rect(19, 16, 2, 3, Ink)
            .Path(Ink, "M10 26 Q16 19 22 26 L19 26 Q16 23 13 26Z").Rect(6, 8, 3, 2, Red.Light);

    private static void PaintSandstorm(Dots d)
    {
        var sand = Tone.Of("#dcae6a", "#fbe0a6", "#a87444");
        // Each tuple is a ring of the funnel: centre x, centre y and half width. The rings narrow
        // from 14 to 3.2 while x sways between 15 and 17. With a half height of 3.6 the first ends
        // at y 8.6 and the second begins at 7.4, so a lower ring overlaps the one above. The light
        // streak moves left by a fifth of the half width, 2.8 for the first.
        foreach (var (x, y, w) in new[] { (16f, 5f, 14f), (17f, 11f, 11.4f), (15f, 17f, 8.6f), (17f, 22.4f, 5.8f),
            (15f, 27.4f, 3.2f) })
            d.Oval(x, y, w, 3.6f, sand.Dark).Oval(x - .4f, y - .8f, w - .6f, 2.4f, sand.Main).Oval(x - w * .2f, y - 1.2f, w * .55f, 1, sand.Light);
        d.Rect(26, 20, 3, 2, sand.Main).Rect(3, 23, 3, 2, sand.Main);
    }

    private static void PaintHeatwave(Dots d)
    {
        // The sun's points end at y 10 + 11 = 21. The waves below swing by one pixel about 23 and
        // 28, so the upper one crests at 22, just clear of the sun.
        d.Star(16, 10, 11, Hex("#ff8a3a"), points: 10, innerShare: .64f).Oval(16, 10, 6, 6, Gold.Main).Oval(15, 9, 3.4f, 3.4f, Gold.Light);
        // Waves of hot air.
        foreach (float y in new[] { 23f, 28 })
            d.Line(Red.Main, 2.4f, 3, y + 1, 6, y - 1, 9, y - 1, 13, y + 1, 16, y + 1, 20, y - 1, 23, y - 1, 28, y + 1);
    }

    private static void PaintTorch(Dots d) => d.Polygon(Wood.Main, 11, 19, 21, 19, 19, 31, 13, 31)
        .Polygon(Wood.Dark, 17, 19, 21, 19, 19, 31, 17, 31).Rect(8, 16, 16, 4, Hex("#6f6478"))
        .Rect(8, 16, 16, 1, Hex("#a89cb4")).Flame(16, 17, 18, 16, Hex("#ff6a3a")).Flame(16, 16.6f, 12, 10.6f, Gold.Main).Flame(16, 16, 6, 6, Gold.Light);

    /// <summary>
    /// The shade is held to the sack and comes before the neck and red tie, so it does not touch
    /// them. The text paints a question mark of eight columns and nine rows from (12, 15), where
    /// 'a' is gold and a dot leaves the sack visible.
    /// </summary>
    private static void PaintLostBag(Dots d) => d.Path(Wood.Main, "M9 12 Q1 19 3 26 Q5 30 16 30 Q27 30 29 26 Q31 19 23 12 Z")
        .PaintOnPainted(o => o.Path(Wood.Dark, "M22 11 Q28 20 18 31 L31 31 L31 11Z"))
            .Path(Wood.Main, "M9 10 L6 3 L12 5 L16 2 L20 5 L26 3 L23 10 Z").Rect(8, 9, 16, 3, Red.Main)
        .SetPixelsFromText(12, 15, ".aaaaa../aaaaaaa./aa...aa./....aaa./...aaa../...aa.../......../...aa.../...aa...", ('a', Gold.Light))
            .Rect(6, 18, 2, 4, Wood.Light);

    /// <summary>
    /// The chain meets at about y 16, and the disc, whose top is at 12.5, then covers that joint.
    /// </summary>
    private static void PaintAmulet(Dots d) => d.Path(Gold.Dark, "M3 2 L7 2 Q9 11 16 13 Q23 11 25 2 L29 2 Q27 14 18 16 L14 16 Q5 14 3 2Z")
        .Path(Gold.Main, "M4 2 L6 2 Q8 11 16 14 Q24 11 26 2 L28 2 Q25 14 16 16 Q7 14 4 2Z")
            .Oval(16, 21.5f, 9, 9, Gold.Dark).Oval(15.6f, 21, 8.2f, 8.2f, Gold.Main)
        .Polygon(Teal.Main, 16, 15, 21, 21, 16, 28, 11, 21).Polygon(Teal.Light, 16, 15, 11, 21, 16, 21).Rect(10, 16, 2, 2, White);

    /// <summary>
    /// The mound of soil comes last, to hide the foot of the stem.
    /// </summary>
    private static void PaintSprout(Dots d) => d.Path(Green.Dark, "M14 30 Q15 20 14 14 L18 14 Q18 22 18 30 Z")
        .Path(Green.Main, "M15 17 Q3 18 2 5 Q15 4 16 17 Z")
        .Path(Green.Light, "M5 7 Q11 8 14 15 Q6 14 5 7Z").Path(Green.Main, "M17 15 Q18 3 30 3 Q30 16 17 15 Z")
            .Path(Green.Light, "M20 12 Q21 6 27 5 Q25 11 20 12Z").Path(Wood.Main, "M6 30 Q8 25 16 25 Q24 25 26 30 Z");

    /// <summary>Paints a green spirit in the shape of a drop, with a halo.</summary>
    private static void PaintSpirit(Dots d)
    {
        var mint = Tone.Of("#9dffb8", "#ecfff0", "#4fb884");
        // The halo precedes the body, so the head, which starts at y 7, hides the halo's front
        // edge at 8.2. The hole is not cut out but filled with dark gold.
        d.Oval(16, 4.6f, 9, 3.6f, Gold.Main).Oval(16, 4.6f, 5.8f, 1.4f, Gold.Dark)
            .Path(mint.Dark, "M16 7 Q27 12 26 21 Q25 29 20 28 Q17 32 13 28 Q7 30 6 21 Q6 12 16 7Z")
            .Path(mint.Main, "M16 8.4 Q25 13 24.6 21 Q24 27 19 26 Q16 30 13 26 Q8 28 7 21 Q7 13 16 8.4Z")
                .Path(mint.Light, "M15 11 Q10 14 9 20 L12 20 Q12 15 15 11Z");
        // Face.
        d.Oval(13, 19, 1.6f, 2.4f, Ink).Oval(20, 19, 1.6f, 2.4f, Ink).Rect(12, 17, 1, 1, White).Rect(19, 17, 1, 1, White).Rect(10, 22, 2, 1, Hex("#ff9aa0"))
            .Rect(21, 22, 2, 1, Hex("#ff9aa0"));
    }

    private static void PaintOldHouse(Dots d)
    {
        var wall = Tone.Of("#b7a0a4", "#dccac6", "#85707e");
        // The wall's top slants from y 15 to 13 and is hidden by the roof, whose eaves reach 17
        // and 18. The chimney has the colour of the roof's dark side and so merges with it.
        d.Polygon(wall.Main, 5, 15, 27, 13, 27, 30, 5, 30).Polygon(wall.Dark, 22, 13, 27, 13, 27, 30, 22, 30)
            .Polygon(Hex("#7a4a68"), 1, 17, 13, 3, 18, 2, 31, 15, 28, 17, 4, 18)
            .Polygon(Hex("#a86a8c"), 1, 17, 13, 3, 16, 3, 8, 17).Rect(22, 3, 4, 7, Hex("#7a4a68"));
        // Window of the house, its door with a plank nailed across, and a crack in the roof.
        d.Rect(8, 20, 6, 6, Night).Rect(10, 20, 1, 6, Gold.Main).Rect(8, 22, 6, 1, Gold.Main).Path(Night, "M17 30 L17 22 Q20 18 23 22 L23 30Z")
            .Line(Wood.Main, 2, 16, 26, 24, 22).Line(Night, 1, 17, 6, 15, 10, 18, 13);
    }

    private static void PaintMonsterCrowd(Dots d)
    {
        // Three monsters. Each has a round body with a dark rim, a shaded lower edge and two eyes.
        foreach (var (x, y, tone) in new[] { (16f, 9f, Violet), (8.4f, 21f, Red), (23.6f, 21f, Green) })
            d.Path(Ink, $"M{x - 8.6f} {y + 9} Q{x - 9} {y - 8} {x} {y - 8.4f} Q{x + 9} {y - 8} {x + 8.6f} {y + 9}Z")
                .Path(tone.Main, $"M{x - 7.4f} {y + 8} Q{x - 8} {y - 7} {x} {y - 7.4f} Q{x + 8} {y - 7} {x + 7.4f} {y + 8}Z")
                .Rect(x - 7, y + 6, 14, 2, tone.Dark).Rect(x - 4, y - 1, 3, 4, White).Rect(x + 2, y - 1, 3, 4, White)
                .Rect(x - 3, y, 2, 3, Ink).Rect(x + 2, y, 2, 3, Ink).Rect(x - 4, y - 5, 3, 1, tone.Light);
    }

    /// <summary>
    /// The cave's shading is held to the rock. Eyes and teeth must follow the dark opening, and
    /// they mirror each other about x 16.
    /// </summary>
    private static void PaintMonsterDen(Dots d) => d.Path(Hex("#8c7884"), "M1 29 Q2 16 8 9 Q16 0 24 8 Q30 15 31 29 Z")
        .PaintOnPainted(o => o.Path(Hex("#63525f"), "M25 8 Q28 20 27 30 L32 30 L32 10Z").Path(Hex("#b5a2a8"), "M4 20 Q7 10 15 6 L18 7 Q9 12 7 21Z"))
        .Path(Night, "M7 29 Q7 13 16 13 Q25 13 25 29 Z").Polygon(Gold.Main, 10, 19, 15, 22, 11, 23).Polygon(Gold.Main, 22, 19, 17, 22, 21, 23)
        .Polygon(White, 11, 26, 13, 26, 12, 29).Polygon(White, 19, 26, 21, 26, 20, 29).Rect(11, 25, 10, 1, White);

    /// <summary>
    /// The pages are painted before the front cover, which ends at y 26, so only a strip of paper
    /// shows beneath it.
    /// </summary>
    private static void PaintSpellBook(Dots d) => d.Polygon(Blue.Dark, 4, 5, 25, 2, 29, 5, 29, 27, 8, 30, 4, 27)
        .Rect(7, 26, 21, 3, Paper.Light).Rect(7, 27, 21, 1, Paper.Dark).Rect(5, 4, 22, 22, Blue.Main).Rect(5, 4, 4, 22, Blue.Dark).Rect(9, 4, 18, 1, Blue.Light)
            .Star(18, 15, 8.6f, Gold.Main, points: 5, innerShare: .40f)
        .Star(17.6f, 14.6f, 5, Gold.Light, 5, .44f).Rect(24, 5, 2, 2, Gold.Main).Rect(24, 23, 2, 2, Gold.Main);

    private static void PaintPotion(Dots d, string light, string dark, string symbol)
    {
        // The colours arrive as hex text, and the symbol as rows parted by slashes in which 'a'
        // marks a painted pixel. The symbol is painted twice, first in the shade colour at y 19,
        // then in cream at 18, which leaves a shadow one pixel below. It starts at x 13, so six
        // columns sit centred on the bottle's middle at 16.
        SKColor liquid = Hex(light), shade = Hex(dark), glass = Hex("#d8eef6");
        // Cork and neck.
        d.Rect(12, 1, 8, 5, Hex("#b07a4a")).Rect(12, 1, 8, 1, Hex("#dca672")).Rect(18, 2, 2, 4, Hex("#7a4a2e"))
            .Rect(10, 6, 12, 3, glass).Rect(13, 9, 6, 4, glass).Rect(17, 9, 2, 4, Hex("#a3c6d6"));
        // Bottle with its liquid.
        d.Oval(16, 20.5f, 11, 10, glass).Oval(16, 20.8f, 9.8f, 9, liquid)
            .PaintOnPainted(o => o.Path(shade, "M25 17 Q25 27 12 30 L28 31 L28 17Z").Path(Hex("#ffffff"), "M8 21 Q8 15 13 13 L14 14 Q10 17 10 22Z"));
        // The symbol of the potion, with a shadow.
        d.SetPixelsFromText(13, 19, symbol, ('a', shade)).SetPixelsFromText(13, 18, symbol, ('a', Cream));
    }

    /// <summary>
    /// The rolls cover the sheet's ends, so they come after it. The lines of writing shorten from
    /// 12 to 9 to 6; the last ends at x 16, clear of the seal, which begins at 17.6.
    /// </summary>
    private static void PaintScroll(Dots d) => d.Rect(6, 5, 20, 22, Paper.Main).Rect(6, 5, 3, 22, Paper.Light)
        .Rect(23, 5, 3, 22, Paper.Dark).Oval(16, 5, 13, 3.4f, Paper.Dark).Oval(16, 4.4f, 12, 2.4f, Paper.Light)
        .Oval(16, 27, 13, 3.4f, Paper.Dark).Oval(16, 26.4f, 12, 2.4f, Paper.Light).Rect(10, 11, 12, 2, Wood.Dark)
        .Rect(10, 15, 9, 2, Wood.Dark).Rect(10, 19, 6, 2, Wood.Dark).Oval(21, 20, 3.4f, 3.4f, Red.Main).Rect(20, 18, 2, 1, Red.Light);

    /// <summary>Paints a cat's portrait in a round golden frame with wings.</summary>
    private static void PaintWingedFrameWithCat(Dots d) => d.Path(White, "M7 12 Q1 10 1 4 Q9 5 10 11 Z M25 12 Q31 10 31 4 Q23 5 22 11 Z")
        .Oval(16, 18, 13, 13, Gold.Dark).Oval(15.6f, 17.4f, 12.4f, 12.2f, Gold.Main).Oval(15, 16.4f, 11, 10.8f, Gold.Light)
        .Oval(16, 18, 10, 10, Gold.Main).Oval(16, 18, 8.6f, 8.6f, Blue.Dark)
        .Path(Fur.Main, "M9 24 Q8 15 10 11 L14 15 L18 15 L22 11 Q24 15 23 24 Q16 28 9 24 Z").Rect(12, 18, 2, 3, Night)
        .Rect(18, 18, 2, 3, Night).Rect(15, 21, 2, 1, Pink.Main);

    private static void PaintCrossedSwords(Dots d)
    {
        // The blue sword goes first, so the red one lies on top where they cross.
        PaintSword(d, degrees: -45, Blue);
        PaintSword(d, 45, Red);
    }
}
