namespace Lampwarren.Engine.Ui;

/// <summary>Receives drags that began on its object or on something below it.</summary>
public interface IDragTarget
{
    /// <summary>When false, the next drag target among the parents gets the drag.</summary>
    bool CanDrag => true;

    void OnDragBegin(UiPointer pointer) { }

    void OnDrag(UiPointer pointer);

    void OnDragEnd(UiPointer pointer) { }
}
