/*
 * Extends the charge of the base class, which reports each step and then the end, with fire pools
 * along the path and a ring where it stops, whether or not the hero was hit.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Charges like any <see cref="DashBrain"/>, but leaves burning ground on its way and ends with a ring of fire.</summary>
public sealed class FireDashBrain : DashBrain
{
    private const float PuddleSpacingCells = 0.45f;

    private static readonly Color FireColor = Color.FromBytes(255, 106, 42), FireEdgeColor = Color.FromBytes(255, 208, 74),
        RingColor = Color.FromBytes(255, 150, 60);

    private float distanceSincePuddle;

    protected override Color? HitColor => RingColor;

    protected override void OnDashStep(float distance)
    {
        distanceSincePuddle += distance;
        if (distanceSincePuddle < PuddleSpacingCells) return;
        // Drops the excess instead of carrying it over, so even a long frame leaves only one pool.
        distanceSincePuddle = 0;
        FieldPools.Instance?.AddPool(FieldPools.Kind.Fire, monster.Position, radiusPx: 36.288f, lifetime: 2.2f, GetDamage(0.3f), FireColor, FireEdgeColor);
    }

    protected override void OnDashEnd(bool hasHitHero)
    {
        distanceSincePuddle = 0;
        FieldPools.Instance?.AddRing(monster.Position, startRadiusPx: 18, endRadiusPx: 138.24f, lifetime: 0.55f, GetDamage(0.6f), FireColor);
    }

    /// <summary>
    /// At least 1: an attack of 10 gives 3 for a pool, but an attack of 1 would round to 0.
    /// </summary>
    private int GetDamage(float attackShare) => Math.Max(1, (int)MathF.Round(monster.Stats.attack * attackShare));
}
