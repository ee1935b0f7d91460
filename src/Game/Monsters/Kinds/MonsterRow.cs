using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Kinds;

/// <summary>The values of one kind of monster. Lengths are design pixels, and times are seconds.</summary>
internal sealed record MonsterRow(string Kind, int Hp, float AttackPower, float Speed, float Radius, Func<MonsterBrain> Brain)
{
    /// <summary>The monster attacks when the hero is nearer than this.</summary>
    public float MeleeRangePx { get; init; } = 62;
    /// <summary>Seconds between the first sign of an attack and the hit. Only for a <see cref="MeleeBrain"/>.</summary>
    public float MeleeWindupSeconds { get; init; } = 0.55f;
    public float RestAfterMeleeSeconds { get; init; } = 0.6f;
    /// <summary>
    /// Share of the knockback that the monster feels during its windup. It is small, so that the player has to step away from an attack and
    /// can't prevent it by hitting first.
    /// </summary>
    public float KnockbackFactorDuringWindup { get; init; } = 0.1f;
    /// <summary>Seconds of warning before a charge, a jump or a shot.</summary>
    public float NonMeleeWarningSeconds { get; init; } = 0.55f;
    /// <summary>How often this kind is chosen in its region, compared with a kind whose weight is 1.</summary>
    public int SpawnWeight { get; init; } = 1;
    /// <summary>
    /// Selects one of the attacks of <see cref="RangedBrain"/>, such as "shoot" or "lob". With "puff", a <see cref="MeleeBrain"/> releases
    /// spores when it strikes.
    /// </summary>
    public string AttackKind { get; init; } = "";
    public bool IsRollingWhileCharging { get; init; }

    /// <summary>Name of the monster's shot in Content/Monsters.</summary>
    public string? ShotName { get; init; }
    /// <summary>Seconds for which the hero's feet stick to the ground when the shot hits him.</summary>
    public float HeroHeldSeconds { get; init; }
    public int ShotBounces { get; init; }
    /// <summary>True when the monster's lobbed shots hit a larger area and shake the ground.</summary>
    public bool HasBigLobbedShots { get; init; }

    public MonsterStats CreateStats() => new()
    {
        hp = Hp,
        attack = AttackPower,
        speed = Speed / GameUnits.HtmlCellPx,
        radius = Radius / GameUnits.HtmlCellPx,
        reach = MeleeRangePx / GameUnits.HtmlCellPx,
        windup = MeleeWindupSeconds,
        rest = RestAfterMeleeSeconds,
        // A monster that can't walk isn't pushed at all during its windup, because it would never get back to its place.
        windKnock = Speed > 0 ? KnockbackFactorDuringWindup : 0,
    };
}
