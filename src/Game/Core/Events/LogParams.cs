using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Core.Events;

/// <summary>The catalogue of the game's own analytics events.</summary>
public static class LogParams
{
    /// <summary>A shorter stay in the foreground isn't worth a heart beat.</summary>
    private const double ShortestPeriod = 10;

    private static readonly StaticReset Resets = new(() => frontSince = -1);
    private static double frontSince = -1;

    /// <summary>From now on every event tells how far the player is.</summary>
    public static void Register() => Analytics.BaseParams = AddBase;

    /// <summary>At every boot, after the save was loaded.</summary>
    public static void SendStart()
    {
        var save = UserDataManager.Instance;
        if (save.IsLoaded && !save.Data.Log.InstallSent)
        {
            if (save.IsNewData) Analytics.Log("install");
            save.Data.Log.InstallSent = true;
            save.Save();
        }
        var ps = new Dictionary<string, object>();
        AddCounts(ps);
        Analytics.Log("launch", ps);
    }

    /// <summary>The game came to the foreground.</summary>
    public static void Resume() => frontSince = Clock.RealTime;

    /// <summary>The game leaves the foreground; the caller writes the save right afterwards.</summary>
    public static void SendHeartBeat()
    {
        if (!UserDataManager.Instance.IsLoaded || frontSince < 0) return;
        var time = Clock.RealTime - frontSince;
        frontSince = -1;
        if (time < ShortestPeriod) return;
        var ps = new Dictionary<string, object>
        {
            ["time"] = (int)time,
            ["count"] = UserDataManager.Instance.Data.Log.HeartBeatCount++,
        };
        AddCounts(ps);
        AddGems(ps);
        Analytics.Log("heart_beat", ps);
    }

    /// <summary>Once per save, for the first rewarded ad that is worth something.</summary>
    public static void SendFirstEcpm(double ecpm)
    {
        var save = UserDataManager.Instance;
        if (!save.IsLoaded || save.Data.Log.FirstEcpmSent || !(ecpm > 0)) return;
        Analytics.Log("first_ecpm", new() { ["ecpm"] = ecpm / 1000 });
        save.Data.Log.FirstEcpmSent = true;
        save.Save();
    }

    public static void GemUse(string idx, int amount)
    {
        if (amount > 0) Analytics.Log("m_gem_use", new() { ["idx"] = idx, ["amount"] = amount });
    }

    /// <param name="number">The mission, counted from 1.</param>
    public static void MissionClear(int number) => Analytics.Log("m_mission_clear", new() { ["idx"] = number });

    public static void BossKill(string bossId, int diff) =>
        Analytics.Log("m_boss_kill", new() { ["idx"] = bossId, ["diff"] = diff == 2 ? "hard" : "normal" });

    /// <param name="idx">"gem" to revive on the spot, "ad" to keep the bag, else "none".</param>
    public static void Faint(string idx) => Analytics.Log("m_faint", new() { ["idx"] = idx });

    public static void Craft(string cat, int gearIdx)
    {
        var name = cat switch
        {
            "pick" => "m_craft_pick",
            "weapon" => "m_craft_weapon",
            _ => "m_craft_cape",
        };
        Analytics.Log(name, new() { ["idx"] = gearIdx });
    }

    public static void AddCounts(Dictionary<string, object> ps)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var log = UserDataManager.Instance.Data.Log;
        ps["ads_count"] = log.AdsCount;
        ps["inapp_count"] = log.InappCount;
        ps["noads_count"] = log.NoAdsCount;
    }

    public static void AddGems(Dictionary<string, object> ps)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var wallet = UserDataManager.Instance.Data.Currency;
        ps["gem_free"] = AsLong(wallet.Gem);
        ps["gem_iap"] = AsLong(wallet.GemPaid);
    }

    private static void AddBase(Dictionary<string, object> ps)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var data = UserDataManager.Instance.Data;
        ps["stage"] = 1;
        ps["gem"] = AsLong(data.Currency.Get(CurrencyType.Gem));
        ps["mission"] = data.Camp.MissionIndex + 1;
    }

    private static long AsLong(BigInteger value) =>
        (long)BigInteger.Clamp(value, long.MinValue, long.MaxValue);
}
