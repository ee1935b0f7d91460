namespace Lampwarren.Game.Core.Ads;

/// <summary>An ad service. It may call back on any thread.</summary>
public interface IAdMediation
{
    string NetworkName { get; }

    /// <summary>Starts the service. Where the law requires it, the service asks for the player's consent itself.</summary>
    void Init(string appId, Action onConsentDone);

    /// <summary>Returns the rewarded ad of an ad unit, or null if this service has no ads.</summary>
    IRewardedAd? GetRewardedAd(string unitId);
}
