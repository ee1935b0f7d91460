using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A condition for the next camp level: a boss to beat or a region to discover.</summary>
public sealed class CampNeedRow : UiElement
{
    public Image icon = null!;
    public SceneObject bossBox = null!;
    public SceneObject lack = null!, done = null!;
    public Label nameText = null!, kindText = null!, lackText = null!, doneText = null!;

    public void Set(Sprite? sprite, bool isBoss, string name, string kind, bool isMet)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        bossBox.IsActive = isBoss;
        nameText.Text = name;
        kindText.Text = kind;
        // The end of the row says either what is missing (lack) or that the requirement is met (done).
        lack.IsActive = !isMet;
        done.IsActive = isMet;
        lackText.Text = Loc.Get(isBoss ? "camppop_unkilled" : "camppop_undiscovered");
        doneText.Text = Loc.Get(isBoss ? "camppop_killed" : "camppop_discovered");
    }
}
