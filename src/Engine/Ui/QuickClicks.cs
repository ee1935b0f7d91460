using System.Reflection;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Who clicks twice means what he saw at the first click: the same object, or one made anew in its place, as long as the same code
/// answers the click. What else has come under the pointer hears of no click until he has paused: 0.3 s for most, 0.5 where it
/// <see cref="ClosesAttribute">closes</see>, and long enough to read it where it <see cref="PaysAttribute">pays</see>. Only what
/// <see cref="MovesOnAttribute">moves on</see> doesn't wait for a pause, nor what closes after another that did either.
/// </summary>
public static class QuickClicks
{
    /// <summary>Seconds in which nobody has seen yet what is new.</summary>
    public const float SecondsToSee = 0.4f;

    /// <summary>Seconds in which nobody has read yet what is new: more than <see cref="SlowTaps"/>, since a late tap mustn't pay.</summary>
    public const float SecondsToRead = 0.7f;

    /// <summary>Seconds of rest after a click that wasn't heard: who leaves them has looked.</summary>
    private const float Pause = 0.3f;

    /// <summary>Seconds between the slowest taps of somebody who doesn't look: they don't close what the first has opened.</summary>
    private const float SlowTaps = 0.5f;

    /// <summary>Design pixels: a finger never hits the same spot twice.</summary>
    private const float OnePlace = 30;

    private static readonly List<Click> Recent = [];
    private static readonly StaticReset Resets = new(Recent.Clear);

    /// <summary>
    /// What was just clicked means something else now, though the same code answers it: call it where a control asks whether
    /// the player is sure, or where its list moves on.
    /// </summary>
    public static void MarkControlAsChanged()
    {
        if (Recent.Count > 0) Recent[^1].Does = null;
    }

    /// <summary>What was just clicked leads back to a button that the player knows: he needn't read it again, though it pays.</summary>
    public static void MarkNextControlAsKnown()
    {
        if (Recent.Count > 0) Recent[^1].LedBack = true;
    }

    internal static void ForgetOld() => Recent.RemoveAll(static click => click.IsOver);

    /// <summary>Call it before the click is answered: the answer may change the control.</summary>
    internal static void Remember(Vector2 at, SceneObject control)
    {
        if (DoneBy(control) is { } does) Recent.Add(new Click(at, control) { Does = does });
    }

    /// <summary>The click that the player only repeats when he presses this control now; null when he means the control.</summary>
    internal static Click? RepeatedBy(Vector2 at, SceneObject control)
    {
        for (var i = Recent.Count - 1; i >= 0; i--)
        {
            var click = Recent[i];
            if (Vector2.Distance(click.At, at) > OnePlace * Screen.Scale || click.IsBeside(control)) continue;
            var does = DoneBy(control);
            return click.IsOn(control) && click.Does?.Equals(does) == true || click.LeftTimeFor(does) ? null : click;
        }
        return null;
    }

    private static object? DoneBy(SceneObject control)
    {
        foreach (var component in control.Components)
            if (component is IClickTarget { Does: { } does }) return does;
        return null;
    }

    private static bool Is<T>(object? does) where T : Attribute => does is MethodInfo method && method.IsDefined(typeof(T));

    internal sealed class Click(Vector2 at, SceneObject control)
    {
        private readonly Canvas? canvas = control.GetInSelfOrParents<Canvas>();
        private readonly Instant answered = Clock.PerceivedTime;
        private Instant last = Clock.PerceivedTime;

        public Vector2 At => at;

        public object? Does { get; set; }

        /// <summary>He knows what it brought.</summary>
        public bool LedBack { get; set; }

        public bool IsOver => Clock.PerceivedTime - last >= SecondsToRead;

        /// <summary>Two screens that lie on each other have much in common: only within one of them something is made anew.</summary>
        public bool IsOn(SceneObject now) => now == control || !control.IsAlive && now.GetInSelfOrParents<Canvas>() == canvas;

        /// <summary>What was clicked still lies there: nothing has come under the pointer, and this is its neighbour.</summary>
        public bool IsBeside(SceneObject now) => now != control && UiPointers.FindClickTarget(at) == control;

        /// <summary>Whether the player has seen what the click brought, and means this now.</summary>
        public bool LeftTimeFor(object? does)
        {
            var seen = Clock.PerceivedTime - answered >= SecondsToSee;
            if (Is<MovesOnAttribute>(does) || Is<ClosesAttribute>(does) && (Is<MovesOnAttribute>(Does) || Is<ClosesAttribute>(Does))) return seen;
            // Once he could read it, the click is forgotten.
            if (Is<PaysAttribute>(does) && !LedBack) return false;
            return seen && Clock.PerceivedTime - last >= (Is<ClosesAttribute>(does) ? SlowTaps : Pause);
        }

        /// <summary>He clicked there again, and wasn't heard.</summary>
        public void Repeat() => last = Clock.PerceivedTime;
    }
}
