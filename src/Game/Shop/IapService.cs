namespace Lampwarren.Game.Shop;

/// <summary>The in-app store.</summary>
public static class IapService
{
    /// <summary>Starts it in the background.</summary>
    public static void Init()
    {
    }
}
