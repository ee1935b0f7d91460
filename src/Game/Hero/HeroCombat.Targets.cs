using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero;

// What is in reach.
public sealed partial class HeroCombat
{
    /// <summary>An awake monster nearer than this keeps the hero from mining.</summary>
    private const float FightRange = 4;
    /// <summary>So near is who was pushed out of reach by the last blow, and so many steps around a corner.</summary>
    private const float BesideRange = 2.5f;
    private const int BesideSteps = 3;

    /// <summary>A target is in reach, of a spell too.</summary>
    public bool HasTarget => IsCasting || FindAny(out _) || (staff.IsPaid && staff.HasTarget);

    /// <summary>The nearest foe in reach, or none; a staff's spells find their own.</summary>
    public IFoe? FindTarget() => FindNearestEnemy(out _);

    /// <summary>Whether anything is in reach, and where the nearest of it is.</summary>
    public bool FindAny(out Vector2 pos)
    {
        var here = Object.WorldPosition;
        var foe = FindNearestEnemy(out var least);
        var found = foe != null;
        pos = foe?.Position ?? here;
        var all = FieldHittables.All;
        for (var i = 0; i < all.Count; i++)
        {
            var one = all[i];
            if (!one.Targetable || !one.CanHit || (HasStaff && IsLeftToSpells(one))) continue;
            var edge = GetDistanceToEdge(here, one);
            if (edge >= least) continue;
            (found, least, pos) = (true, edge, one.HitPos);
        }
        return found;
    }

    /// <summary>
    /// An awake monster is close, with neither wall nor pool between, and comes to the hero: whoever keeps his distance, or looks
    /// on from beyond a pool or through a gap, would keep him from digging for ever.
    /// </summary>
    public bool Fighting()
    {
        if (GameField.Instance is not { World: { } world, Flow: { } flow }) return false;
        var here = Object.WorldPosition;
        var all = Monster.Active;
        for (var i = 0; i < all.Count; i++)
        {
            var one = all[i];
            if (one.IsDead || one.IsAsleep || one.Brain is { ComesNear: false } || Vector2.DistanceSquared(here, one.Position) >= FightRange * FightRange) continue;
            if (world.LineClear(here, one.Position, 0.3f, onFoot: true) && flow.Reaches(one.Position)) return true;
        }
        return false;
    }

    /// <summary>
    /// An awake monster is a step or two away, whatever it does: who isn't told to dig keeps his sword ready, and doesn't turn to a
    /// wall between two blows. For a staff everybody is beside him whom its spells reach; without mana there is nothing to keep ready.
    /// </summary>
    public bool HasEnemyBeside()
    {
        if (HasStaff && !staff.IsPaid) return false;
        if (staff.HasTarget) return true;
        if (GameField.Instance?.Flow is not { } flow) return false;
        var here = Object.WorldPosition;
        var all = Monster.Active;
        for (var i = 0; i < all.Count; i++)
            if (all[i] is { IsDead: false, IsAsleep: false } one && Vector2.DistanceSquared(here, one.Position) < BesideRange * BesideRange
                && flow.Reaches(one.Position, BesideSteps)) return true;
        return false;
    }

    /// <param name="distance">Its distance, or the reach when there is none.</param>
    private IFoe? FindNearestEnemy(out float distance)
    {
        distance = Range;
        if (HasStaff) return null;
        IFoe? nearest = null;
        var here = Object.WorldPosition;
        foreach (var foe in Foes.Within(here, Range))
        {
            var edge = Monster.FlatDistance(here, foe.Position) - foe.Radius;
            // They come from the last: of two as near, the first counts.
            if (edge <= distance) (nearest, distance) = (foe, edge);
        }
        return nearest;
    }

    /// <summary>Something in reach can't wait for a spell.</summary>
    private bool MustHitBeforeCasting()
    {
        var here = Object.WorldPosition;
        var all = FieldHittables.All;
        for (var i = 0; i < all.Count; i++)
            if (all[i] is { BeforeSpells: true, CanHit: true } one && GetDistanceToEdge(here, one) < Range) return true;
        return false;
    }

    private static float GetDistanceToEdge(Vector2 from, IFieldHittable to) => Monster.FlatDistance(from, to.HitPos) - to.HitRadius;

    /// <summary>Who holds a staff doesn't walk up to these with it.</summary>
    private static bool IsLeftToSpells(IFieldHittable one) =>
        one is Nest or FieldHazards.Hz { Kind: FieldHazards.K.Tower };
}
