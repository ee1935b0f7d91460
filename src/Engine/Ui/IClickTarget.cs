using System.Reflection;

namespace Lampwarren.Engine.Ui;

/// <summary>Receives clicks: pointers that were pressed and released on it without dragging.</summary>
public interface IClickTarget
{
    /// <summary>What a click calls, or the control's type. Null for nothing. <see cref="QuickClicks"/> checks if two clicks do the same.</summary>
    MemberInfo? ClickHandler => GetType();

    void OnPointerClick(UiPointer pointer);
}
