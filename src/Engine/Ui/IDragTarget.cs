namespace Lampwarren.Engine.Ui;

/// <summary>Hears of pointers that went down on it, or on something below it, and moved.</summary>
public interface IDragTarget
{
    /// <summary>Off, the next one around it is asked.</summary>
    bool TakesDrags => true;

    void OnDragBegin(UiPointer pointer) { }

    void OnDrag(UiPointer pointer);

    void OnDragEnd(UiPointer pointer) { }
}
