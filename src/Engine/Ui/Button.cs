namespace Lampwarren.Engine.Ui;

/// <summary>Makes its object, with all it shows, tappable. How it looks is up to others.</summary>
public sealed class Button : UiElement, IClickTarget
{
    /// <summary>What a tap does; a screen that draws itself anew may set it anew.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Off, it still catches taps but does nothing.</summary>
    public bool Interactable { get; set; } = true;

    object? IClickTarget.Does => Clicked?.Method;

    /// <summary>Acts as if it was tapped.</summary>
    public void Click()
    {
        if (!Running || !Interactable) return;
        for (var at = Object; at != null; at = at.Parent)
            if (at.Get<FadeGroup>() is { Running: true, Interactable: false }) return;
        Clicked?.Invoke();
    }

    void IClickTarget.OnPointerClick(UiPointer pointer) => Click();
}
