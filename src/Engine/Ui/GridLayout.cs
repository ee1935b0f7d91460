/*
 * Derives each member's cell from its index alone: the remainder by the column count gives the
 * column, the quotient the row. Measure asks for the whole grid's length on an axis, and Arrange
 * then shares out whatever space the area really has. Both add up cells with GetTotalLength.
 */
namespace Lampwarren.Engine.Ui;

/// <summary>Places children row by row in cells of the same size.</summary>
public sealed class GridLayout : LayoutGroup
{
    private Vector2 cellSize = new(100), spacing;
    private int columnCount = 1;

    public Vector2 CellSize { get => cellSize; set => SetAndRequestLayout(ref cellSize, value); }

    public Vector2 Spacing { get => spacing; set => SetAndRequestLayout(ref spacing, value); }

    /// <summary>
    /// At least 1, because the row and column calculations divide by it.
    /// </summary>
    public int ColumnCount { get => columnCount; set => SetAndRequestLayout(ref columnCount, Math.Max(value, 1)); }

    /// <summary>
    /// Rounds up, so 7 members in 3 columns give (7 + 2) / 3 = 3 rows.
    /// </summary>
    private int RowCount => (Members.Length + columnCount - 1) / columnCount;

    protected override LengthRequest Measure(Axis axis)
    {
        var length = axis == Axis.X
            ? GetTotalLength(columnCount, cellSize.X, spacing.X) + Padding.Width
            : GetTotalLength(RowCount, cellSize.Y, spacing.Y) + Padding.Height;
        return new LengthRequest(length, length);
    }

    protected override void Arrange(Axis axis)
    {
        if (axis == Axis.X) ArrangeColumns();
        else ArrangeRows();
    }

    private void ArrangeColumns()
    {
        // Unlike Measure, counts only occupied columns, so that a single unfilled row is still
        // aligned as a block.
        var used = GetTotalLength(Math.Min(columnCount, Members.Length), cellSize.X, spacing.X);
        var remaining = Area.GetLength(Axis.X) - used - Padding.Width;
        // Without the lower limit of 0, a grid that is too wide would start left of its padding.
        var left = Padding.Left + MathF.Round(MathF.Max(remaining, 0) * Align.GetXShare());
        for (var i = 0; i < Members.Length; i++)
            PlaceMember(Members[i], Axis.X, left + MathF.Round(i % columnCount * (cellSize.X + spacing.X)), cellSize.X);
    }

    private void ArrangeRows()
    {
        var remaining = Area.GetLength(Axis.Y) - GetTotalLength(RowCount, cellSize.Y, spacing.Y) - Padding.Height;
        // A share of 1 leaves no extra space above the rows.
        var top = Padding.Top + MathF.Round(MathF.Max(remaining, 0) * (1 - Align.GetYShare()));
        for (var i = 0; i < Members.Length; i++)
            PlaceMember(Members[i], Axis.Y, top + MathF.Round(i / columnCount * (cellSize.Y + spacing.Y)), cellSize.Y);
    }

    /// <summary>
    /// The check for 0 avoids a negative length of one gap.
    /// </summary>
    private static float GetTotalLength(int count, float each, float gap) => count == 0 ? 0 : count * each + (count - 1) * gap;
}
