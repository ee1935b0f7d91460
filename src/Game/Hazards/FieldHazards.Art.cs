/*
 * Holds small hazard pictures as rows of characters and turns them into sprites by key.
 * GetSpriteByKey looks up a picture, parses its palette and has PixelSprites draw the rows.
 * ParseColor and ParseColors serve the colour tables of the other hazard code, such as those for
 * sparks and traps.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Hazards;

// Sprites that are written as text. One character is one art pixel, and a sprite's pivot is the middle of its lower edge.
// Some of them are only used if the atlases contain no painted sprite.
public sealed partial class FieldHazards
{
    /// <summary>
    /// Colors lists entries of one character and its hex colour, separated by spaces; upper and
    /// lower case differ, as c and C in "tower" do. Dots have no entry and surround the figures.
    /// Rows run from top to bottom and are equally long within a picture. "tower" and "stump" share
    /// their width and their lowest four rows, so the base stays in place when DrawTower swaps them
    /// during a repair; change both together.
    /// </summary>
    private static readonly Dictionary<string, (string Colors, string[] Rows)> SpriteTexts = new()
    {
        ["tower"] = ("o#2a1a48 c#c8a0ff C#8a5ad8 w#f4e8ff g#8a86a0 G#5a566e",
        [
            "....oo....",
            "...occo...",
            "..occCCo..",
            "..ocwCCo..",
            "..ocwCCo..",
            ".occwCCCo.",
            ".occwCCCo.",
            ".occcCCCo.",
            ".occcCCCo.",
            "oocccCCCoo",
            "oooooooooo",
            "oggggggGGo",
            "oGGGGGGGGo",
            "oooooooooo",
        ]),
        ["stump"] = ("o#2a1a48 c#c8a0ff C#8a5ad8 g#8a86a0 G#5a566e",
        [
            ".o..o..o..",
            "oco.oCo.o.",
            "occoocCooo",
            "oooooooooo",
            "oggggggGGo",
            "oGGGGGGGGo",
            "oooooooooo",
        ]),
        ["comb"] = ("o#5a3008 h#ffc23a H#d8901a L#fff4b0",
        [
            "..ooo..",
            ".ohhho.",
            "ohLhhHo",
            "ohhhhHo",
            ".oHHHo.",
            "..ooo..",
        ]),
        ["combE"] = ("o#5a3008 k#7a4810 K#a8661a",
        [
            "..ooo..",
            ".okkko.",
            "okKkkko",
            "okkkkko",
            ".okkko.",
            "..ooo..",
        ]),
        ["statue"] = ("o#1a3050 w#d8f0ff i#9ad0f0 k#2a4a80 b#5a8ac0 g#7a8aa0 G#4a5a70",
        [
            "...oooo...",
            "..owwwwo..",
            ".owkwwkwo.",
            ".owwwwwwo.",
            ".oowbbwoo.",
            "..owwwwo..",
            ".owwiiwwo.",
            "owwiiiiwwo",
            "owiiiiiiwo",
            "oooooooooo",
            "oggggggGGo",
            "oooooooooo",
        ]),
        ["snowball"] = ("o#4a6a90 w#f0f8ff L#ffffff S#a8c8e8",
        [
            "...oooo...",
            ".oowwwwoo.",
            ".owwLwwwSo",
            "owwLwwwwSo",
            "owwwwwwwSo",
            "owwwwwwSSo",
            ".owwwwSSo.",
            ".ooSSSSoo.",
            "...oooo...",
        ]),
        ["bee"] = ("o#3a2a10 y#ffcc3a k#2a2030 w#cfe8ff e#0c0a14",
        [
            "....oo..oo......",
            "...owwooowwo....",
            "...owwwoowwwo...",
            "....oooooooo....",
            "...oyykkyykkoo..",
            "..oyyykkyykkyeo.",
            "ooyyyykkyykkyyo.",
            "..oyyykkyykkyo..",
            "...oooooooooo...",
            "....o..o..o.....",
        ]),
        ["warn"] = ("k#0c0a14 r#ff4a4a",
        [
            "kkkk",
            "krrk",
            "krrk",
            "krrk",
            "krrk",
            "kkkk",
            "krrk",
            "krrk",
            "kkkk",
        ]),
    };

    /// <summary>
    /// The prefix "hz-" keeps these names apart from others in FxSprites. The static function can't
    /// capture the outer key, so the key is handed over as the second argument. A key that is
    /// missing from SpriteTexts makes the lookup in that function throw.
    /// </summary>
    private static Sprite GetSpriteByKey(string key) => FxSprites.Get($"hz-{key}", key,
        static key => PixelSprites.MakeGlyph(SpriteTexts[key].Rows, PixelSprites.ParsePalette(SpriteTexts[key].Colors)));

    private static Color ParseColor(string hex) => Color.Parse(hex);

    /// <summary>
    /// Keeps the order and number of the arguments, and gives an empty array if there are none.
    /// </summary>
    private static Color[] ParseColors(params string[] hex) => Array.ConvertAll(hex, ParseColor);
}
