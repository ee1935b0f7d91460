namespace Lampwarren.Game.Core;

/// <summary>The order of the components' updates and late updates, the lowest number first. Components that aren't listed have 0.</summary>
public static class UpdateOrders
{
    public const int BossFight = -100;

    /// <summary>For updates only. A speech bubble takes its key presses before the hero can react to them.</summary>
    public const int Speech = -10;

    /// <summary>For late updates only. The camera moves first, because other components read its position.</summary>
    public const int CameraLateUpdate = -1;

    /// <summary>For late updates only. Slashes are drawn after the blade's position was recorded, otherwise they would lag behind it.</summary>
    public const int SwordSlashLateUpdate = 1;

    public const int BossBody = 10;
    public const int Darkness = 50;
    public const int FloorPlane = 50;
    public const int HeroXray = 60;
    public const int BindingsHoldingHero = 90;
    public const int HeroBlink = 100;
    public const int StaffInHeroPaw = 100;
    public const int RigPartDrawOrder = 1000;
}
