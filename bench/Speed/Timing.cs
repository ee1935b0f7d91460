namespace Lampwarren.Bench.Speed;

/// <summary>Times of frames in milliseconds, the shortest first, and how many bytes a frame allocated on average, if that was measured.</summary>
internal sealed record Timing(double[] Times, long? Bytes = null)
{
    public double Shortest => Times[0];
    public double Median => Times[Times.Length / 2];

    public override string ToString() =>
        $"least {Shortest:0.00} ms, median {Median:0.00} ms, 99th percentile {Times[Times.Length * 99 / 100]:0.00} ms" + (Bytes == null ? "" : $", {Bytes} bytes a frame");
}
