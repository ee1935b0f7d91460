using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

// The top and the front face of a wall, with their outlines and round corners.
public sealed partial class WallView
{
    private const int Above = 1, Right = 2, Below = 4, Left = 8;

    private static readonly Sprite White = new("white", Texture.White, default, 1);
    private static readonly Color EdgeColor = Color.FromBytes(81, 61, 72);

    /// <summary>Art pixels cut off the ends of the two outermost rows, which makes the corners round. The outlines are painted to match.</summary>
    private static readonly int[] CornerCuts = [2, 1];

    private void AddFront(WallType type)
    {
        var area = new Rect(Cell.X, Cell.Y, 1, WallHeight);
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
        var area = new Rect(Cell.X, Cell.Y + WallHeight, 1, 1);
        if (faces.Top(Cell.X, Cell.Y) is { } top) AddFace(top, area, solidSides | Below, otherMaterials);
        else AddPart(White, area).Color = WallMaterials.Top(type);
    }

    private void AddTopOutline()
    {
        if (FieldSkin.Current?.TopOutline(IsOpen(Above), IsOpen(Left), IsOpen(Right)) is { } outline)
            AddOutline(outline, new Vector2(Cell.X, Cell.Y + WallHeight), solidSides | Below);
    }

    /// <summary>Adds only the strips of an outline along the open sides, because the middle of the sprite is transparent.</summary>
    private void AddOutline(Sprite outline, Vector2 corner, int closedSides)
    {
        const float Thick = 5;
        var size = outline.Area.Size;
        var (low, high) = (0f, size.Y);
        if ((closedSides & Below) == 0)
        {
            low = Thick;
            AddStrip(0, 0, size.X, low);
        }
        if ((closedSides & Above) == 0)
        {
            high = size.Y - Thick;
            AddStrip(0, high, size.X, size.Y);
        }
        if ((closedSides & Left) == 0) AddStrip(0, low, Thick, high);
        if ((closedSides & Right) == 0) AddStrip(size.X - Thick, low, size.X, high);

        void AddStrip(float left, float bottom, float right, float top)
        {
            var pixels = Rect.FromEdges(left, bottom, right, top);
            var spritePart = new Rect(pixels.X / size.X, pixels.Y / size.Y, pixels.Width / size.X, pixels.Height / size.Y);
            var area = new Rect(pixels.X / ArtPixelsPerCell, pixels.Y / ArtPixelsPerCell, pixels.Width / ArtPixelsPerCell, pixels.Height / ArtPixelsPerCell);
            AddPart(outline, area.Move(corner + outline.Bounds.Min), spritePart, Matrix3x2.Identity);
        }
    }

    /// <summary>
    /// Adds a face with round corners. On its open sides it ends half an art pixel early, below the middle of the outline. Then only the
    /// soft edge of the outline touches the background, and nothing flickers while the view moves.
    /// </summary>
    /// <param name="closedSides">Sides on which the face meets another one.</param>
    /// <param name="neighbours">Materials of the neighbours of a top face, null for a front face.</param>
    private void AddFace(Sprite face, Rect area, int closedSides, WallType[]? neighbours = null)
    {
        float GetGap(int side) => (closedSides & side) == 0 ? 0.5f : 0;
        // Next to another material, show a little less of the sprite. Otherwise a trace of the pattern's next cell would be seen.
        float GetSpriteGap(int i) => neighbours != null && neighbours[i] != WallType.None ? 0.35f / ArtPixelsPerCell : 0;

        float left = GetGap(Left), right = GetGap(Right), below = GetGap(Below), above = GetGap(Above);
        var spritePart = Rect.FromEdges(GetSpriteGap(3), GetSpriteGap(2), 1 - GetSpriteGap(1), 1 - GetSpriteGap(0));
        var height = area.Height * ArtPixelsPerCell;
        var (bottom, top) = (below, height - above);
        if (left + right > 0)
        {
            // The outermost rows are shorter on open sides. Closed sides have no gap, so nothing is cut off there.
            for (var i = 0; i < CornerCuts.Length; i++)
            {
                var (cutLeft, cutRight) = (CornerCuts[i] * 2 * left, CornerCuts[i] * 2 * right);
                if (below > 0)
                {
                    AddRows(face, area, spritePart, bottom, i + 1, left + cutLeft, right + cutRight);
                    bottom = i + 1;
                }
                if (above > 0)
                {
                    AddRows(face, area, spritePart, height - i - 1, top, left + cutLeft, right + cutRight);
                    top = height - i - 1;
                }
            }
        }
        AddRows(face, area, spritePart, bottom, top, left, right);
        if (neighbours != null) return;
        // Front faces continue for half an art pixel below the walls beside them.
        if (left == 0) AddRows(face, area, spritePart, 2, top, -0.5f, ArtPixelsPerCell);
        if (right == 0) AddRows(face, area, spritePart, 2, top, ArtPixelsPerCell, -0.5f);
    }

    /// <summary>Adds the rows of a face between two heights. All lengths are art pixels.</summary>
    /// <param name="cutLeft">Length that is left out at the left end of the rows.</param>
    /// <param name="cutRight">Length that is left out at the right end of the rows.</param>
    private void AddRows(Sprite face, Rect area, Rect spritePart, float bottom, float top, float cutLeft, float cutRight)
    {
        var height = area.Height * ArtPixelsPerCell;
        var rows = Rect.FromEdges(cutLeft / ArtPixelsPerCell, bottom / height, 1 - cutRight / ArtPixelsPerCell, top / height);
        var shown = new Rect(spritePart.X + rows.X * spritePart.Width, spritePart.Y + rows.Y * spritePart.Height,
            rows.Width * spritePart.Width, rows.Height * spritePart.Height);
        AddPart(face, new Rect(area.X + rows.X, area.Y + rows.Y * area.Height, rows.Width, rows.Height * area.Height), shown, Matrix3x2.Identity);
    }
}
