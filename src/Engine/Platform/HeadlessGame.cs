using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// The real game without a window: the same frames on a driven clock with seeded randomness, many times faster than
/// real time. Tests, benchmarks and tools play it.
/// </summary>
public sealed class HeadlessGame : IDisposable
{
    /// <param name="seed">Decides everything that hangs on chance.</param>
    /// <param name="begun">For how many seconds the game has run already.</param>
    public HeadlessGame(int seed = 1, double begun = 0)
    {
        Clock.Use(Calendar);
        StaticReset.RunAll();
        Clock.Begin(begun);
        Rand.Seed(seed);
    }

    /// <summary>Real time and the calendar of this run.</summary>
    public DrivenClockSource Calendar { get; } = new();

    /// <summary>Runs after each frame's updates, where a window would draw.</summary>
    public Action? Draw { get; set; }

    public void Frames(int count = 1, float step = 1f / 60)
    {
        for (var i = 0; i < count; i++)
        {
            Calendar.Pass(step);
            AssetLoader.FinishLoading();
            FrameLoop.Step(step);
            Draw?.Invoke();
            FrameLoop.Finish();
            Background.Finish();
        }
    }

    public void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 60));

    /// <summary>Runs until the condition holds; false when it didn't within so many seconds of game time.</summary>
    public bool Until(Func<bool> condition, float atMost = 10)
    {
        for (var left = atMost * 60; left > 0; left--)
        {
            if (condition()) return true;
            Frames();
        }
        return condition();
    }

    public void Dispose()
    {
        StaticReset.RunAll();
        Clock.Use(new SystemClockSource());
    }
}
