namespace Lampwarren.Content.Music;

/// <summary>
/// What one instrument plays in a section. A token sounds one step and each "-" behind it one more; "." rests, "=" for
/// a whole bar; "|" must stand at the end of a bar.
/// <list type="bullet">
/// <item>Tune: notes by name ("f#5--"), written out for the whole section.</item>
/// <item>Figure (<paramref name="Around"/> set): repeats and follows the chords. "1" to "9" are chord tones upwards from
/// the one nearest below that pitch, "b" the bass note, "q" its fifth, "o" its octave, ">" a step towards the next bass
/// note; "123" sounds together.</item>
/// <item>Drums: one letter for each drum of the kit, repeated.</item>
/// <item><paramref name="Below"/>: a second voice under the tune, in chord tones or thirds.</item>
/// </list>
/// </summary>
public sealed record Line(Instrument Voice, string Notes, float Vol, int Around = 0, bool Below = false);
