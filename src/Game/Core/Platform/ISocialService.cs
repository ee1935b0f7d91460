namespace Lampwarren.Game.Core.Platform;

/// <summary>A social network that is told when the game starts.</summary>
public interface ISocialService
{
    /// <summary>The id of the game, from the settings of the service. Empty or "0" if there is none.</summary>
    string AppId { get; }

    bool IsInitialized { get; }

    /// <param name="done">Called after success and after failure, possibly on another thread.</param>
    void Init(Action done);

    /// <summary>Reports that the game was started.</summary>
    void ActivateApp();
}
