/*
 * Lets 500 components move their objects in a game without drawing, then prints the seconds and
 * the bytes allocated on this thread over all measured frames together.
 */
using System.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench.Speed;

/// <summary>Measures frames that aren't drawn: 100,000 frames with 500 components may take 5 s.</summary>
[Command("HeadlessFrames")]
public static class HeadlessFrameBenchmark
{
    public static void Run(string[] args)
    {
        using var game = new HeadlessGame();
        for (var i = 0; i < 500; i++) new SceneObject("walker", SceneTree.SceneRoot).Add<Walker>();
        // These frames come before both readings, so that first-time compiling stays mostly out of
        // the result.
        game.RunFrames(100);
        var began = Stopwatch.GetTimestamp();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        // The limit of 5 s leaves 50 µs a frame, or 0.1 µs for each walker.
        game.RunFrames(100_000);
        Console.WriteLine($"{Stopwatch.GetElapsedTime(began).TotalSeconds:0.00} s for 100,000 frames (at most 5 s), " +
            $"{GC.GetAllocatedBytesForCurrentThread() - bytes} bytes");
    }

    private sealed class Walker : Component
    {
        protected override void OnUpdate() => Object.Position += new Vector2(Clock.DeltaSeconds, 0);
    }
}
