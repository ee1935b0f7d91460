using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Blows ID 1|2 DIR [SECONDS]": was each blow to be seen coming? The careful player of "Bouts" fights on the screen, and for each
/// blow that lands DIR gets a strip: how it looked 0.8, 0.6, 0.4 and 0.2 seconds before, and then. Its name is the boss's state.
/// </summary>
public static class Blows
{
    private const int Before = 5, Every = 12, Shrink = 2, SameAtMost = 4;

    public static void Run(string[] args)
    {
        var (id, diff, dir) = (args.Need(0), int.Parse(args.Need(1)), Directory.CreateDirectory(args.Need(2)).FullName);
        using var stage = new FilmStage();
        stage.Field.Spawner!.maxPerChunk = 0;
        FairGear.Earn(id.StartsWith("hell", StringComparison.Ordinal) ? "twins" : id, diff, trained: true);
        stage.Skip(2);
        Rand.SeedAll(1);
        FightRing.Meet(stage.Field, id, diff);
        stage.Skip(30);
        while (BossFight.Instance!.Core is not { WakeT: <= 0, HeroOff: false }) stage.Skip(1);
        var (boss, health, hero) = (BossFight.Instance.Core!, stage.Field.HeroHealth!, new CarefulHero());
        var (seen, counts, struck, began) = (new Queue<Texture>(), new Dictionary<string, int>(), 0, Clock.Time);
        health.Hurted += (amount, _) => struck += amount;
        var least = args.Length > 3 ? int.Parse(args[3]) : 400;
        for (var frame = 0; !boss.Over && Clock.Time - began < least; frame++)
        {
            hero.Step(boss);
            // He shall see all there is.
            if (health.Hp < health.MaxHp / 2) health.Heal(1);
            if (struck == 0 && frame % Every != 0)
            {
                stage.SkipFrame();
                continue;
            }
            stage.Pass(2);
            seen.Enqueue(stage.Shot());
            if (seen.Count > Before) seen.Dequeue();
            if (struck == 0) continue;
            var name = FightFilm.StateOf(boss) + "-" + struck;
            struck = 0;
            var nth = counts[name] = counts.GetValueOrDefault(name) + 1;
            if (nth <= SameAtMost) Write(seen, Path.Combine(dir, $"{name}-{nth}.png"));
        }
        CarefulHero.Press(default);
        Console.WriteLine($"{id} {diff}: {(boss.Won ? "won" : boss.Over ? "lost" : "stopped")} after {Clock.Time - began:0} s, {HeroStats.Instance}");
        foreach (var (name, n) in counts.OrderByDescending(static c => c.Value)) Console.WriteLine($"{n,4} × {name}");
    }

    private static void Write(IReadOnlyCollection<Texture> seen, string path)
    {
        var (w, h) = (Offscreen.Width / Shrink, Offscreen.Height / Shrink);
        var strip = new Texture(w * seen.Count, h, "blow");
        foreach (var (i, picture) in seen.Index())
            for (var y = 1; y < h; y++)
                for (var x = 1; x < w; x++) strip[i * w + x, y] = picture[x * Shrink, y * Shrink];
        PictureFile.WritePng(strip, path);
    }
}
