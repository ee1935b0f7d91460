using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud;

/// <summary>Materials on their way from the field into the bag button.</summary>
public sealed class HudMatFly : UiElement
{
    public static HudMatFly? Instance => null;

    public void LandAll()
    {
    }
}
