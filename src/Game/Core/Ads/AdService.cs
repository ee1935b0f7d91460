using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Core.Ads;

/// <summary>
/// Gives rewards for watching ads. It counts, for each key and game day, how often the player watched an ad and how often they paid gems
/// instead. Callers pass the daily limits.
/// </summary>
public static class AdService
{
    // Keys of the rewards. The ads for each of them are counted separately.
    public const string Furnace = "furnace";
    public const string Bag = "bag";
    public const string Shop = "shop";
    public const string ShopFeather = "shopFeather";
    public const string Chest = "chest";

    public const int FurnacePerDay = 3;

    /// <summary>An ad shortens every running smelting job by this many seconds. The text "furnace_cut_done" names the minutes.</summary>
    public const int FurnaceCutSec = 1800;

    /// <summary>Number of ads that the player may watch each day for the reward of one lair. The text "bossreward_ad_sub" contains this number, too.</summary>
    public const int BossPerDay = 1;

    private const string BossRewardKeyPrefix = "boss:";

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => Busy = false);

    /// <summary>True while an ad is requested or shown. Another request then only tells the player to wait.</summary>
    public static bool Busy { get; private set; }

    /// <summary>True if the player has bought rewards without ads.</summary>
    public static bool NoAds => UserDataManager.Instance is { IsLoaded: true, Data.Shop.NoAds: true };

    /// <summary>True if the player has to watch an ad for a reward, because there is an ad service and they haven't bought <see cref="NoAds"/>.</summary>
    public static bool ShouldPlayAds => RewardedAds.Configured && !NoAds;

    public static string BossKey(string lairId) => BossRewardKeyPrefix + lairId;

    /// <summary>Returns how many ads the player has watched today for this reward.</summary>
    public static int Used(string key) => GetCount(GetTodaysCounts().Used, key);

    /// <summary>Returns how many more ads the player may watch today for this reward.</summary>
    public static int Left(string key, int perDay) => Math.Max(0, perDay - Used(key));

    /// <summary>Returns how often the player has paid gems today instead of watching an ad for this reward.</summary>
    public static int GemUsed(string key) => GetCount(GetTodaysCounts().Gem, key);

    /// <summary>Pays gems for a reward instead of an ad. If the player has too few gems, returns false and changes nothing.</summary>
    /// <param name="reward">Gives the reward. Payment and reward are saved together, so that no save contains only one of them.</param>
    public static bool PayGems(string key, int cost, Action reward)
    {
        if (!UserDataManager.Instance.Data.Currency.TrySpend(CurrencyType.Gem, cost)) return false;
        UserDataManager.Instance.SaveTogether(() =>
        {
            LogParams.GemUse(key, cost);
            var paymentsInsteadOfAds = GetTodaysCounts().Gem;
            paymentsInsteadOfAds[key] = GetCount(paymentsInsteadOfAds, key) + 1;
            reward();
        });
        return true;
    }

    /// <summary>Shows an ad and counts it towards the daily limit. Players who have bought <see cref="NoAds"/> get the reward without an ad.</summary>
    /// <param name="done">Called with true if the player gets the reward.</param>
    public static void Show(string key, Action<bool>? done)
    {
        // Only one ad can be requested at a time. If the service never reported the end of the last ad, end it now, so that the next one can be shown.
        if (Busy && !RewardedAds.TryStopWaitingForClose())
        {
            Toasts.Show(Loc.Get("common_ad_coming"), seconds: 1.7f);
            return;
        }
        Busy = true;
        if (NoAds)
        {
            UserDataManager.Instance.Data.Log.NoAdsCount++;
            LogReward("m_no_ads_reward", key);
            FinishRequest(key, isGranted: true, done);
            return;
        }
        if (!RewardedAds.Configured)
        {
            // This build has no ads, so the player gets the reward without one.
            FinishRequest(key, isGranted: true, done);
            return;
        }
        RewardedAds.Show(isGranted =>
        {
            if (isGranted) LogReward("m_ads_reward", key);
            else Toasts.Show(Loc.Get("ad_load_fail"), seconds: 1.7f);
            FinishRequest(key, isGranted, done);
        });
    }

    /// <summary>Returns the localisation key for the text of an ad button. Some texts have a variant for players who don't have to watch.</summary>
    public static string Key(string key) => !ShouldPlayAds && Loc.Has(key + "_noads") ? key + "_noads" : key;

    /// <summary>Returns the name under which analytics events report a reward. All lairs' rewards are reported as "boss".</summary>
    public static string LogIdx(string key) => key.StartsWith(BossRewardKeyPrefix, StringComparison.Ordinal) ? "boss" : key;

    private static void LogReward(string name, string key) => Analytics.Log(name, new() { ["idx"] = LogIdx(key) });

    private static void FinishRequest(string key, bool isGranted, Action<bool>? done)
    {
        Busy = false;
        if (!isGranted)
        {
            done?.Invoke(false);
            return;
        }
        // Save the count together with the reward, so that no save contains only one of them.
        UserDataManager.Instance.SaveTogether(() =>
        {
            var watchedAds = GetTodaysCounts().Used;
            watchedAds[key] = GetCount(watchedAds, key) + 1;
            UserDataManager.Instance.Data.Log.AdsCount++;
            done?.Invoke(true);
        });
    }

    /// <summary>Returns a counter. Corrects a damaged or edited one: a negative number would allow more rewards, a huge one would overflow.</summary>
    private static int GetCount(Dictionary<string, int> counts, string key) => Math.Clamp(counts.GetValueOrDefault(key), 0, 1_000_000);

    /// <summary>Returns the counters of today. Clears them first if a new game day has begun.</summary>
    private static AdData GetTodaysCounts()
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
