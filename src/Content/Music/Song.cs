namespace Lampwarren.Content.Music;

/// <summary>
/// A piece of music. The key is written like "F" or "Dm", and the tempo is in beats per minute. A step is the shortest note.
/// <paramref name="Echo"/> is the delay of the stereo echo in steps, or 0 for no echo. <paramref name="Loudness"/> is the measured
/// loudness of the instruments. <see cref="SongPlayer"/> divides by it, so that all songs are equally loud.
/// </summary>
public sealed record Song(string Name, string Key, float Tempo, int BeatsPerBar, int StepsPerBeat, float Echo, float Loudness,
    params Section[] Sections)
{
    public int StepsPerBar => BeatsPerBar * StepsPerBeat;

    public float StepSeconds => 60 / Tempo / StepsPerBeat;

    public int BarCount => Sections.Sum(s => Notation.SplitWords(s.Chords).Length);

    /// <summary>Length in seconds.</summary>
    public float LengthSeconds => BarCount * StepsPerBar * StepSeconds;

    /// <summary>Minor keys use the natural minor scale.</summary>
    public int[] GetScalePitchClasses()
    {
        var root = Harmony.ReadNoteName(Key).PitchClass;
        int[] steps = Key.EndsWith('m') ? [0, 2, 3, 5, 7, 8, 10] : [0, 2, 4, 5, 7, 9, 11];
        return [.. steps.Select(s => (s + root) % 12)];
    }
}
