using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>E major, 72 beats a minute, 4/4: nothing moves but the light in the ice.</summary>
    private static Song Ice()
    {
        const string
            ask = """
                b4-- e5 f#5- g#5- | c#6---- b5 a5 g#5 | b5-- g#5 e5--- | g#5------ . |
                a4-- c#5 d#5- e5- | f#5--- d#5--- | e5-- c#5 b4- a4- | b4------ . |
                """,
            cold = """
                g#5-- a5 g#5--- | e5-- f#5 e5--- | c#5-- e5 a5--- | b5------ . |
                c#6-- b5 g#5--- | a5-- g#5 e5--- | c5--- e5- f#5- | d#5--- f#5--- |
                """,
            answer = """
                b4-- e5 f#5- g#5- | c#6-- b5 a5- g#5- | b5-- g#5 e5--- | g#5-- f#5 e5--- |
                a5-- g#5 f#5- e5- | d#5-- e5 f#5- b4- | e5------- | ------- . |
                """;
        Line
            breath = new(Choir, "123-------", 0.42f, 59),
            drip = new(MusicBox, ".--- 5 .- 6 | .- 4 .---- | .----- 7 . | .--- 5 .--", 0.18f, 66),
            deep = new(Bass, "b-------", 0.5f, 43),
            far = new(Glass, "= = = . 3 4- 5--- = = = . 5 4- 3---", 0.24f, 74);
        return new("ice", "E", 72, 4, 2, 3, 0.147f,
            new("Emaj7 Amaj7 E C#m7 Amaj7 G#m7 F#m7 B7", 0.85f, new(Glass, ask, 0.9f), breath, drip, far),
            new("C#m7 Amaj7 F#m7 G#m7 C#m7 Amaj7 Am6 B7", 0.9f, new(Flute, cold, 0.65f), breath,
                new(Harp, "1- 2- 3- 4-", 0.34f, 59), deep, drip),
            new("Emaj7 Amaj7 E/G# C#m7 F#m7 B7 E E", 1, new(Glass, answer, 0.95f), new(Flute, "", 0.21f, IsSecondVoice: true),
                breath, drip, deep));
    }
}
