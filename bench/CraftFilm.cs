/*
 * Opens the forge popup with a preview weapon and writes 50 numbered pictures of it, six frames
 * apart: 300 frames, or five seconds of film.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench;

/// <summary>"CraftFilm DIR [tier]" shows how a new weapon is presented, ten pictures a second.</summary>
public static class CraftFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args[0]).FullName;
        var tier = args.Length > 1 ? int.Parse(args[1]) : 7;
        Popups.Play((game, renderer) =>
        {
            PopupManager.Instance.OpenPopup<ForgePopup>(p => p.PreviewReveal(CraftBalance.Cat.Weapon, tier));
            // Filming starts only once the popup is open, so that the first pictures don't show
            // the scene without it.
            game.Until(() => PopupManager.Instance.IsAnyOpen);
            for (var i = 0; i < 50; i++)
            {
                game.Frames(6);
                renderer.Draw();
                PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{i:00}.png"));
            }
        });
    }
}
