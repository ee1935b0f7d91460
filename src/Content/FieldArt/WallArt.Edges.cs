using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

// Outlines of the walls' top and front faces, and shadows of walls on the ground.
public static partial class WallArt
{
    /// <summary>Sides of a wall where no other wall adjoins.</summary>
    [Flags]
    private enum OpenSides { North = 1, West = 2, East = 4, South = 8 }

    private static bool IsInsideRoundCorners(int x, int y, int height, OpenSides open)
    {
        // Where two open sides of a face meet, its corner is a quarter of a circle. "dx" and "dy" lead from the circle's centre to the pixel.
        const float radius = 3.6f;
        float dx = GetDistanceFromCentre(x, CellSizePx, open.HasFlag(OpenSides.West), open.HasFlag(OpenSides.East));
        float dy = GetDistanceFromCentre(y, height, open.HasFlag(OpenSides.North), open.HasFlag(OpenSides.South));
        return dx <= 0 || dy <= 0 || dx * dx + dy * dy <= radius * radius;

        static float GetDistanceFromCentre(int position, int length, bool isStartOpen, bool isEndOpen)
        {
            // The circle's centre is "radius" away from the open side. Pixels farther inside, and those at closed sides, aren't in a corner.
            float middleOfPixel = position + .5f;
            if (isStartOpen && position < radius) return radius - middleOfPixel;
            if (isEndOpen && position > length - 1 - radius) return middleOfPixel + radius - length;
            return 0;
        }
    }

    /// <summary>Paints the outline of a top face, with a soft light inside. "openSideBits" is a sum: 1 north, 2 west, 4 east.</summary>
    public static Picture PaintTopOutline(int openSideBits) => PaintOutline(CellSizePx, (OpenSides)openSideBits, hasLitEdge: true);

    /// <summary>Paints the outline of a front face. Its lower edge is always open. "openSideBits" is the sum of the others: 1 west, 2 east.</summary>
    public static Picture PaintFrontOutline(int openSideBits) =>
        PaintOutline(FrontHeightPx, (OpenSides)(openSideBits * (int)OpenSides.West) | OpenSides.South, hasLitEdge: false);

    public static Dots PaintShadowInFrontOfWall() => new Dots(CellSizePx, 10).Rect(0, 0, CellSizePx, 10, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, CellSizePx, 5, Hex("#1c1020").WithAlpha(85));

    /// <summary>Paints the shadow of a wall on the ground to its right.</summary>
    public static Dots PaintShadowRightOfWall() => new Dots(7, CellSizePx).Rect(0, 0, 7, CellSizePx, Hex("#1c1020").WithAlpha(38))
        .Rect(0, 0, 3, CellSizePx, Hex("#1c1020").WithAlpha(70));

    private static Picture PaintOutline(int height, OpenSides open, bool hasLitEdge)
    {
        bool isNorthOpen = open.HasFlag(OpenSides.North), isSouthOpen = open.HasFlag(OpenSides.South);
        bool isWestOpen = open.HasFlag(OpenSides.West), isEastOpen = open.HasFlag(OpenSides.East);
        // x and y are measured from the upper left corner of the face, without the margin.
        bool IsOutside(int x, int y) => (x < 0 && isWestOpen) || (x >= CellSizePx && isEastOpen) || (y < 0 && isNorthOpen) || (y >= height && isSouthOpen)
            || !IsInsideRoundCorners(x, y, height, open);
        // The outline consists of the outermost pixels of the face.
        bool IsOutline(int x, int y) => !IsOutside(x, y) && (IsOutside(x - 1, y) || IsOutside(x + 1, y) || IsOutside(x, y - 1) || IsOutside(x, y + 1));
        // Open sides get a transparent pixel. When the game scales the image smoothly, that pixel gives the outline a soft edge.
        int leftMargin = isWestOpen ? 1 : 0, rightMargin = isEastOpen ? 1 : 0, topMargin = isNorthOpen ? 1 : 0, bottomMargin = isSouthOpen ? 1 : 0;
        var d = new Dots(leftMargin + CellSizePx + rightMargin, topMargin + height + bottomMargin).SetPixels((i, j) =>
        {
            var (x, y) = (i - leftMargin, j - topMargin);
            if (IsOutside(x, y)) return null;
            if (IsOutline(x, y)) return Ink;
            // Inside the dark outline, the upper and left edges are lit and the right edge is in shadow.
            if (hasLitEdge && (IsOutline(x, y - 1) || IsOutline(x - 1, y))) return Hex("#fff2cc").WithAlpha(125);
            return IsOutline(x + 1, y) ? Hex("#33204a").WithAlpha(50) : null;
        });
        // The pivot is the lower left corner of the wall.
        return new Picture(d, PivotX: leftMargin, PivotY: topMargin + height);
    }
}
