using System.Diagnostics;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Story;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "FightSpeed [ID [1|2]]" measures the frames of boss fights, normal (1) or hard (2): how long they take, how many bytes they allocate, and
/// how much processor time they need during the fight and just before it. It also prints in which states of the boss they are slowest.
/// </summary>
[Command("FightSpeed")]
public static class FightBenchmark
{
    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : BossFightTest.AllBossIds;
        int[] difficulties = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        foreach (var id in ids)
            foreach (var difficulty in difficulties.Intersect(BossFightTest.GetDifficulties(id))) PrintFrameTimesOfFight(id, difficulty);
    }

    private static void PrintFrameTimesOfFight(string bossId, int difficulty)
    {
        // Open a new field, because after a story or a lost fight the next boss would not wake.
        using var stage = new FilmStage();
        FightRing.ChallengeOrApproachBoss(stage.Field, bossId, difficulty);
        const int FramesBeforeFight = 120, MostFramesOfFight = 60 * 100;
        var processorMsBefore = MeasureCpuMs(() => stage.PlayFrames(FramesBeforeFight)) / FramesBeforeFight;
        var hero = new FightingHero(stage.Field, new FightLog());
        var timesByState = new Dictionary<string, List<double>>();
        var (times, bytes) = (new List<double>(), new List<long>());
        var processorMsOfFight = MeasureCpuMs(PlayFight);
        hero.Stop();
        bytes.Sort();
        var allFrames = new Timing([.. times.Order()], bytes[bytes.Count / 2]);
        Console.WriteLine($"{bossId,-10} {difficulty}  {allFrames}, {processorMsOfFight / times.Count:0.0} ms of processor time a frame, "
            + $"{processorMsBefore:0.0} before the fight");
        // Short states say little, so only those of more than half a second are printed.
        var slowest = timesByState.Where(s => s.Value.Count > 30).Select(static s => (Name: s.Key, Timing: new Timing([.. s.Value.Order()])))
            .OrderByDescending(static s => s.Timing.MedianMs).Take(6);
        foreach (var (name, timing) in slowest) Console.WriteLine($"    {name,-14} {timing}");

        void PlayFight()
        {
            while (BossFight.Instance!.Core is { Over: false } boss && times.Count < MostFramesOfFight)
            {
                hero.PlayFrame(boss);
                var (began, bytesBefore) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                stage.PlayFrames(1);
                times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - bytesBefore);
                var state = BossFightFilm.GetBossStateName(boss);
                timesByState.TryAdd(state, []);
                timesByState[state].Add(times[^1]);
            }
        }
    }

    /// <summary>Adds up how long each processor works during the action.</summary>
    private static double MeasureCpuMs(Action play)
    {
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        play();
        return (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds;
    }
}
