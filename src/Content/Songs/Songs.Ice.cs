using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>E major, 72 beats per minute, 4/4. The song is very calm and sounds cold.</summary>
    private static Song Ice()
    {
        const string
            question = """
                b4-- e5 f#5- g#5- | c#6---- b5 a5 g#5 | b5-- g#5 e5--- | g#5------ . |
                a4-- c#5 d#5- e5- | f#5--- d#5--- | e5-- c#5 b4- a4- | b4------ . |
                """,
            contrast = """
                g#5-- a5 g#5--- | e5-- f#5 e5--- | c#5-- e5 a5--- | b5------ . |
                c#6-- b5 g#5--- | a5-- g#5 e5--- | c5--- e5- f#5- | d#5--- f#5--- |
                """,
            answer = """
                b4-- e5 f#5- g#5- | c#6-- b5 a5- g#5- | b5-- g#5 e5--- | g#5-- f#5 e5--- |
                a5-- g#5 f#5- e5- | d#5-- e5 f#5- b4- | e5------- | ------- . |
                """;
        Line
            choir = new(Choir, "123-------", 0.42f, 59),
            musicBox = new(MusicBox, ".--- 5 .- 6 | .- 4 .---- | .----- 7 . | .--- 5 .--", 0.18f, 66),
            bassLine = new(Bass, "b-------", 0.5f, 43),
            distantGlass = new(Glass, "= = = . 3 4- 5--- = = = . 5 4- 3---", 0.24f, 74);
        return new("ice", "E", 72, 4, 2, 3, 0.147f,
            new("Emaj7 Amaj7 E C#m7 Amaj7 G#m7 F#m7 B7", 0.85f, new(Glass, question, 0.9f), choir, musicBox, distantGlass),
            new("C#m7 Amaj7 F#m7 G#m7 C#m7 Amaj7 Am6 B7", 0.9f, new(Flute, contrast, 0.65f), choir,
                new(Harp, "1- 2- 3- 4-", 0.34f, 59), bassLine, musicBox),
            new("Emaj7 Amaj7 E/G# C#m7 F#m7 B7 E E", 1, new(Glass, answer, 0.95f), new(Flute, "", 0.21f, IsSecondVoice: true),
                choir, musicBox, bassLine));
    }
}
