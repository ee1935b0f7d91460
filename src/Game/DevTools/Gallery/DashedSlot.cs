/*
 * Covers pieces of an edge drawn beneath it, on all four sides, with quads in Color, which has to
 * match the surroundings for the edge to look dashed.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Gaps over a thin edge, which turn it into a dashed line.</summary>
internal sealed class DashedSlot : MeshGraphic
{
    private const float Gap = 4, Step = 10, Width = 2;

    protected override void Paint(Mesh mesh)
    {
        var area = Area.Local;
        // Starting one step in keeps the corners whole: a width of 64 gives gaps at 10, 20, 30, 40
        // and 50, and a width of 20 or less gives none.
        for (var at = Step; at < area.Width - Step; at += Step)
        {
            mesh.Quad(new Rect(area.Left + at, area.Bottom, Gap, Width), Color);
            mesh.Quad(new Rect(area.Left + at, area.Top - Width, Gap, Width), Color);
            mesh.Quad(new Rect(area.Left, area.Top - at - Gap, Width, Gap), Color);
            mesh.Quad(new Rect(area.Right - Width, area.Top - at - Gap, Width, Gap), Color);
        }
    }
}
