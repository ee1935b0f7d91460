using System.Reflection;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

// A player who clicks twice quickly means what was on the screen at the first click. But the first click may have brought another control under the
// pointer. This class finds second clicks that were meant for the old control, and UiPointers ignores them.
//
// The second click counts if one of these is true:
// 1. The first click was at another point, or more than 0.7 seconds ago.
// 2. The old control is still in its place, and the second click is on another control beside it.
// 3. The second click calls the same method as the first one, on the old control or on one that has replaced it on the same canvas.
// 4. The player had time to see what the first click changed. IsNextClickAllowed decides how much time that takes. This depends on the attribute of
//    the method or lambda that the click calls. So an action is marked in one place, no matter how many buttons call it.

/// <summary>Ignores a quick second click when the first one has brought another control under the pointer.</summary>
public static class QuickClicks
{
    /// <summary>Seconds after which the player has seen what is new on the screen.</summary>
    public const float SecondsToNoticeScreenChange = 0.4f;

    /// <summary>Seconds after which the player has read what is new on the screen. Even a slow double click is quicker, and buys nothing.</summary>
    public const float SecondsToReadScreenChange = 0.7f;

    // After ignored clicks, a click counts again when the player has paused for this long. By then they have probably noticed the change.
    private const float MinPauseBetweenClicksSeconds = 0.3f;

    // A second click within this time is probably a double click of a player who isn't looking. It must not close what the first one has opened.
    private const float MinPauseBeforeClosingNewWindowSeconds = 0.5f;

    // Clicks within this distance are at the same point. In design pixels, and not 0, because a finger never hits exactly the same point twice.
    private const float SamePointDistancePx = 30;

    private static readonly List<Click> RecentClicks = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(RecentClicks.Clear);

    /// <summary>
    /// Call it during a click that gives the same control a new meaning, for example when a button now asks whether the player is sure. The next
    /// click is then ignored until the player had time to see the change.
    /// </summary>
    public static void BlockQuickSecondClick()
    {
        if (RecentClicks.Count > 0) RecentClicks[^1].ClickHandler = null;
    }

    /// <summary>Call it during a click that leads back to a known button. That button then accepts quick clicks, even if it buys something.</summary>
    public static void AllowQuickClickOnReturningControl()
    {
        if (RecentClicks.Count > 0) RecentClicks[^1].HasBroughtBackEarlierControl = true;
    }

    internal static void ForgetOldClicks() => RecentClicks.RemoveAll(static click => click.HasPlayerReadChange);

    /// <summary>Remembers a click. Call it before the control's callbacks, because these may change or destroy the control.</summary>
    internal static void Remember(Vector2 position, SceneObject control)
    {
        if (FindClickHandler(control) is { } handler) RecentClicks.Add(new Click(position, control, handler));
    }

    internal static Click? FindEarlierClickRepeatedByAccident(Vector2 position, SceneObject control)
    {
        // For example, the player double-clicks "Buy", and the first click replaces this button by "Close". The second click must not close the
        // window. So return the first click, and UiPointers ignores the second one.
        for (var i = RecentClicks.Count - 1; i >= 0; i--)
        {
            var click = RecentClicks[i];
            var isNearlySamePoint = Vector2.Distance(click.Position, position) <= SamePointDistancePx * Screen.PixelsPerDesignPixel;
            if (!isNearlySamePoint) continue;
            // For example, the player has pressed a small "+", and now presses the "-" beside it. The "+" is still there, so this press counts.
            if (click.IsClickedControlStillInPlace(control)) continue;
            return IsPressMeantForOldControl(click, control) ? click : null;
        }
        return null;
    }

    private static bool IsPressMeantForOldControl(Click earlierClick, SceneObject pressedControl)
    {
        // If the pressed control does the same as the old one, the player may click as quickly as they like.
        var handler = FindClickHandler(pressedControl);
        var oldHandler = earlierClick.ClickHandler;
        var doesSameAsBefore = earlierClick.WasOnSameControl(pressedControl) && oldHandler != null && oldHandler.Equals(handler);
        return !doesSameAsBefore && !earlierClick.IsNextClickAllowed(handler);
    }

    private static MemberInfo? FindClickHandler(SceneObject control)
    {
        foreach (var component in control.Components)
            if (component is IClickTarget { ClickHandler: { } handler }) return handler;
        return null;
    }

    internal sealed class Click(Vector2 position, SceneObject control, MemberInfo handler)
    {
        private readonly Canvas? canvas = control.GetInSelfOrParents<Canvas>();
        private readonly Instant clickedAt = Clock.TimeWithoutHitches;
        // Each later click that is ignored sets this time again.
        private Instant playerStoppedClickingAt = Clock.TimeWithoutHitches;

        public Vector2 Position => position;

        /// <summary>The method that the click called. Null after <see cref="BlockQuickSecondClick"/>.</summary>
        public MemberInfo? ClickHandler { get; set; } = handler;

        /// <summary>True when the click brought back a control that the player has read before.</summary>
        public bool HasBroughtBackEarlierControl { get; set; }

        public bool HasPlayerReadChange => Clock.TimeWithoutHitches - playerStoppedClickingAt >= SecondsToReadScreenChange;

        // Another control may have replaced the clicked one, but only on the same canvas. Other screens may have similar buttons for other things.
        public bool WasOnSameControl(SceneObject other) => other == control || (!control.IsAlive && other.GetInSelfOrParents<Canvas>() == canvas);

        public bool IsClickedControlStillInPlace(SceneObject pressedControl) =>
            pressedControl != control && UiPointers.FindClickTarget(position) == control;

        /// <summary>Whether the next click counts, although this click has just brought another control under the pointer.</summary>
        public bool IsNextClickAllowed(MemberInfo? nextHandler)
        {
            var hasPlayerNoticedChange = Clock.TimeWithoutHitches - clickedAt >= SecondsToNoticeScreenChange;
            // 1. The next click only moves on, for example to the next line of a story. Players may do that quickly.
            if (Has<MovesOnAttribute>(nextHandler)) return hasPlayerNoticedChange;
            // 2. It closes something, and this click has closed something or moved on. Players may do that quickly, too.
            var closes = Has<ClosesAttribute>(nextHandler);
            if (closes && (Has<MovesOnAttribute>(ClickHandler) || Has<ClosesAttribute>(ClickHandler))) return hasPlayerNoticedChange;
            // 3. The next click costs something, and the player hasn't read the button before. Then it is ignored until ForgetOldClicks removes this
            // click, after the time that reading takes.
            if (Has<NeedsTimeToReadAttribute>(nextHandler) && !HasBroughtBackEarlierControl) return false;
            // 4. In all other cases, the player must also have paused since the last click, even if that was ignored.
            var pause = Clock.TimeWithoutHitches - playerStoppedClickingAt;
            return hasPlayerNoticedChange && pause >= (closes ? MinPauseBeforeClosingNewWindowSeconds : MinPauseBetweenClicksSeconds);
        }

        /// <summary>Call it when a later click was ignored because of this one. The pause that the player must make then begins again.</summary>
        public void RestartPauseAfterClick() => playerStoppedClickingAt = Clock.TimeWithoutHitches;

        private static bool Has<T>(MemberInfo? handler) where T : Attribute => handler != null && handler.IsDefined(typeof(T));
    }
}
