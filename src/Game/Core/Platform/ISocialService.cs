namespace Lampwarren.Game.Core.Platform;

/// <summary>Learns that the game was started.</summary>
public interface ISocialService
{
    /// <summary>From the service's own settings; empty or "0" when there are none.</summary>
    string AppId { get; }

    bool IsInitialized { get; }

    /// <param name="done">May be called on any thread, also after a failure.</param>
    void Init(Action done);

    void ActivateApp();
}
