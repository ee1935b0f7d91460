using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

// Measures the distance from each sample to the nearest dry one. Going through the rows once upwards and once downwards is enough. The
// loops are long, so they are optimised fully at the first call. Otherwise the runtime would compile them again in the middle of play.
public sealed partial class WaterSurfaceDepth
{
    /// <summary>Distances between two neighbouring samples, beside each other and diagonally. 256 is the width of a cell.</summary>
    private const int StraightStepLength = 16, DiagonalStepLength = 23;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void MeasureDistances()
    {
        // Mark the samples under water. Then measure their distance to the shore, row by row.
        texture ??= new Texture(measuredArea.Width * SamplesPerCell, measuredArea.Height * SamplesPerCell, "WaterSurfaceDepth", PixelFormat.R8);
        var depth = texture.Bytes;
        depth.Clear();
        var rowLength = texture.Width;
        int left = rowLength, right = 0, bottom = texture.Height, top = 0;
        for (var y = 0; y < measuredArea.Height; y++)
        {
            for (var x = 0; x < measuredArea.Width; x++)
            {
                if (!IsWet(measuredArea.X + x, measuredArea.Y + y)) continue;
                var (sampleX, sampleY) = (x * SamplesPerCell, y * SamplesPerCell);
                left = Math.Min(left, sampleX);
                right = Math.Max(right, sampleX + SamplesPerCell);
                bottom = Math.Min(bottom, sampleY);
                top = Math.Max(top, sampleY + SamplesPerCell);
                // The neighbours of a cell decide which part of it is under water.
                if (shapesByNeighbourMask[WallStreamer.ConnectedFloorMask(measuredArea.X + x, measuredArea.Y + y, isWetFunction)] is { } covered)
                    MarkWater(covered, depth[(sampleY * rowLength + sampleX)..], rowLength);
            }
        }
        // Leave out the samples at the edges of the texture, because each sample is compared with its neighbours.
        left = Math.Max(left, 1);
        right = Math.Min(right, rowLength - 1);
        bottom = Math.Max(bottom, 1);
        top = Math.Min(top, texture.Height - 1);
        for (var y = bottom; y <= top; y++) MeasureRowFromBelow(depth.Slice((y - 1) * rowLength, 2 * rowLength), rowLength, left, right);
        for (var y = top - 1; y >= bottom - 1; y--) MeasureRowFromAbove(depth.Slice(y * rowLength, 2 * rowLength), rowLength, left, right);
        texture.MarkChanged();
    }

    /// <summary>Sets the samples of a cell that are under water to the largest distance. The measurement then lowers it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MarkWater(bool[] covered, Span<byte> depth, int rowLength)
    {
        for (var i = 0; i < covered.Length; i++)
            if (covered[i]) depth[i / SamplesPerCell * rowLength + i % SamplesPerCell] = 255;
    }

    /// <param name="rows">Two rows of samples: first the finished one, then the one above it, which this method measures.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MeasureRowFromBelow(Span<byte> rows, int rowLength, int left, int right)
    {
        // A sample is at most one step farther from the shore than its neighbours. These are in the finished row, and to the left.
        var finishedRow = rows[..rowLength];
        var row = rows[rowLength..];
        LowerDistancesByNeighbourRow(finishedRow, row, left, right);
        int distance = row[left - 1];
        for (var x = left; x < right; x++)
        {
            distance = Math.Min(row[x], distance + StraightStepLength);
            row[x] = (byte)distance;
        }
    }

    /// <param name="rows">Two rows of samples: first the one that this method measures, then the finished one above it.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MeasureRowFromAbove(Span<byte> rows, int rowLength, int left, int right)
    {
        // A sample is at most one step farther from the shore than its neighbours. These are in the finished row, and to the right.
        var row = rows[..rowLength];
        var finishedRow = rows[rowLength..];
        LowerDistancesByNeighbourRow(finishedRow, row, left, right);
        int distance = row[right];
        for (var x = right - 1; x >= left; x--)
        {
            distance = Math.Min(row[x], distance + StraightStepLength);
            row[x] = (byte)distance;
        }
    }

    /// <summary>For each sample, takes the way over the finished neighbouring row if that is shorter than the distance found so far.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void LowerDistancesByNeighbourRow(ReadOnlySpan<byte> finishedRow, Span<byte> row, int left, int right)
    {
        // Measure 16 samples at once, and then the rest one by one.
        var x = left;
        var straightStep = Vector128.Create((byte)StraightStepLength);
        var diagonalStep = Vector128.Create((byte)DiagonalStepLength);
        for (; x + Vector128<byte>.Count < right; x += Vector128<byte>.Count)
        {
            var distances = Vector128.AddSaturate(Vector128.Create(finishedRow[x..]), straightStep);
            var diagonal = Vector128.Min(Vector128.Create(finishedRow[(x - 1)..]), Vector128.Create(finishedRow[(x + 1)..]));
            distances = Vector128.Min(distances, Vector128.AddSaturate(diagonal, diagonalStep));
            Vector128.Min(distances, Vector128.Create<byte>(row[x..])).CopyTo(row[x..]);
        }
        for (; x < right; x++)
        {
            var distance = Math.Min(finishedRow[x] + StraightStepLength, Math.Min(finishedRow[x - 1], finishedRow[x + 1]) + DiagonalStepLength);
            row[x] = (byte)Math.Min(row[x], distance);
        }
    }
}
