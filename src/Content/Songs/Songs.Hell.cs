using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>C minor, 126 beats per minute, 4/4. The song is dark and fast, with many drums.</summary>
    private static Song Hell()
    {
        const string
            question = """
                c4--- g4- eb4- | d4 eb4 d4 c4 g3--- | c4--- ab4- eb4- | d4 eb4 d4 b3 g3--- |
                c4--- g4- eb4- | f4 g4 ab4- c5--- | db5-- c5 ab4- f4- | g4--- f4- d4- |
                """,
            answer = """
                eb4--- g4- c5- | d5-- c5 bb4- f4- | c5--- ab4- eb4- | bb4------ . |
                ab4- g4- f4- c5- | f4- ab4- db5--- | b4- d5- f5- d5- | c5------ . |
                """,
            contrast = """
                ab4---- g4 f4 g4 | eb4--- c4--- | f4---- eb4 db4 eb4 | c4------ . |
                ab4---- bb4 c5 ab4 | g4--- eb5--- | d5--- ab4--- | g4- b4- d5- f5- |
                """;
        Line
            bassLine = new(LowBass, "b b . b b . b >", 0.7f, 41),
            drums = new(DrumKit, "ku . t u k t u t", 0.75f),
            fiddles = new(Fiddles, "1 1 2 1 1 2 1 3", 0.36f, 58),
            choir = new(Choir, "123-------", 0.6f, 55);
        return new("hell", "Cm", 126, 4, 2, 0, 0.235f,
            new("Cm Cm Ab G Cm Fm Db G7", 0.85f, new(Cello, question, 1), bassLine, drums),
            new("Cm Bb Ab Eb/G Fm Db G7 Cm", 0.95f, new(Horn, answer, 0.9f), bassLine, drums, fiddles),
            new("Fm Cm/Eb Db Cm Fm Cm/G Dm7b5 G7", 0.8f, new(Cello, contrast, 1), new(LowBass, "b------ >", 0.6f, 41),
                new(DrumKit, "u . . . t . . .", 0.7f), choir, new(Chime, "b-------", 0.3f, 60)),
            new("Cm Cm Ab G Cm Fm Db G7", 1, new(Horn, question, 0.9f), new(Cello, "", 0.48f, IsSecondVoice: true), bassLine, drums,
                fiddles, choir),
            new("Cm Bb Ab Eb/G Fm Db G7 Cm", 1.1f, new(Horn, answer, 1), new(Cello, "", 0.56f, IsSecondVoice: true), bassLine,
                drums, fiddles, choir));
    }
}
