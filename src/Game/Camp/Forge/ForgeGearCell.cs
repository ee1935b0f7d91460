using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>One tier of the chain; what the smith can't make yet is a shadow.</summary>
public sealed class ForgeGearCell : TapPiece
{
    private static readonly Color Shadow = Color.Black.Fade(0.18f);

    public Image icon = null!;
    public Label tierText = null!;
    public SceneObject selected = null!, dot = null!;

    public void Set(Sprite? sprite, int tier, bool isSelected, bool silhouette, bool canMake, Action tap)
    {
        icon.Sprite = sprite;
        icon.Object.IsActive = sprite != null;
        icon.Color = silhouette ? Shadow : Color.White;
        tierText.Text = Loc.Get("forge_tier", tier);
        selected.IsActive = isSelected;
        dot.IsActive = canMake;
        onTap = tap;
    }
}
