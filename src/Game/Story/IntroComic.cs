using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Story;

/// <summary>The comic that opens a new game.</summary>
public sealed class IntroComic : ComicPlayer
{
    public const string Address = "Intro/IntroComic";

    /// <summary>The cut in which a window lights up: words are shown only once it is complete.</summary>
    private const int WindowCut = 7;

    private static readonly StaticReset Resets = new(static () => (Playing, preloaded) = (false, null));
    private static AssetRequest<Template>? preloaded;

    /// <summary>The save was begun at this start.</summary>
    public static bool ShouldPlay => UserDataManager.Instance is { IsLoaded: true, IsNewData: true };

    public static bool Playing { get; private set; }

    /// <summary>Loads the comic ahead of time when this run began a new save.</summary>
    public static IEnumerator<Wait> Preload()
    {
        if (!ShouldPlay || preloaded != null) yield break;
        var request = AssetLoader.Load<Template>(Address);
        while (!request.IsFinished) yield return Wait.NextFrame;
        if (request.Result != null) preloaded = request;
        else
        {
            Log.Error("[IntroComic] 인트로 템플릿을 미리 불러오지 못했습니다: " + Address);
            request.Release();
        }
    }

    /// <summary>Shows the comic when the start-up screen is gone, and then tells the caller.</summary>
    public static void Play(Action? done)
    {
        if (Playing) return;
        Playing = true;
        StartupScreen.AfterClose(() =>
        {
            var ready = preloaded;
            preloaded = null;
            if (ready != null) Open(ready, done);
            else AssetLoader.Load<Template>(Address, loaded => Open(loaded, done));
        });
    }

    protected override float RevealHold(int cut) => cut == WindowCut ? 4.2f : 0;

    protected override void OnOver() => Playing = false;

    private static void Open(AssetRequest<Template> handle, Action? done)
    {
        if (Spawn<IntroComic>(handle, done, Address) != null) return;
        Playing = false;
        done?.Invoke();
    }
}
