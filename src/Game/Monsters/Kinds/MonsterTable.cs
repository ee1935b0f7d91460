using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.Elites;
using static Lampwarren.Game.Hazards.FieldPools;
using static Lampwarren.Game.Monsters.Brains.JumpBrain;
using static Lampwarren.Game.Monsters.Brains.MeleeBrain;

namespace Lampwarren.Game.Monsters.Kinds;

/// <summary>
/// What each kind is like before its region makes it stronger. Who lives where, who flies and who has an elite stands with
/// the pictures in Content/Monsters. Design pixels and seconds. Who comes into a region beats most of its kinds in five to seven
/// blows, with the sword that he makes there in four, and falls to fifteen to thirty of theirs. Who shoots walks slowly, or he
/// would have to be chased; where many shoot, those who come near are more. In desert and ice a shot hurts as much as a bite.
/// </summary>
internal static class MonsterTable
{
    public static readonly MonsterRow[] All =
    [
        //   kind                  hp  atk  speed  radius
        new("Bat",                 26, 8,   140,   22, Dash),
        new("Mole",                40, 10,  155,   26, Burrow) { Tell = 0.8f },
        new("Spider",              32, 9,   130,   24, Spring),
        new("Worm",                48, 11,  125,   24, Melee) { Windup = 0.7f, Reach = 72 },
        new("Bug",                 32, 7,   165,   20, Melee) { Windup = 0.5f },

        new("Mush",                36, 12,  130,   26, Melee) { Attack = "puff" },
        new("Toad",                40, 13,  100,   28, Hop) { Tell = 0.7f },
        new("Snake",               30, 12,  140,   22, Spring) { Tell = 0.6f },
        new("Flower",              32, 11,  0,     26, Throw) { Attack = "spread3", Shot = "petal" },

        new("Bee",                 34, 12,  150,   20, Dash) { Share = 3 },
        new("Hbee",                34, 11,  70,    24, Spill(Kind.Honey, "#ffb52e", "#ffe07a", 1.4f)) { Attack = "honey", Shot = "honey" },
        new("Wasp",                34, 12,  140,   22, Throw) { Attack = "shoot", Shot = "sting" },
        new("Grub",                48, 11,  60,    28, Spill(Kind.Wax, "#fff0cf", "#e8c48e")) { Attack = "lob", Shot = "wax" },

        new("Scorp",               30, 10,  120,   26, SandDive) { Tell = 0.6f, Share = 2 },
        new("Lizard",              30, 10,  150,   24, Dash) { Share = 2 },
        new("Skel",                28, 12,  70,    26, Throw) { Attack = "lob", Shot = "bone" },
        new("Cactus",              30, 12,  0,     28, Throw) { Attack = "burst8", Shot = "needle" },
        new("Whirl",               28, 10,  170,   24, Melee) { Share = 2 },

        new("Rabbit",              25, 11,  130,   24, Hop) { Tell = 0.7f, Share = 2 },
        new("Peng",                26, 11,  110,   26, Dash) { Share = 2 },
        new("IceBat",              22, 12,  100,   22, Throw) { Attack = "shoot", Shot = "ice", ShotSlow = 0.5f },
        new("Crab",                26, 12,  60,    28, Spill(Kind.Spike, "#7cc4f0", "#e8f6ff", 1)) { Attack = "lob", Shot = "spike" },
        new("Tortoise",            32, 11,  100,   30, Dash) { Rolls = true, Share = 2 },
        new("Iwisp",               22, 12,  80,    20, Throw) { Attack = "drop", Shot = "drop", Tell = 0.7f },

        new("Butterfly",           13, 8,   130,   24, Throw) { Attack = "spread3", Shot = "shard" },
        new("Eye",                 14, 10,  90,    26, Throw) { Attack = "laser", Tell = 0.8f },
        new("Cbug",                13, 8,   150,   22, Melee),
        new("Golem",               30, 10,  120,   32, Melee) { Windup = 0.7f, Reach = 76 },
        new("Crayfish",            17, 9,   100,   28, Throw) { Attack = "shoot", Shot = "crystal", ShotBounce = 2 },

        new("Ash",                 13, 9,   135,   26, Melee),
        new("Imp",                 10, 9,   130,   22, Throw) { Attack = "shoot", Shot = "fire" },
        new("Volcano",             20, 10,  0,     32, Spill(Kind.Fire, "#ff7a34", "#ffd04a")) { Attack = "lob", Shot = "lava", LobBig = true },
        new("Salamander",          12, 9,   130,   26, FireDash),
        new("Ghost",               10, 10,  90,    24, Throw) { Attack = "homing", Shot = "ghostflame" },

        new("Slime_Drop",          32, 8,   145,   24, Slime(SlimeMove.Hop)),
        new("Slime_Big",           44, 10,  165,   28, Slime(SlimeMove.Heavy)) { Windup = 0.7f, Reach = 70 },
        new("Slime_DropMoss",      28, 10,  145,   24, Slime(SlimeMove.Hop)),
        new("Slime_Honey",         34, 11,  145,   24, Slime(SlimeMove.Slide)),
        new("Slime_Cactus",        28, 9,   145,   24, Slime(SlimeMove.Heavy)),
        new("Slime_Snow",          23, 10,  145,   24, Slime(SlimeMove.Slide)),
        new("Slime_Gem",           13, 8,   145,   24, Slime(SlimeMove.Float)),
        new("Slime_Lava",          10, 6,   145,   24, Slime(SlimeMove.Hop)),
    ];

    /// <summary>The elites of some kinds, each with its two skills. Whoever sets off at once must get away on foot.</summary>
    public static readonly MonsterRow[] Elites =
    [
        Elite("Bug", static () => new EliteRoll { wind = 0.8f, lockBefore = 0.35f }, static () => new EliteSummon()) with { Rolls = true },
        Elite("Mush", static () => new EliteSpore { shot = Art("spore") }, static () => new EliteGas { wind = 1, life = 4 }),
        Elite("Wasp", static () => new EliteStab { aim = 0.7f, rageAim = 0.7f, lockBefore = 0.4f }, static () => new EliteSummon { minion = "Monster_Bee" }),
        Elite("Scorp", static () => new EliteDive { sting = Art("sting") }, static () => new EliteToss { shot = Art("poison") }) with { Hp = 210 },
        Elite("Tortoise", static () => new EliteCharge { wind = 0.8f, lockBefore = 0.4f }, static () => new EliteShards { icicle = Art("icicle") }) with { Rolls = true, Hp = 190 },
        Elite("Golem", static () => new EliteCrystal { shard = Art("shard") }, static () => new EliteJump { radiusPx = 140, warn = 1.1f }) with { Hp = 150, Atk = 14 },
        Elite("Ash", static () => new EliteFire(), static () => new EliteSweep()) with { Hp = 110 },
    ];

    /// <summary>Null for a kind that has none.</summary>
    public static MonsterRow? Row(string kind, bool elite) => Array.Find(elite ? Elites : All, row => row.Kind == kind);

    private static Template Shots => AssetLoader.LoadNow<Template>(MonsterShotTemplate.Address)!;

    /// <summary>Elites are about equally strong; their regions make the difference.</summary>
    private static MonsterRow Elite(string kind, Func<EliteSkill> a, Func<EliteSkill> b) =>
        new(kind, 260, 16, 105, 36, () => new EliteBrain { skillA = a(), skillB = b(), shotTemplate = Shots });

    private static PixelShotArt Art(string shot) => PixelShotArt.Of(shot);

    private static MonsterBrain Melee() => new MeleeBrain();

    private static MonsterBrain Dash() => new DashBrain();

    private static MonsterBrain FireDash() => new FireDashBrain();

    private static MonsterBrain Burrow() => new BurrowBrain();

    private static MonsterBrain SandDive() => new SandDiveBrain();

    private static MonsterBrain Spring() => new JumpBrain { mode = Mode.Spring };

    private static MonsterBrain Hop() => new JumpBrain { mode = Mode.Hop };

    private static MonsterBrain Throw() => new RangedBrain { shotTemplate = Shots };

    /// <summary>What it throws leaves a puddle of these colours.</summary>
    private static Func<MonsterBrain> Spill(Kind puddle, string fill, string edge, float life = 2.6f) => () => new RangedBrain
    {
        shotTemplate = Shots,
        puddle = puddle,
        puddleLife = life,
        puddle0 = Color.Parse(fill),
        puddle1 = Color.Parse(edge),
    };

    private static Func<MonsterBrain> Slime(SlimeMove move) => () => new MeleeBrain { slime = move };
}
