using System.Globalization;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Travel;

namespace Lampwarren.Game.Shop;

/// <summary>What the shop sells, with the prices in won that hold where no store names its own.</summary>
public static class ShopCatalog
{
    /// <summary>The starter pack goes when a crafted weapon or cape has this tier, and when the camp has this level.</summary>
    public const int StarterGearTier = 4, StarterCampLv = 5;

    public const int AdGems = 20, AdFeathers = 5;

    /// <summary>Between two gifts of a kind.</summary>
    public const double AdCoolHours = 8;

    /// <summary>When the packs for later come: at a crafted tier or a camp level; and the tier and the level at which they go.</summary>
    public static readonly (string Id, int FromTier, int FromLv, int ToTier, int ToLv)[] MidPacks = [("starlight", 5, 6, 7, 9), ("angel", 7, 9, 9, 12)];

    public static readonly (int Feathers, int Won) FeatherPack = (30, 3000);

    public static readonly (int Gems, int Won, string? Badge)[] Gems =
        [(100, 1500, null), (450, 6000, null), (1200, 14000, null), (2700, 29000, "HIT"), (6900, 69000, "BEST"), (15000, 139000, null)];

    private static readonly Perk
        Slots = new("perk-smelt", "shop_smelt_slot", "+1", Desc: "ui_packbought_smelt_desc"),
        Pins = new("perk-waypoint", "shop_waypoint", $"+{Waypoints.PassSlots}", Desc: "ui_packbought_waypoint_desc"),
        Bag = new("perk-bag", "shop_bag", $"+{Inventory.PassMatSlots}", Desc: "ui_packbought_bag_desc");

    /// <summary>All that a pack holds stands here: what its banner shows is what the player gets.</summary>
    public static readonly Pack[] Packs =
    [
        new("starter", Kind.Starter, "green", 4400, 12000,
            Gear(10501, "sword-sun-icon", "shop_sun_sword"), Gear(20501, "cape-sun-icon", "shop_sun_cape"), GemsOf(300), FeathersOf(10)),
        new("miner", Kind.Once, "green", 3000, 0,
            new("perk-vein", "shop_vein_detect", ValueKey: "shop_vein_range", Desc: "ui_packbought_vein_desc", N: LanternBalance.MinerOreSightCells),
            new("perk-ore", "shop_ore_plus", $"{MathF.Round(LanternBalance.MinerExtraOreChance * 100)}%", Desc: "ui_packbought_ore_desc")),
        new("starlight", Kind.Starter, "blue", 33000, 99000,
            Gear(10502, "sword-starlight-icon", "shop_starlight_sword"), Gear(20502, "cape-starlight-icon", "shop_starlight_cape"),
            GemsOf(600), FeathersOf(20), TokensOf(25)),
        new("angel", Kind.Starter, "purple", 66000, 198000,
            Gear(10503, "sword-dawn-icon", "shop_dawn_sword"), Gear(20503, "cape-dawn-icon", "shop_dawn_cape"),
            GemsOf(1500), FeathersOf(40), TokensOf(60)),
        new("bundle", Kind.Forever, "purple", 43000, 48000, Slots, Pins, Bag, new("perk-remote", "shop_remote_name", Desc: "ui_packbought_remote_desc")),
        new("pass", Kind.Forever, "blue", 29000, 0, Slots, Pins, Bag),
        new("remote", Kind.Forever, "teal", 19000, 0,
            new("perk-store", "shop_store_anywhere", Desc: "ui_packbought_store_desc"), new("perk-take", "shop_take_anywhere", Desc: "ui_packbought_take_desc")),
        new("noads", Kind.Forever, "coral", 30000, 0,
            new("perk-noads", "shop_noads_instant", Desc: "ui_packbought_noads_desc"), new("perk-noads-all", "shop_noads_all", Desc: "ui_packbought_noads_all_desc")),
    ];

    public enum Kind { Starter, Forever, Once }

    /// <summary>Bought with gems. Label and note are keys of texts.</summary>
    public static readonly (string Label, int Feathers, int Gems, string Note, bool Highlighted)[] Feathers =
    [
        ("shop_feather", 10, 100, "shop_feather_note_10", false), ("shop_feather_bundle", 20, 180, "shop_off_10", false),
        ("shop_feather_box", 50, 400, "shop_off_20", true),
    ];

    /// <summary>What so many feathers at once save, in percent.</summary>
    public static int Off(int feathers, int gems) => 100 - 100 * gems * Feathers[0].Feathers / (feathers * Feathers[0].Gems);

    /// <summary>An amount of won, as shops there write it.</summary>
    public static string Price(int won) => "₩" + won.ToString("N0", CultureInfo.InvariantCulture);

    public static Pack? Find(string id) => Array.Find(Packs, p => p.Id == id);

    private static Perk Gear(int idx, string icon, string nameKey) => new(icon, nameKey, Idx: idx);

    private static Perk GemsOf(int n) => new("HUD_Icon_Goods_Gem", "shop_gem", Good: "gem", N: n);

    private static Perk FeathersOf(int n) => new("wing-feather", "shop_feather", Good: "feather", N: n);

    private static Perk TokensOf(int n) => new("boss-token-64", "shop_token", Good: "token", N: n);

    /// <param name="Ground">What its banner is painted on.</param>
    /// <param name="Was">The former price, 0 for none.</param>
    public sealed record Pack(string Id, Kind Kind, string Ground, int Won, int Was, params Perk[] Perks)
    {
        public string Name => Loc.Get($"shop_{Id}_name");

        /// <summary>Pieces that need room in the bag.</summary>
        public int Pieces => Perks.Count(static p => p.Idx > 0);

        /// <summary>The discount in percent.</summary>
        public int Off => Was <= 0 ? 0 : (int)Math.Round((1 - (double)Won / Was) * 100, MidpointRounding.ToEven);
    }

    /// <param name="Desc">The feast's text on what holds from now on.</param>
    /// <param name="Idx">The row of a piece of gear, else 0.</param>
    /// <param name="Good">What is counted: "gem", "feather" or "token".</param>
    /// <param name="N">How many of them.</param>
    public sealed record Perk(string Icon, string NameKey, string? ValueText = null, string? ValueKey = null, string? Desc = null, int Idx = 0,
        string? Good = null, int N = 0)
    {
        public string Name => Loc.Get(NameKey);
    }
}
