using System.Reflection;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Who clicks twice means what he saw at the first click. So for a moment, another click at the same place counts only for the
/// same control: for the same object, or for one made anew in its place, as long as the same code answers the click. Who clicks on
/// makes the moment longer, but for what only <see cref="SkipsOrClosesAttribute">skips or closes</see>.
/// </summary>
public static class QuickClicks
{
    /// <summary>Seconds in which nobody has read yet what is new.</summary>
    public const float Moment = 0.4f;

    /// <summary>Who goes on clicking hasn't looked yet, unless he leaves this much time.</summary>
    public const float Pause = 0.3f;

    /// <summary>Design pixels: a finger never hits the same spot twice.</summary>
    private const float OnePlace = 30;

    private static readonly List<Click> Recent = [];
    private static readonly StaticReset Resets = new(Recent.Clear);

    /// <summary>
    /// What was just clicked means something else now, though the same code answers it: call it where a control asks whether
    /// the player is sure, or where its list moves on.
    /// </summary>
    public static void MeansAnew()
    {
        if (Recent.Count > 0) Recent[^1].Does = null;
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
            if (click.IsOn(control) && click.Does?.Equals(does) == true) return null;
            return click.WasSeen && does is MethodInfo method && method.IsDefined(typeof(SkipsOrClosesAttribute)) ? null : click;
        }
        return null;
    }

    private static object? DoneBy(SceneObject control)
    {
        foreach (var component in control.Components)
            if (component is IClickTarget { Does: { } does }) return does;
        return null;
    }

    internal sealed class Click(Vector2 at, SceneObject control)
    {
        private readonly Canvas? canvas = control.GetAbove<Canvas>();
        private readonly Instant seen = Clock.SeenTime + Moment;
        private Instant until;

        public Vector2 At => at;

        public object? Does { get; set; }

        public bool IsOver => WasSeen && Clock.SeenTime >= until;

        /// <summary>There was time enough to see what it brought.</summary>
        public bool WasSeen => Clock.SeenTime >= seen;

        /// <summary>Two screens that lie on each other have much in common: only within one of them something is made anew.</summary>
        public bool IsOn(SceneObject now) => now == control || !control.Alive && now.GetAbove<Canvas>() == canvas;

        /// <summary>What was clicked still lies there: nothing has come under the pointer, and this is its neighbour.</summary>
        public bool IsBeside(SceneObject now) => now != control && UiPointers.ControlAt(at) == control;

        public void Repeat() => until = Clock.SeenTime + Pause;
    }
}
