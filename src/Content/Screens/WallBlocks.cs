/*
 * Produces two sketches for each wall material, a large one for the bag and one at half scale for
 * the field. Both come from the same painter, so a change to the art affects both sizes. Most
 * materials share the lump drawn by Block and differ in their row of Blocks, which gives the tone
 * and the details on top. Quartz has a painter of its own, because it is a group of crystals and
 * not a lump. All combines the two sizes, and Small does the scaling.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>What walls are made of, as blocks for the bag ("-ui") and as small ones that fly through the field ("-g").</summary>
public static class WallBlocks
{
    /// <summary>
    /// A new row yields both sizes without further code. Trim draws in the coordinates of the large
    /// block and is cut off at the lump's edge, so it may reach past it: the moss starts at x 3,
    /// where the lump's corner is at 5.
    /// </summary>
    private static readonly (string Key, Tone Tone, Action<Dots> Trim)[] Blocks =
    [
        ("dirt", Tone.Of("#b07f52", "#cda070", "#85583c"), static d => d
            .Path(Hex("#f08aa0"), "M10 3 L19 3 L19 7 L15 7 L15 11 L11 11 Z").Rect(12, 4, 5, 1, Hex("#ffc0cc"))
            .Rect(8, 17, 3, 2, Hex("#85583c")).Rect(19, 20, 3, 2, Hex("#85583c")).Rect(14, 24, 2, 2, Hex("#c9d3e0"))),
        ("stone", Tone.Of("#9a98aa", "#c0bfcd", "#6d6b80"), static d => d
            .Line(Hex("#6d6b80"), 1, 5, 14, 12, 17, 10, 22, 14, 27).Line(Hex("#6d6b80"), 1, 27, 12, 20, 15, 22, 20).Rect(8, 9, 5, 1, Hex("#d6d5e0"))),
        ("moss", Tone.Of("#7f8a7c", "#a2ad9c", "#586656"), static d => d
            .Path(Hex("#6fae3e"), "M3 5 L28 5 L29 14 L25 13 L23 18 L19 14 L15 16 L12 13 L8 18 L3 13 Z").Path(Hex("#a6dc62"), "M4 5 L27 5 L27 8 L4 9 Z")
            .Rect(9, 7, 2, 1, White).Rect(20, 7, 2, 1, White)),
        ("honey", Tone.Of("#f2a92e", "#ffd766", "#c27a18"), static d =>
        {
            // The rows are 6 apart and shifted by half of the 11 pixels between cells, as in a
            // honeycomb.
            foreach (var (x, y) in new[] { (10f, 14f), (21f, 14f), (15.5f, 20f), (26f, 20f), (5.5f, 20f), (10f, 26f), (21f, 26f) })
                d.Oval(x, y, 3.4f, 3.2f, Hex("#ffc94a")).Oval(x, y, 2, 1.8f, Hex("#b86a14"));
            // Comes after the cells so that it flows over their upper edges: at x 23 it reaches y
            // 12, while the cell at (21, 14) begins at about 11.4 there.
            d.Path(Hex("#ffe28a"), "M3 6 L28 6 L28 9 L24 13 L20 9 L14 12 L9 9 L3 11 Z");
        }),
        ("sand", Tone.Of("#e0bd82", "#f6dfae", "#b38c56"), static d => d
            .Line(Hex("#c79f66"), 1, 4, 13, 12, 12, 20, 14, 28, 12).Line(Hex("#c79f66"), 1, 4, 19, 14, 20, 28, 18).Line(Hex("#c79f66"), 1, 5, 25, 15, 24, 27, 26)
            .Path(Hex("#f49a78"), "M12 3 L20 3 L21 8 L16 11 L11 8 Z").Line(White, 1, 14, 4, 15, 9).Line(White, 1, 18, 4, 17, 9)),
        ("ice", Tone.Of("#a6def6", "#e6faff", "#68aed4"), static d => d
            .Poly(White, 6, 24, 11, 9, 14, 9, 9, 24).Poly(Hex("#d0f2ff"), 16, 24, 20, 10, 22, 10, 18, 24).Line(Hex("#68aed4"), 1, 23, 16, 27, 21)),
        ("lava", Tone.Of("#5c4452", "#80626e", "#3a2834"), static d => d
            .Line(Hex("#ff7a2a"), 2.4f, 5, 11, 11, 14, 12, 20, 8, 26).Line(Hex("#ff7a2a"), 2.4f, 26, 9, 20, 14, 21, 21, 26, 25).Line(Hex("#ffd04a"), 1, 11, 14, 12, 20)
            .Line(Hex("#ffd04a"), 1, 20, 14, 21, 21)),
    ];

    /// <summary>
    /// The key is placed between a fixed prefix and the ending for the size, so "dirt" gives
    /// "mat-sq-dirt-ui" and "mat-sq-dirt-g". Quartz is added by hand in both sizes, since it has no
    /// row in Blocks.
    /// </summary>
    public static IEnumerable<Sketch> All() =>
    [
        .. Blocks.Select(static b => UiIcons.Icon($"mat-sq-{b.Key}-ui", d => Block(d, b.Tone, b.Trim))),
        UiIcons.Icon("mat-sq-quartz-ui", Quartz),
        .. Blocks.Select(static b => Small(b.Key, d => Block(d, b.Tone, b.Trim))),
        Small("quartz", Quartz),
    ];

    private static Sketch Small(string key, Action<Dots> paint)
    {
        // Halved, the lump ends at 29 / 2 = 14.5, which leaves free pixels at the right and bottom
        // edges.
        var d = new Dots(17, 17);
        d.C.Save();
        // Lets the painter keep its large coordinates: the lump's corner at (28, 26) lands at (14,
        // 13).
        d.C.Scale(0.5f);
        paint(d);
        // Ends the scaling before Outline is called, so that only the painter's art is halved.
        d.C.Restore();
        return new Sketch($"mat-sq-{key}-g", Picture.Middle(d.Outline()));
    }

    /// <summary>A lump seen a little from above.</summary>
    private static void Block(Dots d, Tone t, Action<Dots> trim) => d
        .Path(t.Main, "M5 5 L12 3 L22 4 L28 6 L29 15 L28 26 L24 29 L10 29 L4 27 L2 17 Z")
        .Inside(o =>
        {
            // Light and shade extend past the lump, to x 30 for example, and Inside trims them to
            // its shape. The details follow so that the shading does not cover them.
            o.Path(t.Light, "M4 4 L12 2 L28 5 L28 10 L16 12 L3 11 Z").Path(t.Dark, "M24 10 L30 8 L30 30 L6 30 L5 27 L22 26 Z");
            trim(o);
        });

    private static void Quartz(Dots d)
    {
        // The tone is kept here because quartz does not go through Blocks. The spires with their
        // foot at y 30 are painted last and so stand in front of those at 29.
        var t = Tone.Of("#a98cf0", "#ddd0ff", "#6c4ec0");
        d.Spire(8, 29, 4, 11, 7, t).Spire(24, 29, 28, 10, 7, t).Spire(20, 30, 21, 5, 8, t).Spire(13, 30, 12, 2, 9, t);
    }
}
