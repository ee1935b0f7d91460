using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// "ByHand DATA PICTURE" plays the save in the folder DATA move by move. Time passes only during a move, so the speed of the machine
/// doesn't matter. Each line of the standard input is a row of moves. Afterwards PICTURE shows the moment after each of them. These are the
/// moves:
/// - "KEYS:MS" to press keys for this many milliseconds, for example "W+D:600" or "Space:100", and "-:400" to press nothing;
/// - "KEYS:MS?" to stop earlier, as soon as a person would react to an enemy's attack, to red ground below the hero, or to a hit;
/// - "KEYS:MS?STATE" to stop when the boss is in that state, or "?near" when the hero reaches the boss;
/// - "X,Y:MS" to tap a position of the picture, and "X,Y>X,Y:MS" to drag;
/// - "end" to save and quit.
/// </summary>
[Command("ByHand")]
public static class ScriptedPlay
{
    private const int PictureShrinkFactor = 2, ReactionFrames = 12;

    public static void Run(string[] args)
    {
        var picture = args.GetRequired(1);
        DataFolder.UseWithoutLocking(args[0]);
        using var context = GlContext.CreateOffscreen(Offscreen.WidthPx, Offscreen.HeightPx);
        using var game = new HeadlessGame();
        using var renderer = new Renderer(GlContext.FindFunction);
        Screen.FitToWindow(Offscreen.WidthPx, Offscreen.HeightPx);
        // Also draw during the moves, so that the ground is painted bit by bit while the hero walks, as in the real game.
        var frame = 0;
        game.Draw = () =>
        {
            if (frame++ % 4 == 0) renderer.Draw();
        };
        GameStart.Run();
        game.RunUntil(static () => GameField.Instance is { Hero: not null, HeroHealth: not null });
        game.RunSeconds(1);
        var (played, hits) = (0, new List<string>());
        GameField.Instance!.HeroHealth!.Hurted += (amount, _) =>
            hits.Add($" -{amount}@{played / 60f:0.0}{(BossFight.Fighting ? " " + BossFight.Instance!.Core!.State : "")}");
        Console.WriteLine("ready");
        while (Console.ReadLine() is { } line && line != "end")
        {
            var shots = new List<Texture>();
            foreach (var move in line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                try
                {
                    var (input, time) = move.Split(':') is [var a, var b] ? (a, b) : (move, "300");
                    var timeAndEvent = time.Split('?');
                    var (milliseconds, stopAt) = (int.Parse(timeAndEvent[0], CultureInfo.InvariantCulture), timeAndEvent.ElementAtOrDefault(1));
                    played += PlayMoveAndCountFrames(game, input, maxFrames: milliseconds * 60 / 1000, stopAt, () => hits.Count);
                }
                // A mistyped move must not end the game.
                catch (Exception e) when (e is ArgumentException or FormatException)
                {
                    Console.WriteLine($"The move \"{move}\" can't be read: {e.Message}");
                    break;
                }
                renderer.Draw();
                shots.Add(renderer.TakeScreenshot());
            }
            if (shots.Count > 0) WritePictureSheet(shots, picture);
            Console.WriteLine($"{played / 3600}:{played / 60 % 60:00}{string.Concat(hits)}{DescribeBoss()}");
            hits.Clear();
        }
        GameField.Instance?.Save?.Write(GameField.Instance);
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>Returns what a player would see of the boss fight.</summary>
    private static string DescribeBoss()
    {
        if (BossFight.Instance is not { Core: { } boss } || GameField.Instance is not { Hero: { } hero, HeroHealth: { } health }) return "";
        var away = boss.Paint.U(boss.X, boss.Y) - hero.Object.WorldPosition;
        return $" health {health.Hp}, boss {boss.State} with {boss.Hp:0} of {boss.Max:0}, {away.X:0.0} cells to the right and {away.Y:0.0} up";
    }

    /// <summary>Plays a move such as "W+D:600?near" and returns the number of its frames.</summary>
    /// <param name="keysOrPointer">The part before the colon.</param>
    /// <param name="stopAtBossState">
    /// Null plays the whole move. Otherwise it ends early when the boss is in this state, or when the hero is hit. Two values aren't states:
    /// "near" stops when the hero reaches the boss, and "" at any new danger.
    /// </param>
    private static int PlayMoveAndCountFrames(HeadlessGame game, string keysOrPointer, int maxFrames, string? stopAtBossState, Func<int> countHits)
    {
        const string AnyNewDanger = "", HeroReachesBoss = "near";
        var keys = new List<Key>();
        if (keysOrPointer.Contains(',')) TapOrDrag(game, keysOrPointer);
        else if (keysOrPointer != "-") keys.AddRange(keysOrPointer.Split('+').Select(static k => Enum.Parse<Key>(k, ignoreCase: true)));
        foreach (var key in keys) Input.ReportKeyDown(key);
        var (dangerBefore, hitsBefore, played) = (DescribeDanger(), countHits(), 0);
        int? stopFrame = null;
        for (; played < maxFrames && played != stopFrame; played++)
        {
            game.RunFrames();
            // Stop a little later, because a person needs time to react.
            if (stopAtBossState != null && stopFrame == null && HasReasonToStop()) stopFrame = played + ReactionFrames;
        }
        foreach (var key in keys) Input.ReportKeyUp(key);
        return played;

        bool HasReasonToStop() => countHits() != hitsBefore || stopAtBossState switch
        {
            AnyNewDanger => DescribeDanger() != dangerBefore,
            HeroReachesBoss => GameField.Instance!.Hero!.Object.Get<HeroCombat>()!.HasTarget,
            // Compare only the boss's state. DescribeDanger adds a "!" to it when the hero is on red ground.
            _ => DescribeDanger()?.TrimEnd('!') == stopAtBossState,
        };
    }

    private static void TapOrDrag(HeadlessGame game, string input)
    {
        // "100,200" is a tap, and "100,200>300,200" a drag. The game counts from the bottom, the picture from the top.
        var points = input.Split('>').Select(static p => p.Split(','))
            .Select(static p => new Vector2(int.Parse(p[0]), Offscreen.HeightPx - int.Parse(p[1]))).ToArray();
        Input.ReportPointer(0, PointerAction.Press, points[0]);
        game.RunFrames(3);
        for (var i = 1; i <= 8 && points.Length > 1; i++)
        {
            Input.ReportPointer(0, PointerAction.Move, Vector2.Lerp(points[0], points[1], i / 8f));
            game.RunFrames(2);
        }
        Input.ReportPointer(0, PointerAction.Release, points[^1]);
    }

    /// <summary>Returns the boss's state, with a "!" when the hero is on red ground. Without a boss it returns "!" when a monster attacks, or null.</summary>
    private static string? DescribeDanger()
    {
        if (BossFight.Instance is { Core: { } boss } && BossFight.Fighting) return boss.State + (IsHeroOnRedGround(boss) ? "!" : "");
        return Monster.Active.Any(IsAboutToStrike) ? "!" : null;
    }

    private static bool IsHeroOnRedGround(BossCore boss) =>
        boss.Paint.Floor.Covers(new(boss.HeroX, boss.HeroY), static c => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B);

    private static bool IsAboutToStrike(Monster monster) =>
        monster is { IsDead: false, IsAsleep: false, Brain: { Winding: true } or { Shivering: true } } &&
        Vector2.Distance(monster.Position, GameField.Instance!.Hero!.Object.WorldPosition) < 6;

    private static void WritePictureSheet(List<Texture> pictures, string path)
    {
        var (w, h) = (Offscreen.WidthPx / PictureShrinkFactor, Offscreen.HeightPx / PictureShrinkFactor);
        var columns = Math.Min(5, pictures.Count);
        var rows = (pictures.Count + columns - 1) / columns;
        var sheet = new Texture(w * columns, h * rows, "moves");
        // Leave the first two columns of each picture empty, so that a thin line separates it from its neighbour.
        for (var i = 0; i < pictures.Count; i++)
            for (var y = 0; y < h; y++)
                for (var x = 2; x < w; x++)
                    // The first row of pictures is at the top, but Y counts from the bottom.
                    sheet[i % columns * w + x, (rows - 1 - i / columns) * h + y] = pictures[i][x * PictureShrinkFactor, y * PictureShrinkFactor];
        PictureFile.WritePng(sheet, path);
    }
}
