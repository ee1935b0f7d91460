using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>E minor, 176 beats per minute, 4/4. Each twin has a voice, left or right. One begins a phrase, the other ends it.</summary>
    private static Song CreateTwinsHardDifficultySong()
    {
        Instrument leftVoice = Trumpet with { Pan = -0.5f }, rightVoice = Reed with { Pan = 0.5f };
        // Melodies: d5 is the note D in octave 5. It lasts one step, and one more for each "-" behind it. "|" ends a bar. "." is a rest of one
        // step, "=" a rest of a whole bar.
        const string
            leftQuestion = """
                e5 f#5 g5 b5 e6- b5- | = | e5 g5 c6 g5 e6- c6- | = |
                g5 f#5 e5 b4 .--- | b5 a5 g5 d5 .--- | c6 b5 a5 f#5 .--- | b5- a5- f#5- d#5- |
                """,
            rightQuestion = """
                = | b4 e5 f#5 g5 b5- g5- | = | d#5 f#5 a5 f#5 b5- a5- |
                .--- e5 f#5 g5 b5 | .--- g5 a5 b5 d6 | .--- e5 f#5 a5 c6 | d#5- f#5- a5- b5- |
                """,
            leftAnswer = """
                e5--- f#5- g5- | g5-- a5 g5- e5- | a5-- b5 c6- a5- | b5------- |
                e6--- d6- b5- | c6-- b5 a5- e5- | f#5- g5- a5- d#5- | e5------ . |
                """,
            rightAnswer = """
                .--- b4- e5- | e5--- g5- c5- | e5--- a5- e5- | f#5- d#5- f#5--- |
                g5--- b5- g5- | a5-- g5 e5- c5- | d#5- e5- f#5- b4- | b4------ . |
                """,
            contrast = """
                e5--- f#5- g5- | a5--- g5- f#5- | g5-- a5 b5- g5- | b5------- |
                c6--- b5- g5- | a5--- b5- a5- | b5-- a5 g5- d5- | f#5--- d#5- f#5- |
                """,
            bridge = """
                a5 b5 c6 b5 a5 e5 a5 c6 | b5 g5 e5 g5 b5 g5 e5- |
                a5 f#5 c5 f#5 a5 c6 a5- | b5 a5 f#5 d#5 b4--- |
                a5 b5 c6 b5 a5 e5 a5 c6 | e6- c6- g5- e5- |
                f5 a5 c6 a5 f5 a5 c6- | b5- a5- f#5- d#5- |
                """;
        // The other instruments repeat short patterns, which follow the chords. CentrePitch is the MIDI pitch around which they are played.
        //   1 2 3 ...  tones of the chord, from the lowest upwards and on into the next octave. 123 are three tones at the same time.
        //   b o q      the bass note of the chord, its octave, and its fifth
        //   >          a note that leads to the next chord
        // Drums: k is the kick drum, s the snare, h the hi-hat and r the rim of the snare.
        // An instrument with IsSecondVoice accompanies the melody with lower notes.
        Line
            bassLine = new(LowBass, "b o b o b o > o", Volume: 0.7f, CentrePitch: 42),
            fiddles = new(Fiddles, "1 2 3 2 1 2 3 2", Volume: 0.4f, CentrePitch: 62),
            drums = new(DrumKit, "k h s k h k s h", Volume: 0.9f),
            strings = new(Strings, "123-------", Volume: 0.6f, CentrePitch: 60);
        Section BuildQuestion(float volume, params Line[] extraLines) => new("Em Em C B7 Em G F#m7b5 B7", Volume: volume,
            [new(leftVoice, leftQuestion, Volume: 0.9f), new(rightVoice, rightQuestion, Volume: 0.95f), bassLine, fiddles, drums, .. extraLines]);
        Section BuildAnswer(float volume, params Line[] extraLines) => new("Em C Am B7 Em/G Am B7 Em", Volume: volume,
            [new(leftVoice, leftAnswer, Volume: 0.9f), new(rightVoice, rightAnswer, Volume: 0.8f), bassLine, fiddles, drums, .. extraLines]);
        // Echo is a delay in steps. The volume is divided by Loudness, so that all songs are equally loud. Each part has a chord for each bar.
        return new("bossTwinsHard", Key: "Em", Tempo: 176, BeatsPerBar: 4, StepsPerBeat: 2, Echo: 0, Loudness: 0.248f,
            BuildQuestion(0.85f), BuildAnswer(0.95f),
            new("C D Em Em C D G B7", Volume: 1, new(Horn, contrast, Volume: 0.95f), new(rightVoice, "", Volume: 0.56f, IsSecondVoice: true), strings,
                new(LowBass, "b--- q- >-", Volume: 0.65f, CentrePitch: 42), new(Harp, "1 2 3 4 5 4 3 2", Volume: 0.4f, CentrePitch: 60),
                new(DrumKit, "k . r r k . s .", Volume: 0.75f)),
            new("Am Em F#m7b5 B7 Am C F B7", Volume: 1, new(leftVoice, bridge, Volume: 0.85f), new(rightVoice, "", Volume: 0.64f, IsSecondVoice: true),
                bassLine, drums,
                strings),
            BuildQuestion(1, strings), BuildAnswer(1.05f, strings));
    }
}
