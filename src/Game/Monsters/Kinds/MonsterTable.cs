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
/// The values of all kinds of monsters, before their region makes them stronger. Lengths are design pixels, and times are seconds. Where a
/// kind lives, whether it flies and whether it has an elite form is defined with its sprites in Content/Monsters.
/// </summary>
// How the values are balanced:
// - A hero who is new in a region kills most of its monsters with five to seven hits. With the sword that he can make there, he needs four.
// - Fifteen to thirty hits of these monsters kill him.
// - Monsters that shoot walk slowly, because otherwise the player would have to chase them. Where many kinds shoot, the kinds that
//   attack at close range appear more often.
// - A shot deals a smaller share of the attack power (atk) than a bite. In the desert and in the ice, a higher atk makes up for this.
internal static class MonsterTable
{
    public static readonly MonsterRow[] OrdinaryMonsters =
    [
        //   kind                  hp  atk  speed  radius
        new("Bat",                 26, 8,   140,   22, CreateDashBrain),
        new("Mole",                40, 10,  155,   26, CreateBurrowBrain) { NonMeleeWarningSeconds = 0.8f },
        new("Spider",              32, 9,   130,   24, CreateLowJumpBrain),
        new("Worm",                48, 11,  125,   24, CreateMeleeBrain) { MeleeWindupSeconds = 0.7f, MeleeRangePx = 72 },
        new("Bug",                 32, 7,   165,   20, CreateMeleeBrain) { MeleeWindupSeconds = 0.5f },

        new("Mush",                36, 12,  130,   26, CreateMeleeBrain) { AttackKind = "puff" },
        new("Toad",                40, 13,  100,   28, CreateHighJumpBrain) { NonMeleeWarningSeconds = 0.7f },
        new("Snake",               30, 12,  140,   22, CreateLowJumpBrain) { NonMeleeWarningSeconds = 0.6f },
        new("Flower",              32, 11,  0,     26, CreateThrowerBrain) { AttackKind = "spread3", ShotName = "petal" },

        new("Bee",                 34, 12,  150,   20, CreateDashBrain) { SpawnWeight = 3 },
        new("Hbee",                34, 11,  70,    24, CreatePuddleThrowerFactory(Kind.Honey, "#ffb52e", "#ffe07a", 1.4f)) { AttackKind = "honey",
            ShotName = "honey" },
        new("Wasp",                34, 12,  140,   22, CreateThrowerBrain) { AttackKind = "shoot", ShotName = "sting" },
        new("Grub",                48, 11,  60,    28, CreatePuddleThrowerFactory(Kind.Wax, "#fff0cf", "#e8c48e")) { AttackKind = "lob", ShotName = "wax" },

        new("Scorp",               30, 10,  120,   26, CreateSandDiveBrain) { NonMeleeWarningSeconds = 0.6f, SpawnWeight = 2 },
        new("Lizard",              30, 10,  150,   24, CreateDashBrain) { SpawnWeight = 2 },
        new("Skel",                28, 12,  70,    26, CreateThrowerBrain) { AttackKind = "lob", ShotName = "bone" },
        new("Cactus",              30, 12,  0,     28, CreateThrowerBrain) { AttackKind = "burst8", ShotName = "needle" },
        new("Whirl",               28, 10,  170,   24, CreateMeleeBrain) { SpawnWeight = 2 },

        new("Rabbit",              25, 11,  130,   24, CreateHighJumpBrain) { NonMeleeWarningSeconds = 0.7f, SpawnWeight = 2 },
        new("Peng",                26, 11,  110,   26, CreateDashBrain) { SpawnWeight = 2 },
        new("IceBat",              22, 12,  100,   22, CreateThrowerBrain) { AttackKind = "shoot", ShotName = "ice", HeroHeldSeconds = 0.5f },
        new("Crab",                26, 12,  60,    28, CreatePuddleThrowerFactory(Kind.Spike, "#7cc4f0", "#e8f6ff", 1)) { AttackKind = "lob",
            ShotName = "spike" },
        new("Tortoise",            32, 11,  100,   30, CreateDashBrain) { IsRollingWhileCharging = true, SpawnWeight = 2 },
        new("Iwisp",               22, 12,  80,    20, CreateThrowerBrain) { AttackKind = "drop", ShotName = "drop", NonMeleeWarningSeconds = 0.7f },

        new("Butterfly",           13, 8,   130,   24, CreateThrowerBrain) { AttackKind = "spread3", ShotName = "shard" },
        new("Eye",                 14, 10,  90,    26, CreateThrowerBrain) { AttackKind = "laser", NonMeleeWarningSeconds = 0.8f },
        new("Cbug",                13, 8,   150,   22, CreateMeleeBrain),
        new("Golem",               30, 10,  120,   32, CreateMeleeBrain) { MeleeWindupSeconds = 0.7f, MeleeRangePx = 76 },
        new("Crayfish",            17, 9,   100,   28, CreateThrowerBrain) { AttackKind = "shoot", ShotName = "crystal", ShotBounces = 2 },

        new("Ash",                 13, 9,   135,   26, CreateMeleeBrain),
        new("Imp",                 10, 9,   130,   22, CreateThrowerBrain) { AttackKind = "shoot", ShotName = "fire" },
        new("Volcano",             20, 10,  0,     32, CreatePuddleThrowerFactory(Kind.Fire, "#ff7a34", "#ffd04a"))
            { AttackKind = "lob", ShotName = "lava", HasBigLobbedShots = true },
        new("Salamander",          12, 9,   130,   26, CreateFireDashBrain),
        new("Ghost",               10, 10,  90,    24, CreateThrowerBrain) { AttackKind = "homing", ShotName = "ghostflame" },

        new("Slime_Drop",          32, 8,   145,   24, CreateSlimeBrainFactory(SlimeMove.Hop)),
        new("Slime_Big",           44, 10,  165,   28, CreateSlimeBrainFactory(SlimeMove.Heavy)) { MeleeWindupSeconds = 0.7f, MeleeRangePx = 70 },
        new("Slime_DropMoss",      28, 10,  145,   24, CreateSlimeBrainFactory(SlimeMove.Hop)),
        new("Slime_Honey",         34, 11,  145,   24, CreateSlimeBrainFactory(SlimeMove.Slide)),
        new("Slime_Cactus",        28, 9,   145,   24, CreateSlimeBrainFactory(SlimeMove.Heavy)),
        new("Slime_Snow",          23, 10,  145,   24, CreateSlimeBrainFactory(SlimeMove.Slide)),
        new("Slime_Gem",           13, 8,   145,   24, CreateSlimeBrainFactory(SlimeMove.Float)),
        new("Slime_Lava",          10, 6,   145,   24, CreateSlimeBrainFactory(SlimeMove.Hop)),
    ];

    /// <summary>The elites, each with its two skills. A hero who runs away at once can escape each attack without a dash.</summary>
    public static readonly MonsterRow[] Elites =
    [
        CreateEliteRow("Bug",
            static () => new EliteRoll { wind = 0.8f, lockBefore = 0.35f },
            static () => new EliteSummon()) with { IsRollingWhileCharging = true },
        CreateEliteRow("Mush",
            static () => new EliteSpore { shot = GetShotArt("spore") },
            static () => new EliteGas { wind = 1, life = 4 }),
        CreateEliteRow("Wasp",
            static () => new EliteStab { aim = 0.7f, rageAim = 0.7f, lockBefore = 0.4f },
            static () => new EliteSummon { minion = "Monster_Bee" }),
        CreateEliteRow("Scorp",
            static () => new EliteDive { sting = GetShotArt("sting") },
            static () => new EliteToss { shot = GetShotArt("poison") }) with { Hp = 210 },
        CreateEliteRow("Tortoise",
            static () => new EliteCharge { wind = 0.8f, lockBefore = 0.4f },
            static () => new EliteShards { icicle = GetShotArt("icicle") }) with { IsRollingWhileCharging = true, Hp = 190 },
        CreateEliteRow("Golem",
            static () => new EliteCrystal { shard = GetShotArt("shard") },
            static () => new EliteJump { radiusPx = 140, warn = 1.1f }) with { Hp = 150, AttackPower = 14 },
        CreateEliteRow("Ash",
            static () => new EliteFire(),
            static () => new EliteSweep()) with { Hp = 110 },
    ];

    /// <summary>Returns the values of a kind or of its elite form, or null if there are none.</summary>
    public static MonsterRow? FindRow(string kind, bool elite) => Array.Find(elite ? Elites : OrdinaryMonsters, row => row.Kind == kind);

    private static Template ShotTemplate => AssetLoader.LoadNow<Template>(MonsterShotTemplate.Address)!;

    /// <summary>Creates a row with the usual values of an elite. Elites are about equally strong before their region changes them.</summary>
    private static MonsterRow CreateEliteRow(string kind, Func<EliteSkill> createSkillA, Func<EliteSkill> createSkillB) =>
        new(kind, 260, 16, 105, 36, () => new EliteBrain { skillA = createSkillA(), skillB = createSkillB(), shotTemplate = ShotTemplate });

    private static PixelShotArt GetShotArt(string shot) => PixelShotArt.Load(shot);

    // Each monster gets its own brain from one of the following methods.
    private static MonsterBrain CreateMeleeBrain() => new MeleeBrain();

    private static MonsterBrain CreateDashBrain() => new DashBrain();

    private static MonsterBrain CreateFireDashBrain() => new FireDashBrain();

    private static MonsterBrain CreateBurrowBrain() => new BurrowBrain();

    private static MonsterBrain CreateSandDiveBrain() => new SandDiveBrain();

    private static MonsterBrain CreateLowJumpBrain() => new JumpBrain { mode = Mode.Spring };

    private static MonsterBrain CreateHighJumpBrain() => new JumpBrain { mode = Mode.Hop };

    private static MonsterBrain CreateThrowerBrain() => new RangedBrain { shotTemplate = ShotTemplate };

    /// <summary>Returns a method that creates brains like <see cref="CreateThrowerBrain"/>, but their shots leave puddles in these colours.</summary>
    private static Func<MonsterBrain> CreatePuddleThrowerFactory(Kind puddle, string fillColor, string edgeColor, float puddleSeconds = 2.6f) => () =>
        new RangedBrain
        {
            shotTemplate = ShotTemplate,
            puddle = puddle,
            puddleLife = puddleSeconds,
            puddle0 = Color.Parse(fillColor),
            puddle1 = Color.Parse(edgeColor),
        };

    private static Func<MonsterBrain> CreateSlimeBrainFactory(SlimeMove move) => () => new MeleeBrain { slime = move };
}
