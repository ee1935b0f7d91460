using System.Reflection;

namespace Lampwarren.Engine.Ui;

/// <summary>Receives clicks: pointers that were pressed and released on it without dragging.</summary>
public interface IClickTarget
{
    /// <summary>What a click does, for <see cref="QuickClicks"/>: the method that it calls, or the type of the control. Null when it does nothing.</summary>
    MemberInfo? ClickHandler => GetType();

    void OnPointerClick(UiPointer pointer);
}
