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

/// <summary>Brings up every service in its order, then switches to the field. A step that fails leaves the start scene standing.</summary>
public sealed class InitScene : Component
{
    /// <summary>So many seconds the title waits for a save that another program holds, before the game goes on without it.</summary>
    private const float HeldMax = 10;

    /// <summary>The least seconds between the start and the switch to the field.</summary>
    public float introMin = 1.5f;

    /// <summary>Once, before the first scene.</summary>
    public static void SetFrameRate() => GameProgram.FrameRate = 60;

    protected override void OnStart() => StartRoutine(LoadRoutine());

    private IEnumerator<Wait> LoadRoutine()
    {
        var began = Clock.RealTime;
        yield return Wait.For(TableManager.Instance.LoadTables());
        if (!TableManager.Instance.IsLoaded)
        {
            Log.Error("[InitScene] 테이블 로드에 실패하여 씬을 전환하지 않습니다.");
            yield break;
        }
        yield return Wait.For(AtlasManager.Instance.Load());
        if (!AtlasManager.Instance.IsLoaded)
        {
            Log.Error("[InitScene] 아틀라스 로드에 실패하여 씬을 전환하지 않습니다.");
            yield break;
        }
        var asked = Clock.UnscaledTime;
        while (!UserDataManager.Instance.Load(canWait: Clock.UnscaledTime - asked < HeldMax)) yield return Wait.UnscaledSeconds(0.5f);
        if (UserDataManager.Instance.Data == null)
        {
            Log.Error("[InitScene] 유저 데이터 로드에 실패하여 씬을 전환하지 않습니다.");
            yield break;
        }
        Loc.Init(UserDataManager.Instance.Data.Option.Language);
        GearText.Apply();
        yield return Wait.For(SdkBoot.Init());
        LogParams.SendStart();
        yield return Wait.For(IntroComic.Preload());
        while (Clock.RealTime - began < introMin) yield return Wait.NextFrame;
        StartupScreen.BeginLoading();
        GameSceneManager.Instance.ChangeScene(GameSceneManager.MainGameSceneKey);
    }
}
