using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Arranges children side by side, like words in a text. A child that doesn't fit begins a new row.</summary>
public sealed class UiFlow : LayoutGroup
{
    private float spacing = 5;

    /// <summary>Distance between neighbours and between rows.</summary>
    public float Spacing { get => spacing; set => SetAndRequestLayout(ref spacing, value); }

    protected override LengthRequest Measure(Axis axis)
    {
        if (axis == Axis.X) return default;
        var height = ArrangeRowsAndGetHeight(axisToPlace: null);
        return new LengthRequest(height, height);
    }

    protected override void Arrange(Axis axis) => ArrangeRowsAndGetHeight(axis);

    private float ArrangeRowsAndGetHeight(Axis? axisToPlace)
    {
        // Without an axis, this only measures and places nothing.
        float x = 0, y = 0, rowHeight = 0;
        foreach (var member in Members)
        {
            // This is called once for each axis. In the first call (X) the heights may still be wrong, but only the second call (Y) uses them.
            var (width, height) = (GetPreferredLength(member, Axis.X), GetPreferredLength(member, Axis.Y));
            if (x > 0 && x + width > Area.Width)
            {
                y += rowHeight + spacing;
                x = rowHeight = 0;
            }
            if (axisToPlace is { } axis) PlaceMember(member, axis, axis == Axis.X ? x : y, axis == Axis.X ? width : height);
            x += width + spacing;
            rowHeight = MathF.Max(rowHeight, height);
        }
        return y + rowHeight;
    }
}
