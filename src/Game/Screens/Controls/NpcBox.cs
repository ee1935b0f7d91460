using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Somebody of the camp and what he says.</summary>
public sealed class NpcBox : UiElement
{
    public Image face = null!;
    public Label line = null!;

    /// <param name="backdrop">Behind the face.</param>
    public static LinearLayout Make(NpcBox box, Color backdrop) => Row(gap: 22).Height(178).Of(
        Layer("Face").Size(188, 178).Of(
            Kit.Round(PixelUi.Hex(0xC08A63), 14).Fill(), Kit.Round(backdrop, 12).Fill(2),
            Layer("Cut").Fill(2).And(new ClipArea()).Of(box.face = Icon(null, 192).Pin(Align.LowerCentre, 0, -6))),
        Layer("Speech").Height(178).Grow().On("ui-bubble").Of(
            Icon(Kit.Find("ui-bubble-tail"), 28, 16).Pin(Align.MiddleLeft, -5, 8).With(static t => t.Object.Rotation = -90),
            box.line = Text(25, PixelUi.Ink, wrap: true).Fill((24, 12, 20, 20)))).And(box);

    public void Set(string npc, string say)
    {
        if (NpcFaces.Get(npc) is { } picture) face.Sprite = picture;
        face.Enabled = face.Sprite != null;
        line.Text = say;
    }
}
