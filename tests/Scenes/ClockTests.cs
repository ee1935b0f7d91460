using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Scenes;

public sealed class ClockTests : GameTest
{
    [Theory]
    [InlineData(0.4f, new[] { 0.1f, 0.1f, 0.1f, 0.1f })]
    [InlineData(0.4f, new[] { 0.06f, 0.14f, 0.06f, 0.14f })]
    [InlineData(0.08f, new[] { 0.01f, 2, 0.01f, 0.01f })]
    [InlineData(0.13f, new[] { 0.01f, 2, 1, 0.01f })]
    public void PerceivedTimeIncludesSlowFramesButNotASingleLongOne(float seen, float[] frames)
    {
        RunFrames(9, frames[0]);
        var before = Clock.TimeWithoutHitches;
        foreach (var frame in frames) RunFrames(1, frame);
        Assert.Equal(seen, Clock.TimeWithoutHitches - before, 0.03f);
    }

    [Fact]
    public void TimeIsAsAccurateAfterAMonthAsAtTheStart()
    {
        const double Month = 30 * 24 * 3600;
        var (start, later) = (RecordValues(0), RecordValues(Month));
        for (var i = 0; i < start.Length; i++) Assert.Equal(start[i], later[i], 0.0005f);
    }

    /// <summary>Returns everything that animations can ask a clock for, during some frames of different lengths.</summary>
    private float[] RecordValues(double begun)
    {
        Clock.StartAt(begun);
        var (began, seen) = (Clock.Time, new List<float>());
        for (var i = 0; i < 40; i++)
        {
            RunFrames(1, 0.007f + 0.001f * (i % 3));
            var now = Clock.Time;
            seen.AddRange([now - began, now.GetCycleTime(16), now.GetCycleProgress(0.4), now.GetWrappedDistance(-90, 27), now.CountCycles(30) % 2, now.GetWave(Math.Tau / 3, 0.5f)]);
        }
        return [.. seen];
    }
}
