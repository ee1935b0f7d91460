namespace Lampwarren.Content.Music;

/// <summary>A chord. Its bass note and its tones are pitch classes: semitones above C, 0 to 11.</summary>
public sealed record Harmony(int Bass, int[] Tones)
{
    private static readonly Dictionary<string, int[]> SemitonesAboveRoot = new()
    {
        // Major and minor chords: C and Cm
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

    /// <summary>Reads a chord such as "Am7", or "C/E" for a chord with another bass note.</summary>
    public static Harmony Parse(string symbol)
    {
        var halves = symbol.Split('/');
        var (root, nameLength) = ReadNoteName(halves[0]);
        var bass = halves.Length > 1 ? ReadNoteName(halves[1]).PitchClass : root;
        var kind = halves[0][nameLength..];
        return new Harmony(bass, [.. SemitonesAboveRoot[kind].Select(t => (t + root) % 12)]);
    }

    public static List<Harmony> GetChordOfEachStep(Song song, string chords)
    {
        var steps = new List<Harmony>();
        foreach (var bar in Notation.SplitWords(chords))
        {
            var chordsOfBar = bar.Split(',').Select(Parse).ToArray();
            for (var i = 0; i < song.StepsPerBar; i++) steps.Add(chordsOfBar[i * chordsOfBar.Length / song.StepsPerBar]);
        }
        return steps;
    }

    /// <summary>Reads the note at the beginning of a text: a letter with its sharps (#) and flats (b). Also returns the length of its name.</summary>
    public static (int PitchClass, int NameLength) ReadNoteName(string text)
    {
        // The position of a letter in this text is its pitch class.
        var pitchClass = "c d ef g a b".IndexOf(char.ToLowerInvariant(text[0]));
        var length = 1;
        for (; length < text.Length && text[length] is '#' or 'b'; length++) pitchClass += text[length] == '#' ? 1 : -1;
        return ((pitchClass + 12) % 12, length);
    }

    /// <summary>Returns the MIDI pitch that belongs to a pitch class and is nearest to the pitch <paramref name="centrePitch"/>.</summary>
    public static int GetPitchNear(int pitchClass, int centrePitch) => centrePitch - 6 + ((pitchClass - centrePitch + 6) % 12 + 12) % 12;

    /// <summary>Returns the MIDI pitch of a tone of the chord. Tone 0 is the lowest one that is played.</summary>
    public int GetPitchOfTone(int toneIndex, int centrePitch)
    {
        // The chord C-E-G can also be played as E-G-C or G-C-E. Choose its lowest tone so that the chord is near the centre pitch. Then the
        // instruments move in small steps from chord to chord. The candidates for the lowest tone are all tones of the
        // chord, each once a little below the centre and once an octave above that.
        const int semitonesBelowCentre = 5, semitonesPerOctave = 12, harshPenalty = 6;
        var candidates = Tones.Select(tone => GetPitchNear(tone, centrePitch - semitonesBelowCentre))
            .SelectMany(pitch => new[] { pitch, pitch + semitonesPerOctave });
        var lowest = candidates.MinBy(candidate =>
        {
            // A semitone among the three lowest tones sounds harsh. Accept that only if all other candidates are much farther from the centre.
            int[] lowestThree = [.. GetChordPitchesFrom(candidate).Take(3)];
            var isHarsh = lowestThree[1] - lowestThree[0] == 1 || lowestThree[2] - lowestThree[1] == 1;
            return Math.Abs(lowestThree.Average() - centrePitch) + (isHarsh ? harshPenalty : 0);
        });
        return GetChordPitchesFrom(lowest).ElementAt(toneIndex);
    }

    /// <summary>Returns all tones of the chord in ascending order, without end.</summary>
    private IEnumerable<int> GetChordPitchesFrom(int lowestPitch)
    {
        for (var pitch = lowestPitch; ; pitch++)
            if (Array.IndexOf(Tones, pitch % 12) >= 0) yield return pitch;
    }
}
