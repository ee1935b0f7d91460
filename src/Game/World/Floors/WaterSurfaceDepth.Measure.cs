using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

// Measures the distance from each sample to the nearest dry one. One sweep upwards and one downwards are enough. The loops are long,
// so they are optimised fully at the first call. Otherwise the runtime would compile them again in the middle of play.
public sealed partial class WaterSurfaceDepth
{
    /// <summary>Distances to a straight and to a diagonal neighbour. 256 is the width of a cell.</summary>
    private const int CardinalStep = 16, DiagonalStep = 23;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void MeasureDistances()
    {
        texture ??= new Texture(window.Width * SamplesPerCell, window.Height * SamplesPerCell, "WaterSurfaceDepth", PixelFormat.R8);
        var depth = texture.Bytes;
        depth.Clear();
        var stride = texture.Width;
        int left = stride, right = 0, bottom = texture.Height, top = 0;
        for (var y = 0; y < window.Height; y++)
        {
            for (var x = 0; x < window.Width; x++)
            {
                if (!IsWet(window.X + x, window.Y + y)) continue;
                var (sampleX, sampleY) = (x * SamplesPerCell, y * SamplesPerCell);
                left = Math.Min(left, sampleX);
                right = Math.Max(right, sampleX + SamplesPerCell);
                bottom = Math.Min(bottom, sampleY);
                top = Math.Max(top, sampleY + SamplesPerCell);
                if (shapesByMask[WallStreamer.ConnectedFloorMask(window.X + x, window.Y + y, isWet)] is { } covered)
                    MarkWater(covered, depth[(sampleY * stride + sampleX)..], stride);
            }
        }
        left = Math.Max(left, 1);
        right = Math.Min(right, stride - 1);
        bottom = Math.Max(bottom, 1);
        top = Math.Min(top, texture.Height - 1);
        for (var y = bottom; y <= top; y++) SweepUp(depth.Slice((y - 1) * stride, 2 * stride), stride, left, right);
        for (var y = top - 1; y >= bottom - 1; y--) SweepDown(depth.Slice(y * stride, 2 * stride), stride, left, right);
        texture.MarkChanged();
    }

    /// <summary>Sets the samples of a cell that water covers to the highest distance. The sweeps lower it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MarkWater(bool[] covered, Span<byte> depth, int stride)
    {
        for (var i = 0; i < covered.Length; i++)
            if (covered[i]) depth[i / SamplesPerCell * stride + i % SamplesPerCell] = 255;
    }

    /// <param name="rows">The finished row, and the row above it, which is calculated.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SweepUp(Span<byte> rows, int stride, int left, int right)
    {
        var row = rows[stride..];
        TakeDistancesFromRow(rows[..stride], row, left, right);
        int distance = row[left - 1];
        for (var x = left; x < right; x++)
        {
            distance = Math.Min(row[x], distance + CardinalStep);
            row[x] = (byte)distance;
        }
    }

    /// <param name="rows">The row that is calculated, and the finished row above it.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SweepDown(Span<byte> rows, int stride, int left, int right)
    {
        var row = rows[..stride];
        TakeDistancesFromRow(rows[stride..], row, left, right);
        int distance = row[right];
        for (var x = right - 1; x >= left; x--)
        {
            distance = Math.Min(row[x], distance + CardinalStep);
            row[x] = (byte)distance;
        }
    }

    /// <summary>Lowers the distances of a row to those that lead over its finished neighbour.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void TakeDistancesFromRow(ReadOnlySpan<byte> finishedRow, Span<byte> row, int left, int right)
    {
        var x = left;
        var straightStep = Vector128.Create((byte)CardinalStep);
        var diagonalStep = Vector128.Create((byte)DiagonalStep);
        for (; x + Vector128<byte>.Count < right; x += Vector128<byte>.Count)
        {
            var distances = Vector128.AddSaturate(Vector128.Create(finishedRow[x..]), straightStep);
            var diagonal = Vector128.Min(Vector128.Create(finishedRow[(x - 1)..]), Vector128.Create(finishedRow[(x + 1)..]));
            distances = Vector128.Min(distances, Vector128.AddSaturate(diagonal, diagonalStep));
            Vector128.Min(distances, Vector128.Create<byte>(row[x..])).CopyTo(row[x..]);
        }
        for (; x < right; x++)
        {
            var distance = Math.Min(finishedRow[x] + CardinalStep, Math.Min(finishedRow[x - 1], finishedRow[x + 1]) + DiagonalStep);
            row[x] = (byte)Math.Min(row[x], distance);
        }
    }
}
