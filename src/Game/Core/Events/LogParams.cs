using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Core.Events;

/// <summary>Sends the analytics events of the game. Each method logs one event.</summary>
public static class LogParams
{
    /// <summary>The "heart_beat" event is only sent if the game was in the foreground for at least this long.</summary>
    private const double HeartBeatMinForegroundSeconds = 10;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => foregroundSince = -1);
    /// <summary>The real time at which the game came to the foreground, or -1 while it is in the background.</summary>
    private static double foregroundSince = -1;

    /// <summary>From now on, every event contains the player's progress.</summary>
    public static void Register() => Analytics.BaseParams = AddProgress;

    /// <summary>Call this once after the save was loaded. A new save also counts as an installation.</summary>
    public static void SendStart()
    {
        var save = UserDataManager.Instance;
        if (save.IsLoaded && !save.Data.Log.InstallSent)
        {
            // Saves from before this event was introduced lack InstallSent, too, but their players installed the game long ago.
            if (save.IsNewData) Analytics.Log("install");
            save.Data.Log.InstallSent = true;
            save.Save();
        }
        var parameters = new Dictionary<string, object>();
        AddCounts(parameters);
        Analytics.Log("launch", parameters);
    }

    /// <summary>Call this when the game comes to the foreground.</summary>
    public static void Resume() => foregroundSince = Clock.RealSecondsSinceStart;

    /// <summary>Call this once each time the game leaves the foreground. It changes the save, so write the save afterwards.</summary>
    public static void SendHeartBeat()
    {
        if (!UserDataManager.Instance.IsLoaded || foregroundSince < 0) return;
        var time = Clock.RealSecondsSinceStart - foregroundSince;
        foregroundSince = -1;
        if (time < HeartBeatMinForegroundSeconds) return;
        var parameters = new Dictionary<string, object>
        {
            ["time"] = (int)time,
            ["count"] = UserDataManager.Instance.Data.Log.HeartBeatCount++,
        };
        AddCounts(parameters);
        AddGems(parameters);
        Analytics.Log("heart_beat", parameters);
    }

    /// <summary>Logs the income from the first paid ad of each save, in US dollars. <paramref name="ecpm"/> is for a thousand ads.</summary>
    public static void SendFirstEcpm(double ecpm)
    {
        var save = UserDataManager.Instance;
        if (!save.IsLoaded || save.Data.Log.FirstEcpmSent || !(ecpm > 0)) return;
        Analytics.Log("first_ecpm", new() { ["ecpm"] = ecpm / 1000 });
        save.Data.Log.FirstEcpmSent = true;
        save.Save();
    }

    public static void GemUse(string purpose, int amount)
    {
        if (amount > 0) Analytics.Log("m_gem_use", new() { ["idx"] = purpose, ["amount"] = amount });
    }

    /// <param name="number">The number of the mission. The first one is 1.</param>
    public static void MissionClear(int number) => Analytics.Log("m_mission_clear", new() { ["idx"] = number });

    public static void BossKill(string bossId, int diff) => Analytics.Log("m_boss_kill", new() { ["idx"] = bossId, ["diff"] = diff == 2 ? "hard" : "normal" });

    /// <param name="payment">How the player paid: "gem" to revive the hero on the spot, "ad" to keep his bag, "none" for neither.</param>
    public static void Faint(string payment) => Analytics.Log("m_faint", new() { ["idx"] = payment });

    public static void Craft(string gearCategory, int gearIdx)
    {
        var name = gearCategory switch
        {
            "pick" => "m_craft_pick",
            "weapon" => "m_craft_weapon",
            _ => "m_craft_cape",
        };
        Analytics.Log(name, new() { ["idx"] = gearIdx });
    }

    public static void AddCounts(Dictionary<string, object> parameters)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var log = UserDataManager.Instance.Data.Log;
        parameters["ads_count"] = log.AdsCount;
        parameters["inapp_count"] = log.InappCount;
        parameters["noads_count"] = log.NoAdsCount;
    }

    public static void AddGems(Dictionary<string, object> parameters)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var wallet = UserDataManager.Instance.Data.Currency;
        parameters["gem_free"] = ClampToLong(wallet.Gem);
        parameters["gem_iap"] = ClampToLong(wallet.GemPaid);
    }

    private static void AddProgress(Dictionary<string, object> parameters)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var data = UserDataManager.Instance.Data;
        parameters["stage"] = 1;
        parameters["gem"] = ClampToLong(data.Currency.Get(CurrencyType.Gem));
        parameters["mission"] = data.Camp.MissionIndex + 1;
    }

    private static long ClampToLong(BigInteger value) => (long)BigInteger.Clamp(value, long.MinValue, long.MaxValue);
}
