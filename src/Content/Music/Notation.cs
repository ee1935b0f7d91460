namespace Lampwarren.Content.Music;

/// <summary>Reads the words that a <see cref="Line"/> is written in.</summary>
internal static class Notation
{
    public readonly record struct Token(string What, int At, int Steps);

    public static string[] Words(string text) =>
        text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>A tune: it must fill its section, and rests are left out.</summary>
    public static List<Token> Tune(Song song, string text, int steps)
    {
        var all = Read(song, text);
        var end = End(all);
        if (end != steps) throw new FormatException($"{song.Name}: \"{text}\" has {end} steps, its chords {steps}");
        return [.. all.Where(t => t.What != ".")];
    }

    /// <summary>A figure: whole bars, repeated until the section is full.</summary>
    public static IEnumerable<Token> Figure(Song song, string text, int steps)
    {
        var once = Read(song, text);
        var length = End(once);
        if (length % song.StepsPerBar != 0) throw new FormatException($"{song.Name}: the figure \"{text}\" has {length} steps");
        for (var from = 0; from < steps; from += length)
            foreach (var t in once)
                if (from + t.At < steps && t.What != ".") yield return t with { At = from + t.At };
    }

    /// <summary>The MIDI pitch of a note such as "f#5".</summary>
    public static int Pitch(string name)
    {
        int at = 0, c = Harmony.Class(name, ref at);
        return 12 * (name[at] - '0' + 1) + c;
    }

    private static int End(List<Token> tokens) => tokens[^1].At + tokens[^1].Steps;

    private static List<Token> Read(Song song, string text)
    {
        var all = new List<Token>();
        var at = 0;
        foreach (var word in Words(text))
        {
            if (word == "|")
            {
                if (at % song.StepsPerBar == 0) continue;
                throw new FormatException(
                    $"{song.Name}: bar {at / song.StepsPerBar + 1} of \"{text}\" ends at step {at % song.StepsPerBar}");
            }
            var what = word == "=" ? "." : word.TrimEnd('-');
            var steps = word == "=" ? song.StepsPerBar : word.Length - what.Length + (what == "" ? 0 : 1);
            if (what == "") all[^1] = all[^1] with { Steps = all[^1].Steps + steps };
            else all.Add(new Token(what, at, steps));
            at += steps;
        }
        return all;
    }
}
