using System.Diagnostics;
using System.Globalization;
using Lampwarren.Bench.Pictures;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Start;
using Lampwarren.Game.Story;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "WinKilled [KILLS] [BOSS]" kills the game at random moments around a first win: from a second before the last hit until the loot is in
/// the bag. It does so seven times for each boss by default. The save must contain the complete win or nothing of it. After playing on, the
/// player must have received the loot exactly once.
/// </summary>
public static class WinKilled
{
    public static void Run(string[] args)
    {
        if (args is ["child", var boss, var folder])
        {
            Play(boss, folder);
            return;
        }
        var kills = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 7;
        var random = new Random(kills);
        string[] bosses = args.Length > 1 ? [args[1]] : [.. BossStory.Episodes.Where(static id => id != BossStory.Deep)];
        foreach (var id in bosses)
        {
            // The first game isn't killed. It shows how long everything takes.
            var home = Directory.CreateTempSubdirectory("win").FullName;
            var duration = Start(id, home, null).Duration;
            Directory.Delete(home, true);
            var found = new int[3];
            for (var i = 0; i < kills; i++) found[KillAfter(id, duration * random.NextDouble())]++;
            Console.WriteLine($"{id,-10} {kills} kills within {duration.TotalSeconds:0.0} s: {found[0]} before the win, {found[1]} with a full chest, {found[2]} with the loot in the bag");
        }
    }

    /// <summary>Returns what the save contained after the kill: 0 nothing of the win, 1 the full chest, 2 the loot in the bag.</summary>
    private static int KillAfter(string id, TimeSpan after)
    {
        var home = Directory.CreateTempSubdirectory("win").FullName;
        var (before, loot, _) = Start(id, home, after);
        var data = SaveKilled.Load(home);
        var (wins, chests, has) = (data.Cave.BossDown.Count, data.Cave.BossChests, Describe(data));
        var stage = wins == 0 ? 0 : chests.Count == 1 ? 1 : 2;
        if (stage == 1) loot = Describe(chests[0].Loot);
        if (chests.Count > wins || has != (stage == 2 ? Add(before, loot) : before)) Fail($"{wins} wins, {chests.Count} chests");
        if (stage > 0)
        {
            Start(id, home, null);
            data = SaveKilled.Load(home);
            has = Describe(data);
            if (data.Cave.BossDown.Count != 1 || data.Cave.BossChests.Count > 0 || has != Add(before, loot)) Fail("played on");
        }
        Directory.Delete(home, true);
        return stage;

        void Fail(string when)
        {
            Console.WriteLine($"    FAULT: {id} killed after {after.TotalSeconds:0.00} s, {when}: {before} and {loot} became {has}; see {home}");
            Environment.ExitCode = 1;
        }
    }

    /// <summary>
    /// Starts a game, which goes on from the save until the loot is in the bag. Kills it after the given time, if there is one.
    /// </summary>
    private static (string Before, string Loot, TimeSpan Duration) Start(string boss, string home, TimeSpan? kill)
    {
        using var child = Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(WinKilled).Assembly.Location, nameof(WinKilled), "child", boss, home },
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        child.ErrorDataReceived += static (_, _) => { };
        child.BeginErrorReadLine();
        var (before, loot, began) = ("", "", new Stopwatch());
        while (child.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith("loot ", StringComparison.Ordinal) && line.EndsWith('.')) loot = line[5..^1];
            if (!line.StartsWith("bag ", StringComparison.Ordinal)) continue;
            before = line[4..^1];
            began.Start();
            if (kill is not { } after) continue;
            Thread.Sleep(after);
            child.Kill();
        }
        child.WaitForExit();
        if (kill == null && child.ExitCode != 0) throw new InvalidOperationException($"{boss}: the game ended with {child.ExitCode}; see {home}");
        return (before, loot, began.Elapsed);
    }

    private static void Play(string boss, string folder)
    {
        DataFolder.Use(folder);
        using var game = new HeadlessGame(Environment.TickCount);
        GameStart.Run();
        game.RunUntil(static () => UserDataManager.Instance.IsLoaded);
        var data = UserDataManager.Instance.Data;
        FieldTutorial.MarkAllAsDone(data.Camp);
        game.RunUntil(static () => GameField.Instance is { Hero: not null, Things: not null });
        if (data.Cave.BossDown.Count == 0) Comics.SkipIntro(game);
        var field = GameField.Instance!;
        (field.Spawner!.maxPerChunk, CheatFlags.God) = (0, true);
        if (data.Cave.BossDown.Count == 0)
        {
            BossFight.Instance!.Challenge(boss, 1);
            game.RunSeconds(4);
            field.Save!.Write(field);
            UserDataManager.Instance.SaveImmediate();
            // Slow the frames down, so that the game can also be killed between two of them.
            game.Draw = static () => Thread.Sleep(2);
            Console.WriteLine($"bag {Describe(data)}.");
            game.RunSeconds(1);
            BossFight.Instance.DebugKill();
            game.RunFrames();
            Console.WriteLine($"loot {Describe(data.Cave.BossChests[0].Loot)}.");
        }
        if (!game.RunUntil(() => TakeLoot(field, data), 60)) throw new InvalidOperationException($"the chest of {boss} never opened");
        game.RunSeconds(1);
    }

    /// <summary>Skips the story, goes to the chest and takes the loot. Returns true when the chest is gone.</summary>
    private static bool TakeLoot(GameField field, UserData data)
    {
        SceneTree.Scene.GetInSelfOrChildren<BossStory>()?.Over();
        if (PopupManager.Instance.Find<BossRewardPopup>() is { } question) question.takeButton.onTap?.Invoke();
        else if (FieldHittables.All.OfType<Chest>().FirstOrDefault(static c => c.Boss != null) is { CanHit: true } chest)
            field.Hero!.Object.WorldPosition = chest.Pos - new Vector2(0, 0.7f);
        return data.Cave.BossChests.Count == 0;
    }

    /// <summary>Describes everything that a win can add to.</summary>
    private static string Describe(UserData data)
    {
        var has = data.Inventory;
        return Join([
            ("gem", (int)data.Currency.Gem), .. has.Mats.Select(static m => (m.Key, m.Value)),
            .. data.Cave.Drops.Select(static drop => drop.Gear is { } gear ? ("gear " + gear.Id, 1) : (drop.K, drop.N)),
            .. has.Weapons.Concat(has.Accs).Select(static gear => ("gear " + gear.Id, 1)),
        ]);
    }

    private static string Describe(BossLoot loot) => Join([
        ("gem", loot.Gems), ("b_token", loot.Token), .. loot.Mats.Select(static m => (m.Key, m.Value)),
        .. new[] { loot.Staff, loot.Acc }.OfType<GearItem>().Select(static gear => ("gear " + gear.Id, 1)),
    ]);

    private static string Add(string a, string b) => Join((a + ", " + b).Split(", ", StringSplitOptions.RemoveEmptyEntries)
        .Select(static one => (one[..one.LastIndexOf(' ')], int.Parse(one[(one.LastIndexOf(' ') + 1)..], CultureInfo.InvariantCulture))));

    private static string Join(IEnumerable<(string Name, int N)> things) => string.Join(", ", things.GroupBy(static one => one.Name)
        .Select(static one => (one.Key, N: one.Sum(static two => two.N))).Where(static one => one.N > 0)
        .OrderBy(static one => one.Key, StringComparer.Ordinal).Select(static one => $"{one.Key} {one.N}"));
}
