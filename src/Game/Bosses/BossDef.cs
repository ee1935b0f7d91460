using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses.Crystal;
using Lampwarren.Game.Bosses.Mine;
using Lampwarren.Game.Bosses.Moss;
using Lampwarren.Game.Bosses.Penguin;
using Lampwarren.Game.Bosses.Queen;
using Lampwarren.Game.Bosses.Sanctuary;
using Lampwarren.Game.Bosses.Slime;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses;

/// <summary>The values of one boss. Lengths are pixels of the arena. Difficulty 1 is normal, 2 is hard, and 0 isn't used.</summary>
public sealed record BossDef
{
    public const int Normal = 1, Hard = 2;

    /// <summary>Factors for hit points and attack by difficulty.</summary>
    public static readonly ImmutableArray<float> DiffHp = [1, 1.6f, 3.2f], DiffAtk = [1, 1.4f, 2.2f];

    public static readonly ImmutableArray<string> DiffNameKeys = ["bossname_diff_none", "bossname_diff_normal", "bossname_diff_hard"];

    // Some values have two names: a short one, kept for compatibility, and a clear one below it.
    public string? Id { get; init; }
    public string? NameKey { get; init; }
    public string? AreaKey { get; init; }

    /// <summary>Name of the figure that shows the boss. Null for the slime king, and for bosses whose brain paints them.</summary>
    public string? Rig { get; init; }

    /// <summary>Colour of the boss in the HUD.</summary>
    public Color Light { get; init; } = Color.White;

    public Color Smoke { get; init; } = Color.Parse("#dccbb0");

    /// <summary>Colours of rock chips: inside and outline.</summary>
    public Color Chip0 { get; init; } = Color.Parse("#8d7862");
    public Color Chip1 { get; init; } = Color.Parse("#4f4038");
    public Color RockChipColor { get => Chip0; init => Chip0 = value; }
    public Color RockChipOutlineColor { get => Chip1; init => Chip1 = value; }

    /// <summary>Height of the body. It can change during a fight, like <see cref="Foot"/>.</summary>
    public float Height { get; set; }

    /// <summary>Half of the width and height of the ellipse that the boss covers on the ground.</summary>
    public Vector2 Foot { get; set; }
    public Vector2 FootprintRadii { get => Foot; set => Foot = value; }

    /// <summary>Hit points and attack before they are multiplied by the factors of the difficulty.</summary>
    public float Hp { get; init; }
    public float Attack { get; init; }

    /// <summary>Damage to a hero who touches the body, as a share of the boss's attack.</summary>
    public float ContactDamage { get; init; } = 0.5f;

    /// <summary>Height of a jump. The shadow shrinks until the boss is this high.</summary>
    public float JumpHeight { get; init; } = 324;

    /// <summary>Half of the shadow's width and height (X, Y) and its distance below the feet (Z). If all are 0, <see cref="Foot"/> is used.</summary>
    public Vector3 Shadow { get; init; }
    public Vector2 ShadowRadii { get => new(Shadow.X, Shadow.Y); init => Shadow = new Vector3(value, Shadow.Z); }
    public float ShadowBelowFeetPx { get => Shadow.Z; init => Shadow = Shadow with { Z = value }; }
    public Color ShadowColor { get; init; } = Color.Parse("#1a121650");

    /// <summary>Distance between the boss's position and the lower edge of the body, which is drawn below it.</summary>
    public float DrawDY { get; init; }
    public float BodyBottomBelowPositionPx { get => DrawDY; init => DrawDY = value; }

    /// <summary>True if the brain paints the body.</summary>
    public bool CustomBody { get; init; }

    /// <summary>By difficulty: whether the boss has a rage.</summary>
    public ImmutableArray<bool> P2On { get; init; } = [false, true, true];
    public ImmutableArray<bool> HasRageByDifficulty { get => P2On; init => P2On = value; }

    /// <summary>The rage begins at this share of the hit points. On hard, the second value counts.</summary>
    public float P2At { get; init; } = 0.3f;
    public float P2AtHard { get; init; } = 0.4f;
    public float RageHpShare { get => P2At; init => P2At = value; }
    public float HardRageHpShare { get => P2AtHard; init => P2AtHard = value; }

    /// <summary>Duration of the roar with which the rage begins, in seconds.</summary>
    public float P2Roar { get; init; } = 1.5f;

    /// <summary>Number of normal rounds between two rounds in a rage.</summary>
    public int P2Every { get; init; } = 2;
    public int NormalRoundsBetweenRageRounds { get => P2Every; init => P2Every = value; }

    /// <summary>Factors for the hit points of this boss, in addition to those of the difficulty.</summary>
    public float HardHpK { get; init; } = 1;
    public float NormalHpK { get; init; } = 1;
    public float HardHpFactor { get => HardHpK; init => HardHpK = value; }
    public float NormalHpFactor { get => NormalHpK; init => NormalHpK = value; }

    public string Name => Loc.Get(NameKey ?? "");
    public string Area => Loc.Get(AreaKey ?? "");

    public static string[] DiffName => [.. DiffNameKeys.Select(Loc.Get)];

    public float HpK(int difficulty) => difficulty switch { 1 => NormalHpK, 2 => HardHpK, _ => 1 };

    /// <summary>Returns the share of the hit points at which the rage begins.</summary>
    public float P2AtOf(int difficulty) => difficulty == 2 ? P2AtHard : P2At;

    public static BossBrain? MakeBrain(string? id) => id switch
    {
        "slime" => new SlimeBrain(),
        "mine" => new MineBrain(),
        "moss" => new MossBrain(),
        "queen" => new QueenBrain(),
        "crystal" => new CrystalBrain(),
        "penguin" => new PenguinBrain(),
        "sanctuary" => new SanctuaryBrain(),
        "twins" => new TwinsBrain(),
        "hellbat" => new TwinsBrain("bat"),
        "helldragon" => new TwinsBrain("dragon"),
        _ => null,
    };

    public static bool Has(string? id) => id is "slime" or "mine" or "moss" or "queen" or "crystal" or "penguin"
        or "sanctuary" or "twins" or "hellbat" or "helldragon";
}
