namespace Lampwarren.Engine.Platform;

/// <summary>
/// Counts in notches what wheels and touchpads send. No system says which of them it was, but on each the two send other parts of
/// a notch.
/// </summary>
/// <param name="system">As SDL calls it.</param>
internal sealed class WheelNotches(string? system)
{
    /// <summary>Seconds within which a touchpad goes on: long enough for slow frames.</summary>
    private const double Pause = 0.1;

    private double padAt = double.NegativeInfinity;

    /// <param name="turned">What the event says. It is never turned round: the player's own choice is in it already.</param>
    /// <param name="now">In seconds, by the game's clock: X11 stamps these events in other units.</param>
    public float Count(float turned, double now)
    {
        var size = MathF.Abs(turned);
        // Sideways only.
        if (size == 0) return 0;
        // On macOS a wheel tells how quickly it turned, in steps a hair longer than a touchpad's tenths.
        var mac = system == "macOS";
        if (mac && !IsWhole(size * 10)) return MathF.Sign(turned);
        var wheels = IsWhole(size * (mac ? 1 : system == "Windows" ? 8 : 120));
        // Touchpads send these now and then, too.
        if (wheels && now - padAt > Pause) return mac ? MathF.Sign(turned) : turned;
        padAt = now;
        return MathF.CopySign(system == "Windows" ? MathF.Min(size / 2, 0.1f) : size / 10, turned);
    }

    /// <summary>Floats are exact to a ten-millionth, and a wheel on macOS lies only 6 in 100000 beside a tenth.</summary>
    private static bool IsWhole(float parts) => MathF.Abs(parts - MathF.Round(parts)) <= parts * 1e-5f;
}
