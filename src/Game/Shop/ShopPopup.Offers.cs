using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Shop;

// Which packs and gifts are available now. While the save isn't loaded, none of them is.
public sealed partial class ShopPopup
{
    private const double AdCooldownMs = ShopCatalog.AdCoolHours * 3600 * 1000;

    /// <summary>Milliseconds until the next gift of gems, or 0 when it is ready.</summary>
    public static double GemAdIn => IsSaveLoaded ? ClampToNowAndGetWaitMs(ref Shop.AdGemAt) : AdCooldownMs;

    public static double FeatherAdIn => IsSaveLoaded ? ClampToNowAndGetWaitMs(ref Shop.AdFeatherAt) : AdCooldownMs;

    /// <summary>
    /// Whether a gift is ready. This always reads both waiting times, because reading them also corrects them after the player has changed the clock.
    /// </summary>
    public static bool AdReady => Math.Min(GemAdIn, FeatherAdIn) == 0;

    /// <summary>Whether there is a gift to take, or a pack that the player hasn't seen yet.</summary>
    public static bool HasDot => AdReady || IapService.HasPaymentService && (StarlightOpen && !Shop.SawStarlight || AngelOpen && !Shop.SawAngel);

    public static bool StarterOpen =>
        IsSaveLoaded && !Shop.Starter && Data.Camp.Lv < ShopCatalog.StarterCampLv && HighestCraftedTier < ShopCatalog.StarterGearTier;

    public static bool StarlightOpen => IsSaveLoaded && IsOfferedAtCurrentProgress("starlight", Shop.Starlight);

    public static bool AngelOpen => IsSaveLoaded && IsOfferedAtCurrentProgress("angel", Shop.Angel);

    public static bool MinerOpen => IsSaveLoaded && !Shop.MinerLantern && !LanternBalance.Have(LanternBalance.MinerLanternId);

    /// <summary>Returns whether the shop shows a pack. Permanent products stay visible when they are owned.</summary>
    private static bool IsOffered(string id) => id switch
    {
        "starter" => StarterOpen,
        "starlight" => StarlightOpen,
        "angel" => AngelOpen,
        "miner" => MinerOpen,
        "bundle" => !Inventory.HasPass && !Inventory.HasRemote,
        "noads" => IapService.HasPaymentService,
        _ => true,
    };

    private static bool IsSaveLoaded => UserDataManager.Instance.IsLoaded;

    private static ShopData Shop => Data.Shop;

    /// <summary>The highest tier among all crafted weapons and capes in the bag.</summary>
    private static int HighestCraftedTier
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

    private static bool IsOfferedAtCurrentProgress(string id, bool isBought)
    {
        if (isBought) return false;
        var (_, fromTier, fromLv, goneAtTier, goneAtLv) = ShopCatalog.PackOfferRanges.First(p => p.Id == id);
        var (craftedTier, campLevel) = (HighestCraftedTier, Data.Camp.Lv);
        // Either the tier or the camp level is enough to make the pack appear, and either one makes it disappear.
        return craftedTier < goneAtTier && campLevel < goneAtLv && (craftedTier >= fromTier || campLevel >= fromLv);
    }

    /// <summary>Returns the milliseconds until the next gift. Corrects the time of the last gift if it is in the future.</summary>
    /// <param name="lastGiftTimeMs">Time of the last gift, in the save.</param>
    private static double ClampToNowAndGetWaitMs(ref double lastGiftTimeMs)
    {
        // If the player has set the clock back, start the wait again now. Otherwise the gift would stay locked until the old time comes again.
        var now = Inventory.NowMs;
        lastGiftTimeMs = Math.Min(lastGiftTimeMs, now);
        return Math.Max(0, lastGiftTimeMs + AdCooldownMs - now);
    }
}
