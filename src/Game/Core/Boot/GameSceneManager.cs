using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Boot;

/// <summary>Switches between scenes, one switch at a time.</summary>
public sealed class GameSceneManager
{
    public const string EmptySceneKey = "EmptyScene";
    public const string InitSceneName = "InitScene";
    public const string MainGameSceneKey = "GameScene";

    private static readonly StaticReset Resets = new(() => Instance = new GameSceneManager());
    private bool isChangingScene;

    public static GameSceneManager Instance { get; private set; } = new();

    /// <summary>Runs the callback once the scene stands, at once when it is the present one.</summary>
    public void ChangeScene(string key, Action? callback = null)
    {
        if (string.IsNullOrWhiteSpace(key))
        {
            Log.Error("[GameSceneManager] 이동할 씬 키가 비어 있습니다.");
            return;
        }
        if (isChangingScene)
        {
            Log.Warn("[GameSceneManager] 이미 씬 이동 중입니다. 요청한 씬: " + key);
            return;
        }
        var active = SceneTree.Scene.Name;
        if (active == key)
        {
            callback?.Invoke();
            return;
        }

        isChangingScene = true;
        if (key == EmptySceneKey || active is EmptySceneKey or InitSceneName)
        {
            LoadTarget(key, callback);
            return;
        }
        // A stop-over lets go of everything that only the old scene held.
        LoadAssetScene(EmptySceneKey, loaded =>
        {
            if (!loaded)
            {
                isChangingScene = false;
                return;
            }
            GC.Collect();
            LoadTarget(key, callback);
        });
    }

    public static void LoadAssetScene(string key, Action<bool>? done) =>
        AssetLoader.Load<Template>(key, request =>
        {
            var scene = Make(request.Result);
            if (scene != null) SceneTree.Open(scene);
            else Log.Error("[AssetLoader] 씬 로드에 실패했습니다. key: " + key);
            done?.Invoke(scene != null);
        });

    // A scene that can't be built must not leave the switch open for ever.
    private static SceneObject? Make(Template? template)
    {
        try
        {
            return template?.Create();
        }
        catch (Exception e)
        {
            Log.Exception(e, template!.Address);
            return null;
        }
    }

    private void LoadTarget(string key, Action? callback) => LoadAssetScene(key, loaded =>
    {
        isChangingScene = false;
        if (loaded) callback?.Invoke();
    });
}
