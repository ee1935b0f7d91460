using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>Whom a spell can hit: a foe or a nest. In design pixels.</summary>
/// <param name="Foot">Where it stands on the ground.</param>
public readonly record struct SpellTarget(object Who, Vector2 Foot, float Height, float Radius)
{
    private const float CellPx = HeroStaff.CellPx;

    /// <summary>What spells aim at.</summary>
    public Vector2 Aim => Foot + new Vector2(0, 0.45f * Height);

    /// <summary>Null when it's gone or can't be hit.</summary>
    public static SpellTarget? Of(object? who) => who switch
    {
        Component { Object.IsActiveInScene: false } => null,
        BossCore { CanHit: true } boss => new(boss, boss.Paint.U(boss.X, boss.Y + boss.Z) * CellPx, 0.9f * boss.Def.Height, boss.Def.Foot.X),
        IEnemy { IsBoss: false, CanBeHit: true } foe => new(foe, foe.Position * CellPx, foe.Height * CellPx, foe.Radius * CellPx),
        Nest { CanHit: true } nest => new(nest, nest.Pos * CellPx, 60, 30),
        _ => null,
    };

    /// <summary>Whether it stands in a circle on the ground.</summary>
    public bool In(Vector2 middle, float radius)
    {
        var way = (Foot - middle) / new Vector2(radius, HeroStaff.FY * radius);
        return way.LengthSquared() < 1;
    }
}
