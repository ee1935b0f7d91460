using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Keeps a rectangle within the part of the screen where nothing is cut off.</summary>
public sealed class SafeAreaFit : UiElement
{
    private Rect last;
    private (int Width, int Height) size;

    protected override void OnEnabled() => Apply();

    protected override void OnUpdate()
    {
        if (last != Screen.SafeArea || size != (Screen.Width, Screen.Height)) Apply();
    }

    private void Apply()
    {
        (last, size) = (Screen.SafeArea, (Screen.Width, Screen.Height));
        if (size.Width <= 0 || size.Height <= 0) return;
        var whole = new Vector2(size.Width, size.Height);
        Area.SetAnchors(last.Min / whole, last.Max / whole, Area.Pivot);
        Area.OffsetMin = Area.OffsetMax = Vector2.Zero;
    }
}
