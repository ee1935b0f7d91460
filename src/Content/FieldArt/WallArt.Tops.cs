using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

// Top faces. Each is painted as a pattern that is six cells wide and repeats seamlessly.
public static partial class WallArt
{
    private static Dots CreatePlainTop(Look look) => new Dots(PatternSizePx, PatternSizePx).Rect(0, 0, PatternSizePx, PatternSizePx, look.Top);

    private static Dots PaintDirtTop(Look look) => CreatePlainTop(look)
        .PaintScattered(count: 64, seed: 3, (o, spot) =>
        {
            o.UnevenPatch(spot with { Y = spot.Y + 1 }, 5 + 4 * spot.Variation, look.Top.Darken(.08f));
            o.UnevenPatch(spot, 5 + 4 * spot.Variation, look.Top.Lighten(.08f));
        })
        .PaintScattered(count: 64, seed: 8, (o, spot) => PaintPebble(o, spot, look.Top, 1.6f + 1.6f * spot.Variation))
            .PaintScattered(count: 88, seed: 5, (o, spot) => o.Rect((int)spot.X, (int)spot.Y, 3, 1, look.Top.Darken(.2f))
                .Rect((int)spot.X + 2, (int)spot.Y + 1, 2, 1, look.Top.Darken(.2f)));

    private static Dots PaintStoneTop(Look look)
    {
        var stones = GetPavingStoneIndices(PatternSizePx, PatternSizePx, ScatterPoints(PatternSizePx, PatternSizePx, count: 136, seed: 4), jointWidth: 1.5f,
            verticalStretch: 1.2f);
        return CreatePlainTop(look).ColourPaving(stones, jointColour: look.Top.Darken(.3f),
            i => (i % 4) switch { 0 => Mix(look.Top, look.Rim, .3f), 1 => look.Top.Darken(.07f), _ => look.Top }, upperEdgeLight: .22f, lowerEdgeDark: .12f);
    }

    private static Dots PaintRockTop(Look look)
    {
        // Irregular paving stones, a third of which are a little lighter, with scratches
        var stones = GetPavingStoneIndices(PatternSizePx, PatternSizePx, ScatterPoints(PatternSizePx, PatternSizePx, count: 60, seed: 12), jointWidth: 2f,
            verticalStretch: 1.1f);
        var d = CreatePlainTop(look).ColourPaving(stones, jointColour: look.Top.Darken(.5f), i => i % 3 == 0 ? Mix(look.Top, look.Rim, .25f) : look.Top,
            upperEdgeLight: .18f, lowerEdgeDark: .25f);
        return d.PaintScattered(count: 64, seed: 6, (o, spot) => o
            .Line(look.Top.Darken(.28f), 1, spot.X, spot.Y, spot.X + 4, spot.Y + 3, spot.X + 5, spot.Y + 7));
    }

    private static Dots PaintMossTop(Look look)
    {
        var d = CreatePlainTop(look);
        // Round cushions of moss. The lower ones cover the upper ones, so paint from top to bottom.
        var spots = ScatterPoints(PatternSizePx, PatternSizePx, count: 480, seed: 9).OrderBy(spot => spot.Y).ToArray();
        d.PaintWrapped(o =>
        {
            foreach (var spot in spots)
            {
                var leaf = spot.Variation switch { < .3f => look.Top.Darken(.06f), < .75f => look.Top, _ => Mix(look.Top, Hex("#a9c47c"), .35f) };
                o.Oval(spot.X, spot.Y + 1.5f, 7, 5.2f, look.Top.Darken(.2f)).Oval(spot.X, spot.Y, 7, 5, leaf)
                    .Oval(spot.X - 1, spot.Y - 2.2f, 3.4f, 1.1f, leaf.Lighten(.16f));
            }
        });
        return d.PaintScattered(count: 28, seed: 2, (o, spot) => PaintFlower(o, spot.X, spot.Y, spot.Variation > .5f ? Hex("#fff4dc") : Hex("#ffd0dc")));
    }

    private static Dots PaintHoneyTop(Look look)
    {
        // The cells of a honeycomb are painted like regular paving stones.
        var comb = GetHoneycombCentres(PatternSizePx, columns: 14, rows: 16);
        var cells = GetPavingStoneIndices(PatternSizePx, PatternSizePx, comb, jointWidth: 2.6f);
        // A fifth of the cells are empty, and another fifth are paler than the rest.
        static bool IsEmpty(int cell) => cell * 7 % 5 == 0;
        static bool IsPale(int cell) => cell * 7 % 5 == 1;
        SKColor empty = Mix(look.Top, Hex("#c87a1e"), .42f), pale = Mix(look.Top, look.Rim, .35f);
        return CreatePlainTop(look).ColourPaving(cells, jointColour: look.Top.Lighten(.34f), i => IsEmpty(i) ? empty : IsPale(i) ? pale : look.Top,
            upperEdgeLight: 0, lowerEdgeDark: .14f)
            .PaintWrapped(o =>
            {
                // Reflections on the honey
                for (int i = 0; i < comb.Length; i++)
                    if (!IsEmpty(i))
                        o.Line(look.Top.Lighten(.5f), 1, comb[i].X - 4, comb[i].Y - 1, comb[i].X - 3, comb[i].Y - 3, comb[i].X - 1, comb[i].Y - 4);
            });
    }

    private static Dots PaintSandTop(Look look)
    {
        const float rippleCount = 20, rippleDistance = PatternSizePx / rippleCount;
        var d = CreatePlainTop(look).SetPixels((x, y) =>
        {
            // Each ripple has a light and a dark line. The waves fit a whole number of times into the pattern, so that it continues without a seam.
            float wave = 2.6f * MathF.Sin(x * MathF.Tau * 4 / PatternSizePx + y * MathF.Tau * 2 / PatternSizePx)
                + 1.6f * MathF.Sin(x * MathF.Tau * 9 / PatternSizePx);
            // PatternSizePx keeps the row positive. It changes nothing else, because the ripples repeat after it.
            float row = y + wave + PatternSizePx, ripple = MathF.Floor(row / rippleDistance), rowInRipple = row % rippleDistance;
            // Gaps interrupt each ripple, at other places than the next ripple. The plain sand shows in the gaps.
            bool isInGap = MathF.Sin(x * MathF.Tau * 5 / PatternSizePx + ripple % rippleCount * 2.4f) >= .35f;
            if (isInGap) return look.Top;
            return rowInRipple switch { < 1.2f => look.Top.Lighten(.3f), < 2.4f => look.Top.Darken(.13f), _ => look.Top };
        });
        return d.PaintScattered(count: 36, seed: 21, (o, spot) => PaintPebble(o, spot, Mix(look.Top, Hex("#c09a72"), .5f), 1.5f + spot.Variation));
    }

    private static Dots PaintIceTop(Look look)
    {
        // Sheets of ice with bright gaps between them, painted like large paving stones
        var sheets = GetPavingStoneIndices(PatternSizePx, PatternSizePx, ScatterPoints(PatternSizePx, PatternSizePx, count: 60, seed: 31), jointWidth: 1.1f);
        SKColor deep = Mix(look.Top, Hex("#86c3e2"), .35f), pale = Mix(look.Top, Hex("#d2f2fb"), .35f);
        var d = CreatePlainTop(look).ColourPaving(sheets, jointColour: look.Top.Lighten(.6f),
            i => (i % 3) switch { 0 => deep, 1 => pale, _ => look.Top }, upperEdgeLight: 0, lowerEdgeDark: .08f);
        // Reflections: two slanted lines each
        return d.PaintScattered(count: 56, seed: 14, (o, spot) =>
        {
            float length = 4 + 7 * spot.Variation;
            o.Line(Hex("#e6fbff"), 2, spot.X, spot.Y + length, spot.X + length, spot.Y)
                .Line(Hex("#e6fbff"), 1, spot.X + 5, spot.Y + length, spot.X + 2 + length, spot.Y + 3);
        });
    }

    private static Dots PaintLavaTop(Look look)
    {
        var stones = GetPavingStoneIndices(PatternSizePx, PatternSizePx, ScatterPoints(PatternSizePx, PatternSizePx, count: 104, seed: 17), jointWidth: 1.7f,
            verticalStretch: 1.15f);
        return CreatePlainTop(look).ColourPaving(stones, jointColour: Hex("#a03a34"),
            i => (i % 3) switch { 0 => Mix(look.Top, look.Rim, .15f), 1 => look.Top.Darken(.12f), _ => look.Top }, upperEdgeLight: .14f, lowerEdgeDark: .25f);
    }

    private static Dots PaintQuartzTop(Look look)
    {
        var spots = ScatterPoints(PatternSizePx, PatternSizePx, count: 120, seed: 23);
        var stones = GetPavingStoneIndices(PatternSizePx, PatternSizePx, spots, jointWidth: 1.1f);
        // Seen from above, each stone is a cut crystal. Its five facets meet in the middle, like the slices of a cake.
        const int facetCount = 5;
        return CreatePlainTop(look).SetPixels((x, y) =>
        {
            int stone = stones[x, y];
            if (stone < 0) return look.Top.Darken(.34f); // A joint between two stones
            // Each crystal is turned by a different angle.
            float dx = WrapDistance(x + .5f - spots[stone].X), dy = WrapDistance(y + .5f - spots[stone].Y), turn = spots[stone].Variation;
            var light = GetLight(GetFacetDirection(dx, dy, turn));
            return light switch { > .7f => Mix(look.Top, look.Rim, .42f), > -.3f => Mix(look.Top, look.Rim, .12f), _ => look.Top.Darken(.12f) };
        });

        // Returns the direction that the facet of a pixel faces. "dx" and "dy" lead from the middle of the crystal to the pixel.
        static float GetFacetDirection(float dx, float dy, float turn)
        {
            float facet = MathF.Floor(MathF.Atan2(dy, dx) / MathF.Tau * facetCount + turn);
            return (facet + .5f - turn) / facetCount * MathF.Tau;
        }

        // Returns how bright a facet is, from about -1.4 to 1.4. The light comes from the upper left. The angle is in radians clockwise from the right.
        static float GetLight(float angle) => -(MathF.Sin(angle) + MathF.Cos(angle));

        // The pattern repeats, so the nearest copy of a point may be beyond the edge.
        static float WrapDistance(float distance) =>
            distance switch { > PatternSizePx / 2f => distance - PatternSizePx, < -PatternSizePx / 2f => distance + PatternSizePx, _ => distance };
    }

    private static Dots PaintPlankTop(Look look)
    {
        const int Rows = 18;
        var d = CreatePlainTop(look);
        for (int row = 0; row < Rows; row++)
        {
            // A plank with a lit upper edge and a dark lower edge
            int y = row * PatternSizePx / Rows, h = (row + 1) * PatternSizePx / Rows - y;
            var c = (row % 3) switch { 0 => look.Top.Lighten(.07f), 1 => look.Top, _ => look.Top.Darken(.07f) };
            d.Rect(0, y, PatternSizePx, h, c).Rect(0, y, PatternSizePx, 1, c.Lighten(.25f)).Rect(0, y + h - 1, PatternSizePx, 1, c.Darken(.42f));
            // Each row has two joints at places that look irregular. Beside each joint are two nails, and to its right the grain of the wood.
            int firstJoint = (row * 53 + 20) % PatternSizePx;
            foreach (int joint in (int[])[firstJoint, firstJoint + 100 + row * 17 % 50])
                d.PaintWrapped(o => o.Rect(joint, y, 1, h, c.Darken(.42f)).Rect(joint - 4, y + 4, 2, 2, c.Darken(.4f))
                    .Rect(joint + 4, y + 4, 2, 2, c.Darken(.4f)).Rect(joint + 20, y + 5, 17, 1, c.Darken(.14f)).Rect(joint + 32, y + 9, 22, 1, c.Darken(.14f))
                    .Rect(joint + 70, y + 4, 26, 1, c.Darken(.14f)).Rect(joint + 84, y + 8, 14, 1, c.Darken(.14f)), repeatsVertically: false);
        }
        return d;
    }
}
