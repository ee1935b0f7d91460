namespace Lampwarren.Game.Core.Ads;

/// <summary>An ad that pays for being watched. All events may be raised on any thread.</summary>
public interface IRewardedAd
{
    event Action<AdInfo?>? Loaded;

    /// <summary>With the code of the reason.</summary>
    event Action<int>? LoadFailed;

    event Action? Shown;
    event Action? ShowFailed;

    /// <summary>It was watched long enough; it may still be on the screen.</summary>
    event Action? RewardEarned;

    event Action? Closed;

    /// <summary>The advertiser paid for the showing.</summary>
    event Action<AdInfo?>? Paid;

    bool IsLoaded { get; }

    void Load();

    void Show();
}
