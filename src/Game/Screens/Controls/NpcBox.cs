/*
 * Shows a resident's face beside a speech bubble. Build creates the layout and stores the image
 * and label in the given box, so it has to run before Set, which fills both with each call.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The portrait of a camp resident with a speech bubble.</summary>
public sealed class NpcBox : UiElement
{
    public Image face = null!;
    public Label line = null!;

    /// <param name="backdrop">Colour behind the face.</param>
    public static LinearLayout Build(NpcBox box, Color backdrop) => Row(gap: 22).Height(178).WithChildren(
        Layer("Face").Size(188, 178).WithChildren(
            Kit.RoundedArea(PixelUi.Hex(0xC08A63), 14).FillParent(), Kit.RoundedArea(backdrop, 12).FillParent(2),
            Layer("Cut").FillParent(2).WithComponent(new ClipArea()).WithChildren(box.face = Icon(null, 192).Pin(Align.LowerCentre, 0, -6))),
        Layer("Speech").Height(178).Grow().WithBackground("ui-bubble").WithChildren(
            Icon(Kit.FindSprite("ui-bubble-tail"), 28, 16).Pin(Align.MiddleLeft, -5, 8).Configure(static t => t.Object.RotationDegrees = -90),
            box.line = Text(25, PixelUi.Ink, wrap: true).FillParent((24, 12, 20, 20)))).WithComponent(box);

    public void Set(string npc, string speech)
    {
        // If no picture is found, the image keeps the sprite it already has.
        if (NpcFaces.Get(npc) is { } picture) face.Sprite = picture;
        // Build creates the image without a sprite, so it stays disabled until a picture has been
        // found once.
        face.IsEnabled = face.Sprite != null;
        line.Text = speech;
    }
}
