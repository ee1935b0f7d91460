/*
 * Measures the time and the allocated bytes of single frames while the hero fights eight monsters,
 * once for each lantern. The rounds go through all lanterns in turn instead of measuring one to
 * its end, so a slow spell of the machine is spread over several of them. Run collects the samples
 * by lantern id, then sorts them and prints one row for each.
 */
using System.Diagnostics;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>What each lantern's power costs in a fight against eight: milliseconds and bytes of a frame, beside the plain one.</summary>
public static class LanternSpeed
{
    public static void Run(string[] args)
    {
        const int Rounds = 5, Frames = 240;
        using var stage = new FilmStage();
        stage.Yard(RegionId.Camp);
        stage.Hero.Object.Get<HeroStats>()!.Enabled = false;
        var combat = stage.Hero.Object.Get<HeroCombat>()!;
        for (var i = 0; i < 8; i++) stage.Foe("Mush", new Vector2(1 + i % 3 * 0.3f, 0.4f * (i / 3) - 0.4f));
        var times = new Dictionary<string, List<double>>();
        var bytes = new Dictionary<string, List<long>>();
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var lantern in LanternBalance.All)
            {
                LanternBalance.Give(lantern.Id);
                LanternBalance.Equip(lantern.Id);
                stage.Pass(2);
                (combat.Attack, combat.Crit) = (1, 50);
                // The first round creates both lists, and later rounds add to them: 5 × 240 = 1200
                // samples for each lantern.
                if (!times.TryGetValue(lantern.Id, out var took)) (times[lantern.Id], bytes[lantern.Id]) = (took = [], []);
                for (var frame = 0; frame < Frames; frame++)
                {
                    // The byte counter covers only this thread. It is read before the clock
                    // starts.
                    var (before, began) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
                    stage.Pass(1);
                    took.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                    bytes[lantern.Id].Add(GC.GetAllocatedBytesForCurrentThread() - before);
                }
            }
        }
        foreach (var (id, took) in times)
        {
            // Sorting turns positions into quantiles: of 1200 samples, index 600 is the median and
            // index 300 the quarter mark.
            took.Sort();
            bytes[id].Sort();
            Console.WriteLine($"{id,-12} {took[took.Count / 2],6:0.00} ms, a quarter below {took[took.Count / 4],6:0.00}   "
                + $"{bytes[id][took.Count / 2],5} bytes, mean {bytes[id].Average(),5:0}");
        }
    }
}
