using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>Makes the unused joystick transparent while it covers the hero. This can happen in a boss's arena.</summary>
public sealed class JoystickFader : UiElement
{
    private const float MinAlpha = 0.2f, FadeSec = 0.25f;

    /// <summary>Margin around the joystick within which the hero counts as covered, and the height of his centre above his feet.</summary>
    private const float TouchMargin = 40, HeroCenterHeight = 0.5f;

    public FieldJoystick stick = null!;

    private FadeGroup fade = null!;

    protected override void OnCreated() => fade = Object.GetOrAdd<FadeGroup>();

    protected override void OnUpdate()
    {
        var step = Clock.UnscaledDelta / FadeSec;
        fade.Alpha = Math.Clamp(fade.Alpha + (!stick.IsActive && IsOverHero() ? -step : step), MinAlpha, 1);
    }

    private bool IsOverHero() => Camera.Main is { } camera && GameField.Instance?.Hero is { } hero
        && stick.stickBase.TryGetLocalPoint(camera.WorldToScreen(hero.Object.WorldPosition + new Vector2(0, HeroCenterHeight)), out var at)
        && stick.stickBase.LocalRect.Grow(TouchMargin).Contains(at);
}
