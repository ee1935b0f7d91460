using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Children side by side as words in a text: what has no room begins the next row.</summary>
public sealed class UiFlow : LayoutGroup
{
    private float spacing = 5;

    /// <summary>Between neighbours and between rows.</summary>
    public float Spacing { get => spacing; set => SetAndRequestLayout(ref spacing, value); }

    protected override LengthRequest Measure(Axis axis)
    {
        if (axis == Axis.X) return default;
        var height = Flow(null);
        return new LengthRequest(height, height);
    }

    protected override void Arrange(Axis axis) => Flow(axis);

    /// <summary>Returns the height of all rows; without an axis nothing is moved.</summary>
    private float Flow(Axis? placed)
    {
        float x = 0, y = 0, row = 0;
        foreach (var member in Members)
        {
            // Heights aren't known yet while widths are settled, and aren't asked for.
            var (width, height) = (GetPreferredLength(member, Axis.X), GetPreferredLength(member, Axis.Y));
            if (x > 0 && x + width > Area.Width)
            {
                y += row + spacing;
                x = row = 0;
            }
            if (placed is { } axis) PlaceMember(member, axis, axis == Axis.X ? x : y, axis == Axis.X ? width : height);
            x += width + spacing;
            row = MathF.Max(row, height);
        }
        return y + row;
    }
}
