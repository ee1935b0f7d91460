using Lampwarren.Engine.Platform;

namespace Lampwarren.Tests.Inputs;

public sealed class WheelTests
{
    [Theory]
    // Mouse wheels: plain ones, high-resolution ones, and wheels that are turned at different speeds.
    [InlineData("Linux", 16, new[] { 1f, 1, 2 }, 4)]
    [InlineData("Linux", 16, new[] { 0.125f, 0.125f, 0.48333332f, 0.26666668f }, 1)]
    [InlineData("Windows", 16, new[] { 1, 0.125f, 0.375f, 0.5f }, 2)]
    [InlineData("macOS", 16, new[] { 0.1000061f, 0.90005493f, 9.700592f }, 3)]
    [InlineData("macOS", 16, new[] { 1f, 3 }, 2)]
    // Touchpads. They sometimes send the same values as a wheel, or scroll only sideways.
    [InlineData("Linux", 8, new[] { 0.18046875f, 0, 0.55f, 1, 3.8445313f }, 0.5575f)]
    [InlineData("Windows", 10, new[] { 0.041666668f, 0.125f, 0.9166667f, 1 }, 0.28333333f)]
    [InlineData("macOS", 16, new[] { 0.1f, 0.6f, 1, 1, 1, 1, 1, 1, 1, 1, 0.3f }, 0.9f)]
    // A wheel that is turned right after the touchpad was used.
    [InlineData("Linux", 110, new[] { 2.2628906f, 1 }, 1.2262891f)]
    [InlineData("macOS", 16, new[] { 3.8f, 0.1000061f }, 1.38f)]
    public void WheelsCountWholeNotchesAndTouchpadsScrollSlowly(string system, int millisecondsBetween, float[] eventValues, float notches)
    {
        // Upwards, then downwards.
        foreach (var sign in (int[])[1, -1])
        {
            var wheel = new WheelNotches(system);
            var now = 0.0;
            var sum = 0f;
            foreach (var value in eventValues)
            {
                now += millisecondsBetween / 1000.0;
                sum += wheel.ToNotches(sign * value, now);
            }
            Assert.Equal(sign * notches, sum, 1e-5f);
        }
    }
}
