namespace Lampwarren.Engine.Platform;

// Mouse wheels and touchpads send the same events, but need different scrolling speeds. No system reports which device sent an event.
// They can be told apart because wheels send certain fractions of a notch, which differ between the systems.

/// <summary>Converts scroll events to notches of a mouse wheel. <paramref name="system"/> is the operating system's name, as returned by SDL.</summary>
internal sealed class WheelNotches(string? system)
{
    // Events that follow a touchpad's event within this time also count as from the touchpad. Long enough for slow frames.
    private const double MaxTouchpadGapSeconds = 0.1;
    private double lastTouchpadTime = double.NegativeInfinity;

    /// <summary>Returns the notches by which the wheel has turned, or for a touchpad the small fraction of a notch that suits its movement.</summary>
    /// <param name="turned">Value of the event. Don't invert it, because it already respects the player's scroll direction.</param>
    /// <param name="now">In seconds, from the game's clock. The time stamps of the events can't be used because X11 has other units.</param>
    public float ToNotches(float turned, double now)
    {
        var size = MathF.Abs(turned);
        if (size == 0) return 0; // The event is for horizontal scrolling only.
        // On macOS, a wheel sends its speed, so each event counts as one notch. Other systems send the number of notches.
        if (IsFromWheel(size, now)) return system == "macOS" ? MathF.Sign(turned) : turned;
        lastTouchpadTime = now;
        // A touchpad sends many events for one movement, so divide their values by 10. On Windows the values are smaller, so divide them by 2,
        // but count at most 0.1 notches for each event.
        return MathF.CopySign(system == "Windows" ? MathF.Min(size / 2, 0.1f) : size / 10, turned);
    }

    private bool IsFromWheel(float size, double now)
    {
        // On macOS, a touchpad sends only multiples of 0.1, so any other value comes from a wheel.
        if (system == "macOS" && !IsWhole(size * 10)) return true;
        // A wheel can also send whole notches there. On Windows it sends eighths of a notch, and on Linux 120ths.
        var stepsPerNotch = system switch { "macOS" => 1, "Windows" => 8, _ => 120 };
        // Touchpads sometimes send whole steps, too. So also check that the touchpad wasn't used just before.
        return IsWhole(size * stepsPerNotch) && now - lastTouchpadTime > MaxTouchpadGapSeconds;
    }

    // The tolerance is larger than the rounding errors of floats (1 in 10,000,000), but smaller than the distance of a wheel's values on macOS from multiples
    // of 0.1 (6 in 100,000).
    private static bool IsWhole(float parts) => MathF.Abs(parts - MathF.Round(parts)) <= parts * 1e-5f;
}
