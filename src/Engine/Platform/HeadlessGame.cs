using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Runs the real game without a window, many times faster than in real time. Clock and random numbers are controlled, so that runs are
/// repeatable. Tests, benchmarks and tools use it.
/// </summary>
public sealed class HeadlessGame : IDisposable
{
    /// <param name="startTime">Start value of the game's clock in seconds, to test how the game behaves after running for a long time.</param>
    public HeadlessGame(int seed = 1, double startTime = 0)
    {
        Clock.SetSource(ClockSource);
        StaticFieldReset.RunAll();
        Clock.StartAt(startTime);
        Rand.SeedAll(seed);
    }

    public DrivenClockSource ClockSource { get; } = new();

    /// <summary>Called in each frame at the point where a window would draw.</summary>
    public Action? Draw { get; set; }

    public void RunFrames(int count = 1, float step = 1f / 60)
    {
        for (var i = 0; i < count; i++)
        {
            ClockSource.Advance(step);
            AssetLoader.WaitForAllLoads();
            FrameLoop.Step(step);
            Draw?.Invoke();
            FrameLoop.EndFrameAfterDrawing();
            BackgroundTasks.WaitForAll();
        }
    }

    public void RunSeconds(float seconds) => RunFrames((int)MathF.Round(seconds * 60));

    /// <summary>Runs frames until the condition is true. Returns false if that doesn't happen within this time of the game.</summary>
    public bool RunUntil(Func<bool> condition, float maxSeconds = 10)
    {
        for (var framesLeft = maxSeconds * 60; framesLeft > 0; framesLeft--)
        {
            if (condition()) return true;
            RunFrames();
        }
        return condition();
    }

    public void Dispose()
    {
        StaticFieldReset.RunAll();
        Clock.SetSource(new SystemClockSource());
    }
}
