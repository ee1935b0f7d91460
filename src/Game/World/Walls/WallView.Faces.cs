using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

// Top and front, their outlines and round corners.
public sealed partial class WallView
{
    private const int Above = 1, Right = 2, Below = 4, Left = 8;

    private static readonly Sprite White = new("white", Texture.White, default, 1);
    private static readonly Color EdgeColor = Color.FromBytes(81, 61, 72);

    /// <summary>How many dots the outermost rows give way to a round corner; the outlines are painted to match.</summary>
    private static readonly int[] CornerCuts = [2, 1];

    private void AddFront(WallType type)
    {
        var area = new Rect(Cell.X, Cell.Y, 1, CapHeight);
        var i = faces.FrontIndex(Cell.X, Cell.Y);
        if (faces.Front(i) is { } front)
        {
            AddFace(front, area, solidSides | Above);
        }
        else
        {
            AddPart(White, area).Color = WallMaterials.Front(type);
            AddPart(White, area with { Height = 0.035f }).Color = EdgeColor;
        }
        if (faces.FrontGlow(i) is { } glow) AddPart(glow, area).Motion = Motion.Glow;
        if (FieldSkin.Current?.FrontOutline(IsOpen(Left), IsOpen(Right)) is { } outline) AddOutline(outline, area.Min, solidSides | Above);
    }

    private void AddTop(WallType type)
    {
        var area = new Rect(Cell.X, Cell.Y + CapHeight, 1, 1);
        if (faces.Top(Cell.X, Cell.Y) is { } top) AddFace(top, area, solidSides | Below, otherMaterials);
        else AddPart(White, area).Color = WallMaterials.Top(type);
    }

    private void AddTopOutline()
    {
        if (FieldSkin.Current?.TopOutline(IsOpen(Above), IsOpen(Left), IsOpen(Right)) is { } outline)
            AddOutline(outline, new Vector2(Cell.X, Cell.Y + CapHeight), solidSides | Below);
    }

    /// <summary>Only the strips along the open sides: the middle of the picture is clear.</summary>
    private void AddOutline(Sprite outline, Vector2 corner, int closed)
    {
        const float Thick = 5;
        var size = outline.Area.Size;
        var (low, high) = (0f, size.Y);
        if ((closed & Below) == 0) AddStrip(0, 0, size.X, low = Thick);
        if ((closed & Above) == 0) AddStrip(0, high = size.Y - Thick, size.X, size.Y);
        if ((closed & Left) == 0) AddStrip(0, low, Thick, high);
        if ((closed & Right) == 0) AddStrip(size.X - Thick, low, size.X, high);

        void AddStrip(float left, float bottom, float right, float top)
        {
            var dots = Rect.FromEdges(left, bottom, right, top);
            var share = new Rect(dots.X / size.X, dots.Y / size.Y, dots.Width / size.X, dots.Height / size.Y);
            var area = new Rect(dots.X / ArtPixelsPerCell, dots.Y / ArtPixelsPerCell, dots.Width / ArtPixelsPerCell, dots.Height / ArtPixelsPerCell);
            AddPart(outline, area.Move(corner + outline.Bounds.Min), share, Matrix3x2.Identity);
        }
    }

    /// <summary>
    /// A face ends half a dot inside its open sides, below the middle of the outline: only the outline's soft edge then
    /// meets what lies behind, and nothing flickers while the picture moves. Fronts reach as far under the tops beside
    /// them.
    /// </summary>
    /// <param name="face">Its picture.</param>
    /// <param name="area">Where it lies.</param>
    /// <param name="closed">Sides where it meets another face.</param>
    /// <param name="otherSides">Those of them with another material: there the pattern must not go on by even half a dot.</param>
    private void AddFace(Sprite face, Rect area, int closed, WallType[]? otherSides = null)
    {
        float GetGap(int side) => (closed & side) == 0 ? 0.5f : 0;
        float GetPatternGap(int i) => otherSides != null && otherSides[i] != WallType.None ? 0.35f / ArtPixelsPerCell : 0;
        float left = GetGap(Left), right = GetGap(Right), below = GetGap(Below), above = GetGap(Above);
        var picture = Rect.FromEdges(GetPatternGap(3), GetPatternGap(2), 1 - GetPatternGap(1), 1 - GetPatternGap(0));
        var high = area.Height * ArtPixelsPerCell;
        var (first, last) = (below, high - above);
        if (left + right > 0)
        {
            for (var i = 0; i < CornerCuts.Length; i++)
            {
                var (cutLeft, cutRight) = (CornerCuts[i] * 2 * left, CornerCuts[i] * 2 * right);
                if (below > 0)
                {
                    AddRows(face, area, picture, first, i + 1, left + cutLeft, right + cutRight);
                    first = i + 1;
                }
                if (above > 0)
                {
                    AddRows(face, area, picture, high - i - 1, last, left + cutLeft, right + cutRight);
                    last = high - i - 1;
                }
            }
        }
        AddRows(face, area, picture, first, last, left, right);
        if (otherSides != null) return;
        if (left == 0) AddRows(face, area, picture, 2, last, -0.5f, ArtPixelsPerCell);
        if (right == 0) AddRows(face, area, picture, 2, last, ArtPixelsPerCell, -0.5f);
    }

    /// <summary>Some rows of a face, all in dots, without so many at their ends.</summary>
    private void AddRows(Sprite face, Rect area, Rect picture, float from, float to, float leaveLeft, float leaveRight)
    {
        var high = area.Height * ArtPixelsPerCell;
        var part = Rect.FromEdges(leaveLeft / ArtPixelsPerCell, from / high, 1 - leaveRight / ArtPixelsPerCell, to / high);
        var share = new Rect(picture.X + part.X * picture.Width, picture.Y + part.Y * picture.Height,
            part.Width * picture.Width, part.Height * picture.Height);
        AddPart(face, new Rect(area.X + part.X, area.Y + part.Y * area.Height, part.Width, part.Height * area.Height), share, Matrix3x2.Identity);
    }
}
