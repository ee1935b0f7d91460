using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>One thing that a recipe asks for; a tap tells where it comes from.</summary>
public sealed class ForgeRecipeTile : TapPiece
{
    private static readonly Color
        Edge = Hex(0xECDBC9), GearEdge = Hex(0xF1D2B4), PickEdge = Hex(0xF08A3C),
        Face = Hex(0xFFF9F2), GearFace = Hex(0xFFF7EC),
        Enough = Hex(0x4E923F), Short = Hex(0xD9483A);

    public Image border = null!, background = null!, icon = null!;
    public Label nameText = null!, countText = null!;

    private bool gear;

    public string MaterialName { get; private set; } = "";

    public string Description { get; private set; } = "";

    public UiRect Rect => Area;

    public void Set(Sprite? sprite, string materialName, string description, int have, int need, Action<ForgeRecipeTile> tap,
        float iconScale = 1, bool isGear = false)
    {
        MaterialName = materialName;
        Description = description;
        onTap = () => tap(this);
        gear = isGear;
        icon.Sprite = sprite;
        icon.Object.IsActive = sprite != null;
        icon.Object.Scale = new Vector2(iconScale);
        nameText.Text = materialName;
        countText.Text = $"{have:N0} / {need:N0}";
        countText.Color = have < need ? Short : Enough;
        background.Color = isGear ? GearFace : Face;
        SetSelected(false);
    }

    public void SetSelected(bool selected) => border.Color = selected ? PickEdge : gear ? GearEdge : Edge;
}
