using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>Makes the unused joystick transparent while it covers the hero. This happens when the camera turns from him to a boss.</summary>
public sealed class JoystickFader : UiElement
{
    private const float MinAlpha = 0.2f;
    private const float FadeSec = 0.25f;

    /// <summary>The joystick becomes transparent when the hero is closer to it than this, in design pixels.</summary>
    private const float MarginAroundStickPx = 40;
    /// <summary>Height of the hero's centre above his feet, in cells.</summary>
    private const float HeroCenterHeightCells = 0.5f;

    public FieldJoystick stick = null!;

    private FadeGroup fade = null!;

    protected override void OnCreated() => fade = Object.GetOrAdd<FadeGroup>();

    protected override void OnUpdate()
    {
        var step = Clock.UnscaledDeltaSeconds / FadeSec;
        fade.Alpha = Math.Clamp(fade.Alpha + (!stick.IsActive && IsOverHero() ? -step : step), MinAlpha, 1);
    }

    private bool IsOverHero() => Camera.Main is { } camera && GameField.Instance?.Hero is { } hero
        && stick.stickBase.TryGetLocalPoint(camera.WorldToScreen(hero.Object.WorldPosition + new Vector2(0, HeroCenterHeightCells)), out var at)
        && stick.stickBase.LocalRect.Grow(MarginAroundStickPx).Contains(at);
}
