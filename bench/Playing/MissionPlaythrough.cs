using Lampwarren.Engine.Platform;
using Lampwarren.Game.World;
using Lampwarren.Tests.Rules;
using Lampwarren.Tests.Support;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// "Missions [SEED]" completes all missions in the cave with this seed and prints what the player owns after each. "Missions FIRST LAST" only
/// tests whether the missions can be completed, in every cave with a seed from FIRST to LAST in which a game can begin.
/// </summary>
[Command("Missions")]
public static class MissionPlaythrough
{
    public static void Run(string[] args)
    {
        var first = args.Length > 0 ? int.Parse(args[0]) : 7;
        var last = args.Length > 1 ? int.Parse(args[1]) : first;
        var isSingleCave = first == last;
        for (var seed = first; seed <= last; seed++)
        {
            // In a series, skip the caves in which no game begins, and print only the results.
            if (!isSingleCave && !CaveSeeds.CanBePlayed(seed)) continue;
            using var game = new HeadlessGame(seed);
            GameTables.Load();
            try
            {
                new MissionSimulation(TestSave.CreateInMemory(), seed).Run(isSingleCave ? Console.WriteLine : null);
                Console.WriteLine($"seed {seed}: all missions done");
            }
            catch (InvalidOperationException e)
            {
                Console.WriteLine($"seed {seed}: {e.Message}");
            }
        }
    }
}
