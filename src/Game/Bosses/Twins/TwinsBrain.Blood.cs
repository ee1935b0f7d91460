/*
 * Blood lives in two lists of groundEffects: a falling drop ages until it splashes, and then
 * leaves a pool at the same spot. DropBlood adds drops while it is called with an eclipse.
 * UpdateBlood needs no eclipse, so drops and pools that already exist run their course after it
 * ends. The paint methods change nothing and derive progress and opacity from the ages.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Twins;

// During an eclipse, the hero is safe only in the bat's shadow. Blood drops from the bat into this shadow, and the pools slow the hero down.
public sealed partial class TwinsBrain
{
    private const float BloodDropIntervalSeconds = 0.75f;
    private const float BloodDropWarningSeconds = 0.75f;
    private const float BloodDropRadiusPx = 62;
    private const float BloodDropDamageFactor = 0.4f;
    private const float BloodPoolSeconds = 3.2f;
    private const float BloodPoolFadeSeconds = 0.4f;
    private const float HeroSpeedShareInBloodPool = 0.5f;
    /// <summary>
    /// Factor for one hit. A hero who stays in a pool for its 3.2 seconds can be hit at most 7
    /// times, a total of 1.75.
    /// </summary>
    private const float BloodPoolDamageFactor = 0.25f;
    private const float BloodPoolRadiusPx = 67.3f;

    private readonly Sprite? bloodDropSprite = AtlasManager.Instance.Find("boss-blood-drop"),
        bloodPoolSprite = AtlasManager.Instance.Find("boss-blood-pool");

    /// <summary>Drops mostly fall ahead of the moving shadow, where the hero has to go.</summary>
    private void DropBlood(EclipseAttack eclipse, float dt)
    {
        eclipse.SecondsUntilNextBloodDrop -= dt;
        if (eclipse.SecondsUntilNextBloodDrop > 0) return;
        eclipse.SecondsUntilNextBloodDrop = BloodDropIntervalSeconds;
        // The angle strays up to 1.4 radians, about 80 degrees, to either side of the shadow's
        // direction.
        var at = GetPointAt(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, eclipse.ShadowMoveAngle + Rand(-1.4f, 1.4f), Rand(30, 0.75f * ShadowRadiusPx));
        groundEffects.BloodDrops.Add(new BloodDrop { LandingSpot = at });
    }

    private void UpdateBlood(float dt)
    {
        // The drops are structs, so the loop needs references: a copy would lose the new age. The
        // list mustn't grow or shrink while its span is in use, which is why removal waits until
        // after the loop.
        foreach (ref var drop in CollectionsMarshal.AsSpan(groundEffects.BloodDrops))
        {
            drop.Age += dt;
            if (drop.Age < BloodDropWarningSeconds) continue;
            Boss.Puff(drop.LandingSpot.X, drop.LandingSpot.Y, size: 70, life: 0.35f);
            GameSfx.Play("bloodDrop");
            // The new pool starts with no delay before its first hit, and the loop below already
            // handles it in this same call.
            groundEffects.BloodPools.Add(new BloodPool { Position = drop.LandingSpot });
            HitHero(Bat, drop.SplashArea, BloodDropDamageFactor);
        }
        // This limit must match the one in the loop, or a drop would splash again or vanish
        // without a splash.
        groundEffects.BloodDrops.RemoveAll(static d => d.Age >= BloodDropWarningSeconds);

        // A pool slows the hero down while he is in it, and damages him every half second.
        foreach (ref var pool in CollectionsMarshal.AsSpan(groundEffects.BloodPools))
        {
            pool.Age += dt;
            // This also counts down while the hero is outside, so stepping out and back in doesn't
            // bring the next hit forward.
            pool.SecondsUntilNextHit -= dt;
            if (pool.Age >= BloodPoolSeconds || !IsHeroIn(pool.PoolArea)) continue;
            SlowHeroTo(seconds: 0.25f, HeroSpeedShareInBloodPool);
            if (pool.SecondsUntilNextHit > 0) continue;
            pool.SecondsUntilNextHit = 0.5f;
            HitHero(Bat, pool.PoolArea, BloodPoolDamageFactor);
        }
        groundEffects.BloodPools.RemoveAll(static p => p.Age > BloodPoolSeconds + BloodPoolFadeSeconds);
    }

    private void PaintBloodPools(BossPaint.Layer layer)
    {
        const float AppearSeconds = 0.15f;
        foreach (var pool in groundEffects.BloodPools)
        {
            // The first factor fades the pool in, the second fades it out once it has become
            // harmless. At an age of 3.4 seconds, the second is 1 - 0.2 / 0.4 = 0.5.
            var alpha = MathF.Min(pool.Age / AppearSeconds, 1) * Clamp(1 - (pool.Age - BloodPoolSeconds) / BloodPoolFadeSeconds, 0, 1);
            pool.PoolArea.Fill(layer, DangerColor.Fade(alpha));
            layer.Sprite(bloodPoolSprite, pool.Position.X, pool.Position.Y, 2 * BloodPoolRadiusPx, Color.White.Fade(0.9f * alpha), anchorY: 0.5f);
        }
    }

    private void PaintBloodWarnings(BossPaint.Layer layer)
    {
        foreach (var drop in groundEffects.BloodDrops) PaintImpactWarning(layer, drop.SplashArea, drop.Age / BloodDropWarningSeconds);
    }

    private void PaintBloodDrops(BossPaint painter)
    {
        // After the eclipse, the bat is somewhere else. Drops that are still falling then aren't painted, because they would seem to come from there.
        if (attacks.Eclipse == null) return;
        foreach (var drop in groundEffects.BloodDrops)
        {
            var fallProgress = MathF.Min(drop.Age / BloodDropWarningSeconds, 1);
            var at = Vector2.Lerp(Bat.Position, drop.LandingSpot, fallProgress);
            // The drop sinks from the bat's present height. With the bat at 130 and a quarter of
            // the fall done, it is painted 97.5 above its ground point.
            painter.Actor(at.X, at.Y).Sprite(bloodDropSprite, at.X, at.Y + (1 - fallProgress) * Bat.Z, 24, Color.White);
        }
    }

    private struct BloodDrop
    {
        public Vector2 LandingSpot;
        public float Age;

        public readonly Disc SplashArea => new(LandingSpot, BloodDropRadiusPx);
    }

    private struct BloodPool
    {
        public Vector2 Position;
        public float Age, SecondsUntilNextHit;

        public readonly Ring PoolArea => new(Position, 0, BloodPoolRadiusPx);
    }
}
