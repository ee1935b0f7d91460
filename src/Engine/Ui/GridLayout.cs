namespace Lampwarren.Engine.Ui;

/// <summary>Cells of one size, row by row, with a fixed number of columns.</summary>
public sealed class GridLayout : LayoutGroup
{
    private Vector2 cell = new(100), spacing;
    private int columns = 1;

    public Vector2 Cell { get => cell; set => Set(ref cell, value); }

    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    public int Columns { get => columns; set => Set(ref columns, Math.Max(value, 1)); }

    private int Rows => (Members.Length + columns - 1) / columns;

    protected override Wish Measure(Axis axis)
    {
        var length = axis == Axis.X ? LengthOf(columns, cell.X, spacing.X) + Padding.Width : LengthOf(Rows, cell.Y, spacing.Y) + Padding.Height;
        return new Wish(length, length);
    }

    protected override void Arrange(Axis axis)
    {
        var x = axis == Axis.X;
        var used = x ? LengthOf(Math.Min(columns, Members.Length), cell.X, spacing.X) : LengthOf(Rows, cell.Y, spacing.Y);
        var over = Area.SizeOn(axis) - used - (x ? Padding.Width : Padding.Height);
        var from = (x ? Padding.Left : Padding.Top) + MathF.Round(MathF.Max(over, 0) * (x ? Align.X() : 1 - Align.Y()));
        for (var i = 0; i < Members.Length; i++)
        {
            if (x) Put(Members[i], axis, from + MathF.Round(i % columns * (cell.X + spacing.X)), cell.X);
            else Put(Members[i], axis, from + MathF.Round(i / columns * (cell.Y + spacing.Y)), cell.Y);
        }
    }

    private static float LengthOf(int count, float each, float gap) => count == 0 ? 0 : count * each + (count - 1) * gap;
}
