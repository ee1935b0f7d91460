/*
 * Turns a run of critical hits into one freezing beam. OnHit counts them and, at the needed
 * number, starts a short charge and fixes the direction. Update then advances the charge and calls
 * ShootBeam, which damages and freezes the enemies at once and leaves behind a piece that
 * PaintBeam fades out. The sign of elapsedChargeSeconds tells the methods which phase they are in:
 * negative for counting, zero or more for charging.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Counts critical hits. After a certain number, the hero sends out a beam that freezes all enemies in front of him.</summary>
public sealed class FrostPower : LanternPower
{
    private const float ChargeSeconds = 0.14f;
    private const float BeamWidthCells = 0.7f, GlowWidthPerBeamWidth = 1.6f;
    private const float HitAreaHalfHeightCells = 0.55f;

    private static readonly Color ChargeColor = Color.FromBytes(175, 242, 255), DamageNumberColor = Color.FromBytes(191, 234, 255);
    private static readonly Color ProgressSquareGlowColor = new(0.53f, 0.84f, 1, 0.45f), ChargedProgressSquareColor = new(0.9f, 0.98f, 1);
    private static readonly Color LitProgressSquareColor = new(0.51f, 0.79f, 1), UnlitProgressSquareColor = new(0.1f, 0.18f, 0.27f, 0.85f);

    /// <summary>
    /// The direction is set when the charge starts, so a hero who turns around while charging still
    /// shoots to the first side. His position is read only at the shot.
    /// </summary>
    private int criticalHits, beamDirectionX;

    /// <summary>Seconds since the beam began to charge; −1 while it isn't charging.</summary>
    private float elapsedChargeSeconds = -1;

    private int CriticalHitsNeeded => HitsToTriggerOrMaxStacks;

    public override void OnHit(IEnemy enemy, int damage, bool isCritical)
    {
        // Critical hits that land during the charge are not counted towards the next beam. A
        // needed number of zero or less turns the power off.
        if (!isCritical || CriticalHitsNeeded <= 0 || elapsedChargeSeconds >= 0) return;
        criticalHits++;
        // With 3 hits needed, the first two end here. The third resets the count and starts the
        // charge.
        if (criticalHits < CriticalHitsNeeded) return;
        (criticalHits, elapsedChargeSeconds, beamDirectionX) = (0, 0, Owner.FacingSide);
        GameSfx.Play("beamCharge", volume: 1.3f);
    }

    public override void Update(float dt)
    {
        if (elapsedChargeSeconds < 0) return;
        elapsedChargeSeconds += dt;
        if (elapsedChargeSeconds < ChargeSeconds) return;
        // The charge ends before the shot, so ShootBeam runs in the counting phase and the next
        // frame can't shoot again.
        elapsedChargeSeconds = -1;
        ShootBeam();
    }

    public override void DrawEffectsOnHero(LanternFx fx)
    {
        var isCharging = elapsedChargeSeconds >= 0;
        if (isCharging)
        {
            // The glow grows from 0.45 to 1 while the beam charges. Halfway, at 0.07 seconds, it
            // is 0.725.
            var size = 0.45f + 0.55f * elapsedChargeSeconds / ChargeSeconds;
            fx.Put(LanternSprites.Glow, HeroChest + new Vector2(0.35f * beamDirectionX, 0), size, size, ChargeColor.WithAlpha(0.95f),
                DrawOrders.FlyingLanternEffects, isAdditive: true);
        }
        // A row of squares below the hero counts the critical hits. All are lit while the beam charges.
        var squareCount = Math.Max(CriticalHitsNeeded, 1);
        var litColor = isCharging ? ChargedProgressSquareColor : LitProgressSquareColor;
        for (var i = 0; i < squareCount; i++)
        {
            // Subtracting half of the last index centres the row under the hero: three squares sit
            // at −0.17, 0 and 0.17.
            var position = HeroFeet + new Vector2((i - (squareCount - 1) / 2f) * 0.17f, -0.24f);
            var isLit = isCharging || i < criticalHits;
            if (isLit) fx.Put(LanternSprites.Glow, position, 0.26f, 0.26f, ProgressSquareGlowColor, DrawOrders.LanternEffectsOnHero + 3, isAdditive: true);
            fx.Put(LanternSprites.ProgressSquare, position, 0.13f, 0.1f, isLit ? litColor : UnlitProgressSquareColor, DrawOrders.LanternEffectsOnHero + 4);
        }
    }

    private void ShootBeam()
    {
        var (length, damage, freezeSeconds) = (PowerRangeCells, GetDamage(PowerStrength), PowerSeconds);
        var start = HeroFeet + new Vector2(0.3f * beamDirectionX, 0);
        // The search runs at the height of the feet, because it is compared with where enemies
        // stand, while the beam is painted at the height of the chest.
        foreach (var enemy in Enemies.FindAhead(start, beamDirectionX, minDistance: 0, maxDistance: length, HitAreaHalfHeightCells))
        {
            // The hit comes from the side of the hero, so the enemy is pushed away from him.
            var pushOrigin = enemy.Position - new Vector2(beamDirectionX, 0);
            enemy.TakeDamage(new DamageInfo(damage, pushOrigin) { KnockbackStrength = 0.3f, DamageNumberColor = DamageNumberColor, IsMinorHit = true });
            enemy.FreezeFor(freezeSeconds);
        }
        // Only the picture depends on LanternFx. Without it, the hits above and the sounds below
        // still happen.
        if (LanternFx.Get() is { } fx)
        {
            var beam = fx.Spawn(duration: 0.5f, PaintBeam);
            beam.Position = HeroChest + new Vector2(0.3f * beamDirectionX, 0);
            beam.DirectionX = beamDirectionX;
            beam.Size = length;
            var center = beam.Position + new Vector2(0.5f * beamDirectionX * length, 0);
            fx.Scatter(LanternSprites.Star, center, count: 8, size: 0.12f, speed: 1.4f, gravity: 0, duration: 0.5f, new Color(0.85f, 0.97f, 1));
        }
        GameSfx.Play("beamStrike", volume: 1.2f);
        GameSfx.Play("iceCrack");
    }

    private static void PaintBeam(LanternFx fx, Piece beam)
    {
        // As the opacity falls from 1 to 0, the outer glow narrows from 1.12 to 0.784 cells and
        // the bright core from 0.3 to 0.16.
        var opacity = 1 - beam.Progress;
        fx.Put(LanternSprites.Beam, beam.Position, beam.Size, (0.7f + 0.3f * opacity) * BeamWidthCells * GlowWidthPerBeamWidth,
            new Color(0.38f, 0.7f, 1, 0.75f * opacity), DrawOrders.FlyingLanternEffects, isAdditive: true, isFlipped: beam.DirectionX < 0);
        fx.Put(LanternSprites.Beam, beam.Position, beam.Size, 0.16f + 0.14f * opacity, new Color(0.9f, 0.99f, 1, opacity),
            DrawOrders.FlyingLanternEffects + 1, isAdditive: true, isFlipped: beam.DirectionX < 0);
    }
}
