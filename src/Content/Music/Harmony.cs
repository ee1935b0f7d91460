namespace Lampwarren.Content.Music;

/// <summary>A chord by its symbol: bass note and tones as pitch classes (C = 0).</summary>
public sealed record Harmony(int Bass, int[] Tones)
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["dim"] = [0, 3, 6],
        ["aug"] = [0, 4, 8],
        ["5"] = [0, 7],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["7sus4"] = [0, 5, 7, 10],
        ["m7b5"] = [0, 3, 6, 10],
        ["dim7"] = [0, 3, 6, 9],
        ["add9"] = [0, 2, 4, 7],
        ["madd9"] = [0, 2, 3, 7],
    };

    /// <summary>Reads "Am7", or "C/E" for a chord over another bass note.</summary>
    public static Harmony Of(string symbol)
    {
        var halves = symbol.Split('/');
        int at = 0, root = Class(halves[0], ref at), zero = 0;
        var bass = halves.Length > 1 ? Class(halves[1], ref zero) : root;
        return new Harmony(bass, [.. Kinds[halves[0][at..]].Select(t => (t + root) % 12)]);
    }

    /// <summary>The chord of every step of a section.</summary>
    public static List<Harmony> Steps(Song song, string chords)
    {
        var steps = new List<Harmony>();
        foreach (var bar in Notation.Words(chords))
        {
            var here = bar.Split(',').Select(Of).ToArray();
            for (var i = 0; i < song.StepsPerBar; i++) steps.Add(here[i * here.Length / song.StepsPerBar]);
        }
        return steps;
    }

    /// <summary>Reads a letter and its sharps and flats.</summary>
    public static int Class(string s, ref int at)
    {
        var c = "c d ef g a b".IndexOf(char.ToLowerInvariant(s[at++]));
        for (; at < s.Length && s[at] is '#' or 'b'; at++) c += s[at] == '#' ? 1 : -1;
        return (c + 12) % 12;
    }

    /// <summary>The pitch of a class in the octave that ends just below <paramref name="around"/> + 6.</summary>
    public static int Near(int c, int around) => around - 6 + ((c - around + 6) % 12 + 12) % 12;

    /// <summary>
    /// The chord tones upwards in close position, in the inversion nearest to a pitch: so voices move in small steps.
    /// Inversions with a semitone among the three lowest tones rub, so they come last.
    /// </summary>
    public int Tone(int n, int around)
    {
        var low = Tones.SelectMany(t => new[] { Near(t, around - 5), Near(t, around - 5) + 12 }).MinBy(l =>
        {
            int[] three = [.. Stack(l).Take(3)];
            var rubs = three[1] - three[0] == 1 || three[2] - three[1] == 1;
            return Math.Abs(three.Average() - around) + (rubs ? 6 : 0);
        });
        return Stack(low).ElementAt(n);
    }

    private IEnumerable<int> Stack(int low)
    {
        for (var p = low; ; p++)
            if (Array.IndexOf(Tones, p % 12) >= 0) yield return p;
    }
}
