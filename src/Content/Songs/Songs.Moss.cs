using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>G major with a raised fourth, 112 beats per minute, 4/4. The song sounds like quiet steps on wet leaves.</summary>
    private static Song CreateMossSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                d5 . g5 a5 b5-- a5 | g5 . a5 g5 e5-- c#5 | e5 . d5 e5 g5-- e5 | f#5- e5 f#5 a5--- |
                d5 . g5 a5 b5-- a5 | b5 . a5 b5 d6-- b5 | c6 . b5 a5 e5-- g5 | f#5- e5- d5--- |
                """,
            answer = """
                d5 . g5 a5 b5-- a5 | g5 . a5 g5 e5-- c#5 | e5-- d5 c5-- b4 | eb5-- d5 c5--- |
                b4 d5 g5 a5 b5-- a5 | a5 . f#5 e5 c5-- d5 | g5 . . b4 d5 . g5- | ---- .--- |
                """,
            contrast = """
                e5--- g5--- | f#5--- d5--- | e5-- d5 c5--- | d5---- b4-- |
                c5--- e5--- | g5-- f#5 e5--- | c#5--- e5- g5- | a5----- f#5- |
                """,
            bridge = """
                e5--- b5--- | a5--- f#5--- | g5-- f#5 e5--- | d5------- |
                c5- e5- a5--- | b5- a5- g5--- | e5--- g5--- | f#5--- a5--- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 123 are three tones at the same time.
        //   b q >      the bass note of the chord, its fifth, and a note that leads to the next chord
        // Drums: x is the shaker.
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            plucking = new(Pizz, "b . 3 . q . 3 .", Volume: 0.5f, CentrePitch: 50),
            kalimba = new(Kalimba, ". . 5 . . 4 . 6", Volume: 0.18f, CentrePitch: 67),
            bassLine = new(Bass, "b--- . . >-", Volume: 0.55f, CentrePitch: 43),
            drums = new(DrumKit, "x . x x . x x .", Volume: 0.3f);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("moss", Key: "G", Tempo: 112, BeatsPerBar: 4, StepsPerBeat: 2, Echo: 3, Loudness: 0.164f,
            new("G A7/G Cmaj7 D G Em7 Am7 D7", Volume: 0.8f, new(Clarinet, question, Volume: 0.8f), plucking, kalimba),
            new("G A7/G Cmaj7 Cm6 G/D D7 G G", Volume: 0.9f, new(Clarinet, answer, Volume: 0.8f), new(Pizz, "", Volume: 0.48f, IsSecondVoice: true),
                plucking, kalimba, bassLine, drums),
            new("Em Bm7 C G/B Am7 Em7 A7 D7", Volume: 0.8f, new(Flute, contrast, Volume: 0.8f), new(Harp, "1 2 3 4 5 4 3 2", Volume: 0.34f, CentrePitch: 60),
                new(Bass, "b-------", Volume: 0.5f, CentrePitch: 43)),
            new("Em Bm7 C G/B Am7 G/B C D7", Volume: 1, new(Flute, bridge, Volume: 0.85f), new(Clarinet, "", Volume: 0.44f, IsSecondVoice: true),
                new(Harp, "1 2 3 4 5 4 3 2", Volume: 0.34f, CentrePitch: 60), bassLine, new(Strings, "123-------", Volume: 0.4f, CentrePitch: 60), drums),
            new("G A7/G Cmaj7 Cm6 G/D D7 G G", Volume: 0.95f, new(Kalimba, answer, Volume: 0.95f),
                new(Clarinet, "", Volume: 0.4f, IsSecondVoice: true), plucking, kalimba, bassLine, drums));
    }
}
