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
/// "Monkey [GAMES [MINUTES [SEED]]]" taps, drags and types at random through the whole game, with a rich player and at every level of the
/// camp. It prints the number of errors in each game.
/// </summary>
[Command("Monkey")]
public static class RandomInputTest
{
    internal static readonly MethodInfo OpenPopupMethod = typeof(PopupManager).GetMethod(nameof(PopupManager.OpenPopup))!;

    internal static readonly Type[] ScreenTypes = [.. typeof(GameStart).Assembly.GetTypes()
        .Where(static t => t.GetCustomAttribute<TemplateAttribute>()?.AssetAddress.StartsWith(PopupBase.AddressPrefix) == true)
        .Select(static t => t.GetCustomAttribute<TemplateAttribute>()!.AssetAddress[PopupBase.AddressPrefix.Length..])
        .Select(static name => typeof(GameStart).Assembly.GetTypes().Single(t => t.Name == name))
        .Where(static t => t != typeof(FaintPopup))
        // Sort them: a program that was compiled ahead of time lists its types in another order, and a seed must play the same game there.
        .OrderBy(static t => t.Name, StringComparer.Ordinal)];

    public static void Run(string[] args)
    {
        var games = args.Length > 0 ? int.Parse(args[0]) : 5;
        var minutes = args.Length > 1 ? int.Parse(args[1]) : 5;
        var seed = args.Length > 2 ? int.Parse(args[2]) : 1;
        for (var i = 0; i < games; i++) PlayGame(seed + i, minutes);
    }

    private static void PlayGame(int seed, int minutes)
    {
        var folder = Directory.CreateTempSubdirectory("monkey").FullName;
        try
        {
            DataFolder.UseWithoutLocking(folder);
            using var game = new HeadlessGame(seed);
            Log.ClearProblems();
            GameStart.Run();
            while (GameField.Instance?.Hero == null) game.RunFrames();
            var random = new Rand(seed);
            Screen.FitToWindow(random.NextInt(300, 1600), random.NextInt(500, 1600));
            GiveRichesAndTeleportHero(random);
            var seen = new HashSet<string>();
            // After each input about ten frames pass, so there are 360 inputs in a minute.
            const int InputsPerMinute = 360;
            for (var i = 0; i < minutes * InputsPerMinute; i++)
            {
                DoRandomInput(random);
                // Sometimes each frame takes up to three seconds, as on a computer that is too busy.
                var (frames, frameSeconds) = (random.NextInt(1, 20), random.RollChance(0.02f) ? random.NextFloat(0, 3) : 1 / 60f);
                game.RunFrames(frames, frameSeconds);
                foreach (var popup in PopupManager.Instance.OpenPopups) seen.Add(popup.GetType().Name);
                if (i % 700 == 699) GiveRichesAndTeleportHero(random);
                if (i % 60 == 59) OpenRandomScreen(random);
            }
            SceneTree.NotifyQuit();
            Console.WriteLine($"seed {seed}: {Log.ProblemCount} errors, {GC.GetTotalMemory(true) / 1e6:0} MB; screens {string.Join(' ', seen.Order())}; "
                + $"camp level {UserDataManager.Instance.Data.Camp.Lv}, mission {UserDataManager.Instance.Data.Camp.MissionIndex}");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Gives the player enough of everything to press any button, and moves the hero to another place.</summary>
    private static void GiveRichesAndTeleportHero(Rand random)
    {
        var data = UserDataManager.Instance.Data;
        data.Currency.Add(CurrencyType.Gem, random.NextInt(0, 5000));
        data.Currency.Feathers += random.NextInt(0, 5);
        foreach (var def in MaterialCatalog.All)
            if (random.RollChance(0.5f)) Inventory.AddMat(def.Key, random.NextInt(1, 300));
        var field = GameField.Instance!;
        // Near home, or anywhere in the world.
        field.Teleport(random.RollChance(0.5f) ? field.HomeSpot + random.NextPointInDisc() * 6
            : new Vector2(1000 + random.NextFloat(-450, 450), 1000 + random.NextFloat(-450, 450)));
    }

    /// <summary>Opens or closes screens, and sometimes raises the level of the camp.</summary>
    private static void OpenRandomScreen(Rand random)
    {
        var camp = UserDataManager.Instance.Data.Camp;
        if (random.RollChance(0.1f)) camp.Lv = Math.Min(camp.Lv + 1, CampLevels.Max);
        if (random.RollChance(0.3f)) PopupManager.Instance.CloseAll();
        else OpenPopupMethod.MakeGenericMethod(ScreenTypes[random.NextInt(0, ScreenTypes.Length)]).Invoke(PopupManager.Instance, [null]);
    }

    private static void DoRandomInput(Rand random)
    {
        var at = new Vector2(random.NextFloat(0, Screen.Width), random.NextFloat(0, Screen.Height));
        switch (random.NextInt(0, 14))
        {
            // Tap or drag. Sometimes the finger isn't lifted.
            case < 6:
                Input.ReportPointer(0, PointerAction.Press, at);
                if (random.RollChance(0.3f)) Input.ReportPointer(0, PointerAction.Move, at + random.NextPointInDisc() * 200);
                if (random.RollChance(0.9f)) Input.ReportPointer(0, PointerAction.Release, at);
                break;
            // Do anything with another finger, even if that makes no sense.
            case 6:
                var finger = random.NextInt(1, 4);
                Input.ReportPointer(finger, (PointerAction)random.NextInt(0, 4), at);
                break;
            // Walk in another direction, or stop.
            case 7 or 8:
                Input.ReportStick(random.RollChance(0.2f) ? default : Vector2.Normalize(random.NextPointInDisc() + new Vector2(0.001f)));
                break;
            case 9:
                var key = (Key)random.NextInt(1, Enum.GetValues<Key>().Length);
                Input.ReportKeyDown(key, shift: random.RollChance(0.2f), control: random.RollChance(0.2f));
                Input.ReportKeyUp(key);
                break;
            case 10:
                if (random.RollChance(0.1f)) Input.ReportText("냥x😀");
                if (random.RollChance(0.5f)) Input.ReportWheel(random.NextFloat(-4, 4));
                break;
            // Switch to another program and back.
            case 11:
                if (!random.RollChance(0.05f)) break;
                SceneTree.NotifyPause(paused: true);
                SceneTree.NotifyPause(paused: false);
                break;
            case 12:
                if (random.RollChance(0.05f)) Screen.FitToWindow(random.NextInt(1, 2000), random.NextInt(1, 2000));
                break;
            default:
                if (random.RollChance(0.03f)) Game.Core.Texts.Loc.Set(random.NextInt(0, 3) switch { 0 => "ko", 1 => "en", _ => "ja" });
                break;
        }
    }
}
