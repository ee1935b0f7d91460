using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>One material of a lantern: how much there is, and how much it takes.</summary>
public sealed class LanternMatChip : TapPiece
{
    private const float CountSize = 20, CountRoom = 86;

    private static readonly Color
        EdgeLack = FlatPopupStyle.Line, FillLack = FlatPopupStyle.Paper, TextLack = Hex(0xD9483A),
        EdgeOk = Hex(0xA9CF9C), FillOk = Hex(0xF1FAEA), TextOk = Hex(0x3F7A33);

    public Image edge = null!, fill = null!, icon = null!;
    public Label countText = null!;

    public void Set(Sprite? sprite, int have, int need, Action tap)
    {
        icon.Sprite = sprite;
        FitText(countText, $"{have}/{need}", CountSize, CountRoom);
        (edge.Color, fill.Color, countText.Color) = have < need ? (EdgeLack, FillLack, TextLack) : (EdgeOk, FillOk, TextOk);
        onTap = tap;
    }
}
