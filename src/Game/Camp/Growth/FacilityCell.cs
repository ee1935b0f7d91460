using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A station with a line of text and a tag. The camp's present screen doesn't use this cell.</summary>
public sealed class FacilityCell : UiElement
{
    public Label nameText = null!, lineText = null!;
    public Image? edge, icon;
    public TagChip? tag;
    public FadeGroup group = null!;

    /// <param name="sprite">Icon, or null.</param>
    /// <param name="name">Name of the station.</param>
    /// <param name="line">Text below the name, or null.</param>
    /// <param name="wasImproved">Highlights a station that the last level-up has improved.</param>
    /// <param name="tagText">Text of the tag, or null.</param>
    /// <param name="isMissing">Fades out a station that doesn't exist yet.</param>
    public void Set(Sprite? sprite, string name, string? line, bool wasImproved, string? tagText, bool isMissing)
    {
        icon?.Object.IsActive = sprite != null;
        icon?.Sprite = sprite;
        nameText.Text = name;
        lineText.Text = line ?? "";
        lineText.Object.IsActive = !string.IsNullOrEmpty(line);
        lineText.Color = wasImproved ? PixelUi.Good : PixelUi.Soft;
        edge?.Color = wasImproved ? PixelUi.Good : PixelUi.BoxEdge;
        tag?.Object.IsActive = !string.IsNullOrEmpty(tagText);
        if (!string.IsNullOrEmpty(tagText)) tag?.Set(tagText);
        group.Alpha = isMissing ? 0.6f : 1;
    }
}
