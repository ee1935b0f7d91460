/*
 * Draws the icons of the options screen at fixed coordinates on the canvas that each method is
 * given. The methods return nothing and do not call each other: the Icons table pairs them with
 * sprite names, and CreateIcon runs them. Later shapes cover earlier ones, so the order within a
 * chain matters.
 */
using Lampwarren.Content.Painting;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of the options screen.
public static partial class UiIcons
{
    private static void PaintMusicNotes(Dots d)
    {
        // Each stem ends at the height of its note head's centre: 5 + 20 = 25 and 3 + 18 = 21.
        d.Path(Violet.Main, "M10 4 L28 1 L28 8 L10 11 Z").Rect(10, 5, 3, 20, Violet.Main).Rect(25, 3, 3, 18, Violet.Main)
            .Oval(8.5f, 25, 5.5f, 4.4f, Violet.Main, -18).Oval(23.5f, 21, 5.5f, 4.4f, Violet.Main, -18);
        d.Path(Violet.Light, "M12 5.6 L27 3 L27 4.4 L12 7Z").Rect(5, 23, 3, 2, Violet.Light).Rect(20, 19, 3, 2, Violet.Light)
            .Rect(12, 11, 1, 12, Violet.Dark).Rect(27, 8, 1, 11, Violet.Dark);
    }

    private static void PaintBell(Dots d)
    {
        // The lower oval comes before the body, which hides it down to y 26, so only its lower
        // part shows.
        d.Oval(16, 4.5f, 3, 3, Gold.Dark).Oval(16, 27, 4, 3.4f, Gold.Dark)
            .Path(Gold.Main, "M16 4 Q25 5 25 15 Q25 21 29 24 L29 26 L3 26 L3 24 Q7 21 7 15 Q7 5 16 4Z")
            .Path(Gold.Dark, "M20 5 Q25 7 25 15 Q25 21 29 24 L29 26 L21 26 Q23 15 20 5Z")
            .Path(Gold.Light, "M11 8 Q9 11 9.4 16 L11.6 16 Q11.6 11 13.6 7.4Z").Rect(5, 23, 18, 1, Gold.Light);
    }

    /// <summary>
    /// The sign s mirrors the zigzag: x runs 5, 3, 5 on the left and 27, 29, 27 on the right.
    /// </summary>
    private static void PaintVibratingPhone(Dots d)
    {
        // Zigzag lines on both sides of the phone show that it vibrates.
        foreach (var (x, s) in new[] { (3f, 1), (29f, -1) })
            d.Line(Gold.Main, 2, x + 2 * s, 9, x, 12.5f, x + 2 * s, 16, x, 19.5f, x + 2 * s, 23);
        // (16, 16) is the middle of the 14 × 24 body, so the phone tilts in place.
        d.PaintTurned(degrees: -8, x: 16, y: 16, o => o.Rect(9, 4, 14, 24, Teal.Dark).Rect(10, 5, 12, 22, Teal.Main).Rect(11, 8, 10, 14, Cream)
            .Rect(11, 8, 10, 2, White).Rect(14, 24, 4, 2, Teal.Light));
    }

    private static void PaintSpeechBubbles(Dots d)
    {
        // The green bubble must follow the blue one, because it covers that one's lower right
        // corner.
        d.Path(Blue.Main, "M3 6 Q3 3 6 3 L20 3 Q23 3 23 6 L23 14 Q23 17 20 17 L11 17 L6 22 L6 17 Q3 17 3 14Z")
            .Path(Blue.Light, "M6 5 L20 5 L20 6.4 L6 6.4Z").SetPixelsFromText(9, 7, "..a../.a.a./a...a/aaaaa/a...a/a...a", ('a', White))
            .Path(Green.Main, "M12 15 Q12 12 15 12 L27 12 Q30 12 30 15 L30 23 Q30 26 27 26 L27 31 L22 26 L15 26 Q12 26 12 23Z")
            .Rect(15, 13, 12, 1, Green.Light).SetPixelsFromText(17, 15, "..a...../aaaaa.a./...a..a./..a...aa/.a.a..a./a...a.a./......a.", ('a', White));
    }
}
