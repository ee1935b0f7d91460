namespace Lampwarren.Engine.Ui;

/// <summary>Hears of the wheel when the mouse is over it.</summary>
public interface IWheelTarget
{
    /// <summary>Off, the next one around it is asked.</summary>
    bool TakesWheel => true;

    void OnWheel(UiPointer pointer);
}
