using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero.Lantern;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;

namespace Lampwarren.Game.Hero;

// What happens at the moment of the hit: everything in reach takes damage.
public sealed partial class HeroCombat
{
    private const float GroundWaveDistanceAheadCells = 0.28f;
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float EnemyHeightPxForLargestHitFlash = 110;

    private void HitAllInReach()
    {
        var here = Object.WorldPosition;
        var damage = (int)MathF.Round(comboDamage[Math.Min(comboStage, comboDamage.Length - 1)] * Attack);
        if (ComboStages[comboStage].HasGroundWave && !IsBareHanded)
        {
            var ahead = GroundWaveDistanceAheadCells * (heroAnimator?.Side ?? 1);
            SlashFx.Instance?.AddWave(here + new Vector2(ahead, 0), GetTrailColor(comboStage));
        }
        // A staff damages enemies only with its spells.
        var enemies = HasStaff ? default : HitEnemies(damage, here);
        var hasHitObject = HitObjects(damage, here);

        // Some lantern powers are triggered by attacks that hit an enemy. They listen to Swung.
        if (enemies.NearestEnemyPosition is { } nearest) Swung?.Invoke(this, nearest);
        // A boss that was hit makes its own sound.
        if (!enemies.HasHitMonster && !hasHitObject) return;
        var isHeavy = IsLastStage || enemies.HasCriticalHit;
        GameSfx.Play(isHeavy ? "hitBig" : "hit");
        GameSfx.Buzz(milliseconds: isHeavy ? 35 : 10);
    }

    private EnemyHits HitEnemies(int damage, Vector2 from)
    {
        lantern ??= Object.Get<HeroLanternPower>();
        var hits = new EnemyHits();
        foreach (var enemy in Enemies.FindWithin(from, Range))
        {
            var position = enemy.Position;
            if (hits.NearestEnemyPosition is not { } nearest || Vector2.DistanceSquared(from, position) < Vector2.DistanceSquared(from, nearest))
                hits.NearestEnemyPosition = position;
            // Calculate where and how large the flash is before the hit, because the hit may move or remove the enemy.
            var flashPosition = position + new Vector2(0, 0.45f * enemy.Height);
            var flashScale = MathF.Min(enemy.Height * PxPerCell / EnemyHeightPxForLargestHitFlash, 1);
            var dealt = RollDamage(enemy, damage, out var isCrit);
            enemy.TakeDamage(new DamageInfo(dealt, from) { IsHeavyHit = IsLastStage, IsCritical = isCrit, KnockbackStrength = 1, IsWeaponHit = true });
            lantern?.AfterHit(enemy, dealt, isCrit);
            // Bosses make their own sound and sparks.
            if (enemy.IsBoss) continue;
            hits.HasHitMonster = true;
            hits.HasCriticalHit |= isCrit;
            if (SlashFx.Instance is not { } fx) continue;
            fx.AddHit(flashPosition, IsLastStage, GetTrailColor(comboStage), flashScale);
            gear?.Aura.Burst(flashPosition);
        }
        return hits;
    }

    /// <summary>Hits everything in reach that isn't an enemy. Returns whether anything was hit.</summary>
    private bool HitObjects(int damage, Vector2 from)
    {
        var hasHitObject = false;
        var all = FieldHittables.All;
        for (var i = all.Count - 1; i >= 0; i--)
        {
            // One hit may remove several targets from the list.
            if (i >= all.Count) continue;
            var target = all[i];
            if (!target.CanHit || GetDistanceToEdge(from, target) >= Range) continue;
            // A hero with a staff damages nests only with his spells.
            if (HasStaff && target is Nest) continue;
            hasHitObject = true;
            // Don't call Hit for a hazard: it counts as another weapon, but towers take no damage from a staff.
            if (HasStaff && target is Hazard hazard) FieldHazards.Instance?.Strike(hazard, isStaff: true);
            else target.Hit(damage, IsLastStage, from);
        }
        return hasHitObject;
    }

    /// <summary>Returns the damage for one enemy, after critical hits and lantern powers.</summary>
    private int RollDamage(IEnemy target, int damage, out bool crit)
    {
        crit = Rand.Gameplay.NextFraction * 100 < Crit;
        var times = CritDamage / 100;
        lantern?.BeforeHit(target, ref damage, ref crit, ref times);
        return crit ? Math.Max((int)MathF.Round(times * damage), 1) : damage;
    }

    /// <summary>The enemies that one attack has hit.</summary>
    private struct EnemyHits
    {
        /// <summary>Position of the enemy nearest to the hero, or null when none was hit.</summary>
        public Vector2? NearestEnemyPosition;
        public bool HasHitMonster;
        public bool HasCriticalHit;
    }
}
