namespace Lampwarren.Game.World;

/// <summary>A rectangle of cells: X ≤ x &lt; X + W, Y ≤ y &lt; Y + H.</summary>
public readonly record struct CellRect(int X, int Y, int W, int H)
{
    public bool Has(int x, int y) => x >= X && x < X + W && y >= Y && y < Y + H;

    /// <summary>Whether fewer than <paramref name="distance"/> cells lie between the two rectangles.</summary>
    public bool IsCloserThan(int distance, CellRect other) =>
        X - distance < other.X + other.W && other.X < X + W + distance
        && Y - distance < other.Y + other.H && other.Y < Y + H + distance;
}
