using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

// Drawing in each of the modes.
public sealed partial class Image
{
    /// <summary>The part of the rectangle that the sprite covers.</summary>
    internal Rect SpriteArea
    {
        get
        {
            var area = Area.LocalRect;
            if (!ShouldKeepAspect || sprite == null || area.IsEmpty) return area;
            var scale = MathF.Min(area.Width / sprite.Size.X, area.Height / sprite.Size.Y);
            return Rect.Around(area.Center, sprite.Size * scale);
        }
    }

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
        var area = SpriteArea;
        if (area.IsEmpty || sprite is { IsAlive: false }) return;
        // Without a sprite, an image that keeps its aspect ratio has no size and shows nothing.
        if (sprite == null && ShouldKeepAspect) return;

        if (Mode == ImageMode.FilledClockwise) DrawFilledClockwise(list, area, place, color);
        else if (Mode == ImageMode.FilledUp) DrawFilledFromBottom(list, area, place, color);
        else if (sprite == null) list.DrawRectangle(area, place, color);
        else if (Mode == ImageMode.Sliced)
        {
            // The middle is hidden behind other images, so it needn't be drawn. But while the image fades, so do the others, and a hole would
            // show through them.
            var leavesOutMiddle = IsMiddleOccluded && color.A >= 1;
            list.DrawNineSlices(sprite, area, GetSpritePixelSizePx(sprite) / SlicedBorderDivisor, place, color, leavesOutMiddle);
        }
        else list.DrawSprite(sprite, area, place, color);
    }

    private void DrawFilledFromBottom(DrawList list, Rect area, in Matrix3x2 place, Color color)
    {
        var share = Math.Clamp(FilledShare, 0, 1);
        var visible = area with { Height = area.Height * share };
        if (sprite == null)
        {
            list.DrawRectangle(visible, place, color);
            return;
        }
        var uv = GetUv(sprite);
        list.DrawTexture(sprite.Texture, uv with { Height = uv.Height * share }, visible, place, color);
    }

    private void DrawFilledClockwise(DrawList list, Rect area, in Matrix3x2 place, Color color)
    {
        Span<Vertex> vertices = stackalloc Vertex[7];
        Span<int> indices = stackalloc int[15];
        var uv = sprite == null ? default : GetUv(sprite);
        // The visible part is the area that the hand of a clock has passed. It is drawn as triangles that all begin in the middle of the image.
        // The hand starts at the top, passes the four corners, and returns to the top. In shares of a whole turn:
        ReadOnlySpan<float> handPositions = [0, 0.125f, 0.375f, 0.625f, 0.875f, 1];
        var lastHandPosition = Math.Clamp(FilledShare, 0, 1);
        var count = 0;
        vertices[count++] = CreateVertex(new Vector2(0.5f));
        foreach (var handPosition in handPositions)
        {
            vertices[count++] = CreateVertex(GetClockHandEndOnUnitSquare(MathF.Min(handPosition, lastHandPosition)));
            if (handPosition >= lastHandPosition) break;
        }
        for (var i = 0; i < count - 2; i++) (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (0, i + 1, i + 2);
        list.DrawTriangles(vertices[..count], indices[..Math.Max((count - 2) * 3, 0)], place, color, sprite?.Texture);

        Vertex CreateVertex(Vector2 share) => new(area.Min + share * area.Size, Color.White, uv.Min + share * uv.Size);
    }

    /// <summary>Returns where a clock hand from the middle of the unit square crosses its edge. 0 and 1 are at the top.</summary>
    private static Vector2 GetClockHandEndOnUnitSquare(float shareOfTurn)
    {
        var (x, y) = MathF.SinCos(shareOfTurn * MathF.Tau);
        return new Vector2(0.5f) + new Vector2(x, y) / (2 * MathF.Max(MathF.Abs(x), MathF.Abs(y)));
    }

    private static Rect GetUv(Sprite sprite)
    {
        var whole = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var (min, size) = (sprite.Area.Min / whole, sprite.Area.Size / whole);
        return new Rect(min.X, min.Y, size.X, size.Y);
    }

    private static float GetSpritePixelSizePx(Sprite sprite) => Canvas.DesignPxPerWorldUnit / sprite.PixelsPerUnit;
}
