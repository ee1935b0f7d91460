namespace Lampwarren.Game.Core;

/// <summary>
/// The order in which components run, in the updates and in the late updates, lowest first. Who isn't named here is 0.
/// </summary>
public static class ScriptOrders
{
    public const int BossFight = -100;

    /// <summary>Updates only: the key that a speech bubble takes isn't the hero's any more.</summary>
    public const int Speech = -10;

    /// <summary>Late updates only: whatever follows the picture reads the camera after it moved.</summary>
    public const int CameraLate = -1;

    /// <summary>Late updates only: slashes are drawn where the blade was seen last.</summary>
    public const int SlashLate = 1;

    public const int BossCore = 10;
    public const int Darkness = 50;
    public const int FloorPlane = 50;
    public const int HeroXray = 60;
    public const int HeroBindFx = 90;
    public const int HeroBlink = 100;
    public const int StaffHold = 100;
    public const int RigSort = 1000;
}
