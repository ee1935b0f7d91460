/*
 * Builds the small sprites of the lantern effects from drawings made of letters. Each drawing
 * comes with its size and a list that gives every letter its colour, and one helper turns the
 * three into a named sprite with its pivot in the middle. CreateSprites, in the other half of this
 * class, puts the result in front of the larger sprites that are painted from shapes. Nothing is
 * shaded or outlined afterwards, so a dark edge or a highlight exists only where the text contains
 * it.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

// Sprites so small that they are written as text, one letter for each pixel.
public static partial class PowerArt
{
    /// <summary>
    /// The width and height stand before each drawing and must be changed together with it: the
    /// acorn has 26 rows of 23 characters, so it says 23, 26. A letter has a meaning only within
    /// its own sprite; 'a' is the ink of most edges, but white in the star and dark pink in the
    /// petal. The dot is in none of the colour lists and marks the pixels that stay empty. A new
    /// letter needs an entry in the list of its sprite. The whole list is built anew at each call.
    /// </summary>
    private static IEnumerable<AtlasSprite> CreateSmallEffectSprites() =>
    [
        CreateSpriteFromText("fx-lantern-acorn", 23, 26, """
            ..........aaa..........
            .........abbba.........
            .........abbba.........
            ......aaaabbbaaaa......
            ...aaabbbbbbbbbbbaaa...
            ..abbccccccbbbbbbbbba..
            .abbccbbbbbbbbbbbbbbba.
            .abcbbbbdbbbbbdbbbbbba.
            abbbbbbdbbbbbdbbbbdbbba
            abbbbbdbbbbbddbbbddbbba
            abbbbdbbbbbbdbbbbdbbbba
            .aabbbbbbbbdbbbbbbbbaa.
            ..aeeeeffffffffffggga..
            ..aeeeeffffffffffggga..
            ..aeeeeffffffffffggga..
            ..aeeeefhhffffhhfggga..
            ...aeeefhhffffhhggga...
            ...aeeefhhffffhhggga...
            ....aeeefffhhfffgga....
            ....afeefffffffggga....
            .....aeeffffffggga.....
            ......afefffffgga......
            .......afefffgga.......
            ........aaffgaa........
            ..........aga..........
            ...........a...........
            """,
            ('a', Ink), ('b', Hex("#8a5840")), ('c', Hex("#ad876d")), ('d', Hex("#724643")), ('e', Hex("#e2b884")),
            ('f', Hex("#d0904c")), ('g', Hex("#af774b")), ('h', Night)),
        CreateSpriteFromText("fx-lantern-bee", 16, 16, """
            ....aaaaaaaa....
            ...abbbbcccca...
            ..abbbbbcccca...
            ..abbbbcccccca..
            ..abbbbddccca...
            ..addddeeddda...
            ..aeeffeefffaa..
            .afeeffeefffffa.
            affeeffeefffeffa
            affeeffeefffeffa
            affeeffeeffffffa
            affeeffeeffggffa
            .afeeffeefffffa.
            ..aahhhhhhhhaa..
            ....aaahhaaa....
            .......aa.......
            """,
            ('a', Ink), ('b', Hex("#e4f6ff")), ('c', Hex("#d6e4f0")), ('d', Hex("#867f8b")), ('e', Night),
            ('f', Hex("#ffd04a")), ('g', Hex("#ff9a8a")), ('h', Hex("#d7ac4a"))),
        CreateSpriteFromText("fx-lantern-pearl", 12, 12, """
            ....aaaa....
            ..aabbbbaa..
            .abbbbbbbba.
            .abccdddbba.
            abbccddddbba
            abddddddddba
            abddddddddea
            abbddddddeea
            .abeddddeea.
            ..aeeeeeea..
            ...aeeeea...
            ....aaaa....
            """,
            ('a', Ink), ('b', Hex("#ffe4f0")), ('c', White), ('d', Hex("#fff2f8")), ('e', Hex("#e6b4d8"))),
        CreateSpriteFromText("fx-lantern-seed", 11, 13, """
            .....a.....
            ....aba....
            ...abcca...
            ..abbccca..
            .acbccccca.
            acbdcdcccea
            acbdddcccea
            acbcdccccea
            acbccccceea
            accccccceea
            .accccceea.
            ..aacceaa..
            ....aaa....
            """,
            ('a', Ink), ('b', Hex("#fbcc91")), ('c', Hex("#f7a24a")), ('d', Hex("#d9484a")), ('e', Hex("#cd854a"))),
        CreateSpriteFromText("fx-lantern-candy", 10, 6, """
            a..aaaa..a
            abaccccaba
            abcdccecba
            abccceecba
            abaceecaba
            a..aaaa..a
            """,
            ('a', Ink), ('b', Hex("#8fdcf4")), ('c', Hex("#ff9fc4")), ('d', White), ('e', Hex("#e8709e"))),
        CreateSpriteFromText("fx-lantern-petal", 5, 6, """
            ..aa.
            .abba
            abcca
            accca
            .aca.
            ..a..
            """,
            ('a', Hex("#b8406a")), ('b', Hex("#ffb0c8")), ('c', Hex("#f0608a"))),
        CreateSpriteFromText("fx-lantern-star", 7, 7, """
            ...a...
            ...a...
            .aaaaa.
            aaaaaaa
            .aaaaa.
            ...a...
            ...a...
            """,
            ('a', White)),
        CreateSpriteFromText("fx-plus", 11, 11, """
            ....aaa....
            ...abbba...
            ...abbba...
            .aaabbbaaa.
            abbbbbbbbba
            abbbbbbbbba
            abbbbbbbbba
            .aaabbbaaa.
            ...abbba...
            ...abbba...
            ....aaa....
            """,
            ('a', Hex("#8f8a94")), ('b', White)),
        CreateSpriteFromText("fx-moss-leaf", 13, 10, """
            .......aaaaa.
            .....aabbbbba
            ...aabbcbbbba
            ..abbccbddba.
            ..abccbddbba.
            .abccbdbbba..
            abcbddbbbba..
            abbddbbbaa...
            abdbbbba.....
            .aaaaaa......
            """,
            ('a', Hex("#48623d")), ('b', Hex("#7fb848")), ('c', Hex("#c8e87a")), ('d', Hex("#4f7f38"))),
    ];

    /// <summary>
    /// Starts with an empty image and sets the letters from its upper left corner, one pixel each.
    /// In the petal, the first row "..aa." colours x = 2 and x = 3 at y = 0. The rows are raw
    /// string literals, from which C# removes the indentation of the closing quotes, so the first
    /// character of a row is x = 0 however far the code is indented.
    /// </summary>
    private static AtlasSprite CreateSpriteFromText(string name, int w, int h, string rows, params ReadOnlySpan<(char, SKColor)> colours) =>
        new(name, Picture.PivotInMiddle(new Dots(w, h).SetPixelsFromText(0, 0, rows, colours)));
}
