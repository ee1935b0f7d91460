using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Pets;

// The resting pictures. "e" is an eye and "." clear; the outline comes by itself.
public static partial class PixelPets
{
    /// <summary>Which boss a pet is a small one of.</summary>
    private static readonly Dictionary<string, string> Map = new()
    {
        ["sprout"] = "slime",
        ["carrot"] = "mine",
        ["thorn"] = "crystal",
        ["horn"] = "sanctuary",
        ["sandwing"] = "queen",
        ["frostcrown"] = "penguin",
    };

    private static readonly Dictionary<string, Boss> Bosses = new Boss[]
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
            // A paw with claws.
            Prop = static (x, y) => x > 16 && y is >= 12 and <= 14,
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
            Float = true,
            Wing = "wW",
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
            Feet = 2,
            // Painted to the left.
            Flip = true,
        },
    }.ToDictionary(static b => b.Id);

    /// <param name="id">Of the boss.</param>
    /// <param name="walk">See <see cref="Walks"/>.</param>
    /// <param name="atk">See <see cref="Atks"/>.</param>
    /// <param name="fx">The two colours of the blow.</param>
    /// <param name="pal">The colours of the picture.</param>
    /// <param name="rows">From the top.</param>
    private sealed class Boss(string id, string walk, string atk, string fx, string pal, string[] rows)
    {
        public string Id { get; } = id;
        public string Walk { get; } = walk;
        public string Atk { get; } = atk;
        public Dictionary<char, Color> Fx { get; } = PixelSprites.Palette(fx);
        public Dictionary<char, Color> Pal { get; } = PixelSprites.Palette(pal);
        public string[] Rows { get; } = rows;

        /// <summary>How many rows at the bottom are feet.</summary>
        public int Feet { get; init; } = 1;

        /// <summary>Flies, and has no feet.</summary>
        public bool Float { get; init; }

        /// <summary>The characters of its wings.</summary>
        public string Wing { get; init; } = "";

        /// <summary>The dots of what it holds, by column and row.</summary>
        public Func<int, int, bool> Prop { get; init; } = static (_, _) => false;

        public bool Flip { get; init; }
    }
}
