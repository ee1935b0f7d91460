using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>
/// Asks for confirmation before an action that can't be undone: the first tap on a button asks, the second tap confirms.
/// If the second tap comes so early that the player can't have seen the question, it is ignored. A tap on anything else cancels the
/// question.
/// </summary>
public sealed class SecondTap(Action redraw) : Component
{
    /// <summary>All taps in the game are numbered. This is the last one on a button that needs confirmation. A later one was on something else.</summary>
    private int lastButtonTapNumber;
    private Instant firstTapAt, secondTapAllowedUntil;

    /// <summary>The action that waits for its second tap, or null.</summary>
    public string? PendingAction { get; private set; }

    /// <summary>Returns true for the second tap on an action. The first tap only asks for confirmation.</summary>
    /// <param name="action">Name of the action.</param>
    /// <param name="seconds">Time for the second tap. Afterwards the question disappears.</param>
    public bool TryConfirm(string action, float seconds = float.PositiveInfinity)
    {
        // The first tap on a button makes it ask "Really?", and the second tap confirms the action. OnUpdate cancels the question if TapCount has grown
        // since then, because the player has tapped on something else.
        lastButtonTapNumber = UiPointers.TapCount;
        var isSecondTap = PendingAction == action && Clock.UnscaledTime <= secondTapAllowedUntil;
        if (isSecondTap)
        {
            // Ignore the second half of a double tap: the player can't have read the question yet. Frames that took very long don't count as time for
            // reading, so this needs a clock without them.
            var isDoubleTap = Clock.TimeWithoutHitches - firstTapAt < QuickClicks.SecondsToNoticeChange;
            if (isDoubleTap) return false;
            PendingAction = null;
            return true;
        }
        (PendingAction, firstTapAt, secondTapAllowedUntil) = (action, Clock.TimeWithoutHitches, Clock.UnscaledTime + seconds);
        // The same button means something else now, so quick clicks on it are ignored, too.
        QuickClicks.BlockQuickClickOnChangedControl();
        redraw();
        return false;
    }

    protected override void OnUpdate()
    {
        // A tap on anything else cancels the question, and so does waiting too long.
        var hasTappedElsewhere = lastButtonTapNumber != UiPointers.TapCount;
        if (PendingAction == null || !hasTappedElsewhere && Clock.UnscaledTime <= secondTapAllowedUntil) return;
        PendingAction = null;
        redraw();
    }
}
