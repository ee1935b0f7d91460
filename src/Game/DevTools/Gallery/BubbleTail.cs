using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>The point of a bubble, stepped like its corners; it covers the bubble's rim where it joins.</summary>
internal sealed class BubbleTail : MeshGraphic
{
    private const int Rows = 7, Dot = 2;

    public bool up;
    public Color edge;

    protected override void Paint(Mesh mesh)
    {
        for (var row = 0; row < Rows; row++)
        {
            var half = (Rows - row) * Dot;
            var y = up ? row * Dot - Dot : -row * Dot;
            mesh.Quad(new Rect(-half, y, half * 2, Dot), edge);
            if (half > Dot) mesh.Quad(new Rect(-half + Dot, y, half * 2 - 2 * Dot, Dot), Color);
        }
    }
}
