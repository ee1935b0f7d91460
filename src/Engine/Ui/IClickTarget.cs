namespace Lampwarren.Engine.Ui;

/// <summary>Receives clicks: pointers that were pressed and released on it without dragging.</summary>
public interface IClickTarget
{
    /// <summary>Which code answers a click, null for none: <see cref="QuickClicks"/> tells controls apart by it.</summary>
    object? Does => GetType();

    void OnPointerClick(UiPointer pointer);
}
