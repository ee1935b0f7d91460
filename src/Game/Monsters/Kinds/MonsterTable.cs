using Lampwarren.Game.Monsters.Brains;
using static Lampwarren.Game.Monsters.Brains.JumpBrain;
using static Lampwarren.Game.Monsters.Brains.MeleeBrain;

namespace Lampwarren.Game.Monsters.Kinds;

/// <summary>
/// What each kind is like before its region makes it stronger. Who lives where, who flies and who has an elite stands with
/// the pictures in Content/Monsters. Design pixels and seconds.
/// </summary>
internal static class MonsterTable
{
    public static readonly MonsterRow[] All =
    [
        //   kind                  hp  atk  speed  radius
        new("Bat",                 26, 8,   140,   22, Dash),
        new("Mole",                40, 10,  155,   26, Melee),
        new("Spider",              32, 9,   130,   24, Spring),
        new("Worm",                48, 11,  125,   24, Melee) { Windup = 0.7f, Reach = 72 },
        new("Bug",                 32, 7,   165,   20, Melee) { Windup = 0.5f },
        new("Mush",                36, 12,  130,   26, Melee) { Attack = "puff" },
        new("Toad",                40, 13,  100,   28, Hop) { Tell = 0.7f },
        new("Snake",               30, 12,  140,   22, Spring) { Tell = 0.6f },
        new("Flower",              32, 11,  0,     26, Melee),
        new("Bee",                 22, 10,  150,   20, Dash),
        new("Hbee",                26, 9,   135,   24, Melee),
        new("Wasp",                24, 11,  150,   22, Melee),
        new("Grub",                38, 9,   125,   28, Melee),
        new("Scorp",               32, 12,  145,   26, Melee),
        new("Lizard",              28, 11,  150,   24, Dash),
        new("Skel",                30, 10,  135,   26, Melee),
        new("Cactus",              40, 10,  0,     28, Melee),
        new("Whirl",               24, 10,  170,   24, Melee),
        new("Rabbit",              28, 11,  130,   24, Hop) { Tell = 0.7f },
        new("Peng",                32, 11,  110,   26, Dash),
        new("IceBat",              22, 10,  145,   22, Melee),
        new("Crab",                40, 10,  130,   28, Melee),
        new("Tortoise",            48, 12,  70,    30, Dash) { Rolls = true },
        new("Iwisp",               22, 11,  140,   20, Melee),
        new("Butterfly",           24, 10,  145,   24, Melee),
        new("Eye",                 28, 12,  135,   26, Melee),
        new("Cbug",                26, 10,  150,   22, Melee),
        new("Golem",               60, 13,  120,   32, Melee),
        new("Crayfish",            34, 11,  135,   28, Melee),
        new("Ash",                 34, 11,  135,   26, Melee),
        new("Imp",                 26, 11,  150,   22, Melee),
        new("Volcano",             50, 12,  0,     32, Melee),
        new("Salamander",          32, 11,  130,   26, FireDash),
        new("Ghost",               24, 12,  135,   24, Melee),

        new("Slime_Drop",          32, 8,   145,   24, Slime(SlimeMove.Hop)),
        new("Slime_Big",           44, 10,  165,   28, Slime(SlimeMove.Heavy)) { Windup = 0.7f, Reach = 70 },
        new("Slime_DropMoss",      28, 10,  145,   24, Slime(SlimeMove.Hop)),
        new("Slime_Honey",         24, 8,   145,   24, Slime(SlimeMove.Slide)),
        new("Slime_Cactus",        24, 8,   145,   24, Slime(SlimeMove.Heavy)),
        new("Slime_Snow",          24, 8,   145,   24, Slime(SlimeMove.Slide)),
        new("Slime_Gem",           24, 8,   145,   24, Slime(SlimeMove.Float)),
        new("Slime_Lava",          24, 8,   145,   24, Slime(SlimeMove.Hop)),
    ];

    /// <summary>All elites are equally strong; their regions make the difference.</summary>
    public static readonly MonsterRow Elite = new("", 260, 16, 105, 36, Charge);

    private static MonsterBrain Melee() => new MeleeBrain();

    private static MonsterBrain Dash() => new DashBrain();

    private static MonsterBrain Charge() => new DashBrain { attackRange = 3.4f, dashMax = 4.4f };

    private static MonsterBrain FireDash() => new FireDashBrain();

    private static MonsterBrain Spring() => new JumpBrain { mode = Mode.Spring };

    private static MonsterBrain Hop() => new JumpBrain { mode = Mode.Hop };

    private static Func<MonsterBrain> Slime(SlimeMove move) => () => new MeleeBrain { slime = move };
}
