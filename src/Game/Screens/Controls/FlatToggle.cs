using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A switch. It never flips by itself: the tap changes the setting, and the screen sets the new state.</summary>
public sealed class FlatToggle : TapPiece
{
    public Image track = null!;
    public UiRect knob = null!;
    public Color onColor = new(0.373f, 0.71f, 0.294f), offColor = new(0.902f, 0.859f, 0.816f);
    public float onX = 27, offX = 3;

    public void Set(bool on, Action? tap)
    {
        track.Color = on ? onColor : offColor;
        knob.Position = knob.Position with { X = on ? onX : offX };
        onTap = tap;
    }
}
