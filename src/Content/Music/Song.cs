namespace Lampwarren.Content.Music;

/// <summary>
/// A piece of music as notes: its key ("F", "Dm"), beats a minute, beats a bar, steps a beat and its sections in order.
/// <paramref name="Echo"/> is the time of the stereo echo in steps, 0 for none; <paramref name="Level"/> how loud the band plays
/// it, which the player evens out.
/// </summary>
public sealed record Song(string Name, string Key, float Tempo, int Beats, int Steps, float Echo, float Level, params Section[] Form)
{
    public int StepsPerBar => Beats * Steps;

    /// <summary>Seconds.</summary>
    public float StepTime => 60 / Tempo / Steps;

    public int Bars => Form.Sum(s => Notation.Words(s.Chords).Length);

    /// <summary>Seconds.</summary>
    public float Length => Bars * StepsPerBar * StepTime;

    /// <summary>The seven pitch classes of the key; minor keys take the natural sixth and seventh.</summary>
    public int[] Scale()
    {
        int at = 0, root = Harmony.Class(Key, ref at);
        int[] steps = Key.EndsWith('m') ? [0, 2, 3, 5, 7, 8, 10] : [0, 2, 4, 5, 7, 9, 11];
        return [.. steps.Select(s => (s + root) % 12)];
    }
}
