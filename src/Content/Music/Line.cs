namespace Lampwarren.Content.Music;

/// <summary>
/// What one instrument plays in a section. Notes are separated by spaces. A note lasts one step, and one more for each "-" after it. "." is a
/// rest of one step, "=" a rest of a whole bar. "|" marks the end of a bar. An error is reported if the bar has the wrong length.
/// <list type="bullet">
/// <item>A melody contains names of notes ("f#5--") for the whole section.</item>
/// <item>A pattern is repeated and follows the chords. It needs <paramref name="CentrePitch"/>, the MIDI pitch around which it is played.
/// "1" to "9" are the tones of the chord from the lowest upwards, "123" three at once. "b" is the bass note, "q" its fifth, "o" its octave, and
/// ">" a tone that leads to the bass note of the next chord.</item>
/// <item>Drums have a letter for each drum of the kit. They are repeated, too.</item>
/// <item><paramref name="IsSecondVoice"/>: the instrument accompanies the melody with lower notes that fit the chords. It needs no notes of its own.</item>
/// </list>
/// </summary>
public sealed record Line(Instrument Instrument, string Notes, float Volume, int CentrePitch = 0, bool IsSecondVoice = false)
{
    /// <summary>True for drums and for patterns that follow the chords. Only such patterns have a centre pitch.</summary>
    public bool IsRepeatedPattern => Instrument is Drums || CentrePitch > 0;
}
