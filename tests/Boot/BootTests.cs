using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Start;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Boot;

public sealed class BootTests : GameTest
{
    private readonly TestFolder folder = new();
    private readonly List<string> errors = [];

    public BootTests()
    {
        DataFolder.UseWithoutLocking(folder.Path);
        Log.MessageWritten += CollectErrors;
    }

    private static string SceneName => SceneTree.SceneRoot.Name;

    public override void Dispose()
    {
        base.Dispose();
        Log.MessageWritten -= CollectErrors;
        folder.Dispose();
    }

    [Fact]
    public void TitleClosesAsSoonAsTheGameIsLoaded()
    {
        GameStart.Run();
        Assert.True(StartupScreen.IsOpen);
        Assert.True(Game.RunUntil(() => SceneName == GameSceneManager.MainGameSceneKey));
        // The field is loaded within a moment, while the title is still open.
        Assert.InRange(Clock.RealSecondsSinceStart, 0, 0.2);
        Assert.True(Game.RunUntil(() => !StartupScreen.IsOpen));
        // Now the screen is dark, and the field fades in.
        var fade = SceneTree.PersistentRoot.Find("ScreenFade")!.Require<Canvas>();
        Assert.True(fade.IsEnabled);
        Assert.True(Game.RunUntil(() => !fade.IsEnabled));
        // The title and the fade together take about a second.
        Assert.InRange(Clock.RealSecondsSinceStart, 0.5, 1.3);
    }

    [Fact]
    public void TitleWaitsForASaveThatAnotherProgramHasLocked()
    {
        UserDataManager.SaveDirectory = folder.Path;
        UserDataManager.Instance.Load();
        UserDataManager.Instance.Data.Camp.Lv = 3;
        UserDataManager.Instance.SaveImmediate();
        // Start the game again. While the file is open here, the game can't read it.
        StaticFieldReset.RunAll();
        using (new FileStream(folder.GetFilePath("SaveData.dat"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            GameStart.Run();
            Game.RunSeconds(6);
            Assert.True(StartupScreen.IsOpen);
        }
        Assert.True(Game.RunUntil(static () => UserDataManager.Instance.IsLoaded, maxSeconds: 1));
        Assert.Equal(3, UserDataManager.Instance.Data.Camp.Lv);
    }

    [Fact]
    public void LeavingTheGameSavesTheLatestProgress()
    {
        GameStart.PrepareForFirstScene();
        UserDataManager.Instance.Load();
        SceneTree.SceneRoot.Add<InGameScene>();
        RunFrames();
        // The save counts heartbeats. There is one each time the player switches to another program after at least ten seconds in the game.
        ClockSource.Advance(10);
        UserDataManager.Instance.Data.Camp.Lv = 3;
        SceneTree.NotifyPause(paused: true);
        Assert.Equal(3, ReadSave().Camp.Lv);
        Assert.Equal(1, ReadSave().Log.HeartBeatCount);

        SceneTree.NotifyPause(paused: false);
        ClockSource.Advance(10);
        UserDataManager.Instance.Data.Camp.Lv = 4;
        // Lock the file like a virus scanner would, for a short moment.
        var lockedFile = new FileStream(folder.GetFilePath("SaveData.dat.tmp"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        Task.Delay(50).ContinueWith(_ => lockedFile.Dispose(), TaskScheduler.Default);
        SceneTree.NotifyQuit();
        Assert.Equal(4, ReadSave().Camp.Lv);
        // Quitting the game doesn't count as a heartbeat.
        Assert.Equal(1, ReadSave().Log.HeartBeatCount);
    }

    [Theory]
    [InlineData("Table/Gear", TableManager.TableLabel, "[InitScene] 테이블 로드에 실패하여 씬을 전환하지 않습니다.")]
    [InlineData("Atlas/Broken", AtlasManager.AtlasLabel, "[InitScene] 아틀라스 로드에 실패하여 씬을 전환하지 않습니다.")]
    public void TitleStaysOpenWhenTablesOrAtlasesFailToLoad(string assetAddress, string assetLabel, string errorMessage)
    {
        // The table manager registers the tables when it is created. Create it first, otherwise it would replace the broken table that is added here.
        _ = TableManager.Instance;
        AssetLoader.Add(assetAddress, () => throw new InvalidDataException("provoked"), assetLabel);
        GameStart.Run();
        Game.RunSeconds(5);
        // Assets stay registered. So replace the broken one by an empty one without a label, which later tests don't load.
        AssetLoader.Add(assetAddress, () => "");
        Assert.Equal(errorMessage, errors[^1]);
        Assert.Equal(GameSceneManager.InitSceneName, SceneName);
        Assert.True(StartupScreen.IsOpen);
        ExpectedLoggedErrorCount = errors.Count;
    }

    private static UserData ReadSave()
    {
        Assert.True(SaveFile.TryDecode(File.ReadAllBytes(UserDataManager.SavePath), out var json, out _));
        return UserDataJson.Deserialize<UserData>(json)!;
    }

    private void CollectErrors(LogLevel level, string text)
    {
        if (level >= LogLevel.Error) errors.Add(text);
    }
}
