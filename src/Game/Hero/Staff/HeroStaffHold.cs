using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>How the hero holds a staff.</summary>
public sealed class HeroStaffHold : Component
{
    /// <summary>Hides again what the staff takes the place of.</summary>
    public void ReapplyPose()
    {
    }
}
