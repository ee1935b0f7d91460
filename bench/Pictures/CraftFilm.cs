using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench.Pictures;

/// <summary>"CraftFilm DIR [TIER | LANTERN]" films how the game presents a new weapon or a new lantern, ten pictures a second.</summary>
public static class CraftFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var what = args.Length > 1 ? args[1] : "7";
        Popups.PlayGame((game, renderer) =>
        {
            if (int.TryParse(what, out var tier))
            {
                PopupManager.Instance.OpenPopup<ForgePopup>(p => p.PreviewReveal(CraftBalance.Cat.Weapon, tier));
                game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
            }
            else
            {
                UserDataManager.Instance.Data.Camp.Regions.AddRange(LanternRecipes.Exchanges.Select(static e => e.Region));
                foreach (var (key, count) in LanternRecipes.CostOf(LanternRecipes.Lantern(what), 1)) Inventory.ForceAdd(key, count);
                PopupManager.Instance.OpenPopup<LanternWorkbenchPopup>();
                game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
                game.RunFrames();
                var screen = PopupManager.Instance.Find<LanternWorkbenchPopup>()!;
                screen.grid.Object.Children[LanternBalance.Of(what)!.Art].Require<Button>().Click();
                screen.makeButton.Button.Click();
            }
            for (var i = 0; i < 50; i++)
            {
                game.RunFrames(6);
                renderer.Draw();
                PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{i:00}.png"));
            }
        });
    }
}
