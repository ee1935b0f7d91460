using System.Diagnostics;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Game.Story;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "FightSpeed [ID] [1|2]" measures the frames of boss fights at the design size: time, memory given away, and the work of all
/// processors beside that of a fight in which the boss still sleeps, which other programs hardly change; then what he was doing
/// in the dearest pictures.
/// </summary>
public static class FightSpeed
{
    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : Fights.All;
        int[] diffs = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        foreach (var id in ids)
            foreach (var diff in diffs)
                if (diff == 1 || !id.StartsWith("hell", StringComparison.Ordinal)) Measure(id, diff);
    }

    private static void Measure(string id, int diff)
    {
        // A field of its own: a story or a fainted hero of the last fight would let this boss sleep on.
        using var stage = new FilmStage();
        FightRing.Meet(stage.Field, id, diff);
        var waking = Work(() => stage.Pass(120)) / 120;
        var hero = new FightingHero(stage.Field, new FightLog());
        var acts = new Dictionary<string, List<double>>();
        var (times, bytes) = (new List<double>(), new List<long>());
        var work = Work(() =>
        {
            while (BossFight.Instance!.Core is { Over: false } boss && times.Count < 60 * 100)
            {
                hero.Step(boss);
                var (began, given) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                stage.Pass(1);
                times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - given);
                if (!acts.TryGetValue(Act(boss), out var act)) acts[Act(boss)] = act = [];
                act.Add(times[^1]);
            }
        }) / times.Count;
        hero.Stop();
        stage.Pass(200);
        bytes.Sort();
        Console.WriteLine($"{id,-10} {diff}  {new Timing([.. times.Order()], bytes[bytes.Count / 2])}, {work:0.0} ms of work, {waking:0.0} before");
        foreach (var (name, act) in acts.Where(a => a.Value.Count > 30).OrderByDescending(a => a.Value.Order().ElementAt(a.Value.Count / 2)).Take(6))
            Console.WriteLine($"    {name,-14} {new Timing([.. act.Order()], 0)}");
    }

    private static string Act(BossCore boss) => boss.Brain is TwinsBrain pair ? $"{pair.Bat?.St} {pair.Dragon?.St}" : boss.State;

    private static double Work(Action what)
    {
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        what();
        return (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds;
    }
}
