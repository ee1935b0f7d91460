namespace Lampwarren.Game.Core.Save;

/// <summary>What the analytics events count and remember.</summary>
public sealed class LogData
{
    public bool InstallSent;
    public bool FirstEcpmSent;
    [Passing] public int HeartBeatCount;
    public int AdsCount;
    public int InappCount;
    public int NoAdsCount;
}
