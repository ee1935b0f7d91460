using System.Reflection;

namespace Lampwarren.Engine.Ui;

/// <summary>Receives clicks: pointers that were pressed and released on it without dragging.</summary>
public interface IClickTarget
{
    /// <summary>Tells <see cref="QuickClicks"/> what a click does: the method that it calls, or the type of the control. Null for nothing.</summary>
    MemberInfo? ClickHandler => GetType();

    void OnPointerClick(UiPointer pointer);
}
