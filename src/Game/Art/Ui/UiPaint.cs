using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Art.Ui;

/// <summary>A small vector picture within a screen, painted by a callback and kept until it has to change.</summary>
public sealed class UiPaint : MeshGraphic
{
    private Action<UiPainter>? painter;

    public Action<UiPainter>? Painter
    {
        get => painter;
        set
        {
            painter = value;
            Repaint();
        }
    }

    /// <summary>Paints anew in every frame.</summary>
    public bool Animate { get; set; }

    protected override void OnUpdate()
    {
        if (Animate) Repaint();
    }

    protected override void Paint(Mesh mesh)
    {
        if (painter == null) return;
        UiPainter.Shared.Begin(mesh, Area.LocalRect, Color);
        painter(UiPainter.Shared);
    }
}
