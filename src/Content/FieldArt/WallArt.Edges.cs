using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

// Outlines and shadows of the faces.
public static partial class WallArt
{
    /// <summary>
    /// Returns whether a pixel belongs to a face. Corners between two open sides are rounded. The open sides are a sum: 1 north, 2 west, 4
    /// east, 8 south.
    /// </summary>
    private static bool IsInWallFace(int x, int y, int height, int openSides)
    {
        const float radius = 3.6f;
        float dx = GetDepthInCorner(x, Cell, (openSides & 2) != 0, (openSides & 4) != 0);
        float dy = GetDepthInCorner(y, height, (openSides & 1) != 0, (openSides & 8) != 0);
        return dx <= 0 || dy <= 0 || dx * dx + dy * dy <= radius * radius;

        // Returns the distance from the centre of the nearest corner's curve, or 0 outside of the corners.
        static float GetDepthInCorner(int position, int length, bool isStartOpen, bool isEndOpen)
        {
            if (isStartOpen && position < radius) return radius - position - .5f;
            if (isEndOpen && position > length - 1 - radius) return position + .5f + radius - length;
            return 0;
        }
    }

    /// <summary>
    /// Paints the outline along the open sides of a top face, with a soft light on its inner side. The sides are a sum: 1 north, 2 west, 4
    /// east.
    /// </summary>
    public static Picture PaintTopOutline(int openSides) => PaintOutline(Cell, openSides, hasLight: true);

    /// <summary>Paints the outline along the lower edge and the open sides of a front face. The sides are a sum: 1 west, 2 east.</summary>
    public static Picture PaintFrontOutline(int openSides) => PaintOutline(FrontHeight, openSides * 2 + 8, hasLight: false);

    /// <summary>Paints the shadow of a wall on the ground in front of it.</summary>
    public static Dots PaintShadowInFront() => new Dots(Cell, 10).Rect(0, 0, Cell, 10, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, Cell, 5, Hex("#1c1020").WithAlpha(85));

    /// <summary>Paints the shadow of a wall on the ground to its right.</summary>
    public static Dots PaintShadowAtSide() => new Dots(7, Cell).Rect(0, 0, 7, Cell, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, 3, Cell, Hex("#1c1020").WithAlpha(70));

    /// <summary>
    /// Paints the outline of a face. Next to each open side is one transparent pixel, so that the outline ends softly at any window size.
    /// </summary>
    private static Picture PaintOutline(int height, int openSides, bool hasLight)
    {
        int north = openSides & 1, west = openSides >> 1 & 1, east = openSides >> 2 & 1, south = openSides >> 3 & 1;
        bool IsOutside(int x, int y) => (x < 0 && west > 0) || (x >= Cell && east > 0) || (y < 0 && north > 0) || (y >= height && south > 0)
            || !IsInWallFace(x, y, height, openSides);
        bool IsOutline(int x, int y) => !IsOutside(x, y) && (IsOutside(x - 1, y) || IsOutside(x + 1, y) || IsOutside(x, y - 1) || IsOutside(x, y + 1));
        var d = new Dots(Cell + west + east, height + north + south).SetPixels((i, j) =>
        {
            var (x, y) = (i - west, j - north);
            if (IsOutside(x, y)) return null;
            if (IsOutline(x, y)) return Ink;
            if (hasLight && (IsOutline(x, y - 1) || IsOutline(x - 1, y))) return Hex("#fff2cc").WithAlpha(125);
            return IsOutline(x + 1, y) ? Hex("#33204a").WithAlpha(50) : null;
        });
        return new Picture(d, west, north + height);
    }
}
