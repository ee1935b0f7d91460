/*
 * Places six monsters and measures frames for each lantern, or only for those whose ids are given
 * as arguments. Rounds with the lantern's power asleep and awake take turns, and their results go
 * to index 0 and index 1 of the same arrays. The printed costs are differences between the two
 * sorted lists, so what a frame costs anyway drops out.
 */
using System.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// What each lantern's power costs in a fight, drawing apart: milliseconds that a frame takes longer than with the same
/// lantern asleep, and the bytes it leaves behind.
/// </summary>
public static class LanternSpeed
{
    public static void Run(string[] args)
    {
        const int Rounds = 12, Frames = 60;
        using var stage = new FilmStage();
        stage.Yard(RegionId.Camp);
        stage.Hero.Object.Get<HeroStats>()!.IsEnabled = false;
        var (combat, power) = (stage.Hero.Object.Get<HeroCombat>()!, stage.Hero.Object.Get<HeroLanternPower>()!);
        (combat.Attack, combat.Crit) = (1, 50);
        var foes = new Monster[6];
        for (var i = 0; i < foes.Length; i++) foes[i] = stage.Foe("Mush", Place(i));
        foreach (var lantern in LanternBalance.All)
        {
            if (args.Length > 0 && !args.Contains(lantern.Id)) continue;
            LanternBalance.Give(lantern.Id);
            LanternBalance.Equip(lantern.Id);
            List<double>[] times = [[], []];
            var bytes = new long[2];
            for (var round = 0; round < 2 * Rounds; round++)
            {
                // Even rounds are asleep and odd ones awake, so a machine that slows down during
                // the run affects both lists about equally.
                var on = round % 2;
                power.IsEnabled = on == 1;
                stage.Skip(2);
                for (var frame = 0; frame < Frames; frame++)
                {
                    // Put the monsters back before the clock starts, so that each measured frame
                    // begins with them in the same places.
                    for (var i = 0; i < foes.Length; i++) foes[i].Object.WorldPosition = stage.Middle + Place(i);
                    var (before, began) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
                    FrameLoop.Step(1f / 60);
                    FrameLoop.Finish();
                    times[on].Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                    bytes[on] += GC.GetAllocatedBytesForCurrentThread() - before;
                }
            }
            foreach (var took in times) took.Sort();
            // Each list holds 12 * 60 = 720 times, so these are index 72, a tenth of the way up,
            // and index 360, the median.
            var (least, usual) = (Rounds * Frames / 10, Rounds * Frames / 2);
            Console.WriteLine($"{lantern.Id,-12} {times[1][usual] - times[0][usual],6:0.000} ms, in the quickest frames "
                + $"{times[1][least] - times[0][least],6:0.000}; bytes a frame {bytes[1] / Rounds / Frames,4}, "
                + $"asleep {bytes[0] / Rounds / Frames,4}");
        }

        // The whole-number division i / 3 gives two rows of three: 0 lies at (0.9, -0.2) and 5 at
        // (1.9, 0.2).
        static Vector2 Place(int i) => new(0.9f + 0.5f * (i % 3), 0.4f * (i / 3) - 0.2f);
    }
}
