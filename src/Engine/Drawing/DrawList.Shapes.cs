namespace Lampwarren.Engine.Drawing;

// The drawing methods. Each takes an area in local units and a matrix that converts local units to units of the view.
public sealed partial class DrawList
{
    /// <summary>Draws the sprite at its natural size, with its pivot at the origin.</summary>
    public void DrawSprite(Sprite sprite, in Matrix3x2 matrix, Color color) => DrawSprite(sprite, sprite.Bounds, matrix, color);

    /// <summary>Draws the sprite stretched over an area.</summary>
    public void DrawSprite(Sprite sprite, Rect area, in Matrix3x2 matrix, Color color)
    {
        if (skipsDrawing || !sprite.Texture.IsAlive) return;
        PrepareBatch(sprite.Texture);
        if (sprite.UvVersion != SharedPages.TextureAreasVersion) sprite.UpdateUv();
        DrawQuad(area, sprite.Uv, FullUv, matrix, color, PackSamplingSettings(sprite.Texture, area.Size, sprite.Area.Size, matrix));
    }

    /// <summary>Draws the sprite over an area as nine slices: its borders keep their width, and the middle is stretched.</summary>
    /// <param name="borderScale">Size of one border pixel in local units.</param>
    /// <param name="hasTransparentMiddle">True if the middle of the sprite is transparent and needn't be drawn.</param>
    public void DrawNineSlices(Sprite sprite, Rect area, float borderScale, in Matrix3x2 matrix, Color color, bool hasTransparentMiddle = false)
    {
        // The nine slices are three rows of three. "border" has the widths of the sprite's borders: left (X), bottom (Y), right (Z) and top (W).
        var border = sprite.BorderWidthsPx;
        if (border == default)
        {
            DrawSprite(sprite, area, matrix, color);
            return;
        }
        if (skipsDrawing || !sprite.Texture.IsAlive || area.IsEmpty) return;
        PrepareBatch(sprite.Texture);
        if (sprite.UvVersion != SharedPages.TextureAreasVersion) sprite.UpdateUv();
        // If the area is too small for opposite borders, shrink all borders by the same factor.
        var borderSizes = border * borderScale;
        var fitX = area.Width / MathF.Max(borderSizes.X + borderSizes.Z, 1e-9f);
        var fitY = area.Height / MathF.Max(borderSizes.Y + borderSizes.W, 1e-9f);
        borderSizes *= MathF.Min(1, MathF.Min(fitX, fitY));
        // Edges of the three columns and rows: on the drawn area (xs, ys) in local units, and on the sprite (us, vs) from 0 to 1.
        Span<float> xs = [area.Left, area.Left + borderSizes.X, area.Right - borderSizes.Z, area.Right];
        Span<float> ys = [area.Bottom, area.Bottom + borderSizes.Y, area.Top - borderSizes.W, area.Top];
        Span<float> us = [0, border.X / sprite.Area.Width, 1 - border.Z / sprite.Area.Width, 1];
        Span<float> vs = [0, border.Y / sprite.Area.Height, 1 - border.W / sprite.Area.Height, 1];
        var uv = sprite.Uv;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var slice = Rect.FromEdges(xs[column], ys[row], xs[column + 1], ys[row + 1]);
                if (slice.IsEmpty || (hasTransparentMiddle && row == 1 && column == 1)) continue;
                var sizeOnSprite = new Vector2(us[column + 1] - us[column], vs[row + 1] - vs[row]);
                var sliceUv = new Vector4(uv.X + us[column] * uv.Z, uv.Y + vs[row] * uv.W, sizeOnSprite.X * uv.Z, sizeOnSprite.Y * uv.W);
                // The slice's part of the whole drawn area, from 0 to 1. Some shaders need it.
                var partOfArea = new Vector4((slice.X - area.X) / area.Width, (slice.Y - area.Y) / area.Height,
                    slice.Width / area.Width, slice.Height / area.Height);
                // PackSamplingSettings compares the slice's size with its number of texture pixels, to find out how much it is enlarged.
                var sampling = PackSamplingSettings(sprite.Texture, slice.Size, texturePixels: sizeOnSprite * sprite.Area.Size, matrix);
                DrawQuad(slice, sliceUv, partOfArea, matrix, color, sampling);
            }
        }
    }

    /// <summary>Draws a part of a texture over an area. <paramref name="uv"/> goes from 0 to 1.</summary>
    public void DrawTexture(Texture texture, Rect uv, Rect area, in Matrix3x2 matrix, Color color)
    {
        if (skipsDrawing || !texture.IsAlive) return;
        PrepareBatch(texture);
        var pixels = new Vector2(uv.Width * texture.Width, uv.Height * texture.Height);
        DrawQuad(area, texture.ToPageUv(new Vector4(uv.X, uv.Y, uv.Width, uv.Height)), FullUv, matrix, color,
            PackSamplingSettings(texture, area.Size, pixels, matrix));
    }

    /// <summary>Draws the whole texture over an area.</summary>
    public void DrawTexture(Texture texture, Rect area, in Matrix3x2 matrix, Color color) => DrawTexture(texture, new Rect(0, 0, 1, 1), area, matrix, color);

    public void DrawRectangle(Rect area, in Matrix3x2 matrix, Color color) => DrawTexture(Texture.White, area, matrix, color);

    /// <summary>Draws triangles with the given vertices. Without a texture they only show the colours of their vertices.</summary>
    public void DrawTriangles(ReadOnlySpan<Vertex> points, ReadOnlySpan<int> triangles, in Matrix3x2 matrix, Color color,
        Texture? texture = null)
    {
        if (skipsDrawing || triangles.Length == 0) return;
        texture ??= ObjectShaderValues?.GetTexture(MainTextureName) ?? Material?.GetTexture(MainTextureName) ?? Texture.White;
        if (!texture.IsAlive) return;
        PrepareBatch(texture);
        var uv = texture.ToPageUv(new Vector4(0, 0, 1, 1));
        var sampling = texture.IsSmooth ? PackSmoothSamplingSettings(texture) : PackSamplingSettings(texture, points, triangles, matrix);
        // The white texture has a single pixel. Read it in its middle, whatever the texture coordinates are.
        if (texture == Texture.White) uv = new Vector4(uv.X + uv.Z / 2, uv.Y + uv.W / 2, 0, 0);
        var firstVertex = vertexCount;
        var firstIndex = indexCount;
        ReserveVerticesAndIndices(points.Length, triangles.Length);
        var tint = color * tintFromShaderValues;
        var paintsSilhouette = paintsSilhouettes;
        for (var i = 0; i < points.Length; i++)
        {
            ref readonly var source = ref points[i];
            ref var target = ref vertices[firstVertex + i];
            target.Position = Vector2.Transform(source.Position, matrix);
            target.Uv = new Vector2(uv.X + source.Uv.X * uv.Z, uv.Y + source.Uv.Y * uv.W);
            target.SpriteUv = source.SpriteUv;
            target.Color = source.Color * tint;
            if (source.Overlay.A > 0) neededShaderFeatures |= Needs.Overlay;
            if (paintsSilhouette) target.Overlay = target.Color.ToPixel() with { A = 255 };
            else target.Overlay = overlayColorAsPixel.A != 0 ? overlayColorAsPixel : source.Overlay;
            target.SamplingSettings = sampling;
        }
        for (var i = 0; i < triangles.Length; i++) indices[firstIndex + i] = triangles[i] + firstVertex;
        vertexCount += points.Length;
        indexCount += triangles.Length;
        if (hasClip) ClipTriangles(firstVertex, firstIndex);
    }

    public void DrawMesh(Mesh mesh, in Matrix3x2 matrix, Color color, Texture? texture = null) =>
        DrawTriangles(mesh.Vertices, mesh.Indices, matrix, color, texture);

    /// <summary>Until <see cref="EndMask"/> is called, things are drawn only where this sprite is opaque when stretched over the area.</summary>
    public void BeginMask(Sprite sprite, Rect area, in Matrix3x2 matrix)
    {
        if (skipsDrawing) return;
        // The shader reads the mask in the same way as sprites, from a shared page: a large texture that contains many small ones.
        if (!sprite.Texture.IsUploadedOrQueued) SharedPages.PlaceAndQueueUpload(sprite.Texture);
        if (sprite.Texture.IsOutsideSharedPages) throw new ArgumentException(sprite.Name + " is too large for a mask");
        // The texture may have moved to another place on its page since the sprite was last drawn.
        if (sprite.UvVersion != SharedPages.TextureAreasVersion) sprite.UpdateUv();
        // Converts a point of the sprite, from (0, 0) to (1, 1), to a point of the view. The shader needs the opposite.
        var fromMask = Matrix3x2.CreateScale(area.Size) * Matrix3x2.CreateTranslation(area.Min) * matrix;
        var canInvert = Matrix3x2.Invert(fromMask, out var toMask);
        // An area without a size can't be inverted. All points then read the lower left corner of the mask.
        if (!canInvert) toMask = default;
        if (maskCount == masks.Length) Array.Resize(ref masks, maskCount * 2);
        masks[maskCount] = new Mask(toMask, sprite.Uv, sprite.Texture.PageArea.Layer);
        // The numbers of masks begin with 1, because 0 means no mask.
        currentMaskNumber = ++maskCount;
        // Triangles with another mask need a draw call of their own.
        canExtendBatch = false;
    }

    public void EndMask()
    {
        currentMaskNumber = 0;
        canExtendBatch = false;
    }
}
