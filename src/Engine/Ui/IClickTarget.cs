using System.Reflection;

namespace Lampwarren.Engine.Ui;

/// <summary>Receives clicks: pointers that were pressed and released on it without dragging.</summary>
public interface IClickTarget
{
    /// <summary>
    /// The method that a click calls, or null when it does nothing. <see cref="QuickClicks"/> compares it with the one of the last click
    /// and reads its attributes. Controls without a method of their own return their type.
    /// </summary>
    MemberInfo? ClickAction => GetType();

    void OnPointerClick(UiPointer pointer);
}
