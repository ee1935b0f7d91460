/*
 * Films a boss fight and writes a strip of pictures for the hits that the hero takes. Run keeps
 * the latest pictures in a queue, while the Hurted handler adds up the damage. As soon as that sum
 * isn't zero, the loop takes a picture out of turn, lets WriteStrip join the queue into one file
 * and sets the sum back to zero. At the end it prints how often each kind of hit came.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Blows ID 1|2 DIR [SECONDS]" shows whether the player could see each hit of a boss coming. The <see cref="CarefulHero"/> fights, and
/// for each hit that he takes DIR gets a strip: how it looked 0.8, 0.6, 0.4 and 0.2 seconds before, and at the hit. The file is named
/// after the boss's state.
/// </summary>
public static class Blows
{
    /// <summary>
    /// PicturesBefore includes the picture of the hit itself. Shrink is a divisor: 2 halves width
    /// and height.
    /// </summary>
    private const int PicturesBefore = 5, FramesBetween = 12, Shrink = 2, MostOfSameState = 4;

    public static void Run(string[] args)
    {
        var (id, diff, dir) = (args.GetRequired(0), int.Parse(args.GetRequired(1)), Directory.CreateDirectory(args.GetRequired(2)).FullName);
        using var stage = new FilmStage();
        stage.Field.Spawner!.maxPerChunk = 0;
        // Bosses whose id begins with "hell" are fought with the gear meant for "twins".
        FairGear.GiveGearFor(id.StartsWith("hell", StringComparison.Ordinal) ? "twins" : id, diff, trained: true);
        stage.SkipFrames(2);
        Rand.SeedAll(1);
        FightRing.GoToBoss(stage.Field, id, diff);
        stage.SkipFrames(30);
        while (BossFight.Instance!.Core is not { WakeT: <= 0, HeroOff: false }) stage.SkipFrames(1);
        var (boss, health, hero) = (BossFight.Instance.Core!, stage.Field.HeroHealth!, new CarefulHero());
        var (lastPictures, hitsByState, damage, began) = (new Queue<Texture>(), new Dictionary<string, int>(), 0, Clock.Time);
        // Hits that land before the loop looks again are added up and appear as one.
        health.Hurted += (amount, _) => damage += amount;
        var longest = args.Length > 3 ? int.Parse(args[3]) : 400;
        for (var frame = 0; !boss.Over && Clock.Time - began < longest; frame++)
        {
            hero.Step(boss);
            // Keep the hero alive, so that the fight shows everything.
            if (health.Hp < health.MaxHp / 2) health.Heal(1);
            // Without a hit, only every twelfth pass takes a picture. A hit doesn't wait for its
            // turn, so the last gap in a strip can be shorter than the others.
            if (damage == 0 && frame % FramesBetween != 0)
            {
                stage.SkipFrame();
                continue;
            }
            stage.PlayFrames(2);
            lastPictures.Enqueue(stage.TakePicture());
            // The oldest picture goes first. The queue isn't emptied after a strip, so two hits in
            // quick succession share pictures.
            if (lastPictures.Count > PicturesBefore) lastPictures.Dequeue();
            if (damage == 0) continue;
            // The damage is part of the name, so MostOfSameState applies to each pair: "roar-12"
            // and "roar-15" get up to four strips each. Further hits are only counted.
            var name = FightFilm.GetStateName(boss) + "-" + damage;
            damage = 0;
            var number = hitsByState.GetValueOrDefault(name) + 1;
            hitsByState[name] = number;
            if (number <= MostOfSameState) WriteStrip(lastPictures, Path.Combine(dir, $"{name}-{number}.png"));
        }
        CarefulHero.PressDirectionKeys(default);
        var result = boss.Over ? "lost" : "stopped";
        if (boss.Won) result = "won";
        Console.WriteLine($"{id} {diff}: {result} after {Clock.Time - began:0} s, {HeroStats.Instance}");
        foreach (var (name, n) in hitsByState.OrderByDescending(static c => c.Value)) Console.WriteLine($"{n,4} × {name}");
    }

    /// <summary>
    /// Takes every second pixel in both directions: (3, 5) of the small picture comes from (6, 10).
    /// Row 0 and column 0 of each picture are left out, which leaves a thin line between
    /// neighbours.
    /// </summary>
    private static void WriteStrip(IReadOnlyCollection<Texture> pictures, string path)
    {
        var (w, h) = (Offscreen.Width / Shrink, Offscreen.Height / Shrink);
        var strip = new Texture(w * pictures.Count, h, "blow");
        foreach (var (i, picture) in pictures.Index())
            for (var y = 1; y < h; y++)
                for (var x = 1; x < w; x++) strip[i * w + x, y] = picture[x * Shrink, y * Shrink];
        PictureFile.WritePng(strip, path);
    }
}
