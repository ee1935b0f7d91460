using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Boot;

public sealed class SceneSwitchTests : GameTest
{
    private readonly List<string> openedScenesAndCallbacks = [];

    public SceneSwitchTests()
    {
        AssetLoader.AddTemplates(typeof(GameSceneManager).Assembly);
        foreach (var name in (string[])["Cave", "House"])
            AssetLoader.Add(name, () => new Template(name, static () => new SceneObject("")));
        AssetLoader.Add("Ruin", () => new Template("Ruin", () => throw new InvalidOperationException("provoked")));
        SceneTree.OpenScene(new SceneObject(GameSceneManager.InitSceneName));
    }

    [Fact]
    public void AnEmptySceneIsOpenedBetweenScenesButNotBeforeTheFirst()
    {
        // The second switch to the house only calls back, because the house is already open.
        foreach (var key in (string[])["Cave", "House", "House", GameSceneManager.EmptySceneKey, "Cave"]) ChangeSceneAndWait(key);
        Assert.Equal(["Cave", "called back", "EmptyScene", "House", "called back", "called back", "EmptyScene", "called back", "Cave", "called back"],
            openedScenesAndCallbacks);
    }

    [Fact]
    public void SecondSwitchIsIgnoredAndAFailedOneBlocksNothing()
    {
        // Four problems are logged: for the empty name, the unknown scene, the exception of the ruin, and the switch during another switch.
        ExpectedLoggedErrorCount = 4;
        foreach (var key in (string[])["  ", "Nowhere", "Ruin"]) ChangeSceneAndWait(key);
        GameSceneManager.Instance.ChangeScene("Cave");
        ChangeSceneAndWait("House");
        Assert.Equal(["Cave"], openedScenesAndCallbacks);
    }

    /// <summary>Opens a scene and records the scenes that appear, and at the end "called back" if the callback was called.</summary>
    private void ChangeSceneAndWait(string key)
    {
        var (scene, isCalledBack) = (SceneTree.SceneRoot.Name, false);
        GameSceneManager.Instance.ChangeScene(key, () => isCalledBack = true);
        for (var i = 0; i < 5; i++)
        {
            RunFrames();
            if (SceneTree.SceneRoot.Name == scene) continue;
            scene = SceneTree.SceneRoot.Name;
            openedScenesAndCallbacks.Add(scene);
        }
        if (isCalledBack) openedScenesAndCallbacks.Add("called back");
    }
}
