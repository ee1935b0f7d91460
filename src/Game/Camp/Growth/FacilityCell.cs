using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A station of the camp with a line of text and a tag. No screen uses this cell at the moment.</summary>
public sealed class FacilityCell : UiElement
{
    public Label nameText = null!, lineText = null!;
    public Image? edge, icon;
    public TagChip? tag;
    public FadeGroup group = null!;

    public void Set(Sprite? sprite, string name, string? detail, bool wasImproved, string? tagText, bool isNotBuilt)
    {
        // The cell shows a station of the camp, such as the furnace. It is highlighted if the last level-up has improved the station.
        icon?.Object.IsActive = sprite != null;
        icon?.Sprite = sprite;
        nameText.Text = name;
        lineText.Text = detail ?? "";
        lineText.Object.IsActive = !string.IsNullOrEmpty(detail);
        lineText.Color = wasImproved ? PixelUi.Good : PixelUi.Soft;
        edge?.Color = wasImproved ? PixelUi.Good : PixelUi.BoxEdge;
        tag?.Object.IsActive = !string.IsNullOrEmpty(tagText);
        if (!string.IsNullOrEmpty(tagText)) tag?.Set(tagText);
        group.Alpha = isNotBuilt ? 0.6f : 1;
    }
}
