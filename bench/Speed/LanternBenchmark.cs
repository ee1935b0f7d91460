using System.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "LanternSpeed [NAME …]" measures what each lantern's power costs in a fight, without drawing: how much longer a frame takes than with
/// the power switched off, and how many bytes it allocates.
/// </summary>
[Command("LanternSpeed")]
public static class LanternBenchmark
{
    public static void Run(string[] args)
    {
        const int Rounds = 12, Frames = 60;
        using var stage = new FilmStage();
        stage.CarveEmptyPlaceAndGoThere(RegionId.Camp);
        stage.Hero.Object.Get<HeroStats>()!.IsEnabled = false;
        var (combat, power) = (stage.Hero.Object.Get<HeroCombat>()!, stage.Hero.Object.Get<HeroLanternPower>()!);
        (combat.Attack, combat.Crit) = (1, 50);
        var enemies = new Monster[6];
        for (var i = 0; i < enemies.Length; i++) enemies[i] = stage.AddMonster("Mush", Place(i));
        foreach (var lantern in LanternBalance.All)
        {
            if (args.Length > 0 && !args.Contains(lantern.Id)) continue;
            LanternBalance.Give(lantern.Id);
            LanternBalance.Equip(lantern.Id);
            // Index 0 is for frames with the power off, and 1 for those with the power on. Both take turns.
            List<double>[] times = [[], []];
            var bytes = new long[2];
            for (var round = 0; round < 2 * Rounds; round++)
            {
                var on = round % 2;
                power.IsEnabled = on == 1;
                stage.FastForward(2);
                for (var frame = 0; frame < Frames; frame++)
                {
                    // Put the monsters back, because each hit pushes them away.
                    for (var i = 0; i < enemies.Length; i++) enemies[i].Object.WorldPosition = stage.ClearedPlaceMiddle + Place(i);
                    var (before, began) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
                    FrameLoop.Step(1f / 60);
                    FrameLoop.EndFrameAfterDrawing();
                    times[on].Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                    bytes[on] += GC.GetAllocatedBytesForCurrentThread() - before;
                }
            }
            foreach (var took in times) took.Sort();
            var (tenth, middle) = (Rounds * Frames / 10, Rounds * Frames / 2);
            Console.WriteLine($"{lantern.Id,-12} {times[1][middle] - times[0][middle],6:0.000} ms, in the quickest frames "
                + $"{times[1][tenth] - times[0][tenth],6:0.000}; bytes a frame {bytes[1] / Rounds / Frames,4}, "
                + $"with the power off {bytes[0] / Rounds / Frames,4}");
        }

        static Vector2 Place(int i) => new(0.9f + 0.5f * (i % 3), 0.4f * (i / 3) - 0.2f);
    }
}
