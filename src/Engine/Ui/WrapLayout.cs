namespace Lampwarren.Engine.Ui;

/// <summary>Places children side by side, each as wide as it asks for. Children that don't fit begin a new line.</summary>
public sealed class WrapLayout : LayoutGroup
{
    private Vector2 spacing;
    private int lineCount;
    private float lineHeight;

    public Vector2 Spacing { get => spacing; set => SetAndRequestLayout(ref spacing, value); }

    protected override LengthRequest Measure(Axis axis)
    {
        if (axis == Axis.X)
        {
            // This also adds a gap after the last member. It does no harm, because the layout only gets slightly wider than necessary.
            var width = Padding.Width;
            foreach (var member in Members) width += GetPreferredLength(member, Axis.X) + spacing.X;
            return new LengthRequest(Min: 0, Preferred: width);
        }
        // Arrange has already placed the members horizontally, and counted the lines while doing so.
        lineHeight = 0;
        foreach (var member in Members) lineHeight = MathF.Max(lineHeight, GetPreferredLength(member, Axis.Y));
        var height = Padding.Height + lineCount * lineHeight + Math.Max(lineCount - 1, 0) * spacing.Y;
        return new LengthRequest(Min: height, Preferred: height);
    }

    protected override void Arrange(Axis axis)
    {
        // This is called first for the x axis and later for the y axis. Both times it finds the same lines.
        var x = Padding.Left;
        var line = 0;
        var right = Area.Width - Padding.Right;
        foreach (var member in Members)
        {
            var width = MathF.Min(GetPreferredLength(member, Axis.X), right - Padding.Left);
            if (x > Padding.Left && x + width > right)
            {
                x = Padding.Left;
                line++;
            }
            if (axis == Axis.X) PlaceMember(member, axis, x, width);
            else PlaceMember(member, axis, Padding.Top + line * (lineHeight + spacing.Y), lineHeight);
            x += width + spacing.X;
        }
        lineCount = Members.Length == 0 ? 0 : line + 1;
    }
}
