using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>D major, 132 beats per minute, 4/4 in triplets. The song sounds like bees that hum while they work.</summary>
    private static Song CreateHiveSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                d5- e5 f#5- a5 b5-- a5-- | f#5- e5 d5- e5 f#5----- |
                g5- f#5 g5- b5 d6-- b5-- | a5- g5 e5- c#5 e5----- |
                d5- e5 f#5- a5 b5-- a5-- | b5- a5 f#5- d5 f#5----- |
                e5- f#5 g5- e5 b4-- d5-- | c#5- d5 e5- g5 e5----- |
                """,
            answer = """
                d5- e5 f#5- a5 b5-- a5-- | f#5- e5 d5- e5 f#5----- |
                g5- a5 b5- g5 d6-- b5-- | bb5- a5 g5- d5 g5----- |
                f#5- g5 a5- f#5 d5-- f#5-- | e5- f#5 g5- e5 c#5-- e5-- |
                d5----- a4- d5 f#5- e5 | d5-------- .-- |
                """,
            contrast = """
                b4----- d5----- | c#5----- a4----- | b4-- c#5-- d5----- | a4----------- |
                g4-- b4-- e5----- | d5----- f#5----- | e5-- g#5-- b5----- | a5-------- g5-- |
                """,
            bridge = """
                f#5----- d5----- | c#5----- f#5----- | g5-- f#5-- d5----- | a5----------- |
                b5-- a5-- g5----- | f#5----- d5----- | e5-- f#5-- g5-- b5-- | a5----- c#5-- e5-- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 13 are two tones at the same time.
        //   b q >      the bass note of the chord, its fifth, and a note that leads to the next chord
        // Drums: k is the kick drum, s the snare and x the shaker.
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            marimba = new(Marimba, "1 2 3 4 3 2 1 2 3 4 3 2", Volume: 0.34f, CentrePitch: 62),
            bassLine = new(Bass, "b-- .- b q-- .- >", Volume: 0.6f, CentrePitch: 43),
            drone = new(Hum, "13-----------", Volume: 0.4f, CentrePitch: 50),
            drums = new(DrumKit, "k .- x- x s .- x- x", Volume: 0.6f);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("hive", Key: "D", Tempo: 132, BeatsPerBar: 4, StepsPerBeat: 3, Echo: 0, Loudness: 0.186f,
            new("D D G A D Bm Em7 A7", Volume: 0.85f, new(Clarinet, question, Volume: 0.75f), marimba, drone, bassLine),
            new("D D G Gm D/A A7 D D", Volume: 0.95f, new(Clarinet, answer, Volume: 0.75f), new(Flute, "", Volume: 0.48f, IsSecondVoice: true), marimba,
                drone, bassLine, drums),
            new("Bm F#m G D Em Bm E7 A7", Volume: 0.8f, new(Reed, contrast, Volume: 0.75f),
                new(Fiddles, "1 1 1 2 2 2 3 3 3 2 2 2", Volume: 0.35f, CentrePitch: 62), drone, new(Bass, "b----- q--- .-", Volume: 0.55f, CentrePitch: 43)),
            new("Bm F#m G D/F# Em Bm/D Em7 A7", Volume: 1, new(Flute, bridge, Volume: 0.8f), new(Reed, "", Volume: 0.44f, IsSecondVoice: true), marimba,
                drone, bassLine, drums),
            new("D D G Gm D/A A7 D D", Volume: 1.05f, new(Flute, answer, Volume: 0.8f), new(Clarinet, "", Volume: 0.48f, IsSecondVoice: true), marimba,
                new(Fiddles, ".-- 23-- .-- 23--", Volume: 0.35f, CentrePitch: 62), drone, bassLine, drums));
    }
}
