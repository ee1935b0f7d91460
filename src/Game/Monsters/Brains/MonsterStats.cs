using Lampwarren.Game.Core;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>The numbers of a monster. Lengths are world units, times seconds.</summary>
public sealed class MonsterStats
{
    public int hp = 30;
    public float attack = 10;
    public float speed = 120 / GameUnits.HtmlCellPx;
    public float radius = 26 / GameUnits.HtmlCellPx;
    /// <summary>How near the hero must be for a blow.</summary>
    public float reach = 62 / GameUnits.HtmlCellPx;
    public float windup = 0.45f;
    public float rest = 0.6f;
    /// <summary>How much of a push is left while it winds up.</summary>
    public float windKnock = 0.3f;
    /// <summary>The share of its attack that a touch deals.</summary>
    public float contact = 0.5f;
    public float chaseRange = 12;

    public MonsterStats Clone() => (MonsterStats)MemberwiseClone();
}
