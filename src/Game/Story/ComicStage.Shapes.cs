using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Story;

// Basic shapes and sprites with which the pictures are painted.
public abstract partial class ComicStage
{
    /// <summary>Design pixels per unit of a sprite's size. A unit has 43.2 art pixels, and in a comic each covers two design pixels.</summary>
    protected const float PxPerWorldUnit = 86.4f;

    private readonly Mesh mesh = new("comic");

    protected static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    protected static Color Hex(string code) => Color.Parse(code);

    /// <summary>Draws a sprite around a point. The sprite is rotated first and squashed afterwards.</summary>
    /// <param name="w">Width. A negative width mirrors the sprite.</param>
    /// <param name="rot">Rotation in radians, clockwise.</param>
    /// <param name="yScale">Factor for the height after the rotation.</param>
    protected void Quad(Sprite? sprite, float cx, float cy, float w, float h, Color tint, bool additive = false, float rot = 0, float yScale = 1)
    {
        if (sprite == null || tint.A <= 0) return;
        // Y points up in the picture, so a clockwise rotation is negative.
        var (sin, cos) = MathF.SinCos(-rot);
        var mirror = w < 0 ? -1 : 1;
        // Where the right side and the top of the sprite point to.
        Vector2 right = new(mirror * cos, mirror * sin * yScale), top = new(-sin, cos * yScale);
        var place = new Matrix3x2(right.X, right.Y, top.X, top.Y, 0, 0) { Translation = PageToPicture(cx, cy) };
        if (additive) drawList.Material = Material.Additive;
        drawList.DrawSprite(sprite, new Rect(-MathF.Abs(w) / 2, -h / 2, MathF.Abs(w), h), place, tint);
        drawList.Material = null;
    }

    /// <summary>Draws a sprite in its own size. The point is the centre of its lower edge.</summary>
    protected void Img(Sprite? sprite, float x, float y, float alpha = 1, bool flip = false, bool additive = false, float scale = 1)
    {
        if (sprite == null) return;
        var size = sprite.Size * PxPerWorldUnit * scale;
        Quad(sprite, x, y - size.Y / 2, flip ? -size.X : size.X, size.Y, Color.White.WithAlpha(alpha), additive);
    }

    protected void Rect(float x, float y, float w, float h, Color color)
    {
        if (color.A > 0) drawList.DrawRectangle(new Rect(0, -h, w, h), Matrix3x2.CreateTranslation(PageToPicture(x, y)), color);
    }

    /// <summary>Covers the whole picture with a colour.</summary>
    protected void Shade(Color color, float opacity) => Rect(PictureLeft, PictureTop, PictureWidth, PictureHeight, color.WithAlpha(opacity));

    protected void Ellipse(float cx, float cy, float rx, float ry, Color color)
    {
        if (rx <= 0 || ry <= 0 || color.A <= 0) return;
        // For a small ellipse, a sprite looks good enough and is faster.
        if (rx < 24)
        {
            Quad(FxSprites.Circle, cx, cy, 2 * rx, 2 * ry, color);
            return;
        }
        mesh.Clear();
        // An ellipse is a ring without a hole.
        AddRing(rx, ry, innerShare: 0, outerShare: 1, color, color, steps: Math.Clamp((int)(MathF.Max(rx, ry) / 5), 24, 96));
        DrawFilledMesh(cx, cy);
    }

    protected void Glow(float cx, float cy, float rx, float ry, Color color, float opacity) =>
        Quad(FxSprites.SoftGlow, cx, cy, 2 * rx, 2 * ry, color.WithAlpha(opacity));

    /// <summary>Fills a rectangle with a gradient from top to bottom.</summary>
    protected void VGrad(float x, float y, float w, float h, Color top, Color bottom)
    {
        mesh.Clear();
        AddQuad(default, top, new(w, 0), top, new(w, h), bottom, new(0, h), bottom);
        DrawFilledMesh(x, y);
    }

    protected void FillPicture(Color top, Color bottom) => VGrad(PictureLeft, PictureTop, PictureWidth, PictureHeight, top, bottom);

    /// <summary>Fills a rectangle with a colour that fades out towards the bottom.</summary>
    protected void VGradTop(float x, float y, float w, float h, Color top) => VGrad(x, y, w, h, top, top.WithAlpha(0));

    protected void DrawLine(Vector2 from, Vector2 to, float width, Color color)
    {
        var way = to - from;
        var across = new Vector2(-way.Y, way.X) / MathF.Max(way.Length(), 1e-3f) * width / 2;
        mesh.Clear();
        AddQuad(from - across, color, to - across, color, to + across, color, from + across, color);
        DrawFilledMesh(0, 0);
    }

    /// <summary>
    /// Adds a ring to the mesh. Its inner and outer radius are fractions of rx and ry. Rings that touch need the same number of
    /// steps, otherwise gaps appear between them.
    /// </summary>
    private void AddRing(float rx, float ry, float innerShare, float outerShare, Color innerColor, Color outerColor, int steps)
    {
        var first = mesh.Vertices.Length;
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / steps);
            AddCorner(new Vector2(rx * cos, ry * sin) * innerShare, innerColor);
            AddCorner(new Vector2(rx * cos, ry * sin) * outerShare, outerColor);
            if (i == 0) continue;
            // Connect the last two corners with the two before them.
            var at = first + 2 * i;
            mesh.AddTriangle(at - 2, at - 1, at + 1);
            mesh.AddTriangle(at - 2, at + 1, at);
        }
    }

    private void AddQuad(Vector2 a, Color ca, Vector2 b, Color cb, Vector2 c, Color cc, Vector2 d, Color cd)
    {
        var first = mesh.Vertices.Length;
        AddCorner(a, ca);
        AddCorner(b, cb);
        AddCorner(c, cc);
        AddCorner(d, cd);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }

    private void AddCorner(Vector2 position, Color color) => mesh.AddVertex(position with { Y = -position.Y }, color);

    private void DrawFilledMesh(float x, float y, bool additive = false)
    {
        if (additive) drawList.Material = Material.Additive;
        drawList.DrawMesh(mesh, Matrix3x2.CreateTranslation(PageToPicture(x, y)), Color.White);
        drawList.Material = null;
    }
}
