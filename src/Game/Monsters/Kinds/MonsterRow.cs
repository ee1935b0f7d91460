using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Kinds;

/// <summary>One kind in the table; see there for the units.</summary>
internal sealed record MonsterRow(string Kind, int Hp, float AttackPower, float Speed, float Radius, Func<MonsterBrain> Brain)
{
    public float Reach { get; init; } = 62;
    public float Windup { get; init; } = 0.55f;
    public float Rest { get; init; } = 0.6f;
    /// <summary>How much of a push it feels while it draws back: a strike misses who steps away, not who strikes first.</summary>
    public float WindKnock { get; init; } = 0.1f;
    /// <summary>From drawing back to a charge, a leap or a shot.</summary>
    public float Tell { get; init; } = 0.55f;
    /// <summary>How many of its kind live in its region for each of a kind with a share of 1.</summary>
    public int SpawnWeight { get; init; } = 1;
    /// <summary>How it attacks, for those that can do it in several ways; see <see cref="RangedBrain"/>.</summary>
    public string AttackWord { get; init; } = "";
    public bool RollsInCharge { get; init; }

    /// <summary>What it throws, by its name in Content/Monsters.</summary>
    public string? Shot { get; init; }
    /// <summary>Seconds for which the feet of the hit stick.</summary>
    public float ShotSlow { get; init; }
    /// <summary>Walls from which a shot springs back.</summary>
    public int ShotBounce { get; init; }
    /// <summary>What it lobs reaches farther and shakes the ground.</summary>
    public bool LobBig { get; init; }

    public MonsterStats CreateStats() => new()
    {
        hp = Hp,
        attack = AttackPower,
        speed = Speed / GameUnits.HtmlCellPx,
        radius = Radius / GameUnits.HtmlCellPx,
        reach = Reach / GameUnits.HtmlCellPx,
        windup = Windup,
        rest = Rest,
        // Who can't walk would never come back.
        windKnock = Speed > 0 ? WindKnock : 0,
    };
}
