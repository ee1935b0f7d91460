/*
 * Paints one end of a ribbon as plain triangles. Paint lays a full-size flag in the edge colour, a
 * smaller one over it in the graphic's own colour, so that a rim stays visible, and then the
 * darker fold.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>A notched end of a ribbon with the fold that goes behind it.</summary>
internal sealed class RibbonEnd : MeshGraphic
{
    private const float Notch = 16, Fold = 24, Rim = 2;

    /// <summary>The left end; the right one is the same, mirrored.</summary>
    public bool left;
    public Color edge;

    protected override void Paint(Mesh mesh)
    {
        var area = Area.Local;
        Flag(0, edge);
        Flag(Rim, Color);
        var fold = Color.Lerp(edge, Color.Black, 0.4f);
        mesh.Triangle(At(area.Width - Fold, 20, fold), At(area.Width, 20, fold), At(area.Width, 0, fold));

        // With inset 2 the outer corners move in by 4 and the notch point goes from 16 to 18. The
        // inner side keeps the full width, so no rim shows there.
        void Flag(float inset, Color color)
        {
            var middle = area.Height / 2;
            var point = At(Notch + inset, middle, color);
            var (low, high) = (At(inset * 2, inset, color), At(inset * 2, area.Height - inset, color));
            var (lowEnd, highEnd) = (At(area.Width, inset, color), At(area.Width, area.Height - inset, color));
            mesh.Triangle(low, lowEnd, point);
            mesh.Triangle(point, lowEnd, highEnd);
            mesh.Triangle(point, highEnd, high);
        }

        // Counts x from the outer end inwards, which is what mirrors the right end.
        int At(float x, float y, Color color) => mesh.Add(new Vector2(left ? area.Left + x : area.Right - x, area.Bottom + y), color);
    }
}
