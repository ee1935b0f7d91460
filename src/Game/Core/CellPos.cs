namespace Lampwarren.Game.Core;

/// <summary>A cell of the cave, 1 world unit wide and high. Its lower left corner is at (X, Y) in world units.</summary>
public readonly record struct CellPos(int X, int Y)
{
    public Vector2 Center => new(X + 0.5f, Y + 0.5f);

    /// <summary>Returns the cell that contains a point in world units.</summary>
    public static CellPos FromPoint(Vector2 point) => new((int)MathF.Floor(point.X), (int)MathF.Floor(point.Y));

    public static CellPos operator +(CellPos a, CellPos b) => new(a.X + b.X, a.Y + b.Y);
}
