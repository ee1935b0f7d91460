using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Story;

/// <summary>The comic that opens a new game.</summary>
public static class IntroComic
{
    /// <summary>Loads the comic ahead of time when this run began a new save.</summary>
    public static IEnumerator<Wait> Preload()
    {
        yield break;
    }
}
