using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>E major, 72 beats per minute, 4/4. The song is very calm and sounds cold.</summary>
    private static Song CreateIceSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                b4-- e5 f#5- g#5- | c#6---- b5 a5 g#5 | b5-- g#5 e5--- | g#5------ . |
                a4-- c#5 d#5- e5- | f#5--- d#5--- | e5-- c#5 b4- a4- | b4------ . |
                """,
            contrast = """
                g#5-- a5 g#5--- | e5-- f#5 e5--- | c#5-- e5 a5--- | b5------ . |
                c#6-- b5 g#5--- | a5-- g#5 e5--- | c5--- e5- f#5- | d#5--- f#5--- |
                """,
            answer = """
                b4-- e5 f#5- g#5- | c#6-- b5 a5- g#5- | b5-- g#5 e5--- | g#5-- f#5 e5--- |
                a5-- g#5 f#5- e5- | d#5-- e5 f#5- b4- | e5------- | ------- . |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 123 are three tones at the same time.
        //   b =        the bass note of the chord and a rest of a whole bar
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            choir = new(Choir, "123-------", Volume: 0.42f, CentrePitch: 59),
            musicBox = new(MusicBox, ".--- 5 .- 6 | .- 4 .---- | .----- 7 . | .--- 5 .--", Volume: 0.18f, CentrePitch: 66),
            bassLine = new(Bass, "b-------", Volume: 0.5f, CentrePitch: 43),
            distantGlass = new(Glass, "= = = . 3 4- 5--- = = = . 5 4- 3---", Volume: 0.24f, CentrePitch: 74);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("ice", Key: "E", Tempo: 72, BeatsPerBar: 4, StepsPerBeat: 2, Echo: 3, Loudness: 0.147f,
            new("Emaj7 Amaj7 E C#m7 Amaj7 G#m7 F#m7 B7", Volume: 0.85f, new(Glass, question, Volume: 0.9f), choir, musicBox, distantGlass),
            new("C#m7 Amaj7 F#m7 G#m7 C#m7 Amaj7 Am6 B7", Volume: 0.9f, new(Flute, contrast, Volume: 0.65f), choir,
                new(Harp, "1- 2- 3- 4-", Volume: 0.34f, CentrePitch: 59), bassLine, musicBox),
            new("Emaj7 Amaj7 E/G# C#m7 F#m7 B7 E E", Volume: 1, new(Glass, answer, Volume: 0.95f), new(Flute, "", Volume: 0.21f, IsSecondVoice: true),
                choir, musicBox, bassLine));
    }
}
