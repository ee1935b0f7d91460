using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A boss to beat or a region to reach.</summary>
public sealed class CampNeedRow : UiElement
{
    public Image icon = null!;
    public SceneObject bossBox = null!, lack = null!, done = null!;
    public Label nameText = null!, kindText = null!, lackText = null!, doneText = null!;

    public void Set(Sprite? sprite, bool boss, string name, string kind, bool complete)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        bossBox.IsActive = boss;
        nameText.Text = name;
        kindText.Text = kind;
        lack.IsActive = !complete;
        done.IsActive = complete;
        lackText.Text = Loc.Get(boss ? "camppop_unkilled" : "camppop_undiscovered");
        doneText.Text = Loc.Get(boss ? "camppop_killed" : "camppop_discovered");
    }
}
