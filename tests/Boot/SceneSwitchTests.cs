using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Boot;

public sealed class SceneSwitchTests : GameTest
{
    private readonly List<string> seen = [];

    public SceneSwitchTests()
    {
        AssetLoader.AddTemplates(typeof(GameSceneManager).Assembly);
        foreach (var name in (string[])["Cave", "House"])
            AssetLoader.Add(name, () => new Template(name, static () => new SceneObject("")));
        AssetLoader.Add("Ruin", () => new Template("Ruin", () => throw new InvalidOperationException("provoked")));
        SceneTree.Open(new SceneObject(GameSceneManager.InitSceneName));
    }

    [Fact]
    public void FromTheStartTheWayIsStraightBetweenOthersItPassesTheEmptyScene()
    {
        foreach (var key in (string[])["Cave", "House", "House", GameSceneManager.EmptySceneKey, "Cave"]) Go(key);
        Assert.Equal(
            ["Cave", "told", "EmptyScene", "House", "told", "told", "EmptyScene", "told", "Cave", "told"], seen);
    }

    [Fact]
    public void OneSwitchAtATimeAndAFailedOneLeavesTheWayFree()
    {
        ExpectedProblems = 4;
        foreach (var key in (string[])["  ", "Nowhere", "Ruin"]) Go(key);
        GameSceneManager.Instance.ChangeScene("Cave");
        Go("House");
        Assert.Equal(["Cave"], seen);
    }

    /// <summary>Notes the scenes on the way, and whether the callback came.</summary>
    private void Go(string key)
    {
        var (at, told) = (SceneTree.Scene.Name, false);
        GameSceneManager.Instance.ChangeScene(key, () => told = true);
        for (var i = 0; i < 5; i++)
        {
            Frames();
            if (SceneTree.Scene.Name != at) seen.Add(at = SceneTree.Scene.Name);
        }
        if (told) seen.Add("told");
    }
}
