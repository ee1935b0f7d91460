/*
 * Slows enemies near the hero and draws the snowy area around him. Update applies the slowdown
 * anew in each frame, in two passes: one over Monster.Active, and one that picks only bosses from
 * Enemies.FindWithin, so that a normal monster isn't slowed by both. The draw methods mark slowed
 * monsters and paint the area with the same PowerRangeCells that Update uses. The flakes have no
 * stored state; their places follow from the clock and repeatable random numbers.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Lets snow fall around the hero, which slows all enemies in it.</summary>
public sealed class SnowflakePower : LanternPower
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const int FlakeCount = 36;
    private const float FallHeightCells = 1.45f, FlakeScale = 2.4f;

    private static readonly Color RingColor = Color.FromBytes(180, 226, 255);

    public override void Update(float dt)
    {
        if (IsHeroDown) return;
        var (moveSlowdown, attackSlowdown) = (PowerStrength, SecondEffectStrength);
        // A strength of 0.3 gives a factor of 0.7. The limits keep at least 5 % of the speed, even
        // for a strength above 1, and a negative strength can't speed enemies up.
        var (moveFactor, attackFactor) = (Math.Clamp(1 - moveSlowdown, 0.05f, 1), Math.Clamp(1 - attackSlowdown, 0.05f, 1));
        // Slow all monsters near the hero, also those that sleep or hide in the ground. FindWithin wouldn't find these.
        var monsters = Monster.Active;
        for (var i = 0; i < monsters.Count; i++)
        {
            var monster = monsters[i];
            if (monster.IsDead || Monster.FlatDistance(HeroFeet, monster.Position) > PowerRangeCells) continue;
            monster.SlowInAura(moveFactor, attackFactor);
        }
        // Bosses aren't in Monster.Active.
        foreach (var enemy in Enemies.FindWithin(HeroFeet, PowerRangeCells))
            if (enemy.IsBoss) enemy.SlowInAura(moveFactor, attackFactor);
    }

    public override void DrawEffectsOnEnemies(LanternFx fx)
    {
        const int Order = DrawOrders.LanternGroundEffects + 2;
        var monsters = Monster.Active;
        for (var i = 0; i < monsters.Count; i++)
        {
            // Goes by the monster's own flag instead of measuring the distance again.
            if (!monsters[i].InAura) continue;
            fx.Put(LanternSprites.Glow, monsters[i].Position, 0.7f, 0.26f, new Color(0.6f, 0.85f, 1, 0.5f), Order, isAdditive: true);
            fx.Put(LanternSprites.Ring, monsters[i].Position, 0.55f, 0.19f, new Color(0.65f, 0.89f, 1, 0.7f), Order + 1);
        }
    }

    public override void DrawEffectsOnHero(LanternFx fx)
    {
        var (time, radius, groundScale) = (Clock.Time, PowerRangeCells, GameUnits.GroundYScale);
        fx.Put(LanternSprites.Glow, HeroFeet, 2.2f * radius, 2.2f * radius * groundScale, new Color(0.47f, 0.72f, 1, 0.2f),
            DrawOrders.LanternGroundEffects, isAdditive: true);
        // The ring's width is twice the radius, so it shows the reach of the slowdown. Its height
        // is scaled to make the circle lie flat on the ground.
        fx.Put(LanternSprites.Ring, HeroFeet, 2 * radius, 2 * radius * groundScale, RingColor.WithAlpha(0.5f), DrawOrders.LanternGroundEffects + 1);
        for (var i = 0; i < FlakeCount; i++)
        {
            // Flakes fall again and again, each at its own speed and to its own point. Each series supplies the random numbers for one property.
            var fall = time.GetCycleProgress(cyclesPerSecond: 0.18f + 0.12f * GetRepeatableRandom(i, series: 4), offset: GetRepeatableRandom(i, series: 5));
            var (sin, cos) = MathF.SinCos(MathF.Tau * GetRepeatableRandom(i, series: 6));
            // The square root spreads the flakes evenly over the area instead of crowding them in
            // the middle: 0.25 gives half the distance, and the inner half of the radius holds a
            // quarter of the area. The 0.1 leaves room for the sway.
            var distance = (radius - 0.1f) * MathF.Sqrt(GetRepeatableRandom(i, series: 7));
            var sway = 0.09f * time.GetWave(radiansPerSecond: 1, offset: i);
            // A flake starts 1.45 cells above its landing point and reaches it when fall is 1.
            // Only the part on the ground is flattened, not the height.
            var position = HeroFeet + new Vector2(sway + distance * cos, groundScale * distance * sin + FallHeightCells * (1 - fall));
            var sizePx = (1.2f + 2 * GetRepeatableRandom(i, series: 12)) * FlakeScale;
            // The opacity is 0 at both ends of the fall, so the jump from the ground back to the
            // top can't be seen.
            var color = new Color(0.9f, 0.96f, 1, 0.87f * MathF.Sin(MathF.PI * fall));
            fx.Put(LanternSprites.Dot, position, sizePx / PxPerCell, sizePx / PxPerCell, color, DrawOrders.LanternEffectsOnHero);
        }
    }
}
