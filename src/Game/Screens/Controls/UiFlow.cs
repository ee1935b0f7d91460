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
        var height = PlaceChildrenAndGetHeight(axis: null);
        return new LengthRequest(height, height);
    }

    protected override void Arrange(Axis axis) => PlaceChildrenAndGetHeight(axis);

    /// <summary>Sets the position and size of all children along one axis. Without an axis, it only returns the height.</summary>
    private float PlaceChildrenAndGetHeight(Axis? axis)
    {
        float x = 0, y = 0, rowHeight = 0;
        foreach (var member in Members)
        {
            // The call for X comes first and sets the widths. Heights of texts depend on them, so they are only right in the call for Y.
            var (width, height) = (GetPreferredLength(member, Axis.X), GetPreferredLength(member, Axis.Y));
            if (x > 0 && x + width > Area.Width)
            {
                y += rowHeight + spacing;
                x = rowHeight = 0;
            }
            if (axis == Axis.X) PlaceMember(member, Axis.X, x, width);
            if (axis == Axis.Y) PlaceMember(member, Axis.Y, y, height);
            x += width + spacing;
            rowHeight = MathF.Max(rowHeight, height);
        }
        return y + rowHeight;
    }
}
