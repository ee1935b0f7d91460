namespace Lampwarren.Engine.Ui;

/// <summary>Hears of pointers that went down and up on it without dragging anything.</summary>
public interface IClickTarget
{
    /// <summary>Which code answers a click, null for none: <see cref="QuickClicks"/> tells controls apart by it.</summary>
    object? Does => GetType();

    void OnPointerClick(UiPointer pointer);
}
