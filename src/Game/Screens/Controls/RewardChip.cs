using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>One reward: a picture with its count, or a few words.</summary>
public sealed class RewardChip : UiElement
{
    public Image? fill;
    public Image icon = null!;
    public Label count = null!;
    public Label? plain;
    public Color normalFill = Color.White, gearFill = Color.White;
    public Color normalCount = Color.White, doubleCount = new(1, 0.92156863f, 0.015686275f);

    /// <summary>Painted faces; none leaves the picture of <see cref="fill"/> as it is.</summary>
    public Sprite? normalFace, gearFace;

    public void Set(Sprite? sprite, string? n, bool gear, bool doubled = false)
    {
        Fill(gear);
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        count.Object.IsActive = !string.IsNullOrEmpty(n);
        count.Text = n ?? "";
        count.Color = doubled ? doubleCount : normalCount;
        if (plain != null) plain.Object.IsActive = false;
    }

    public void SetText(string text)
    {
        Fill(false);
        icon.Object.IsActive = count.Object.IsActive = false;
        if (plain == null) return;
        plain.Object.IsActive = true;
        plain.Text = text;
    }

    private void Fill(bool gear)
    {
        if (fill == null) return;
        fill.Color = gear ? gearFill : normalFill;
        fill.Sprite = (gear ? gearFace : normalFace) ?? fill.Sprite;
    }
}
