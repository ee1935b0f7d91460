using Lampwarren.Content.Music;
using static Lampwarren.Content.Music.Band;

namespace Lampwarren.Content.Songs;

public static partial class Songs
{
    /// <summary>F major, 100 beats per minute, 3/4. A waltz that sounds like a lullaby.</summary>
    private static Song Camp()
    {
        const string
            question = """
                a4--- c5- | f5-- e5 d5- | d5-- c5 bb4- | c5--- g4- |
                a4--- c5- | d5-- c5 d5- | f5--- d5- | e5----- |
                """,
            answer = """
                a4--- c5- | f5-- g5 a5- | bb5-- a5 g5- | a5--- f5- |
                g5-- f5 d5- | c5- e5- g5- | f5----- | ---- .- |
                """,
            contrast = """
                d5- f5- d5- | c5--- a4- | bb4- d5- bb4- | a4----- |
                d5- f5- g5- | a5-- g5 f5- | g5- f5- d5- | e5--- c5- |
                """,
            bridge = """
                c5--- e5- | d5--- f5- | bb4-- c5 d5- | c5--- g4- |
                f5- d5- bb4- | db5--- bb4- | c5- a4- f4- | g4--- c5- |
                """,
            questionAgain = """
                a4- bb4 a4 c5- | f5-- e5 d5- | d5 eb5 d5 c5 bb4- | c5--- g4- |
                a4- bb4 a4 c5- | d5- f5 e5 d5- | f5-- g5 f5 d5 | e5--- c5- |
                """;
        Line
            bassLine = new(Bass, "b----- | b--- >-", 0.6f, 43),
            waltzHarp = new(Harp, ".- 12- 23-", 0.42f, 62),
            rockingHarp = new(Harp, "1 2 3 4 3 2", 0.38f, 60),
            fluteReply = new(Flute, "= = = .- 2 3 4 3 = = = .- 4 3 2 1", 0.35f, 72);
        return new("camp", "F", 100, 3, 2, 0, 0.167f,
            new("F Dm Bb C7 F/A Bb Gm7 C7", 0.8f, new(MusicBox, question, 0.9f), waltzHarp, bassLine, fluteReply),
            new("F Dm Bb F/A Gm7 C7 F F", 0.9f, new(Flute, answer, 0.75f), waltzHarp, bassLine,
                new(Strings, "123-----", 0.4f, 58)),
            new("Bb F/A Gm7 F Bb F/A Gm7 C7", 0.85f, new(Clarinet, contrast, 0.75f), rockingHarp, bassLine),
            new("Am7 Dm7 Gm7 C7 Bb Bbm6 F/C C7", 0.85f, new(Ocarina, bridge, 0.75f), rockingHarp,
                new(Bass, "b-----", 0.5f, 43), new(Strings, "123-----", 0.5f, 58)),
            new("F Dm Bb C7 F/A Bb Gm7 C7", 0.9f, new(MusicBox, questionAgain, 0.9f), new(Clarinet, "", 0.4f, IsSecondVoice: true),
                waltzHarp, bassLine, fluteReply),
            new("F Dm Bb F/A Gm7 C7 F F", 1, new(Flute, answer, 0.75f), new(MusicBox, "", 0.32f, IsSecondVoice: true),
                rockingHarp, bassLine, new(Strings, "123-----", 0.45f, 58)));
    }
}
