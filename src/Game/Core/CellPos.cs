namespace Lampwarren.Game.Core;

/// <summary>A cell of the world; cell (x, y) covers [x, x + 1) × [y, y + 1) in world units.</summary>
public readonly record struct CellPos(int X, int Y)
{
    public Vector2 Center => new(X + 0.5f, Y + 0.5f);

    /// <summary>The cell under a world point.</summary>
    public static CellPos Of(Vector2 point) => new((int)MathF.Floor(point.X), (int)MathF.Floor(point.Y));

    public static CellPos operator +(CellPos a, CellPos b) => new(a.X + b.X, a.Y + b.Y);
}
