namespace Lampwarren.Engine.Ui;

/// <summary>Receives turns of the mouse wheel while the mouse is over it.</summary>
public interface IWheelTarget
{
    /// <summary>When false, the next wheel target among the parents gets the event.</summary>
    bool CanUseWheel => true;

    void OnWheel(UiPointer pointer);
}
