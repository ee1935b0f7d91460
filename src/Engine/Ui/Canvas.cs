using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Draws its child elements in front of the world. Coordinates are design pixels: 750 across, with (0, 0) at the lower left. A canvas
/// inside another one is drawn as a part of it, unless <see cref="HasOwnDrawingOrder"/> is set. What is drawn last gets taps first.
/// </summary>
public sealed partial class Canvas : ScreenLayer
{
    /// <summary>Design pixels per world unit. Converts the natural size of a sprite, which is in world units.</summary>
    public const float DesignPxPerWorldUnit = 86.4f;

    private UiRect? area;

    public UiRect Area => area ??= Object.GetOrAdd<UiRect>();

    /// <summary>True when a canvas inside another one has its own place in the drawing order of all canvases.</summary>
    public bool HasOwnDrawingOrder { get; set; }

    protected internal override Rect View => new(0, 0, Screen.DesignWidth, Screen.DesignHeight);

    private bool IsDrawnSeparately => HasOwnDrawingOrder || Area.Parent == null;

    protected override void OnCreated() => FitToScreen();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FitToScreen();
        Screen.Resized += FitToScreen;
        EnabledCanvases.Add(this);
        UiLayout.StartUpdatingEveryFrame();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Screen.Resized -= FitToScreen;
        EnabledCanvases.Remove(this);
    }

    private void FitToScreen()
    {
        if (Area.Parent != null) return;
        Area.SetAnchors(Vector2.Zero, Vector2.Zero, Vector2.Zero);
        Area.Size = View.Size;
    }
}
