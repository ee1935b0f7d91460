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

    /// <summary>Shows a gained amount.</summary>
    /// <param name="create">Creates the element.</param>
    /// <param name="layer">Parent of the new element.</param>
    /// <param name="from">The control at which the amount was gained. If it is null, nothing is shown.</param>
    /// <param name="sprite">Icon beside the amount, or null.</param>
    /// <param name="text">The amount.</param>
    /// <param name="offsetY">How far above the centre of <paramref name="from"/> the element starts.</param>
    public static void RiseAt(Func<IconCount> create, UiRect layer, UiRect? from, Sprite? sprite, string text, float offsetY)
    {
        // The amount and its icon rise from the control ("from") at which the player gained something.
        if (from == null) return;
        var element = create();
        element.Object.SetParent(layer.Object);
        element.startPosition = from.GetRectIn(layer).Center - layer.LocalRect.Center + new Vector2(0, offsetY);
        element.icon.Sprite = sprite;
        element.icon.Object.IsActive = sprite != null;
        element.count.Text = text;
        element.UpdateAppearance();
    }

    protected override void OnUpdate()
    {
        secondsSinceStart += Clock.UnscaledDelta;
        if (secondsSinceStart < RiseSec) UpdateAppearance();
        else Object.Destroy();
    }

    private void UpdateAppearance()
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
