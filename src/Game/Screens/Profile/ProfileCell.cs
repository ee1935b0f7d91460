using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Profile;

/// <summary>One frame or face that the player can choose for the portrait.</summary>
public sealed class ProfileCell : TappableElement
{
    private static readonly Color TextColor = Hex(0x3D2A1F), WarningColor = Hex(0xD9483A);

    public Image edge = null!, fill = null!;
    public Label nameText = null!, noteText = null!, progText = null!;
    public Portrait avatar = null!;
    public UiRect lockMark = null!;

    /// <summary>On: the portrait is in use. AwaitsSecondTap: the first tap has asked whether to buy it, and the next one buys it.</summary>
    public enum State { Unlocked, On, Locked, AwaitsSecondTap }

    /// <param name="note">For example, how to unlock the portrait.</param>
    public void Set(string name, string? note, string? progress, State state, Action tap)
    {
        (edge.Color, fill.Color) = state switch
        {
            State.On => (Hex(0xF08A3C), Hex(0xFFF1E4)),
            State.Locked => (Hex(0xECDBC9), Hex(0xF6F0E9)),
            State.AwaitsSecondTap => (Hex(0xF0B4AA), Hex(0xFDE9E6)),
            _ => (Hex(0xECDBC9), Color.White),
        };
        nameText.Text = name;
        nameText.Color = state == State.Locked ? FlatPopupStyle.Muted : TextColor;
        noteText.Object.IsActive = !string.IsNullOrEmpty(note);
        noteText.Text = note ?? "";
        noteText.Color = state switch { State.On => Hex(0xD06E22), State.AwaitsSecondTap => WarningColor, _ => FlatPopupStyle.Muted };
        progText.Object.IsActive = !string.IsNullOrEmpty(progress);
        progText.Text = progress ?? "";
        onTap = tap;
    }

    public void ShowPortrait(string icon, string frame, bool isLocked)
    {
        avatar.Set(icon, frame, isLocked);
        lockMark.Object.IsActive = isLocked;
    }
}
