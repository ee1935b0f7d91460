namespace Lampwarren.Game.Core.Ads;

/// <summary>An ad that the player watches for a reward. It may raise its events on any thread.</summary>
public interface IRewardedAd
{
    event Action<AdInfo?>? Loaded;

    /// <summary>The argument is the error code of the service.</summary>
    event Action<int>? LoadFailed;

    event Action? Shown;
    event Action? ShowFailed;

    /// <summary>Raised when the player has watched long enough. The ad may still be on the screen.</summary>
    event Action? RewardEarned;

    event Action? Closed;

    /// <summary>Raised when the advertiser has paid for this showing.</summary>
    event Action<AdInfo?>? Paid;

    bool IsLoaded { get; }

    void Load();

    void Show();
}
