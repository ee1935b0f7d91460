using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Tilts an element to the right and back, to invite the player to tap it.</summary>
public sealed class UiWobble : UiElement
{
    private const float PeriodSec = 2.4f;
    private const float MaxAngleDegrees = 8;
    private const float MaxGrowthShare = 0.06f;

    protected override void OnUpdate()
    {
        var strength = 0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.GetAngle(Math.Tau / PeriodSec));
        Object.RotationDegrees = -MaxAngleDegrees * strength;
        Object.Scale = new Vector2(1 + MaxGrowthShare * strength);
    }
}
