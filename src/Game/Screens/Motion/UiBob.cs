using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Moves an element up and down. Period and delay are in seconds, and the amplitude is in design pixels.</summary>
public sealed class UiBob : UiElement
{
    private Vector2 restPosition;

    public float Period { get; set; } = 2.6f;

    public float Amp { get; set; } = 10;

    public float Delay { get; set; }

    protected override void OnCreated() => restPosition = Area.Position;

    protected override void OnUpdate() =>
        Area.Position = restPosition with { Y = restPosition.Y + Amp * (Clock.UnscaledTime - Delay).GetWave(Math.Tau / Period) };
}
