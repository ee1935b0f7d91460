/*
 * Copies one boss reward into the images and labels of a tile, which must be assigned before Set
 * is called.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Totem;

/// <summary>Shows one reward that the player gets for beating a boss.</summary>
public sealed class RewardTile : UiElement
{
    public Image fill = null!, icon = null!;
    public Label valueText = null!, nameText = null!, ribbonText = null!;
    public SceneObject ribbon = null!;
    public Color plainFill, tokenFill, plainValue, sureValue;

    public void Set(BossPopup.Reward reward)
    {
        icon.Sprite = reward.Icon;
        fill.Color = reward.IsBossToken ? tokenFill : plainFill;
        valueText.Text = reward.Value;
        valueText.Color = reward.IsDropGuaranteed ? sureValue : plainValue;
        nameText.Text = reward.Name;
        // Only null hides the ribbon. The state is set in both cases, so a tile that is reused for
        // another reward doesn't keep the previous one's ribbon.
        ribbon.IsActive = reward.RibbonText != null;
        PixelUi.SetTextAndShrinkToFit(ribbonText, reward.RibbonText ?? "", size: 18, maxWidth: 92);
    }
}
