using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>A cell for one tier of a gear kind. Tiers that the smith can't make yet are shown as dark shapes.</summary>
public sealed class ForgeGearCell : TappableElement
{
    private static readonly Color SilhouetteColor = Color.Black.Fade(0.18f);

    public Image icon = null!;
    public Label tierText = null!;
    public SceneObject selected = null!, dot = null!;

    public void Set(Sprite? sprite, int tier, bool isSelected, bool isSilhouette, bool canMake, Action onTapped)
    {
        icon.Sprite = sprite;
        icon.Object.IsActive = sprite != null;
        icon.Color = isSilhouette ? SilhouetteColor : Color.White;
        tierText.Text = Loc.Get("forge_tier", tier);
        selected.IsActive = isSelected;
        dot.IsActive = canMake;
        onTap = onTapped;
    }
}
