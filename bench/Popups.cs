using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench;

/// <summary>"Popups DIR NAME ..." opens screens of the running game and writes a picture of each in every language.</summary>
public static class Popups
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args[0]).FullName;
        Play((game, renderer) =>
        {
            foreach (var name in args[1..])
            {
                var type = typeof(PopupBase).Assembly.GetTypes().Single(t => t.Name == name);
                typeof(PopupManager).GetMethod(nameof(PopupManager.OpenPopup))!.MakeGenericMethod(type).Invoke(PopupManager.Instance, [null]);
                game.Until(() => PopupManager.Instance.IsAnyOpen);
                foreach (var language in Loc.Codes)
                {
                    Loc.Set(language);
                    game.Frames();
                    renderer.Draw();
                    PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{name}-{language}.png"));
                }
                PopupManager.Instance.CloseAll();
            }
        });
    }

    /// <summary>Boots the whole game without a window, from a new save of its own, up to the open field.</summary>
    internal static void Play(Action<HeadlessGame, Renderer> play)
    {
        DataFolder.Use(Directory.CreateTempSubdirectory().FullName);
        using var context = GlContext.Offscreen(Screen.Width, Screen.Height);
        using var renderer = new Renderer(GlContext.Find);
        using var game = new HeadlessGame();
        GameStart.Run();
        game.Until(() => SceneTree.Scene.Name == GameSceneManager.MainGameSceneKey && !StartupScreen.IsOpen);
        game.Seconds(1);
        play(game, renderer);
    }
}
