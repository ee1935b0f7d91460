using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Monsters;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Hero;

// Finds out what the hero can attack, and whether an enemy keeps him from mining.
public sealed partial class HeroCombat
{
    private const float ApproachingMonsterMaxCells = 4;
    /// <summary>Longer than the reach of an attack, so that it includes monsters that the last hit has pushed away.</summary>
    private const float CloseMonsterMaxCells = 2.5f;
    /// <summary>A monster counts as close only if it can walk to the hero in this number of steps. This excludes monsters behind a wall.</summary>
    private const int CloseMonsterMaxPathSteps = 3;

    /// <summary>True when a target is in reach of an attack or of a spell.</summary>
    public bool HasTarget => IsCasting || FindAny(out _) || (staff.HasEnoughMana && staff.HasTarget);

    /// <summary>Returns the nearest enemy in reach. Always null with a staff, because spells find their own targets.</summary>
    public IEnemy? FindTarget() => FindNearestEnemy(out _);

    /// <summary>Returns whether a target is in reach, and where the nearest is. With a staff, enemies don't count: spells find them.</summary>
    public bool FindAny(out Vector2 nearestTargetPosition)
    {
        var here = Object.WorldPosition;
        var enemy = FindNearestEnemy(out var nearestDistance);
        var found = enemy != null;
        nearestTargetPosition = enemy?.Position ?? here;
        var all = FieldHittables.All;
        for (var i = 0; i < all.Count; i++)
        {
            var target = all[i];
            // The hero also strikes with the staff itself. Don't let him swing it at something that only his spells can damage.
            if (!target.Targetable || !target.CanHit || (HasStaff && CanOnlySpellsHit(target))) continue;
            var distance = GetDistanceToEdge(here, target);
            if (distance >= nearestDistance) continue;
            (found, nearestDistance, nearestTargetPosition) = (true, distance, target.HitPos);
        }
        return found;
    }

    /// <summary>
    /// Returns whether an awake monster nearby is coming for the hero, so that he must not mine now. Monsters that keep their distance or that
    /// can't reach him on foot don't count: otherwise they could keep him from mining for ever.
    /// </summary>
    public bool Fighting()
    {
        if (GameField.Instance is not { World: { } world, Flow: { } flow }) return false;
        var here = Object.WorldPosition;
        var monsters = Monster.Active;
        for (var i = 0; i < monsters.Count; i++)
        {
            var monster = monsters[i];
            var keepsDistance = monster.Brain is { IsCloseFighter: false };
            if (monster.IsDead || monster.IsAsleep || keepsDistance) continue;
            if (Vector2.DistanceSquared(here, monster.Position) >= ApproachingMonsterMaxCells * ApproachingMonsterMaxCells) continue;
            var isComingForHero = world.LineClear(here, monster.Position, step: 0.3f, onFoot: true) && flow.CanReachHero(monster.Position);
            if (isComingForHero) return true;
        }
        return false;
    }

    /// <summary>
    /// Returns whether a standing hero stays ready to fight, because an awake monster is close, even if it doesn't attack. If he didn't, he would
    /// turn to a wall and mine it between two attacks. With a staff, enemies in reach of its spells count as well.
    /// </summary>
    public bool ShouldStayReadyToFight()
    {
        // A hero without mana for the spells of his staff may as well mine.
        if (HasStaff && !staff.HasEnoughMana) return false;
        if (staff.HasTarget) return true;
        // The flow field knows how many steps a monster needs to the hero.
        if (GameField.Instance?.Flow is not { } flow) return false;
        var here = Object.WorldPosition;
        var monsters = Monster.Active;
        for (var i = 0; i < monsters.Count; i++)
        {
            var monster = monsters[i];
            if (monster.IsDead || monster.IsAsleep) continue;
            if (Vector2.DistanceSquared(here, monster.Position) >= CloseMonsterMaxCells * CloseMonsterMaxCells) continue;
            if (flow.CanReachHero(monster.Position, CloseMonsterMaxPathSteps)) return true;
        }
        return false;
    }

    /// <param name="distance">Distance to the edge of the enemy, or the hero's range when there is none.</param>
    private IEnemy? FindNearestEnemy(out float distance)
    {
        distance = Range;
        // Spells find their own targets.
        if (HasStaff) return null;
        IEnemy? nearest = null;
        var here = Object.WorldPosition;
        foreach (var enemy in Enemies.FindWithin(here, Range))
        {
            var enemyDistance = Monster.FlatDistance(here, enemy.Position) - enemy.Radius;
            // Of two equally near enemies, prefer the one that appeared first. FindWithin returns it last, hence "<=" instead of "<".
            if (enemyDistance <= distance) (nearest, distance) = (enemy, enemyDistance);
        }
        return nearest;
    }

    /// <summary>Returns whether the hero must strike something in reach with the staff itself, because a spell would take too long.</summary>
    private bool HasObjectToHitWithStaff()
    {
        var here = Object.WorldPosition;
        var all = FieldHittables.All;
        for (var i = 0; i < all.Count; i++)
            if (all[i] is { ShouldHeroHitBeforeCasting: true, CanHit: true } target && GetDistanceToEdge(here, target) < Range) return true;
        return false;
    }

    private static float GetDistanceToEdge(Vector2 from, IFieldHittable to) => Monster.FlatDistance(from, to.HitPos) - to.HitRadius;

    /// <summary>Returns whether a hero with a staff can damage this target only with his spells, not with the staff itself.</summary>
    private static bool CanOnlySpellsHit(IFieldHittable target) => target is Nest or Hazard { Kind: HazardKind.Tower };
}
