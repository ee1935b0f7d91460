using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>G major with a raised fourth, 112 beats per minute, 4/4. The song sounds like quiet steps on wet leaves.</summary>
    private static Song Moss()
    {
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
        Line
            plucking = new(Pizz, "b . 3 . q . 3 .", 0.5f, 50),
            kalimba = new(Kalimba, ". . 5 . . 4 . 6", 0.18f, 67),
            bassLine = new(Bass, "b--- . . >-", 0.55f, 43),
            drums = new(DrumKit, "x . x x . x x .", 0.3f);
        return new("moss", "G", 112, 4, 2, 3, 0.164f,
            new("G A7/G Cmaj7 D G Em7 Am7 D7", 0.8f, new(Clarinet, question, 0.8f), plucking, kalimba),
            new("G A7/G Cmaj7 Cm6 G/D D7 G G", 0.9f, new(Clarinet, answer, 0.8f), new(Pizz, "", 0.48f, IsSecondVoice: true),
                plucking, kalimba, bassLine, drums),
            new("Em Bm7 C G/B Am7 Em7 A7 D7", 0.8f, new(Flute, contrast, 0.8f), new(Harp, "1 2 3 4 5 4 3 2", 0.34f, 60),
                new(Bass, "b-------", 0.5f, 43)),
            new("Em Bm7 C G/B Am7 G/B C D7", 1, new(Flute, bridge, 0.85f), new(Clarinet, "", 0.44f, IsSecondVoice: true),
                new(Harp, "1 2 3 4 5 4 3 2", 0.34f, 60), bassLine, new(Strings, "123-------", 0.4f, 60), drums),
            new("G A7/G Cmaj7 Cm6 G/D D7 G G", 0.95f, new(Kalimba, answer, 0.95f),
                new(Clarinet, "", 0.4f, IsSecondVoice: true), plucking, kalimba, bassLine, drums));
    }
}
