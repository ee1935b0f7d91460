using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Story;

/// <summary>A small picture in a comic that fades in and rises.</summary>
public sealed class IntroMark : UiElement
{
    /// <summary>Seconds into the cut.</summary>
    public float at;

    /// <summary>0 shows it at once.</summary>
    public float fadeSec;

    public float rise;
    public FadeGroup group = null!;

    private Vector2? basePos;

    public void Tick(float t)
    {
        var from = basePos ??= Area.Position;
        var a = t <= at ? 0 : fadeSec <= 0 ? 1 : Math.Clamp((t - at) / fadeSec, 0, 1);
        group.Alpha = a;
        Area.Position = from + new Vector2(0, a * rise);
    }
}
