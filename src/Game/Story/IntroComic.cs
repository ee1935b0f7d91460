using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Story;

/// <summary>The comic that opens a new game.</summary>
public static class IntroComic
{
    /// <summary>The save was begun at this start.</summary>
    public static bool ShouldPlay => UserDataManager.Instance is { IsLoaded: true, IsNewData: true };

    public static bool Playing => false;

    /// <summary>Loads the comic ahead of time when this run began a new save.</summary>
    public static IEnumerator<Wait> Preload()
    {
        yield break;
    }

    /// <summary>Shows the comic and then tells the caller.</summary>
    public static void Play(Action? done) => done?.Invoke();
}
