using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Totem;

/// <summary>A boss to choose: its face, or a lock for one that the hero never beat.</summary>
public sealed class BossIcon : TapPiece
{
    public Image face = null!, ring = null!, fill = null!;
    public SceneObject body = null!, okDot = null!, mark = null!;
    public Color ringColor, openFill = Color.White, shutFill = Color.White;

    public void Set(Sprite? sprite, bool shut, bool cleared, Action tap)
    {
        body.IsActive = true;
        face.Sprite = sprite;
        face.Object.IsActive = !shut;
        mark.IsActive = shut;
        ring.Color = shut ? Color.Clear : ringColor;
        fill.Color = shut ? shutFill : openFill;
        okDot.IsActive = cleared;
        onTap = tap;
        Button.IsInteractable = true;
    }

    public void SetBlank()
    {
        body.IsActive = false;
        onTap = null;
        Button.IsInteractable = false;
    }
}
