using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

/// <summary>
/// Paints the grounds of the regions and the pools in them. They are six cells wide and repeat seamlessly. Their contrast is low, so that figures stand out.
/// </summary>
public static partial class FloorArt
{
    private const int CellSizePx = WallArt.CellSizePx, PatternSizePx = WallArt.PatternSizePx;

    /// <summary>The ground of one region: its main colour and its painter.</summary>
    public sealed record Ground(string Name, SKColor Base, Action<Dots, SKColor> Paint);

    public static readonly Ground[] RegionGrounds =
    [
        new("camp", Hex("#84685a"), PaintEarthGround),
        new("moss", Hex("#5f5d4e"), PaintForestGround),
        new("hive", Hex("#8c6444"), PaintWaxGround),
        new("desert", Hex("#997557"), PaintDunesGround),
        new("ice", Hex("#7593b0"), PaintSnowGround),
        new("crystal", Hex("#544f80"), PaintShardsGround),
        new("hell", Hex("#6e5157"), PaintAshGround),
    ];

    public static Dots PaintRegionGround(Ground ground)
    {
        var d = new Dots(PatternSizePx, PatternSizePx).Rect(0, 0, PatternSizePx, PatternSizePx, ground.Base);
        d.PaintScattered(count: 30, seed: 51, (o, spot) => o.UnevenPatch(spot, 8 + 6 * spot.Variation,
            spot.Variation > .5f ? ground.Base.Lighten(.035f) : ground.Base.Darken(.05f)));
        ground.Paint(d, ground.Base);
        return d;
    }

    private static void PaintEarthGround(Dots d, SKColor colour)
    {
        d.PaintScattered(count: 64, seed: 7, (o, spot) => PaintDash(o, spot, colour.Darken(.12f)));
        d.PaintScattered(count: 22, seed: 17, (o, spot) => PaintStone(o, spot, colour, Hex("#a08c80")));
    }

    private static void PaintForestGround(Dots d, SKColor colour)
    {
        d.PaintScattered(count: 54, seed: 27, (o, spot) => PaintGrass(o, spot, Mix(colour, Hex("#93a860"), .42f), colour.Darken(.16f)));
        d.PaintScattered(count: 16, seed: 37, (o, spot) => PaintStone(o, spot, colour, Hex("#8d9288")));
    }

    private static void PaintWaxGround(Dots d, SKColor colour)
    {
        var cells = GetPavingStoneIndices(PatternSizePx, PatternSizePx, GetHoneycombCentres(PatternSizePx, columns: 10, rows: 12), jointWidth: 1.7f);
        d.SetPixels((x, y) =>
        {
            int cell = cells[x, y];
            var isJoint = cell < 0;
            // A few cells of the honeycomb are darker. The calculation spreads them, so that they look random. Null leaves the pixel as it is.
            if (!isJoint) return cell * 7 % 19 < 2 ? colour.Darken(.08f) : null;
            // Joints are light, with a dark lower edge.
            return cells[x, (y + 1) % PatternSizePx] < 0 ? colour.Lighten(.1f) : colour.Darken(.08f);
        });
    }

    private static void PaintDunesGround(Dots d, SKColor colour)
    {
        // Ripples in the sand
        d.PaintScattered(count: 56, seed: 47, (o, spot) =>
        {
            float l = 7 + 6 * spot.Variation;
            o.Line(colour.Lighten(.16f), 1, spot.X - l, spot.Y + 1, spot.X - l / 2, spot.Y, spot.X + l / 2, spot.Y, spot.X + l, spot.Y + 1);
            o.Line(colour.Darken(.07f), 1, spot.X - l + 2, spot.Y + 2, spot.X - l / 2, spot.Y + 1, spot.X + l / 2, spot.Y + 1, spot.X + l + 1, spot.Y + 2);
        });
        d.PaintScattered(count: 14, seed: 57, (o, spot) => PaintStone(o, spot, colour, Hex("#b59a80")));
    }

    private static void PaintSnowGround(Dots d, SKColor colour)
    {
        // Flat heaps of snow with a dark lower edge, then slanted reflections
        d.PaintScattered(count: 22, seed: 67, (o, spot) =>
        {
            o.UnevenPatch(spot with { Y = spot.Y + 1 }, 5 + 3 * spot.Variation, colour.Darken(.06f));
            o.UnevenPatch(spot, 5 + 3 * spot.Variation, Mix(colour, Hex("#d5ebf4"), .16f));
        });
        d.PaintScattered(count: 26, seed: 77, (o, spot) => o.Line(Mix(colour, Hex("#e8fbff"), .28f), 1, spot.X, spot.Y + 3, spot.X + 3, spot.Y));
    }

    private static void PaintShardsGround(Dots d, SKColor colour)
    {
        // Cracks in the ground
        d.PaintScattered(count: 44, seed: 87, (o, spot) => o
            .Line(colour.Darken(.2f), 1, spot.X, spot.Y, spot.X + 5, spot.Y + 2, spot.X + 7, spot.Y + 6 * spot.Variation));
        // Small crystals with a shadow
        d.PaintScattered(count: 22, seed: 97, (o, spot) =>
        {
            float h = 3 + 2 * spot.Variation;
            o.Path(colour.Darken(.25f), $"M{spot.X - 2} {spot.Y + 1} h6 l-2 1 h-4 Z");
            o.Path(Mix(colour, Hex("#b9a5ec"), .5f), $"M{spot.X - 2} {spot.Y + 1} L{spot.X} {spot.Y - h} L{spot.X + 2.5f} {spot.Y + 1} Z");
            o.Path(Mix(colour, Hex("#b9a5ec"), .2f), $"M{spot.X} {spot.Y + 1} L{spot.X} {spot.Y - h} L{spot.X + 2.5f} {spot.Y + 1} Z");
        });
    }

    private static void PaintAshGround(Dots d, SKColor colour)
    {
        var plates = GetPavingStoneIndices(PatternSizePx, PatternSizePx, ScatterPoints(PatternSizePx, PatternSizePx, count: 50, seed: 33), jointWidth: 1.1f,
            verticalStretch: 1.2f);
        d.SetPixels((x, y) =>
        {
            if (IsJoint(x, y)) return colour.Darken(.22f);
            // Light the upper edge of each plate, but not its right end, because the light comes from the upper left. Null leaves the pixel as it is.
            bool isUpperEdge = IsJoint(x, y - 1), isLowerRightEdge = IsJoint(x + 1, y + 1);
            return isUpperEdge && !isLowerRightEdge ? colour.Lighten(.06f) : null;

            // The pattern repeats at its edges.
            bool IsJoint(int column, int row) => plates[column % PatternSizePx, (row + PatternSizePx) % PatternSizePx] < 0;
        });
        // Short reddish strokes
        d.PaintScattered(count: 20, seed: 63, (o, spot) => PaintDash(o, spot, Hex("#94484a")));
    }

    private static void PaintDash(Dots o, Spot spot, SKColor colour) => o.Rect((int)spot.X, (int)spot.Y, 4, 1, colour)
        .Rect((int)spot.X + 3, (int)spot.Y + 1, 2, 1, colour);

    private static void PaintStone(Dots o, Spot spot, SKColor ground, SKColor stone)
    {
        float r = 1.3f + 1.5f * spot.Variation;
        o.Oval(spot.X + .7f, spot.Y + .9f, r + .5f, r * .7f + .5f, ground.Darken(.24f))
            .Oval(spot.X, spot.Y, r, r * .7f, Mix(ground, stone, .5f))
            .Rect((int)spot.X - 1, (int)(spot.Y - r * .4f), 2, 1, Mix(ground, stone, .9f));
    }

    private static void PaintGrass(Dots o, Spot spot, SKColor blade, SKColor shade)
    {
        int x = (int)spot.X, y = (int)spot.Y;
        o.Rect(x - 2, y + 1, 6, 1, shade).Rect(x, y - 3, 1, 4, blade).Rect(x - 2, y - 1, 1, 2, blade).Rect(x + 2, y - 2, 1, 3, blade);
    }

    /// <summary>Paints the wooden floor of houses, with three boards to a cell. Its contrast is lower than that of wooden walls.</summary>
    public static Dots PaintWoodenFloor()
    {
        var c = Hex("#9a6c48");
        const int Rows = 18;
        var d = new Dots(PatternSizePx, PatternSizePx);
        for (int row = 0; row < Rows; row++)
        {
            // Each row has two joints at places that look irregular. To the right of each are three short lines, the grain of the wood.
            int y = row * PatternSizePx / Rows, h = (row + 1) * PatternSizePx / Rows - y, firstJoint = (row * 47 + 11) % PatternSizePx;
            var board = row % 2 == 0 ? c : c.Darken(.05f);
            d.Rect(0, y, PatternSizePx, h, board).Rect(0, y, PatternSizePx, 1, board.Lighten(.08f)).Rect(0, y + h - 1, PatternSizePx, 1, board.Darken(.24f));
            foreach (int joint in (int[])[firstJoint, firstJoint + 105 + row * 19 % 45])
                d.PaintWrapped(o => o.Rect(joint, y, 1, h, board.Darken(.24f)).Rect(joint + 12, y + 5, 15, 1, board.Darken(.09f))
                    .Rect(joint + 52, y + 8, 22, 1, board.Darken(.09f)).Rect(joint + 95, y + 4, 12, 1, board.Darken(.09f)), repeatsVertically: false);
        }
        return d;
    }
}
