using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>B minor, 120 beats per minute, 3/4. A dance for the queen of the hive.</summary>
    private static Song BossQueen()
    {
        const string
            question = """
                f#5- g5 f#5 b5--- f#5--- | g5----- f#5- e5- g5- | f#5----- e5- c#5- a#4- | b4--- d5--- f#5--- |
                b5----- a5- g5- d5- | g5----- f#5- e5- b4- | e5- g5- c#5--- e5--- | f#5------- a#4--- |
                """,
            answer = """
                f#5- g5 f#5 b5--- f#5--- | a5----- g5- e5- c#5- |
                f#5- g5 a5 d6--- a5--- | b5----- g5- a5- b5- |
                g5- a5 b5 e5--- g5--- | f#5----- d5- b4- d5- |
                c#5- d5 e5 a#4--- c#5--- | b4---------- . |
                """,
            contrast = """
                a5------- f#5- d5- | e5------- c#5- a4- | d5- e5 f#5 b5------- | a5------- c#5- f#5- |
                g5- a5 b5 d6------- | a5------- f#5--- | g5--- e5--- b4--- | a#4--- c#5--- e5--- |
                """,
            bridge = """
                f#5- g5 a5 d6------- | c#6----- a5- e5- a5- | b5----- f#5- d5- f#5- | a5------- f#5--- |
                b5- a5 g5 d5--- g5--- | f#5- e5 d5 b4--- d5--- | c#5- e5- g5--- b5--- | a#5------- f#5--- |
                """;
        Line
            fiddles = new(Fiddles, "123- 12 12 123- 123- 123- 123-", 0.36f, 60),
            timpani = new(Timpani, "b--- .-- b b- q-", 0.5f, 45),
            bassLine = new(LowBass, "b--- b--- b- >-", 0.65f, 43),
            drums = new(DrumKit, "k- s s s- k- s- s-", 0.65f),
            strings = new(Strings, "123-----------", 0.6f, 59);
        return new("bossQueen", "Bm", 120, 3, 4, 0, 0.236f,
            new("Bm Em F#7 Bm G Em C#m7b5 F#7", 0.9f, new(Trumpet, question, 0.9f), fiddles, timpani, bassLine, drums),
            new("Bm A7 D G Em Bm/F# F#7 Bm", 1, new(Trumpet, answer, 0.9f), new(Horn, "", 0.44f, IsSecondVoice: true), fiddles,
                timpani, bassLine, drums),
            new("D A/C# Bm F#m G D/F# Em F#7", 0.8f, new(Flute, contrast, 0.85f),
                new(Harp, "1 2 3 4 5 4 3 2 3 4 3 2", 0.34f, 62), strings, new(LowBass, "b------- >---", 0.55f, 43)),
            new("D A/C# Bm F#m G Bm Em6 F#7", 0.95f, new(Horn, bridge, 0.95f),
                new(Harp, "1 2 3 4 5 4 3 2 3 4 3 2", 0.34f, 62), strings, timpani, bassLine, drums),
            new("Bm Em F#7 Bm G Em C#m7b5 F#7", 1, new(Horn, question, 0.95f), new(Hum, "13-----------", 0.6f, 50), fiddles,
                timpani, bassLine, drums),
            new("Bm A7 D G Em Bm/F# F#7 Bm", 1.1f, new(Trumpet, answer, 0.95f), new(Horn, "", 0.48f, IsSecondVoice: true),
                fiddles, strings, timpani, bassLine, drums));
    }
}
