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
    private static bool InFace(int x, int y, int h, int open)
    {
        const float r = 3.6f;
        float dx = (open & 2) != 0 && x < r ? r - x - .5f : (open & 4) != 0 && x > Cell - 1 - r ? x + .5f + r - Cell
            : 0;
        float dy = (open & 1) != 0 && y < r ? r - y - .5f : (open & 8) != 0 && y > h - 1 - r ? y + .5f + r - h : 0;
        return dx <= 0 || dy <= 0 || dx * dx + dy * dy <= r * r;
    }

    /// <summary>
    /// Paints the outline along the open sides of a top face, with a soft light on its inner side. The sides are a sum: 1 north, 2 west, 4
    /// east.
    /// </summary>
    public static Picture TopOutline(int open) => Edge(Cell, open, true);

    /// <summary>Paints the outline along the lower edge and the open sides of a front face. The sides are a sum: 1 west, 2 east.</summary>
    public static Picture FrontOutline(int open) => Edge(Front, open * 2 + 8, false);

    /// <summary>Paints the shadow of a wall on the ground in front of it.</summary>
    public static Dots FootShadow() => new Dots(Cell, 10).Rect(0, 0, Cell, 10, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, Cell, 5, Hex("#1c1020").WithAlpha(85));

    /// <summary>Paints the shadow of a wall on the ground to its right.</summary>
    public static Dots SideShadow() => new Dots(7, Cell).Rect(0, 0, 7, Cell, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, 3, Cell, Hex("#1c1020").WithAlpha(70));

    /// <summary>
    /// Paints the outline of a face. Next to each open side is one transparent pixel, so that the outline ends softly at any window size.
    /// </summary>
    private static Picture Edge(int h, int open, bool light)
    {
        int north = open & 1, west = open >> 1 & 1, east = open >> 2 & 1, south = open >> 3 & 1;
        bool Out(int x, int y) => (x < 0 && west > 0) || (x >= Cell && east > 0) || (y < 0 && north > 0) || (y >= h && south > 0)
            || !InFace(x, y, h, open);
        bool Line(int x, int y) => !Out(x, y) && (Out(x - 1, y) || Out(x + 1, y) || Out(x, y - 1) || Out(x, y + 1));
        var d = new Dots(Cell + west + east, h + north + south).SetPixels((i, j) =>
        {
            var (x, y) = (i - west, j - north);
            return Out(x, y) ? null : Line(x, y) ? Ink
                : light && (Line(x, y - 1) || Line(x - 1, y)) ? Hex("#fff2cc").WithAlpha(125)
                : Line(x + 1, y) ? Hex("#33204a").WithAlpha(50) : null;
        });
        return new Picture(d, west, north + h);
    }
}
