/*
 * Paints small pictures for buttons, one method per picture, onto a Dots that the caller hands in.
 * The methods keep no state of their own; they only add shapes to that Dots. Later shapes cover
 * earlier ones, so the order of calls is the order of depth, often dark rim, main colour, then
 * highlight. Details that reach past a silhouette go inside PaintOnPainted, which holds them to
 * pixels already painted. Coordinates run from the upper left over about 32 by 32 pixels.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of buttons.
public static partial class UiIcons
{
    private static void PaintBackpack(Dots d)
    {
        // The handle comes first so that the body covers its lower ends. The shade on the right
        // reaches x 28, beyond the body's edge, and therefore needs PaintOnPainted.
        d.Path(Wood.Dark, "M10 6 Q10 1 16 1 Q22 1 22 6 L19 6 Q19 4 16 4 Q13 4 13 6Z")
            .Path(Wood.Main, "M6 12 Q6 5 13 5 L19 5 Q26 5 26 12 L27 28 Q27 30 24 30 L8 30 Q5 30 5 28 Z")
            .PaintOnPainted(o => o.Path(Wood.Dark, "M23 5 L28 5 L28 31 L20 31 Q24 18 23 5Z"));
        // The backpack's side pockets, flap, front pocket and buckle.
        d.Rect(2, 17, 4, 9, Wood.Dark).Rect(26, 17, 4, 9, Wood.Dark).Path(Hex("#d9885a"), "M6 8 Q8 4 13 4 L19 4 Q24 4 26 8 L26 15 Q16 19 6 15 Z")
            .Rect(8, 7, 5, 2, Hex("#ffc49a")).Rect(9, 20, 14, 8, Wood.Light).Rect(9, 27, 14, 1, Wood.Dark)
                .Rect(14, 14, 4, 6, Gold.Main).Rect(15, 16, 2, 2, Wood.Dark);
    }

    private static void PaintSwordAndShield(Dots d)
    {
        // The sword must come before the shield, which lies in front of it. The shield's coloured
        // face is inset by 1.4 at the sides (1 to 2.4, 23 to 21.6), and that inset leaves the ink
        // rim.
        PaintSword(d, degrees: 45, Red);
        // Shield.
        d.Path(Ink, "M1 9 Q9 9 12 5 Q15 9 23 9 L23 18 Q22 27 12 31 Q2 27 1 18 Z")
            .Path(Teal.Main, "M2.4 10.4 Q9 10 12 7 Q15 10 21.6 10.4 L21.6 18 Q20 26 12 29.4 Q4 26 2.4 18Z")
            .Path(Teal.Dark, "M12 7 Q15 10 21.6 10.4 L21.6 18 Q20 26 12 29.4Z")
                .Path(Gold.Main, "M12 12 L17 18 L12 25 L7 18Z").Path(Gold.Light, "M12 12 L7 18 L12 18Z").Rect(4, 12, 2, 5, Teal.Light);
    }

    private static void PaintMap(Dots d)
    {
        // The upper edge zigzags 6, 3, 6, 3 and the lower one 29, 26, 29, 26, so the sheet is 23
        // high at each fold. Move a fold at x 11 or 21 in both edges and in the panels beside it.
        d.Polygon(Paper.Main, 2, 6, 11, 3, 21, 6, 30, 3, 30, 26, 21, 29, 11, 26, 2, 29)
            .Polygon(Paper.Light, 2, 6, 11, 3, 11, 26, 2, 29)
            .Polygon(Paper.Dark, 21, 6, 30, 3, 30, 26, 21, 29)
                .Polygon(Mix(Paper.Dark, Paper.Main, .5f), 22, 7, 30, 4, 30, 25, 22, 28);
        // Path to a red cross, and a tree.
        d.Rect(5, 21, 2, 2, Wood.Main).Rect(9, 17, 2, 2, Wood.Main).Rect(14, 18, 2, 2, Wood.Main).Rect(18, 14, 2, 2, Wood.Main)
            .Line(Red.Main, 2.6f, 22, 8, 27, 13).Line(Red.Main, 2.6f, 27, 8, 22, 13).Path(Green.Main, "M5 14 L8 8 L11 14Z");
    }

    private static void PaintShop(Dots d)
    {
        // House with door and window.
        d.Rect(4, 14, 24, 15, Paper.Main).Rect(24, 14, 4, 15, Paper.Dark).Rect(7, 18, 8, 11, Wood.Main)
            .Rect(7, 18, 8, 1, Wood.Dark).Rect(12, 23, 2, 2, Gold.Main).Rect(18, 18, 8, 6, Blue.Light).Rect(18, 18, 3, 2, White).Rect(17, 24, 10, 2, Wood.Main);
        // The awning's stripes.
        for (int i = 0; i < 5; i++)
        {
            // Even stripes are red and odd ones cream, so the five stripes begin and end in red.
            var c = i % 2 == 0 ? Red : new Tone(Cream, White, Hex("#d8bfa8"));
            // A stripe is 6 wide at the bottom but 4.8 at the top, which makes the awning flare:
            // the top runs from 4 to 28, the bottom from 1 to 31. The last stripe, i = 4, starts
            // at x 25.
            float x = 1 + i * 6;
            d.Polygon(c.Main, 4 + i * 4.8f, 3, 8.8f + i * 4.8f, 3, x + 6, 12, x, 12).Oval(x + 3, 12.4f, 3, 3.6f, c.Main).Rect(x, 11, 6, 1, c.Dark);
        }
        d.Rect(5, 3, 22, 1, Red.Light);
    }

    private static void PaintCog(Dots d)
    {
        // One bar through the centre makes two opposite teeth, so four turns of 45 degrees give
        // eight. The bar reaches 15 from the centre and the disc 11.4, so a tooth sticks out by
        // 3.6.
        var iron = Tone.Of("#a9a3b8", "#e4e0ee", "#6f6884");
        // Teeth.
        for (int i = 0; i < 4; i++) d.PaintTurned(degrees: i * 45, x: 16, y: 16, o => o.Rect(12.5f, 1, 7, 30, iron.Main));
        // Shade runs before the hub is painted, so it works on the iron and leaves the gold and
        // ink ovals flat.
        d.Oval(16, 16, 11.4f, 11.4f, iron.Main).Shade(width: 2, light: .55f, dark: .35f).Oval(16, 16, 7, 7, iron.Dark)
            .Oval(16, 16, 6, 6, Gold.Main).Oval(16, 16, 3, 3, Ink);
    }

    /// <summary>
    /// The aerials meet at y 9, just inside the case, which is painted over the joint. The white
    /// triangle spans y 14 to 23, centred on the screen's middle at 18.5.
    /// </summary>
    private static void PaintAdTv(Dots d) => d.Line(Ink, 2, 16, 9, 9, 2).Line(Ink, 2, 16, 9, 23, 2)
        .Path(Red.Main, "M5 8 L27 8 Q30 8 30 11 L30 26 Q30 29 27 29 L5 29 Q2 29 2 26 L2 11 Q2 8 5 8Z").Rect(3, 26, 26, 3, Red.Dark).Rect(5, 9, 20, 1, Red.Light)
        .Rect(5, 12, 17, 13, Night).Rect(6, 12, 15, 1, Hex("#6f6084")).Polygon(White, 10, 14, 18, 18.5f, 10, 23)
            .Rect(25, 13, 3, 3, Gold.Main).Rect(25, 18, 3, 3, Gold.Main).Rect(6, 29, 4, 2, Red.Dark).Rect(22, 29, 4, 2, Red.Dark);

    /// <summary>
    /// The dark strokes are one wider and one pixel lower than the red ones, so they show as a
    /// lower edge.
    /// </summary>
    private static void PaintCross(Dots d) => d.Line(Red.Dark, 7, 7, 8, 25, 26).Line(Red.Dark, 7, 25, 8, 7, 26)
        .Line(Red.Main, 6, 7, 7, 25, 25).Line(Red.Main, 6, 25, 7, 7, 25).Line(Red.Light, 1.6f, 6, 6, 13, 13).Line(Red.Light, 1.6f, 24, 5, 19, 10);

    /// <summary>
    /// The shackle runs down to y 16 and the body starts at 14, so painting the body second hides
    /// the shackle's ends.
    /// </summary>
    private static void PaintLock(Dots d) => d.Path(Steel.Dark, "M7 16 L7 10 Q7 1 16 1 Q25 1 25 10 L25 16 L20 16 L20 10 Q20 6 16 6 Q12 6 12 10 L12 16Z")
        .Path(Steel.Main, "M8 16 L8 10 Q8 2 16 2 L16 5 Q11 5 11 10 L11 16Z").Rect(4, 14, 24, 16, Gold.Main)
            .Rect(4, 27, 24, 3, Gold.Dark).Rect(4, 14, 24, 2, Gold.Light).Rect(25, 16, 3, 11, Gold.Dark).Oval(16, 20, 3, 3, Ink).Rect(15, 20, 2, 6, Ink);

    private static void PaintCheck(Dots d) => d.Line(Green.Dark, 7, 6, 18, 13, 25, 26, 9)
        .Line(Green.Main, 6, 6, 17, 13, 24, 26, 8).Line(Green.Light, 1.6f, 5, 16, 12, 22).Line(Green.Light, 1.6f, 15, 19, 25, 6);

    private static void PaintArrow(Dots d) => d.Polygon(Gold.Dark, 3, 11, 15, 11, 15, 3, 30, 16.5f, 15, 30, 15, 22, 3, 22)
        .Polygon(Gold.Main, 3, 10, 15, 10, 15, 2, 29, 15.5f, 15, 28, 15, 20, 3, 20).Polygon(Gold.Light, 3, 10, 15, 10, 15, 2, 18, 5, 17, 12, 3, 12);

    /// <summary>
    /// Both bars are painted before the single Shade call, so the shading follows the outline of
    /// the whole plus and not that of each bar.
    /// </summary>
    private static void PaintPlus(Dots d) => d.Rect(12, 4, 8, 24, Cream).Rect(4, 12, 24, 8, Cream).Shade(width: 2, light: .9f, dark: .25f);

    private static void PaintSpeedArrows(Dots d)
    {
        // Lines of speed.
        d.Rect(1, 8, 8, 2, White).Rect(0, 14, 7, 2, White).Rect(2, 20, 7, 2, White);
        // Two arrowheads.
        foreach (var (x, tone) in new[] { (18, Gold), (8, Fur) })
        {
            // With x at 18 and 8 the heads nest without touching: the left tip is at 8 + 14 = 22,
            // the right notch at 18 + 5 = 23. The right tip lands on 32, so a larger x would run
            // past the picture's edge.
            d.Polygon(Ink, x - 1, 3, x + 5, 3, x + 14, 16, x + 5, 29, x - 1, 29, x + 5, 16)
                .Polygon(tone.Main, x + 1, 4, x + 4.6f, 4, x + 12.6f, 16, x + 4.6f, 28, x + 1, 28, x + 7, 16)
                .Polygon(tone.Light, x + 1, 4, x + 4.6f, 4, x + 9, 11, x + 6, 12);
        }
    }

    private static void PaintAnvil(Dots d)
    {
        var iron = Tone.Of("#7d7890", "#b9b4c8", "#544e68");
        // The horn on the left and the foot are one path; the dark path repeats its right-hand
        // corners, so change both together. The hammer's head below is given level and then turned
        // by 45 degrees to match the handle's slant, while the sparks come after the turn and keep
        // plain coordinates.
        d.Path(iron.Main, "M1 13 L30 13 L30 18 Q22 19 21 23 L26 26 L26 30 L8 30 L8 26 L13 23 Q12 19 9 18 Q3 18 1 13Z").Rect(5, 13, 25, 2, iron.Light)
            .Path(iron.Dark, "M18 18 L30 17 Q22 19 21 23 L26 26 L26 30 L18 30Z");
        // Hammer and sparks.
        d.Line(Wood.Main, 3, 12, 12, 22, 2)
            .PaintTurned(degrees: 45, x: 13, y: 7, o => o.Rect(7, 2, 9, 7, Steel.Main).Rect(7, 7, 9, 2, Steel.Dark).Rect(7, 2, 9, 1, White))
            .Rect(24, 8, 2, 2, Gold.Main).Rect(28, 5, 2, 2, Gold.Main).Rect(27, 10, 1, 1, Gold.Light);
    }

    private static void PaintFurnace(Dots d) => d.Rect(18, 1, 7, 8, Hex("#8c5a50")).Rect(17, 1, 9, 2, Hex("#b8806c"))
        .Path(Hex("#a86a58"), "M3 30 L3 15 Q4 7 16 7 Q28 7 29 15 L29 30Z")
        .PaintOnPainted(o => o.Rect(3, 14, 26, 1, Hex("#7a4646")).Rect(3, 20, 26, 1, Hex("#7a4646"))
            .Rect(10, 8, 1, 6, Hex("#7a4646")).Rect(21, 8, 1, 6, Hex("#7a4646")).Rect(25, 7, 5, 24, Hex("#7a4646"))).Rect(7, 10, 3, 2, Hex("#dca08a"))
            .Path(Night, "M7 30 L7 22 Q8 16 16 16 Q24 16 25 22 L25 30Z").Flame(16, 30, 14, 12, Hex("#ff7a3a")).Flame(16, 30, 8, 7, Gold.Main);

    /// <summary>
    /// The flames share the foot (16, 25) and shrink from red to pale gold, so the largest must
    /// come first. The pale ovals sit on the log ends at (28, 28) and (4, 28).
    /// </summary>
    private static void PaintCampfire(Dots d) => d.Line(Wood.Dark, 4.6f, 4, 28, 27, 23).Line(Wood.Main, 4.6f, 5, 23, 28, 28)
        .Line(Wood.Light, 1, 6, 22, 17, 24.6f).Flame(16, 25, 19, 24, Hex("#ff6a3a")).Flame(16, 25, 13, 16, Hex("#ffa83a")).Flame(16, 25, 7, 9, Gold.Light)
            .Oval(28, 28, 2.4f, 2.4f, Paper.Main).Oval(4, 28, 2.4f, 2.4f, Paper.Main);

    private static void PaintPickaxe(Dots d) => d.Line(Wood.Dark, 4.4f, 6, 28, 22, 12).Line(Wood.Main, 3, 5, 27, 21, 11)
        .Path(Steel.Dark, "M6 6 Q20 0 27 6 Q33 13 27 27 Q26 18 21 12 Q15 7 6 6Z")
            .Path(Steel.Main, "M8 5.4 Q20 1 26 7 Q31 13 27 23 Q26 16 21.6 11 Q16 6 8 5.4Z")
        .Path(White, "M11 5 Q20 2 25 7 L23 8 Q18 5 11 5Z");

    /// <summary>
    /// The fold and the shading are held to the cloth. The collar comes afterwards, so it stays
    /// unshaded and hides the cloth's upper edge.
    /// </summary>
    private static void PaintCape(Dots d) => d.Path(Teal.Main, "M10 3 L22 3 L29 27 Q25 31 21 28 Q16 32 11 28 Q7 31 3 27 Z")
        .PaintOnPainted(o => o.Path(Teal.Dark, "M20 3 Q22 16 20 31 L30 31 L23 3Z")
            .Path(Teal.Light, "M11 8 Q9 18 6 25 L8 26 Q12 18 13 8Z").Rect(15, 12, 1, 16, Teal.Dark))
        .Rect(9, 2, 14, 5, Red.Main).Rect(9, 6, 14, 1, Red.Dark).Oval(16, 6.6f, 3, 3, Gold.Main).Rect(15, 5, 1, 1, White);

    private static void PaintLantern(Dots d) => d.Path(Steel.Dark, "M8 8 Q8 1 16 1 Q24 1 24 8 L21 8 Q21 4 16 4 Q11 4 11 8Z")
        .Rect(9, 7, 14, 3, Wood.Main).Rect(9, 7, 14, 1, Wood.Light)
        .Rect(8, 10, 16, 17, Hex("#ffe59a")).Rect(8, 10, 2, 17, Wood.Dark).Rect(22, 10, 2, 17, Wood.Dark)
            .Flame(16, 26, 9, 14, Hex("#ff9a3a")).Flame(16, 26, 5, 8, White).Rect(6, 27, 20, 3, Wood.Main).Rect(6, 29, 20, 1, Wood.Dark);

    /// <summary>
    /// The lighter shape runs from 6 to 25.4 inside a dark one from 5 to 27, so the rim is thicker
    /// on the right, the side in shadow.
    /// </summary>
    private static void PaintMapPin(Dots d) => d.Path(Green.Dark, "M16 31 Q5 20 5 12 Q5 1 16 1 Q27 1 27 12 Q27 20 16 31Z")
        .Path(Green.Main, "M15.6 29 Q6 19 6 12 Q6 2 15.6 2 Q25.4 2 25.4 12 Q25.4 19 15.6 29Z")
            .Oval(16, 12, 5.4f, 5.4f, Cream).Oval(16, 12, 2.4f, 2.4f, Green.Dark).Rect(9, 6, 2, 4, Green.Light);

    private static void PaintHeart(Dots d) => d.Heart(16, 4, 13.4f, Red.Dark).Heart(15.6f, 5, 12, Red.Main)
        .PaintOnPainted(o => o.Path(Red.Dark, "M26 8 Q27 17 14 31 L32 31 L32 8Z")).Rect(7, 8, 4, 2, White).Rect(6, 10, 2, 4, White);

    /// <summary>
    /// The ribbon follows the lid so that it crosses lid and box alike. The bow's loops mirror each
    /// other about x 16: 6 and 26, 7 and 25, 12 and 20.
    /// </summary>
    private static void PaintGift(Dots d) => d.Rect(4, 13, 24, 17, Red.Main).Rect(23, 13, 5, 17, Red.Dark)
        .Rect(2, 8, 28, 6, Red.Main).Rect(2, 8, 28, 1, Red.Light).Rect(2, 13, 28, 1, Red.Dark).Rect(13, 8, 6, 22, Gold.Main).Rect(17, 8, 2, 22, Gold.Dark)
            .Path(Gold.Main, "M16 8 Q6 8 7 3 Q12 0 16 8Z")
        .Path(Gold.Main, "M16 8 Q26 8 25 3 Q20 0 16 8Z").Rect(10, 4, 2, 2, Gold.Dark).Rect(20, 4, 2, 2, Gold.Dark);
}
