/*
 * Paints a horned stone totem and a staff marked with a question mark onto the Dots handed in.
 * Later shapes cover earlier ones, so the call order is the depth order; Stone is the totem's own
 * tone.
 */
using Lampwarren.Content.Painting;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of the screen that lists the bosses.
public static partial class UiIcons
{
    private static readonly Tone Stone = Tone.Of("#8d7ab2", "#bba9d8", "#5f5289");

    private static void PaintTotem(Dots d) => d.Polygon(Stone.Main, 5, 2, 7, 2, 12, 7, 21, 7, 26, 2, 28, 2, 27, 8, 27, 30, 6, 30, 6, 8).PaintOnPainted(m =>
    {
        m.Polygon(Stone.Light, 5, 2, 7, 3, 11, 8, 15, 8, 15, 9, 8, 9, 8, 26, 6, 26, 6, 8).Polygon(Stone.Dark, 28, 2, 26, 5, 22, 8, 22, 26, 28, 26);
        foreach (var x in (int[])[9, 18]) m.Rect(x, 12, 6, 6, Night).Rect(x + 1, 13, 4, 4, Hex("#ff8a34")).Rect(x + 2, 14, 1, 1, Gold.Light);
        m.Polygon(Night, 9, 20, 25, 20, 22, 25, 12, 25).Rect(11, 20, 2, 3, White).Rect(20, 20, 2, 3, White);
        m.Rect(6, 26, 22, 1, Ink).Rect(6, 27, 22, 4, Stone.Dark).Line(Red.Main, 1.4f, 6, 30, 9, 28, 11, 28, 14, 30, 16, 30, 19, 28, 21, 28, 24, 30, 28, 28);
    });

    /// <summary>
    /// The last call sets the question mark over the orb: five columns and eight rows from (19, 5),
    /// so x 19 to 23 and y 5 to 12. It must stay last, or the orb would cover it.
    /// </summary>
    private static void PaintRandomMagicStaff(Dots d) => d.Line(Wood.Dark, 5, 4, 29, 14, 18).Line(Wood.Main, 3, 3, 28, 13, 17)
        .Line(Gold.Main, 5, 9, 23, 13, 19).Oval(21, 11, 9.5f, 9.5f, Violet.Dark).Oval(20.5f, 10.5f, 8, 8, Violet.Main)
        .Line(Violet.Light, 1.6f, 14, 11, 15, 7, 18, 4).Line(Gold.Main, 2, 11, 13, 14, 18, 20, 21)
        .SetPixelsFromText(19, 5, ".aaa./aa.aa/...aa/..aa./..aa./...../..aa./..aa.", ('a', Gold.Light));
}
