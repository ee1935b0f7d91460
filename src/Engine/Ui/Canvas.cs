using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Shows the UI nodes below it over the finished world, in design pixels: 750 across, (0, 0) at the lower left. A canvas
/// within another one is drawn in its place there, or on its own when <see cref="OverridesOrder"/> is set. What is drawn
/// last is tapped first.
/// </summary>
public sealed partial class Canvas : ScreenLayer
{
    /// <summary>Design pixels for each unit of a sprite's natural size.</summary>
    public const float UnitSize = 86.4f;

    private UiRect? area;

    public UiRect Area => area ??= Object.GetOrAdd<UiRect>();

    /// <summary>Sorts by its own order against all canvases although it stands within another.</summary>
    public bool OverridesOrder { get; set; }

    protected internal override Rect View => new(0, 0, Screen.DesignWidth, Screen.DesignHeight);

    private bool IsOnItsOwn => OverridesOrder || Area.Parent == null;

    protected override void OnCreated() => FitScreen();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FitScreen();
        Screen.Resized += FitScreen;
        Open.Add(this);
        UiLayout.Attend();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Screen.Resized -= FitScreen;
        Open.Remove(this);
    }

    private void FitScreen()
    {
        if (Area.Parent != null) return;
        Area.Hold(Vector2.Zero, Vector2.Zero, Vector2.Zero);
        Area.Size = View.Size;
    }
}
