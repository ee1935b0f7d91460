namespace Lampwarren.Game.Core.Save;

/// <summary>Counters for the analytics events, and which of these events were already sent.</summary>
public sealed class LogData
{
    public bool InstallSent;
    public bool FirstEcpmSent;
    [Minor] public int HeartBeatCount;
    public int AdsCount;
    /// <summary>Number of purchases in the store.</summary>
    public int InappCount;
    public int NoAdsCount;
}
