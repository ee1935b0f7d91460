using System.Reflection;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

// A player who clicks twice quickly means what was on the screen at the first click. But that click may have brought another control
// under the pointer. This class recognises a second click that isn't meant for the control it would reach, and UiPointers ignores it.
//
// A press reaches a control if one of these is true:
// 1. There was no click at this point within the last 0.7 seconds.
// 2. The clicked control is still in its place, so that this one is only a neighbour.
// 3. The control is the one that was clicked, or replaces it on the same canvas, and a click still calls the same method.
// 4. The player had time to see what the first click brought. How long that takes depends on the attribute of the method that a click
//    would call. The last click may be one that was ignored:
//
//    attribute                               since the first click    since the last click
//    [MovesOn]                               0.4 s                    -
//    [Closes], after [MovesOn] or [Closes]   0.4 s                    -
//    [Closes], after anything else           0.4 s                    0.5 s
//    [Pays]                                  -                        0.7 s
//    [Pays], if the player knows the button  0.4 s                    0.3 s
//    none                                    0.4 s                    0.3 s
//
// The attributes are on the method or lambda that a button calls. So an action is marked in one place, no matter how many buttons call
// it and through how many helper methods it is passed on.

/// <summary>Ignores a quick second click when the first one has brought another control under the pointer.</summary>
public static class QuickClicks
{
    /// <summary>Seconds after which the player has seen what is new on the screen.</summary>
    public const float SecondsToSee = 0.4f;

    /// <summary>
    /// Seconds after which the player has read what is new on the screen. Longer than <see cref="PauseBeforeClosing"/>, because even a
    /// slow second click mustn't pay for anything.
    /// </summary>
    public const float SecondsToRead = 0.7f;

    /// <summary>Seconds without a click after which the player has probably noticed that clicks were ignored.</summary>
    private const float UsualPause = 0.3f;

    /// <summary>
    /// Longest time in seconds between two clicks of somebody who doesn't look at the screen. These must not close what the first click
    /// has opened.
    /// </summary>
    private const float PauseBeforeClosing = 0.5f;

    /// <summary>
    /// Clicks within this distance are at the same point, in design pixels. It isn't 0, because a finger never hits exactly the same point
    /// twice.
    /// </summary>
    private const float SamePointDistancePx = 30;

    private static readonly List<Click> RecentClicks = [];
    private static readonly StaticReset Resets = new(RecentClicks.Clear);

    /// <summary>
    /// Call it during a click after which the same control does something else, although it calls the same method. For example when a
    /// button now asks whether the player is sure, or when a list has moved on.
    /// </summary>
    public static void MarkControlAsChanged()
    {
        if (RecentClicks.Count > 0) RecentClicks[^1].Action = null;
    }

    /// <summary>
    /// Call it during a click that leads back to a button that the player already knows. Then the player doesn't need time to read it, even
    /// if it pays.
    /// </summary>
    public static void MarkNextControlAsKnown()
    {
        if (RecentClicks.Count > 0) RecentClicks[^1].LeadsToKnownControl = true;
    }

    internal static void ForgetOldClicks() => RecentClicks.RemoveAll(static click => click.IsOld);

    /// <summary>Remembers a click. Call it before the control's callbacks, because these may change or destroy the control.</summary>
    internal static void Remember(Vector2 position, SceneObject control)
    {
        if (FindAction(control) is { } action) RecentClicks.Add(new Click(position, control, action));
    }

    /// <summary>
    /// Returns the earlier click that a press on this control only repeats. The press must be ignored then. Returns null when the player
    /// means this control.
    /// </summary>
    internal static Click? FindRepeatedClick(Vector2 position, SceneObject control)
    {
        for (var i = RecentClicks.Count - 1; i >= 0; i--)
        {
            var click = RecentClicks[i];
            var isSamePoint = Vector2.Distance(click.Position, position) <= SamePointDistancePx * Screen.Scale;
            if (!isSamePoint || click.IsOnNeighbourOf(control)) continue;
            var action = FindAction(control);
            var isSameControl = click.WasOn(control) && click.Action != null && click.Action.Equals(action);
            return isSameControl || click.LeftTimeToSee(action) ? null : click;
        }
        return null;
    }

    private static MemberInfo? FindAction(SceneObject control)
    {
        foreach (var component in control.Components)
            if (component is IClickTarget { ClickAction: { } action }) return action;
        return null;
    }

    /// <summary>A click that a control has received.</summary>
    internal sealed class Click(Vector2 position, SceneObject control, MemberInfo action)
    {
        private readonly Canvas? canvas = control.GetInSelfOrParents<Canvas>();
        private readonly Instant clickedAt = Clock.PerceivedTime;

        // Each quick repetition of this click is ignored, and moves this time forward.
        private Instant lastClickAt = Clock.PerceivedTime;

        public Vector2 Position => position;

        /// <summary>The method that the click called. Null when the control does something else since then.</summary>
        public MemberInfo? Action { get; set; } = action;

        /// <summary>True when the player already knows the control that the click brought under the pointer.</summary>
        public bool LeadsToKnownControl { get; set; }

        public bool IsOld => Clock.PerceivedTime - lastClickAt >= SecondsToRead;

        /// <summary>
        /// True when this click was on the given control, or on a control that it may have replaced. Replacements are on the same canvas:
        /// two screens on top of each other may have similar buttons, but these aren't the same.
        /// </summary>
        public bool WasOn(SceneObject other) => other == control || (!control.IsAlive && other.GetInSelfOrParents<Canvas>() == canvas);

        /// <summary>True when the clicked control is still in its place, so that the other one is only a neighbour and nothing new.</summary>
        public bool IsOnNeighbourOf(SceneObject other) => other != control && UiPointers.FindClickTarget(position) == control;

        /// <summary>True when the player has had enough time to see, or to read, what the click brought under the pointer.</summary>
        public bool LeftTimeToSee(MemberInfo? newAction)
        {
            var isSeen = Clock.PerceivedTime - clickedAt >= SecondsToSee;
            if (Has<MovesOnAttribute>(newAction)) return isSeen;
            var closes = Has<ClosesAttribute>(newAction);
            if (closes && (Has<MovesOnAttribute>(Action) || Has<ClosesAttribute>(Action))) return isSeen;
            // Once the player had time to read, this click is old and forgotten.
            if (Has<PaysAttribute>(newAction) && !LeadsToKnownControl) return false;
            var pause = Clock.PerceivedTime - lastClickAt;
            return isSeen && pause >= (closes ? PauseBeforeClosing : UsualPause);
        }

        /// <summary>Call it when a click was ignored because it repeats this one. The player must pause again.</summary>
        public void OnRepeated() => lastClickAt = Clock.PerceivedTime;

        private static bool Has<T>(MemberInfo? action) where T : Attribute => action != null && action.IsDefined(typeof(T));
    }
}
