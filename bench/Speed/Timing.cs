namespace Lampwarren.Bench.Speed;

/// <summary>Times of frames in milliseconds, the shortest first, and how many bytes a frame allocated on average, if that was measured.</summary>
internal sealed record Timing(double[] Times, long? Bytes = null)
{
    public double ShortestMs => Times[0];
    public double MedianMs => Times[Times.Length / 2];

    public override string ToString() =>
        $"least {ShortestMs:0.00} ms, median {MedianMs:0.00} ms, 99th percentile {Times[Times.Length * 99 / 100]:0.00} ms"
            + (Bytes == null ? "" : $", {Bytes} bytes a frame");
}
