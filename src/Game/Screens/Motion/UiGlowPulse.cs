using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Swells a little, again and again.</summary>
public sealed class UiGlowPulse : UiElement
{
    private const float Period = 1.4f, Amount = 0.03f;

    protected override void OnUpdate() =>
        Object.Scale = new Vector2(1 + Amount * (0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.GetAngle(Math.Tau / Period))));
}
