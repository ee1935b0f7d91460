/*
 * Keeps damaging clouds on the ground, such as those that MushroomPower creates. Spawn hands a
 * piece to LanternFx together with two callbacks: DamageEnemies for the hits and PaintCloud for
 * the picture. Everything that changes is stored in the piece, including the age of its next
 * damage, so overlapping clouds run independently and each deals its own damage.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Clouds of spores on the ground. They damage all enemies in them twice a second.</summary>
public static class SporeClouds
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float SecondsBetweenDamage = 0.5f;
    /// <summary>
    /// Ages are sums of frame times and may end up slightly below a multiple of 0.5. Without the
    /// tolerance, such a hit would come a frame late or be lost at the end of the cloud's life.
    /// </summary>
    private const float RoundingTolerance = 0.0001f;
    private const int PuffCount = 7;
    private const int SporeCount = 16;
    private const float SporeRisePx = 16;

    private static readonly Color GroundColor = Color.FromBytes(128, 150, 70), RimColor = Color.FromBytes(219, 232, 130);
    private static readonly Color SporeColor = Color.FromBytes(235, 239, 172);

    private static Sprite GreenPuff => FxSprites.Get("fx-spore-green", static () => CreatePuff(new Color(0.66f, 0.86f, 0.38f)));

    private static Sprite PurplePuff => FxSprites.Get("fx-spore-purple", static () => CreatePuff(new Color(0.77f, 0.55f, 0.86f)));

    public static void Spawn(Vector2 center, float radius, float duration, int damage)
    {
        if (LanternFx.Get()?.Spawn(duration, PaintCloud, DamageEnemies) is not { } cloud) return;
        cloud.Position = center;
        // Size holds the radius, so PaintCloud doubles it for widths.
        cloud.Size = radius;
        cloud.Damage = damage;
        // The first damage comes after half a second, not at once. A cloud of 3 seconds has up to
        // six hits, at 0.5, 1 and so on up to 3.
        cloud.AgeAtNextDamage = SecondsBetweenDamage;
    }

    /// <summary>
    /// Catches up on each moment that has passed: if Age jumps from 0.4 to 1.6, the loop runs for
    /// 0.5, 1 and 1.5 and searches for enemies each time. The check against Life stops hits after
    /// the end: with a Life of 2 and an Age of 2.6, the one at 2.5 is left out.
    /// </summary>
    private static void DamageEnemies(LanternFx fx, Piece cloud)
    {
        // A long frame may contain several moments at which the cloud damages enemies.
        for (; cloud.Age >= cloud.AgeAtNextDamage - RoundingTolerance && cloud.AgeAtNextDamage <= cloud.Life + RoundingTolerance;
            cloud.AgeAtNextDamage += SecondsBetweenDamage)
            foreach (var enemy in Enemies.FindWithin(cloud.Position, cloud.Size, enemyRadiusShare: 0.5f))
                enemy.TakeDamage(new DamageInfo(cloud.Damage, cloud.Position) { IsMinorHit = true, DamageNumberColor = Color.White });
    }

    private static void PaintCloud(LanternFx fx, Piece cloud)
    {
        var age = cloud.Age;
        // The cloud appears within 0.2 seconds, and fades in its last third of a second.
        var opacity = Math.Clamp(MathF.Min(5 * age, 3 * (cloud.Life - age)), 0, 1);
        // Grows from 85 to 100 % within 0.2 seconds. This is only for the eye, as DamageEnemies
        // uses the full Size from the start.
        var radius = cloud.Size * (0.85f + 0.15f * Math.Clamp(5 * age, 0, 1));
        Put(FxSprites.Circle, offset: default, 2 * radius, 2 * radius * GameUnits.GroundYScale, GroundColor.WithAlpha(0.28f * opacity));
        // Purple and green puffs circle slowly over the ground.
        for (var i = 0; i < PuffCount; i++)
        {
            // Neighbouring puffs are 2.4 radians apart, about 137 degrees, so the seven spread
            // around the centre without lining up. A full turn takes about 10 seconds.
            var (sin, cos) = MathF.SinCos(0.6f * age + 2.4f * i);
            var (center, height) = (new Vector2(0.59f * cos, 0.41f * sin) * radius, radius * 0.926f);
            var puffOpacity = opacity * (0.12f + 0.06f * (i % 3)) * 1.6f;
            Put(i % 2 == 0 ? PurplePuff : GreenPuff, center, width: 1.45f * height, height, Color.White.WithAlpha(puffOpacity));
        }
        // Spores rise again and again, each from its own point of the cloud. Each series supplies the random numbers for one property.
        for (var i = 0; i < SporeCount; i++)
        {
            var riseAtStart = LanternPower.GetRepeatableRandom(i, series: 47);
            // Keeping only the fraction starts the rise again from 0: a start of 0.8 gives 1.45
            // after one second, which becomes 0.45. One rise takes about 1.5 seconds.
            var rise = LanternPower.GetFraction(riseAtStart + 0.65f * age);
            var (sin, cos) = MathF.SinCos(MathF.Tau * LanternPower.GetRepeatableRandom(i, series: 49));
            // The square root spreads the spores evenly over the area, and 0.91 keeps their
            // starting points inside the rim.
            var distance = MathF.Sqrt(LanternPower.GetRepeatableRandom(i, series: 52)) * radius * 0.91f;
            var radiusPx = 1.5f + 0.6f * (i % 3);
            var (size, height) = (2 * radiusPx / PxPerCell, rise * SporeRisePx / PxPerCell);
            var offset = new Vector2(distance * cos, height + distance * sin * GameUnits.GroundYScale);
            // Invisible at the bottom and at the top, which hides the jump back to the ground.
            Put(FxSprites.Circle, offset, size, size, SporeColor.WithAlpha(opacity * 0.75f * MathF.Sin(MathF.PI * rise)));
        }
        Put(LanternSprites.CloudRing, offset: default, 2 * radius, 2 * radius * GameUnits.GroundYScale, RimColor.WithAlpha(0.48f * opacity));

        // Each part passes the cloud's own groundY, even a spore that has risen above it.
        void Put(Sprite sprite, Vector2 offset, float width, float height, Color color) =>
            fx.Put(sprite, cloud.Position + offset, width, height, color, DrawOrders.CloudsAndAfterimages, groundY: cloud.Position.Y);
    }

    /// <summary>
    /// Falls evenly from 1 at d = 0 to 0 at d = 1. Beyond that, the limit prevents negative values.
    /// </summary>
    private static Sprite CreatePuff(Color color) => FxSprites.Radial(64, static d => Math.Clamp(1 - d, 0, 1), color);
}
