using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Support;

/// <summary>Starts from a fresh game state with a driven clock, and fails the test on any logged error it didn't expect.</summary>
public abstract class GameTest : IDisposable
{
    /// <summary>No test may hang on chance: with another number all of it falls out otherwise.</summary>
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("LAMPWARREN_TESTS_SEED") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>
    /// Seconds for which the game has run when a test begins: hours must change nothing. All cycles of hazards end with such a
    /// number of seconds.
    /// </summary>
    protected static readonly double Begun =
        Math.Round(double.Parse(Environment.GetEnvironmentVariable("LAMPWARREN_TESTS_HOURS") ?? "0", CultureInfo.InvariantCulture) * 3600 / 1008) * 1008;

    protected GameTest()
    {
        Game = new HeadlessGame(Seed, Begun);
        Log.ClearProblems();
    }

    protected HeadlessGame Game { get; }

    protected DrivenClockSource Calendar => Game.ClockSource;

    /// <summary>How many errors the test itself provokes.</summary>
    protected int ExpectedProblems { get; set; }

    /// <summary>Runs whole frames without a window.</summary>
    protected void Frames(int count = 1, float step = 1f / 60) => Game.RunFrames(count, step);

    /// <summary>So long a person takes to see what is new before he taps it.</summary>
    protected void Look() => Game.RunSeconds(0.7f);

    public virtual void Dispose()
    {
        Game.Dispose();
        Assert.Equal(ExpectedProblems, Log.ProblemCount);
        GC.SuppressFinalize(this);
    }
}
