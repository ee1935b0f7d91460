using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

// Measures the distance from each sample to the shore. The loops are long, so they are optimised fully at the first call. Otherwise the runtime would compile
// them again in the middle of play.
public sealed partial class WaterSurfaceDepth
{
    /// <summary>Distances between two neighbouring samples, beside each other and diagonally. 256 is the width of a cell.</summary>
    private const int StraightStepLength = 16, DiagonalStepLength = 23;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void MeasureDistancesToShore()
    {
        // The texture contains the distance of each sample (a point of the water) to the shore. First, all samples under water get the largest distance.
        texture ??= new Texture(measuredArea.Width * SamplesPerCell, measuredArea.Height * SamplesPerCell, "WaterSurfaceDepth", PixelFormat.R8);
        var depth = texture.Bytes;
        var rowLength = texture.Width;
        // All water lies in the columns from left to right - 1, and in the rows from bottom to top - 1.
        var (left, right, bottom, top) = MarkAllWater(depth, rowLength);
        // Leave out the samples at the edges of the texture, because each sample is compared with its neighbours.
        left = Math.Max(left, 1);
        right = Math.Min(right, rowLength - 1);
        bottom = Math.Max(bottom, 1);
        top = Math.Min(top, texture.Height - 1);
        // A sample is at most one step farther from the shore than its neighbours. Go through the rows twice and shorten the distances: first upwards, then
        // downwards. Compare a sample (x) with these neighbours in the first (1) and the second pass (2):
        //   2 2 2
        //   1 x 2
        //   1 1 1
        // The highest row of the texture has no neighbours above, so only the first pass includes it. Only the second pass includes the lowest row.
        for (var y = bottom; y <= top; y++)
        {
            var rowBelowAndRow = depth.Slice((y - 1) * rowLength, 2 * rowLength);
            SpreadShoreDistanceUp(rowBelowAndRow, rowLength, left, right);
        }
        for (var y = top - 1; y >= bottom - 1; y--)
        {
            var rowAndRowAbove = depth.Slice(y * rowLength, 2 * rowLength);
            SpreadShoreDistanceDown(rowAndRowAbove, rowLength, left, right);
        }
        texture.MarkChanged();
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private (int Left, int Right, int Bottom, int Top) MarkAllWater(Span<byte> depth, int rowLength)
    {
        // Sets all samples under water to the largest distance. MeasureDistancesToShore then lowers it. Returns the area that contains all water, in samples.
        depth.Clear();
        int left = rowLength, right = 0, bottom = measuredArea.Height * SamplesPerCell, top = 0;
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
                var neighbourMask = WallStreamer.ConnectedFloorMask(measuredArea.X + x, measuredArea.Y + y, isWetFunction);
                if (wetSamplesByNeighbourMask[neighbourMask] is { } wetSamples)
                    MarkWater(wetSamples, depth[(sampleY * rowLength + sampleX)..], rowLength);
            }
        }
        return (left, right, bottom, top);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MarkWater(bool[] wetSamples, Span<byte> depth, int rowLength)
    {
        // Begin with the largest distance. The measurement then lowers it.
        for (var i = 0; i < wetSamples.Length; i++)
            if (wetSamples[i]) depth[i / SamplesPerCell * rowLength + i % SamplesPerCell] = 255;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SpreadShoreDistanceUp(Span<byte> twoRows, int rowLength, int left, int right)
    {
        // The first pass: compare each sample with its neighbours below, then with the one to the left.
        var finishedRow = twoRows[..rowLength];
        var row = twoRows[rowLength..];
        SpreadShoreDistance(finishedRow, row, left, right);
        int distance = row[left - 1]; // that of the previous sample
        for (var x = left; x < right; x++)
        {
            distance = Math.Min(row[x], distance + StraightStepLength);
            row[x] = (byte)distance;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SpreadShoreDistanceDown(Span<byte> twoRows, int rowLength, int left, int right)
    {
        // The second pass: compare each sample with its neighbours above, then with the one to the right. The first of the two rows is the lower one.
        var row = twoRows[..rowLength];
        var finishedRow = twoRows[rowLength..];
        SpreadShoreDistance(finishedRow, row, left, right);
        int distance = row[right]; // that of the previous sample
        for (var x = right - 1; x >= left; x--)
        {
            distance = Math.Min(row[x], distance + StraightStepLength);
            row[x] = (byte)distance;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SpreadShoreDistance(ReadOnlySpan<byte> fromRow, Span<byte> toRow, int left, int right)
    {
        // The new distance of a sample to the shore is the smallest of these:
        //   the distance found so far
        //   the distance of the nearest sample in the finished row + StraightStepLength
        //   the distances of the two samples beside that one + DiagonalStepLength
        // The last loop calculates this for one sample at a time. The first loop does the same for 16 samples at once, which is faster.
        var x = left;
        var straightStep = Vector128.Create((byte)StraightStepLength);
        var diagonalStep = Vector128.Create((byte)DiagonalStepLength);
        for (; x + Vector128<byte>.Count < right; x += Vector128<byte>.Count)
        {
            var distances = Vector128.AddSaturate(Vector128.Create(fromRow[x..]), straightStep); // at most 255
            var diagonal = Vector128.Min(Vector128.Create(fromRow[(x - 1)..]), Vector128.Create(fromRow[(x + 1)..]));
            distances = Vector128.Min(distances, Vector128.AddSaturate(diagonal, diagonalStep));
            Vector128.Min(distances, Vector128.Create<byte>(toRow[x..])).CopyTo(toRow[x..]);
        }
        for (; x < right; x++)
        {
            var distance = Math.Min(fromRow[x] + StraightStepLength, Math.Min(fromRow[x - 1], fromRow[x + 1]) + DiagonalStepLength);
            toRow[x] = (byte)Math.Min(toRow[x], distance);
        }
    }
}
