using Lampwarren.Game.Core;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>The values of a monster. Lengths are cells, and times are seconds.</summary>
public sealed class MonsterStats
{
    public int hp = 30;
    public float attack = 10;
    public float speed = 120 / GameUnits.HtmlCellPx;
    public float radius = 26 / GameUnits.HtmlCellPx;
    /// <summary>A monster with a <see cref="MeleeBrain"/> attacks when the hero is nearer than this.</summary>
    public float reach = 62 / GameUnits.HtmlCellPx;
    /// <summary>Seconds between the first sign of an attack and the hit.</summary>
    public float windup = 0.45f;
    public float rest = 0.6f;
    /// <summary>Share of the knockback that the monster feels during its windup.</summary>
    public float windKnock = 0.3f;
    /// <summary>Share of its attack with which the monster hurts a hero who touches it.</summary>
    public float contact = 0.5f;
    /// <summary>The monster chases a hero who is nearer than this.</summary>
    public float chaseRange = 12;

    public MonsterStats Clone() => (MonsterStats)MemberwiseClone();
}
