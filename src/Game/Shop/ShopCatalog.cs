using System.Globalization;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Travel;

namespace Lampwarren.Game.Shop;

/// <summary>Everything that the shop sells. Prices are in won. They are shown until the store sends its own prices.</summary>
public static class ShopCatalog
{
    /// <summary>The starter pack disappears when the player has crafted a weapon or cape of this tier, or when the camp has reached StarterCampLv.</summary>
    public const int StarterGearTier = 4;
    public const int StarterCampLv = 5;

    /// <summary>Number of gems or feathers that the player gets for watching an ad.</summary>
    public const int AdGems = 20, AdFeathers = 5;

    /// <summary>Hours after such an ad until the player can watch the next one for the same currency.</summary>
    public const double AdCoolHours = 8;

    /// <summary>Packs for later in the game. Each appears at a tier of crafted gear or at a camp level, and disappears at a later one.</summary>
    public static readonly (string Id, int FromTier, int FromLv, int GoneAtTier, int GoneAtLv)[] PackOfferRanges =
        [("starlight", 5, 6, 7, 9), ("angel", 7, 9, 9, 12)];

    public static readonly (int Feathers, int Won) FeatherPack = (30, 3000);

    public static readonly (int Gems, int PriceInWon, string? Badge)[] GemOffers =
        [(100, 1500, null), (450, 6000, null), (1200, 14000, null), (2700, 29000, "HIT"), (6900, 69000, "BEST"), (15000, 139000, null)];

    private static readonly Perk SmeltingSlotPerk = new("perk-smelt", "shop_smelt_slot", "+1", Desc: "ui_packbought_smelt_desc"),
        WaypointSlotsPerk = new("perk-waypoint", "shop_waypoint", $"+{Waypoints.PassSlots}", Desc: "ui_packbought_waypoint_desc"),
        BagSlotsPerk = new("perk-bag", "shop_bag", $"+{Inventory.PassMatSlots}", Desc: "ui_packbought_bag_desc");

    /// <summary>All packs with their content. The banner of a pack shows exactly what the player gets.</summary>
    public static readonly Pack[] Packs =
    [
        new("starter", Kind.Starter, "green", 4400, 12000,
            CreateGearPerk(10501, "sword-sun-icon", "shop_sun_sword"), CreateGearPerk(20501, "cape-sun-icon", "shop_sun_cape"), CreateGemPerk(300),
                CreateFeatherPerk(10)),
        new("miner", Kind.Once, "green", 3000, 0,
            new("perk-vein", "shop_vein_detect", ValueKey: "shop_vein_range", Desc: "ui_packbought_vein_desc", Count: LanternBalance.MinerOreSightCells),
            new("perk-ore", "shop_ore_plus", $"{MathF.Round(LanternBalance.MinerExtraOreChance * 100)}%", Desc: "ui_packbought_ore_desc")),
        new("starlight", Kind.Starter, "blue", 33000, 99000,
            CreateGearPerk(10502, "sword-starlight-icon", "shop_starlight_sword"), CreateGearPerk(20502, "cape-starlight-icon", "shop_starlight_cape"),
            CreateGemPerk(600), CreateFeatherPerk(20), CreateTokenPerk(25)),
        new("angel", Kind.Starter, "purple", 66000, 198000,
            CreateGearPerk(10503, "sword-dawn-icon", "shop_dawn_sword"), CreateGearPerk(20503, "cape-dawn-icon", "shop_dawn_cape"),
            CreateGemPerk(1500), CreateFeatherPerk(40), CreateTokenPerk(60)),
        new("bundle", Kind.Forever, "purple", 43000, 48000, SmeltingSlotPerk, WaypointSlotsPerk, BagSlotsPerk,
            new("perk-remote", "shop_remote_name", Desc: "ui_packbought_remote_desc")),
        new("pass", Kind.Forever, "blue", 29000, 0, SmeltingSlotPerk, WaypointSlotsPerk, BagSlotsPerk),
        new("remote", Kind.Forever, "teal", 19000, 0,
            new("perk-store", "shop_store_anywhere", Desc: "ui_packbought_store_desc"),
            new("perk-take", "shop_take_anywhere", Desc: "ui_packbought_take_desc")),
        new("noads", Kind.Forever, "coral", 30000, 0,
            new("perk-noads", "shop_noads_instant", Desc: "ui_packbought_noads_desc"),
            new("perk-noads-all", "shop_noads_all", Desc: "ui_packbought_noads_all_desc")),
    ];

    public enum Kind { Starter, Forever, Once }

    /// <summary>Feathers that are sold for gems.</summary>
    public static readonly (string LabelKey, int Feathers, int PriceInGems, string NoteKey, bool IsHighlighted)[] FeatherOffers =
    [
        ("shop_feather", 10, 100, "shop_feather_note_10", false), ("shop_feather_bundle", 20, 180, "shop_off_10", false),
        ("shop_feather_box", 50, 400, "shop_off_20", true),
    ];

    /// <summary>Returns the discount in percent, compared with buying the feathers in the smallest packs.</summary>
    public static int Off(int feathers, int gems) => 100 - 100 * gems * FeatherOffers[0].Feathers / (feathers * FeatherOffers[0].PriceInGems);

    /// <summary>Returns a price as it is written in Korea.</summary>
    public static string Price(int won) => "₩" + won.ToString("N0", CultureInfo.InvariantCulture);

    public static Pack? Find(string id) => Array.Find(Packs, p => p.Id == id);

    private static Perk CreateGearPerk(int gearIndex, string icon, string nameKey) => new(icon, nameKey, Idx: gearIndex);

    private static Perk CreateGemPerk(int count) => new("HUD_Icon_Goods_Gem", "shop_gem", GoodsKey: "gem", Count: count);

    private static Perk CreateFeatherPerk(int count) => new("wing-feather", "shop_feather", GoodsKey: "feather", Count: count);

    private static Perk CreateTokenPerk(int count) => new("boss-token-64", "shop_token", GoodsKey: "token", Count: count);

    /// <param name="Won">The price in won, the currency of Korea.</param>
    /// <param name="Was">The former price in won, or 0.</param>
    public sealed record Pack(string Id, Kind Kind, string Background, int Won, int Was, params Perk[] Perks)
    {
        public string Name => Loc.Get($"shop_{Id}_name");

        /// <summary>Number of pieces that need a free slot in the bag.</summary>
        public int GearCount => Perks.Count(static p => p.IsGear);

        /// <summary>The discount in percent.</summary>
        public int Off => Was <= 0 ? 0 : (int)Math.Round((1 - (double)Won / Was) * 100, MidpointRounding.ToEven);
    }

    /// <param name="Desc">Localisation key of the text that explains a permanent advantage after the purchase. Null for items.</param>
    /// <param name="Idx">Row in the gear table, or 0 if this isn't gear.</param>
    /// <param name="GoodsKey">"gem", "feather" or "token". Null for everything else.</param>
    /// <param name="Count">Number of gems, feathers or tokens.</param>
    public sealed record Perk(string Icon, string NameKey, string? ValueText = null, string? ValueKey = null, string? Desc = null, int Idx = 0,
        string? GoodsKey = null, int Count = 0)
    {
        public string Name => Loc.Get(NameKey);

        public bool IsGear => Idx > 0;
    }
}
