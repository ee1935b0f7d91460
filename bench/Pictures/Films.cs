using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Films DIR [SUBJECT …]" writes small films of everything that moves, in about two minutes: each boss, all monsters, spells, lantern
/// powers and storms, the camp and the screens. To see whether a change alters how the game looks, run it before and after the
/// change and compare both folders with "diff -r". The same program always writes the same files.
/// </summary>
public static class Films
{
    /// <summary>Smaller and fewer pictures make the films faster to draw, and their files smaller.</summary>
    private const int ShrinkFactor = 2, KeepEveryNthPicture = 4;

    /// <summary>Each subject is filmed by a process of its own, so that several run at once and none depends on another.</summary>
    private static readonly Dictionary<string, Action<string>> FilmActionBySubject =
        new(BossFightTest.AllBossIds.ToDictionary(static id => id, GetBossFilmAction))
    {
        ["monsters"] = static folder => FilmOnStage(stage => MonsterFilm.FilmMonsters(stage, folder), dark: false),
        ["spells"] = static folder => FilmOnStage(stage => StaffFilm.FilmSpells(stage, folder)),
        ["lanterns"] = static folder => FilmOnStage(stage => LanternFilm.FilmLanterns(stage, folder)),
        ["storms"] = static folder => HazardPictures.Run([folder, "storms"]),
        ["camp"] = WriteCampPictures,
        ["screens"] = WritePictureOfEachGameScreen,
    };

    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        if (args.FirstOrDefault(name => name != folder && !FilmActionBySubject.ContainsKey(name)) is { } unknown)
            throw new ArgumentException($"There is no subject \"{unknown}\". The subjects are {string.Join(", ", FilmActionBySubject.Keys)}.");
        // A single subject is filmed in this process. Several subjects get a process each, which calls this method with a single one.
        if (args is [_, var only]) FilmActionBySubject[only](Directory.CreateDirectory(Path.Combine(folder, only)).FullName);
        else FilmSubjectsInParallel(folder, args.Length > 1 ? args[1..] : [.. FilmActionBySubject.Keys]);
    }

    private static void FilmSubjectsInParallel(string folder, string[] subjects)
    {
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.ForEach(subjects, options, subject =>
        {
            using var film = Process.Start("dotnet", [typeof(Films).Assembly.Location, nameof(Films), folder, subject]);
            film.WaitForExit();
            if (film.ExitCode == 0) return;
            Console.Error.WriteLine($"\"{subject}\" was not filmed completely.");
            Environment.ExitCode = 1;
        });
    }

    /// <summary>Returns an action that films the harder fight of a boss, because it has more attacks.</summary>
    private static Action<string> GetBossFilmAction(string boss) => folder =>
        BossFightFilm.WritePictureOfEachState(boss, BossFightTest.GetDifficulties(boss).Max(), folder, ShrinkFactor);

    private static void FilmOnStage(Action<FilmStage> film, bool dark = true)
    {
        using var stage = new FilmStage(dark, ShrinkFactor, KeepEveryNthPicture);
        film(stage);
    }

    private static void WriteCampPictures(string folder)
    {
        using var stage = new Offscreen(shrink: ShrinkFactor);
        for (var level = 1; level <= CampLevels.Max; level++)
        {
            CampPictures.OpenFieldWithCampOfLevel(stage, level, CampPictures.DefaultHeroSpot);
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.TakeScreenshot(), Path.Combine(folder, $"level-{level:00}.png"));
        }
    }

    private static void WritePictureOfEachGameScreen(string folder) => PopupPictures.PlayNewGame((game, renderer) =>
    {
        PopupPictures.GivePlayerRiches();
        game.RunFrames();
        foreach (var screen in RandomInputTest.ScreenTypes.Where(static s => !s.Namespace!.Contains(nameof(Game.DevTools))))
            PopupPictures.WritePicturesOfScreen(game, renderer, screen, folder, "en");
    });
}
