using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>
/// Screens to look at while working on the game: every control of the toolkit and of the game, a long list, and every sound. "dotnet run --project bench -- Gallery NAME" opens one in a window.
/// </summary>
public sealed class ScreenGallery : Component
{
    public static readonly string[] Names = ["Controls", "Kit", "Frames", "List", "Sounds"];

    private string name = "";

    /// <summary>The screen stands: pictures had to be loaded first.</summary>
    public static bool Ready => SceneTree.Scene is { Name: "Gallery", Children.Count: > 0 };

    /// <summary>Opens one of them as the only thing there is.</summary>
    public static void Open(string name) => SceneTree.Open(new SceneObject("Gallery")).Add<ScreenGallery>(g => g.name = name);

    protected override void OnStart() => StartRoutine(Show());

    private IEnumerator<Wait> Show()
    {
        yield return Wait.For(AtlasManager.Instance.Load());
        UiRect.Create("Canvas").WithComponent(new Canvas()).WithChildren(AssetLoader.LoadNow<Template>("Gallery/" + name)!.Create()).Object.SetParent(Object);
    }
}
