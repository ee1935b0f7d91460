using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Gear;

/// <summary>One option of a piece of gear.</summary>
public sealed class GearOptRow : UiElement
{
    private static readonly Color TextColor = Hex(0x3D2A1F), BetterColor = Hex(0x3F8A30), WorseColor = Hex(0xC4644F),
        CurrentEdge = Hex(0xEFDFCF), CurrentFill = Hex(0xFBF3EA), NewEdge = Hex(0xCFE8C2), NewFill = Hex(0xF0F9EA);

    public Image edge = null!, fill = null!;
    public Label nameText = null!, valueText = null!;

    /// <summary>
    /// How an option is shown. Current: the piece has this option. The others are new options, compared with the current ones: the same value,
    /// a better one (Up), a worse one (Down), or an option that the piece doesn't have yet (New).
    /// </summary>
    public enum Look { Current, Same, Up, Down, New }

    public void Set(string optName, string value, Look look)
    {
        (edge.Color, fill.Color) = look == Look.Current ? (CurrentEdge, CurrentFill) : (NewEdge, NewFill);
        nameText.Text = optName;
        nameText.Color = look == Look.New ? BetterColor : TextColor;
        valueText.Text = value + look switch { Look.Up => " <size=70%>▲</size>", Look.Down => " <size=70%>▼</size>", _ => "" };
        valueText.Color = look == Look.Down ? WorseColor : BetterColor;
    }
}
