using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Sends out an acorn that rolls ahead and stuns the enemies that it hits.</summary>
public sealed class AcornPower : SwingPower
{
    private const float CellsPerSecond = 6, HitAreaHalfHeightCells = 0.6f, CellsBetweenDust = 0.35f;

    private static readonly Color DamageNumberColor = Color.FromBytes(224, 168, 96), DustColor = new(0.63f, 0.47f, 0.31f);

    protected override void Trigger(Vector2 target)
    {
        var flightSeconds = PowerRangeCells / CellsPerSecond;
        if (LanternFx.Get()?.Spawn(flightSeconds, PaintAcorn, UpdateAcorn) is not { } acorn) return;
        acorn.DirectionX = Owner.FacingSide;
        acorn.Position = HeroFeet + new Vector2(0.3f * acorn.DirectionX, 0);
        acorn.Damage = GetDamage(PowerStrength);
        acorn.StunSeconds = PowerSeconds;
        GameSfx.Play("roll");
    }

    /// <summary>Hits the enemies that the acorn has reached since the last frame, and leaves dust behind.</summary>
    private static void UpdateAcorn(LanternFx fx, Piece acorn)
    {
        // acorn.Position stays where the acorn was thrown. The acorn itself is at this distance from there, on the side to which it rolls.
        var (previousDistance, distance) = (acorn.PreviousDistanceFromStart, CellsPerSecond * acorn.Age);
        acorn.PreviousDistanceFromStart = distance;
        foreach (var enemy in Enemies.FindAhead(acorn.Position, acorn.DirectionX, previousDistance, distance, HitAreaHalfHeightCells))
        {
            if (acorn.HitEnemies.Contains(enemy)) continue;
            acorn.HitEnemies.Add(enemy);
            // The enemy is pushed away from this point, so it moves ahead of the acorn.
            var pushOrigin = enemy.Position - new Vector2(acorn.DirectionX, 0);
            enemy.TakeDamage(new DamageInfo(acorn.Damage, pushOrigin)
            {
                IsHeavyHit = true, KnockbackStrength = 1.6f, DamageNumberColor = DamageNumberColor, IsMinorHit = true,
            });
            enemy.StunFor(acorn.StunSeconds);
        }
        // Leave dust at regular distances: whenever the acorn has passed another multiple of CellsBetweenDust.
        if ((int)(distance / CellsBetweenDust) == (int)(previousDistance / CellsBetweenDust)) return;
        fx.Spawn(duration: 0.35f, PaintDust).Position = acorn.Position + new Vector2((distance - 0.2f) * acorn.DirectionX, 0.05f);
    }

    private static void PaintAcorn(LanternFx fx, Piece acorn)
    {
        var distance = CellsPerSecond * acorn.Age;
        fx.Put(LanternSprites.Acorn, acorn.Position + new Vector2(distance * acorn.DirectionX, 0.3f), LanternFx.SizeFromAspectRatio, 0.6f,
            Color.White.WithAlpha(MathF.Min((1 - acorn.Progress) / 0.15f, 1)), DrawOrders.FlyingLanternEffects,
            degrees: -distance * acorn.DirectionX / 0.3f * (180 / MathF.PI));
    }

    private static void PaintDust(LanternFx fx, Piece dust) =>
        fx.Put(LanternSprites.Glow, dust.Position + new Vector2(0, 0.12f * dust.Progress), 0.3f + 0.2f * dust.Progress, 0.18f + 0.1f * dust.Progress,
            DustColor.WithAlpha(0.45f * (1 - dust.Progress)), DrawOrders.LanternGroundEffects);
}
