using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Boot;

/// <summary>Opens scenes, one at a time.</summary>
public sealed class GameSceneManager
{
    public const string EmptySceneKey = "EmptyScene";
    public const string InitSceneName = "InitScene";
    public const string MainGameSceneKey = "GameScene";

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = new GameSceneManager());
    private bool isChangingScene;

    public static GameSceneManager Instance { get; private set; } = new();

    /// <param name="onOpened">Called when the scene is open, or at once if it was open already. Not called if the scene can't be opened.</param>
    public void ChangeScene(string key, Action? onOpened = null)
    {
        if (string.IsNullOrWhiteSpace(key))
        {
            // "The name of the scene is empty."
            Log.Error("[GameSceneManager] 이동할 씬 키가 비어 있습니다.");
            return;
        }
        if (isChangingScene)
        {
            // "Another scene is being opened already."
            Log.Warn("[GameSceneManager] 이미 씬 이동 중입니다. 요청한 씬: " + key);
            return;
        }
        var active = SceneTree.SceneRoot.Name;
        if (active == key)
        {
            onOpened?.Invoke();
            return;
        }

        isChangingScene = true;
        // The empty and the first scene use nothing that must be freed.
        if (key == EmptySceneKey || active is EmptySceneKey or InitSceneName)
        {
            LoadTargetScene(key, onOpened);
            return;
        }
        // Otherwise open the empty scene first, so that everything that only the old scene used can be freed.
        LoadAssetScene(EmptySceneKey, loaded =>
        {
            if (!loaded)
            {
                isChangingScene = false;
                return;
            }
            GC.Collect();
            LoadTargetScene(key, onOpened);
        });
    }

    /// <param name="onLoaded">Called with true when the scene is open, and with false if it couldn't be loaded.</param>
    public static void LoadAssetScene(string key, Action<bool>? onLoaded) =>
        AssetLoader.Load<Template>(key, request =>
        {
            var scene = CreateScene(request.Result);
            if (scene != null) SceneTree.OpenScene(scene);
            // "The scene can't be loaded."
            else Log.Error("[AssetLoader] 씬 로드에 실패했습니다. key: " + key);
            onLoaded?.Invoke(scene != null);
        });

    // Returns null if the scene can't be built. An exception here would leave isChangingScene on, and no other scene could be opened.
    private static SceneObject? CreateScene(Template? template)
    {
        try
        {
            return template?.Create();
        }
        catch (Exception e)
        {
            Log.Exception(e, template!.AssetAddress);
            return null;
        }
    }

    private void LoadTargetScene(string key, Action? onOpened) => LoadAssetScene(key, loaded =>
    {
        isChangingScene = false;
        if (loaded) onOpened?.Invoke();
    });
}
