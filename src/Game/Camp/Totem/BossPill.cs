using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Totem;

/// <summary>Shows whether the player has beaten a boss on one difficulty.</summary>
public sealed class BossPill : UiElement
{
    /// <summary>Colours of each <see cref="Look"/>, in its order.</summary>
    private static readonly (Color Edge, Color Fill, Color Text)[] ColorsByLook =
    [
        (Hex(0xDDC2AA), Hex(0xFFF9F2), Hex(0x7A5947)),
        (Hex(0xA6CC90), Hex(0xEEF7E2), Hex(0x3F7A34)),
        (Hex(0xEBA893), Hex(0xFDEBE4), Hex(0xB8432F)),
        (Hex(0xE4D5C6), Hex(0xF1E8DD), Hex(0xA88D78)),
    ];

    public Image edge = null!, fill = null!;
    public Label label = null!;
    public SceneObject lockIcon = null!;

    /// <summary>Not beaten yet, beaten on normal, beaten on hard, or not available yet.</summary>
    public enum Look { Open, Normal, Hard, Locked }

    public void Set(string text, Look look)
    {
        Object.IsActive = true;
        label.Text = text;
        (edge.Color, fill.Color, label.Color) = ColorsByLook[(int)look];
        lockIcon.IsActive = look == Look.Locked;
    }

    public void Hide() => Object.IsActive = false;
}
