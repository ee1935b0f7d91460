using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Core.Ads;

/// <summary>
/// The one way to a reward for watching an ad. Counts by key and game day what was watched and what was paid in gems
/// instead; the limits are the callers'.
/// </summary>
public static class AdService
{
    public const string Furnace = "furnace";
    public const string Bag = "bag";
    public const string Shop = "shop";
    public const string ShopFeather = "shopFeather";
    public const string Chest = "chest";

    public const int FurnacePerDay = 3;

    /// <summary>What one ad takes off every running smelt; "furnace_cut_done" tells it in words.</summary>
    public const int FurnaceCutSec = 1800;

    /// <summary>For each lair; "bossreward_ad_sub" tells it in words.</summary>
    public const int BossPerDay = 1;

    private const string BossPrefix = "boss:";

    private static readonly StaticReset Resets = new(static () => Busy = false);

    /// <summary>An ad is asked for; until it ends, the player is told to wait for it.</summary>
    public static bool Busy { get; private set; }

    /// <summary>The player bought rewards without ads.</summary>
    public static bool NoAds => UserDataManager.Instance is { IsLoaded: true, Data.Shop.NoAds: true };

    /// <summary>A reward costs an ad: there is a service for them, and the player didn't buy himself free.</summary>
    public static bool PlaysAds => RewardedAds.Configured && !NoAds;

    public static string BossKey(string lairId) => BossPrefix + lairId;

    /// <summary>Ads watched today.</summary>
    public static int Used(string key) => Count(Today().Used, key);

    /// <summary>Ads still allowed today.</summary>
    public static int Left(string key, int perDay) => Math.Max(0, perDay - Used(key));

    /// <summary>How often gems were paid today.</summary>
    public static int GemUsed(string key) => Count(Today().Gem, key);

    /// <summary>Pays gems instead of watching; false, and nothing changes, when the wallet is short.</summary>
    /// <param name="reward">Gives what was paid for; no file holds the payment without it.</param>
    public static bool PayGems(string key, int cost, Action reward)
    {
        if (!UserDataManager.Instance.Data.Currency.TrySpend(CurrencyType.Gem, cost)) return false;
        UserDataManager.Instance.SaveTogether(() =>
        {
            LogParams.GemUse(key, cost);
            var gem = Today().Gem;
            gem[key] = Count(gem, key) + 1;
            reward();
        });
        return true;
    }

    /// <param name="done">Whether the reward is granted.</param>
    public static void Show(string key, Action<bool>? done)
    {
        if (Busy && !RewardedAds.EndForgotten())
        {
            Toasts.Show(Loc.Get("common_ad_coming"), 1.7f);
            return;
        }
        Busy = true;
        if (NoAds)
        {
            UserDataManager.Instance.Data.Log.NoAdsCount++;
            LogReward("m_no_ads_reward", key);
            Complete(key, true, done);
            return;
        }
        if (!RewardedAds.Configured)
        {
            Complete(key, true, done);
            return;
        }
        RewardedAds.Show(granted =>
        {
            if (granted) LogReward("m_ads_reward", key);
            else Toasts.Show(Loc.Get("ad_load_fail"), 1.7f);
            Complete(key, granted, done);
        });
    }

    /// <summary>The text of an ad button: its own one for those who needn't watch, where there is one.</summary>
    public static string Key(string key) => !PlaysAds && Loc.Has(key + "_noads") ? key + "_noads" : key;

    /// <summary>What the key is called in the analytics events.</summary>
    public static string LogIdx(string key) => key.StartsWith(BossPrefix, StringComparison.Ordinal) ? "boss" : key;

    private static void LogReward(string name, string key) => Analytics.Log(name, new() { ["idx"] = LogIdx(key) });

    private static void Complete(string key, bool granted, Action<bool>? done)
    {
        Busy = false;
        if (!granted)
        {
            done?.Invoke(false);
            return;
        }
        // No file may count the ad without holding what it gave.
        UserDataManager.Instance.SaveTogether(() =>
        {
            var used = Today().Used;
            used[key] = Count(used, key) + 1;
            UserDataManager.Instance.Data.Log.AdsCount++;
            done?.Invoke(true);
        });
    }

    /// <summary>A count that no game wrote gives nothing for free.</summary>
    private static int Count(Dictionary<string, int> of, string key) => Math.Clamp(of.GetValueOrDefault(key), 0, 1_000_000);

    /// <summary>The counters, empty again when a new game day has begun.</summary>
    private static AdData Today()
    {
        var ads = UserDataManager.Instance.Data.Ad;
        var today = GameDay.Today;
        if (ads.Day == today) return ads;
        ads.Day = today;
        ads.Used.Clear();
        ads.Gem.Clear();
        return ads;
    }
}
