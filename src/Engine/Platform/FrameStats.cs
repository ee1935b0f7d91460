using System.Diagnostics;
using System.Globalization;

namespace Lampwarren.Engine.Platform;

/// <summary>Measures how long frames take and how much memory they allocate. <see cref="ToString"/> returns a summary.</summary>
public sealed class FrameStats
{
    private const int MaxKeptFrames = 36_000;

    /// <summary>The first frames aren't measured, because they load textures and compile code.</summary>
    private const int UnmeasuredStartFrames = 120;

    private readonly float[] workTimesMs = new float[MaxKeptFrames], frameTimesMs = new float[MaxKeptFrames];
    private readonly long[] allocatedBytes = new long[MaxKeptFrames];
    private readonly int[] drawCounts = new int[MaxKeptFrames];
    private double secondsUntilFirstFrame;
    private int totalFrames;

    /// <summary>Call this when the window shows its first frame. Stores the time since the start of the process.</summary>
    public void MarkFirstFrame()
    {
        using var program = Process.GetCurrentProcess();
        secondsUntilFirstFrame = (DateTime.Now - program.StartTime).TotalSeconds;
    }

    public void Add(double workMs, double frameMs, long bytes, int drawCalls)
    {
        var index = totalFrames++ - UnmeasuredStartFrames;
        if (index < 0) return;
        // When the arrays are full, the newest frame replaces the oldest one.
        index %= MaxKeptFrames;
        workTimesMs[index] = (float)workMs;
        frameTimesMs[index] = (float)frameMs;
        allocatedBytes[index] = bytes;
        drawCounts[index] = drawCalls;
    }

    public override string ToString()
    {
        // The first frames weren't measured.
        var count = Math.Clamp(totalFrames - UnmeasuredStartFrames, 0, MaxKeptFrames);
        return string.Create(CultureInfo.InvariantCulture,
            $"first_picture_s={secondsUntilFirstFrame:0.00} frames={totalFrames} " +
            $"work_ms_p50={GetPercentile(workTimesMs, count, fraction: 0.5):0.00} work_ms_p99={GetPercentile(workTimesMs, count, fraction: 0.99):0.00} " +
            $"frame_ms_p50={GetPercentile(frameTimesMs, count, fraction: 0.5):0.00} frame_ms_p99={GetPercentile(frameTimesMs, count, fraction: 0.99):0.00} " +
            $"alloc_p50={GetPercentile(allocatedBytes, count, fraction: 0.5)} draws_p50={GetPercentile(drawCounts, count, fraction: 0.5)}");
    }

    private static T GetPercentile<T>(T[] values, int count, double fraction) where T : struct
    {
        if (count == 0) return default;
        var sorted = values[..count];
        Array.Sort(sorted);
        return sorted[Math.Min(count - 1, (int)(count * fraction))];
    }
}
