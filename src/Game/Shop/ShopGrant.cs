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
    public const int StarterGems = 300, StarterFeathers = 10;

    public static readonly string[] NonConsumable = ["noads", "pass", "remote", "bundle"];

    /// <summary>The store would sell them again and again; the game keeps them to one each.</summary>
    public static readonly string[] OncePacks = ["starter", "starlight", "angel", "miner"];

    public static readonly int[] StarterGear = [10501, 20501];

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
        switch (got.Id)
        {
            case "noads": S.NoAds = true; break;
            case "pass": S.Pass = true; break;
            case "remote": S.Remote = true; break;
            case "bundle": S.Pass = S.Remote = true; break;
            case "starter":
                GivePack(got, StarterGear, StarterGems, StarterFeathers, 0);
                S.Starter = true;
                break;
            case "starlight" or "angel":
                var (_, gear, gems, feathers, tokens) = ShopCatalog.Gives.First(g => g.Id == got.Id);
                GivePack(got, gear, gems, feathers, tokens);
                if (got.Id == "angel") S.Angel = true;
                else S.Starlight = true;
                break;
            case "miner":
                if (!LanternBalance.Have(LanternBalance.Miner)) LanternBalance.Give(LanternBalance.Miner);
                got.Chips.Add(PackBoughtPopup.Chip.Of("lantern", 0));
                S.MinerLantern = true;
                break;
            case FeatherPackSku:
                Waypoints.Feathers += got.Feathers = ShopCatalog.FeatherPack.Feathers;
                break;
            default:
                UserDataManager.Instance.Data.Currency.AddPaidGem(got.Gems = ShopCatalog.Gems[GemPack(got.Id)].Gems);
                break;
        }
    }

    private static void GivePack(Got got, int[] gear, int gems, int feathers, int tokens)
    {
        var wallet = UserDataManager.Instance.Data.Currency;
        wallet.AddPaidGem(got.Gems = gems);
        wallet.Feathers += got.Feathers = feathers;
        got.Chips.AddRange([.. GiveGear(gear), PackBoughtPopup.Chip.Of("gem", gems), PackBoughtPopup.Chip.Of("feather", feathers)]);
        if (tokens == 0) return;
        Inventory.ForceAdd("b_token", tokens);
        got.Chips.Add(PackBoughtPopup.Chip.Of("token", tokens));
    }

    /// <summary>Even into a full bag: the shop looks for room before it sells.</summary>
    private static IEnumerable<PackBoughtPopup.Chip> GiveGear(int[] rows)
    {
        foreach (var idx in rows)
        {
            if (GearDB.Get(idx) is not { } row) continue;
            CraftBalance.List(CraftBalance.CatOf(row)).Add(Inventory.NewItem(idx));
            yield return PackBoughtPopup.Chip.GearArt(GearDB.Icon(row));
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
