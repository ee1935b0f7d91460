using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench;

/// <summary>"CraftFilm DIR [tier]" shows how a new weapon is presented, ten pictures a second.</summary>
public static class CraftFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args[0]).FullName;
        DataFolder.Use(Directory.CreateTempSubdirectory().FullName);
        using var context = GlContext.Offscreen(Screen.Width, Screen.Height);
        using var renderer = new Renderer(GlContext.Find);
        using var game = new HeadlessGame();
        GameStart.Run();
        game.Until(() => SceneTree.Scene.Name == GameSceneManager.MainGameSceneKey && !StartupScreen.IsOpen);
        PopupManager.Instance.OpenPopup<ForgePopup>(p => p.PreviewReveal(CraftBalance.Cat.Weapon, args.Length > 1 ? int.Parse(args[1]) : 7));
        game.Until(() => PopupManager.Instance.IsAnyOpen);
        for (var i = 0; i < 50; i++)
        {
            game.Frames(6);
            renderer.Draw();
            PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{i:00}.png"));
        }
    }
}
