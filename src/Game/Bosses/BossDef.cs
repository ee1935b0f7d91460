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

/// <summary>What a boss is before the fight begins. Lengths are pixels of the arena; difficulties are 1 normal, 2 hard.</summary>
public sealed record BossDef
{
    /// <summary>Hit points and attack by difficulty.</summary>
    public static readonly ImmutableArray<float> DiffHp = [1, 1.6f, 3.2f], DiffAtk = [1, 1.4f, 2.2f];

    public static readonly ImmutableArray<string> DiffNameKeys =
        ["bossname_diff_none", "bossname_diff_normal", "bossname_diff_hard"];

    public string? Id { get; init; }
    public string? NameKey { get; init; }
    public string? AreaKey { get; init; }

    /// <summary>The figure it is; null when its body is painted.</summary>
    public string? Rig { get; init; }

    /// <summary>Its own colour in the heads-up display.</summary>
    public Color Light { get; init; } = Color.White;

    public Color Smoke { get; init; } = Color.Parse("#dccbb0");

    /// <summary>Chips of rock, filled and outlined.</summary>
    public Color Chip0 { get; init; } = Color.Parse("#8d7862");
    public Color Chip1 { get; init; } = Color.Parse("#4f4038");

    /// <summary>May change during a fight, like the foot.</summary>
    public float Height { get; set; }

    /// <summary>Half axes of the ground it covers.</summary>
    public Vector2 Foot { get; set; }

    /// <summary>Before the difficulty, like the attack.</summary>
    public float Hp { get; init; }
    public float Attack { get; init; }

    /// <summary>A touch of the body costs so much of its attack.</summary>
    public float ContactDamage { get; init; } = 0.5f;

    /// <summary>The top of a jump; the shadow shrinks on the way there.</summary>
    public float JumpHeight { get; init; } = 324;

    /// <summary>Half axes and how far below the feet; zero is the foot itself.</summary>
    public Vector3 Shadow { get; init; }
    public Color ShadowColor { get; init; } = Color.Parse("#1a121650");

    /// <summary>The body is drawn so much lower than it stands.</summary>
    public float DrawDY { get; init; }

    /// <summary>The brain paints the body itself.</summary>
    public bool CustomBody { get; init; }

    /// <summary>By difficulty: whether it ever rages.</summary>
    public ImmutableArray<bool> P2On { get; init; } = [false, true, true];

    /// <summary>The rage begins at this share of the hit points.</summary>
    public float P2At { get; init; } = 0.3f;
    public float P2AtHard { get; init; } = 0.4f;

    /// <summary>How long it roars then.</summary>
    public float P2Roar { get; init; } = 1.5f;

    /// <summary>While it rages, a raging round follows after so many usual ones.</summary>
    public int P2Every { get; init; } = 2;

    public float HardHpK { get; init; } = 1;
    public float NormalHpK { get; init; } = 1;

    public string Name => Loc.Get(NameKey ?? "");
    public string Area => Loc.Get(AreaKey ?? "");

    /// <summary>By difficulty, in the player's language.</summary>
    public static string[] DiffName => [.. DiffNameKeys.Select(Loc.Get)];

    public float HpK(int diff) => diff switch { 1 => NormalHpK, 2 => HardHpK, _ => 1 };

    public float P2AtOf(int diff) => diff == 2 ? P2AtHard : P2At;

    /// <summary>A new brain for a fight, or null when nobody has that id.</summary>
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

    /// <summary>Whether somebody with that id can be fought.</summary>
    public static bool Has(string? id) => id is "slime" or "mine" or "moss" or "queen" or "crystal" or "penguin"
        or "sanctuary" or "twins" or "hellbat" or "helldragon";
}
