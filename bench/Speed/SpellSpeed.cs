/*
 * Compares frames in which three spells overlap with frames in which the hero doesn't attack. Each
 * of the 30 rounds measures 50 calm frames, casts the spells in turn, measures 50 busy frames and
 * then lets 200 frames pass unmeasured. The local Measure adds to lists that span all rounds, and
 * the difference of their medians is printed as the cost of the spells.
 */
using System.Diagnostics;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Speed;

/// <summary>What three spells at once cost, among four monsters: at most 1.5 ms a frame, and no memory.</summary>
public static class SpellSpeed
{
    private static readonly string[] Spells = ["quill", "leaf", "drop"];

    public static void Run(string[] args)
    {
        using var stage = new FilmStage();
        stage.Yard(RegionId.Camp);
        // They stand there and take it.
        for (var i = 0; i < 4; i++) stage.Foe("Mush", new Vector2(2 + i % 2, i / 2 - 0.5f)).IsEnabled = false;
        List<double> calm = [], busy = [];
        List<long> calmBytes = [], busyBytes = [];
        var staff = stage.Hero.Object.Get<HeroStaff>()!;
        for (var round = 0; round < 30; round++)
        {
            staff.Kind = Spells[0];
            CheatFlags.NoAttack = true;
            Measure(50, calm, calmBytes);
            CheatFlags.NoAttack = false;
            foreach (var spell in Spells)
            {
                staff.Kind = spell;
                // Mana is filled for the cast and emptied once it has begun. The last spell isn't
                // waited for, so its cast can still run when the attacks are switched off.
                stage.Field.Mana.Refill(1);
                while (!staff.Casting) stage.Pass(1);
                // Only one cast of each.
                stage.Field.Mana.Cur = 0;
                while (staff.Casting && spell != Spells[^1]) stage.Pass(1);
            }
            CheatFlags.NoAttack = true;
            stage.Pass(34);
            // The trap bites, the cloud rains, and the whirlwind goes round.
            Measure(50, busy, busyBytes);
            stage.Pass(200);
        }
        Console.WriteLine($"three spells: {Median(busy) - Median(calm):0.00} ms a frame (at most 1.5), "
            + $"{Median(busyBytes) - Median(calmBytes)} bytes in most; without {Median(calm):0.00} ms");

        void Measure(int frames, List<double> times, List<long> bytes)
        {
            for (var i = 0; i < frames; i++)
            {
                // Healing comes before both readings, so its cost stays out of the results.
                stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
                var before = GC.GetAllocatedBytesForCurrentThread();
                var began = Stopwatch.GetTimestamp();
                stage.Pass(1);
                times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            }
        }
    }

    /// <summary>
    /// Takes the upper of the two middle values for an even count: index 750 of 1,500. Rare slow
    /// frames hardly move it. An empty list throws.
    /// </summary>
    private static T Median<T>(List<T> all) => all.Order().ElementAt(all.Count / 2);
}
