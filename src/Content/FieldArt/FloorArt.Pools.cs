using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

// Pools of water, lava, ice and jelly.
public static partial class FloorArt
{
    /// <summary>A kind of pool. The bands are its colours from the shore inwards.</summary>
    public sealed record PoolLook(string Name, (float MaxShoreDistancePx, SKColor Colour)[] ColourBands, Action<Dots> PaintSurfacePattern);

    public static readonly PoolLook[] Pools =
    [
        new("water", ParseColourBands(1, "#5a4a55", 2.2f, "#e2f6ea", 5, "#8fd6d0", 10, "#62b9c4", 99, "#4a9db6"), PaintWaves),
        new("lava", ParseColourBands(1.2f, "#4a2a34", 3.2f, "#8c2f32", 5.5f, "#ffd070", 9.5f, "#ff9a42", 99, "#f06a30"), PaintEmbers),
        new("ice", ParseColourBands(1, "#6b93b0", 3, "#f0fdff", 99, "#b7e2f2"), PaintIceDetails),
        new("jelly", ParseColourBands(1.2f, "#4b6b3e", 3, "#d8f49a", 6, "#a7d968", 99, "#8cc653"), PaintBubbles),
    ];

    // The arguments alternate between the end of a band and its colour.
    private static (float MaxShoreDistancePx, SKColor Colour)[] ParseColourBands(params object[] endsAndColours) =>
        [.. endsAndColours.Chunk(2).Select(b => (Convert.ToSingle(b[0]), Hex((string)b[1])))];

    // The neighbours of a cell. A mask is the sum of those that belong to the same pool.
    private const int North = 1, NorthEast = 2, East = 4, SouthEast = 8, South = 16, SouthWest = 32, West = 64, NorthWest = 128;

    /// <summary>The 47 masks that lead to different shapes of a pool, in rising order. Shaders count them from 1, because 0 means no pool.</summary>
    public static readonly int[] NeighbourMaskPerPoolShape =
        [.. Enumerable.Range(0, 256).Where(m => HasNoLoneCorner(m, NorthEast, North | East) && HasNoLoneCorner(m, SouthEast, South | East)
            && HasNoLoneCorner(m, SouthWest, South | West) && HasNoLoneCorner(m, NorthWest, North | West))];

    // A corner changes the pool's shape only if the pool also covers the neighbours on both sides of it. A lone corner doesn't.
    private static bool HasNoLoneCorner(int neighbourMask, int cornerBit, int requiredSideBits) =>
        (neighbourMask & cornerBit) == 0 || (neighbourMask & requiredSideBits) == requiredSideBits;

    /// <summary>Paints all shapes of a pool, in the order of <see cref="NeighbourMaskPerPoolShape"/>. A shader reads them.</summary>
    public static Dots PaintShoreDistancesAsRed()
    {
        // Red contains the distance to the shore, from 17 art pixels on land to 14 in the water. The shader decodes it with the same numbers.
        const float redAtShore = 139.5f, redPerPixel = 8;
        // Each image shows one cell in 64 × 64 pixels, with a margin of one pixel around it. Two pixels between the images stay empty.
        const int cellPixels = 64, margin = 1, imagePixels = cellPixels + 2 * margin, imageStep = imagePixels + 2, imagesPerRow = 8, rows = 6;
        // The pool begins this far from the edge of its cell, in art pixels. A cell is "Cell" art pixels wide.
        const float shoreWidth = 5;
        var sheet = new Dots(imagesPerRow * imageStep - 2, rows * imageStep - 2);
        sheet.Canvas.Clear(SKColors.Black);
        for (int i = 0; i < NeighbourMaskPerPoolShape.Length; i++)
            for (int y = 0; y < imagePixels; y++)
                for (int x = 0; x < imagePixels; x++)
                {
                    // Distance from the corner of the cell to the middle of this pixel, in art pixels
                    float artX = (x - margin + .5f) * CellSizePx / cellPixels, artY = (y - margin + .5f) * CellSizePx / cellPixels;
                    float distanceToLand = GetDistanceToLand(artX, artY, NeighbourMaskPerPoolShape[i], cornerRadius: 20);
                    var red = (byte)Math.Clamp(redAtShore + redPerPixel * (distanceToLand - shoreWidth), 0, 255);
                    sheet[i % imagesPerRow * imageStep + x, i / imagesPerRow * imageStep + y] = new SKColor(red, 0, 0);
                }
        return sheet;
    }

    public static Dots PaintPoolFarFromShore(PoolLook pool)
    {
        var pattern = new Dots(PatternSizePx, PatternSizePx);
        pool.PaintSurfacePattern(pattern);
        return new Dots(PatternSizePx, PatternSizePx).Rect(0, 0, PatternSizePx, PatternSizePx, pool.ColourBands[^1].Colour).Paste(pattern, 0, 0);
    }

    /// <summary>Paints a strip with a pool's colours from the shore inwards. It has four pixels for each art pixel of distance.</summary>
    public static Dots PaintShoreColours(PoolLook pool) =>
        new Dots(64, 1).SetPixels((x, _) => pool.ColourBands.First(b => x / 4f < b.MaxShoreDistancePx).Colour);

    /// <summary>Returns the distance from a point of a cell to the nearest dry neighbour.</summary>
    private static float GetDistanceToLand(float x, float y, int wetNeighbours, float cornerRadius)
    {
        bool IsDry(int neighbour) => (wetNeighbours & neighbour) == 0;
        float toNorth = y, toEast = CellSizePx - x, toSouth = CellSizePx - y, toWest = x;
        // The distance to dry land in each direction. 99 is farther than any point of the cell.
        const float farAway = 99;
        float north = IsDry(North) ? toNorth : farAway, east = IsDry(East) ? toEast : farAway;
        float south = IsDry(South) ? toSouth : farAway, west = IsDry(West) ? toWest : farAway;
        float distance = MathF.Min(MathF.Min(GetDistanceToShore(north, east), GetDistanceToShore(east, south)),
            MathF.Min(GetDistanceToShore(south, west), GetDistanceToShore(west, north)));
        // A dry diagonal neighbour touches the cell only in its corner.
        if (!IsDry(North) && !IsDry(East) && IsDry(NorthEast)) distance = MathF.Min(distance, GetDistanceToCorner(toNorth, toEast));
        if (!IsDry(East) && !IsDry(South) && IsDry(SouthEast)) distance = MathF.Min(distance, GetDistanceToCorner(toSouth, toEast));
        if (!IsDry(South) && !IsDry(West) && IsDry(SouthWest)) distance = MathF.Min(distance, GetDistanceToCorner(toSouth, toWest));
        if (!IsDry(West) && !IsDry(North) && IsDry(NorthWest)) distance = MathF.Min(distance, GetDistanceToCorner(toNorth, toWest));
        return distance;

        static float GetDistanceToCorner(float vertical, float horizontal) => MathF.Sqrt(vertical * vertical + horizontal * horizontal);

        // Returns the distance to the nearer of two sides that meet in a corner. Where both are dry, the shore is a quarter of a circle.
        float GetDistanceToShore(float a, float b)
        {
            var isInRoundCorner = a < cornerRadius && b < cornerRadius;
            if (!isInRoundCorner) return MathF.Min(a, b);
            // The circle's centre is cornerRadius away from both sides. To the shore, it is the radius minus the distance from the centre.
            return cornerRadius - MathF.Sqrt((cornerRadius - a) * (cornerRadius - a) + (cornerRadius - b) * (cornerRadius - b));
        }
    }

    private static void PaintWaves(Dots d) => d.PaintScattered(count: 52, seed: 19, (o, spot) =>
    {
        float l = 3 + 4 * spot.Variation;
        o.Line(Hex("#a9e4e2").WithAlpha(190), 1, spot.X - l, spot.Y + 1, spot.X - l / 2, spot.Y, spot.X + l / 2, spot.Y, spot.X + l, spot.Y + 1)
            .Line(Hex("#3b86a4").WithAlpha(170), 1, spot.X - l + 1, spot.Y + 3, spot.X + l - 1, spot.Y + 3);
    });

    private static void PaintEmbers(Dots d)
    {
        d.PaintScattered(count: 40, seed: 29, (o, spot) => o.Oval(spot.X, spot.Y, 5 + 4 * spot.Variation, 2.5f + 1.5f * spot.Variation, Hex("#ff9a42"))
            .Oval(spot.X - 1, spot.Y - .5f, 3 + 2 * spot.Variation, 1.2f, Hex("#ffd070")));
        d.PaintScattered(count: 28, seed: 39, (o, spot) => o.Oval(spot.X, spot.Y + 1, 5 + 3 * spot.Variation, 3, Hex("#7a2c34"))
            .Oval(spot.X, spot.Y, 5 + 3 * spot.Variation, 2.6f, Hex("#54303a")));
    }

    private static void PaintIceDetails(Dots d)
    {
        d.PaintScattered(count: 48, seed: 49, (o, spot) =>
        {
            // A reflection: two slanted strokes side by side
            float length = 4 + 6 * spot.Variation;
            o.Line(Hex("#dff6fc"), 2, spot.X, spot.Y + length, spot.X + length, spot.Y)
                .Line(Hex("#dff6fc"), 1, spot.X + 4, spot.Y + length, spot.X + 2 + length, spot.Y + 2);
        });
        // Cracks in the ice
        d.PaintScattered(count: 24, seed: 59, (o, spot) => o.Line(Hex("#94c9de"), 1, spot.X, spot.Y, spot.X + 5, spot.Y + 4, spot.X + 6, spot.Y + 9)
            .Line(Hex("#94c9de"), 1, spot.X + 5, spot.Y + 4, spot.X + 11, spot.Y + 5));
    }

    private static void PaintBubbles(Dots d) => d.PaintScattered(count: 56, seed: 69, (o, spot) =>
    {
        float r = 1.6f + 2.2f * spot.Variation;
        o.Oval(spot.X + .6f, spot.Y + .8f, r + .5f, r + .5f, Hex("#6ca540")).Oval(spot.X, spot.Y, r, r, Hex("#a7d968"))
            .Rect((int)(spot.X - r / 2), (int)(spot.Y - r / 2), 1, 1, Hex("#f2ffd0"));
    });
}
