using System.Diagnostics;
using System.Globalization;

namespace Lampwarren.Engine.Platform;

/// <summary>What frames cost: the last ones are kept, and one line sums them up at the end.</summary>
public sealed class FrameStats
{
    private const int Kept = 36_000;

    /// <summary>The first frames load pictures and compile code; they would hide what play is like.</summary>
    private const int WarmUp = 120;

    private readonly float[] work = new float[Kept], frame = new float[Kept];
    private readonly long[] alloc = new long[Kept];
    private readonly int[] draws = new int[Kept];
    private double firstPicture;
    private int total;

    /// <summary>It stands in the window.</summary>
    public void FirstPicture()
    {
        using var program = Process.GetCurrentProcess();
        firstPicture = (DateTime.Now - program.StartTime).TotalSeconds;
    }

    public void Add(double workMs, double frameMs, long bytes, int drawCalls)
    {
        var at = total++ - WarmUp;
        if (at < 0) return;
        at %= Kept;
        work[at] = (float)workMs;
        frame[at] = (float)frameMs;
        alloc[at] = bytes;
        draws[at] = drawCalls;
    }

    public override string ToString()
    {
        var count = Math.Clamp(total - WarmUp, 0, Kept);
        return string.Create(CultureInfo.InvariantCulture,
            $"first_picture_s={firstPicture:0.00} frames={total} work_ms_p50={At(work, count, 0.5):0.00} work_ms_p99={At(work, count, 0.99):0.00} " +
            $"frame_ms_p50={At(frame, count, 0.5):0.00} frame_ms_p99={At(frame, count, 0.99):0.00} " +
            $"alloc_p50={At(alloc, count, 0.5)} draws_p50={At(draws, count, 0.5)}");
    }

    private static T At<T>(T[] values, int count, double share) where T : struct
    {
        if (count == 0) return default;
        var sorted = values[..count];
        Array.Sort(sorted);
        return sorted[Math.Min(count - 1, (int)(count * share))];
    }
}
