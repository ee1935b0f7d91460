using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>Notices that a button is held down; works while the field is paused.</summary>
public sealed class HoldPress : UiElement, IPressTarget
{
    /// <summary>Null while nobody presses it, and once it was held.</summary>
    private Instant? pressedAt;
    private bool fired;

    /// <summary>Seconds.</summary>
    public float Hold = 0.45f;

    /// <summary>Once for each press that lasts long enough.</summary>
    public event Action? Held;

    /// <summary>Whether this press was a hold; the click that ends it asks, and then doesn't count.</summary>
    public bool Consume()
    {
        var was = fired;
        fired = false;
        return was;
    }

    /// <summary>A button that goes while it is pressed hears no finger leave.</summary>
    protected override void OnDisabled() => (pressedAt, fired) = (null, false);

    protected override void OnUpdate()
    {
        if (fired || pressedAt is not { } since || Clock.UnscaledTime - since < Hold) return;
        fired = true;
        pressedAt = null;
        Held?.Invoke();
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        fired = false;
        pressedAt = Clock.UnscaledTime;
    }

    void IPressTarget.OnPointerUp(UiPointer pointer) => pressedAt = null;

    void IPressTarget.OnPointerExit(UiPointer pointer) => pressedAt = null;
}
