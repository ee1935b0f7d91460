using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>F sharp minor, 92 beats per minute, 4/4. The instruments answer each other softly, like distant lights.</summary>
    private static Song CreateCrystalSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                f#5--- c#5--- | d5-- c#5 a4--- | b4- c#5- d5--- | c#5------ . |
                f#5--- a5--- | f#5-- e5 d5--- | b4- d5- g5--- | f5--- g#5--- |
                """,
            answer = """
                a5-- g#5 f#5--- | g#5-- f#5 e5--- | f#5-- e5 d5--- | e5------ . |
                d5- f#5- b5--- | b5- a5- g5--- | g#5- f5- c#5--- | f#5------ . |
                """,
            ending = """
                f#5--- c#5--- | d5-- c#5 a4--- | b4- c#5- d5--- | c#5------ . |
                d5- f#5- b5--- | b5- a5- g5--- | g#5- f5- c#5--- | f#5------ . |
                """,
            contrast = """
                a5------- | g#5--- b5--- | a5-- g#5 f#5--- | e5------- |
                f#5--- a5--- | b5--- g#5--- | d6-- c#6 b5--- | c#6--- b5--- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 123 are three tones at the same time.
        //   b >        the bass note of the chord and a note that leads to the next chord
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            musicBox = new(MusicBox, "1 3 2 4 3 5 4 3", Volume: 0.2f, CentrePitch: 66),
            choir = new(Choir, "123-------", Volume: 0.46f, CentrePitch: 58),
            bassLine = new(Bass, "b----- >-", Volume: 0.55f, CentrePitch: 43),
            // Almost the same as bassLine, but the bass note of the third chord is held for the whole bar.
            slowBassLine = bassLine with { Notes = "b----- >- | b----- >- | b------- | b----- >- | b----- >- | b----- >- | b----- >- | b----- >-" };
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("crystal", Key: "F#m", Tempo: 92, BeatsPerBar: 4, StepsPerBeat: 2, Echo: 3, Loudness: 0.193f,
            new("F#m D Bm C#7 F#m D G C#7", Volume: 0.8f, new(Voice, question, Volume: 0.8f), musicBox, new(Bass, "b-------", Volume: 0.5f, CentrePitch: 43)),
            new("F#m E D A/C# Bm G C#7 F#m", Volume: 0.9f, new(Glass, answer, Volume: 1), musicBox, choir, bassLine),
            new("D E F#m A D E Bm C#7", Volume: 1.05f, new(Flute, contrast, Volume: 0.75f), new(Harp, "1 2 3 4 5 4 3 2", Volume: 0.36f, CentrePitch: 62),
                choir, slowBassLine, new(Chime, "b-------", Volume: 0.35f, CentrePitch: 66)),
            new("F#m D Bm C#7 Bm G C#7 F#m", Volume: 0.9f, new(Glass, ending, Volume: 1), new(Voice, "", Volume: 0.36f, IsSecondVoice: true), musicBox,
                choir, bassLine));
    }
}
