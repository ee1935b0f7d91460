using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Tilts an element to the right and back, to invite the player to tap it.</summary>
public sealed class UiWobble : UiElement
{
    private const float Period = 2.4f, MaxAngle = 8, MaxGrowth = 0.06f;

    protected override void OnUpdate()
    {
        var k = 0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.GetAngle(Math.Tau / Period));
        Object.Rotation = -MaxAngle * k;
        Object.Scale = new Vector2(1 + MaxGrowth * k);
    }
}
