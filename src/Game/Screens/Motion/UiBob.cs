using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Floats up and down.</summary>
public sealed class UiBob : UiElement
{
    private Vector2 home;

    public float Period { get; set; } = 2.6f;

    public float Amp { get; set; } = 10;

    public float Delay { get; set; }

    protected override void OnCreated() => home = Area.Position;

    protected override void OnUpdate() =>
        Area.Position = home with { Y = home.Y + Amp * (Clock.UnscaledTime - Delay).GetWave(Math.Tau / Period) };
}
