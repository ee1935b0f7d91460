/*
 * Times two uses of one text block: a layout that is made anew on each call, and a question to a
 * layout that is already finished. Both go through PrintTimePerCall, which warms up, then prints
 * the average time and allocated bytes of a call.
 */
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
        PrintTimePerCall("lay out 50 characters", callCount: 50_000, i =>
        {
            // Another size makes the block lay out its text again when its lines are counted.
            block.FontSize = 20 + (i & 1);
            _ = block.LineCount;
        });
        // Nothing changes the block any more, so this shows the cost of the question alone.
        PrintTimePerCall("ask a finished layout", callCount: 1_000_000, _ => _ = block.LineCount);
    }

    private static void PrintTimePerCall(string what, int callCount, Action<int> call)
    {
        // Runs the call for half a second first, so that compiling and first-time work stay out of
        // the figures.
        var warm = Stopwatch.StartNew();
        for (var i = 0; warm.ElapsedMilliseconds < 500; i++) call(i);
        // Read before the clock is created, so the clock's few bytes count too, but vanish when
        // divided by the calls.
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < callCount; i++) call(i);
        var micros = clock.Elapsed.TotalMicroseconds / callCount;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Console.WriteLine($"{what}: {micros:0.000} µs, {(double)bytes / callCount:0.0} bytes");
    }
}
