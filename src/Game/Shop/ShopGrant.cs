using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Travel;

namespace Lampwarren.Game.Shop;
using BoughtGoods = Lampwarren.Game.Shop.ShopGrant.Got;

public static class ShopGrant
{
    public const string FeatherPackSku = "feathers_30";

    public static readonly string[] NonConsumable = ["noads", "pass", "remote", "bundle"];

    /// <summary>Packs that a player can buy only once. The game has to ensure that, because the store would sell them again.</summary>
    public static readonly string[] OncePacks = ["starter", "starlight", "angel", "miner"];

    private static readonly string[] PackIdsForAnalytics = [.. OncePacks, .. NonConsumable];

    public static IEnumerable<string> Consumable => [.. OncePacks, .. ShopCatalog.GemOffers.Select(static (_, i) => GemSku(i)), FeatherPackSku];

    private static ShopData Shop => UserDataManager.Instance.Data.Shop;

    public static string GemSku(int i) => "gems_" + (i + 1).ToString(CultureInfo.InvariantCulture);

    public static bool IsNonConsumable(string sku) => NonConsumable.Contains(sku);

    public static bool Owned(string sku) => sku switch
    {
        "noads" => Shop.NoAds,
        "pass" => Shop.Pass,
        "remote" => Shop.Remote,
        "bundle" => Shop.Pass && Shop.Remote,
        "starter" => Shop.Starter,
        "starlight" => Shop.Starlight,
        "angel" => Shop.Angel,
        "miner" => Shop.MinerLantern,
        _ => false,
    };

    /// <summary>Returns a product's number in the analytics, or −1 for an unknown product.</summary>
    public static int LogIdx(string sku)
    {
        // The packs and permanent products come first, then the gem packs, and last the feathers.
        var packIndex = Array.IndexOf(PackIdsForAnalytics, sku);
        if (packIndex >= 0) return packIndex + 1;
        var gemPackIndex = FindGemPackIndex(sku);
        if (gemPackIndex >= 0) return PackIdsForAnalytics.Length + gemPackIndex + 1;
        return sku == FeatherPackSku ? PackIdsForAnalytics.Length + ShopCatalog.GemOffers.Length + 1 : -1;
    }

    /// <summary>Grants everything that a product contains, and saves once at the end. Returns null for an unknown product.</summary>
    public static Got? Apply(string sku)
    {
        if (LogIdx(sku) < 0) return null; // All known products have a number for the analytics.
        var goods = new BoughtGoods { Id = sku };
        UserDataManager.Instance.SaveTogether(() =>
        {
            GrantContent(goods);
            Inventory.NotifyChanged();
        });
        return goods;
    }

    private static void GrantContent(BoughtGoods goods)
    {
        if (ShopCatalog.Find(goods.Id) is { } pack)
        {
            foreach (var perk in pack.Perks) GrantContent(perk, goods);
            MarkAsOwned(goods);
        }
        else if (goods.Id == FeatherPackSku)
        {
            goods.Feathers = ShopCatalog.FeatherPack.Feathers;
            Waypoints.Feathers += goods.Feathers; // Feathers pay for journeys to waypoints. They are stored in Currency.Feathers.
        }
        else // Gems
        {
            goods.Gems = ShopCatalog.GemOffers[FindGemPackIndex(goods.Id)].Gems;
            UserDataManager.Instance.Data.Currency.AddPaidGem(goods.Gems);
        }
    }

    private static void GrantContent(ShopCatalog.Perk perk, BoughtGoods goods)
    {
        var gearIndex = perk.Idx;
        if (GearDB.Get(gearIndex) is { } row)
        {
            // Add the piece to the gear in the bag, even if the bag is full. The shop checks for free slots before it sells.
            CraftBalance.List(CraftBalance.CatOf(row)).Add(GearDB.Make(gearIndex, staffGrade: 0));
            // After the purchase, a popup shows a chip for each item.
            goods.Chips.Add(PackBoughtPopup.Chip.GearArt(GearDB.Icon(row)));
        }
        if (perk.GoodsKey is not { } goodsKey) return;
        var wallet = UserDataManager.Instance.Data.Currency;
        switch (goodsKey)
        {
            case "gem":
                goods.Gems = perk.Count;
                wallet.AddPaidGem(perk.Count);
                break;
            case "feather":
                goods.Feathers = perk.Count;
                wallet.Feathers += perk.Count;
                break;
            default: // "token"
                Inventory.ForceAdd("b_token", perk.Count);
                break;
        }
        goods.Chips.Add(PackBoughtPopup.Chip.Of(goodsKey, perk.Count));
    }

    private static void MarkAsOwned(BoughtGoods goods)
    {
        // The pass gives more slots, for example in the bag. The remote makes the camp storage available everywhere.
        switch (goods.Id)
        {
            case "noads": Shop.NoAds = true; break;
            case "pass": Shop.Pass = true; break;
            case "remote": Shop.Remote = true; break;
            case "bundle": Shop.Pass = Shop.Remote = true; break;
            case "starter": Shop.Starter = true; break;
            case "starlight": Shop.Starlight = true; break;
            case "angel": Shop.Angel = true; break;
            case "miner":
                Shop.MinerLantern = true;
                if (!LanternBalance.Have(LanternBalance.MinerLanternId)) LanternBalance.Give(LanternBalance.MinerLanternId);
                // The lantern isn't one of the pack's perks, so add it to the displayed items here.
                goods.Chips.Add(PackBoughtPopup.Chip.Of("lantern", n: 0)); // 0 hides the number.
                break;
        }
    }

    private static int FindGemPackIndex(string sku)
    {
        for (var i = 0; i < ShopCatalog.GemOffers.Length; i++)
            if (sku == GemSku(i)) return i;
        return -1;
    }

    /// <summary>What the player got from a purchase.</summary>
    public sealed class Got
    {
        public string Id { get; init; } = "";
        public List<PackBoughtPopup.Chip> Chips { get; } = [];
        public int Gems { get; set; }
        public int Feathers { get; set; }
    }
}
