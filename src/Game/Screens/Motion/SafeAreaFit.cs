/*
 * Converts the safe area into anchors, as shares of the screen size, when the element is enabled
 * and again after that area or the size has changed.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Keeps an element in the safe area of the screen, in which no part of it is cut off.</summary>
public sealed class SafeAreaFit : UiElement
{
    private Rect appliedSafeArea;
    private (int Width, int Height) appliedScreenSize;

    protected override void OnEnabled() => ApplySafeArea();

    protected override void OnUpdate()
    {
        if (appliedSafeArea != Screen.SafeArea || appliedScreenSize != (Screen.Width, Screen.Height)) ApplySafeArea();
    }

    private void ApplySafeArea()
    {
        (appliedSafeArea, appliedScreenSize) = (Screen.SafeArea, (Screen.Width, Screen.Height));
        // Avoids a division by zero. The size is already stored, so the next attempt waits for a
        // change.
        if (appliedScreenSize.Width <= 0 || appliedScreenSize.Height <= 0) return;
        var whole = new Vector2(appliedScreenSize.Width, appliedScreenSize.Height);
        // If the height is 2000, a safe area from 100 to 1900 gives the vertical anchors 0.05 and
        // 0.95.
        Area.SetAnchors(appliedSafeArea.Min / whole, appliedSafeArea.Max / whole, Area.Pivot);
        Area.LowerLeftFromAnchor = Area.UpperRightFromAnchor = Vector2.Zero;
    }
}
