using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

// Shape and outline of the faces.
public static partial class WallArt
{
    /// <summary>
    /// Whether a dot belongs to a face: corners between two open sides are cut round. Sides: 1 north, 2 west, 4 east, 8
    /// south.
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
    /// The line along the open sides of a top face (1 north, 2 west, 4 east) with a soft light just inside it.
    /// </summary>
    public static Picture TopOutline(int open) => Edge(Cell, open, true);

    /// <summary>
    /// The line along the open sides of a front face (1 west, 2 east); its foot belongs to the face itself.
    /// </summary>
    public static Picture FrontOutline(int open) => Edge(Front, open * 2 + 8, false);

    /// <summary>The shadow a wall throws on the ground before its foot.</summary>
    public static Dots FootShadow() => new Dots(Cell, 10).Rect(0, 0, Cell, 10, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, Cell, 5, Hex("#1c1020").WithAlpha(85));

    /// <summary>The shadow a wall throws to its right.</summary>
    public static Dots SideShadow() => new Dots(7, Cell).Rect(0, 0, 7, Cell, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, 3, Cell, Hex("#1c1020").WithAlpha(70));

    /// <summary>Beyond each open side lies one clear dot, so that the line ends softly at any size of the window.</summary>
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
