using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>A minor with a raised seventh, 84 beats per minute, 4/4. The song sounds like a long journey.</summary>
    private static Song CreateDesertSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                a4----- b4 c5 | e5---- d5 c5 b4 | c5-- d5 c5--- | b4----- .- |
                a4----- b4 c5 | g5---- f5 e5 d5 | f5-- e5 d5--- | e5----- g#4 b4 |
                """,
            answer = """
                c5-- d5 e5--- | d5-- b4 g4--- | a4-- c5 f5--- | e5------ . |
                f5- e5 d5 a4--- | c5- b4 a4 e5--- | d5 c5 b4- g#4--- | a4------ . |
                """,
            ending = """
                a4----- b4 c5 | e5---- d5 c5 b4 | c5-- d5 c5--- | b4----- .- |
                f5- e5 d5 a4--- | c5- b4 a4 e5--- | d5 c5 b4- g#4--- | a4------ . |
                """,
            contrast = """
                a5---- g5 f5 c5 | b4-- d5 g5--- | e5-- f5 g5--- | e5------ . |
                a5---- g5 f5 a5 | b5-- a5 g5--- | g#5--- b4 c5 d5 e5 | f5 e5 d5 e5 b4--- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 13 are two tones at the same time.
        //   b > =      the bass note of the chord, a note that leads to the next chord, and a rest of a whole bar
        // Drums: x is the shaker, d the high tom and u the low tom.
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            lute = new(Lute, "b- 3 2 . 3 2 3", Volume: 0.25f, CentrePitch: 52),
            drums = new(DrumKit, "u . x d . x d x", Volume: 0.42f),
            choir = new(Choir, "13-------", Volume: 0.5f, CentrePitch: 55),
            bassLine = new(Bass, "b----- >-", Volume: 0.55f, CentrePitch: 43),
            // Almost the same as bassLine, but the bass notes of the third and the last chord are held for the whole bar.
            slowBassLine = bassLine with { Notes = "b----- >- | b----- >- | b------- | b----- >- | b----- >- | b----- >- | b----- >- | b-------" },
            harp = new(Harp, "= = = .- 1 2 3 4 3- = = = .- 4 3 2 3 1-", Volume: 0.5f, CentrePitch: 66);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("desert", Key: "Am", Tempo: 84, BeatsPerBar: 4, StepsPerBeat: 2, Echo: 3, Loudness: 0.173f,
            new("Am Am F E Am C Dm E7", Volume: 0.8f, new(Ocarina, question, Volume: 0.85f), lute, choir, harp),
            new("Am G F C/E Dm Am/C E7 Am", Volume: 0.95f, new(Ocarina, answer, Volume: 0.85f), lute, choir, bassLine, drums),
            new("F G C Am F G E E7", Volume: 1.05f, new(Reed, contrast, Volume: 0.8f), new(Lute, "1 2 3 4 3 2 3 2", Volume: 0.24f, CentrePitch: 57),
                new(Strings, "123-------", Volume: 0.5f, CentrePitch: 58), slowBassLine, drums),
            new("Am Am F E Dm Am/C E7 Am", Volume: 0.85f, new(Lute, ending, Volume: 1), new(Ocarina, "", Volume: 0.4f, IsSecondVoice: true),
                new(Harp, "b- . 3- . 2-", Volume: 0.35f, CentrePitch: 52), choir, bassLine, drums));
    }
}
