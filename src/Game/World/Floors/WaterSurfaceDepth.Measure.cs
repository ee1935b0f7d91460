using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

// The distance to the nearest dry sample, in two sweeps over the samples around the water. The loops are long enough to
// be compiled for good at once.
public sealed partial class WaterSurfaceDepth
{
    private const int CardinalStep = 16, DiagonalStep = 23;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void MeasureDistances()
    {
        texture ??= new Texture(window.W * SamplesPerCell, window.H * SamplesPerCell, "WaterSurfaceDepth", PixelFormat.R8);
        var depth = texture.Bytes;
        depth.Clear();
        var stride = texture.Width;
        int left = stride, right = 0, bottom = texture.Height, top = 0;
        for (var y = 0; y < window.H; y++)
        {
            for (var x = 0; x < window.W; x++)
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

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MarkWater(bool[] covered, Span<byte> depth, int stride)
    {
        for (var i = 0; i < covered.Length; i++)
            if (covered[i]) depth[i / SamplesPerCell * stride + i % SamplesPerCell] = 255;
    }

    /// <param name="rows">The finished row and the one above it.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SweepUp(Span<byte> rows, int stride, int left, int right)
    {
        var row = rows[stride..];
        TakeDistancesFromRow(rows[..stride], row, left, right);
        int near = row[left - 1];
        for (var x = left; x < right; x++) row[x] = (byte)(near = Math.Min(row[x], near + CardinalStep));
    }

    /// <param name="rows">The row to finish and the finished one above it.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SweepDown(Span<byte> rows, int stride, int left, int right)
    {
        var row = rows[..stride];
        TakeDistancesFromRow(rows[stride..], row, left, right);
        int near = row[right];
        for (var x = right - 1; x >= left; x--) row[x] = (byte)(near = Math.Min(row[x], near + CardinalStep));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void TakeDistancesFromRow(ReadOnlySpan<byte> finishedRow, Span<byte> row, int left, int right)
    {
        var x = left;
        var straight = Vector128.Create((byte)CardinalStep);
        var across = Vector128.Create((byte)DiagonalStep);
        for (; x + Vector128<byte>.Count < right; x += Vector128<byte>.Count)
        {
            var near = Vector128.AddSaturate(Vector128.Create(finishedRow[x..]), straight);
            var beside = Vector128.Min(Vector128.Create(finishedRow[(x - 1)..]), Vector128.Create(finishedRow[(x + 1)..]));
            near = Vector128.Min(near, Vector128.AddSaturate(beside, across));
            Vector128.Min(near, Vector128.Create<byte>(row[x..])).CopyTo(row[x..]);
        }
        for (; x < right; x++)
        {
            var near = Math.Min(finishedRow[x] + CardinalStep, Math.Min(finishedRow[x - 1], finishedRow[x + 1]) + DiagonalStep);
            row[x] = (byte)Math.Min(row[x], near);
        }
    }
}
