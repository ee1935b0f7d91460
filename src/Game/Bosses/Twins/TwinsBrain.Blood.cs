using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Twins;

// The bat bleeds into its own shadow: pools there hold the hero up.
public sealed partial class TwinsBrain
{
    private const float EclDropEvery = 0.75f, EclDropWarn = 0.75f, EclDropR = 62, EclDropDmg = 0.4f,
        EclPoolLife = 3.2f, EclPoolEnd = 0.4f, EclPoolSlow = 0.5f, EclPoolDmg = 0.25f, EclPoolR = 67.3f;

    private readonly Sprite? dropArt = AtlasManager.Instance.Find("boss-blood-drop"),
        poolArt = AtlasManager.Instance.Find("boss-blood-pool");

    /// <summary>Mostly ahead, where the hero has to go.</summary>
    private void Bleed(EclipseS e, float dt)
    {
        e.DropT -= dt;
        if (e.DropT > 0) return;
        e.DropT = EclDropEvery;
        ground.BloodDrops.Add(new BloodDrop { At = GetPointAt(e.At.X, e.At.Y, e.A + Rand(-1.4f, 1.4f), Rand(30, 0.75f * EclShadowR)) });
    }

    private void StepBlood(float dt)
    {
        foreach (ref var drop in CollectionsMarshal.AsSpan(ground.BloodDrops))
        {
            drop.T += dt;
            if (drop.T < EclDropWarn) continue;
            B.Puff(drop.At.X, drop.At.Y, 70, 0.35f);
            GameSfx.Play("bloodDrop");
            ground.BloodPools.Add(new BloodPool { At = drop.At });
            Strike(Bat, drop.Splash, EclDropDmg);
        }
        ground.BloodDrops.RemoveAll(static d => d.T >= EclDropWarn);

        foreach (ref var pool in CollectionsMarshal.AsSpan(ground.BloodPools))
        {
            pool.T += dt;
            pool.Tick -= dt;
            if (pool.T >= EclPoolLife || !IsHeroIn(pool.Blood)) continue;
            B.Slow(0.25f, EclPoolSlow);
            if (pool.Tick > 0) continue;
            pool.Tick = 0.5f;
            Strike(Bat, pool.Blood, EclPoolDmg);
        }
        ground.BloodPools.RemoveAll(static p => p.T > EclPoolLife + EclPoolEnd);
    }

    private void PaintBloodPools(BossPaint.Layer layer)
    {
        foreach (var pool in ground.BloodPools)
        {
            var alpha = MathF.Min(pool.T / 0.15f, 1) * Clamp(1 - (pool.T - EclPoolLife) / EclPoolEnd, 0, 1);
            pool.Blood.Fill(layer, DangerColor.Fade(alpha));
            layer.Sprite(poolArt, pool.At.X, pool.At.Y, 2 * EclPoolR, Color.White.Fade(0.9f * alpha), anchorY: 0.5f);
        }
    }

    private void PaintBloodMarks(BossPaint.Layer layer)
    {
        foreach (var drop in ground.BloodDrops) PaintFallWarning(layer, drop.Splash, drop.T / EclDropWarn);
    }

    /// <summary>They fall from the bat, wherever it is by then.</summary>
    private void PaintBloodDrops(BossPaint painter)
    {
        if (now.Eclipse == null) return;
        foreach (var drop in ground.BloodDrops)
        {
            var k = MathF.Min(drop.T / EclDropWarn, 1);
            var at = Vector2.Lerp(Bat.At, drop.At, k);
            painter.Actor(at.X, at.Y).Sprite(dropArt, at.X, at.Y + (1 - k) * Bat.Z, 24, Color.White);
        }
    }

    private struct BloodDrop
    {
        public Vector2 At;
        public float T;

        public readonly Disc Splash => new(At, EclDropR);
    }

    private struct BloodPool
    {
        public Vector2 At;
        public float T;

        /// <summary>Until it hurts again.</summary>
        public float Tick;

        public readonly Ring Blood => new(At, 0, EclPoolR);
    }
}
