using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero.Lantern;

namespace Lampwarren.Game.Hero.Staff;

// The targets of spells, and the damage that they take.
public sealed partial class HeroStaff
{
    /// <summary>Enemies farther away than this are ignored, except for bosses. In cells, measured along x and along y.</summary>
    private const float TargetSearchCells = 12;

    private readonly List<SpellTarget> targets = [];

    /// <summary>Everything near the hero that spells can hit, as it was when RefreshTargets last ran. Hitting a dead target does nothing.</summary>
    public IReadOnlyList<SpellTarget> Targets => targets;

    public SpellTarget? Nearest(Vector2 position, float maxDistance)
    {
        var nearestDistance = maxDistance;
        SpellTarget? nearest = null;
        for (var i = 0; i < targets.Count; i++)
        {
            var distance = Vector2.Distance(targets[i].Feet, position);
            // The target may have died since the list was filled, so look at it again.
            if (distance >= nearestDistance || SpellTarget.TryCreate(targets[i].Hittable) is not { } target) continue;
            (nearestDistance, nearest) = (distance, target);
        }
        return nearest;
    }

    /// <summary>Damages the enemy or nest that the reference points to, if it still exists. Spells cause damage only with this method.</summary>
    public void HitRef(object? hittable, in SpellHit hit, int attack, Spell spell)
    {
        if (SpellTarget.TryCreate(hittable) is not { } target) return;
        var enemy = hittable as IEnemy;
        // The hero's lantern may make a hit on an enemy stronger, but not the side hits of a spell, such as those by the shards of a star.
        var isSideHit = hit.IsMinorHit && !spell.MainHit.IsMinorHit;
        var canLanternReact = enemy != null && lantern?.StaffHitAllowed(enemy, isSideHit) == true;
        var activeLantern = canLanternReact ? lantern : null;
        // Some lanterns prepare an ambush: a single stronger hit. StaffAfterHit uses it up.
        var isAmbush = activeLantern is { AmbushReady: true };
        var damage = RollDamage(enemy, attack * hit.AttackFactor, activeLantern, out var isCritical);
        // Bosses play their own sounds.
        if (enemy is not { IsBoss: true }) PlayHitSound(hit.IsHeavyHit, isCritical);
        if (enemy != null)
        {
            DamageEnemy(enemy, hit, damage, isCritical);
            activeLantern?.StaffAfterHit(enemy, damage, isCritical, isAmbush);
        }
        else (hittable as IFieldHittable)?.Hit(damage, hit.IsHeavyHit, Object.WorldPosition);
        if (hit.IsHeavyHit || isCritical) FieldFx.Shake(isCritical ? 0.2f : 0.15f);
        if (hit.HasHitEffect) Burst(spell, target.AimPoint, strength: hit.IsMinorHit ? 0.4f : 1);
    }

    /// <summary>Returns the damage of one hit. It is higher for a critical hit, which can be due to chance or to the lantern.</summary>
    private int RollDamage(IEnemy? enemy, float baseDamage, HeroLanternPower? activeLantern, out bool isCritical)
    {
        var damage = Math.Max(1, (int)MathF.Round(baseDamage));
        isCritical = Rand.Gameplay.NextFraction * 100 < (combat?.Crit ?? 0);
        var criticalFactor = (combat?.CritDamage ?? 100) / 100;
        activeLantern?.BeforeHit(enemy!, ref damage, ref isCritical, ref criticalFactor);
        return isCritical ? Math.Max(1, (int)MathF.Round(criticalFactor * damage)) : damage;
    }

    /// <summary>Hits bushes, statues and other hazards around a point on the ground.</summary>
    public void StrikeHazards(Vector2 position, float radiusPx) => FieldHazards.Instance?.StrikeAt(position.X, position.Y, radiusPx, isStaff: true);

    public bool Solid(Vector2 position)
    {
        var cell = CellPos.FromPoint(position / PxPerCell);
        return GameField.Instance?.World?.IsSolid(cell.X, cell.Y) == true;
    }

    /// <summary>Moves something along the ground. When it bounces off a wall, its speed is multiplied by the factor.</summary>
    public void MoveAndBounce(ref Vector2 position, ref Vector2 velocity, float bounceFactor, float dt)
    {
        // Test both axes separately, so that a wall turns round only the part of the velocity that points at it.
        if (Solid(position with { X = position.X + velocity.X * dt })) velocity.X *= -bounceFactor;
        else position.X += velocity.X * dt;
        if (Solid(position with { Y = position.Y + velocity.Y * dt })) velocity.Y *= -bounceFactor;
        else position.Y += velocity.Y * dt;
    }

    private static void PlayHitSound(bool isHeavy, bool isCritical)
    {
        var volume = isHeavy || isCritical ? 1 : 0.7f;
        if (isCritical) GameSfx.Play("hitBig", volume);
        else GameSfx.Play(isHeavy ? "hit" : "magic", volume);
    }

    private void DamageEnemy(IEnemy enemy, in SpellHit hit, int damage, bool isCritical) => enemy.TakeDamage(new DamageInfo(damage, Object.WorldPosition)
    {
        IsHeavyHit = hit.IsHeavyHit, IsCritical = isCritical, IsMinorHit = hit.IsMinorHit, KnockbackStrength = hit.IsMinorHit ? 0.25f : 1,
    });

    private void RefreshTargets()
    {
        targets.Clear();
        var heroPosition = Object.WorldPosition;
        for (var i = 0; i < Enemies.All.Count; i++)
        {
            // A boss is always in the same arena as the hero, so its distance doesn't matter.
            var enemy = Enemies.All[i];
            if (enemy.IsBoss || IsNear(enemy.Position)) Add(enemy);
        }
        for (var i = 0; i < FieldHittables.All.Count; i++)
            if (FieldHittables.All[i] is Nest nest && IsNear(nest.Pos)) Add(nest);

        bool IsNear(Vector2 position) => Vector2.Abs(position - heroPosition) is { X: <= TargetSearchCells, Y: <= TargetSearchCells };
        void Add(object hittable)
        {
            if (SpellTarget.TryCreate(hittable) is { } target) targets.Add(target);
        }
    }
}
