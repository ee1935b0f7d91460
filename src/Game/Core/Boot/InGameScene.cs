using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Core.Boot;

/// <summary>Saves when the player leaves the game, for a while or for good.</summary>
public sealed class InGameScene : Component
{
    public static void SaveIfPossible()
    {
        if (UserDataManager.Instance.IsLoaded) UserDataManager.Instance.SaveIfChanged();
    }

    protected override void OnStart() => LogParams.Resume();

    protected override void OnPause(bool paused)
    {
        if (!paused)
        {
            LogParams.Resume();
            return;
        }
        LogParams.SendHeartBeat();
        if (UserDataManager.Instance.IsLoaded) UserDataManager.Instance.OnPlayerLeft();
    }

    protected override void OnQuit()
    {
        UserDataManager.Instance.PrepareLastWrite();
        SaveIfPossible();
    }
}
