using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A row about something that the next camp level adds or improves, for example a value that grows from 3 to 5.</summary>
public sealed class CampNewRow : UiElement
{
    public Image icon = null!;
    public Label nameText = null!, subText = null!, curText = null!, nextText = null!;
    public SceneObject newTag = null!, arrow = null!;

    /// <param name="isNew">Shows a "new" tag instead of an improvement.</param>
    public void Set(Sprite? sprite, string name, string? subtitle, bool isNew, string? currentValue, string? nextValue)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        nameText.Text = name;
        ShowText(subText, subtitle);
        newTag.IsActive = isNew;
        ShowText(curText, currentValue);
        arrow.IsActive = curText.Object.IsActive;
        ShowText(nextText, nextValue);
    }

    private static void ShowText(Label label, string? text)
    {
        label.Text = text ?? "";
        label.Object.IsActive = !string.IsNullOrEmpty(text);
    }
}
