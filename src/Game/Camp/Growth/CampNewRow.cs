using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>One thing that the next level changes, or somebody who moves in.</summary>
public sealed class CampNewRow : UiElement
{
    public Image icon = null!;
    public Label nameText = null!, subText = null!, curText = null!, nextText = null!;
    public SceneObject newTag = null!, arrow = null!;

    /// <param name="sprite">Its picture, if any.</param>
    /// <param name="name">What it is.</param>
    /// <param name="sub">What it means, if that needs saying.</param>
    /// <param name="isNew">There was nothing of it before.</param>
    /// <param name="cur">How much there is now.</param>
    /// <param name="next">How much there will be.</param>
    public void Set(Sprite? sprite, string name, string? sub, bool isNew, string? cur, string? next)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        nameText.Text = name;
        Show(subText, sub);
        newTag.IsActive = isNew;
        Show(curText, cur);
        arrow.IsActive = curText.Object.IsActive;
        Show(nextText, next);
    }

    private static void Show(Label label, string? text)
    {
        label.Text = text ?? "";
        label.Object.IsActive = !string.IsNullOrEmpty(text);
    }
}
