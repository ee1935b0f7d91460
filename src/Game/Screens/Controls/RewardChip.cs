using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>One reward: an icon with its count, or a short text.</summary>
public sealed class RewardChip : UiElement
{
    public Image? fill;
    public Image icon = null!;
    public Label count = null!;
    public Label? plain;
    public Color normalFill = Color.White, gearFill = Color.White;
    public Color normalCount = Color.White, doubleCount = new(1, 0.92156863f, 0.015686275f);

    /// <summary>Background sprites. With null, <see cref="fill"/> keeps the sprite that it has.</summary>
    public Sprite? normalBackground, gearBackground;

    public void Set(Sprite? sprite, string? countText, bool isGear, bool isDoubled = false)
    {
        SetBackground(isGear);
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        count.Object.IsActive = !string.IsNullOrEmpty(countText);
        count.Text = countText ?? "";
        count.Color = isDoubled ? doubleCount : normalCount;
        // Hide "plain", the text that other rewards show instead of an icon.
        if (plain != null) plain.Object.IsActive = false;
    }

    public void SetText(string text)
    {
        SetBackground(false);
        icon.Object.IsActive = count.Object.IsActive = false;
        if (plain == null) return;
        plain.Object.IsActive = true;
        plain.Text = text;
    }

    private void SetBackground(bool isGear)
    {
        if (fill == null) return;
        fill.Color = isGear ? gearFill : normalFill;
        fill.Sprite = (isGear ? gearBackground : normalBackground) ?? fill.Sprite;
    }
}
