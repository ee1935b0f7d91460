using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Covers parts of a thin edge in the colour of the background, so that it looks like a dashed line.</summary>
public sealed class Dashes : MeshGraphic
{
    private const float Length = 4, Step = 10, Width = 2;

    protected override void Paint(Mesh mesh)
    {
        var area = Area.LocalRect;
        for (var at = Step; at < area.Width - Step; at += Step)
        {
            mesh.AddQuad(new Rect(area.Left + at, area.Bottom, Length, Width), Color);
            mesh.AddQuad(new Rect(area.Left + at, area.Top - Width, Length, Width), Color);
            mesh.AddQuad(new Rect(area.Left, area.Top - at - Length, Width, Length), Color);
            mesh.AddQuad(new Rect(area.Right - Width, area.Top - at - Length, Width, Length), Color);
        }
    }
}
