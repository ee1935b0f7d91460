using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Motion;

/// <summary>Lets an element grow and fade again and again, like a twinkling star. Period and delay are in seconds.</summary>
public sealed class UiTwinkle : UiElement
{
    private Graphic? graphic;

    public float Period { get; set; } = 1.6f;

    public float Delay { get; set; }

    public float MinOpacity { get; set; } = 0.25f;
    public float MinScale { get; set; } = 0.6f;

    protected override void OnCreated() => graphic = Object.Get<Graphic>();

    protected override void OnUpdate()
    {
        var brightness = 0.5f + 0.5f * (Clock.UnscaledTime - Delay).GetWave(Math.Tau / Period);
        if (graphic != null) graphic.Color = graphic.Color.WithAlpha(MinOpacity + (1 - MinOpacity) * brightness);
        Object.Scale = new Vector2(MinScale + (1 - MinScale) * brightness);
    }
}
