using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Asks for confirmation before an action that can't be undone. A tap on anything else cancels the question.</summary>
public sealed class SecondTapConfirmation(Action redraw) : Component
{
    private int totalTapCountAtButtonTap;
    private Instant firstTapAt, secondTapAllowedUntil;

    /// <summary>The action that waits for its second tap, or null.</summary>
    public string? PendingAction { get; private set; }

    /// <summary>Call this at each tap on the action's button. The first tap makes it ask "Really?". Returns true at the second tap.</summary>
    public bool TryConfirm(string action, float seconds = float.PositiveInfinity)
    {
        totalTapCountAtButtonTap = UiPointers.TapCountSinceGameStart;
        var isSecondTap = PendingAction == action && Clock.UnscaledTime <= secondTapAllowedUntil;
        if (isSecondTap)
        {
            // Ignore a double tap, because the player hasn't seen the question yet. Time in which the game froze doesn't count.
            var hasSeenQuestion = Clock.TimeWithoutHitches - firstTapAt >= QuickClicks.SecondsToNoticeScreenChange;
            if (!hasSeenQuestion) return false;
            PendingAction = null;
            return true;
        }
        (PendingAction, firstTapAt, secondTapAllowedUntil) = (action, Clock.TimeWithoutHitches, Clock.UnscaledTime + seconds);
        // The tapped button now asks for confirmation. Ignore more quick taps until the player pauses, otherwise they would answer unread.
        QuickClicks.BlockQuickSecondClick();
        redraw();
        return false;
    }

    protected override void OnUpdate()
    {
        // TapCountSinceGameStart also counts taps on other things. If it has grown since the last tap on the button, the player has tapped elsewhere.
        var hasTappedElsewhere = totalTapCountAtButtonTap != UiPointers.TapCountSinceGameStart;
        if (PendingAction == null || !hasTappedElsewhere && Clock.UnscaledTime <= secondTapAllowedUntil) return;
        PendingAction = null;
        redraw();
    }
}
