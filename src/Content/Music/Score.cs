using static Lampwarren.Content.Music.Notation;

namespace Lampwarren.Content.Music;

/// <summary>
/// Turns a song into the notes that are played, with the small unevenness and the swelling of a live band.
/// </summary>
public sealed class Score
{
    private readonly Song song;
    private readonly Random rnd = new(7);
    private readonly List<Note> notes = [];

    private Score(Song song) => this.song = song;

    public static List<Note> Read(Song song)
    {
        var score = new Score(song);
        var first = 0;
        foreach (var section in song.Form) first += score.Play(section, first);
        return score.notes;
    }

    /// <summary>Plays a section from a step on and tells how many steps it took.</summary>
    private int Play(Section section, int first)
    {
        var chords = Harmony.Steps(song, section.Chords);
        List<Note> tune = [];
        foreach (var line in section.Lines)
        {
            if (line.Below) notes.AddRange(Second(tune, line, chords, first));
            else if (line.Voice is Drums || line.Around > 0)
                foreach (var t in Figure(song, line.Notes, chords.Count))
                    foreach (var c in t.What)
                        notes.Add(Perform(t, line.Voice is Drums ? c : Pitch(chords, t, c, line.Around), false));
            else
            {
                tune = [.. Tune(song, line.Notes, chords.Count).Select(t => Perform(t, Notation.Pitch(t.What), true))];
                notes.AddRange(tune);
            }

            Note Perform(Token t, int pitch, bool isTune)
            {
                // The downbeat carries the bar; four bars swell and ebb like a breath.
                var inBar = t.At % song.StepsPerBar;
                var beat = inBar == 0 ? 1 : inBar % song.Steps == 0 ? 0.9f : 0.8f;
                var breath = 0.9f + 0.16f * MathF.Sin(MathF.PI * (t.At / (float)song.StepsPerBar % 4) / 4);
                var late = line.Voice is Drums ? 0 : 0.006f * rnd.NextSingle();
                var vol = section.Vol * line.Vol * beat * breath * (0.95f + 0.1f * rnd.NextSingle());
                return new Note((first + t.At) * song.StepTime + late, t.Steps * song.StepTime, pitch, vol, line.Voice, isTune);
            }
        }
        return chords.Count;
    }

    /// <summary>The pitch of one letter of a figure under the chord of its step.</summary>
    private int Pitch(List<Harmony> chords, Token t, char c, int around)
    {
        var chord = chords[t.At];
        if (char.IsDigit(c)) return chord.Tone(c - '1', around);
        var bass = Harmony.Near(chord.Bass, around);
        return c switch
        {
            'b' => bass,
            'o' => bass + 12,
            'q' when !chord.Tones.Contains((bass + 7) % 12) => bass + 12,
            'q' => bass + (bass > around ? -5 : 7),
            '>' => Towards(Harmony.Near(chords[(t.At + t.Steps) % chords.Count].Bass, around), bass, around),
            _ => throw new FormatException($"{song.Name}: \"{c}\" is no tone of a figure"),
        };
    }

    /// <summary>One step of the key before the next bass note, from the side on which the bass stands now.</summary>
    private int Towards(int next, int bass, int around)
    {
        if (next == bass) return bass + (bass > around ? -5 : 7);
        int side = next > bass ? -1 : 1, p = Step(next, side);
        return p == bass ? Step(next, -side) : p;
    }

    private int Step(int from, int by)
    {
        var scale = song.Scale();
        do from += by;
        while (!scale.Contains(from % 12));
        return from;
    }

    /// <summary>
    /// Under a chord tone the next chord tone at least a third below, under a passing note the third of the key.
    /// </summary>
    private IEnumerable<Note> Second(List<Note> tune, Line line, List<Harmony> chords, int first)
    {
        var scale = song.Scale();
        foreach (var n in tune)
        {
            var step = Math.Clamp((int)MathF.Round(n.Start / song.StepTime) - first, 0, chords.Count - 1);
            var allowed = chords[step].Tones.Contains(n.Pitch % 12) ? chords[step].Tones : scale;
            var p = n.Pitch - 3;
            while (!allowed.Contains(p % 12)) p--;
            yield return n with { Pitch = p, Vol = n.Vol * line.Vol, Voice = line.Voice, Tune = false };
        }
    }
}
