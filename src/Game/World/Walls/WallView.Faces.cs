using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

// The top and the front face of a wall, with their outlines and round corners.
public sealed partial class WallView
{
    private const int Above = 1, Right = 2, Below = 4, Left = 8;

    private static readonly Sprite White = new("white", Texture.White, default, 1);
    private static readonly Color EdgeColor = Color.FromBytes(81, 61, 72);

    /// <summary>For round corners, the outermost row of a face is 2 art pixels shorter at each end, and the next row 1. The outlines match this.</summary>
    private static readonly int[] CornerCutsInArtPixels = [2, 1];

    private void AddFront(WallType type)
    {
        // The front is the part of the wall that one sees from below. It has no outline where it touches a wall beside it or its own top face.
        var sidesNextToFaces = solidSides | Above;
        var area = new Rect(Cell.X, Cell.Y, 1, WallHeightCells);
        var variant = faces.FrontIndex(Cell.X, Cell.Y);
        if (faces.Front(variant) is { } front) AddFace(front, area, sidesNextToFaces, isFront: true);
        else
        {
            // Without a sprite, show a plain colour with a dark lower edge.
            AddPart(White, area).Color = WallMaterials.Front(type);
            AddPart(White, area with { Height = 0.035f }).Color = EdgeColor;
        }
        if (faces.FrontGlow(variant) is { } glow) AddPart(glow, area).Animation = PartAnimation.Glow;
        if (FieldSkin.Current?.FrontOutline(IsOpen(Left), IsOpen(Right)) is { } outline) AddOutline(outline, area.Min, sidesNextToFaces);
    }

    private void AddTop(WallType type)
    {
        var area = new Rect(Cell.X, Cell.Y + WallHeightCells, 1, 1);
        if (faces.Top(Cell.X, Cell.Y) is { } top) AddFace(top, area, solidSides | Below, isFront: false);
        else AddPart(White, area).Color = WallMaterials.Top(type);
    }

    private void AddTopOutline()
    {
        if (FieldSkin.Current?.TopOutline(IsOpen(Above), IsOpen(Left), IsOpen(Right)) is { } outline)
            AddOutline(outline, new Vector2(Cell.X, Cell.Y + WallHeightCells), solidSides | Below);
    }

    private void AddOutline(Sprite outline, Vector2 lowerLeftCorner, int sidesNextToFaces)
    {
        // Add a strip of the outline for each open side. The strips at the bottom and top contain the corners, so those on the left and right only
        // fill the space between them, from low to high. Lengths are art pixels of the sprite.
        const float ThicknessArtPixels = 5;
        var size = outline.Area.Size;
        var (low, high) = (0f, size.Y);
        if ((sidesNextToFaces & Below) == 0)
        {
            low = ThicknessArtPixels;
            AddStrip(0, 0, size.X, low);
        }
        if ((sidesNextToFaces & Above) == 0)
        {
            high = size.Y - ThicknessArtPixels;
            AddStrip(0, high, size.X, size.Y);
        }
        if ((sidesNextToFaces & Left) == 0) AddStrip(0, low, ThicknessArtPixels, high);
        if ((sidesNextToFaces & Right) == 0) AddStrip(size.X - ThicknessArtPixels, low, size.X, high);

        void AddStrip(float left, float bottom, float right, float top)
        {
            var pixels = Rect.FromEdges(left, bottom, right, top);
            var spritePart = new Rect(pixels.X / size.X, pixels.Y / size.Y, pixels.Width / size.X, pixels.Height / size.Y);
            var area = new Rect(pixels.X / ArtPixelsPerCell, pixels.Y / ArtPixelsPerCell, pixels.Width / ArtPixelsPerCell, pixels.Height / ArtPixelsPerCell);
            AddPart(outline, area.Move(lowerLeftCorner + outline.Bounds.Min), spritePart, Matrix3x2.Identity);
        }
    }

    private void AddFace(Sprite face, Rect area, int sidesNextToFaces, bool isFront)
    {
        // On open sides, the face ends half an art pixel early, hidden under the outline. Then only the outline's soft edge touches the background, and nothing
        // flickers while the view moves.
        float GetGap(int side) => (sidesNextToFaces & side) == 0 ? 0.5f : 0;
        float left = GetGap(Left), right = GetGap(Right), below = GetGap(Below), above = GetGap(Above);
        var spritePart = isFront ? new Rect(0, 0, 1, 1) : GetShownPartOfTop();
        var height = area.Height * ArtPixelsPerCell;
        var (bottom, top) = (below, height - above);
        if (left + right > 0) AddRoundCorners();
        AddFaceStrip(face, area, spritePart, bottom, top, left, right);
        if (isFront) ExtendUnderNeighbours();

        // Adds the two lowest and the two highest rows of art pixels, which are shorter at open sides. The rest of the face lies between them.
        void AddRoundCorners()
        {
            for (var i = 0; i < CornerCutsInArtPixels.Length; i++)
            {
                var cutLeft = left > 0 ? left + CornerCutsInArtPixels[i] : 0;
                var cutRight = right > 0 ? right + CornerCutsInArtPixels[i] : 0;
                if (below > 0)
                {
                    AddFaceStrip(face, area, spritePart, bottom, i + 1, cutLeft, cutRight);
                    bottom = i + 1;
                }
                if (above > 0)
                {
                    AddFaceStrip(face, area, spritePart, height - i - 1, top, cutLeft, cutRight);
                    top = height - i - 1;
                }
            }
        }

        // Where a wall adjoins, the front continues for half an art pixel underneath it, so that no gap is seen between them.
        void ExtendUnderNeighbours()
        {
            // Add only the narrow strip outside the face. A negative cut moves one end of the strip beyond the edge of the face, and the cut
            // WholeFace at the other end leaves out the face itself, which has been added already.
            const float Extension = -0.5f, WholeFace = ArtPixelsPerCell;
            var aboveRoundCorners = CornerCutsInArtPixels.Length;
            if (left == 0) AddFaceStrip(face, area, spritePart, aboveRoundCorners, top, cutLeft: Extension, cutRight: WholeFace);
            if (right == 0) AddFaceStrip(face, area, spritePart, aboveRoundCorners, top, cutLeft: WholeFace, cutRight: Extension);
        }
    }

    private Rect GetShownPartOfTop()
    {
        // Next to another material, the shown part of the sprite is a little smaller. Otherwise a trace of the pattern's next cell would be seen.
        float GetGap(int side) => neighbourMaterials[side] != WallType.None ? 0.35f / ArtPixelsPerCell : 0;
        var (above, right, below, left) = (GetGap(0), GetGap(1), GetGap(2), GetGap(3));
        return Rect.FromEdges(left, below, 1 - right, 1 - above);
    }

    /// <summary>Adds the rows of a face between two heights. The cuts shorten the rows at the left and right. All lengths are art pixels.</summary>
    private void AddFaceStrip(Sprite face, Rect area, Rect spritePart, float bottom, float top, float cutLeft, float cutRight)
    {
        var height = area.Height * ArtPixelsPerCell;
        var rows = Rect.FromEdges(cutLeft / ArtPixelsPerCell, bottom / height, 1 - cutRight / ArtPixelsPerCell, top / height);
        var shown = new Rect(spritePart.X + rows.X * spritePart.Width, spritePart.Y + rows.Y * spritePart.Height,
            rows.Width * spritePart.Width, rows.Height * spritePart.Height);
        AddPart(face, new Rect(area.X + rows.X, area.Y + rows.Y * area.Height, rows.Width, rows.Height * area.Height), shown, Matrix3x2.Identity);
    }
}
