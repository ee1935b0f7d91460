using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Turns an element slowly clockwise. The period is in seconds.</summary>
public sealed class UiSpin : UiElement
{
    public float Period { get; set; } = 18;

    protected override void OnUpdate() => Object.RotationDegrees = -360 * Clock.UnscaledTime.GetCycleProgress(1.0 / Period);
}
