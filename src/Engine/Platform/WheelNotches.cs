namespace Lampwarren.Engine.Platform;

// Mouse wheels and touchpads send the same events, but need different scrolling speeds. No system reports which device sent an event.
// They can be told apart because wheels send certain fractions of a notch, which differ between the systems.

/// <summary>Converts scroll events to notches of a mouse wheel. <paramref name="system"/> is the operating system's name, as returned by SDL.</summary>
internal sealed class WheelNotches(string? system)
{
    // Events that follow a touchpad's event within this time also count as from the touchpad. Long enough for slow frames.
    private const double MaxSecondsBetweenTouchpadEvents = 0.1;
    private double lastTouchpadTime = double.NegativeInfinity;

    /// <summary>Returns by how many notches to scroll: as many as the wheel has turned, or a small fraction of one for a touchpad.</summary>
    /// <param name="eventValue">Value of the event. Don't invert it, because it already respects the player's scroll direction.</param>
    /// <param name="now">In seconds, from the game's clock. The time stamps of the events can't be used because X11 has other units.</param>
    public float ToNotches(float eventValue, double now)
    {
        var amount = MathF.Abs(eventValue);
        if (amount == 0) return 0; // The event is for horizontal scrolling only.
        // On macOS, a wheel sends its speed, so each event counts as one notch. Other systems send the number of notches.
        if (IsFromWheel(amount, now)) return system == "macOS" ? MathF.Sign(eventValue) : eventValue;
        lastTouchpadTime = now;
        // A touchpad sends many events for one movement, so divide their values by 10. On Windows the values are smaller, so divide them by 2,
        // but count at most 0.1 notches for each event.
        return MathF.CopySign(system == "Windows" ? MathF.Min(amount / 2, 0.1f) : amount / 10, eventValue);
    }

    private bool IsFromWheel(float amount, double now)
    {
        // On macOS, a touchpad sends only multiples of 0.1. A wheel sends whole numbers, or others that aren't multiples of 0.1.
        if (system == "macOS" && !IsWhole(amount * 10)) return true;
        // On Windows, a wheel sends eighths of a notch, and on Linux 120ths.
        var wheelStepsPerNotch = system switch { "macOS" => 1, "Windows" => 8, _ => 120 };
        // Touchpads sometimes send such values, too. So also check that the touchpad wasn't used just before.
        return IsWhole(amount * wheelStepsPerNotch) && now - lastTouchpadTime > MaxSecondsBetweenTouchpadEvents;
    }

    // Ignores differences of up to 1 in 100,000, because floats are rounded. Don't ignore larger ones: on macOS, the values of a wheel can
    // differ from multiples of 0.1 by only 6 in 100,000.
    private static bool IsWhole(float number) => MathF.Abs(number - MathF.Round(number)) <= number * 1e-5f;
}
