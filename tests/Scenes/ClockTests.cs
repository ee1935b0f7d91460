using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Scenes;

public sealed class ClockTests : GameTest
{
    // First the seconds that pass on the clock, then the lengths of the frames. After short frames, one of 2 seconds counts as 0.05.
    [Theory]
    [InlineData(0.4f, new[] { 0.1f, 0.1f, 0.1f, 0.1f })]
    [InlineData(0.4f, new[] { 0.06f, 0.14f, 0.06f, 0.14f })]
    [InlineData(0.08f, new[] { 0.01f, 2, 0.01f, 0.01f })]
    [InlineData(0.13f, new[] { 0.01f, 2, 1, 0.01f })]
    public void TimeWithoutHitchesIncludesSlowFramesButNotASingleLongOne(float expectedSeconds, float[] frameSeconds)
    {
        // Run some frames first. Otherwise the clock could take the first frame for a hitch, because its average frame length starts at 0.
        RunFrames(9, frameSeconds[0]);
        var before = Clock.TimeWithoutHitches;
        foreach (var seconds in frameSeconds) RunFrames(1, seconds);
        Assert.Equal(expectedSeconds, Clock.TimeWithoutHitches - before, 0.03f);
    }

    [Fact]
    public void TimeIsAsAccurateAfterAMonthAsAtTheStart()
    {
        const double Month = 30 * 24 * 3600;
        var (atStart, later) = (RecordClockValues(startSeconds: 0), RecordClockValues(startSeconds: Month));
        for (var i = 0; i < atStart.Length; i++) Assert.Equal(atStart[i], later[i], 0.0005f);
    }

    /// <summary>Returns the values that animations get from the clock in 40 frames, with the periods and speeds of some example animations.</summary>
    private float[] RecordClockValues(double startSeconds)
    {
        Clock.StartAt(startSeconds);
        var start = Clock.Time;
        var values = new List<float>();
        for (var i = 0; i < 40; i++)
        {
            // The frames last 7, 8 and 9 milliseconds in turn.
            RunFrames(1, 0.007f + 0.001f * (i % 3));
            var now = Clock.Time;
            values.AddRange([now - start, now.GetSecondsInCycle(cycleLength: 16), now.GetCycleProgress(cyclesPerSecond: 0.4)]);
            values.AddRange([now.GetWrappedDistance(speed: -90, period: 27), now.GetWave(radiansPerSecond: Math.Tau / 3, offset: 0.5f)]);
            values.Add(now.CountCycles(cyclesPerSecond: 30) % 2);
        }
        return [.. values];
    }
}
