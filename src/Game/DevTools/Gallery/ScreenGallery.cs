using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Screens to look at while working on the UI toolkit: every control, a long list, four screens as they were drawn, and all sounds.</summary>
public static class ScreenGallery
{
    public static readonly string[] Names = ["Controls", "List", "Camp", "Bag", "Field", "Boss", "Sounds"];

    /// <summary>Opens one of them as the only thing there is.</summary>
    public static void Open(string name)
    {
        var root = new SceneObject("Gallery");
        Layer("Canvas").And(new Canvas()).Of(AssetLoader.Get<Template>("Gallery/" + name)!.Make()).Object.SetParent(root);
        SceneTree.Open(root);
    }
}
