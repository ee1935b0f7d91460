using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Travel;

namespace Lampwarren.Game.Shop;

/// <summary>What products give.</summary>
public static class ShopGrant
{
    public const string FeatherPackSku = "feathers_30";

    public static readonly string[] NonConsumable = ["noads", "pass", "remote", "bundle"];

    /// <summary>The store would sell them again and again; the game keeps them to one each.</summary>
    public static readonly string[] OncePacks = ["starter", "starlight", "angel", "miner"];

    private static readonly string[] LogPacks = [.. OncePacks, .. NonConsumable];

    public static IEnumerable<string> Consumable => [.. OncePacks, .. ShopCatalog.Gems.Select(static (_, i) => GemSku(i)), FeatherPackSku];

    private static ShopData S => UserDataManager.Instance.Data.Shop;

    public static string GemSku(int i) => "gems_" + (i + 1).ToString(CultureInfo.InvariantCulture);

    public static bool IsNonConsumable(string sku) => NonConsumable.Contains(sku);

    public static bool Owned(string sku) => sku switch
    {
        "noads" => S.NoAds,
        "pass" => S.Pass,
        "remote" => S.Remote,
        "bundle" => S.Pass && S.Remote,
        "starter" => S.Starter,
        "starlight" => S.Starlight,
        "angel" => S.Angel,
        "miner" => S.MinerLantern,
        _ => false,
    };

    /// <summary>A product's number in the analytics, −1 for none.</summary>
    public static int LogIdx(string sku) => Array.IndexOf(LogPacks, sku) is >= 0 and var pack ? pack + 1
        : GemPack(sku) is >= 0 and var gems ? LogPacks.Length + gems + 1
        : sku == FeatherPackSku ? LogPacks.Length + ShopCatalog.Gems.Length + 1 : -1;

    /// <summary>Gives all that a product holds, with one write at the end. Null, and nothing changes, for one that isn't known.</summary>
    public static Got? Apply(string sku)
    {
        if (LogIdx(sku) < 0) return null;
        var got = new Got { Id = sku };
        UserDataManager.Instance.SaveTogether(() =>
        {
            Give(got);
            Inventory.NotifyChanged();
        });
        return got;
    }

    private static void Give(Got got)
    {
        if (ShopCatalog.Find(got.Id) is { } pack)
        {
            foreach (var perk in pack.Perks) Give(perk, got);
            Own(got);
        }
        else if (got.Id == FeatherPackSku) Waypoints.Feathers += got.Feathers = ShopCatalog.FeatherPack.Feathers;
        else UserDataManager.Instance.Data.Currency.AddPaidGem(got.Gems = ShopCatalog.Gems[GemPack(got.Id)].Gems);
    }

    private static void Give(ShopCatalog.Perk perk, Got got)
    {
        if (GearDB.Get(perk.Idx) is { } row)
        {
            // Even into a full bag: the shop looks for room before it sells.
            CraftBalance.List(CraftBalance.CatOf(row)).Add(GearDB.Make(perk.Idx, 0));
            got.Chips.Add(PackBoughtPopup.Chip.GearArt(GearDB.Icon(row)));
        }
        if (perk.Good is not { } good) return;
        var wallet = UserDataManager.Instance.Data.Currency;
        if (good == "gem") wallet.AddPaidGem(got.Gems = perk.N);
        else if (good == "feather") wallet.Feathers += got.Feathers = perk.N;
        else Inventory.ForceAdd("b_token", perk.N);
        got.Chips.Add(PackBoughtPopup.Chip.Of(good, perk.N));
    }

    /// <summary>What is sold once only, and what holds from now on.</summary>
    private static void Own(Got got)
    {
        switch (got.Id)
        {
            case "noads": S.NoAds = true; break;
            case "pass": S.Pass = true; break;
            case "remote": S.Remote = true; break;
            case "bundle": S.Pass = S.Remote = true; break;
            case "starter": S.Starter = true; break;
            case "starlight": S.Starlight = true; break;
            case "angel": S.Angel = true; break;
            case "miner":
                S.MinerLantern = true;
                if (!LanternBalance.Have(LanternBalance.Miner)) LanternBalance.Give(LanternBalance.Miner);
                got.Chips.Add(PackBoughtPopup.Chip.Of("lantern", 0));
                break;
        }
    }

    private static int GemPack(string sku)
    {
        for (var i = 0; i < ShopCatalog.Gems.Length; i++)
            if (sku == GemSku(i)) return i;
        return -1;
    }

    /// <summary>What came of a purchase.</summary>
    public sealed class Got
    {
        public string Id { get; init; } = "";

        public List<PackBoughtPopup.Chip> Chips { get; } = [];

        public int Gems { get; set; }

        public int Feathers { get; set; }
    }
}
