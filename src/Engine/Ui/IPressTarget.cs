namespace Lampwarren.Engine.Ui;

/// <summary>
/// Hears of pointers that go down on its object or on something below it. The nearest object that takes presses or
/// clicks is told, all components of it, and then keeps the pointer until it goes up.
/// </summary>
public interface IPressTarget
{
    void OnPointerDown(UiPointer pointer) { }

    void OnPointerUp(UiPointer pointer) { }

    /// <summary>The held pointer left the object, or began to drag something around it.</summary>
    void OnPointerExit(UiPointer pointer) { }
}
