namespace Lampwarren.Engine.Ui;

/// <summary>
/// Receives presses on its object or on something below it. Each press goes to a single object: the pressed one, or its nearest parent that
/// has a press or click target. All components of that object are called, and also get the release.
/// </summary>
public interface IPressTarget
{
    void OnPointerDown(UiPointer pointer) { }

    void OnPointerUp(UiPointer pointer) { }

    /// <summary>Called when the held pointer left the object, or began to drag one of its parents, such as a scrolling list.</summary>
    void OnPointerExit(UiPointer pointer) { }
}
