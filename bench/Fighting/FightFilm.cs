using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>A fight as a sheet of pictures, left to right and down, one for each half second.</summary>
internal static class FightFilm
{
    private const int Columns = 8, Shrink = 3, Every = 30;

    /// <summary>Frames until words of their own appear.</summary>
    private static readonly Dictionary<string, int> Later = new() { ["card"] = 60, ["gale2"] = 98 };

    /// <param name="id">Whom to fight.</param>
    /// <param name="diff">1 normal, 2 hard.</param>
    /// <param name="path">Where the sheet goes.</param>
    /// <param name="from">Seconds after the boss began to wake.</param>
    /// <param name="to">The same moment writes one large picture.</param>
    public static void Write(string id, int diff, string path, float from, float to)
    {
        using var stage = new FilmStage();
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.Meet(stage.Field, id, diff);
        var pictures = new List<Texture>();
        var hero = new FightingHero(stage.Field, new FightLog());
        for (var frame = 0; frame <= to * 60; frame++)
        {
            if (BossFight.Instance!.Core is { Over: false } boss) hero.Step(boss);
            stage.Pass(1);
            if (frame < (int)(from * 60) || from < to && frame % Every != 0) continue;
            Console.WriteLine($"{frame / 60f,5:0.0} s  {BossFight.Instance.Core?.State}");
            pictures.Add(stage.Shot());
            if (from >= to) break;
        }
        PictureFile.WritePng(pictures.Count == 1 ? pictures[0] : Sheet(pictures), path);
    }

    /// <summary>Each thing that it does, a moment after it began, from its name card until the word of victory is gone.</summary>
    /// <param name="shrink">Divides width and height of the pictures.</param>
    public static void WriteEach(string id, int diff, string folder, int shrink = 1)
    {
        const int Late = 22;
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(shrink: shrink);
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.Meet(stage.Field, id, diff);
        var hero = new FightingHero(stage.Field, new FightLog());
        var (seen, now, since) = (new HashSet<string>(), "", 0);
        for (var left = 120; left > 0;)
        {
            var boss = BossFight.Instance!.Core;
            if (boss is { Over: false }) hero.Step(boss);
            else if (boss is null or { Won: true }) left--;
            stage.SkipFrame();
            var doing = boss == null ? "" : boss.Won ? "won" : boss.WakeT > 0 ? "card" : (boss.Banner > 0 ? "banner-" : "") + StateOf(boss) + boss.Phase;
            if (doing != now) (now, since) = (doing, 0);
            if (++since != Later.GetValueOrDefault(now, Late) || !seen.Add(now)) continue;
            stage.Pass(2);
            PictureFile.WritePng(stage.Shot(), Path.Combine(folder, $"{id}-{seen.Count:00}-{now}.png"));
        }
    }

    /// <summary>Returns what the boss does. The twins act at the same time, so both their states are named.</summary>
    internal static string StateOf(BossCore boss) => boss.Brain is TwinsBrain twins ? $"{twins.Bat.St}-{twins.Dragon.St}" : boss.State;

    private static Texture Sheet(List<Texture> pictures)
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
