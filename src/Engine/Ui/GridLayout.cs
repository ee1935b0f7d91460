namespace Lampwarren.Engine.Ui;

/// <summary>Places children row by row in cells of the same size.</summary>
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
        var isX = axis == Axis.X;
        var used = isX ? LengthOf(Math.Min(columns, Members.Length), cell.X, spacing.X) : LengthOf(Rows, cell.Y, spacing.Y);
        var remaining = Area.SizeOn(axis) - used - (isX ? Padding.Width : Padding.Height);
        var start = (isX ? Padding.Left : Padding.Top) + MathF.Round(MathF.Max(remaining, 0) * (isX ? Align.X() : 1 - Align.Y()));
        for (var i = 0; i < Members.Length; i++)
        {
            if (isX) Put(Members[i], axis, start + MathF.Round(i % columns * (cell.X + spacing.X)), cell.X);
            else Put(Members[i], axis, start + MathF.Round(i / columns * (cell.Y + spacing.Y)), cell.Y);
        }
    }

    private static float LengthOf(int count, float each, float gap) => count == 0 ? 0 : count * each + (count - 1) * gap;
}
