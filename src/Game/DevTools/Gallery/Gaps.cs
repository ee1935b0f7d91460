/*
 * Paints short quads in Color over all four sides of its area, so that a solid edge beneath shows
 * only between them; Color has to match the fill next to it.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Gaps over a thin edge, which turn it into a dashed line.</summary>
internal sealed class Gaps : MeshGraphic
{
    /// <summary>
    /// A gap of 4 in each step of 10 leaves dashes of 6.
    /// </summary>
    private const float Length = 4, Step = 10, Width = 2;

    protected override void Paint(Mesh mesh)
    {
        var area = Area.Local;
        // Beginning and ending a step from the corners leaves them solid.
        for (var at = Step; at < area.Width - Step; at += Step)
        {
            mesh.Quad(new Rect(area.Left + at, area.Bottom, Length, Width), Color);
            mesh.Quad(new Rect(area.Left + at, area.Top - Width, Length, Width), Color);
            mesh.Quad(new Rect(area.Left, area.Top - at - Length, Width, Length), Color);
            mesh.Quad(new Rect(area.Right - Width, area.Top - at - Length, Width, Length), Color);
        }
    }
}
