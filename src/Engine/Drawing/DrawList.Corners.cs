using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

// Writing corners, and cutting what crosses the clip rectangle. Cut triangles stay in their run.
public sealed partial class DrawList
{
    private const int Smoothness = 8;
    private Vertex[] polygon = new Vertex[16], cutPolygon = new Vertex[16];
    private int[] crossing = new int[64];

    /// <summary>Makes room, so that corners and indices can be written straight into the arrays.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Reserve(int corners, int triangleCorners)
    {
        if (vertexCount + corners > vertices.Length || indexCount + triangleCorners > indices.Length) Grow(corners, triangleCorners);
    }

    private void Grow(int corners, int triangleCorners)
    {
        if (vertexCount + corners > vertices.Length)
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, vertexCount + corners));
        if (indexCount + triangleCorners > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + triangleCorners));
    }

    /// <summary>
    /// The corners of a plain picture, ahead of its turn: whoever collects the scene has the object at hand, later only
    /// <see cref="Early"/> is left to do. Less than 0 when the picture can't lie on a page.
    /// </summary>
    internal int Corners(Sprite sprite, in Matrix3x2 place, Color color)
    {
        var texture = sprite.Texture;
        if (texture.ReadyStamp != Pages.Stamp) Pages.Prepare(texture);
        if (texture.Alone) return -1;
        if (sprite.UvStamp != Pages.Order) sprite.Locate();
        Reserve(4, 0);
        var look = Look(texture, sprite.Size, sprite.Area.Size, place) | 0xff000000;
        WriteQuad(sprite.Bounds, sprite.Uv, FullUv, place, color, (ulong)look << 32);
        return vertexCount - 4;
    }

    /// <summary>Draws corners that were written before.</summary>
    internal void Early(int first)
    {
        Begin(null, null);
        if (!settled || alone != null) Settle(null);
        Reserve(0, 6);
        WriteIndices(first);
        // The second byte of a look is the crispness.
        if ((vertices[first].Picture >> 8 & 255) != Smoothness) needs |= Needs.Crisp;
    }

    /// <param name="uv">Left, bottom, width and height on the page.</param>
    private void Quad(Rect area, Vector4 uv, Vector4 uv2, in Matrix3x2 place, Color color, uint look)
    {
        Reserve(4, 6);
        color *= plainTint;
        var shape = silhouette ? color.ToPixel() with { A = 255 } : fillPixel;
        var first = vertexCount;
        WriteQuad(area, uv, uv2, place, color, Unsafe.BitCast<Pixel, uint>(shape) | (ulong)look << 32);
        WriteIndices(first);
        if (clipped) Cut(first, indexCount - 6);
    }

    private void WriteQuad(Rect area, Vector4 uv, Vector4 uv2, in Matrix3x2 place, Color color, ulong rest)
    {
        // Position and texture coordinate go hand in hand.
        var corner = new Vector4(Vector2.Transform(area.Min, place), uv.X, uv.Y);
        var right = new Vector4(place.M11 * area.Width, place.M12 * area.Width, uv.Z, 0);
        var up = new Vector4(place.M21 * area.Height, place.M22 * area.Height, 0, uv.W);
        ref var to = ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(vertices), vertexCount);
        Write(ref to, corner, color, new Vector2(uv2.X, uv2.Y), rest);
        Write(ref Unsafe.Add(ref to, 1), corner + right, color, new Vector2(uv2.X + uv2.Z, uv2.Y), rest);
        Write(ref Unsafe.Add(ref to, 2), corner + right + up, color, new Vector2(uv2.X + uv2.Z, uv2.Y + uv2.W), rest);
        Write(ref Unsafe.Add(ref to, 3), corner + up, color, new Vector2(uv2.X, uv2.Y + uv2.W), rest);
        vertexCount += 4;
    }

    private void WriteIndices(int first)
    {
        var index = indices.AsSpan(indexCount, 6);
        index[5] = first + 3;
        index[4] = first + 2;
        index[3] = first;
        index[2] = first + 2;
        index[1] = first + 1;
        index[0] = first;
        indexCount += 6;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Write(ref Vertex to, Vector4 place, Color color, Vector2 uv2, ulong rest)
    {
        Unsafe.As<Vector2, Vector4>(ref to.Position) = place;
        to.Color = color;
        to.Uv2 = uv2;
        Unsafe.As<Pixel, ulong>(ref to.Fill) = rest;
    }

    /// <summary>Page, crispness across and up, and whether the result covers or adds: one byte each.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private uint Look(Texture texture, Vector2 size, Vector2 pixels, in Matrix3x2 place)
    {
        if (texture.Smooth) return SmoothLook(texture);
        var across = MathF.Sqrt(place.M11 * place.M11 + place.M12 * place.M12) * size.X / pixels.X;
        var up = MathF.Sqrt(place.M21 * place.M21 + place.M22 * place.M22) * size.Y / pixels.Y;
        return CrispLook(texture, across / PixelSize, up / PixelSize);
    }

    private uint Look(Texture texture, ReadOnlySpan<Vertex> corners, ReadOnlySpan<int> triangles, in Matrix3x2 place)
    {
        // The first triangle speaks for all.
        ref readonly var a = ref corners[triangles[0]];
        ref readonly var b = ref corners[triangles[1]];
        ref readonly var c = ref corners[triangles[2]];
        var size = new Vector2(texture.Width, texture.Height);
        var world = MathF.Abs(Cross(b.Position - a.Position, c.Position - a.Position) * place.GetDeterminant());
        var picture = MathF.Abs(Cross((b.Uv - a.Uv) * size, (c.Uv - a.Uv) * size));
        var pixelsPerDot = picture > 0 ? MathF.Sqrt(world / picture) / PixelSize : 1;
        return CrispLook(texture, pixelsPerDot, pixelsPerDot);
    }

    private uint SmoothLook(Texture texture) =>
        (uint)texture.Place.Layer | Smoothness << 8 | Smoothness << 16 | keepAlpha << 24;

    // So many screen pixels for each dot: only the outermost one of them blends with the next dot.
    private uint CrispLook(Texture texture, float across, float up)
    {
        needs |= Needs.Crisp;
        return (uint)texture.Place.Layer | Crispness(across) << 8 | Crispness(up) << 16 | keepAlpha << 24;
    }

    private static uint Crispness(float pixelsPerDot) => (uint)Math.Clamp(MathF.Ceiling(pixelsPerDot * Smoothness), Smoothness, 255);

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    private void Cut(int first, int firstIndex)
    {
        Vector2 min = vertices[first].Position, max = min;
        for (var i = first + 1; i < vertexCount; i++)
        {
            min = Vector2.Min(min, vertices[i].Position);
            max = Vector2.Max(max, vertices[i].Position);
        }
        if (min.X >= clip.Left && max.X <= clip.Right && min.Y >= clip.Bottom && max.Y <= clip.Top) return;
        if (min.X >= clip.Right || max.X <= clip.Left || min.Y >= clip.Top || max.Y <= clip.Bottom)
        {
            vertexCount = first;
            indexCount = firstIndex;
            return;
        }
        var count = indexCount - firstIndex;
        if (crossing.Length < count) crossing = new int[count * 2];
        indices.AsSpan(firstIndex, count).CopyTo(crossing);
        indexCount = firstIndex;
        for (var i = 0; i < count; i += 3) CutTriangle(crossing.AsSpan(i, 3));
    }

    private void CutTriangle(ReadOnlySpan<int> triangle)
    {
        for (var i = 0; i < 3; i++) polygon[i] = vertices[triangle[i]];
        var count = CutSide(3, Vector2.UnitX, clip.Left);
        count = CutSide(count, -Vector2.UnitX, -clip.Right);
        count = CutSide(count, Vector2.UnitY, clip.Bottom);
        count = CutSide(count, -Vector2.UnitY, -clip.Top);
        if (count < 3) return;
        Reserve(count, (count - 2) * 3);
        polygon.AsSpan(0, count).CopyTo(vertices.AsSpan(vertexCount));
        for (var i = 2; i < count; i++)
        {
            indices[indexCount++] = vertexCount;
            indices[indexCount++] = vertexCount + i - 1;
            indices[indexCount++] = vertexCount + i;
        }
        vertexCount += count;
    }

    /// <summary>Keeps what lies on the side the normal points to, at least so far along it.</summary>
    private int CutSide(int count, Vector2 normal, float least)
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            ref var a = ref polygon[i];
            ref var b = ref polygon[i + 1 == count ? 0 : i + 1];
            var here = Vector2.Dot(a.Position, normal) - least;
            var there = Vector2.Dot(b.Position, normal) - least;
            if (here >= 0) cutPolygon[kept++] = a;
            if (here >= 0 == there >= 0) continue;
            var share = here / (here - there);
            ref var cut = ref cutPolygon[kept++];
            cut = a;
            cut.Position = Vector2.Lerp(a.Position, b.Position, share);
            cut.Uv = Vector2.Lerp(a.Uv, b.Uv, share);
            cut.Uv2 = Vector2.Lerp(a.Uv2, b.Uv2, share);
            cut.Color = Color.Lerp(a.Color, b.Color, share);
        }
        (polygon, cutPolygon) = (cutPolygon, polygon);
        return kept;
    }
}
