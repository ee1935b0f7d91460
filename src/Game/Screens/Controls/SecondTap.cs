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
    private int tapCountWhenAsked;
    private Instant firstTapAt, secondTapAllowedUntil;

    /// <summary>The action that waits for its second tap, or null.</summary>
    public string? PendingAction { get; private set; }

    /// <summary>Returns true for the second tap on an action. The first tap only asks for confirmation.</summary>
    /// <param name="action">Name of the action.</param>
    /// <param name="seconds">Time for the second tap. Afterwards the question disappears.</param>
    public bool TryConfirm(string action, float seconds = float.PositiveInfinity)
    {
        tapCountWhenAsked = UiPointers.TapCount;
        if (PendingAction == action && Clock.UnscaledTime <= secondTapAllowedUntil)
        {
            // This tap was meant for the first question: the player can't have seen the new one yet.
            if (Clock.TimeWithoutHitches - firstTapAt < QuickClicks.SecondsToNoticeChange) return false;
            PendingAction = null;
            return true;
        }
        (PendingAction, firstTapAt, secondTapAllowedUntil) = (action, Clock.TimeWithoutHitches, Clock.UnscaledTime + seconds);
        QuickClicks.BlockQuickClickOnChangedControl();
        redraw();
        return false;
    }

    protected override void OnUpdate()
    {
        if (PendingAction == null || tapCountWhenAsked == UiPointers.TapCount && Clock.UnscaledTime <= secondTapAllowedUntil) return;
        PendingAction = null;
        redraw();
    }
}
