namespace Lampwarren.Engine.Ui;

/// <summary>Hears of pointers that went down and up on it without dragging anything.</summary>
public interface IClickTarget
{
    void OnPointerClick(UiPointer pointer);
}
