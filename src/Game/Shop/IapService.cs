namespace Lampwarren.Game.Shop;

/// <summary>The in-app store.</summary>
public static class IapService
{
    /// <summary>Starts it in the background.</summary>
    public static void Init()
    {
    }

    /// <summary>As the store writes it; null while there is no store.</summary>
    public static string? Price(string sku) => null;

    /// <param name="sku">The product.</param>
    /// <param name="done">Hears what was granted, null when nothing was bought.</param>
    /// <param name="place">Where the player bought it.</param>
    public static void Buy(string sku, Action<ShopGrant.Got?>? done, string place) => done?.Invoke(null);
}
