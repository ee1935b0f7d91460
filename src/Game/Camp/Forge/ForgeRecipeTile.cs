/*
 * Shows one ingredient of the smith's recipe, with the amount that the player has against the
 * amount needed. Set fills the tile and stores the two texts that the popup's tooltip reads later.
 * A tap passes the tile itself to the callback, and the popup then highlights it through
 * SetSelected.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>A material or a piece of gear that a recipe needs. A tap shows where it comes from.</summary>
public sealed class ForgeRecipeTile : TappableElement
{
    private static readonly Color EdgeColor = Hex(0xECDBC9), GearEdgeColor = Hex(0xF1D2B4), SelectedEdgeColor = Hex(0xF08A3C),
        FaceColor = Hex(0xFFF9F2), GearFaceColor = Hex(0xFFF7EC),
        EnoughColor = Hex(0x4E923F), MissingColor = Hex(0xD9483A);

    public Image border = null!, background = null!, icon = null!;
    public Label nameText = null!, countText = null!;

    /// <summary>
    /// Kept from Set, because SetSelected must find the normal edge colour again when the highlight
    /// ends.
    /// </summary>
    private bool isGearTile;

    public string MaterialName { get; private set; } = "";

    public string Description { get; private set; } = "";

    public UiRect Rect => Area;

    public void Set(Sprite? sprite, string materialName, string description, int have, int need, Action<ForgeRecipeTile> onTapped,
        float iconScale = 1, bool isGear = false)
    {
        MaterialName = materialName;
        Description = description;
        onTap = () => onTapped(this);
        isGearTile = isGear;
        icon.Sprite = sprite;
        icon.Object.IsActive = sprite != null;
        icon.Object.Scale = new Vector2(iconScale);
        nameText.Text = materialName;
        countText.Text = $"{have:N0} / {need:N0}";
        // An exact amount is enough: 3 / 3 gets EnoughColor, 2 / 3 gets MissingColor.
        countText.Color = have < need ? MissingColor : EnoughColor;
        background.Color = isGear ? GearFaceColor : FaceColor;
        // Must come after isGearTile is set, because SetSelected reads it.
        SetSelected(false);
    }

    public void SetSelected(bool selected)
    {
        var normalColor = isGearTile ? GearEdgeColor : EdgeColor;
        border.Color = selected ? SelectedEdgeColor : normalColor;
    }
}
