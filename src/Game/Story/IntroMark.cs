using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Story;

/// <summary>A small picture in a comic that fades in and rises.</summary>
public sealed class IntroMark : UiElement
{
    /// <summary>When the picture appears, in seconds after the panel appeared.</summary>
    public float at;

    /// <summary>Duration of the fade in seconds. 0 shows the picture at once.</summary>
    public float fadeSec;

    /// <summary>How far the picture rises while it fades in, in design pixels.</summary>
    public float rise;

    public FadeGroup group = null!;

    private Vector2? basePosition;

    public void Tick(float panelSeconds)
    {
        var from = basePosition ??= Area.Position;
        var opacity = 0f;
        if (panelSeconds > at) opacity = fadeSec <= 0 ? 1 : Math.Clamp((panelSeconds - at) / fadeSec, 0, 1);
        group.Alpha = opacity;
        Area.Position = from + new Vector2(0, opacity * rise);
    }
}
