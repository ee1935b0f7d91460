using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Story;

namespace Lampwarren.Game.Start;

/// <summary>
/// Loads everything in a fixed order and then opens the field: tables, atlases, save, language, platform services and the first comic. If a
/// step fails, the error is logged and the title picture stays on the screen.
/// </summary>
public sealed class InitScene : Component
{
    /// <summary>If another program locks the save for longer than this, the game begins with a new save.</summary>
    private const float MaxWaitForLockedSaveSeconds = 10;

    /// <summary>The title is shown for at least this many seconds.</summary>
    public float introMin = 1.5f;

    /// <summary>Call this once, before the first scene is opened.</summary>
    public static void SetFrameRate() => GameProgram.FrameRate = 60;

    protected override void OnStart() => StartRoutine(LoadRoutine());

    private IEnumerator<Wait> LoadRoutine()
    {
        var start = Clock.RealSecondsSinceStart;
        yield return Wait.For(TableManager.Instance.LoadTables());
        if (!TableManager.Instance.IsLoaded)
        {
            // "The tables can't be loaded, so the game can't start."
            Log.Error("[InitScene] 테이블 로드에 실패하여 씬을 전환하지 않습니다.");
            yield break;
        }
        yield return Wait.For(AtlasManager.Instance.Load());
        if (!AtlasManager.Instance.IsLoaded)
        {
            // "The atlases can't be loaded, so the game can't start."
            Log.Error("[InitScene] 아틀라스 로드에 실패하여 씬을 전환하지 않습니다.");
            yield break;
        }
        // If another program, such as a virus scanner, has locked the save, Load returns false while canWait is true. Try again for some seconds.
        var saveLoadingStart = Clock.UnscaledTime;
        while (!UserDataManager.Instance.Load(canWait: Clock.UnscaledTime - saveLoadingStart < MaxWaitForLockedSaveSeconds))
            yield return Wait.UnscaledSeconds(0.5f);
        if (UserDataManager.Instance.Data == null)
        {
            // "The save can't be loaded, so the game can't start."
            Log.Error("[InitScene] 유저 데이터 로드에 실패하여 씬을 전환하지 않습니다.");
            yield break;
        }
        Loc.Init(UserDataManager.Instance.Data.Option.Language);
        GearText.Apply();
        yield return Wait.For(SdkBoot.Init());
        LogParams.SendStart();
        yield return Wait.For(IntroComic.Preload());
        // Show the title for a moment, even if loading was faster.
        while (Clock.RealSecondsSinceStart - start < introMin) yield return Wait.NextFrame;
        StartupScreen.BeginLoading();
        GameSceneManager.Instance.ChangeScene(GameSceneManager.MainGameSceneKey);
    }
}
