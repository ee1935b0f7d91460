using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A popup whose frame and body are built in code.</summary>
public abstract partial class GamePopup
{
    public static readonly Color OffText = PixelUi.Hex(0x8E6F5B);
}
