namespace Lampwarren.Engine.Ui;

/// <summary>
/// Receives presses on its object or on something below it. Only the nearest object with a press or click target gets the pointer, and
/// keeps it until the release. All components of that object are called.
/// </summary>
public interface IPressTarget
{
    void OnPointerDown(UiPointer pointer) { }

    void OnPointerUp(UiPointer pointer) { }

    /// <summary>Called when the held pointer left the object, or began to drag one of its parents, such as a scrolling list.</summary>
    void OnPointerExit(UiPointer pointer) { }
}
