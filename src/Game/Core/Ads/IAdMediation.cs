namespace Lampwarren.Game.Core.Ads;

/// <summary>Finds ads. All callbacks may come on any thread.</summary>
public interface IAdMediation
{
    string NetworkName { get; }

    /// <summary>Starts the service, which itself asks for the player's consent where the law of the place wants it.</summary>
    void Init(string appId, Action consentDone);

    /// <summary>The rewarded ad of a unit; null when there can't be one.</summary>
    IRewardedAd? Rewarded(string unitId);
}
