/*
 * Keeps a list of burning enemies, with one entry for each. OnHit passes the hero's hits to
 * AddStack, which lights a fire, strengthens it or, at the last stack, removes it and calls
 * Explode. Explode damages the enemies in its radius and calls AddStack again for the others, this
 * time without permission to explode. Update ages the fires and deals their regular damage, and
 * DrawEffectsOnEnemies shows them through BurnMarks.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>
/// Sets enemies on fire when the hero hits them. Each further hit adds a stack, which makes the fire stronger. At the last stack,
/// the enemy explodes and sets the enemies around it on fire.
/// </summary>
public sealed class LavaPower : LanternPower
{
    private const float SecondsBetweenDamage = 0.5f;

    private static readonly Color BurnNumberColor = Color.FromBytes(255, 154, 60), ExplosionNumberColor = Color.FromBytes(255, 106, 42);
    private static readonly Color FireColor = Color.FromBytes(255, 122, 42);

    /// <summary>
    /// Burn is a struct, so a changed copy has to be stored back under its index.
    /// </summary>
    private readonly List<Burn> burns = [];
    private int newestFlickerSeed;

    private int MaxStacks => HitsToTriggerOrMaxStacks;

    private float BurnSeconds => MathF.Max(PowerSeconds, 0.5f);

    private float ExplosionRadius => MathF.Max(PowerRangeCells, 0.5f);

    public override void OnHit(IEnemy enemy, int damage, bool isCritical) => AddStack(enemy, canExplode: true);

    public override void Update(float dt)
    {
        // Going backwards lets RemoveAt drop an entry without skipping the next one.
        for (var i = burns.Count - 1; i >= 0; i--)
        {
            var burn = burns[i];
            // A fire goes out after some time, or when its enemy can't be hit any more because it has died or hidden.
            if (burn.Enemy.CanBeHit)
            {
                burn.TimeLeft -= dt;
                burn.TimeToDamage -= dt;
                var isDamageDue = burn.TimeToDamage <= 0;
                // Adding the interval instead of setting it carries the overshoot along: a timer
                // at −0.02 continues at 0.48, so the average rhythm stays at half a second.
                if (isDamageDue) burn.TimeToDamage += SecondsBetweenDamage;
                burns[i] = burn;
                if (isDamageDue) DamageBurningEnemy(burn);
            }
            // CanBeHit is checked again because the damage just dealt may have killed the enemy.
            // Damage that falls due in the fire's last frame is still dealt.
            if (burn.TimeLeft <= 0 || !burn.Enemy.CanBeHit) burns.RemoveAt(i);
        }
    }

    public override float GetHeightTakenByMarks(IEnemy enemy) => FindBurnIndex(enemy) >= 0 ? 0.2f : 0;

    public override void DrawEffectsOnEnemies(LanternFx fx)
    {
        foreach (var burn in burns)
        {
            if (!burn.Enemy.CanBeHit) continue;
            BurnMarks.DrawFire(fx, burn.Enemy, burn.Stacks, MaxStacks, burn.FlickerSeed);
            BurnMarks.DrawStacks(fx, HeroLanternPower.GetMarkPosition(burn.Enemy), burn.Stacks, MaxStacks);
        }
    }

    private void DamageBurningEnemy(in Burn burn)
    {
        // Strength grows in proportion to the stacks, so three stacks burn with three times
        // PowerStrength.
        var damage = GetDamage(PowerStrength * burn.Stacks);
        burn.Enemy.TakeDamage(new DamageInfo(damage, burn.Enemy.Position) { DamageNumberColor = BurnNumberColor, IsMinorHit = true });
    }

    private int FindBurnIndex(IEnemy enemy)
    {
        for (var i = 0; i < burns.Count; i++)
            if (burns[i].Enemy == enemy) return i;
        return -1;
    }

    private void AddStack(IEnemy enemy, bool canExplode)
    {
        // A hit that has already killed the enemy lights no fire. A maximum of zero or less turns
        // the power off.
        if (MaxStacks <= 0 || !enemy.CanBeHit) return;
        var index = FindBurnIndex(enemy);
        if (index < 0)
        {
            // This is the index that the entry gets from the Add below. It starts with no stacks
            // and no time left; both are filled in at the end of this method, unless the enemy
            // explodes.
            index = burns.Count;
            // Each fire gets a seed of its own, so that the fires don't flicker alike.
            newestFlickerSeed = (newestFlickerSeed + 1) % 64;
            burns.Add(new Burn { Enemy = enemy, TimeToDamage = SecondsBetweenDamage, FlickerSeed = newestFlickerSeed });
            GameSfx.Play("fireDrop", volume: 1.2f);
        }
        var stacks = burns[index].Stacks + 1;
        // With a maximum of 5, the hero's fifth hit explodes the enemy. A stack from a neighbour's
        // explosion can only fill the row to 5, and the hero's next hit then sets it off.
        if (canExplode && stacks >= MaxStacks)
        {
            // The fire is removed before the explosion, so the enemy starts again without stacks,
            // and the index is used before Explode adds entries to the list.
            burns.RemoveAt(index);
            Explode(enemy);
        }
        else burns[index] = burns[index] with { Stacks = Math.Min(stacks, MaxStacks), TimeLeft = BurnSeconds };
    }

    private void Explode(IEnemy source)
    {
        // The centre is read once before the hits, so damage, pushes and effects share one point.
        var center = source.Position;
        var explosionStrength = SecondEffectStrength;
        var damage = GetDamage(explosionStrength);
        foreach (var enemy in Enemies.FindWithin(center, ExplosionRadius))
        {
            // The exploding enemy is not left out of the damage, only of the new fire. Damage
            // comes before AddStack, so enemies that it kills don't catch fire.
            enemy.TakeDamage(new DamageInfo(damage, center) { IsHeavyHit = true, KnockbackStrength = 1.2f, DamageNumberColor = ExplosionNumberColor });
            // Set the enemies around the exploded one on fire, but don't let one explosion cause another.
            if (enemy != source) AddStack(enemy, canExplode: false);
        }
        ShowExplosion(center);
    }

    private void ShowExplosion(Vector2 center)
    {
        // The shaking and the sound below don't depend on LanternFx, so they come even when
        // nothing can be drawn.
        if (LanternFx.Get() is { } fx)
        {
            fx.Wave(center, ExplosionRadius, FireColor, duration: 0.5f);
            var bodyCenter = center + new Vector2(0, 0.45f);
            fx.Burst(bodyCenter, 0.9f * ExplosionRadius, new Color(1, 0.45f, 0.15f), duration: 0.4f);
            fx.Burst(bodyCenter, 0.5f * ExplosionRadius, new Color(1, 0.85f, 0.4f), duration: 0.25f);
            fx.Scatter(LanternSprites.Dot, bodyCenter, count: 14, size: 0.09f, speed: 3.4f, gravity: 5, duration: 0.6f, new Color(1, 0.62f, 0.2f));
            fx.Scatter(LanternSprites.Star, bodyCenter, count: 6, size: 0.13f, speed: 2.4f, gravity: 2, duration: 0.5f, new Color(1, 0.9f, 0.5f));
        }
        FieldFx.Shake(0.15f);
        GameSfx.Play("fireBoom");
    }

    private record struct Burn
    {
        public IEnemy Enemy;
        public int Stacks, FlickerSeed;
        /// <summary>
        /// Each new stack sets this back to the full BurnSeconds.
        /// </summary>
        public float TimeLeft;
        /// <summary>
        /// A new stack leaves this timer alone, so fast hits don't delay the next burn damage.
        /// </summary>
        public float TimeToDamage;
    }
}
