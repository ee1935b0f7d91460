using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>An enemy or a nest that a spell can hit, and its present position and size in design pixels.</summary>
public readonly record struct SpellTarget(object Hittable, Vector2 Feet, float Height, float Radius)
{
    private const float PxPerCell = HeroStaff.PxPerCell;

    /// <summary>The point of the body at which spells aim.</summary>
    public Vector2 AimPoint => Feet + new Vector2(0, 0.45f * Height);

    /// <summary>Returns null when the enemy or nest doesn't exist any more, or can't be hit now.</summary>
    public static SpellTarget? TryCreate(object? hittable) => hittable switch
    {
        Component { Object.IsActiveInScene: false } => null,
        BossCore { CanHit: true } boss => new(boss, boss.Paint.U(boss.X, boss.Y + boss.Z) * PxPerCell, 0.9f * boss.Def.Height, boss.Def.Foot.X),
        IEnemy { IsBoss: false, CanBeHit: true } enemy => new(enemy, enemy.Position * PxPerCell, enemy.Height * PxPerCell, enemy.Radius * PxPerCell),
        Nest { CanHit: true } nest => new(nest, nest.Pos * PxPerCell, 60, 30),
        _ => null,
    };

    /// <summary>Returns whether the target stands in a circle on the ground.</summary>
    public bool IsInCircle(Vector2 center, float radius)
    {
        var scaledOffset = (Feet - center) / new Vector2(radius, HeroStaff.FY * radius);
        return scaledOffset.LengthSquared() < 1;
    }
}
