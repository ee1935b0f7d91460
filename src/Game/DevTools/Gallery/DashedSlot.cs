using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>An empty place: a dashed line painted by code.</summary>
internal sealed class DashedSlot : MeshGraphic
{
    private const float Dash = 6, Step = 10, Width = 2, Corner = 14;

    protected override void Paint(Mesh mesh)
    {
        var area = Area.Local;
        for (var x = area.Left + Corner; x + Dash <= area.Right - Corner + Step; x += Step)
        {
            mesh.Quad(new Rect(x, area.Bottom, Dash, Width), Color);
            mesh.Quad(new Rect(x, area.Top - Width, Dash, Width), Color);
        }
        for (var y = area.Bottom + Corner; y + Dash <= area.Top - Corner + Step; y += Step)
        {
            mesh.Quad(new Rect(area.Left, y, Width, Dash), Color);
            mesh.Quad(new Rect(area.Right - Width, y, Width, Dash), Color);
        }
    }
}
