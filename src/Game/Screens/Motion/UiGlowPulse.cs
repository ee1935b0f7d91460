using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Makes an element a little larger and smaller, again and again.</summary>
public sealed class UiGlowPulse : UiElement
{
    private const float PeriodSec = 1.4f;
    private const float MaxGrowthShare = 0.03f;

    protected override void OnUpdate() =>
        Object.Scale = new Vector2(1 + MaxGrowthShare * (0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.GetAngle(Math.Tau / PeriodSec))));
}
