using System.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Fights [ID [1|2]]" plays boss fights without drawing them, on normal (1) or hard (2). The hero wins against each boss once. Further fights
/// are interrupted at different moments: he leaves, faints or teleports away. It fails when a fight can't be won or leaves anything behind.
/// "Fights ID 1|2 FILE.png [FROM [TO]]" writes a sheet with a picture for each half second between these times. With FROM alone it
/// writes one large picture. "Fights ID 1|2 DIR" writes a picture of each state of the boss.
/// </summary>
[Command("Fights")]
public static class BossFightTest
{
    internal static readonly string[] AllBossIds =
        ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins", "hellbat", "helldragon"];

    /// <summary>Seconds after which fights are interrupted: early, late, and in the boss's enraged phase.</summary>
    private static readonly float[] SecondsUntilHeroInterruptsFight = [4.2f, 7.1f, 10.4f, 14.3f, 19.6f, 36.9f, 41.2f, 47.7f];

    /// <summary>Returns the difficulties of a boss: 1 is normal, 2 is hard. The bosses of hell have only one.</summary>
    internal static int[] GetDifficulties(string bossId) => bossId.StartsWith("hell", StringComparison.Ordinal) ? [1] : [1, 2];

    public static void Run(string[] args)
    {
        if (args.Length > 2)
        {
            WritePictures(bossId: args[0], difficulty: int.Parse(args[1]), path: args[2], fromAndToSeconds: Array.ConvertAll(args[3..], float.Parse));
            return;
        }
        string[] ids = args.Length > 0 ? [args[0]] : AllBossIds;
        int? onlyDiff = args.Length > 1 ? int.Parse(args[1]) : null;
        using var game = new HeadlessGame();
        var ring = new FightRing(game, CavePictures.OpenField(seed: 7));
        var began = Stopwatch.StartNew();
        foreach (var id in ids)
        {
            foreach (var diff in GetDifficulties(id).Where(diff => onlyDiff == null || diff == onlyDiff))
            {
                // Each fight that the hero can't win is a fault, and each thing that a fight leaves behind.
                var faults = new List<string>();
                Rand.SeedAll(diff);
                Console.WriteLine(ring.PlayFightsAndSummarizeFirst(id, diff, faults, SecondsUntilHeroInterruptsFight));
                foreach (var fault in faults.Distinct()) Console.WriteLine("    FAULT: " + fault);
                if (faults.Count > 0) Environment.ExitCode = 1;
            }
        }
        var (played, passed) = (Clock.Time.Seconds, began.Elapsed.TotalSeconds);
        Console.WriteLine($"{played:0} s of fights in {passed:0.0} s: {played / passed:0} times as fast");
    }

    private static void WritePictures(string bossId, int difficulty, string path, float[] fromAndToSeconds)
    {
        if (!path.EndsWith(".png", StringComparison.Ordinal))
        {
            BossFightFilm.WritePictureOfEachState(bossId, difficulty, path);
            return;
        }
        var (from, to) = fromAndToSeconds switch
        {
            [] => (0f, 45f),
            [var only] => (only, only),
            [var first, var last, ..] => (first, last),
        };
        BossFightFilm.WritePictureSheet(bossId, difficulty, path, from, to);
    }
}
