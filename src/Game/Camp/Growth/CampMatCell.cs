using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A material that the next level costs, and how much of it there is.</summary>
public sealed class CampMatCell : UiElement
{
    public const float NameSize = 20;

    private const float NameRoom = 124;

    private static readonly Color
        Ok = Hex(0x4E923F), Short = Hex(0xD9483A), OkEdge = Hex(0xBFE0AE), OkFill = Hex(0xF6FBF2), Edge = Hex(0xECDBC9);

    public Image edge = null!, fill = null!, icon = null!;
    public Label nameText = null!, countText = null!;

    public void Set(Sprite? sprite, string name, int have, int need)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        FitText(nameText, name, NameSize, NameRoom);
        countText.Text = string.Format(CultureInfo.CurrentCulture, "{0:N0} / {1:N0}", have, need);
        var enough = have >= need;
        countText.Color = enough ? Ok : Short;
        edge.Color = enough ? OkEdge : Edge;
        fill.Color = enough ? OkFill : Color.White;
    }
}
