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
[Command("WinKilled")]
public static class KillDuringWinTest
{
    // The child process begins its two lines of output with these words.
    private const string BagLinePrefix = "bag ", LootLinePrefix = "loot ";

    /// <summary>How much of the hero's victory is in the save after the game was killed.</summary>
    private enum WinProgress { NotWon, ChestIsFull, HasTakenLoot }

    public static void Run(string[] args)
    {
        if (args is ["child", var boss, var folder])
        {
            WinFightAndTakeLoot(boss, folder);
            return;
        }
        var killsPerBoss = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 7;
        var random = new Random(Seed: killsPerBoss);
        string[] bosses = args.Length > 1 ? [args[1]] : [.. BossStory.Episodes.Where(static id => id != BossStory.Deep)];
        foreach (var id in bosses)
        {
            // The first game isn't killed. The others are killed at random moments within its duration.
            var home = Directory.CreateTempSubdirectory("win").FullName;
            var duration = PlayInChildProcess(id, home, killAfter: null).Duration;
            Directory.Delete(home, recursive: true);
            var results = new List<WinProgress>();
            for (var i = 0; i < killsPerBoss; i++) results.Add(KillGameAndCheckLoot(id, duration * random.NextDouble()));
            Console.WriteLine($"{id,-10} {killsPerBoss} kills within {duration.TotalSeconds:0.0} s: "
                + $"{results.Count(static r => r == WinProgress.NotWon)} before the win, "
                + $"{results.Count(static r => r == WinProgress.ChestIsFull)} with a full chest, "
                + $"{results.Count(static r => r == WinProgress.HasTakenLoot)} with the loot in the bag");
        }
    }

    /// <summary>Kills the game after this delay, and checks the save. Then plays on, and checks that the player gets the loot exactly once.</summary>
    private static WinProgress KillGameAndCheckLoot(string boss, TimeSpan delay)
    {
        var home = Directory.CreateTempSubdirectory("win").FullName;
        var (bagBefore, loot, _) = PlayInChildProcess(boss, home, killAfter: delay);
        var data = KillWhileSavingTest.Load(home);
        var (wins, chests, bag) = (data.Cave.BossDown.Count, data.Cave.BossChests, ListItems(data));
        // The win adds a chest with the loot, which disappears when the hero has taken everything. So there is never a chest without a win.
        var progress = (wins, chests.Count) switch
        {
            (0, _) => WinProgress.NotWon,
            (_, 1) => WinProgress.ChestIsFull,
            _ => WinProgress.HasTakenLoot,
        };
        // The game may have been killed before it could print the loot. The chest contains it, too.
        if (progress == WinProgress.ChestIsFull) loot = ListItems(chests[0].Loot);
        var bagWithLoot = AddUpItemLists(bagBefore, loot);
        var expectedBag = progress == WinProgress.HasTakenLoot ? bagWithLoot : bagBefore;
        var hasChestWithoutWin = chests.Count > wins;
        if (hasChestWithoutWin || bag != expectedBag) ReportFault($"{wins} wins, {chests.Count} chests");
        if (progress != WinProgress.NotWon) PlayOnAndCheckLoot();
        Directory.Delete(home, recursive: true);
        return progress;

        void PlayOnAndCheckLoot()
        {
            // The hero takes the loot now if he hasn't yet.
            PlayInChildProcess(boss, home, killAfter: null);
            data = KillWhileSavingTest.Load(home);
            bag = ListItems(data);
            if (data.Cave.BossDown.Count != 1 || data.Cave.BossChests.Count > 0 || bag != bagWithLoot) ReportFault("played on");
        }

        void ReportFault(string details)
        {
            Console.WriteLine($"    FAULT: {boss} killed after {delay.TotalSeconds:0.00} s, {details}: {bagBefore} and {loot} became {bag}; see {home}");
            Environment.ExitCode = 1;
        }
    }

    /// <summary>Plays in another process until the loot is in the bag or the game is killed. Times count from one second before the win.</summary>
    private static (string BagBefore, string Loot, TimeSpan Duration) PlayInChildProcess(string boss, string saveFolder, TimeSpan? killAfter)
    {
        using var child = Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(KillDuringWinTest).Assembly.Location, "WinKilled", "child", boss, saveFolder },
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // Read the log and ignore it. Otherwise the process would stop when the pipe is full.
        child.ErrorDataReceived += static (_, _) => { };
        child.BeginErrorReadLine();
        var (bagBefore, loot, watch) = ("", "", new Stopwatch());
        while (child.StandardOutput.ReadLine() is { } line)
        {
            // If the dot at its end is missing, the game was killed while it wrote the line.
            if (!line.EndsWith('.')) continue;
            if (line.StartsWith(LootLinePrefix, StringComparison.Ordinal)) loot = line[LootLinePrefix.Length..^1];
            if (!line.StartsWith(BagLinePrefix, StringComparison.Ordinal)) continue;
            bagBefore = line[BagLinePrefix.Length..^1];
            watch.Start();
            if (killAfter is not { } time) continue;
            Thread.Sleep(time);
            child.Kill();
        }
        child.WaitForExit();
        if (killAfter == null && child.ExitCode != 0) throw new InvalidOperationException($"{boss}: the game ended with {child.ExitCode}; see {saveFolder}");
        return (bagBefore, loot, watch.Elapsed);
    }

    /// <summary>Plays in the child process. The first start wins the fight and takes the loot. After a kill, the next start only takes the loot.</summary>
    private static void WinFightAndTakeLoot(string boss, string folder)
    {
        DataFolder.UseWithoutLocking(folder);
        using var game = new HeadlessGame(Environment.TickCount);
        GameStart.Run();
        game.RunUntil(static () => UserDataManager.Instance.IsLoaded);
        var data = UserDataManager.Instance.Data;
        var isFirstStart = data.Cave.BossDown.Count == 0;
        FieldTutorial.MarkAllAsDone(data.Camp);
        game.RunUntil(static () => GameField.Instance is { Hero: not null, Things: not null });
        if (isFirstStart) ComicPictures.SkipIntro(game);
        var field = GameField.Instance!;
        // Neither monsters nor damage may disturb the hero.
        (field.Spawner!.maxPerChunk, CheatFlags.God) = (0, true);
        if (isFirstStart) WinFight(game, boss, field, data);
        if (!game.RunUntil(() => TryTakeLoot(field, data), maxSeconds: 60)) throw new InvalidOperationException($"the chest of {boss} never opened");
        game.RunSeconds(1);
    }

    private static void WinFight(HeadlessGame game, string boss, GameField field, UserData data)
    {
        BossFight.Instance!.Challenge(boss, difficulty: 1);
        game.RunSeconds(4);
        field.Save!.Write(field);
        UserDataManager.Instance.SaveImmediate();
        // Sleep in each frame. Otherwise the game would hardly ever be killed between two frames.
        game.Draw = static () => Thread.Sleep(2);
        // The parent process reads this line and the one below. Their dots show that they are complete.
        Console.WriteLine($"{BagLinePrefix}{ListItems(data)}.");
        game.RunSeconds(1);
        BossFight.Instance.DebugKill();
        game.RunFrames();
        Console.WriteLine($"{LootLinePrefix}{ListItems(data.Cave.BossChests[0].Loot)}.");
    }

    /// <summary>Skips the story, goes to the chest and takes the loot. Returns true when the chest is gone.</summary>
    private static bool TryTakeLoot(GameField field, UserData data)
    {
        SceneTree.SceneRoot.GetInSelfOrChildren<BossStory>()?.Over();
        if (PopupManager.Instance.FindOpen<BossRewardPopup>() is { } question) question.takeButton.onTap?.Invoke();
        else if (FieldHittables.All.OfType<Chest>().FirstOrDefault(static c => c.Boss != null) is { CanHit: true } chest)
            field.Hero!.Object.WorldPosition = chest.Pos - new Vector2(0, 0.7f);
        return data.Cave.BossChests.Count == 0;
    }

    /// <summary>Lists the player's gems, materials and gear, also those on the ground, for example "gear 10023 1, gem 30, iron 4".</summary>
    private static string ListItems(UserData data)
    {
        var bag = data.Inventory;
        // Loot on the ground is either a piece of gear or N pieces of the material K.
        return FormatItemTotals([
            ("gem", (int)data.Currency.Gem), .. bag.Mats.Select(static m => (m.Key, m.Value)),
            .. data.Cave.Drops.Select(static drop => drop.Gear is { } gear ? ("gear " + gear.Id, 1) : (drop.K, drop.N)),
            .. bag.Weapons.Concat(bag.Accs).Select(static gear => ("gear " + gear.Id, 1)),
        ]);
    }

    private static string ListItems(BossLoot loot) => FormatItemTotals([
        ("gem", loot.Gems), ("b_token", loot.Token), .. loot.Mats.Select(static m => (m.Key, m.Value)),
        .. new[] { loot.Staff, loot.Acc }.OfType<GearItem>().Select(static gear => ("gear " + gear.Id, 1)),
    ]);

    private static string AddUpItemLists(string itemList, string otherItemList) =>
        FormatItemTotals((itemList + ", " + otherItemList).Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(ParseItemCount));

    private static (string Name, int Count) ParseItemCount(string text)
    {
        var space = text.LastIndexOf(' ');
        return (text[..space], int.Parse(text[(space + 1)..], CultureInfo.InvariantCulture));
    }

    private static string FormatItemTotals(IEnumerable<(string Name, int Count)> items) => string.Join(", ", items.GroupBy(static thing => thing.Name)
        .Select(static group => (Name: group.Key, Count: group.Sum(static thing => thing.Count))).Where(static thing => thing.Count > 0)
        .OrderBy(static thing => thing.Name, StringComparer.Ordinal).Select(static thing => $"{thing.Name} {thing.Count}"));
}
