using System.Diagnostics;
using Lampwarren.Bench.Fighting;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench;

/// <summary>
/// "Fights [ID] [1|2]" plays boss fights without a screen: won, left, lost and thrown away in the middle of its patterns.
/// It fails when a fight can't be won or leaves anything behind. "Fights ID 1|2 FILE.png [FROM] [TO]" films one, a
/// picture each half second; a single moment is one large picture.
/// </summary>
public static class Fights
{
    private static readonly string[] All =
        ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins", "hellbat", "helldragon"];

    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : All;
        int[] diffs = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        if (args.Length > 2)
        {
            var from = args.Length > 3 ? float.Parse(args[3]) : 0;
            FightFilm.Write(ids[0], diffs[0], args[2], from, args.Length > 4 ? float.Parse(args[4]) : args.Length > 3 ? from : 45);
            return;
        }
        using var ring = new FightRing();
        var began = Stopwatch.StartNew();
        foreach (var id in ids)
            foreach (var diff in diffs)
                if (diff == 1 || !id.StartsWith("hell", StringComparison.Ordinal)) ring.Play(id, diff);
        Console.WriteLine($"{Clock.Time:0} s of fights in {began.Elapsed.TotalSeconds:0.0} s: {Clock.Time / began.Elapsed.TotalSeconds:0} times as fast");
        Environment.ExitCode = ring.Faults > 0 ? 1 : 0;
    }
}
