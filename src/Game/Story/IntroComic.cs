using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Story;

/// <summary>The comic at the beginning of a new game.</summary>
public sealed class IntroComic : ComicPlayer
{
    public const string Address = "Intro/IntroComic";

    /// <summary>Index of the panel with the status window. Its texts need some seconds to appear.</summary>
    private const int StatusWindowPanelIndex = 7;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => (Playing, preloadedComic) = (false, null));
    private static AssetRequest<Template>? preloadedComic;

    /// <summary>True when the opening comic should be shown, because a new save was created at this start of the game.</summary>
    public static bool ShouldPlay => UserDataManager.Instance is { IsLoaded: true, IsNewData: true };

    public static bool Playing { get; private set; }

    /// <summary>Loads the comic in advance if it will be shown. <see cref="Play"/> uses it later.</summary>
    public static IEnumerator<Wait> Preload()
    {
        if (!ShouldPlay || preloadedComic != null) yield break;
        var request = AssetLoader.Load<Template>(Address);
        while (!request.IsFinished) yield return Wait.NextFrame;
        if (request.Result != null) preloadedComic = request;
        else
        {
            Log.Error("[IntroComic] 인트로 템플릿을 미리 불러오지 못했습니다: " + Address);
            request.Release();
        }
    }

    /// <summary>Shows the comic as soon as the start-up screen has closed. Calls back when the comic is over.</summary>
    public static void Play(Action? onFinished)
    {
        if (Playing) return;
        Playing = true;
        StartupScreen.AfterClose(() =>
        {
            // The comic is released when it is over, so the preloaded one can be used only once.
            var ready = preloadedComic;
            preloadedComic = null;
            if (ready != null) Open(ready, onFinished);
            else AssetLoader.Load<Template>(Address, loaded => Open(loaded, onFinished));
        });
    }

    protected override float RevealHold(int panelIndex) => panelIndex == StatusWindowPanelIndex ? 4.2f : 0;

    protected override void OnOver() => Playing = false;

    private static void Open(AssetRequest<Template> request, Action? onFinished)
    {
        if (Spawn<IntroComic>(request, onFinished, Address) != null) return;
        Playing = false;
        onFinished?.Invoke();
    }
}
