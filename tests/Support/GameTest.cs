using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Support;

/// <summary>Starts from a fresh game state with a driven clock, and fails the test on any logged error it didn't expect.</summary>
public abstract class GameTest : IDisposable
{
    protected GameTest()
    {
        StaticReset.RunAll();
        Calendar = new DrivenClockSource();
        Clock.Use(Calendar);
        Rand.Seed(1);
        Log.ClearProblems();
    }

    protected DrivenClockSource Calendar { get; }

    /// <summary>How many errors the test itself provokes.</summary>
    protected int ExpectedProblems { get; set; }

    /// <summary>Runs whole frames without a window.</summary>
    protected void Frames(int count = 1, float step = 1f / 60)
    {
        for (var i = 0; i < count; i++)
        {
            Calendar.Pass(step);
            FrameLoop.Step(step);
            FrameLoop.Finish();
        }
    }

    public virtual void Dispose()
    {
        StaticReset.RunAll();
        Clock.Use(new SystemClockSource());
        Assert.Equal(ExpectedProblems, Log.Problems);
        GC.SuppressFinalize(this);
    }
}
