using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>Notices when a button is held down. It also works while the field is paused.</summary>
public sealed class HoldPress : UiElement, IPressTarget
{
    /// <summary>Null while the button isn't pressed, and after <see cref="Held"/> was raised.</summary>
    private Instant? pressedAt;
    private bool wasHeldLongEnough;

    /// <summary>The button must be held for this many seconds.</summary>
    public float Hold = 0.45f;

    /// <summary>Raised once for each press that lasts long enough.</summary>
    public event Action? Held;

    /// <summary>Returns true if the last press was a hold. Call this when the button is clicked, and ignore the click if it ended a hold.</summary>
    public bool Consume()
    {
        var was = wasHeldLongEnough;
        wasHeldLongEnough = false;
        return was;
    }

    /// <summary>Forgets the press, because OnPointerUp isn't called for a button that is hidden while it is pressed.</summary>
    protected override void OnDisabled() => (pressedAt, wasHeldLongEnough) = (null, false);

    protected override void OnUpdate()
    {
        if (wasHeldLongEnough || pressedAt is not { } since || Clock.UnscaledTime - since < Hold) return;
        wasHeldLongEnough = true;
        pressedAt = null;
        Held?.Invoke();
    }

    void IPressTarget.OnPointerDown(UiPointer pointer)
    {
        wasHeldLongEnough = false;
        pressedAt = Clock.UnscaledTime;
    }

    void IPressTarget.OnPointerUp(UiPointer pointer) => pressedAt = null;

    void IPressTarget.OnPointerExit(UiPointer pointer) => pressedAt = null;
}
