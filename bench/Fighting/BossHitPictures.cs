using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Blows ID 1|2 DIR [SECONDS]" shows whether the player could see each hit of a boss coming, on normal (1) or hard (2). The
/// <see cref="CarefulHero"/> fights. For each hit that he takes, DIR gets a strip of pictures: 0.8, 0.6, 0.4 and 0.2 seconds before the hit,
/// and at the hit. The file is named after the boss's state and the damage.
/// </summary>
[Command("Blows")]
public static class BossHitPictures
{
    private const int PicturesPerStrip = 5, FramesBetweenPictures = 12, PictureShrinkFactor = 2, MaxStripsPerKindOfHit = 4;

    public static void Run(string[] args)
    {
        var (id, diff, folder) = (args.GetRequired(0), int.Parse(args.GetRequired(1)), Directory.CreateDirectory(args.GetRequired(2)).FullName);
        var maxSeconds = args.Length > 3 ? int.Parse(args[3]) : 400;
        using var stage = new FilmStage();
        stage.Field.Spawner!.maxPerChunk = 0;
        BossFightFilm.GiveGearForBoss(id, diff);
        stage.FastForward(2);
        Rand.SeedAll(1);
        var boss = BossFightFilm.StartFight(stage, id, diff);
        var began = Clock.Time;
        var hitsByKind = FilmAndCountHits(stage, boss, maxSeconds, folder);
        var result = boss.Over ? "lost" : "stopped";
        if (boss.Won) result = "won";
        Console.WriteLine($"{id} {diff}: {result} after {Clock.Time - began:0} s, {HeroStats.Instance}");
        foreach (var (kind, count) in hitsByKind.OrderByDescending(static c => c.Value)) Console.WriteLine($"{count,4} × {kind}");
    }

    /// <summary>Writes a strip of pictures for each hit that the hero takes. Returns the number of hits by state and damage, for example "charge-28".</summary>
    private static Dictionary<string, int> FilmAndCountHits(FilmStage stage, BossCore boss, float maxSeconds, string folder)
    {
        var (health, hero, began) = (stage.Field.HeroHealth!, new CarefulHero(), Clock.Time);
        var (lastPictures, hitsByKind) = (new Queue<Texture>(), new Dictionary<string, int>());
        var newDamage = 0;
        health.Hurted += (amount, _) => newDamage += amount;
        for (var frame = 0; !boss.Over && Clock.Time - began < maxSeconds; frame++)
        {
            hero.MoveHero(boss);
            // Keep the hero alive, so that the fight shows everything.
            if (health.Hp < health.MaxHp / 2) health.Heal(share: 1);
            // Take a picture from time to time, and at once when the hero was hit. Don't draw the other frames.
            if (newDamage == 0 && frame % FramesBetweenPictures != 0)
            {
                stage.PlayFrameWithoutDrawing();
                continue;
            }
            // Some of the ground is painted a frame late, so draw two frames before the picture.
            stage.PlayFrames(2);
            lastPictures.Enqueue(stage.TakePicture());
            if (lastPictures.Count > PicturesPerStrip) lastPictures.Dequeue();
            if (newDamage == 0) continue;
            var kind = BossFightFilm.GetBossStateName(boss) + "-" + newDamage;
            newDamage = 0;
            var number = hitsByKind.GetValueOrDefault(kind) + 1;
            hitsByKind[kind] = number;
            if (number <= MaxStripsPerKindOfHit) WriteStrip(lastPictures, Path.Combine(folder, $"{kind}-{number}.png"));
        }
        CarefulHero.PressDirectionKeys(default);
        return hitsByKind;
    }

    private static void WriteStrip(IReadOnlyCollection<Texture> pictures, string path)
    {
        var (w, h) = (Offscreen.WidthPx / PictureShrinkFactor, Offscreen.HeightPx / PictureShrinkFactor);
        var strip = new Texture(w * pictures.Count, h, "blow");
        // Leave out the first row and column of each picture, so that a line separates it from the next one.
        foreach (var (i, picture) in pictures.Index())
            for (var y = 1; y < h; y++)
                for (var x = 1; x < w; x++) strip[i * w + x, y] = picture[x * PictureShrinkFactor, y * PictureShrinkFactor];
        PictureFile.WritePng(strip, path);
    }
}
