using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Lantern;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench.Pictures;

/// <summary>"CraftFilm DIR [TIER | LANTERN]" films how a new weapon (of tier 7 by default) or the lantern with this id is presented.</summary>
public static class CraftFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var weaponOrLantern = args.Length > 1 ? args[1] : "7";
        PopupPictures.PlayNewGame((game, renderer) =>
        {
            if (int.TryParse(weaponOrLantern, out var tier)) OpenForgedWeaponReveal(game, tier);
            else MakeLantern(game, weaponOrLantern);
            // Take ten pictures a second.
            for (var i = 0; i < 50; i++)
            {
                game.RunFrames(6);
                renderer.Draw();
                PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, $"{i:00}.png"));
            }
        });
    }

    private static void OpenForgedWeaponReveal(HeadlessGame game, int tier)
    {
        PopupManager.Instance.OpenPopup<ForgePopup>(p => p.PreviewReveal(CraftBalance.Cat.Weapon, tier));
        game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
    }

    private static void MakeLantern(HeadlessGame game, string id)
    {
        // The hero must know the regions from which the materials come.
        UserDataManager.Instance.Data.Camp.Regions.AddRange(LanternRecipes.Exchanges.Select(static e => e.Region));
        foreach (var (key, count) in LanternRecipes.CostOf(LanternRecipes.Lantern(id), quantity: 1)) Inventory.ForceAdd(key, count);
        PopupManager.Instance.OpenPopup<LanternWorkbenchPopup>();
        game.RunUntil(static () => PopupManager.Instance.IsAnyOpen);
        game.RunFrames();
        var screen = PopupManager.Instance.FindOpen<LanternWorkbenchPopup>()!;
        // The grid contains the lanterns in the order of their sprites.
        screen.grid.Object.Children[LanternBalance.Of(id)!.Art].Require<Button>().Click();
        screen.makeButton.Button.Click();
    }
}
