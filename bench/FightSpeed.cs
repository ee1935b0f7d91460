/*
 * Runs boss fights on one shared stage and prints a line for each boss and difficulty. Measure
 * lets a FightingHero play, records time and allocated bytes of each pass, and counts the slow
 * frames by the boss's state.
 */
using System.Diagnostics;
using Lampwarren.Game.Bosses;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench;

/// <summary>"FightSpeed [ID] [1|2]" measures the frames of boss fights at the design size: time, and memory given away.</summary>
public static class FightSpeed
{
    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : Fights.All;
        using var stage = new FilmStage();
        // Ids that begin with "hell" are measured only at difficulty 1; asking for 2 prints
        // nothing for them.
        foreach (var id in ids)
            foreach (var diff in args.Length > 1 ? [int.Parse(args[1])] : (int[])[1, 2])
                if (diff == 1 || !id.StartsWith("hell", StringComparison.Ordinal)) Measure(stage, id, diff);
    }

    private static void Measure(FilmStage stage, string id, int diff)
    {
        FightRing.Meet(stage.Field, id, diff);
        var hero = new FightingHero(stage.Field, new FightLog());
        var (times, bytes) = (new List<double>(), new List<long>());
        var slow = new Dictionary<string, int>();
        // At most 6000 frames are measured. The boss is read anew each time, so the loop also ends
        // when Core becomes null.
        while (BossFight.Instance!.Core is { Over: false } boss && times.Count < 60 * 100)
        {
            hero.Step(boss);
            // Taken after hero.Step, so that the hero's own decisions don't count. The bytes are
            // those of this thread alone.
            var (began, given) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            stage.Pass(1);
            times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - given);
            if (times[^1] > 20) slow[boss.State] = slow.GetValueOrDefault(boss.State) + 1;
        }
        hero.Stop();
        stage.Pass(200);
        // Sorted so that the middle element is the median, which a few frames with large
        // allocations hardly move.
        bytes.Sort();
        Console.WriteLine($"{id,-10} {diff}  {new Timing([.. times.Order()], bytes[bytes.Count / 2])}; over 20 ms in: "
            + string.Join(' ', slow.OrderByDescending(static s => s.Value).Select(static s => $"{s.Key} {s.Value}")));
    }
}
