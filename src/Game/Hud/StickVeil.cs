using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>In a boss's arena the hero may stand where the stick rests: then he shows through it.</summary>
public sealed class StickVeil : UiElement
{
    private const float Thin = 0.2f, FadeSec = 0.25f;

    /// <summary>So far around it the hero still touches it, and so high is his middle.</summary>
    private const float Around = 40, Middle = 0.5f;

    public FieldJoystick stick = null!;

    private FadeGroup look = null!;

    protected override void OnCreated() => look = Object.GetOrAdd<FadeGroup>();

    protected override void OnUpdate()
    {
        var step = Clock.UnscaledDelta / FadeSec;
        look.Alpha = Math.Clamp(look.Alpha + (!stick.IsActive && CoversHero() ? -step : step), Thin, 1);
    }

    private bool CoversHero() => Camera.Main is { } camera && GameField.Instance?.Hero is { } hero
        && stick.stickBase.TryGetLocalPoint(camera.WorldToScreen(hero.Object.WorldPosition + new Vector2(0, Middle)), out var at)
        && stick.stickBase.LocalRect.Grow(Around).Contains(at);
}
