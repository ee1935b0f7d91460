using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Makes the thin edge of an area look dashed: it covers parts of the edge with the colour of the background.</summary>
public sealed class Dashes : MeshGraphic
{
    private const float GapLength = 4, GapInterval = 10, EdgeWidth = 2;

    protected override void Paint(Mesh mesh)
    {
        var area = Area.LocalRect;
        for (var offset = GapInterval; offset < area.Width - GapInterval; offset += GapInterval)
        {
            mesh.AddQuad(new Rect(area.Left + offset, area.Bottom, GapLength, EdgeWidth), Color);
            mesh.AddQuad(new Rect(area.Left + offset, area.Top - EdgeWidth, GapLength, EdgeWidth), Color);
            mesh.AddQuad(new Rect(area.Left, area.Top - offset - GapLength, EdgeWidth, GapLength), Color);
            mesh.AddQuad(new Rect(area.Right - EdgeWidth, area.Top - offset - GapLength, EdgeWidth, GapLength), Color);
        }
    }
}
