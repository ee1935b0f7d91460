/*
 * Draws the comics' scenery in code and returns each picture as a Dots image or paints it into
 * one. PaintFloor lays the ground and then calls the Paint delegate of the given Lair, so one row
 * in Lairs decides both colours and pattern. The patterns either scatter small shapes or divide
 * the area into paving cells, and PaintRoof uses paving too. StoryAlbum turns the results into
 * sprites and builds their names from those in All and Lairs.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.Places;

/// <summary>Paints floors, roofs and other scenery for the comics.</summary>
public static class StoryArt
{
    public static readonly Piece[] All =
    [
        new("big-campfire", 128, 71, PaintBigCampfire),
    ];

    /// <summary>The floor of one lair: the colours of its ground, of the things on it and of the small marks between them.</summary>
    public sealed record Lair(string Name, SKColor GroundColour, SKColor PropColour, SKColor MarkColour, Action<Dots, Lair> Paint);

    /// <summary>
    /// Converts the colour strings once, so that the table below can stay plain text and the
    /// painters receive ready colours.
    /// </summary>
    private static Lair CreateLair(string name, string groundColour, string propColour, string markColour, Action<Dots, Lair> paint) =>
        new(name, Hex(groundColour), Hex(propColour), Hex(markColour), paint);

    /// <summary>
    /// The name ends up in the sprite name, so "slime" becomes "story-floor-slime". Several lairs
    /// share a painter and differ only in colour.
    /// </summary>
    public static readonly Lair[] Lairs =
    [
        CreateLair("slime", "#56705f", "#74b898", "#a8ecc8", PaintPuddles),
        CreateLair("mine", "#77635a", "#9a8878", "#5f4e4c", PaintPebbles),
        CreateLair("moss", "#5a6b4a", "#7d9a56", "#c8d890", PaintGrass),
        CreateLair("queen", "#b98440", "#cf9a4c", "#e8ba68", PaintHoneycomb),
        CreateLair("crystal", "#c09456", "#d8b070", "#a87a44", PaintPebbles),
        CreateLair("penguin", "#8fb4d0", "#b4d6ea", "#e8f8ff", PaintPuddles),
        CreateLair("sanctuary", "#5d5288", "#a58ad8", "#d8c0ff", PaintShards),
        CreateLair("twins", "#56404a", "#76565e", "#ff8a34", PaintSlabs),
        CreateLair("camp", "#84685a", "#a08c80", "#6e8a4c", PaintPebbles),
    ];

    /// <summary>Paints a floor of 70 × 71 pixels that repeats seamlessly. Its contrast is low, so that figures stand out.</summary>
    public static Dots PaintFloor(Lair lair)
    {
        var d = new Dots(70, 71).Rect(0, 0, 70, 71, lair.GroundColour);
        // The test is strict: a Variation of .5 gives a patch of size 9 in the darker colour.
        d.PaintScattered(count: 4, seed: 11, (o, s) => o.UnevenPatch(s, 7 + 4 * s.Variation,
            s.Variation > .5f ? lair.GroundColour.Lighten(.06f) : lair.GroundColour.Darken(.07f)));
        // The pattern comes last because it must lie on top of the ground and its patches.
        lair.Paint(d, lair);
        return d;
    }

    private static void PaintPuddles(Dots d, Lair lair) => d.PaintScattered(count: 4, seed: 5, (o, s) =>
    {
        // The dark patch has the same size but lies one pixel lower, so it shows only as a rim
        // below the puddle.
        o.UnevenPatch(s with { Y = s.Y + 1 }, 4 + 3 * s.Variation, lair.GroundColour.Darken(.14f))
            .UnevenPatch(s, 4 + 3 * s.Variation, Mix(lair.GroundColour, lair.PropColour, .6f)).Rect((int)s.X - 4, (int)s.Y - 1, 4, 1, lair.MarkColour);
    });

    private static void PaintPebbles(Dots d, Lair lair) => d.PaintScattered(count: 5, seed: 7, (o, s) =>
    {
        // A Variation of .5 gives r = 2.8, and the pebble's vertical radius is then 1.96, which
        // makes it look flat.
        var r = 1.8f + 2 * s.Variation;
        // The shadow is painted first, slightly larger and shifted to the lower right, so the
        // pebble leaves its edge visible.
        o.Oval(s.X + 1, s.Y + 1.2f, r + .6f, r * .7f + .5f, lair.GroundColour.Darken(.26f)).Oval(s.X, s.Y, r, r * .7f, lair.PropColour)
            .Rect((int)(s.X - r * .5f), (int)(s.Y - r * .5f), 2, 1, lair.PropColour.Lighten(.35f));
    }).PaintScattered(count: 7, seed: 9, (o, s) => o.Rect((int)s.X, (int)s.Y, 3, 1, lair.MarkColour).Rect((int)s.X + 2, (int)s.Y + 1, 2, 1, lair.MarkColour));

    private static void PaintGrass(Dots d, Lair lair) => d.PaintScattered(count: 9, seed: 13, (o, s) =>
    {
        int x = (int)s.X, y = (int)s.Y;
        // The four blades differ in height but all end in row y, directly above the shadow in row
        // y + 1.
        o.Rect(x - 2, y + 1, 7, 1, lair.GroundColour.Darken(.2f)).Rect(x, y - 4, 1, 5, lair.PropColour).Rect(x - 2, y - 2, 1, 3, lair.PropColour)
            .Rect(x + 2, y - 3, 1, 4, lair.PropColour.Lighten(.15f)).Rect(x + 4, y - 1, 1, 2, lair.PropColour);
        // The mark fills rows y - 4 and y - 3, so it sits on the tip of the left blade, which
        // starts at y - 2.
        if (s.Variation > .7f) o.Rect(x - 2, y - 4, 2, 2, lair.MarkColour);
    });

    private static void PaintHoneycomb(Dots d, Lair lair)
    {
        var cells = GetPavingStoneIndices(d.Width, d.Height, Surface.GetHoneycombCentres(d.Width, columns: 3, rows: 4, height: d.Height), jointWidth: 2);
        // The remainder spreads the darker cells without a visible row: of the indices 0 to 11 it
        // picks 0, 3, 7 and 10.
        d.ColourPaving(cells, jointColour: lair.MarkColour.Darken(.12f), i => i * 5 % 7 < 2 ? lair.GroundColour.Darken(.1f) : lair.GroundColour,
            upperEdgeLight: .06f, lowerEdgeDark: .12f);
    }

    private static void PaintShards(Dots d, Lair lair) => d
        .PaintScattered(count: 5, seed: 17, (o, s) => o.Line(lair.GroundColour.Darken(.22f), 1, s.X, s.Y, s.X + 5, s.Y + 2, s.X + 7, s.Y + 6 * s.Variation))
        .PaintScattered(count: 5, seed: 19, (o, s) =>
        {
            float h = 4 + 5 * s.Variation;
            // The order matters: the last path covers the right half of the triangle before it,
            // which leaves a bright left face and a darker right one.
            o.Path(lair.GroundColour.Darken(.26f), $"M{s.X - 3} {s.Y + 1} h8 l-2 1.4 h-5 Z")
                .Path(lair.MarkColour, $"M{s.X - 3} {s.Y + 1} L{s.X} {s.Y - h} L{s.X + 3} {s.Y + 1} Z")
                .Path(lair.PropColour, $"M{s.X} {s.Y + 1} L{s.X} {s.Y - h} L{s.X + 3} {s.Y + 1} Z");
        });

    private static void PaintSlabs(Dots d, Lair lair)
    {
        var slabs = GetPavingStoneIndices(d.Width, d.Height, ScatterPoints(d.Width, d.Height, count: 7, seed: 23), jointWidth: 1.8f);
        // Indices 0, 3 and 6 get the darker slab colour. The marks follow the paving, which would
        // otherwise cover them.
        d.ColourPaving(slabs, jointColour: lair.GroundColour, i => i % 3 == 0 ? lair.PropColour.Darken(.1f) : lair.PropColour,
            upperEdgeLight: .14f, lowerEdgeDark: .16f)
            .PaintScattered(count: 3, seed: 29, (o, s) => o.Rect((int)s.X, (int)s.Y, 4, 1, Mix(lair.PropColour, lair.MarkColour, .6f)));
    }

    /// <summary>Paints the rocky ceiling of a cave, 116 × 116 pixels. The image repeats seamlessly.</summary>
    public static Dots PaintRoof()
    {
        var rock = Hex("#5a4450");
        var d = new Dots(116, 116);
        return d.ColourPaving(GetPavingStoneIndices(d.Width, d.Height, ScatterPoints(d.Width, d.Height, count: 18, seed: 31), jointWidth: 2.4f),
            jointColour: rock.Darken(.45f), i => i % 4 == 0 ? rock.Darken(.1f) : rock, upperEdgeLight: .2f, lowerEdgeDark: .2f);
    }

    /// <summary>Paints a piece of the roof's front edge, 58 × 44 pixels.</summary>
    public static Dots PaintRoofFront(int variant)
    {
        var rock = Hex("#4a3644");
        // Rock with five spikes that hang down. The remainder (%) makes their lengths look random.
        var d = new Dots(58, 44).Rect(0, 0, 58, 22, rock);
        // Spikes start at row 14, inside the rock that reaches down to row 21, so no gap opens.
        // For variant 0 the tips are at 30, 37, 31, 38 and 32; the remainder keeps them at 42 or
        // less, within the height of 44.
        for (int i = 0; i < 5; i++)
            d.Path(i % 2 == 0 ? rock : rock.Darken(.15f), $"M{i * 12 - 3} 14 L{i * 12 + 12} 14 L{i * 12 + 4 + variant} {30 + (i * 7 + variant * 5) % 13} Z");
        // The light top strip is added after the shading, so that it keeps its even colour.
        return d.Shade(width: 2, light: .12f, dark: .2f).Rect(0, 0, 58, 2, rock.Lighten(.2f));
    }

    /// <summary>Paints the hot crack in a piece of the roof's front edge. The comic draws it on top of that piece.</summary>
    public static Dots PaintRoofCrack(int variant)
    {
        // The size must match PaintRoofFront: StoryAlbum gives both images a pivot at the top, and
        // the crack then falls on the solid rock above the spikes.
        var d = new Dots(58, 44);
        SKColor lavaGlow = Hex("#ff8a5a");
        // StoryAlbum passes 0 to 2; any number other than 0 and 1 gets the last shape.
        return variant switch
        {
            0 => d.Line(lavaGlow, 1.6f, 4, 6, 14, 12, 20, 8, 30, 16),
            1 => d.Line(lavaGlow, 1.6f, 20, 4, 26, 14, 40, 12, 46, 20),
            _ => d.Line(lavaGlow, 1.6f, 10, 14, 24, 8, 34, 14, 50, 6),
        };
    }

    private static void PaintBigCampfire(Dots d)
    {
        // The scale must be set before painting, as it enlarges only what is drawn afterwards. The
        // 128 × 71 pixels then hold about 46 × 25 units of the small campfire.
        d.Canvas.Scale(2.75f);
        // The base goes first so that the front covers it. First throws if CampArt has no piece of
        // that name, so a renamed piece must be changed here too.
        foreach (var name in (string[])["campfire-base", "campfire-front"]) CampArt.All.First(p => p.Name == name).Paint(d);
    }
}
