namespace Lampwarren.Content.Music;

/// <summary>Reads the notes of a <see cref="Line"/>.</summary>
internal static class Notation
{
    private const string Rest = ".";

    /// <summary>A note or a rest, with its place in the section or pattern.</summary>
    public readonly record struct NoteToken(string Text, int StartStep, int LengthSteps);

    public static string[] SplitWords(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Reads a melody, which must be as long as its section. Rests are left out.</summary>
    public static List<NoteToken> ReadMelody(Song song, string text, int sectionSteps)
    {
        var all = ReadTokens(song, text);
        var end = GetStepCount(all);
        if (end != sectionSteps) throw new FormatException($"{song.Name}: \"{text}\" has {end} steps, but its chords have {sectionSteps}");
        return [.. all.Where(t => t.Text != Rest)];
    }

    public static IEnumerable<NoteToken> ReadPattern(Song song, string text, int sectionSteps)
    {
        // Repeat the pattern until the section is full.
        var pattern = ReadTokens(song, text);
        var length = GetStepCount(pattern);
        if (length % song.StepsPerBar != 0)
            throw new FormatException($"{song.Name}: the pattern \"{text}\" has {length} steps, which isn't a whole number of bars");
        for (var from = 0; from < sectionSteps; from += length)
            foreach (var t in pattern)
                if (from + t.StartStep < sectionSteps && t.Text != Rest) yield return t with { StartStep = from + t.StartStep };
    }

    /// <summary>Returns the MIDI pitch of a note such as "f#5".</summary>
    public static int ReadPitch(string name)
    {
        var (pitchClass, length) = Harmony.ReadNoteName(name);
        var octave = name[length] - '0';
        return 12 * (octave + 1) + pitchClass;
    }

    private static int GetStepCount(List<NoteToken> tokens) => tokens[^1].StartStep + tokens[^1].LengthSteps;

    private static List<NoteToken> ReadTokens(Song song, string text)
    {
        // Example: "c4-- . = |" is a note of three steps, a rest of one step, a rest of a whole bar, and the end of a bar.
        var all = new List<NoteToken>();
        var step = 0;
        foreach (var word in SplitWords(text))
        {
            if (word == "|")
            {
                // "|" plays nothing. It only marks the end of a bar, so that a bar of the wrong length is found.
                if (step % song.StepsPerBar == 0) continue;
                throw new FormatException($"{song.Name}: bar {step / song.StepsPerBar + 1} of \"{text}\" ends at step {step % song.StepsPerBar}");
            }
            var isWholeBar = word == "=";
            var name = isWholeBar ? Rest : word.TrimEnd('-');
            // A note lasts one step, and one more for each "-" behind its name. A word that consists only of "-" makes the previous note longer.
            var isContinuation = name == "";
            var dashes = word.Length - name.Length;
            var steps = isContinuation ? dashes : 1 + dashes;
            if (isWholeBar) steps = song.StepsPerBar;
            if (isContinuation) all[^1] = all[^1] with { LengthSteps = all[^1].LengthSteps + steps };
            else all.Add(new NoteToken(name, step, steps));
            step += steps;
        }
        return all;
    }
}
