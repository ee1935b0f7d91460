using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>B minor, 120 beats per minute, 3/4. A dance for the queen of the hive.</summary>
    private static Song CreateQueenSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                f#5- g5 f#5 b5--- f#5--- | g5----- f#5- e5- g5- | f#5----- e5- c#5- a#4- | b4--- d5--- f#5--- |
                b5----- a5- g5- d5- | g5----- f#5- e5- b4- | e5- g5- c#5--- e5--- | f#5------- a#4--- |
                """,
            answer = """
                f#5- g5 f#5 b5--- f#5--- | a5----- g5- e5- c#5- |
                f#5- g5 a5 d6--- a5--- | b5----- g5- a5- b5- |
                g5- a5 b5 e5--- g5--- | f#5----- d5- b4- d5- |
                c#5- d5 e5 a#4--- c#5--- | b4---------- . |
                """,
            contrast = """
                a5------- f#5- d5- | e5------- c#5- a4- | d5- e5 f#5 b5------- | a5------- c#5- f#5- |
                g5- a5 b5 d6------- | a5------- f#5--- | g5--- e5--- b4--- | a#4--- c#5--- e5--- |
                """,
            bridge = """
                f#5- g5 a5 d6------- | c#6----- a5- e5- a5- | b5----- f#5- d5- f#5- | a5------- f#5--- |
                b5- a5 g5 d5--- g5--- | f#5- e5 d5 b4--- d5--- | c#5- e5- g5--- b5--- | a#5------- f#5--- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 123 are three tones at the same time.
        //   b q >      the bass note of the chord, its fifth, and a note that leads to the next chord
        // Drums: k is the kick drum and s the snare.
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            fiddles = new(Fiddles, "123- 12 12 123- 123- 123- 123-", Volume: 0.36f, CentrePitch: 60),
            timpani = new(Timpani, "b--- .-- b b- q-", Volume: 0.5f, CentrePitch: 45),
            bassLine = new(LowBass, "b--- b--- b- >-", Volume: 0.65f, CentrePitch: 43),
            drums = new(DrumKit, "k- s s s- k- s- s-", Volume: 0.65f),
            strings = new(Strings, "123-----------", Volume: 0.6f, CentrePitch: 59);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("bossQueen", Key: "Bm", Tempo: 120, BeatsPerBar: 3, StepsPerBeat: 4, Echo: 0, Loudness: 0.236f,
            new("Bm Em F#7 Bm G Em C#m7b5 F#7", Volume: 0.9f, new(Trumpet, question, Volume: 0.9f), fiddles, timpani, bassLine, drums),
            new("Bm A7 D G Em Bm/F# F#7 Bm", Volume: 1, new(Trumpet, answer, Volume: 0.9f), new(Horn, "", Volume: 0.44f, IsSecondVoice: true), fiddles,
                timpani, bassLine, drums),
            new("D A/C# Bm F#m G D/F# Em F#7", Volume: 0.8f, new(Flute, contrast, Volume: 0.85f),
                new(Harp, "1 2 3 4 5 4 3 2 3 4 3 2", Volume: 0.34f, CentrePitch: 62), strings, new(LowBass, "b------- >---", Volume: 0.55f, CentrePitch: 43)),
            new("D A/C# Bm F#m G Bm Em6 F#7", Volume: 0.95f, new(Horn, bridge, Volume: 0.95f),
                new(Harp, "1 2 3 4 5 4 3 2 3 4 3 2", Volume: 0.34f, CentrePitch: 62), strings, timpani, bassLine, drums),
            new("Bm Em F#7 Bm G Em C#m7b5 F#7", Volume: 1, new(Horn, question, Volume: 0.95f), new(Hum, "13-----------", Volume: 0.6f, CentrePitch: 50),
                fiddles, timpani, bassLine, drums),
            new("Bm A7 D G Em Bm/F# F#7 Bm", Volume: 1.1f, new(Trumpet, answer, Volume: 0.95f), new(Horn, "", Volume: 0.48f, IsSecondVoice: true),
                fiddles, strings, timpani, bassLine, drums));
    }
}
