/*
 * Launches a crescent when SwingPower has counted enough attacks. Trigger spawns one piece and
 * stores the launch point, direction and damage in it; UpdateMoon and PaintMoon are static and
 * work only from that piece, so moons in flight don't share state. Both compute the distance flown
 * from the piece's Age, which keeps the hits in step with the picture. UpdateMoon also drops
 * stars, which are pieces of their own, painted by PaintStar.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Sends out a crescent that flies ahead and hits all enemies on its way.</summary>
public sealed class MoonPower : SwingPower
{
    private const float CellsPerSecond = 9;
    private const float FlightHeightCells = 0.62f;
    private const float HitAreaHalfHeightCells = 0.8f;
    private const float SizeCells = 1.6f;
    private const float CellsBetweenStars = 0.3f;
    /// <summary>
    /// Only the picture fades from here on. UpdateMoon doesn't look at this value, so the moon
    /// still hits enemies while it fades.
    /// </summary>
    private const float FadeStartProgress = 0.7f;

    private static readonly Color DamageNumberColor = Color.FromBytes(200, 212, 255), LightColor = new(0.66f, 0.75f, 1);
    private static readonly Color StarColor = new(0.85f, 0.82f, 1);

    protected override void Trigger(Vector2 target)
    {
        // Without a LanternFx there is no moon, damage or sound, but the attacks are used up, as
        // SwingPower resets its counter before it calls Trigger.
        if (LanternFx.Get() is not { } fx) return;
        // The flight lasts just long enough to cover the range: 4.5 cells at 9 cells per second
        // take 0.5 seconds.
        var flightSeconds = PowerRangeCells / CellsPerSecond;
        var moon = fx.Spawn(flightSeconds, PaintMoon, UpdateMoon);
        // The moon always flies to the side to which the hero looks, wherever the target is.
        moon.DirectionX = Owner.FacingSide;
        // The start is fixed here, so the moon doesn't follow the hero. The range counts from this
        // point, 0.4 cells ahead of his feet.
        moon.Position = HeroFeet + new Vector2(0.4f * moon.DirectionX, 0);
        moon.Damage = GetDamage(PowerStrength);
        fx.Burst(moon.Position + new Vector2(0, FlightHeightCells), radius: 0.9f, LightColor, duration: 0.3f);
        GameSfx.Play("swing", volume: 1.4f);
        GameSfx.Play("magic", volume: 1.3f);
    }

    /// <summary>Hits the enemies that the moon has reached since the last frame, and leaves stars behind.</summary>
    private static void UpdateMoon(LanternFx fx, Piece moon)
    {
        // moon.Position stays where the moon has started. Both distances are measured from there to the flying moon.
        var (previousDistance, distance) = (moon.PreviousDistanceFromStart, CellsPerSecond * moon.Age);
        // The next frame continues where this one ends, so no stretch is skipped, however long a
        // frame is. A frame of 0.1 seconds covers 0.9 cells.
        moon.PreviousDistanceFromStart = distance;
        foreach (var enemy in Enemies.FindAhead(moon.Position, moon.DirectionX, previousDistance, distance, HitAreaHalfHeightCells))
        {
            // An enemy that moves or is pushed ahead of the moon can turn up in a later stretch
            // too. The list limits it to one hit per moon.
            if (moon.HitEnemies.Contains(enemy)) continue;
            moon.HitEnemies.Add(enemy);
            // The enemy is pushed away from this point, so it moves ahead of the moon.
            var pushOrigin = enemy.Position - new Vector2(moon.DirectionX, 0);
            enemy.TakeDamage(new DamageInfo(moon.Damage, pushOrigin) { KnockbackStrength = 0.6f, DamageNumberColor = DamageNumberColor, IsMinorHit = true });
            var hitPosition = enemy.Position + new Vector2(0, enemy.AimPointHeight);
            fx.Burst(hitPosition, radius: 0.55f, LightColor, duration: 0.3f);
            fx.Scatter(LanternSprites.Star, hitPosition, count: 4, size: 0.14f, speed: 1.8f, gravity: 0, duration: 0.4f, StarColor);
        }
        // A star is due when the distance passes a multiple of 0.3 cells: from 0.25 to 0.35 the
        // whole number changes from 0 to 1. A long frame that passes several multiples still
        // leaves one star.
        var isStarDue = (int)(distance / CellsBetweenStars) != (int)(previousDistance / CellsBetweenStars);
        if (isStarDue) LeaveStarBehind(fx, moon, distance);
    }

    private static void LeaveStarBehind(LanternFx fx, Piece moon, float distance)
    {
        var random = Rand.Visuals;
        var star = fx.Spawn(duration: 0.5f, PaintStar);
        // A star is due at 0.3 cells at the earliest, so subtracting 0.25 never puts it behind the
        // launch point.
        star.Position = moon.Position + new Vector2((distance - 0.25f) * moon.DirectionX, FlightHeightCells + random.NextFloat(-0.45f, 0.45f));
        star.Velocity = new Vector2(-moon.DirectionX * random.NextFloat(0.2f, 0.8f), random.NextFloat(-0.4f, 0.6f));
        star.Color = random.RollChance(0.4f) ? Color.White : StarColor;
    }

    private static void PaintMoon(LanternFx fx, Piece moon)
    {
        const int Order = DrawOrders.FlyingLanternEffects;
        var distance = CellsPerSecond * moon.Age;
        // Stays 0 until 70 % of the flight and reaches 1 at its end. At 85 % it is 0.15 / 0.3 =
        // 0.5, so the moon is half transparent and 10 % larger.
        var fadeProgress = MathF.Max(moon.Progress - FadeStartProgress, 0) / (1 - FadeStartProgress);
        var opacity = 1 - fadeProgress;
        var glowSize = 2.1f * (1 + 0.25f * fadeProgress);
        fx.Put(LanternSprites.Glow, GetPosition(distance), glowSize, glowSize, LightColor.WithAlpha(0.6f * opacity), Order, isAdditive: true);
        // Three weaker moons follow as a trail.
        for (var i = 1; i <= 3; i++)
        {
            var trailColor = LightColor.WithAlpha((0.5f - 0.13f * i) * opacity);
            // The trailing moons are 0.28, 0.56 and 0.84 cells behind. Max keeps them at the
            // launch point until the moon has flown that far.
            PutMoon(MathF.Max(distance - 0.28f * i, 0), SizeCells * (1 - 0.06f * i), trailColor, orderOffset: 0, isAdditive: true);
        }
        var size = SizeCells * (1 + 0.2f * fadeProgress);
        // Swings between 0 and 1 once every 0.15 seconds. It only scales the additive moon on top,
        // so the moon below stays steady.
        var flicker = 0.5f + 0.5f * MathF.Sin(MathF.Tau * moon.Age / 0.15f);
        PutMoon(distance, size, Color.White.WithAlpha(opacity), orderOffset: 1, isAdditive: false);
        // A second moon on top makes it flicker brightly.
        PutMoon(distance, size, Color.White.WithAlpha(0.45f * flicker * opacity), orderOffset: 2, isAdditive: true);

        Vector2 GetPosition(float moonDistance) => moon.Position + new Vector2(moonDistance * moon.DirectionX, FlightHeightCells);

        void PutMoon(float moonDistance, float height, Color color, int orderOffset, bool isAdditive) =>
            fx.Put(LanternSprites.Moon, GetPosition(moonDistance), LanternFx.SizeFromAspectRatio, height, color, Order + orderOffset, isAdditive,
                isFlipped: moon.DirectionX < 0);
    }

    /// <summary>
    /// Position stays where the star was dropped, so the drift is computed from Velocity and Age.
    /// In its half second, the star shrinks to half its size, turns by 100 degrees and fades out.
    /// </summary>
    private static void PaintStar(LanternFx fx, Piece star) =>
        fx.Put(LanternSprites.Star, star.Position + star.Velocity * star.Age, LanternFx.SizeFromAspectRatio, 0.16f * (1 - 0.5f * star.Progress),
            star.Color.WithAlpha(1 - star.Progress), DrawOrders.FlyingLanternEffects + 2, isAdditive: true, degrees: 200 * star.Age);
}
