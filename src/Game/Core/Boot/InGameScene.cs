using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Core.Boot;

/// <summary>Saves the game when the player switches to another program or ends the game.</summary>
public sealed class InGameScene : Component
{
    public static void SaveIfPossible()
    {
        if (UserDataManager.Instance.IsLoaded) UserDataManager.Instance.SaveIfChanged();
    }

    protected override void OnStart() => LogParams.Resume();

    protected override void OnPause(bool paused)
    {
        // The game is paused while its window is in the background. LogParams measures for how long it is in the foreground.
        if (!paused)
        {
            LogParams.Resume();
            return;
        }
        LogParams.SendHeartBeat();
        if (UserDataManager.Instance.IsLoaded) UserDataManager.Instance.OnPlayerLeftWindow();
    }

    protected override void OnQuit()
    {
        UserDataManager.Instance.PrepareLastWrite();
        SaveIfPossible();
    }
}
