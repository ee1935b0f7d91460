using System.Diagnostics.Tracing;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Speed;

/// <summary>"FightMemory [SECONDS]" measures how many bytes each frame of a long fight allocates, with and without a death in it, and of which types.</summary>
[Command("FightMemory")]
public static class FightMemoryBenchmark
{
    public static void Run(string[] args)
    {
        var seconds = args.Length > 0 ? int.Parse(args[0]) : 120;
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7, isDark: true);
        stage.DrawFrame();
        // The fight takes place in a large hall.
        for (var y = 1040; y <= 1060; y++)
            for (var x = 1040; x <= 1060; x++) field.World!.Clear(x, y, out _);
        field.Teleport(new Vector2(1050.5f, 1050.5f));
        // Don't measure the first fight, because compiling the code and filling the pools allocates memory, too.
        PlayFight(stage, field, seconds: 30);
        using var types = new AllocatedTypes();
        var frames = PlayFight(stage, field, seconds);
        foreach (var hasMonsterDied in new[] { false, true })
        {
            var bytes = frames.Where(f => f.HasMonsterDied == hasMonsterDied).Select(static f => f.Bytes).Order().ToArray();
            if (bytes.Length == 0) continue;
            Console.WriteLine($"{bytes.Length} frames {(hasMonsterDied ? "with a death" : "without a death")}: median {bytes[bytes.Length / 2]} bytes, "
                + $"90th percentile {bytes[bytes.Length * 9 / 10]}, maximum {bytes[^1]}, mean {bytes.Average():0}");
        }
        // The runtime reports its last allocations a little later.
        Thread.Sleep(500);
        foreach (var (type, share) in types.GetMostAllocatedTypes()) Console.WriteLine($"{share,5:0} % {type}");
    }

    /// <summary>Plays a fight that never ends. Returns for each frame its allocated bytes, and whether a monster died in it.</summary>
    private static List<(long Bytes, bool HasMonsterDied)> PlayFight(Offscreen stage, GameField field, int seconds)
    {
        var frames = new List<(long, bool)>(seconds * 60);
        var hasMonsterDied = false;
        Monster.Killed += _ => hasMonsterDied = true;
        var combat = field.Hero!.Object.Require<HeroCombat>();
        var owner = new object();
        var spawner = field.Spawner!;
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            // If monsters are missing, add four each second, from another region every time.
            if (frame % 60 == 0 && spawner.CountOwned(owner) < 8)
            {
                var region = (RegionId)(frame / 60 % 7);
                // SpawnKid creates a random monster of the region. It belongs to the chunk that the hall is in.
                for (var i = 0; i < 4; i++) spawner.SpawnKid(region, new Vector2(1046 + i * 3, 1054), chunk: new CellPos(32, 32), owner);
            }
            var before = GC.GetAllocatedBytesForCurrentThread();
            field.HeroHealth!.SetMax(1_000_000, fill: true);
            // The hero's strength is calculated from his gear again and again. Keep it high enough to kill monsters quickly.
            combat.Attack = 300;
            hasMonsterDied = false;
            stage.DrawFrame();
            frames.Add((GC.GetAllocatedBytesForCurrentThread() - before, hasMonsterDied));
        }
        return frames;
    }

    /// <summary>Counts the types of allocated objects. The runtime reports one allocation in every 100 KB.</summary>
    private sealed class AllocatedTypes : EventListener
    {
        private readonly Dictionary<string, int> allocationCountByType = [];

        public IEnumerable<(string Type, double Share)> GetMostAllocatedTypes()
        {
            lock (allocationCountByType)
            {
                double all = allocationCountByType.Values.Sum();
                return [.. allocationCountByType.OrderByDescending(static s => s.Value).Take(15).Select(s => (s.Key, 100 * s.Value / all))];
            }
        }

        protected override void OnEventSourceCreated(EventSource eventSource)
        {
            const EventKeywords GarbageCollection = (EventKeywords)1;
            if (eventSource.Name == "Microsoft-Windows-DotNETRuntime") EnableEvents(eventSource, EventLevel.Verbose, GarbageCollection);
        }

        protected override void OnEventWritten(EventWrittenEventArgs eventData)
        {
            if (eventData.EventName?.StartsWith("GCAllocationTick", StringComparison.Ordinal) != true) return;
            var type = (string)eventData.Payload![eventData.PayloadNames!.IndexOf("TypeName")]!;
            lock (allocationCountByType) allocationCountByType[type] = allocationCountByType.GetValueOrDefault(type) + 1;
        }
    }
}
