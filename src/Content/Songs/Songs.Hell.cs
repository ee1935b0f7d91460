using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>C minor, 126 beats per minute, 4/4. The song is dark and fast, with many drums.</summary>
    private static Song CreateHellSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                c4--- g4- eb4- | d4 eb4 d4 c4 g3--- | c4--- ab4- eb4- | d4 eb4 d4 b3 g3--- |
                c4--- g4- eb4- | f4 g4 ab4- c5--- | db5-- c5 ab4- f4- | g4--- f4- d4- |
                """,
            answer = """
                eb4--- g4- c5- | d5-- c5 bb4- f4- | c5--- ab4- eb4- | bb4------ . |
                ab4- g4- f4- c5- | f4- ab4- db5--- | b4- d5- f5- d5- | c5------ . |
                """,
            contrast = """
                ab4---- g4 f4 g4 | eb4--- c4--- | f4---- eb4 db4 eb4 | c4------ . |
                ab4---- bb4 c5 ab4 | g4--- eb5--- | d5--- ab4--- | g4- b4- d5- f5- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 123 are three tones at the same time.
        //   b >        the bass note of the chord and a note that leads to the next chord
        // Drums: k is the kick drum, t the middle tom and u the low tom. Letters without a space sound together.
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            bassLine = new(LowBass, "b b . b b . b >", Volume: 0.7f, CentrePitch: 41),
            drums = new(DrumKit, "ku . t u k t u t", Volume: 0.75f),
            fiddles = new(Fiddles, "1 1 2 1 1 2 1 3", Volume: 0.36f, CentrePitch: 58),
            choir = new(Choir, "123-------", Volume: 0.6f, CentrePitch: 55);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("hell", Key: "Cm", Tempo: 126, BeatsPerBar: 4, StepsPerBeat: 2, Echo: 0, Loudness: 0.235f,
            new("Cm Cm Ab G Cm Fm Db G7", Volume: 0.85f, new(Cello, question, Volume: 1), bassLine, drums),
            new("Cm Bb Ab Eb/G Fm Db G7 Cm", Volume: 0.95f, new(Horn, answer, Volume: 0.9f), bassLine, drums, fiddles),
            new("Fm Cm/Eb Db Cm Fm Cm/G Dm7b5 G7", Volume: 0.8f, new(Cello, contrast, Volume: 1), new(LowBass, "b------ >", Volume: 0.6f, CentrePitch: 41),
                new(DrumKit, "u . . . t . . .", Volume: 0.7f), choir, new(Chime, "b-------", Volume: 0.3f, CentrePitch: 60)),
            new("Cm Cm Ab G Cm Fm Db G7", Volume: 1, new(Horn, question, Volume: 0.9f), new(Cello, "", Volume: 0.48f, IsSecondVoice: true), bassLine, drums,
                fiddles, choir),
            new("Cm Bb Ab Eb/G Fm Db G7 Cm", Volume: 1.1f, new(Horn, answer, Volume: 1), new(Cello, "", Volume: 0.56f, IsSecondVoice: true), bassLine,
                drums, fiddles, choir));
    }
}
