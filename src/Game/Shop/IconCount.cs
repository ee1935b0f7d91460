using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Shop;

/// <summary>A gained amount with its icon, for example "+20". It pops up, rises and fades.</summary>
public sealed class IconCount : UiElement
{
    private const float RiseHeightPx = 70;
    private const float RiseSec = 1.1f;

    public Image icon = null!;
    public Label count = null!;
    public FadeGroup group = null!;

    private Vector2 startPosition;
    private float secondsSinceStart;

    /// <summary>Lets a gained amount and its icon rise from a control. If there is no control, nothing is shown.</summary>
    /// <param name="offsetY">How far above the centre of the control the amount starts.</param>
    public static void RiseAt(Func<IconCount> create, UiRect layer, UiRect? from, Sprite? sprite, string text, float offsetY)
    {
        if (from == null) return;
        var element = create();
        element.Object.SetParent(layer.Object);
        element.startPosition = from.GetRectIn(layer).Center - layer.LocalRect.Center + new Vector2(0, offsetY);
        element.icon.Sprite = sprite;
        element.icon.Object.IsActive = sprite != null;
        element.count.Text = text;
        element.AnimateRiseAndFade();
    }

    protected override void OnUpdate()
    {
        secondsSinceStart += Clock.UnscaledDeltaSeconds;
        if (secondsSinceStart < RiseSec) AnimateRiseAndFade();
        else Object.Destroy();
    }

    private void AnimateRiseAndFade()
    {
        var progress = secondsSinceStart / RiseSec;
        Area.Position = startPosition + new Vector2(0, RiseHeightPx * (1 - (1 - progress) * (1 - progress)));
        // Grow a little beyond the normal size, and then return to it. Fade during the last third.
        const float GrowSeconds = 0.12f, ShrinkSeconds = 0.1f, FadeStartProgress = 0.68f, FadeShare = 0.32f;
        var scale = 1f;
        if (secondsSinceStart < GrowSeconds) scale = 0.5f + 0.65f * secondsSinceStart / GrowSeconds;
        else if (secondsSinceStart < GrowSeconds + ShrinkSeconds) scale = 1.15f - 0.15f * (secondsSinceStart - GrowSeconds) / ShrinkSeconds;
        Object.Scale = new Vector2(scale);
        group.Alpha = progress < FadeStartProgress ? 1 : 1 - (progress - FadeStartProgress) / FadeShare;
    }
}
