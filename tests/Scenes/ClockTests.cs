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
    public void SlowPicturesAreSeenAndWhatLoadsAScreenIsnt(float seen, float[] frames)
    {
        Frames(9, frames[0]);
        var before = Clock.SeenTime;
        foreach (var frame in frames) Frames(1, frame);
        Assert.Equal(seen, (float)(Clock.SeenTime - before), 0.03f);
    }
}
