using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>A minor with a raised seventh, 84 beats per minute, 4/4. The song sounds like a long journey.</summary>
    private static Song Desert()
    {
        const string
            question = """
                a4----- b4 c5 | e5---- d5 c5 b4 | c5-- d5 c5--- | b4----- .- |
                a4----- b4 c5 | g5---- f5 e5 d5 | f5-- e5 d5--- | e5----- g#4 b4 |
                """,
            answer = """
                c5-- d5 e5--- | d5-- b4 g4--- | a4-- c5 f5--- | e5------ . |
                f5- e5 d5 a4--- | c5- b4 a4 e5--- | d5 c5 b4- g#4--- | a4------ . |
                """,
            ending = """
                a4----- b4 c5 | e5---- d5 c5 b4 | c5-- d5 c5--- | b4----- .- |
                f5- e5 d5 a4--- | c5- b4 a4 e5--- | d5 c5 b4- g#4--- | a4------ . |
                """,
            contrast = """
                a5---- g5 f5 c5 | b4-- d5 g5--- | e5-- f5 g5--- | e5------ . |
                a5---- g5 f5 a5 | b5-- a5 g5--- | g#5--- b4 c5 d5 e5 | f5 e5 d5 e5 b4--- |
                """;
        Line
            lute = new(Lute, "b- 3 2 . 3 2 3", 0.25f, 52),
            drums = new(DrumKit, "u . x d . x d x", 0.42f),
            choir = new(Choir, "13-------", 0.5f, 55),
            bassLine = new(Bass, "b----- >-", 0.55f, 43),
            slowBassLine = bassLine with { Notes = "b----- >- | b----- >- | b------- | b----- >- | b----- >- | b----- >- | b----- >- | b-------" },
            harp = new(Harp, "= = = .- 1 2 3 4 3- = = = .- 4 3 2 3 1-", 0.5f, 66);
        return new("desert", "Am", 84, 4, 2, 3, 0.173f,
            new("Am Am F E Am C Dm E7", 0.8f, new(Ocarina, question, 0.85f), lute, choir, harp),
            new("Am G F C/E Dm Am/C E7 Am", 0.95f, new(Ocarina, answer, 0.85f), lute, choir, bassLine, drums),
            new("F G C Am F G E E7", 1.05f, new(Reed, contrast, 0.8f), new(Lute, "1 2 3 4 3 2 3 2", 0.24f, 57),
                new(Strings, "123-------", 0.5f, 58), slowBassLine, drums),
            new("Am Am F E Dm Am/C E7 Am", 0.85f, new(Lute, ending, 1), new(Ocarina, "", 0.4f, IsSecondVoice: true),
                new(Harp, "b- . 3- . 2-", 0.35f, 52), choir, bassLine, drums));
    }
}
