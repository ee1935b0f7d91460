using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

// The cracks of a damaged wall, the bracket around the hero's target, and the shadow on the ground.
public sealed partial class WallView
{
    private const int ShadowPartIndex = 1;
    private const float CrackWidthCells = 3 / PxPerCell;

    private static readonly Color CrackColor = Color.FromBytes(81, 59, 62);
    private static readonly Color TargetColor = Color.FromBytes(255, 229, 163);
    private static readonly Color TooHardTargetColor = Color.FromBytes(184, 176, 196);

    /// <summary>Ends of the cracks of a wall that is about to break. In design pixels, relative to the point where the cracks meet. Y points down.</summary>
    private static readonly Vector2[] CrackEndOffsetsPx = [new(-22, -22), new(23, -9), new(6, 26)];

    private static readonly Vector2[] CornerDirections = [new(-1, 1), new(1, 1), new(-1, -1), new(1, -1)];

    private static readonly Sprite LineSprite = CreateLineSprite();

    /// <summary>Share of the hit points that the wall has lost, 0 to 1.</summary>
    private float damageShare;
    private bool isTarget, isTooHard;

    public void SetDamage(CellData data) => damageShare = data.MaxHp >= 1 && data.Hp < data.MaxHp ? 1 - MathF.Max(data.Hp, 0) / data.MaxHp : 0;

    /// <summary>Marks the wall that the hero mines. The mark has another colour if the wall is too hard for his pick.</summary>
    public void SetTarget(bool isOn, bool isHard) => (isTarget, isTooHard) = (isOn, isHard);

    private void DrawCracks(DrawList list)
    {
        var from = new Vector2(Cell.X + 0.5f, Cell.Y + WallHeightCells + 0.55f);
        foreach (var end in CrackEndOffsetsPx)
        {
            // The cracks become longer with the damage. Their length is never 0, because this method is called only for damaged walls.
            var crack = damageShare / PxPerCell * new Vector2(end.X, -end.Y);
            var length = crack.Length();
            // Rotate a horizontal line into the direction of the crack, and move it to the point where the cracks meet.
            var transform = new Matrix3x2(crack.X / length, crack.Y / length, -crack.Y / length, crack.X / length, from.X, from.Y);
            DrawLine(list, new Rect(-CrackWidthCells / 2, -CrackWidthCells / 2, length + CrackWidthCells, CrackWidthCells), transform, CrackColor);
        }
    }

    private void DrawTargetBracket(DrawList list)
    {
        var color = isTooHard ? TooHardTargetColor : TargetColor;
        var middle = new Vector2(Cell.X + 0.5f, Cell.Y + WallHeightCells + 0.5f);
        foreach (var corner in CornerDirections)
        {
            // Two lines form an angle at each corner of the wall. The numbers are for the upper right one, in design pixels from the wall's middle.
            // "corner" mirrors them for the other corners.
            DrawCornerLine(38.2f, 33.95f, 3, 11.5f);
            DrawCornerLine(33.95f, 38.2f, 11.5f, 3);

            void DrawCornerLine(float x, float y, float width, float height)
            {
                var center = middle + new Vector2(x, y) / PxPerCell * corner;
                DrawLine(list, Rect.Around(center, new Vector2(width, height) / PxPerCell), Matrix3x2.Identity, color);
            }
        }
    }

    private static void DrawLine(DrawList list, Rect area, in Matrix3x2 transform, Color color) =>
        list.DrawNineSlices(LineSprite, area.Grow(list.ViewUnitsPerPixel), list.ViewUnitsPerPixel, transform, color);

    private static Sprite CreateLineSprite()
    {
        // The transparent border gives rotated lines soft edges.
        const int Size = 6;
        var texture = new Texture(Size, Size, "bar");
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
                texture[x, y] = x is 0 or Size - 1 || y is 0 or Size - 1 ? Pixel.White with { A = 0 } : Pixel.White;
        // When a line is stretched, the outer two pixels on each side keep their width: the transparent one and the white one beside it.
        var border = new Vector4(2);
        return new Sprite("bar", texture, relativePivot: default, 1, border);
    }

    private void DrawShadows(DrawList list)
    {
        if (FieldSkin.Current is not { shadowInFrontOfWall: { } front, shadowRightOfWall: { } right }) return;
        // If there are both shadows, the one in front of the wall is longer, so that they meet at the corner.
        if (IsOpen(Below))
        {
            var width = 1 + (IsOpen(Right) ? right.Size.X : 0);
            list.DrawSprite(front, new Rect(Cell.X, Cell.Y - front.Size.Y, width, front.Size.Y), Matrix3x2.Identity, Color.White);
        }
        if (IsOpen(Right)) list.DrawSprite(right, right.Bounds.Move(new Vector2(Cell.X + 1, Cell.Y)), Matrix3x2.Identity, Color.White);
    }
}
