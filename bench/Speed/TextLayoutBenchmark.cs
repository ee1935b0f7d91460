using System.Diagnostics;
using Lampwarren.Engine.Text;

namespace Lampwarren.Bench.Speed;

/// <summary>Measures how long the layout of a text takes.</summary>
[Command("TextBench")]
public static class TextLayoutBenchmark
{
    private const string SampleText = "<color=#ffe27a>구리 광맥을</color> 캐려면 더 단단한 <size=70%>곡괭이</size>가 필요해요 1,240 / 3,000";

    public static void Run(string[] args)
    {
        var block = new TextBlock { Text = SampleText, FontSize = 22, BoxSize = new Vector2(320, 200) };
        Measure("lay out 50 characters", times: 50_000, i =>
        {
            // Another size makes the block lay out its text again when its lines are counted.
            block.FontSize = 20 + (i & 1);
            _ = block.LineCount;
        });
        Measure("ask a finished layout", times: 1_000_000, _ => _ = block.LineCount);
    }

    private static void Measure(string what, int times, Action<int> work)
    {
        var warm = Stopwatch.StartNew();
        for (var i = 0; warm.ElapsedMilliseconds < 500; i++) work(i);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < times; i++) work(i);
        var micros = clock.Elapsed.TotalMicroseconds / times;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Console.WriteLine($"{what}: {micros:0.000} µs, {(double)bytes / times:0.0} bytes");
    }
}
