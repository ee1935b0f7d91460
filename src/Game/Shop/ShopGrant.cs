namespace Lampwarren.Game.Shop;

/// <summary>What products give.</summary>
public static class ShopGrant
{
    public sealed class Got
    {
        public int Feathers { get; init; }
    }
}
