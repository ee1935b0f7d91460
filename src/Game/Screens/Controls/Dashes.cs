using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Covers parts of a thin edge in the colour of the background, so that it looks like a dashed line.</summary>
public sealed class Dashes : MeshGraphic
{
    private const float GapLength = 4, GapInterval = 10, EdgeWidth = 2;

    protected override void Paint(Mesh mesh)
    {
        var area = Area.LocalRect;
        for (var at = GapInterval; at < area.Width - GapInterval; at += GapInterval)
        {
            mesh.AddQuad(new Rect(area.Left + at, area.Bottom, GapLength, EdgeWidth), Color);
            mesh.AddQuad(new Rect(area.Left + at, area.Top - EdgeWidth, GapLength, EdgeWidth), Color);
            mesh.AddQuad(new Rect(area.Left, area.Top - at - GapLength, EdgeWidth, GapLength), Color);
            mesh.AddQuad(new Rect(area.Right - EdgeWidth, area.Top - at - GapLength, EdgeWidth, GapLength), Color);
        }
    }
}
