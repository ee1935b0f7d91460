using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>
/// Asks again before something is done that can't be undone. A tap that comes before anybody has read the question changes
/// nothing; whatever else is tapped takes it back.
/// </summary>
public sealed class SecondTap(Action redraw) : Component
{
    private int tap;
    private Instant asked, until;

    /// <summary>What is done when it is tapped again.</summary>
    public string? Waits { get; private set; }

    /// <summary>The first tap only asks; true for the second.</summary>
    /// <param name="seconds">For how long it asks.</param>
    public bool Sure(string action, float seconds = float.PositiveInfinity)
    {
        tap = UiPointers.TapCount;
        if (Waits == action && Clock.UnscaledTime <= until)
        {
            if (Clock.PerceivedTime - asked < QuickClicks.SecondsToSee) return false;
            Waits = null;
            return true;
        }
        (Waits, asked, until) = (action, Clock.PerceivedTime, Clock.UnscaledTime + seconds);
        QuickClicks.MarkControlAsChanged();
        redraw();
        return false;
    }

    protected override void OnUpdate()
    {
        if (Waits == null || tap == UiPointers.TapCount && Clock.UnscaledTime <= until) return;
        Waits = null;
        redraw();
    }
}
