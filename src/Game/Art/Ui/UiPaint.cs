using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Art.Ui;

/// <summary>Shows a small vector drawing on a screen. A callback paints it. The result is kept until it has to change.</summary>
public sealed class UiPaint : MeshGraphic
{
    private Action<UiPainter>? painter;

    public Action<UiPainter>? Painter
    {
        get => painter;
        set
        {
            painter = value;
            RequestRepaint();
        }
    }

    /// <summary>True to call the painter again in every frame.</summary>
    public bool Animate { get; set; }

    protected override void OnUpdate()
    {
        if (Animate) RequestRepaint();
    }

    protected override void Paint(Mesh mesh)
    {
        if (painter == null) return;
        UiPainter.Shared.Begin(mesh, Area.LocalRect, Color);
        painter(UiPainter.Shared);
    }
}
