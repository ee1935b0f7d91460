/*
 * Holds the palette shared by popups and one helper that gives an image its sprite and tint; the
 * GamePopup builders read the colours and call Surface for frames and rounded boxes.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The light, flat colours of popups and their content.</summary>
public static class FlatPopupStyle
{
    public static readonly Color Paper = Hex(0xFFF9F2);
    public static readonly Color Card = Hex(0xFFFAF1);
    public static readonly Color Border = Hex(0xDDC2AA);
    public static readonly Color Line = Hex(0xECDBC9);
    public static readonly Color Neutral = Hex(0xF3E6DA);
    public static readonly Color Highlight = Hex(0xF7E5D8);
    public static readonly Color Warm = Hex(0xF1D7C3);
    public static readonly Color WarmBorder = Hex(0xC59073);
    public static readonly Color Ink = PixelUi.Ink;
    public static readonly Color Muted = Hex(0x7A5947);
    /// <summary>
    /// GamePopup.GetButtonColors compares requested colours with this one and Success, and gives
    /// matching enabled buttons Paper text instead of Ink.
    /// </summary>
    public static readonly Color Primary = PixelUi.Orange;
    public static readonly Color Success = Hex(0x5D7650);
    public static readonly Color Disabled = Hex(0xEEE5DC);

    /// <summary>Shows a tinted sprite whose borders keep their width when it is stretched.</summary>
    public static void Surface(Image image, Sprite? sprite, Color color)
    {
        image.Sprite = sprite;
        image.Mode = ImageMode.Sliced;
        // This resets any earlier divisor, so a caller that wants another corner radius, like
        // GamePopup.Round, must set its own afterwards.
        image.SlicedBorderDivisor = 1;
        image.Color = color;
    }
}
