using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Kinds;

/// <summary>One kind in the table; see there for the units.</summary>
internal sealed record MonsterRow(string Kind, int Hp, float Atk, float Speed, float Radius, Func<MonsterBrain> Brain)
{
    public float Reach { get; init; } = 62;
    public float Windup { get; init; } = 0.55f;
    public float Rest { get; init; } = 0.6f;
    /// <summary>How much of a push it feels while it draws back: a strike misses who steps away, not who strikes first.</summary>
    public float WindKnock { get; init; } = 0.1f;
    /// <summary>From drawing back to a charge or a leap.</summary>
    public float Tell { get; init; } = 0.55f;
    public string Attack { get; init; } = "";
    public bool Rolls { get; init; }

    /// <summary>
    /// Who can't walk reaches farther than a hero with short arms, and draws back nearly all the time, so that blows hardly
    /// push him: he would never come back.
    /// </summary>
    private MonsterRow Standing => Speed > 0 ? this : this with { Reach = 150, Windup = 1.1f, Rest = 0.15f, WindKnock = 0 };

    public MonsterStats Stats() => Standing.ToStats();

    private MonsterStats ToStats() => new()
    {
        hp = Hp,
        attack = Atk,
        speed = Speed / GameUnits.HtmlCellPx,
        radius = Radius / GameUnits.HtmlCellPx,
        reach = Reach / GameUnits.HtmlCellPx,
        windup = Windup,
        rest = Rest,
        windKnock = WindKnock,
    };
}
