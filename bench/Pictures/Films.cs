using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Films DIR [PART …]" writes small films of everything that moves, in about two minutes: each boss, all monsters, spells, lantern
/// powers and storms, the camp and the screens. To see whether a change alters how the game looks, run it before and after the
/// change and compare both folders with "diff -r". The same program always writes the same files.
/// </summary>
public static class Films
{
    /// <summary>These make the films small, as <see cref="FilmStage"/> explains.</summary>
    private const int Shrink = 2, KeepEveryNth = 4;

    /// <summary>Each part is filmed by a process of its own, so that several run at once and none depends on another.</summary>
    private static readonly Dictionary<string, Action<string>> FilmersByPart = new(BossFightTest.AllBossIds.ToDictionary(static id => id, GetBossFilmer))
    {
        ["monsters"] = static folder => Film(folder, MonsterFilm.FilmAll, dark: false),
        ["spells"] = static folder => Film(folder, StaffFilm.FilmSpells),
        ["lanterns"] = static folder => Film(folder, LanternFilm.FilmAll),
        ["storms"] = static folder => HazardShots.Run([folder, "storms"]),
        ["camp"] = ShootCamps,
        ["screens"] = ShootScreens,
    };

    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        if (args.FirstOrDefault(name => name != folder && !FilmersByPart.ContainsKey(name)) is { } unknown)
            throw new ArgumentException($"There is no part \"{unknown}\". The parts are {string.Join(", ", FilmersByPart.Keys)}.");
        // A single part is filmed in this process. Several parts get a process each, which calls this method with a single part.
        if (args is [_, var only]) FilmersByPart[only](Directory.CreateDirectory(Path.Combine(folder, only)).FullName);
        else FilmInProcesses(folder, args.Length > 1 ? args[1..] : [.. FilmersByPart.Keys]);
    }

    private static void FilmInProcesses(string folder, string[] parts)
    {
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.ForEach(parts, options, part =>
        {
            using var film = Process.Start("dotnet", [typeof(Films).Assembly.Location, nameof(Films), folder, part]);
            film.WaitForExit();
            if (film.ExitCode == 0) return;
            Console.Error.WriteLine($"\"{part}\" was not filmed completely.");
            Environment.ExitCode = 1;
        });
    }

    /// <summary>Returns an action that films the harder fight of a boss, because it has more attacks.</summary>
    private static Action<string> GetBossFilmer(string id) => folder =>
        BossFightFilm.WritePictureOfEachState(id, BossFightTest.GetDifficulties(id).Max(), folder, Shrink);

    private static void Film(string folder, Action<FilmStage, string, string[]> film, bool dark = true)
    {
        using var stage = new FilmStage(dark, Shrink, KeepEveryNth);
        film(stage, folder, []);
    }

    private static void ShootCamps(string folder)
    {
        using var stage = new Offscreen(shrink: Shrink);
        for (var level = 1; level <= CampLevels.Max; level++)
        {
            CampShots.OpenCampField(stage, level, CampShots.DefaultSpot);
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.Screenshot(), Path.Combine(folder, $"level-{level:00}.png"));
        }
    }

    private static void ShootScreens(string folder) => Popups.PlayGame((game, renderer) =>
    {
        Popups.GiveRiches();
        game.RunFrames();
        foreach (var screen in RandomInputTest.ScreenTypes.Where(static s => !s.Namespace!.Contains(nameof(Game.DevTools))))
            Popups.ShootScreen(game, renderer, screen, folder, "en");
    });
}
