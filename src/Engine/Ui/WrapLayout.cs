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
        // The members are placed horizontally before their heights are measured, so the number of lines is known here.
        if (axis == Axis.Y)
        {
            lineHeight = 0;
            foreach (var member in Members) lineHeight = MathF.Max(lineHeight, GetPreferredLength(member, Axis.Y));
            var height = Padding.Height + lineCount * lineHeight + Math.Max(lineCount - 1, 0) * spacing.Y;
            return new LengthRequest(height, height);
        }
        var width = Padding.Width;
        foreach (var member in Members) width += GetPreferredLength(member, Axis.X) + spacing.X;
        return new LengthRequest(0, width);
    }

    // While it places the members horizontally, this also counts the lines. The vertical pass finds the same lines again.
    protected override void Arrange(Axis axis)
    {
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
