using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Support;

/// <summary>Begins each test with a fresh game whose clock the test controls. A test fails if the game logs an error that it didn't expect.</summary>
public abstract class GameTest : IDisposable
{
    /// <summary>The seed of all random numbers. Tests must also pass with any other seed.</summary>
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("LAMPWARREN_TESTS_SEED") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>
    /// The game has already run for this many seconds when a test begins. Tests must pass with any number. It is rounded to a multiple of
    /// 1008, because then all hazards are at the same point of their cycles as at 0 seconds.
    /// </summary>
    protected static readonly double GameSecondsAtTestStart =
        Math.Round(double.Parse(Environment.GetEnvironmentVariable("LAMPWARREN_TESTS_HOURS") ?? "0", CultureInfo.InvariantCulture) * 3600 / 1008) * 1008;

    protected GameTest()
    {
        Game = new HeadlessGame(Seed, GameSecondsAtTestStart);
        Log.ClearProblems();
    }

    protected HeadlessGame Game { get; }

    protected DrivenClockSource ClockSource => Game.ClockSource;

    /// <summary>Number of errors that the test causes on purpose.</summary>
    protected int ExpectedLoggedErrorCount { get; set; }

    protected void RunFrames(int count = 1, float step = 1f / 60) => Game.RunFrames(count, step);

    /// <summary>Waits as long as a player needs to read what is new on the screen. The game may ignore earlier taps.</summary>
    protected void WaitWhilePlayerReadsScreen() => Game.RunSeconds(0.7f);

    public virtual void Dispose()
    {
        Game.Dispose();
        Assert.Equal(ExpectedLoggedErrorCount, Log.ProblemCount);
        GC.SuppressFinalize(this);
    }
}
