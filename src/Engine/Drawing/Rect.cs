namespace Lampwarren.Engine.Drawing;

/// <summary>A rectangle by its lower left corner and size, y up.</summary>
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
    public bool Empty => !(Width > 0 && Height > 0);

    public static Rect FromEdges(float left, float bottom, float right, float top) =>
        new(left, bottom, right - left, top - bottom);

    public static Rect Around(Vector2 center, Vector2 size) =>
        new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);

    /// <summary>Left and lower edges belong to it, right and upper ones don't.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public bool Overlaps(in Rect other) =>
        X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    /// <summary>What both cover; empty, never negative, when they lie apart.</summary>
    public Rect Intersect(in Rect other)
    {
        var left = MathF.Max(X, other.X);
        var bottom = MathF.Max(Y, other.Y);
        return new Rect(left, bottom, MathF.Max(MathF.Min(Right, other.Right) - left, 0),
            MathF.Max(MathF.Min(Top, other.Top) - bottom, 0));
    }

    /// <summary>The smallest rectangle around both.</summary>
    public Rect Union(in Rect other) => FromEdges(MathF.Min(X, other.X), MathF.Min(Y, other.Y),
        MathF.Max(Right, other.Right), MathF.Max(Top, other.Top));

    public Rect Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);

    public Rect Move(Vector2 by) => new(X + by.X, Y + by.Y, Width, Height);

    /// <summary>The smallest upright rectangle around this one after it was moved, turned and scaled.</summary>
    public Rect Place(in Matrix3x2 by)
    {
        var center = Vector2.Transform(Center, by);
        var half = new Vector2(
            (MathF.Abs(by.M11) * Width + MathF.Abs(by.M21) * Height) / 2,
            (MathF.Abs(by.M12) * Width + MathF.Abs(by.M22) * Height) / 2);
        return new Rect(center.X - half.X, center.Y - half.Y, half.X * 2, half.Y * 2);
    }
}
