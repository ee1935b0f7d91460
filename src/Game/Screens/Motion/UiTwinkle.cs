using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Shines up and fades like a star.</summary>
public sealed class UiTwinkle : UiElement
{
    private Graphic? g;

    public float Period { get; set; } = 1.6f;

    public float Delay { get; set; }

    /// <summary>How much is left of its light and of its size when it has faded.</summary>
    public float Dimmest { get; set; } = 0.25f;
    public float Smallest { get; set; } = 0.6f;

    protected override void OnCreated() => g = Object.Get<Graphic>();

    protected override void OnUpdate()
    {
        var a = 0.5f + 0.5f * (Clock.UnscaledTime - Delay).GetWave(Math.Tau / Period);
        if (g != null) g.Color = g.Color.WithAlpha(Dimmest + (1 - Dimmest) * a);
        Object.Scale = new Vector2(Smallest + (1 - Smallest) * a);
    }
}
