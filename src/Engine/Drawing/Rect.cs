namespace Lampwarren.Engine.Drawing;

/// <summary>A rectangle, given by its lower left corner and its size. The y axis points up.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(X + Width, Y + Height);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public bool IsEmpty => !(Width > 0 && Height > 0);

    public static Rect FromEdges(float left, float bottom, float right, float top) => new(left, bottom, right - left, top - bottom);

    public static Rect Around(Vector2 center, Vector2 size) => new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);

    /// <summary>Whether the point is inside. Points on the left and bottom edge count as inside, those on the right and top edge don't.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public bool Overlaps(in Rect other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    /// <summary>Returns the area that both rectangles cover. If there is none, its width or height is 0.</summary>
    public Rect Intersect(in Rect other)
    {
        var left = MathF.Max(X, other.X);
        var bottom = MathF.Max(Y, other.Y);
        return new Rect(left, bottom, MathF.Max(MathF.Min(Right, other.Right) - left, 0), MathF.Max(MathF.Min(Top, other.Top) - bottom, 0));
    }

    /// <summary>Returns the smallest rectangle that contains both.</summary>
    public Rect Union(in Rect other) => FromEdges(MathF.Min(X, other.X), MathF.Min(Y, other.Y), MathF.Max(Right, other.Right), MathF.Max(Top, other.Top));

    public Rect Grow(float margin) => new(X - margin, Y - margin, Width + 2 * margin, Height + 2 * margin);

    public Rect Move(Vector2 offset) => new(X + offset.X, Y + offset.Y, Width, Height);

    /// <summary>Applies the matrix and returns the smallest upright rectangle that contains the result.</summary>
    public Rect Place(in Matrix3x2 matrix)
    {
        var center = Vector2.Transform(Center, matrix);
        var halfSize = new Vector2(
            (MathF.Abs(matrix.M11) * Width + MathF.Abs(matrix.M21) * Height) / 2,
            (MathF.Abs(matrix.M12) * Width + MathF.Abs(matrix.M22) * Height) / 2);
        return new Rect(center.X - halfSize.X, center.Y - halfSize.Y, halfSize.X * 2, halfSize.Y * 2);
    }
}
