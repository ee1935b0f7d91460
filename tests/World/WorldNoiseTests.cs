using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class WorldNoiseTests
{
    /// <summary>Drops the fraction and wraps the rest around to a signed 32-bit integer. Returns 0 if the number isn't finite.</summary>
    [Theory]
    [InlineData(4294967301.0, 5)]
    [InlineData(2147483648.0, int.MinValue)]
    [InlineData(-1.7, -1)]
    [InlineData(1e300, 0)]
    [InlineData(-18446744073709555712.0, -4096)]
    [InlineData(double.NaN, 0)]
    [InlineData(double.NegativeInfinity, 0)]
    public void ToInt32WrapsLargeNumbers(double d, int expected) => Assert.Equal(expected, WorldNoise.ToInt32(d));

    [Fact]
    public void ValueEqualsHashAtWholeCoordinates()
    {
        var noise = new WorldNoise(int.MinValue);
        Assert.Equal(noise.Hash(-3, 1400, channel: 41), noise.Value(-3, 1400, channel: 41));
        Assert.NotEqual(noise.Hash(-3, 1400, channel: 41), noise.Hash(-3, 1400, channel: 42));
        // The hash without a seed is that of seed 0.
        Assert.Equal((float)new WorldNoise(0).Hash(7, 9, channel: 3), WorldNoise.JsHash(7, 9, channel: 3));
    }
}
