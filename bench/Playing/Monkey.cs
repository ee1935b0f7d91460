/*
 * Plays several games one after another, each with its own seed and temporary folder, and prints a
 * line with the logged errors, the memory and the screens seen. Play starts the game, then repeats
 * a cycle: Act sends one random input, some frames run, and at fixed intervals Enrich gives goods
 * and moves the hero while Open changes screens. These methods draw from the same random sequence,
 * so one more draw anywhere changes the rest of the game for a given seed.
 */
using System.Reflection;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// Taps, drags and types wildly through the whole game without a window, rich and at every level of the camp, and tells of
/// every error. Arguments: games, minutes for each, first seed.
/// </summary>
public static class Monkey
{
    /// <summary>
    /// The popup type is a type parameter, and here it is known only at run time, so Open fills it
    /// in by reflection.
    /// </summary>
    internal static readonly MethodInfo OpenPopup = typeof(PopupManager).GetMethod(nameof(PopupManager.OpenPopup))!;

    /// <summary>
    /// The part of a template's address after the prefix is taken as the name of the popup's type.
    /// Single throws unless exactly one type in the assembly has that name.
    /// </summary>
    internal static readonly Type[] Screens = [.. typeof(GameStart).Assembly.GetTypes()
        .Where(static t => t.GetCustomAttribute<TemplateAttribute>()?.Address.StartsWith(PopupBase.AddressPrefix) == true)
        .Select(static t => t.GetCustomAttribute<TemplateAttribute>()!.Address[PopupBase.AddressPrefix.Length..])
        .Select(static name => typeof(GameStart).Assembly.GetTypes().Single(t => t.Name == name))
        .Where(static t => t != typeof(FaintPopup))
        // A program compiled ahead of time lists its types in another order, and a seed shall play the same game there.
        .OrderBy(static t => t.Name, StringComparer.Ordinal)];

    public static void Run(string[] args)
    {
        var games = args.Length > 0 ? int.Parse(args[0]) : 5;
        var minutes = args.Length > 1 ? int.Parse(args[1]) : 5;
        var seed = args.Length > 2 ? int.Parse(args[2]) : 1;
        // With the defaults, the seeds 1 to 5 are played.
        for (var i = 0; i < games; i++) Play(seed + i, minutes);
    }

    private static void Play(int seed, int minutes)
    {
        var folder = Directory.CreateTempSubdirectory("monkey").FullName;
        // The game is declared inside the try, so it is disposed before the finally block deletes
        // the folder.
        try
        {
            DataFolder.Use(folder);
            using var game = new HeadlessGame(seed);
            // The log is shared by all games, so without this the errors of the previous game
            // would be counted again.
            Log.ClearProblems();
            // Enrich needs the field, so frames run until it has a hero.
            GameStart.Run();
            while (GameField.Instance?.Hero == null) game.RunFrames();
            var way = new Rand(seed);
            Screen.Fit(way.NextInt(300, 1600), way.NextInt(500, 1600));
            Enrich(way);
            var seen = new HashSet<string>();
            // A step takes 10 frames on average, so 360 steps make about a minute at 60 frames a
            // second. The rare long frames below come on top of that.
            for (var i = 0; i < minutes * 360; i++)
            {
                Act(way);
                // One step in fifty uses a random frame time of up to three seconds, as if the
                // game had stalled.
                game.RunFrames(way.NextInt(1, 20), way.RollChance(0.02f) ? way.NextFloat(0, 3) : 1 / 60f);
                foreach (var popup in PopupManager.Instance.OpenPopups) seen.Add(popup.GetType().Name);
                // In five minutes, or 1800 steps, this happens after steps 700 and 1400, and Open
                // is called 30 times.
                if (i % 700 == 699) Enrich(way);
                if (i % 60 == 59) Open(way);
            }
            // Quit before the line is printed, so that errors logged on quitting are counted too.
            // The memory is measured after a forced collection and shows what is still in use.
            SceneTree.NotifyQuit();
            Console.WriteLine($"seed {seed}: {Log.ProblemCount} errors, {GC.GetTotalMemory(true) / 1e6:0} MB; screens {string.Join(' ', seen.Order())}; camp level "
                + $"{UserDataManager.Instance.Data.Camp.Lv}, mission {UserDataManager.Instance.Data.Camp.MissionIndex}");
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    /// <summary>Enough of everything to press any button, and another place to be.</summary>
    private static void Enrich(Rand way)
    {
        var data = UserDataManager.Instance.Data;
        data.Currency.Add(CurrencyType.Gem, way.NextInt(0, 5000));
        data.Currency.Feathers += way.NextInt(0, 5);
        foreach (var def in MaterialCatalog.All)
            if (way.RollChance(0.5f)) Inventory.AddMat(def.Key, way.NextInt(1, 300));
        var field = GameField.Instance!;
        // Half the time he lands around his home spot, otherwise anywhere from 550 to 1450 on both
        // axes.
        field.Teleport(way.RollChance(0.5f) ? field.HomeSpot + way.NextPointInDisc() * 6 : new Vector2(1000 + way.NextFloat(-450, 450), 1000 + way.NextFloat(-450, 450)));
    }

    /// <summary>Another level of the camp now and then, and any screen that opens without being told more.</summary>
    private static void Open(Rand way)
    {
        var camp = UserDataManager.Instance.Data.Camp;
        // Min keeps the level at Max once it is reached.
        if (way.RollChance(0.1f)) camp.Lv = Math.Min(camp.Lv + 1, CampLevels.Max);
        if (way.RollChance(0.3f)) PopupManager.Instance.CloseAll();
        else OpenPopup.MakeGenericMethod(Screens[way.NextInt(0, Screens.Length)]).Invoke(PopupManager.Instance, [null]);
    }

    /// <summary>
    /// Sends one kind of input for each call. Six of the 14 numbers are touches; the rare cases
    /// roll again, so a pause comes once in 14 * 20 = 280 calls on average.
    /// </summary>
    private static void Act(Rand way)
    {
        var at = new Vector2(way.NextFloat(0, Screen.Width), way.NextFloat(0, Screen.Height));
        switch (way.NextInt(0, 14))
        {
            case < 6:
                Input.ReportPointer(0, PointerAction.Press, at);
                if (way.RollChance(0.3f)) Input.ReportPointer(0, PointerAction.Move, at + way.NextPointInDisc() * 200);
                // One press in ten is not released here, so the finger stays down into later
                // steps.
                if (way.RollChance(0.9f)) Input.ReportPointer(0, PointerAction.Release, at);
                break;
            case 6:
                // Other fingers get any action without regard to what they did before, so a
                // release may come without a press.
                var finger = way.NextInt(1, 4);
                Input.ReportPointer(finger, (PointerAction)way.NextInt(0, 4), at);
                break;
            case 7 or 8:
                // The small offset keeps a point in the very middle of the disc from being
                // normalized as a zero vector.
                Input.ReportStick(way.RollChance(0.2f) ? default : Vector2.Normalize(way.NextPointInDisc() + new Vector2(0.001f)));
                break;
            case 9:
                var key = (Key)way.NextInt(1, Enum.GetValues<Key>().Length);
                Input.ReportKeyDown(key, way.RollChance(0.2f), way.RollChance(0.2f));
                Input.ReportKeyUp(key);
                break;
            case 10:
                // Mixes a Korean syllable, a Latin letter and an emoji, which takes two chars in a
                // string.
                if (way.RollChance(0.1f)) Input.ReportText("냥x😀");
                if (way.RollChance(0.5f)) Input.ReportWheel(way.NextFloat(-4, 4));
                break;
            case 11:
                if (!way.RollChance(0.05f)) break;
                // No frame runs between pause and return.
                SceneTree.NotifyPause(true);
                SceneTree.NotifyPause(false);
                break;
            case 12:
                // Unlike the size at the start, this one may go down to a single pixel.
                if (way.RollChance(0.05f)) Screen.Fit(way.NextInt(1, 2000), way.NextInt(1, 2000));
                break;
            default:
                if (way.RollChance(0.03f)) Game.Core.Texts.Loc.Set(way.NextInt(0, 3) switch { 0 => "ko", 1 => "en", _ => "ja" });
                break;
        }
    }
}
