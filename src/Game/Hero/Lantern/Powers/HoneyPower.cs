/*
 * Moves a bee along a looping path around the hero and lets it shoot stings at intervals. Update
 * steers the bee, counts down to the next sting and asks FindNearestEnemy for a target. The sting
 * is then a piece of LanternFx with its own start, target and damage: PaintSting moves its light
 * towards the enemy, and UpdateSting deals the damage at the end of its life.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>A bee circles above the hero and regularly stings the nearest enemy.</summary>
public sealed class HoneyPower : LanternPower
{
    private static readonly Color DamageNumberColor = Color.FromBytes(255, 224, 96), StingColor = new(1, 0.88f, 0.35f);

    private Vector2 beePosition;
    /// <summary>
    /// False until the first update, which puts the bee straight on its path instead of letting it
    /// glide in from the zero position.
    /// </summary>
    private bool hasBeePosition;
    private float beeAngle, timeToNextSting;

    /// <summary>
    /// The lower limit keeps a very small or zero PowerSeconds from causing a sting in each frame.
    /// </summary>
    private float SecondsBetweenStings => MathF.Max(PowerSeconds, 0.2f);

    /// <summary>Damage of a sting, as a share of the hero's attack.</summary>
    private float StingAttackShare => PowerStrength;

    public override void Update(float dt)
    {
        beeAngle = (beeAngle + 2.2f * dt) % MathF.Tau;
        // The height swings twice per round, so the path is a flat figure of eight between 0.99
        // and 1.31 cells above the feet.
        var goal = HeroFeet + new Vector2(0.72f * MathF.Cos(beeAngle), 1.15f + 0.16f * MathF.Sin(2 * beeAngle));
        // The exponential makes the bee follow equally fast at different frame rates. At 60 frames
        // a second, it closes about 9.5% of the gap per frame.
        beePosition = hasBeePosition ? Vector2.Lerp(beePosition, goal, 1 - MathF.Exp(-6 * dt)) : goal;
        hasBeePosition = true;
        if (IsHeroDown) return;
        timeToNextSting -= dt;
        if (timeToNextSting > 0) return;
        // The timer restarts before the search for a target, so without an enemy in range the bee
        // waits a full interval before it looks again.
        timeToNextSting = SecondsBetweenStings;
        if (FindNearestEnemy() is not { } enemy || LanternFx.Get()?.Spawn(duration: 0.25f, PaintSting, UpdateSting) is not { } sting) return;
        (sting.Position, sting.TargetEnemy, sting.Damage) = (beePosition, enemy, GetDamage(StingAttackShare));
        GameSfx.Play("stingShot", volume: 1.4f);
    }

    /// <summary>
    /// Without this shift, the bee would glide across the whole distance of the teleport.
    /// </summary>
    public override void OnHeroTeleported(Vector2 offset) => beePosition += offset;

    public override void DrawEffectsOnHero(LanternFx fx)
    {
        if (!hasBeePosition) return;
        // The bee's goal moves left while the sine of the angle is positive, so the picture is
        // flipped then.
        fx.Put(LanternSprites.Bee, beePosition, 0.42f, LanternFx.SizeFromAspectRatio, Color.White, DrawOrders.LanternEffectsOnHero + 4,
            degrees: 6 * Clock.Time.GetWave(13), isFlipped: MathF.Sin(beeAngle) > 0);
    }

    /// <summary>Returns the nearest monster in range. Returns a boss only if no monster is in range.</summary>
    private IEnemy? FindNearestEnemy()
    {
        IEnemy? nearestMonster = null, boss = null;
        var nearestDistance = PowerRangeCells;
        for (var i = 0; i < Enemies.All.Count; i++)
        {
            var enemy = Enemies.All[i];
            if (!enemy.CanBeHit) continue;
            var distance = Vector2.Distance(enemy.Position, HeroFeet);
            if (enemy.IsBoss)
            {
                // A boss is so large that its edge may be in range when its middle isn't.
                if (distance <= PowerRangeCells + enemy.Radius) boss ??= enemy;
            }
            else if (distance < nearestDistance) (nearestMonster, nearestDistance) = (enemy, distance);
        }
        return nearestMonster ?? boss;
    }

    /// <summary>Damages the enemy when the sting arrives.</summary>
    private static void UpdateSting(LanternFx fx, Piece sting)
    {
        // The hit needs an update in which Age has reached Life. An enemy that can't be hit by
        // then takes no damage.
        if (sting.Age >= sting.Life && sting.TargetEnemy is { CanBeHit: true } enemy)
            enemy.TakeDamage(new DamageInfo(sting.Damage, sting.Position) { KnockbackStrength = 0.2f, DamageNumberColor = DamageNumberColor,
                IsMinorHit = true });
    }

    private static void PaintSting(LanternFx fx, Piece sting)
    {
        // The target's position is read in each frame, so the sting follows a moving enemy. Update
        // sets TargetEnemy right after spawning the piece.
        var target = sting.TargetEnemy!.Position + new Vector2(0, sting.TargetEnemy.IsBoss ? 0.6f : sting.TargetEnemy.AimPointHeight);
        fx.Put(LanternSprites.Glow, Vector2.Lerp(sting.Position, target, sting.Progress), 0.22f, 0.22f, StingColor,
            DrawOrders.FlyingLanternEffects + 2, isAdditive: true);
    }
}
