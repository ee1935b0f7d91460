using System.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Fights [ID [1|2]]" plays boss fights without drawing them: until the hero wins, and then broken off at several moments, because he
/// leaves, faints or teleports away. It fails when a fight can't be won or leaves anything behind.
/// "Fights ID 1|2 FILE.png [FROM [TO]]" writes a sheet with a picture for each half second between these times. With FROM alone it
/// writes one large picture. "Fights ID 1|2 DIR" writes a picture of each state of the boss.
/// </summary>
public static class Fights
{
    internal static readonly string[] AllBosses =
        ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins", "hellbat", "helldragon"];

    /// <summary>Seconds after which fights are broken off: early, late, and in the boss's enraged phase.</summary>
    private static readonly float[] BreakOffTimes = [4.2f, 7.1f, 10.4f, 14.3f, 19.6f, 36.9f, 41.2f, 47.7f];

    /// <summary>Returns 1 for normal and 2 for hard. The bosses of hell have only one difficulty.</summary>
    internal static int[] GetDifficulties(string id) => id.StartsWith("hell", StringComparison.Ordinal) ? [1] : [1, 2];

    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : AllBosses;
        int[]? diffs = args.Length > 1 ? [int.Parse(args[1])] : null;
        if (args.Length > 2)
        {
            if (!args[2].EndsWith(".png", StringComparison.Ordinal))
            {
                FightFilm.WriteEachState(ids[0], diffs![0], args[2]);
                return;
            }
            // Without times the sheet shows the first 45 seconds.
            var from = args.Length > 3 ? float.Parse(args[3]) : 0;
            var to = args.Length > 3 ? from : 45;
            if (args.Length > 4) to = float.Parse(args[4]);
            FightFilm.WriteSheet(ids[0], diffs![0], args[2], from, to);
            return;
        }
        using var game = new HeadlessGame();
        var ring = new FightRing(game, CaveShots.OpenField(7));
        var began = Stopwatch.StartNew();
        foreach (var id in ids)
        {
            foreach (var diff in GetDifficulties(id).Where(diff => diffs?.Contains(diff) != false))
            {
                var faults = new List<string>();
                Rand.SeedAll(diff);
                Console.WriteLine(ring.Play(id, diff, faults, BreakOffTimes));
                foreach (var fault in faults.Distinct()) Console.WriteLine("    FAULT: " + fault);
                if (faults.Count > 0) Environment.ExitCode = 1;
            }
        }
        Console.WriteLine($"{Clock.Time.Seconds:0} s of fights in {began.Elapsed.TotalSeconds:0.0} s: {Clock.Time.Seconds / began.Elapsed.TotalSeconds:0} times as fast");
    }
}
