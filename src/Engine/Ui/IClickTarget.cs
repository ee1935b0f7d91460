using System.Reflection;

namespace Lampwarren.Engine.Ui;

/// <summary>Receives clicks: pointers that were pressed and released on it without dragging.</summary>
public interface IClickTarget
{
    /// <summary>
    /// Identifies what a click does, so that <see cref="QuickClicks"/> can tell whether two quick clicks do the same. This is the method that
    /// a click calls, or the type of a control without such a method. Null when a click does nothing.
    /// </summary>
    MemberInfo? ClickAction => GetType();

    void OnPointerClick(UiPointer pointer);
}
