using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A station with a line about it and a tag.</summary>
public sealed class FacilityCell : UiElement
{
    public Label nameText = null!, lineText = null!;
    public Image? edge, icon;
    public TagChip? tag;
    public FadeGroup group = null!;

    /// <param name="sprite">Its picture, if any.</param>
    /// <param name="name">What it is.</param>
    /// <param name="line">About it; none hides the line.</param>
    /// <param name="up">It has just become better.</param>
    /// <param name="tagText">None hides the tag.</param>
    /// <param name="dim">It isn't there yet.</param>
    public void Set(Sprite? sprite, string name, string? line, bool up, string? tagText, bool dim)
    {
        icon?.Object.IsActive = sprite != null;
        icon?.Sprite = sprite;
        nameText.Text = name;
        lineText.Text = line ?? "";
        lineText.Object.IsActive = !string.IsNullOrEmpty(line);
        lineText.Color = up ? PixelUi.Good : PixelUi.Soft;
        edge?.Color = up ? PixelUi.Good : PixelUi.BoxEdge;
        tag?.Object.IsActive = !string.IsNullOrEmpty(tagText);
        if (!string.IsNullOrEmpty(tagText)) tag?.Set(tagText);
        group.Alpha = dim ? 0.6f : 1;
    }
}
