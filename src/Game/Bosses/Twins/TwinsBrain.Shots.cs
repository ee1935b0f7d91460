using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Twins;

// Fire balls and meteors, and the ground that burns where they fall.
public sealed partial class TwinsBrain
{
    private const float BallWarn = 0.95f, BallGap = 0.15f, BallApart = 188, BallNear = 178, BallSpread = 373, BallR = 94, BallDamage = 0.9f,
        PoolDamage = 0.3f, PoolEvery = 0.5f;

    /// <summary>Fire and shadows count for who stands in them with half of his foot.</summary>
    private const float HeroHalf = HeroFoot / 2;

    private static readonly Color MeteorRim = C("#ffdd66");

    private readonly List<Vector2> targets = [];

    /// <summary>The first one at the hero, the others around him; returns how many there was room for.</summary>
    private int ThrowBalls(int n)
    {
        Dragon.Replay("Skill");
        Dragon.FaceTo(Hx);
        targets.Clear();
        targets.Add(HeroPosition);
        for (var tries = 0; tries < 120 && targets.Count < n; tries++)
        {
            var spot = PickSpotAroundHero(BallNear, BallSpread);
            spot = new Vector2(Clamp(spot.X, Area.Left + 32, Area.Right - 32), Clamp(spot.Y, Area.Bottom + 16, Area.Top - 26));
            if (IsFarFromAll(targets, spot, BallApart)) targets.Add(spot);
        }
        for (var i = 0; i < targets.Count; i++) Throw(targets[i], -BallGap * i, BallWarn, BallR, BallDamage, big: false);
        GameSfx.Play("fireShot");
        return targets.Count;
    }

    /// <param name="to">Where it will fall.</param>
    /// <param name="t">Below 0 it still waits in the dragon's mouth.</param>
    /// <param name="flight">How long it flies.</param>
    /// <param name="r">How far it bursts.</param>
    /// <param name="damage">How strongly.</param>
    /// <param name="big">A meteor.</param>
    private void Throw(Vector2 to, float t, float flight, float r, float damage, bool big) => now.Shots.Add(new Shot
    {
        Ground = Dragon.At, From = Dragon.At + Mouth, To = to, T = t, Flight = flight, R = r, Dmg = damage, Big = big,
    });

    private void StepShots(float dt)
    {
        foreach (ref var shot in CollectionsMarshal.AsSpan(now.Shots))
        {
            shot.T += dt;
            if (shot.Hit || shot.T < shot.Flight) continue;
            shot.Hit = true;
            B.Shake(shot.Big ? 0.35f : 0.1f);
            B.Burst(shot.To.X, shot.To.Y, 0.6f * shot.R, 0.3f * shot.R, shot.Big ? 10 : 5, shot.Big ? 211 : 130);
            GameSfx.Play(shot.Big ? "fireBoomBig" : "fireBoom");
            Burn(shot.To, 0.8f * shot.R, L.Pool);
            Strike(Dragon, shot.Burst, shot.Dmg);
        }
        now.Shots.RemoveAll(static s => s.T > s.Flight + 0.3f);
    }

    private void Burn(Vector2 at, float r, float life) =>
        ground.Pools.Add(new FirePool(new FirePoolArt.Pool { X = at.X, Y = at.Y, R = r, Life = life }));

    private void StepPools(float dt)
    {
        foreach (var pool in ground.Pools)
        {
            var art = pool.Art;
            art.T += dt;
            pool.Tick -= dt;
            if (art.T < art.Life && pool.Tick <= 0 && Strike(Dragon, pool.Fire, PoolDamage)) pool.Tick = PoolEvery;
        }
        ground.Pools.RemoveAll(static p => p.Art.T > p.Art.Life + FirePoolArt.FadeTime);
    }

    private void PaintPools(BossPaint.Layer layer)
    {
        foreach (var pool in ground.Pools)
        {
            var seen = FirePoolArt.Alpha(pool.Art);
            pool.Fire.Fill(layer, DangerColor.Fade(seen));
            FirePoolArt.DrawFloor(layer, pool.Art, seen);
        }
    }

    private void PaintFlames(BossPaint painter)
    {
        if (!FirePoolArt.HasFlames) return;
        foreach (var pool in ground.Pools) FirePoolArt.DrawFlames(painter, pool.Art);
    }

    private void PaintShotMarks(BossPaint.Layer layer)
    {
        foreach (var shot in now.Shots)
            if (shot is { T: >= 0, Hit: false }) PaintFallWarning(layer, shot.Burst, shot.T / shot.Flight, shot.Big ? MeteorRim : null);
    }

    /// <summary>Behind a body nobody sees flames.</summary>
    private void PaintHiddenFire()
    {
        if (B.HeroOff) return;
        foreach (var pool in ground.Pools)
        {
            if (FindLayerOverBody(pool.Fire.At, pool.Fire.R1) is not { } layer) continue;
            var seen = FirePoolArt.Alpha(pool.Art);
            pool.Fire.Fill(layer, DangerFillColor.Fade(0.7f * seen));
            pool.Fire.Outline(layer, 4.9f, DangerEdgeColor.Fade(seen));
        }
    }

    protected override Vector2? FindHidingBody(Vector2 at, float radius)
    {
        foreach (var tw in twins)
            if (!tw.Gone && IsHiddenBehind(tw.At, tw.Z, tw.D.Height, 1.3f * tw.D.Foot.X, at, radius)) return tw.At;
        return null;
    }

    private sealed class FirePool(FirePoolArt.Pool art)
    {
        public FirePoolArt.Pool Art => art;

        public Ring Fire { get; } = new(new(art.X, art.Y), 0, art.R + HeroHalf);

        /// <summary>Until it hurts again.</summary>
        public float Tick;
    }

    private struct Shot
    {
        /// <summary>The dragon's feet, and its mouth.</summary>
        public Vector2 Ground, From;

        public Vector2 To;
        public float T, Flight, R, Dmg;
        public bool Hit, Big;

        public readonly Disc Burst => new(To, R);
    }
}
