namespace Lampwarren.Game.World;

/// <summary>A rectangle of cells: X ≤ x &lt; X + W, Y ≤ y &lt; Y + H.</summary>
public readonly record struct CellRect(int X, int Y, int W, int H)
{
    public bool Has(int x, int y) => x >= X && x < X + W && y >= Y && y < Y + H;

    /// <summary>True when the two rectangles share a cell once this one has grown by a margin on every side.</summary>
    public bool IsCloserThan(int distance, CellRect other) =>
        X - distance < other.X + other.W && other.X < X + W + distance
        && Y - distance < other.Y + other.H && other.Y < Y + H + distance;
}
