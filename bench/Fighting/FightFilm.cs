using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>Writes pictures of a boss fight.</summary>
internal static class FightFilm
{
    private const int Columns = 8, Shrink = 3, FramesBetween = 30;

    /// <summary>Frames from the beginning of a state until its text is visible, where that takes longer than usual.</summary>
    private static readonly Dictionary<string, int> FramesUntilText = new() { ["card"] = 60, ["gale2"] = 98 };

    /// <summary>Writes a sheet with one picture for each half second, from left to right and from top to bottom.</summary>
    /// <param name="id">The boss.</param>
    /// <param name="diff">1 for normal, 2 for hard.</param>
    /// <param name="path">File of the sheet.</param>
    /// <param name="from">Seconds after the boss began to wake.</param>
    /// <param name="to">If this equals <paramref name="from"/>, the file contains one large picture.</param>
    public static void WriteSheet(string id, int diff, string path, float from, float to)
    {
        using var stage = new FilmStage();
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.GoToBoss(stage.Field, id, diff);
        var pictures = new List<Texture>();
        var hero = new FightingHero(stage.Field, new FightLog());
        for (var frame = 0; frame <= to * 60; frame++)
        {
            if (BossFight.Instance!.Core is { Over: false } boss) hero.Step(boss);
            stage.PlayFrames(1);
            if (frame < (int)(from * 60) || from < to && frame % FramesBetween != 0) continue;
            Console.WriteLine($"{frame / 60f,5:0.0} s  {BossFight.Instance.Core?.State}");
            pictures.Add(stage.TakePicture());
            if (from >= to) break;
        }
        PictureFile.WritePng(pictures.Count == 1 ? pictures[0] : MakeSheet(pictures), path);
    }

    /// <summary>Writes a picture of each state of the boss, from its name card until the word of victory has disappeared.</summary>
    /// <param name="shrink">Divides width and height of the pictures.</param>
    public static void WriteEachState(string id, int diff, string folder, int shrink = 1)
    {
        const int FramesUntilPicture = 22;
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(shrink: shrink);
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.GoToBoss(stage.Field, id, diff);
        var hero = new FightingHero(stage.Field, new FightLog());
        var (filmed, lastMoment, frames) = (new HashSet<string>(), "", 0);
        // Frames without a fight: before it begins, and after the victory.
        for (var left = 120; left > 0;)
        {
            var boss = BossFight.Instance!.Core;
            if (boss is { Over: false }) hero.Step(boss);
            else if (boss is null or { Won: true }) left--;
            stage.SkipFrame();
            var moment = GetMomentName(boss);
            if (moment != lastMoment) (lastMoment, frames) = (moment, 0);
            frames++;
            if (frames != FramesUntilText.GetValueOrDefault(moment, FramesUntilPicture) || !filmed.Add(moment)) continue;
            stage.PlayFrames(2);
            PictureFile.WritePng(stage.TakePicture(), Path.Combine(folder, $"{id}-{filmed.Count:00}-{moment}.png"));
        }
    }

    /// <summary>Returns a name for everything that looks different in a fight. It is part of the file names.</summary>
    private static string GetMomentName(BossCore? boss)
    {
        if (boss == null) return "";
        if (boss.Won) return "won";
        if (boss.WakeT > 0) return "card";
        return (boss.Banner > 0 ? "banner-" : "") + GetStateName(boss) + boss.Phase;
    }

    /// <summary>Returns what the boss does. The twins act at the same time, so both their states are named.</summary>
    internal static string GetStateName(BossCore boss) => boss.Brain is TwinsBrain twins ? $"{twins.Bat.St}-{twins.Dragon.St}" : boss.State;

    private static Texture MakeSheet(List<Texture> pictures)
    {
        var (w, h) = (Offscreen.Width / Shrink, Offscreen.Height / Shrink);
        var rows = (pictures.Count + Columns - 1) / Columns;
        var sheet = new Texture(w * Columns, h * rows, "fight");
        foreach (var (i, picture) in pictures.Index())
        {
            var (left, bottom) = (i % Columns * w, (rows - 1 - i / Columns) * h);
            for (var y = 1; y < h; y++)
                for (var x = 1; x < w; x++) sheet[left + x, bottom + y] = picture[x * Shrink + 1, y * Shrink + 1];
        }
        return sheet;
    }
}
