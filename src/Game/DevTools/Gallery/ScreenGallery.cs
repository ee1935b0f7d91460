using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>
/// Screens for looking at the UI while you work on it: every control, a long list, and every sound.
/// "dotnet run --project bench -- Gallery NAME" opens one in a window.
/// </summary>
public sealed class ScreenGallery : Component
{
    public static readonly string[] ScreenNames = ["Controls", "Kit", "Frames", "List", "Sounds"];

    private string name = "";

    /// <summary>True when the atlases are loaded and the screen is open.</summary>
    public static bool IsReady => SceneTree.SceneRoot is { Name: "Gallery", Children.Count: > 0 };

    /// <summary>Opens a screen in a scene of its own.</summary>
    public static void Open(string name) => SceneTree.OpenScene(new SceneObject("Gallery")).Add<ScreenGallery>(g => g.name = name);

    protected override void OnStart() => StartRoutine(Show());

    private IEnumerator<Wait> Show()
    {
        yield return Wait.For(AtlasManager.Instance.Load());
        UiRect.Create("Canvas").WithComponent(new Canvas()).WithChildren(AssetLoader.LoadNow<Template>("Gallery/" + name)!.Create()).Object.SetParent(Object);
    }
}
