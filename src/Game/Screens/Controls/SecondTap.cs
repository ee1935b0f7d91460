using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Asks again before something is done that can't be undone. Whatever else is tapped takes the question back.</summary>
public sealed class SecondTap(Action redraw) : Component
{
    private bool justAsked;

    /// <summary>What is done when it is tapped again.</summary>
    public string? Waits { get; private set; }

    /// <summary>The first tap only asks; true for the second.</summary>
    public bool Sure(string action)
    {
        var second = Waits == action;
        (Waits, justAsked) = (second ? null : action, true);
        if (!second) redraw();
        return second;
    }

    protected override void OnUpdate()
    {
        if (Waits != null && !justAsked && Tapped())
        {
            Waits = null;
            redraw();
        }
        justAsked = false;
    }

    private static bool Tapped()
    {
        var events = Input.PointerEvents;
        for (var i = 0; i < events.Count; i++) if (events[i].Action == PointerAction.Release) return true;
        return false;
    }
}
