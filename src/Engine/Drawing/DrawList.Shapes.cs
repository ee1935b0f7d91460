namespace Lampwarren.Engine.Drawing;

// What can be drawn. Places are matrices into the view; areas are given before them.
public sealed partial class DrawList
{
    /// <summary>The sprite at its natural size around its pivot.</summary>
    public void Sprite(Sprite sprite, in Matrix3x2 place, Color color) => Sprite(sprite, sprite.Bounds, place, color);

    /// <summary>The sprite stretched over an area.</summary>
    public void Sprite(Sprite sprite, Rect area, in Matrix3x2 place, Color color)
    {
        if (deaf || !sprite.Texture.Alive) return;
        Use(sprite.Texture);
        if (sprite.UvStamp != Pages.Order) sprite.Locate();
        Quad(area, sprite.Uv, FullUv, place, color, Look(sprite.Texture, area.Size, sprite.Area.Size, place));
    }

    /// <summary>The sprite over an area, its borders as wide as their pixels say.</summary>
    /// <param name="borderScale">Units for each pixel of the border.</param>
    /// <param name="hollow">Nothing is between the borders, so nothing is drawn there.</param>
    public void Sliced(Sprite sprite, Rect area, float borderScale, in Matrix3x2 place, Color color, bool hollow = false)
    {
        var border = sprite.Border;
        if (border == default)
        {
            Sprite(sprite, area, place, color);
            return;
        }
        if (deaf || !sprite.Texture.Alive || area.Empty) return;
        Use(sprite.Texture);
        if (sprite.UvStamp != Pages.Order) sprite.Locate();
        // Where there is no room for both borders they shrink alike.
        var wide = border * borderScale;
        var shrink = MathF.Min(1, MathF.Min(area.Width / MathF.Max(wide.X + wide.Z, 1e-9f), area.Height / MathF.Max(wide.Y + wide.W, 1e-9f)));
        wide *= shrink;
        Span<float> xs = [area.Left, area.Left + wide.X, area.Right - wide.Z, area.Right];
        Span<float> ys = [area.Bottom, area.Bottom + wide.Y, area.Top - wide.W, area.Top];
        Span<float> us = [0, border.X / sprite.Area.Width, 1 - border.Z / sprite.Area.Width, 1];
        Span<float> vs = [0, border.Y / sprite.Area.Height, 1 - border.W / sprite.Area.Height, 1];
        var uv = sprite.Uv;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var part = Rect.FromEdges(xs[column], ys[row], xs[column + 1], ys[row + 1]);
                if (part.Empty || (hollow && row == 1 && column == 1)) continue;
                var from = new Vector4(uv.X + us[column] * uv.Z, uv.Y + vs[row] * uv.W,
                    (us[column + 1] - us[column]) * uv.Z, (vs[row + 1] - vs[row]) * uv.W);
                var whole = new Vector4((part.X - area.X) / area.Width, (part.Y - area.Y) / area.Height,
                    part.Width / area.Width, part.Height / area.Height);
                var pixels = new Vector2(us[column + 1] - us[column], vs[row + 1] - vs[row]) * sprite.Area.Size;
                Quad(part, from, whole, place, color, Look(sprite.Texture, part.Size, pixels, place));
            }
        }
    }

    /// <summary>A part of a texture, <paramref name="uv"/> from 0 to 1, over an area.</summary>
    public void Picture(Texture texture, Rect uv, Rect area, in Matrix3x2 place, Color color)
    {
        if (deaf || !texture.Alive) return;
        Use(texture);
        var pixels = new Vector2(uv.Width * texture.Width, uv.Height * texture.Height);
        Quad(area, texture.Locate(new Vector4(uv.X, uv.Y, uv.Width, uv.Height)), FullUv, place, color,
            Look(texture, area.Size, pixels, place));
    }

    /// <summary>The whole texture over an area.</summary>
    public void Picture(Texture texture, Rect area, in Matrix3x2 place, Color color) =>
        Picture(texture, new Rect(0, 0, 1, 1), area, place, color);

    /// <summary>A plain rectangle.</summary>
    public void Rectangle(Rect area, in Matrix3x2 place, Color color) => Picture(Texture.White, area, place, color);

    /// <summary>Triangles of your own; without a texture their corners' colours alone.</summary>
    public void Triangles(ReadOnlySpan<Vertex> corners, ReadOnlySpan<int> triangles, in Matrix3x2 place, Color color,
        Texture? texture = null)
    {
        if (deaf || triangles.Length == 0) return;
        texture ??= Values?.GetTexture(MainTexture) ?? Material?.GetTexture(MainTexture) ?? Texture.White;
        if (!texture.Alive) return;
        Use(texture);
        var uv = texture.Locate(new Vector4(0, 0, 1, 1));
        var look = texture.Smooth ? SmoothLook(texture) : Look(texture, corners, triangles, place);
        if (texture == Texture.White) uv = new Vector4(uv.X + uv.Z / 2, uv.Y + uv.W / 2, 0, 0);
        var first = vertexCount;
        var firstIndex = indexCount;
        Reserve(corners.Length, triangles.Length);
        var tint = color * plainTint;
        var shape = silhouette;
        for (var i = 0; i < corners.Length; i++)
        {
            ref readonly var from = ref corners[i];
            ref var to = ref vertices[first + i];
            to.Position = Vector2.Transform(from.Position, place);
            to.Uv = new Vector2(uv.X + from.Uv.X * uv.Z, uv.Y + from.Uv.Y * uv.W);
            to.Uv2 = from.Uv2;
            to.Color = from.Color * tint;
            if (from.Fill.A > 0) needs |= Needs.Fill;
            to.Fill = shape ? to.Color.ToPixel() with { A = 255 } : fillPixel.A != 0 ? fillPixel : from.Fill;
            to.Picture = look;
        }
        for (var i = 0; i < triangles.Length; i++) indices[firstIndex + i] = triangles[i] + first;
        vertexCount += corners.Length;
        indexCount += triangles.Length;
        if (clipped) Cut(first, firstIndex);
    }

    public void Mesh(Mesh mesh, in Matrix3x2 place, Color color, Texture? texture = null) =>
        Triangles(mesh.Vertices, mesh.Indices, place, color, texture);

    /// <summary>Until <see cref="EndMask"/>, things show only where this sprite over this area is opaque, whatever its colour.</summary>
    public void BeginMask(Sprite sprite, Rect area, in Matrix3x2 place)
    {
        if (deaf) return;
        if (sprite.Texture.ReadyStamp != Pages.Stamp) Pages.Prepare(sprite.Texture);
        if (sprite.Texture.Alone) throw new ArgumentException(sprite.Name + " is too large for a mask");
        if (sprite.UvStamp != Pages.Order) sprite.Locate();
        // From the view into 0..1 across the area.
        var into = Matrix3x2.CreateScale(area.Size) * Matrix3x2.CreateTranslation(area.Min) * place;
        if (!Matrix3x2.Invert(into, out var back)) back = default;
        if (maskCount == masks.Length) Array.Resize(ref masks, maskCount * 2);
        masks[maskCount] = new Mask(back, sprite.Uv, sprite.Texture.Place.Layer);
        mask = ++maskCount;
        settled = false;
    }

    public void EndMask()
    {
        mask = 0;
        settled = false;
    }
}
