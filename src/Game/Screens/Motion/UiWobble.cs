using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Leans to the right and back, as if it wanted to be tapped.</summary>
public sealed class UiWobble : UiElement
{
    private const float Period = 2.4f, Lean = 8, Swell = 0.06f;

    protected override void OnUpdate()
    {
        var k = 0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.GetAngle(Math.Tau / Period));
        Object.Rotation = -Lean * k;
        Object.Scale = new Vector2(1 + Swell * k);
    }
}
