using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Pets;

// The painted pets. "e" is an eye and "." is transparent. The outline is added later.
public static partial class PixelPets
{
    /// <summary>Each pet is a small copy of a boss.</summary>
    private static readonly Dictionary<string, string> LookalikeBossByPet = new()
    {
        ["sprout"] = "slime",
        ["carrot"] = "mine",
        ["thorn"] = "crystal",
        ["horn"] = "sanctuary",
        ["sandwing"] = "queen",
        ["frostcrown"] = "penguin",
    };

    private static readonly Dictionary<string, PetArt> ArtByBoss = new PetArt[]
    {
        new("slime", "hop", "slam", "1#f0fff8 2#9fe0c4",
            "K#fff2a8 k#f2c14e y#c9902f B#9fe0c4 h#e6fff4 t#4fb0a6 d#3f9a94 s#3c8a52 c#ffe08a m#5a2438",
        [
            "..........KK..........",
            ".......K..kk..K.......",
            ".......kk.kk.kk.......",
            ".......kkkKkkkk.......",
            ".......yyyyyyyy.......",
            "......BBBBBBBBBB......",
            "....BhhBBBBBBBBBBB....",
            "...BhhBBBBBBBBBBBBB...",
            "..BBhBBBBBBBBBBBBBBB..",
            ".BBBBBBeBBBBBBeBBBBBB.",
            ".BBBBBceBBBBBBecBBttB.",
            ".BBBBBBBBmBBmBBBBBttt.",
            ".BtBBsBBBBmmBBBBBBBtB.",
            ".ttBBBsBBBBBBBBBBBBBB.",
            ".BdddBBBBdddBBBBddddB.",
            ".dddddddddddddddddddd.",
            "..dddddddddddddddddd..",
        ]),
        new("mine", "step", "dash", "1#fff6c0 2#ffb03a",
            "G#6fd06a g#2f8a46 r#ff9a3c R#d8642a n#7a3a2a p#ffb4a0",
        [
            "...gG...GG...Gg......",
            "...gGG.gGGg.GGg......",
            "....gGGgGGgGGg.......",
            ".....gGGGGGGg........",
            "....rrrgGGgrrr.......",
            "..rrrrrrggrrrrrr.....",
            ".rrrrrrrrrrrrrrrr....",
            ".rrRRrrrrrrrrrrrr....",
            ".rrrrerrrrrrerrrr....",
            ".rrrrerrrrrrerrrr....",
            ".RrpprrrnnrrrpprR....",
            "..RrrrrrrrrrrrrR.....",
            "..RrrrrrrrrrRRrrrnnp.",
            "...RRRrrrrrrrrrrrnnnp",
            "....RrrrrrrrrR...nnp.",
            ".....RRrrrRRR........",
            ".....nnn..nnn........",
        ])
        {
            // The raised paw moves on its own, like a prop.
            IsHeldPropPixel = static (x, y) => x > 16 && y is >= 12 and <= 14,
        },
        new("queen", "fly", "sting", "1#fff6c0 2#ffb03a",
            "k#ffd34a K#fff2a0 j#ff4a6a y#ffc23a n#5a3a24 w#cfeeff W#ffffff v#9a4ad8 V#d6a0ff p#ff9a7a",
        [
            "........k.kk.k........",
            "........kKjjKk........",
            "........kkkkkk........",
            "......yyyyyyyyyy......",
            ".WWW.yyyyyyyyyyyy.WWW.",
            "WwwwWyyyyyyyyyyyyWwwwW",
            "WwwwwyyyeyyyyeyyywwwwW",
            "WwwwwyyyeyyyyeyyywwwwW",
            ".wwwwyppyynnyyppywwww.",
            "..wwwnyyyyyyyyyynwww..",
            "...ww.vVVVVVVVVv.ww...",
            "......nnnnnnnnnn......",
            "......yyyyyyyyyy......",
            ".......nnnnnnnnnn.....",
            "........yyyyyyyyy.....",
            ".........nnnnnnn......",
            "...........yyyyy......",
            "..............nn......",
        ])
        {
            IsFlying = true,
            WingPixelLetters = "wW",
        },
        new("penguin", "step", "ice", "1#f0fdff 2#5ad8ff",
            "k#ffd34a j#5ad8ff h#b8b0d8 H#7f76a8 q#ffa040 f#ffffff p#ffb0c0 c#8a5ad0 C#5a3a9a b#fff4d8 t#ff9a3a",
        [
            ".....j...jj...j.....",
            ".....jk..jj..kj.....",
            ".....kkkkkkkkkk.....",
            ".....kkjkkkkjkk.....",
            "....HhhhhhhhhhhH....",
            "...HhhhhhhhhhhhhH...",
            "..HhhffffhhffffhhH..",
            "..HhffffffffffffhH..",
            "..HhfffeffffefffhH..",
            "..HhfffeffffefffhH..",
            "..HhfppffqqffppfhH..",
            "..HhffffqqqqffffhH..",
            "..bbbbbbbbbbbbbbbb..",
            ".cbbbbbbbbbbbbbbbbc.",
            ".ccHhffffffffffhHcc.",
            ".cCHhffffffffffhHCc.",
            ".cCChffffffffffhCCc.",
            ".CCCChffffffffhCCCC.",
            "....tttt....tttt....",
        ]),
        new("crystal", "waddle", "spikes", "1#fff6d0 2#c9a860",
            "g#5ac86a G#2f8a4a l#9af0a0 x#fff2c0 r#ff4a5a y#ffd34a",
        [
            "........rr..rr........",
            "........rryyrr........",
            "......lggrrrrggG......",
            ".....lggGggggGggG.....",
            ".gg..lggGggggGggG.....",
            "lggG.lggeggggeggG..gg.",
            "lggG.lggeggggeggG.lggG",
            "lgggglgxggggggxgG.lggG",
            ".lggglggxxxxxxggGggggG",
            ".....lggGggggGggGgggG.",
            ".....lxgGggggGggG.....",
            ".....lggGgxggGgxG.....",
            ".....lggGggggGgGG.....",
            "......lgGggggGGG......",
            "......GGGG..GGGG......",
        ]),
        new("sanctuary", "step", "charge", "1#fff6c0 2#ff8ad0",
            "w#f4f0ff W#c4b8ec m#ff8ad0 M#d04aa0 k#ffd34a K#fff2a0 p#ffb0d0 f#9a8ac8",
        [
            "....k.................",
            "....kK.w..............",
            ".....kwwmm............",
            "....wwwwwmmm..........",
            "...wwwwwwwmmm.........",
            "..wwwewwwwmMm.....m...",
            "..wwwewwwwmMmm...mmm..",
            ".wwpwwwwwwmMmwwwwwmMm.",
            ".wwwwwwwwwmMwwwwwwwmMm",
            "..wwwwwwwmmwwwwwwwwwMm",
            "......wwwwwwwwwwwwww.m",
            "......WwwwwwwwwwwwwW..",
            "......WWwwwwwwwwwwWW..",
            "......ww.ww...ww.ww...",
            "......ff.ff...ff.ff...",
        ])
        {
            FootRowCount = 2,
            IsFacingLeft = true,
        },
    }.ToDictionary(static b => b.Id);

    /// <summary>The art of one pet, and what is needed to animate it.</summary>
    private sealed class PetArt(string id, string walkName, string attackName, string effectPalette, string palette, string[] rows)
    {
        /// <summary>Id of the boss that the pet looks like.</summary>
        public string Id { get; } = id;

        /// <summary>Name of an animation in <see cref="Walks"/>, such as "hop".</summary>
        public string WalkAnimationName { get; } = walkName;

        /// <summary>Name of an animation in <see cref="Attacks"/>, such as "slam".</summary>
        public string AttackAnimationName { get; } = attackName;

        // Palettes are written as "a#f0fff8 2#9fe0c4": a character of the art, and its colour. The first palette is for the effects of attacks.
        public Dictionary<char, Color> EffectPalette { get; } = PixelSprites.ParsePalette(effectPalette);
        public Dictionary<char, Color> Palette { get; } = PixelSprites.ParsePalette(palette);

        /// <summary>The art, from the top. Each letter is a pixel.</summary>
        public string[] Rows { get; } = rows;

        /// <summary>Number of rows at the bottom that contain the feet.</summary>
        public int FootRowCount { get; init; } = 1;

        /// <summary>True for pets that fly. They have no feet.</summary>
        public bool IsFlying { get; init; }

        public string WingPixelLetters { get; init; } = "";

        /// <summary>Returns true if the pixel at a column and row belongs to a held prop or a raised paw, which move on their own.</summary>
        public Func<int, int, bool> IsHeldPropPixel { get; init; } = static (_, _) => false;

        /// <summary>True if the art looks to the left. It is then mirrored, because all pets must look to the right.</summary>
        public bool IsFacingLeft { get; init; }
    }
}
