using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>Something that the next camp level adds or improves.</summary>
public sealed class CampNewRow : UiElement
{
    public Image icon = null!;
    public Label nameText = null!, subText = null!, curText = null!, nextText = null!;
    public SceneObject newTag = null!, arrow = null!;

    /// <param name="sprite">Icon, or null.</param>
    /// <param name="name">Name of the effect, station or resident.</param>
    /// <param name="sub">Explanation below the name, or null.</param>
    /// <param name="isNew">Shows a "new" tag instead of an improvement.</param>
    /// <param name="currentValue">Present value, or null.</param>
    /// <param name="nextValue">Value at the next level, or null.</param>
    public void Set(Sprite? sprite, string name, string? sub, bool isNew, string? currentValue, string? nextValue)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        nameText.Text = name;
        ShowText(subText, sub);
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
