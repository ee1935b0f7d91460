using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

// Front faces.
public static partial class WallArt
{
    /// <summary>Paints the uneven edge of the top face, which hangs over the front face. It has a light rim above and a shadow below.</summary>
    private static void PaintTopFaceOverhang(Dots d, Look look, int variant, int minDepth, int maxDepth, int waves)
    {
        for (int x = 0; x < d.Width; x++)
        {
            // "nearMiddle" is 0 at both sides and 1 in the middle. All variants are equally deep at their sides, so that they fit together.
            float angle = x * MathF.PI / (d.Width - 1), nearMiddle = MathF.Sin(angle);
            // Two waves of different length make the edge irregular.
            float wave = (.65f * MathF.Sin(angle * waves + variant) + .5f * MathF.Sin(angle * waves * 1.7f + variant * 2.4f)) * nearMiddle;
            // Near the sides, the depth goes back to minDepth.
            int depth = (int)MathF.Round(minDepth + (maxDepth - minDepth) * (.5f + .5f * wave) * MathF.Min(1, nearMiddle * 3));
            d.Rect(x, 0, 1, depth, look.Top).Rect(x, 0, 1, 2, look.Rim).Rect(x, depth, 1, 2, look.Face.Darken(.3f));
        }
    }

    private static void PaintDirtFront(Dots d, Look look, int variant)
    {
        // Pebbles with their shadows
        foreach (var spot in ScatterPoints(CellSizePx - 12, 16, count: 4 + variant % 2, seed: 40 + variant))
        {
            float r = 2.4f + 2.4f * spot.Variation;
            var c = spot.Variation > .5f ? Hex("#97745c") : Hex("#8d8088");
            d.Oval(spot.X + 6.5f, spot.Y + 11.5f, r + .6f, r * .8f + .4f, look.Face.Darken(.3f))
                .Oval(spot.X + 6, spot.Y + 11, r, r * .8f, c)
                .Oval(spot.X + 5.3f, spot.Y + 10.2f, r * .5f, r * .3f, c.Lighten(.25f));
        }
        // Thin cracks
        foreach (var spot in ScatterPoints(CellSizePx - 8, 18, count: 6, seed: 60 + variant))
            d.Rect((int)spot.X + 2, (int)spot.Y + 9, 4, 1, look.Face.Darken(.2f));
        PaintTopFaceOverhang(d, look, variant, minDepth: 3, maxDepth: 7, waves: 5);
    }

    private static void PaintStoneFront(Dots d, Look look, int variant)
    {
        PaintBlocks(d, look, variant, rowHeights: [9, 9, 11], jointDarkness: .3f);
        PaintTopFaceOverhang(d, look, variant, minDepth: 2, maxDepth: 4, waves: 3);
    }

    private static void PaintRockFront(Dots d, Look look, int variant)
    {
        PaintBlocks(d, look, variant + 5, rowHeights: [14, 16], jointDarkness: .45f);
        PaintTopFaceOverhang(d, look, variant, minDepth: 2, maxDepth: 4, waves: 2);
    }

    /// <summary>Paints rows of uneven blocks. There is no joint at the left and right edge, so that all variants fit together.</summary>
    private static void PaintBlocks(Dots d, Look look, int variant, int[] rowHeights, float jointDarkness)
    {
        int y = 3;
        for (int row = 0; row < rowHeights.Length; row++)
        {
            // The joints are at different positions in each row and variant. The remainders of the divisions look random.
            int height = rowHeights[row], firstJoint = 9 + (variant * 5 + row * 11) % 9, secondJoint = firstJoint + 11 + (variant * 3 + row * 7) % 7;
            // The first and the last joint are outside of the picture, because the outer blocks continue on the neighbouring walls.
            int[] joints = [-6, firstJoint, secondJoint, CellSizePx + 6];
            for (int i = 0; i < 3; i++)
            {
                // Only the block in the middle has a different colour, so that all variants fit together at their sides.
                var colour = look.Face;
                if (i == 1) colour = (variant + row) % 2 == 0 ? Mix(look.Face, look.Top, .3f) : look.Face.Darken(.08f);
                int x = joints[i], width = joints[i + 1] - x;
                var joint = look.Face.Darken(jointDarkness);
                // Joint, block, its lit upper edge and its dark lower edge
                d.Rect(x, y, width, height, joint).Rect(x, y, width - 1, height - 1, colour)
                    .Rect(x + 1, y, width - 3, 1, Mix(colour, look.Rim, .22f))
                    .Rect(x, y + height - 2, width - 1, 1, colour.Darken(.12f));
                // Two corners are worn off.
                d.Rect(x, y, 1, 1, joint).Rect(x + width - 2, y + height - 2, 1, 1, joint);
            }
            y += height;
        }
    }

    private static void PaintMossFront(Dots d, Look look, int variant)
    {
        PaintBlocks(d, look, variant + 2, rowHeights: [13, 17], jointDarkness: .3f);
        var leaf = Mix(look.Top, Hex("#86a85a"), .3f);
        // Cushions of moss
        foreach (var spot in ScatterPoints(CellSizePx - 10, 12, count: 3, seed: 80 + variant))
            d.Oval(spot.X + 5, spot.Y + 15, 3 + 2 * spot.Variation, 2, leaf.Darken(.2f))
                .Oval(spot.X + 4.5f, spot.Y + 14.4f, 2.4f + 2 * spot.Variation, 1.4f, leaf);
        PaintTopFaceOverhang(d, look, variant, minDepth: 4, maxDepth: 9, waves: 7);
    }

    private static void PaintHoneyFront(Dots d, Look look, int variant)
    {
        // The cells of a honeycomb are painted like regular paving stones. They begin six pixels below the upper edge, and a third of them are darker.
        var comb = GetHoneycombCentres(CellSizePx, columns: 3, rows: 2, height: 26);
        for (int i = 0; i < comb.Length; i++) comb[i] = comb[i] with { Y = comb[i].Y + 6 };
        var cells = GetPavingStoneIndices(CellSizePx, FrontHeightPx, comb, jointWidth: 2.4f, verticalStretch: 1, repeatsVertically: false);
        d.ColourPaving(cells, jointColour: Mix(look.Face, look.Top, .5f), i => (i + variant) % 3 == 0 ? look.Face.Darken(.3f) : look.Face,
            upperEdgeLight: 0, lowerEdgeDark: .12f);
        PaintTopFaceOverhang(d, look, variant, minDepth: 4, maxDepth: 10, waves: 5);
        // Reflections on the honey that runs down from the top
        d.Rect(8 + variant * 4, 4, 5, 1, look.Rim.Lighten(.6f)).Rect(26 - variant * 2, 3, 3, 1, look.Rim.Lighten(.6f));
    }

    private static void PaintSandFront(Dots d, Look look, int variant)
    {
        // Four wavy layers of sand, with a dark line below each
        for (int i = 0; i < 4; i++)
            for (int x = 0; x < CellSizePx; x++)
            {
                // The second sine is 0 at both sides of the wall. So the layers are level there and fit to those of the next wall.
                float wave = MathF.Sin(x * MathF.Tau / CellSizePx * (1 + (i + variant) % 2)) * MathF.Sin(x * MathF.PI / (CellSizePx - 1));
                int y = 9 + i * 6 + (int)MathF.Round(1.3f * wave);
                d.Rect(x, y, 1, 3, i % 2 == 0 ? look.Face.Lighten(.13f) : look.Face.Darken(.07f)).Rect(x, y + 3, 1, 1, look.Face.Darken(.17f));
            }
        // Small shell
        if (variant == 1)
            d.Oval(29, 20, 4, 3, look.Face.Darken(.3f)).Oval(28.5f, 19.5f, 3.4f, 2.5f, Hex("#f0dfc0"))
                .Rect(27, 18, 1, 3, Hex("#c9a878")).Rect(29, 18, 1, 3, Hex("#c9a878"));
        PaintTopFaceOverhang(d, look, variant, minDepth: 2, maxDepth: 5, waves: 3);
    }

    private static void PaintIceFront(Dots d, Look look, int variant)
    {
        // Light and dark reflections. The variant moves them and the cracks, so that neighbouring walls differ.
        d.Path(look.Face.Lighten(.16f), $"M{5 + variant * 3} 33 L{14 + variant * 3} 4 L{21 + variant * 3} 4 L{12 + variant * 3} 33 Z")
            .Path(look.Face.Darken(.08f), $"M{26 + variant} 33 L{33 - variant} 4 L{38 - variant} 4 L{35 + variant} 33 Z");
        // Cracks
        d.Line(look.Face.Lighten(.5f), 1, 10 + variant * 5, 14, 14 + variant * 5, 20, 12 + variant * 5, 26)
            .Line(look.Face.Lighten(.5f), 1, 14 + variant * 5, 20, 19 + variant * 5, 22);
        // Icicles under the upper edge
        for (int i = 0; i < 6; i++)
        {
            int x = 2 + i * 7 + (i * variant) % 2, l = 6 + (i * 5 + variant * 3) % 9;
            d.Path(look.Face.Darken(.2f), $"M{x - 1} 2 L{x + 6} 2 L{x + 3} {l + 3} Z")
                .Path(Mix(look.Top, look.Rim, .4f), $"M{x - 1} 2 L{x + 5} 2 L{x + 2} {l} Z");
        }
        d.Rect(0, 0, CellSizePx, 3, look.Top).Rect(0, 0, CellSizePx, 2, look.Rim);
    }

    private static void PaintLavaFront(Dots d, Look look, int variant)
    {
        PaintBlocks(d, look, variant + 1, rowHeights: [13, 17], jointDarkness: .5f);
        foreach (var crack in GetLavaCrackPolylines(variant)) d.Line(Hex("#6e262c"), 2, crack);
        PaintTopFaceOverhang(d, look, variant, minDepth: 2, maxDepth: 5, waves: 3);
    }

    /// <summary>Paints the glowing cracks of lava rock in white, so that the game can tint them and make them pulse.</summary>
    public static Dots PaintLavaGlow(int variant)
    {
        var d = new Dots(CellSizePx, FrontHeightPx);
        foreach (var crack in GetLavaCrackPolylines(variant)) d.Line(White.WithAlpha(110), 4, crack);
        foreach (var crack in GetLavaCrackPolylines(variant)) d.Line(White, 1.6f, crack);
        return d;
    }

    private static float[][] GetLavaCrackPolylines(int variant) => variant switch
    {
        0 => [[8, 10, 13, 16, 11, 22, 16, 28], [13, 16, 20, 18], [30, 12, 34, 19, 31, 25]],
        1 => [[22, 9, 19, 15, 25, 20, 22, 28], [25, 20, 33, 22, 36, 18], [6, 18, 10, 24]],
        _ => [[6, 13, 13, 14, 17, 20, 26, 20, 30, 26], [26, 20, 31, 13, 36, 14]],
    };

    private static void PaintQuartzFront(Dots d, Look look, int variant)
    {
        // Five crystal columns of different heights. The left half of each is lit.
        for (int i = 0; i < 5; i++)
        {
            int x = i * 9 - 1, top = 6 + (i * 7 + variant * 5) % 11, w = 9;
            var c = i % 2 == 0 ? look.Face.Lighten(.08f) : look.Face;
            d.Path(look.Face.Darken(.3f), $"M{x} 33 V{top + 4} L{x + w / 2f} {top - 1} L{x + w} {top + 4} V33 Z");
            d.Path(Mix(c, look.Rim, .3f), $"M{x + 1} 33 V{top + 4} L{x + w / 2f} {top} V33 Z").Path(c, $"M{x + w / 2f} 33 V{top} L{x + w - 1} {top + 4} V33 Z");
            d.Line(Mix(c, look.Rim, .75f), 1, x + 2, top + 6, x + 2, top + 11);
        }
        PaintTopFaceOverhang(d, look, variant, minDepth: 2, maxDepth: 4, waves: 3);
    }

    private static void PaintPlankFront(Dots d, Look look, int variant)
    {
        // Planks, each with two lines of grain at varying heights
        for (int i = 0; i < 4; i++)
        {
            int x = i * CellSizePx / 4, w = (i + 1) * CellSizePx / 4 - x;
            var c = ((i + variant) % 3) switch { 0 => look.Face.Lighten(.1f), 1 => look.Face, _ => look.Face.Darken(.1f) };
            d.Rect(x, 0, w, FrontHeightPx, c).Rect(x, 0, 1, FrontHeightPx, c.Lighten(.14f)).Rect(x + w - 1, 0, 1, FrontHeightPx, c.Darken(.4f));
            d.Rect(x + 3, 11 + (i * 5 + variant * 3) % 7, 1, 8, c.Darken(.18f)).Rect(x + 6, 16 + (i * 3 + variant) % 5, 1, 9, c.Darken(.18f));
        }
        // Knot in the wood
        if (variant == 1) d.Oval(15.5f, 19, 2.4f, 3, look.Face.Darken(.35f)).Oval(15.5f, 19, 1.2f, 1.6f, look.Face.Darken(.1f));
        // Beam with nails
        d.Rect(0, 0, CellSizePx, 7, look.Top).Rect(0, 0, CellSizePx, 2, look.Rim).Rect(0, 6, CellSizePx, 1, look.Top.Darken(.3f)).Rect(0, 7,
            CellSizePx, 2, look.Face.Darken(.4f));
        for (int i = 0; i < 4; i++) d.Rect(4 + i * 11, 3, 2, 2, look.Top.Darken(.45f));
    }
}
