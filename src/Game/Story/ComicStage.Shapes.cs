using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Story;

// What everything on the stage is drawn with.
public abstract partial class ComicStage
{
    /// <summary>Design pixels in a unit of a sprite: a painted dot is two of them.</summary>
    private const float Unit = 86.4f;

    private readonly Mesh mesh = new("comic");

    protected static Sprite? Art(string name) => AtlasManager.Instance.Find(name);

    protected static Color Hex(string code) => Color.Parse(code);

    /// <summary>A picture around a point, whatever it stands on. It is squashed after it was turned.</summary>
    /// <param name="s">Nothing is drawn without one.</param>
    /// <param name="cx">Its middle.</param>
    /// <param name="cy">The same.</param>
    /// <param name="w">Mirrored when it is below 0.</param>
    /// <param name="h">Its height.</param>
    /// <param name="c">Multiplies the picture.</param>
    /// <param name="additive">Adds its light.</param>
    /// <param name="rot">Clockwise, in radians.</param>
    /// <param name="squash">Along the page's height.</param>
    protected void Quad(Sprite? s, float cx, float cy, float w, float h, Color c, bool additive = false, float rot = 0, float squash = 1)
    {
        if (s == null || c.A <= 0) return;
        var (sin, cos) = MathF.SinCos(-rot);
        var side = w < 0 ? -1 : 1;
        var place = new Matrix3x2(side * cos, side * sin * squash, -sin, cos * squash, 0, 0) { Translation = W(cx, cy) };
        if (additive) list.Material = Material.Additive;
        list.Sprite(s, new Rect(-MathF.Abs(w) / 2, -h / 2, MathF.Abs(w), h), place, c);
        list.Material = null;
    }

    /// <summary>A picture as large as it is painted, standing on a point.</summary>
    protected void Img(Sprite? s, float x, float y, float alpha = 1, bool flip = false, bool additive = false, float scale = 1)
    {
        if (s == null) return;
        var size = s.Size * Unit * scale;
        Quad(s, x, y - size.Y / 2, flip ? -size.X : size.X, size.Y, Color.White.WithAlpha(alpha), additive);
    }

    protected void Rect(float x, float y, float w, float h, Color c)
    {
        if (c.A > 0) list.Rectangle(new Rect(0, -h, w, h), Matrix3x2.CreateTranslation(W(x, y)), c);
    }

    /// <summary>Over the whole panel.</summary>
    protected void Shade(Color c, float a) => Rect(PX, PY, PW, PH, c.WithAlpha(a));

    protected void Ellipse(float cx, float cy, float rx, float ry, Color c)
    {
        if (rx <= 0 || ry <= 0 || c.A <= 0) return;
        if (rx < 24)
        {
            Quad(FxSprites.Circle, cx, cy, 2 * rx, 2 * ry, c);
            return;
        }
        mesh.Clear();
        AddRing(rx, ry, 0, 1, c, c, Math.Clamp((int)(MathF.Max(rx, ry) / 5), 24, 96));
        Show(cx, cy);
    }

    protected void Glow(float cx, float cy, float rx, float ry, Color c, float a) =>
        Quad(FxSprites.SoftGlow, cx, cy, 2 * rx, 2 * ry, c.WithAlpha(a));

    /// <summary>From one colour at the top to another below.</summary>
    protected void VGrad(float x, float y, float w, float h, Color top, Color bottom)
    {
        mesh.Clear();
        Patch(default, top, new(w, 0), top, new(w, h), bottom, new(0, h), bottom);
        Show(x, y);
    }

    /// <summary>A colour that fades out downwards.</summary>
    protected void VGradTop(float x, float y, float w, float h, Color top) => VGrad(x, y, w, h, top, top.WithAlpha(0));

    /// <summary>A straight line of light or a crack.</summary>
    protected void Line(Vector2 from, Vector2 to, float width, Color c)
    {
        var way = to - from;
        var across = new Vector2(-way.Y, way.X) / MathF.Max(way.Length(), 1e-3f) * width / 2;
        mesh.Clear();
        Patch(from - across, c, to - across, c, to + across, c, from + across, c);
        Show(0, 0);
    }

    /// <summary>Part of a disc between two shares of its radius. Rings that touch need the same number of steps.</summary>
    private void AddRing(float rx, float ry, float from, float to, Color inner, Color outer, int steps)
    {
        var first = mesh.Vertices.Length;
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / steps);
            Corner(new Vector2(rx * cos, ry * sin) * from, inner);
            Corner(new Vector2(rx * cos, ry * sin) * to, outer);
            if (i == 0) continue;
            var at = first + 2 * i;
            mesh.AddTriangle(at - 2, at - 1, at + 1);
            mesh.AddTriangle(at - 2, at + 1, at);
        }
    }

    /// <summary>Four corners in turn, each in its colour.</summary>
    private void Patch(Vector2 a, Color ca, Vector2 b, Color cb, Vector2 c, Color cc, Vector2 d, Color cd)
    {
        var first = mesh.Vertices.Length;
        Corner(a, ca);
        Corner(b, cb);
        Corner(c, cc);
        Corner(d, cd);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }

    private void Corner(Vector2 p, Color c) => mesh.AddVertex(p with { Y = -p.Y }, c);

    private void Show(float x, float y, bool additive = false)
    {
        if (additive) list.Material = Material.Additive;
        list.Mesh(mesh, Matrix3x2.CreateTranslation(W(x, y)), Color.White);
        list.Material = null;
    }
}
