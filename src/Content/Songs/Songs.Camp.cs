using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>F major, 100 beats per minute, 3/4. A waltz that sounds like a lullaby.</summary>
    private static Song CreateCampSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                a4--- c5- | f5-- e5 d5- | d5-- c5 bb4- | c5--- g4- |
                a4--- c5- | d5-- c5 d5- | f5--- d5- | e5----- |
                """,
            answer = """
                a4--- c5- | f5-- g5 a5- | bb5-- a5 g5- | a5--- f5- |
                g5-- f5 d5- | c5- e5- g5- | f5----- | ---- .- |
                """,
            contrast = """
                d5- f5- d5- | c5--- a4- | bb4- d5- bb4- | a4----- |
                d5- f5- g5- | a5-- g5 f5- | g5- f5- d5- | e5--- c5- |
                """,
            bridge = """
                c5--- e5- | d5--- f5- | bb4-- c5 d5- | c5--- g4- |
                f5- d5- bb4- | db5--- bb4- | c5- a4- f4- | g4--- c5- |
                """,
            questionAgain = """
                a4- bb4 a4 c5- | f5-- e5 d5- | d5 eb5 d5 c5 bb4- | c5--- g4- |
                a4- bb4 a4 c5- | d5- f5 e5 d5- | f5-- g5 f5 d5 | e5--- c5- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 12 are two tones at the same time.
        //   b > =      the bass note of the chord, a note that leads to the next chord, and a rest of a whole bar
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            bassLine = new(Bass, "b----- | b--- >-", Volume: 0.6f, CentrePitch: 43),
            waltzHarp = new(Harp, ".- 12- 23-", Volume: 0.42f, CentrePitch: 62),
            rockingHarp = new(Harp, "1 2 3 4 3 2", Volume: 0.38f, CentrePitch: 60),
            fluteReply = new(Flute, "= = = .- 2 3 4 3 = = = .- 4 3 2 1", Volume: 0.35f, CentrePitch: 72);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("camp", Key: "F", Tempo: 100, BeatsPerBar: 3, StepsPerBeat: 2, Echo: 0, Loudness: 0.167f,
            new("F Dm Bb C7 F/A Bb Gm7 C7", Volume: 0.8f, new(MusicBox, question, Volume: 0.9f), waltzHarp, bassLine, fluteReply),
            new("F Dm Bb F/A Gm7 C7 F F", Volume: 0.9f, new(Flute, answer, Volume: 0.75f), waltzHarp, bassLine,
                new(Strings, "123-----", Volume: 0.4f, CentrePitch: 58)),
            new("Bb F/A Gm7 F Bb F/A Gm7 C7", Volume: 0.85f, new(Clarinet, contrast, Volume: 0.75f), rockingHarp, bassLine),
            new("Am7 Dm7 Gm7 C7 Bb Bbm6 F/C C7", Volume: 0.85f, new(Ocarina, bridge, Volume: 0.75f), rockingHarp,
                new(Bass, "b-----", Volume: 0.5f, CentrePitch: 43), new(Strings, "123-----", Volume: 0.5f, CentrePitch: 58)),
            new("F Dm Bb C7 F/A Bb Gm7 C7", Volume: 0.9f, new(MusicBox, questionAgain, Volume: 0.9f), new(Clarinet, "", Volume: 0.4f, IsSecondVoice: true),
                waltzHarp, bassLine, fluteReply),
            new("F Dm Bb F/A Gm7 C7 F F", Volume: 1, new(Flute, answer, Volume: 0.75f), new(MusicBox, "", Volume: 0.32f, IsSecondVoice: true),
                rockingHarp, bassLine, new(Strings, "123-----", Volume: 0.45f, CentrePitch: 58)));
    }
}
