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
/// "ByHand DATA PICTURE" plays a save move by move, however busy the machine is: time passes only during a move. Each line of the
/// standard input is a row of moves, and PICTURE shows the moment after each. A move is "KEYS:MS", as in "W+D:600", "Space:100"
/// or "-:400" for none; with a "?" behind it, it ends when a foe begins something, the ground under the hero turns red or he is hurt,
/// as soon as a person sees it. "?stun" waits for that state, "?near" until the hero reaches the boss. "X,Y:MS" taps a place of the picture, "X,Y>X,Y:MS" drags. "end" saves and ends.
/// </summary>
public static class ByHand
{
    private const int Shrink = 2, Reaction = 12;

    public static void Run(string[] args)
    {
        var picture = args.Need(1);
        DataFolder.Use(args[0]);
        using var context = GlContext.CreateOffscreen(Offscreen.Width, Offscreen.Height);
        using var game = new HeadlessGame(Environment.TickCount);
        using var renderer = new Renderer(GlContext.FindFunction);
        Screen.Fit(Offscreen.Width, Offscreen.Height);
        // Some of the ground is painted once, when it comes near.
        var frame = 0;
        game.Draw = () =>
        {
            if (frame++ % 4 == 0) renderer.Draw();
        };
        GameStart.Run();
        game.RunUntil(static () => GameField.Instance is { Hero: not null, HeroHealth: not null });
        game.RunSeconds(1);
        var (played, hurt) = (0, "");
        GameField.Instance!.HeroHealth!.Hurted += (amount, _) =>
            hurt += $" -{amount}@{played / 60f:0.0}{(BossFight.Fighting ? " " + BossFight.Instance!.Core!.State : "")}";
        Console.WriteLine("ready");
        while (Console.ReadLine() is { } line && line != "end")
        {
            var shots = new List<Texture>();
            foreach (var move in line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                try
                {
                    var (what, rest) = move.Split(':') is [var a, var b] ? (a, b) : (move, "300");
                    var wait = rest.Split('?');
                    played += Move(game, what, int.Parse(wait[0], CultureInfo.InvariantCulture) * 60 / 1000, wait.ElementAtOrDefault(1), () => hurt.Length);
                }
                // A slip of the pen doesn't end the game.
                catch (Exception e) when (e is ArgumentException or FormatException)
                {
                    Console.WriteLine($"{move} is no move: {e.Message}");
                    break;
                }
                renderer.Draw();
                shots.Add(renderer.Screenshot());
            }
            if (shots.Count > 0) Write(shots, picture);
            Console.WriteLine($"{played / 3600}:{played / 60 % 60:00}{hurt}{Boss()}");
            hurt = "";
        }
        GameField.Instance?.Save?.Write(GameField.Instance);
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>What a look at the picture tells of a fight.</summary>
    private static string Boss()
    {
        if (BossFight.Instance is not { Core: { } boss } || GameField.Instance is not { Hero: { } hero, HeroHealth: { } health }) return "";
        var away = boss.Paint.U(boss.X, boss.Y) - hero.Object.WorldPosition;
        return $" health {health.Hp}, boss {boss.State} with {boss.Hp:0} of {boss.Max:0}, {away.X:0.0} cells to the right and {away.Y:0.0} up";
    }

    /// <summary>How many frames it took.</summary>
    private static int Move(HeadlessGame game, string what, int frames, string? watch, Func<int> hurt)
    {
        var keys = new List<Key>();
        if (what.Contains(','))
        {
            var way = what.Split('>').Select(static p => p.Split(',')).Select(static p => new Vector2(int.Parse(p[0]), Offscreen.Height - int.Parse(p[1]))).ToArray();
            Input.ReportPointer(0, PointerAction.Press, way[0]);
            game.RunFrames(3);
            for (var i = 1; i <= 8 && way.Length > 1; i++)
            {
                Input.ReportPointer(0, PointerAction.Move, Vector2.Lerp(way[0], way[1], i / 8f));
                game.RunFrames(2);
            }
            Input.ReportPointer(0, PointerAction.Release, way[^1]);
        }
        else if (what != "-") keys.AddRange(what.Split('+').Select(static k => Enum.Parse<Key>(k, ignoreCase: true)));
        foreach (var key in keys) Input.ReportKeyDown(key);
        var (state, pain, took) = (State(), hurt(), 0);
        for (; took < frames; took++)
        {
            game.RunFrames();
            if (watch == null || !Seen()) continue;
            (watch, frames) = (null, Math.Min(frames, took + Reaction));
        }
        foreach (var key in keys) Input.ReportKeyUp(key);
        return took;

        static string? State() => BossFight.Instance is { Core: { } boss } && BossFight.Fighting ? boss.State + (InRed(boss) ? "!" : "")
            : Monster.Active.Any(Warns) ? "!" : null;

        bool Seen() => hurt() != pain || watch switch
        {
            "" => State() != state,
            "near" => GameField.Instance!.Hero!.Object.Get<HeroCombat>()!.HasTarget,
            _ => State()?.TrimEnd('!') == watch,
        };
    }

    private static bool InRed(BossCore boss) =>
        boss.Paint.Floor.Covers(new(boss.HeroX, boss.HeroY), static c => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B);

    /// <summary>It is near, and is about to strike.</summary>
    private static bool Warns(Monster m) =>
        m is { IsDead: false, IsAsleep: false, Brain: { Winding: true } or { Shivering: true } } &&
        Vector2.Distance(m.Position, GameField.Instance!.Hero!.Object.WorldPosition) < 6;

    private static void Write(List<Texture> shots, string path)
    {
        var (w, h) = (Offscreen.Width / Shrink, Offscreen.Height / Shrink);
        var columns = Math.Min(5, shots.Count);
        var rows = (shots.Count + columns - 1) / columns;
        var sheet = new Texture(w * columns, h * rows, "moves");
        for (var i = 0; i < shots.Count; i++)
            for (var y = 0; y < h; y++)
                for (var x = 2; x < w; x++)
                    sheet[i % columns * w + x, (rows - 1 - i / columns) * h + y] = shots[i][x * Shrink, y * Shrink];
        PictureFile.WritePng(sheet, path);
    }
}
