using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Twins;

// Fire balls and meteors, and the ground that burns where they fall.
public sealed partial class TwinsBrain
{
    private const float BallWarn = 0.95f, BallGap = 0.15f, BallApart = 188, BallNear = 178, BallSpread = 373, BallR = 94, BallDamage = 0.9f,
        PoolDamage = 0.3f, PoolEvery = 0.5f, HeroHalf = HeroFoot / 2;

    private static readonly Color BigEdge = C("#ffdd66"), BigFill = C("#ff8a3a77");

    private readonly List<Vector2> targets = [];

    /// <summary>The first one at the hero, the others around him; returns how many there was room for.</summary>
    private int ThrowBalls(int n)
    {
        Dragon.Replay("Skill");
        Dragon.FaceTo(Hx);
        targets.Clear();
        targets.Add(Hero);
        for (var tries = 0; tries < 120 && targets.Count < n; tries++)
        {
            var spot = AroundHero(BallNear, BallSpread);
            spot = new Vector2(Clamp(spot.X, Area.Left + 32, Area.Right - 32), Clamp(spot.Y, Area.Bottom + 16, Area.Top - 26));
            if (IsFree(targets, spot, BallApart)) targets.Add(spot);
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
            if (Flat(shot.To, Hero) < shot.R + HeroFoot) Hit(Dragon, shot.Dmg, shot.To);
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
            if (art.T >= art.Life || pool.Tick > 0 || Flat(art.X, art.Y, Hx, Hy) >= art.R + HeroHalf) continue;
            pool.Tick = PoolEvery;
            Hit(Dragon, PoolDamage, new Vector2(art.X, art.Y));
        }
        ground.Pools.RemoveAll(static p => p.Art.T > p.Art.Life + FirePoolArt.FadeTime);
    }

    private void PaintPools(BossPaint.Layer layer)
    {
        foreach (var pool in ground.Pools) FirePoolArt.DrawFloor(layer, pool.Art, FirePoolArt.Alpha(pool.Art));
    }

    private void PaintFlames(BossPaint painter)
    {
        if (!FirePoolArt.HasFlames) return;
        foreach (var pool in ground.Pools) FirePoolArt.DrawFlames(painter, pool.Art);
    }

    private void PaintShotMarks(BossPaint.Layer layer)
    {
        foreach (var shot in now.Shots) PaintMark(layer, shot);
    }

    private static void PaintMark(BossPaint.Layer layer, in Shot shot)
    {
        if (shot.T < 0 || shot.Hit) return;
        if (shot.Big) DropWarn(layer, shot.To, shot.R, shot.T / shot.Flight, BigEdge, BigFill);
        else DropWarn(layer, shot.To, shot.R, shot.T / shot.Flight);
    }

    /// <summary>Behind a body nobody sees flames, nor where the next ones fall.</summary>
    private void PaintHiddenFire(BossPaint.Layer layer)
    {
        if (B.HeroOff) return;
        foreach (var pool in ground.Pools)
        {
            var (at, r, seen) = (new Vector2(pool.Art.X, pool.Art.Y), pool.Art.R + HeroHalf, FirePoolArt.Alpha(pool.Art));
            if (!Hidden(at, r)) continue;
            layer.Zone(at.X, at.Y, 0, r, DangerFill.Fade(0.7f * seen));
            layer.StrokeZone(at.X, at.Y, r, 4.9f, BigEdge.Fade(seen));
        }
        foreach (var shot in now.Shots)
            if (Hidden(shot.To, shot.R)) PaintMark(layer, shot);

        bool Hidden(Vector2 at, float r)
        {
            foreach (var tw in twins)
                if (!tw.Gone && Hides(tw.At + new Vector2(0, tw.Z), tw.D.Height, 1.3f * tw.D.Foot.X, at, r)) return true;
            return false;
        }
    }

    private sealed class FirePool(FirePoolArt.Pool art)
    {
        public FirePoolArt.Pool Art => art;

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
    }
}
