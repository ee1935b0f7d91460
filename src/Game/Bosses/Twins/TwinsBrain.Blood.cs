using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Twins;

// During an eclipse, blood drops from the bat into its own shadow. The pools slow the hero down, so that it is harder to stay there.
public sealed partial class TwinsBrain
{
    private const float BloodDropInterval = 0.75f, BloodDropWarningTime = 0.75f, BloodDropRadius = 62, BloodDropDamage = 0.4f,
        BloodPoolTime = 3.2f, BloodPoolFadeTime = 0.4f, BloodPoolSpeedShare = 0.5f, BloodPoolDamage = 0.25f, BloodPoolRadius = 67.3f;

    private readonly Sprite? bloodDropSprite = AtlasManager.Instance.Find("boss-blood-drop"),
        bloodPoolSprite = AtlasManager.Instance.Find("boss-blood-pool");

    /// <summary>Lets a drop fall when it is due, mostly ahead of the moving shadow, where the hero has to go.</summary>
    private void DropBlood(EclipseAttack eclipse, float dt)
    {
        eclipse.TimeToNextDrop -= dt;
        if (eclipse.TimeToNextDrop > 0) return;
        eclipse.TimeToNextDrop = BloodDropInterval;
        var at = GetPointAt(eclipse.At.X, eclipse.At.Y, eclipse.Angle + Rand(-1.4f, 1.4f), Rand(30, 0.75f * ShadowRadius));
        groundEffects.BloodDrops.Add(new BloodDrop { At = at });
    }

    private void UpdateBlood(float dt)
    {
        foreach (ref var drop in CollectionsMarshal.AsSpan(groundEffects.BloodDrops))
        {
            drop.T += dt;
            if (drop.T < BloodDropWarningTime) continue;
            B.Puff(drop.At.X, drop.At.Y, 70, 0.35f);
            GameSfx.Play("bloodDrop");
            groundEffects.BloodPools.Add(new BloodPool { At = drop.At });
            HitHero(Bat, drop.SplashArea, BloodDropDamage);
        }
        groundEffects.BloodDrops.RemoveAll(static d => d.T >= BloodDropWarningTime);

        foreach (ref var pool in CollectionsMarshal.AsSpan(groundEffects.BloodPools))
        {
            pool.T += dt;
            pool.TimeToNextHit -= dt;
            if (pool.T >= BloodPoolTime || !IsHeroIn(pool.PoolArea)) continue;
            B.Slow(0.25f, BloodPoolSpeedShare);
            if (pool.TimeToNextHit > 0) continue;
            pool.TimeToNextHit = 0.5f;
            HitHero(Bat, pool.PoolArea, BloodPoolDamage);
        }
        groundEffects.BloodPools.RemoveAll(static p => p.T > BloodPoolTime + BloodPoolFadeTime);
    }

    private void PaintBloodPools(BossPaint.Layer layer)
    {
        foreach (var pool in groundEffects.BloodPools)
        {
            var alpha = MathF.Min(pool.T / 0.15f, 1) * Clamp(1 - (pool.T - BloodPoolTime) / BloodPoolFadeTime, 0, 1);
            pool.PoolArea.Fill(layer, DangerColor.Fade(alpha));
            layer.Sprite(bloodPoolSprite, pool.At.X, pool.At.Y, 2 * BloodPoolRadius, Color.White.Fade(0.9f * alpha), anchorY: 0.5f);
        }
    }

    private void PaintBloodWarnings(BossPaint.Layer layer)
    {
        foreach (var drop in groundEffects.BloodDrops) PaintFallWarning(layer, drop.SplashArea, drop.T / BloodDropWarningTime);
    }

    /// <summary>Paints the falling drops. They come from the present position of the bat.</summary>
    private void PaintBloodDrops(BossPaint painter)
    {
        if (attacks.Eclipse == null) return;
        foreach (var drop in groundEffects.BloodDrops)
        {
            var fall = MathF.Min(drop.T / BloodDropWarningTime, 1);
            var at = Vector2.Lerp(Bat.At, drop.At, fall);
            painter.Actor(at.X, at.Y).Sprite(bloodDropSprite, at.X, at.Y + (1 - fall) * Bat.Z, 24, Color.White);
        }
    }

    private struct BloodDrop
    {
        public Vector2 At;
        public float T;

        public readonly Disc SplashArea => new(At, BloodDropRadius);
    }

    private struct BloodPool
    {
        public Vector2 At;
        public float T;

        /// <summary>Seconds until the pool can damage the hero again.</summary>
        public float TimeToNextHit;

        public readonly Ring PoolArea => new(At, 0, BloodPoolRadius);
    }
}
