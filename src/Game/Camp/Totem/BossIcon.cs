using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Totem;

/// <summary>A boss that the player can choose. It shows a lock while the boss in the cave is still alive.</summary>
public sealed class BossIcon : TappableElement
{
    public Image face = null!, ring = null!, fill = null!;
    public SceneObject body = null!, okDot = null!, mark = null!;
    public Color ringColor, openFill = Color.White, shutFill = Color.White;

    public void Set(Sprite? sprite, bool isLocked, bool isCleared, Action onTapped)
    {
        // A locked boss has a lock (mark) instead of its face, and a beaten one a check mark (okDot).
        body.IsActive = true;
        face.Sprite = sprite;
        face.Object.IsActive = !isLocked;
        mark.IsActive = isLocked;
        ring.Color = isLocked ? Color.Clear : ringColor;
        fill.Color = isLocked ? shutFill : openFill;
        okDot.IsActive = isCleared;
        onTap = onTapped;
        Button.IsInteractable = true;
    }

    /// <summary>Hides the icon. Used beside the first and the last boss, where the row has no more bosses.</summary>
    public void SetBlank()
    {
        body.IsActive = false;
        onTap = null;
        Button.IsInteractable = false;
    }
}
