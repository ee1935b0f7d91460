using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench.Pictures;

/// <summary>"LanternShots DIR" takes pictures of the lantern workbench in every language: each lantern, and the page with exchanges.</summary>
[Command("LanternShots")]
public static class LanternWorkbenchPictures
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        PopupPictures.PlayNewGame((game, renderer) =>
        {
            // Lanterns from other regions than these are still unknown. The hero owns two, and has the materials for a third.
            UserDataManager.Instance.Data.Camp.Regions.AddRange(["moss", "desert"]);
            LanternBalance.Give(LanternBalance.Basic);
            LanternBalance.Give("pumpkin");
            LanternBalance.Equip(LanternBalance.Basic);
            foreach (var (key, count) in LanternRecipes.CostOf(LanternRecipes.Lantern("moss"), quantity: 1)) Inventory.ForceAdd(key, count);
            // He also has the materials for the first four exchanges.
            foreach (var (_, a, b, _) in LanternRecipes.Exchanges[..4])
            {
                Inventory.ForceAdd(a, 12);
                Inventory.ForceAdd(b, 120);
            }
            PopupManager.Instance.OpenPopup<LanternWorkbenchPopup>();
            game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
            game.RunFrames();
            var screen = PopupManager.Instance.FindOpen<LanternWorkbenchPopup>()!;
            var tiles = screen.grid.Object.Children;
            for (var i = 0; i < tiles.Count; i++)
            {
                tiles[i].Require<Engine.Ui.Button>().Click();
                Shoot($"{i:00}");
            }
            // The second tab shows the exchanges.
            screen.tabs[1].Object.Require<Engine.Ui.Button>().Click();
            Shoot("trades");

            void Shoot(string name)
            {
                foreach (var language in Loc.Codes)
                {
                    Loc.Set(language);
                    game.RunFrames();
                    renderer.Draw();
                    PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, $"{name}-{language}.png"));
                }
            }
        });
    }
}
