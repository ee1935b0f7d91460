namespace Lampwarren.Game.Core.Ads;

/// <summary>An ad that the player watches for a reward. It may raise its events on any thread.</summary>
public interface IRewardedAd
{
    event Action<AdInfo?>? AdLoaded;

    /// <summary>The argument is the error code of the service.</summary>
    event Action<int>? AdLoadFailedWithCode;

    event Action? AdShown;
    event Action? AdShowFailed;

    /// <summary>Raised when the player has watched long enough. The ad may still be on the screen.</summary>
    event Action? RewardEarned;

    event Action? AdClosed;

    /// <summary>Raised when the advertiser has paid for this showing.</summary>
    event Action<AdInfo?>? AdvertiserPaid;

    bool IsAdLoaded { get; }

    void Load();

    void Show();
}
