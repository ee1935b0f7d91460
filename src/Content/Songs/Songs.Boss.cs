using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>D minor, 160 beats per minute, 4/4. The song sounds brave, like a small cat that doesn't run away.</summary>
    private static Song CreateBossSong()
    {
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "." is a rest of one step. "|" ends a bar.
        const string
            question = """
                d5-- a4 d5- e5- | f5-- e5 d5- f5- | g5-- f5 e5- g5- | a5--- e5--- |
                f5-- d5 f5- g5- | a5-- bb5 g5- d5- | f5- g5- a5- bb5- | a5--- g5- e5- |
                """,
            answer = """
                d5-- a4 d5- e5- | e5-- f5 g5- c6- | d6-- c6 bb5- f5- | a5-- g5 f5- c5- |
                bb4- c5- d5- g5- | f5-- e5 d5- a4- | e5- g5- f5- e5- | d5------ . |
                """,
            contrast = """
                a5--- g5- f5- | g5--- e5--- | d5-- f5 g5--- | f5--- d5--- |
                d5-- f5 bb5--- | a5-- g5 f5--- | g5-- a5 bb5- d6- | c#6--- a5--- |
                """,
            bridge = """
                bb5--- f5- d5- | c6--- g5- e5- | d6-- c6 a5- f5- | d5------- |
                f5- g5- bb5- d6- | c6-- bb5 g5- e5- | a5--- d5--- | c#5- e5- a5--- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 123 are three tones at the same time.
        //   b o q      the bass note of the chord, its octave, and its fifth
        //   > =        a note that leads to the next chord, and a rest of a whole bar
        // Drums: k is the kick drum, s the snare, h the hi-hat, r the rim of the snare and c the crash cymbal. Letters without a space sound together.
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            bassLine = new(LowBass, "b b o b b b o >", Volume: 0.7f, CentrePitch: 43),
            fiddles = new(Fiddles, "1 1 3 1 2 1 3 2", Volume: 0.42f, CentrePitch: 62),
            drums = new(DrumKit, "k h s h kh k s h", Volume: 0.9f),
            crash = new(DrumKit, "c------- = = =", Volume: 0.7f),
            strings = new(Strings, "123-------", Volume: 0.6f, CentrePitch: 60);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("boss", Key: "Dm", Tempo: 160, BeatsPerBar: 4, StepsPerBeat: 2, Echo: 0, Loudness: 0.243f,
            new("Dm Bb C Am Dm Gm Bb A7", Volume: 0.9f, new(Trumpet, question, Volume: 0.9f), bassLine, fiddles, drums, crash),
            new("Dm C Bb F/A Gm Dm/A A7 Dm", Volume: 1, new(Trumpet, answer, Volume: 0.9f), new(Horn, "", Volume: 0.44f, IsSecondVoice: true), bassLine,
                fiddles, drums),
            new("F C Gm Dm Bb F/A Gm A7", Volume: 0.8f, new(Horn, contrast, Volume: 0.95f), new(Harp, "1 2 3 4 5 4 3 2", Volume: 0.4f, CentrePitch: 60),
                strings, new(LowBass, "b--- q- >-", Volume: 0.65f, CentrePitch: 43), new(DrumKit, "k . r . k . r r", Volume: 0.75f)),
            new("Bb C Dm Dm Bb C Asus4 A7", Volume: 0.95f, new(Trumpet, bridge, Volume: 0.85f), bassLine, fiddles, strings, drums, crash),
            new("Dm Bb C Am Dm Gm Bb A7", Volume: 1, new(Horn, question, Volume: 1), new(Cello, "", Volume: 0.56f, IsSecondVoice: true), bassLine, fiddles,
                drums),
            new("Dm C Bb F/A Gm Dm/A A7 Dm", Volume: 1.1f, new(Trumpet, answer, Volume: 0.95f), new(Horn, "", Volume: 0.48f, IsSecondVoice: true),
                bassLine, fiddles, strings, drums, crash));
    }
}
