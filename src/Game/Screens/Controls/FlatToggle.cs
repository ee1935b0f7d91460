using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A switch. It never changes by itself: the tap changes the setting, and then the screen shows the new state.</summary>
public sealed class FlatToggle : TappableElement
{
    public Image track = null!;
    public UiRect knob = null!;
    public Color onColor = new(0.373f, 0.71f, 0.294f), offColor = new(0.902f, 0.859f, 0.816f);
    public float onX = 27, offX = 3;

    public void Set(bool isOn, Action? tap)
    {
        track.Color = isOn ? onColor : offColor;
        knob.Position = knob.Position with { X = isOn ? onX : offX };
        onTap = tap;
    }
}
