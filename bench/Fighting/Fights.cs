using System.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Fights [ID] [1|2]" plays boss fights without a screen: won, left, lost and thrown away in the middle of its patterns.
/// It fails when a fight can't be won or leaves anything behind. "Fights ID 1|2 FILE.png [FROM] [TO]" films one, a
/// picture each half second; a single moment is one large picture. With a folder in place of the file it takes one of each
/// thing that the boss does.
/// </summary>
public static class Fights
{
    internal static readonly string[] All =
        ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins", "hellbat", "helldragon"];

    /// <summary>When fights are broken off: early, late, and in the boss's rage.</summary>
    private static readonly float[] Moments = [4.2f, 7.1f, 10.4f, 14.3f, 19.6f, 36.9f, 41.2f, 47.7f];

    /// <summary>Returns 1 for normal and 2 for hard. The bosses of hell have only one difficulty.</summary>
    internal static int[] DifficultiesOf(string id) => id.StartsWith("hell", StringComparison.Ordinal) ? [1] : [1, 2];

    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : All;
        int[]? diffs = args.Length > 1 ? [int.Parse(args[1])] : null;
        if (args.Length > 2)
        {
            if (!args[2].EndsWith(".png", StringComparison.Ordinal))
            {
                FightFilm.WriteEach(ids[0], diffs![0], args[2]);
                return;
            }
            var from = args.Length > 3 ? float.Parse(args[3]) : 0;
            FightFilm.Write(ids[0], diffs![0], args[2], from, args.Length > 4 ? float.Parse(args[4]) : args.Length > 3 ? from : 45);
            return;
        }
        using var game = new HeadlessGame();
        var ring = new FightRing(game, CaveShots.OpenField(7));
        var began = Stopwatch.StartNew();
        foreach (var id in ids)
        {
            foreach (var diff in DifficultiesOf(id).Where(diff => diffs?.Contains(diff) != false))
            {
                var faults = new List<string>();
                Rand.SeedAll(diff);
                Console.WriteLine(ring.Play(id, diff, faults, Moments));
                foreach (var fault in faults.Distinct()) Console.WriteLine("    FAULT: " + fault);
                if (faults.Count > 0) Environment.ExitCode = 1;
            }
        }
        Console.WriteLine($"{Clock.Time.Seconds:0} s of fights in {began.Elapsed.TotalSeconds:0.0} s: {Clock.Time.Seconds / began.Elapsed.TotalSeconds:0} times as fast");
    }
}
