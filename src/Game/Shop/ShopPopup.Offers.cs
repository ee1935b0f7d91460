using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Shop;

// What is on offer now. All of it is closed while the save isn't loaded.
public sealed partial class ShopPopup
{
    private const double AdCool = ShopCatalog.AdCoolHours * 3600 * 1000;

    /// <summary>Milliseconds until the next gift of gems, 0 when it waits.</summary>
    public static double GemAdIn => Loaded ? WaitOf(ref Shop.AdGemAt) : AdCool;

    public static double FeatherAdIn => Loaded ? WaitOf(ref Shop.AdFeatherAt) : AdCool;

    /// <summary>Asks for both, also where the first is ready: the other's wait may have to begin again.</summary>
    public static bool AdReady => Math.Min(GemAdIn, FeatherAdIn) == 0;

    /// <summary>There is a gift to take or a pack that the player hasn't seen.</summary>
    public static bool HasDot => AdReady || IapService.HasStore && (StarlightOpen && !Shop.SawStarlight || AngelOpen && !Shop.SawAngel);

    public static bool StarterOpen => Loaded && !Shop.Starter && Data.Camp.Lv < ShopCatalog.StarterCampLv && TopCraftTier < ShopCatalog.StarterGearTier;

    public static bool StarlightOpen => Loaded && MidOpen("starlight", Shop.Starlight);

    public static bool AngelOpen => Loaded && MidOpen("angel", Shop.Angel);

    public static bool MinerOpen => Loaded && !Shop.MinerLantern && !LanternBalance.Have(LanternBalance.Miner);

    /// <summary>What is owned for good stays in sight.</summary>
    private static bool IsOffered(string id) => id switch
    {
        "starter" => StarterOpen,
        "starlight" => StarlightOpen,
        "angel" => AngelOpen,
        "miner" => MinerOpen,
        "bundle" => !Inventory.HasPass && !Inventory.HasRemote,
        "noads" => IapService.HasStore,
        _ => true,
    };

    private static bool Loaded => UserDataManager.Instance.IsLoaded;

    private static ShopData Shop => Data.Shop;

    /// <summary>Of all crafted weapons and capes in the bag.</summary>
    private static int TopCraftTier
    {
        get
        {
            var top = 0;
            foreach (var list in (ReadOnlySpan<List<GearItem>>)[Data.Inventory.Weapons, Data.Inventory.Armors])
                foreach (var item in list)
                    if (item.Def is { source: "craft" } row) top = Math.Max(top, row.tier);
            return top;
        }
    }

    private static bool MidOpen(string id, bool bought)
    {
        if (bought) return false;
        var (_, fromTier, fromLv, toTier, toLv) = ShopCatalog.MidPacks.First(p => p.Id == id);
        var (tier, lv) = (TopCraftTier, Data.Camp.Lv);
        return tier < toTier && lv < toLv && (tier >= fromTier || lv >= fromLv);
    }

    private static double WaitOf(ref double at)
    {
        // After the clock was set back a gift would stay locked until its old time comes round: the wait begins again now.
        var now = Inventory.NowMs;
        at = Math.Min(at, now);
        return Math.Max(0, at + AdCool - now);
    }
}
