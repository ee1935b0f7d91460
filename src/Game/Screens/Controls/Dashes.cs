using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Makes the thin edge of an area look dashed.</summary>
public sealed class Dashes : MeshGraphic
{
    private const float GapLengthPx = 4;
    private const float DashAndGapLengthPx = 10;
    private const float EdgeWidthPx = 2;

    protected override void Paint(Mesh mesh)
    {
        // A solid frame is already drawn under this. Cover parts of it in the colour of the background, so that it looks dashed.
        var area = Area.LocalRect;
        // The area is a square, so the same offsets fit all four sides.
        for (var offset = DashAndGapLengthPx; offset < area.Width - DashAndGapLengthPx; offset += DashAndGapLengthPx)
        {
            mesh.AddQuad(new Rect(area.Left + offset, area.Bottom, GapLengthPx, EdgeWidthPx), Color);
            mesh.AddQuad(new Rect(area.Left + offset, area.Top - EdgeWidthPx, GapLengthPx, EdgeWidthPx), Color);
            mesh.AddQuad(new Rect(area.Left, area.Top - offset - GapLengthPx, EdgeWidthPx, GapLengthPx), Color);
            mesh.AddQuad(new Rect(area.Right - EdgeWidthPx, area.Top - offset - GapLengthPx, EdgeWidthPx, GapLengthPx), Color);
        }
    }
}
