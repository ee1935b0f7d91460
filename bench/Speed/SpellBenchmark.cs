using System.Diagnostics;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Speed;

/// <summary>Measures three spells at once among four monsters. They may take 1.5 ms a frame and must allocate nothing.</summary>
[Command("SpellSpeed")]
public static class SpellBenchmark
{
    private static readonly string[] Spells = ["quill", "leaf", "drop"];

    public static void Run(string[] args)
    {
        using var stage = new FilmStage();
        stage.CarveEmptyPlaceAndGoThere(RegionId.Camp);
        // Disabled monsters stand still and can be hit.
        for (var i = 0; i < 4; i++) stage.AddMonster("Mush", new Vector2(2 + i % 2, i / 2 - 0.5f)).IsEnabled = false;
        List<double> calm = [], busy = [];
        List<long> calmBytes = [], busyBytes = [];
        var staff = stage.Hero.Object.Get<HeroStaff>()!;
        for (var round = 0; round < 30; round++)
        {
            // The same scene without spells, for comparison.
            staff.Kind = Spells[0];
            CheatFlags.NoAttack = true;
            Measure(frames: 50, calm, calmBytes);
            CheatFlags.NoAttack = false;
            foreach (var spell in Spells)
            {
                staff.Kind = spell;
                stage.Field.Mana.Refill(share: 1);
                while (!staff.Casting) stage.PlayFrames(1);
                // Take the mana away, so that each spell is cast only once.
                stage.Field.Mana.Cur = 0;
                while (staff.Casting && spell != Spells[^1]) stage.PlayFrames(1);
            }
            CheatFlags.NoAttack = true;
            stage.PlayFrames(34);
            // Now all three spells are active: the trap, the cloud and the whirlwind.
            Measure(frames: 50, busy, busyBytes);
            // Wait until they are over.
            stage.PlayFrames(200);
        }
        Console.WriteLine($"three spells: {GetMedian(busy) - GetMedian(calm):0.00} ms a frame (at most 1.5), "
            + $"{GetMedian(busyBytes) - GetMedian(calmBytes)} bytes in most frames; without spells {GetMedian(calm):0.00} ms");

        void Measure(int frames, List<double> times, List<long> bytes)
        {
            for (var i = 0; i < frames; i++)
            {
                stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
                var before = GC.GetAllocatedBytesForCurrentThread();
                var began = Stopwatch.GetTimestamp();
                stage.PlayFrames(1);
                times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            }
        }
    }

    private static T GetMedian<T>(List<T> all) => all.Order().ElementAt(all.Count / 2);
}
