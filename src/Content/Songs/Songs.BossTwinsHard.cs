using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>E minor, 176 beats a minute, 4/4: two that finish each other's phrases, one left, one right.</summary>
    private static Song BossTwinsHard()
    {
        Instrument one = Trumpet with { Pan = -0.5f }, two = Reed with { Pan = 0.5f };
        const string
            ask1 = """
                e5 f#5 g5 b5 e6- b5- | = | e5 g5 c6 g5 e6- c6- | = |
                g5 f#5 e5 b4 .--- | b5 a5 g5 d5 .--- | c6 b5 a5 f#5 .--- | b5- a5- f#5- d#5- |
                """,
            ask2 = """
                = | b4 e5 f#5 g5 b5- g5- | = | d#5 f#5 a5 f#5 b5- a5- |
                .--- e5 f#5 g5 b5 | .--- g5 a5 b5 d6 | .--- e5 f#5 a5 c6 | d#5- f#5- a5- b5- |
                """,
            answer1 = """
                e5--- f#5- g5- | g5-- a5 g5- e5- | a5-- b5 c6- a5- | b5------- |
                e6--- d6- b5- | c6-- b5 a5- e5- | f#5- g5- a5- d#5- | e5------ . |
                """,
            answer2 = """
                .--- b4- e5- | e5--- g5- c5- | e5--- a5- e5- | f#5- d#5- f#5--- |
                g5--- b5- g5- | a5-- g5 e5- c5- | d#5- e5- f#5- b4- | b4------ . |
                """,
            flight = """
                e5--- f#5- g5- | a5--- g5- f#5- | g5-- a5 b5- g5- | b5------- |
                c6--- b5- g5- | a5--- b5- a5- | b5-- a5 g5- d5- | f#5--- d#5- f#5- |
                """,
            chase = """
                a5 b5 c6 b5 a5 e5 a5 c6 | b5 g5 e5 g5 b5 g5 e5- |
                a5 f#5 c5 f#5 a5 c6 a5- | b5 a5 f#5 d#5 b4--- |
                a5 b5 c6 b5 a5 e5 a5 c6 | e6- c6- g5- e5- |
                f5 a5 c6 a5 f5 a5 c6- | b5- a5- f#5- d#5- |
                """;
        Line
            run = new(LowBass, "b o b o b o > o", 0.7f, 42),
            bows = new(Fiddles, "1 2 3 2 1 2 3 2", 0.4f, 62),
            beat = new(Kit, "k h s k h k s h", 0.9f),
            wall = new(Strings, "123-------", 0.6f, 60);
        Section Ask(float vol, params Line[] more) => new("Em Em C B7 Em G F#m7b5 B7", vol,
            [new(one, ask1, 0.9f), new(two, ask2, 0.95f), run, bows, beat, .. more]);
        Section Answer(float vol, params Line[] more) => new("Em C Am B7 Em/G Am B7 Em", vol,
            [new(one, answer1, 0.9f), new(two, answer2, 0.8f), run, bows, beat, .. more]);
        return new("bossTwinsHard", "Em", 176, 4, 2, 0, 0.248f,
            Ask(0.85f), Answer(0.95f),
            new("C D Em Em C D G B7", 1, new(Horn, flight, 0.95f), new(two, "", 0.56f, IsSecondVoice: true), wall,
                new(LowBass, "b--- q- >-", 0.65f, 42), new(Harp, "1 2 3 4 5 4 3 2", 0.4f, 60),
                new(Kit, "k . r r k . s .", 0.75f)),
            new("Am Em F#m7b5 B7 Am C F B7", 1, new(one, chase, 0.85f), new(two, "", 0.64f, IsSecondVoice: true), run, beat,
                wall),
            Ask(1, wall), Answer(1.05f, wall));
    }
}
