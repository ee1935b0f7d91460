namespace Lampwarren.Game.World;

/// <summary>A rectangle of cells: X ≤ x &lt; X + Width, Y ≤ y &lt; Y + Height.</summary>
public readonly record struct CellRect(int X, int Y, int Width, int Height)
{
    public bool Contains(int x, int y) => x >= X && x < X + Width && y >= Y && y < Y + Height;

    /// <summary>Whether fewer than <paramref name="distance"/> cells lie between the two rectangles.</summary>
    public bool IsCloserThan(int distance, CellRect other) =>
        X - distance < other.X + other.Width && other.X < X + Width + distance
        && Y - distance < other.Y + other.Height && other.Y < Y + Height + distance;
}
