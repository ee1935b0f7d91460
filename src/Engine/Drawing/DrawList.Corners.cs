using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

// Writes vertices and indices, and clips triangles that cross the clip rectangle. Clipped triangles stay in the same draw call.
public sealed partial class DrawList
{
    /// <summary>The sharpness of a texture is stored in eighths of a screen pixel.</summary>
    private const int SharpnessStepsPerPixel = 8;

    // The highest byte of Vertex.SamplingSettings. The shader multiplies the alpha of its result by this byte, where 255 counts as 1. Red, green
    // and blue are premultiplied and stay. With an alpha of 0, they are added to what is behind them instead of covering it.
    private const uint NormalBlending = 255u << 24, AdditiveBlending = 0;

    /// <summary>Used instead of the index of the first vertex for drawables whose vertices are written only after the sorting.</summary>
    internal const int NoVertexIndex = -1;

    private Vertex[] polygon = new Vertex[16], clippedPolygon = new Vertex[16];
    private int[] trianglesToClip = new int[64];

    /// <summary>Makes room in the arrays, so that this many vertices and indices can be written into them directly.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void ReserveVerticesAndIndices(int vertexRoom, int indexRoom)
    {
        if (vertexCount + vertexRoom > vertices.Length || indexCount + indexRoom > indices.Length) GrowVerticesAndIndices(vertexRoom, indexRoom);
    }

    private void GrowVerticesAndIndices(int vertexRoom, int indexRoom)
    {
        if (vertexCount + vertexRoom > vertices.Length) Array.Resize(ref vertices, Math.Max(vertices.Length * 2, vertexCount + vertexRoom));
        if (indexCount + indexRoom > indices.Length) Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + indexRoom));
    }

    /// <summary>Writes the corners of a sprite, but no triangles yet. Returns the index of the first corner, or <see cref="NoVertexIndex"/>.</summary>
    internal int WriteSpriteVertices(Sprite sprite, in Matrix3x2 matrix, Color color)
    {
        // SortList calls this for each visible sprite before it sorts them, so that it reads the sprite's data only once, which is faster. After the
        // sorting, DrawSpriteFromVertices adds the triangles. Sprites that aren't on a shared page are left to Drawable.Draw.
        var texture = sprite.Texture;
        if (!texture.IsUploadedOrQueued) SharedPages.PlaceAndQueueUpload(texture);
        if (texture.IsOutsideSharedPages) return NoVertexIndex;
        // The sprite's position on the page may have changed.
        if (sprite.UvVersion != SharedPages.TextureAreasVersion) sprite.UpdateUv();
        ReserveVerticesAndIndices(vertexRoom: 4, indexRoom: 0);
        var sampling = PackSamplingSettings(texture, sprite.Size, sprite.Area.Size, matrix) | NormalBlending;
        WriteQuad(sprite.Bounds, sprite.Uv, drawnPartOfSprite: FullUv, matrix, color, overlay: default, sampling);
        return vertexCount - 4;
    }

    internal void DrawSpriteFromVertices(int firstVertex)
    {
        // The sprite's corners are already in the list of vertices, so only the indices of its two triangles are added.
        ResetState();
        // A batch can have a texture of its own (a standalone one). This sprite's texture is on a shared page, so it doesn't fit into such a batch.
        if (!canExtendBatch || textureOutsideSharedPages != null) StartBatch(newTextureOutsideSharedPages: null);
        ReserveVerticesAndIndices(vertexRoom: 0, indexRoom: 6);
        WriteQuadIndices(firstVertex);
        if (IsEnlargedPixelArt(vertices[firstVertex].SamplingSettings)) neededShaderFeatures |= Needs.SharpPixels;
    }

    private void DrawQuad(Rect area, Vector4 uv, Vector4 drawnPartOfSprite, in Matrix3x2 matrix, Color color, uint sampling)
    {
        ReserveVerticesAndIndices(vertexRoom: 4, indexRoom: 6);
        color *= tintFromShaderValues;
        // The overlay is a colour that is painted over the sprite's shape. Its alpha is the strength. A silhouette is painted completely in one colour.
        var overlay = paintsSilhouettes ? color.ToPixel() with { A = 255 } : overlayColorAsPixel;
        var firstVertex = vertexCount;
        WriteQuad(area, uv, drawnPartOfSprite, matrix, color, overlay, sampling);
        WriteQuadIndices(firstVertex);
        if (hasClip) ClipTriangles(firstVertex, indexCount - 6);
    }

    private void WriteQuad(Rect area, Vector4 uv, Vector4 drawnPartOfSprite, in Matrix3x2 matrix, Color color, Pixel overlay, uint sampling)
    {
        // "uv" is the drawn part of the texture, and "drawnPartOfSprite" that of the sprite, from 0 to 1. Both are left, bottom, width and height.
        // Position and texture coordinate of a corner are calculated together, as (x, y, u, v).
        var overlayAndSampling = Unsafe.BitCast<Pixel, uint>(overlay) | (ulong)sampling << 32;
        var lowerLeft = new Vector4(Vector2.Transform(area.Min, matrix), uv.X, uv.Y);
        var toLowerRight = new Vector4(matrix.M11 * area.Width, matrix.M12 * area.Width, uv.Z, 0);
        var toUpperLeft = new Vector4(matrix.M21 * area.Height, matrix.M22 * area.Height, 0, uv.W);
        ref var vertex = ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(vertices), vertexCount);
        float left = drawnPartOfSprite.X, bottom = drawnPartOfSprite.Y, right = left + drawnPartOfSprite.Z, top = bottom + drawnPartOfSprite.W;
        WriteVertex(ref vertex, lowerLeft, color, new Vector2(left, bottom), overlayAndSampling);
        WriteVertex(ref Unsafe.Add(ref vertex, 1), lowerLeft + toLowerRight, color, new Vector2(right, bottom), overlayAndSampling);
        WriteVertex(ref Unsafe.Add(ref vertex, 2), lowerLeft + toLowerRight + toUpperLeft, color, new Vector2(right, top), overlayAndSampling);
        WriteVertex(ref Unsafe.Add(ref vertex, 3), lowerLeft + toUpperLeft, color, new Vector2(left, top), overlayAndSampling);
        vertexCount += 4;
    }

    private void WriteQuadIndices(int firstVertex)
    {
        // Two triangles: corners 0, 1, 2 and corners 0, 2, 3. The last index is written first, so that the runtime checks the bounds of the span only once.
        var index = indices.AsSpan(indexCount, 6);
        index[5] = firstVertex + 3;
        index[4] = firstVertex + 2;
        index[3] = firstVertex;
        index[2] = firstVertex + 2;
        index[1] = firstVertex + 1;
        index[0] = firstVertex;
        indexCount += 6;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void WriteVertex(ref Vertex vertex, Vector4 positionAndUv, Color color, Vector2 uv2, ulong overlayAndSampling)
    {
        Unsafe.As<Vector2, Vector4>(ref vertex.Position) = positionAndUv;
        vertex.Color = color;
        vertex.SpriteUv = uv2;
        Unsafe.As<Pixel, ulong>(ref vertex.Overlay) = overlayAndSampling;
    }

    // Packs what the shader needs to read the texture into one byte each: layer of the page, horizontal sharpness, vertical sharpness, and 255 for normal or 0
    // for additive blending.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private uint PackSamplingSettings(Texture texture, Vector2 drawnSize, Vector2 texturePixels, in Matrix3x2 matrix)
    {
        if (texture.IsSmooth) return PackSmoothSamplingSettings(texture);
        // Width and height of a texture pixel in units of the view.
        var pixelWidth = MathF.Sqrt(matrix.M11 * matrix.M11 + matrix.M12 * matrix.M12) * drawnSize.X / texturePixels.X;
        var pixelHeight = MathF.Sqrt(matrix.M21 * matrix.M21 + matrix.M22 * matrix.M22) * drawnSize.Y / texturePixels.Y;
        return PackSharpSamplingSettings(texture, pixelWidth / ViewUnitsPerPixel, pixelHeight / ViewUnitsPerPixel);
    }

    /// <summary>Packs what the shader needs to read the texture of a mesh into four bytes. The texture must not be smooth.</summary>
    private uint PackSamplingSettings(Texture texture, ReadOnlySpan<Vertex> points, ReadOnlySpan<int> triangles, in Matrix3x2 matrix)
    {
        // The shader blends the edges of a texture's pixels over exactly one pixel of the screen. So it must know how many screen pixels a pixel of
        // the texture covers. Measure only the first triangle: all others of a mesh have the same scale.
        ref readonly var a = ref points[triangles[0]];
        ref readonly var b = ref points[triangles[1]];
        ref readonly var c = ref points[triangles[2]];
        var size = new Vector2(texture.Width, texture.Height);
        // Compare the triangle's area in the view with its area in the texture.
        var viewArea = MathF.Abs(Cross(b.Position - a.Position, c.Position - a.Position) * matrix.GetDeterminant());
        var textureArea = MathF.Abs(Cross((b.Uv - a.Uv) * size, (c.Uv - a.Uv) * size));
        var screenPixels = textureArea > 0 ? MathF.Sqrt(viewArea / textureArea) / ViewUnitsPerPixel : 1;
        return PackSharpSamplingSettings(texture, screenPixels, screenPixels);
    }

    private uint PackSmoothSamplingSettings(Texture texture) =>
        (uint)texture.PageArea.Layer | SharpnessStepsPerPixel << 8 | SharpnessStepsPerPixel << 16 | blending;

    // The sharpness is the number of screen pixels for each texture pixel. The shader blends only the outermost screen pixel
    // with the neighbouring texture pixel, so that pixel art stays crisp at any size.
    private uint PackSharpSamplingSettings(Texture texture, float texelWidthPx, float texelHeightPx)
    {
        neededShaderFeatures |= Needs.SharpPixels;
        return (uint)texture.PageArea.Layer | GetSharpness(texelWidthPx) << 8 | GetSharpness(texelHeightPx) << 16 | blending;
    }

    private static uint GetSharpness(float screenPixelsPerTexel) =>
        (uint)Math.Clamp(MathF.Ceiling(screenPixelsPerTexel * SharpnessStepsPerPixel), SharpnessStepsPerPixel, 255);

    /// <summary>True if a pixel of the texture is larger than one of the screen. The shader must then draw it with sharp edges.</summary>
    private static bool IsEnlargedPixelArt(uint sampling)
    {
        // The second byte is the horizontal sharpness. Its smallest value means one screen pixel.
        var sharpness = sampling >> 8 & 255;
        return sharpness != SharpnessStepsPerPixel;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    private void ClipTriangles(int firstVertex, int firstIndex)
    {
        Vector2 min = vertices[firstVertex].Position, max = min;
        for (var i = firstVertex + 1; i < vertexCount; i++)
        {
            min = Vector2.Min(min, vertices[i].Position);
            max = Vector2.Max(max, vertices[i].Position);
        }
        var isInside = min.X >= clipRect.Left && max.X <= clipRect.Right && min.Y >= clipRect.Bottom && max.Y <= clipRect.Top;
        if (isInside) return;
        var isOutside = min.X >= clipRect.Right || max.X <= clipRect.Left || min.Y >= clipRect.Top || max.Y <= clipRect.Bottom;
        if (isOutside)
        {
            // Remove the shape's vertices and indices, which are the last ones in the arrays.
            vertexCount = firstVertex;
            indexCount = firstIndex;
            return;
        }
        // Some triangles may cross the edge of the clip rectangle. Replace them all by their clipped parts.
        var count = indexCount - firstIndex;
        if (trianglesToClip.Length < count) trianglesToClip = new int[count * 2];
        indices.AsSpan(firstIndex, count).CopyTo(trianglesToClip);
        indexCount = firstIndex;
        for (var i = 0; i < count; i += 3) ClipTriangle(trianglesToClip.AsSpan(i, 3));
    }

    private void ClipTriangle(ReadOnlySpan<int> triangle)
    {
        for (var i = 0; i < 3; i++) polygon[i] = vertices[triangle[i]];
        // ClipPolygonAtLine keeps what has Dot(point, normal) >= minDistance. On the right, x <= Right must be kept, which is the same as -x >= -Right. So the
        // normal and the distance are negative there, and also at the upper side.
        var count = ClipPolygonAtLine(cornerCount: 3, Vector2.UnitX, clipRect.Left);
        count = ClipPolygonAtLine(count, -Vector2.UnitX, -clipRect.Right);
        count = ClipPolygonAtLine(count, Vector2.UnitY, clipRect.Bottom);
        count = ClipPolygonAtLine(count, -Vector2.UnitY, -clipRect.Top);
        if (count < 3) return;
        // What is left has up to seven corners. Draw it as a fan of triangles that all begin at its first corner.
        ReserveVerticesAndIndices(vertexRoom: count, indexRoom: (count - 2) * 3);
        polygon.AsSpan(0, count).CopyTo(vertices.AsSpan(vertexCount));
        for (var i = 2; i < count; i++)
        {
            indices[indexCount++] = vertexCount;
            indices[indexCount++] = vertexCount + i - 1;
            indices[indexCount++] = vertexCount + i;
        }
        vertexCount += count;
    }

    private int ClipPolygonAtLine(int cornerCount, Vector2 normal, float minDistance)
    {
        // Keeps only the part of "polygon" whose points p have Dot(p, normal) >= minDistance. Returns its new number of corners.
        var kept = 0;
        for (var i = 0; i < cornerCount; i++)
        {
            ref var a = ref polygon[i];
            ref var b = ref polygon[i + 1 == cornerCount ? 0 : i + 1];
            var distanceA = Vector2.Dot(a.Position, normal) - minDistance;
            var distanceB = Vector2.Dot(b.Position, normal) - minDistance;
            bool isAInside = distanceA >= 0, isBInside = distanceB >= 0;
            if (isAInside) clippedPolygon[kept++] = a;
            if (isAInside == isBInside) continue;
            // The edge from a to b crosses the line, so the polygon gets a new corner at the crossing.
            var amount = distanceA / (distanceA - distanceB);
            ref var cut = ref clippedPolygon[kept++];
            cut = a;
            cut.Position = Vector2.Lerp(a.Position, b.Position, amount);
            cut.Uv = Vector2.Lerp(a.Uv, b.Uv, amount);
            cut.SpriteUv = Vector2.Lerp(a.SpriteUv, b.SpriteUv, amount);
            cut.Color = Color.Lerp(a.Color, b.Color, amount);
        }
        (polygon, clippedPolygon) = (clippedPolygon, polygon);
        return kept;
    }
}
