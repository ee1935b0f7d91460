using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Popups DIR NAME …" opens screens of the running game and writes a picture of each in every language. "rich" in place
/// of a NAME gives the player what one owns late in the game, for all screens after it.
/// </summary>
[Command("Popups")]
public static class PopupPictures
{
    public static void Run(string[] args)
    {
        var screens = typeof(PopupBase).Assembly.GetTypes().Where(static t => t is { IsAbstract: false } && t.IsSubclassOf(typeof(PopupBase)))
            .OrderBy(static t => t.Name).ToDictionary(static t => t.Name);
        if (args.Skip(1).FirstOrDefault(name => name != "rich" && !screens.ContainsKey(name)) is { } unknown)
            throw new ArgumentException($"There is no screen \"{unknown}\". The screens are {string.Join(", ", screens.Keys)}.");
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        PlayNewGame((game, renderer) =>
        {
            foreach (var name in args[1..])
            {
                if (name == "rich")
                {
                    GivePlayerRiches();
                    game.RunFrames();
                    continue;
                }
                WritePicturesOfScreen(game, renderer, screens[name], folder, Loc.Codes);
            }
        });
    }

    /// <summary>Opens a screen, writes a picture of it in each of these languages and closes it.</summary>
    internal static void WritePicturesOfScreen(HeadlessGame game, Renderer renderer, Type screen, string folder, params string[] languages)
    {
        // Call OpenPopup<T> by reflection, because the type of the screen is only known at run time.
        RandomInputTest.OpenPopupMethod.MakeGenericMethod(screen).Invoke(PopupManager.Instance, [null]);
        game.RunUntil(() => PopupManager.Instance.IsAnyOpen);
        foreach (var language in languages)
        {
            Loc.Set(language);
            game.RunFrames();
            renderer.Draw();
            PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, $"{screen.Name}-{language}.png"));
        }
        PopupManager.Instance.CloseAll();
    }

    /// <summary>Gives the player materials, gear of many kinds, gems, potions and skills, so that all screens have something to show.</summary>
    internal static void GivePlayerRiches()
    {
        // The amounts are examples. Some have several digits, which need more room.
        var data = UserDataManager.Instance.Data;
        (data.Camp.Lv, data.Currency.Feathers) = (9, 12);
        data.Currency.Add(CurrencyType.Gem, 1240);
        foreach (var boss in BossBalance.All.Take(5)) data.Camp.Cleared[boss.Id] = 1;
        // Materials. The amounts of wall materials should vary, so calculate them from the length of the key.
        foreach (var material in MaterialCatalog.All.Take(22))
            Inventory.ForceAdd(material.Key, material.Kind == MaterialCatalog.Kind.Wall ? 1312 - 97 * material.Key.Length : 64);

        // Forged gear of several tiers. The hero wears the last piece of each kind.
        (CraftBalance.Cat, int[])[] gear =
            [(CraftBalance.Cat.Weapon, [2, 3, 4, 4, 6]), (CraftBalance.Cat.Pick, [2, 4, 5]), (CraftBalance.Cat.Armor, [3, 4])];
        foreach (var (cat, tiers) in gear)
        {
            var list = CraftBalance.List(cat);
            foreach (var tier in tiers) list.Add(CraftBalance.MakeGear(cat, tier));
            CraftBalance.Equip(cat, list[^1].Id);
        }

        // Staffs, accessories and lanterns.
        for (var grade = 1; grade < 4; grade++)
            if (StaffBalance.Make(grade) is { } staff) data.Inventory.Weapons.Add(staff);
        foreach (var acc in AccBalance.All.Take(4))
        {
            var item = Inventory.NewItem(acc.Idx);
            item.Star = 2;
            data.Inventory.Accs.Add(item);
        }
        data.Inventory.AccOn = data.Inventory.Accs[0].Id;
        foreach (var lantern in LanternBalance.All.Take(6)) LanternBalance.Give(lantern.Id);
        LanternBalance.Equip(LanternBalance.All[3].Id);

        // Potions, training, and materials that are stored in the camp.
        foreach (var potion in TrainBalance.Potions.Take(3)) data.Train.Pots[potion.Id] = potion.Gem;
        TrainBalance.PutPot(slot: 0, "heal");
        (data.Train.Lv["atk"], data.Train.Lv["aspd"], data.Train.Lv["combo"]) = (18, 9, 1);
        CampStorage.StoreMaterialOrGetProblem("copper", count: 40, out _);
        CampStorage.StoreMaterialOrGetProblem("jade", count: 31, out _);
        Inventory.NotifyChanged();
    }

    /// <summary>Starts the whole game without a window, with a new save in a temporary folder, and calls back when the field is open.</summary>
    /// <param name="playTutorialInLanguage">Null skips the tutorial.</param>
    internal static void PlayNewGame(Action<HeadlessGame, Renderer> playGame, string? playTutorialInLanguage = null)
    {
        DataFolder.UseWithoutLocking(Directory.CreateTempSubdirectory().FullName);
        using var context = GlContext.CreateOffscreen(Screen.Width, Screen.Height);
        using var renderer = new Renderer(GlContext.FindFunction);
        using var game = new HeadlessGame();
        GameStart.Run();
        game.RunUntil(() => UserDataManager.Instance.IsLoaded);
        if (playTutorialInLanguage == null) FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
        game.RunUntil(() => SceneTree.SceneRoot.Name == GameSceneManager.MainGameSceneKey && !StartupScreen.IsOpen);
        // The tutorial's first line appears right after the intro. So set its language before, and don't wait afterwards.
        if (playTutorialInLanguage != null) Loc.Set(playTutorialInLanguage);
        ComicPictures.SkipIntro(game);
        if (playTutorialInLanguage == null) game.RunSeconds(1);
        playGame(game, renderer);
    }
}
