using System.Reflection;

namespace Lampwarren.Engine.Ui;

/// <summary>Makes its object and everything below it react to taps. It has no look of its own.</summary>
public sealed class Button : UiElement, IClickTarget
{
    /// <summary>Called after a tap. A property and not an event, so that a screen can replace the old callback.</summary>
    public Action? Clicked { get; set; }

    /// <summary>When false, the button still catches taps but does nothing.</summary>
    public bool IsInteractable { get; set; } = true;

    MemberInfo? IClickTarget.ClickHandler => Clicked?.Method;

    /// <summary>Does the same as a tap, if the button can be used now.</summary>
    public void Click()
    {
        if (!IsRunning || !IsInteractable) return;
        for (var at = Object; at != null; at = at.Parent)
            if (at.Get<FadeGroup>() is { IsRunning: true, IsInteractable: false }) return;
        Clicked?.Invoke();
    }

    void IClickTarget.OnPointerClick(UiPointer pointer) => Click();
}
