using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>D minor, 160 beats per minute, 4/4. The song sounds brave, like a small cat that doesn't run away.</summary>
    private static Song Boss()
    {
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
        Line
            bassLine = new(LowBass, "b b o b b b o >", 0.7f, 43),
            fiddles = new(Fiddles, "1 1 3 1 2 1 3 2", 0.42f, 62),
            drums = new(DrumKit, "k h s h kh k s h", 0.9f),
            crash = new(DrumKit, "c------- = = =", 0.7f),
            strings = new(Strings, "123-------", 0.6f, 60);
        return new("boss", "Dm", 160, 4, 2, 0, 0.243f,
            new("Dm Bb C Am Dm Gm Bb A7", 0.9f, new(Trumpet, question, 0.9f), bassLine, fiddles, drums, crash),
            new("Dm C Bb F/A Gm Dm/A A7 Dm", 1, new(Trumpet, answer, 0.9f), new(Horn, "", 0.44f, IsSecondVoice: true), bassLine,
                fiddles, drums),
            new("F C Gm Dm Bb F/A Gm A7", 0.8f, new(Horn, contrast, 0.95f), new(Harp, "1 2 3 4 5 4 3 2", 0.4f, 60), strings,
                new(LowBass, "b--- q- >-", 0.65f, 43), new(DrumKit, "k . r . k . r r", 0.75f)),
            new("Bb C Dm Dm Bb C Asus4 A7", 0.95f, new(Trumpet, bridge, 0.85f), bassLine, fiddles, strings, drums, crash),
            new("Dm Bb C Am Dm Gm Bb A7", 1, new(Horn, question, 1), new(Cello, "", 0.56f, IsSecondVoice: true), bassLine, fiddles,
                drums),
            new("Dm C Bb F/A Gm Dm/A A7 Dm", 1.1f, new(Trumpet, answer, 0.95f), new(Horn, "", 0.48f, IsSecondVoice: true),
                bassLine, fiddles, strings, drums, crash));
    }
}
