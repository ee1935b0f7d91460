using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Sanctuary;

// On hard it calls crystals, which stay until the hero breaks them. They hold still while it is away in the sky.
public sealed partial class SanctuaryBrain
{
    private const int CryN = 4, CryMax = 8;

    private const float CryAway = 250, CryGap = 200, CrySummon = 0.8f,
        LaserEvery = 3, LaserAim = 0.8f, LaserLock = 0.3f, LaserTime = 0.3f, LaserW = 60, LaserDmg = 0.6f,
        BombEvery = 2, BombFlight = 0.9f, BombR = 80, BombDmg = 0.5f;

    private readonly List<Crystal> crystals = [];
    private readonly List<Bomb> bombs = [];

    /// <summary>Its crystals can be hit.</summary>
    internal bool Alive => B.IsAlive && B.State != "dead";

    internal Vector2 ToWorld(float x, float y) => B.Paint.U(x, y);

    /// <summary>The second hit breaks it.</summary>
    internal void HitCrystal(Crystal q)
    {
        if (!q.CanHit || q.Inv > 0) return;
        q.Hp--;
        (q.Inv, q.Flash) = (0.25f, 1);
        B.Burst(q.X, q.Y + 30, 23, 12, 3, 80);
        B.Chips(q.X, q.Y, 3, 0.7f);
        GameSfx.Play(q.Dead ? "break_quartz" : "clank");
        if (!q.Dead) return;
        FieldHittables.Remove(q);
        B.Shake(0.1f);
        B.Burst(q.X, q.Y + 20, 55, 30, 8, 130);
        B.Chips(q.X, q.Y, 8, 1.1f);
        Sparkle(q.X, q.Y + 40, 8);
    }

    private void ToSummon()
    {
        Grow();
        (B.State, B.T) = ("summon", CrySummon);
        Cast();
        Sparkle(Horn.X, Horn.Y, 10);
        GameSfx.Play("magic");
    }

    /// <summary>New crystals in the colour of which there are fewer, then in turn.</summary>
    private void Grow()
    {
        var purple = crystals.Count(static q => q.Purple) * 2 <= crystals.Count;
        var most = Math.Min(CryMax - crystals.Count, CryN);
        for (int tries = 0, made = 0; tries < 300 && made < most; tries++)
        {
            var at = new Vector2(Rand(Area.Left + 60, Area.Right - 60), Rand(Area.Bottom + 40, Area.Top - 60));
            if (Flat(at, HeroPosition) < CryAway || Flat(at.X, at.Y, B.X, B.Y) < B.Def.Foot.X + 80 ||
                crystals.Exists(q => Flat(q.X, q.Y, at.X, at.Y) <= CryGap)) continue;
            made++;
            var one = new Crystal(this, at, purple) { T = -0.12f * made, Cd = (purple ? LaserEvery : BombEvery) * Rand(0.35f, 1) };
            crystals.Add(one);
            FieldHittables.Add(one);
            purple = !purple;
        }
    }

    private void UpdateCrystals(float dt)
    {
        var frozen = !Alive || B.HeroOff || InSky;
        foreach (var q in crystals)
        {
            q.T += dt;
            q.Inv -= dt;
            q.Flash = MathF.Max(q.Flash - 5 * dt, 0);
            if (frozen) (q.Fire, q.Aim) = (0, -1);
            else StepCrystal(q, dt);
        }
        crystals.RemoveAll(static q => q.Dead);
        StepBombs(dt);
    }

    private void StepCrystal(Crystal q, float dt)
    {
        if (q.T >= 0 && !q.Risen)
        {
            q.Risen = true;
            GameSfx.Play("crystalRise", 0.8f);
        }
        if (q.Dead || q.T < Crystal.Rise) return;
        if (q.Fire > 0) StepLaser(q, dt);
        else if (q.Aim >= 0) StepAim(q, dt);
        else
        {
            q.Cd -= dt;
            if (q.Cd > 0) return;
            if (q.Purple)
            {
                (q.Aim, q.Ang) = (0, MathF.Atan2(Hy - q.Y, Hx - q.X));
                GameSfx.Play("beamCharge", 0.5f);
            }
            else Throw(q);
        }
    }

    private static Beam LaserOf(Crystal q) => new(new(q.X, q.Y), q.Ang, LaserW);

    private void StepLaser(Crystal q, float dt)
    {
        q.Fire -= dt;
        // Also a blow that cost him nothing was one.
        if (!q.LaserHit && IsHeroIn(LaserOf(q)))
        {
            q.LaserHit = true;
            B.Hurt(B.Atk * LaserDmg, Hx, Hy);
        }
        if (q.Fire <= 0) q.Cd = LaserEvery;
    }

    private void StepAim(Crystal q, float dt)
    {
        q.Aim += dt;
        if (q.Aim < LaserAim - LaserLock) q.Ang += MathF.Min(8 * dt, 1) * WrapAngle(MathF.Atan2(Hy - q.Y, Hx - q.X) - q.Ang);
        if (q.Aim < LaserAim) return;
        (q.LaserHit, q.Fire, q.Aim) = (false, LaserTime, -1);
        B.Shake(0.1f);
        GameSfx.Play("beam", 0.6f);
        Sparkle(q.X, q.Y + 50, 5);
    }

    private void Throw(Crystal q)
    {
        q.Cd = BombEvery;
        bombs.Add(new Bomb { From = new Vector2(q.X, q.Y + 70), To = HeroPosition });
        Sparkle(q.X, q.Y + 60, 3);
        GameSfx.Play("pop");
    }

    private void StepBombs(float dt)
    {
        foreach (ref var bomb in CollectionsMarshal.AsSpan(bombs))
        {
            bomb.T += dt;
            if (bomb.T < BombFlight) continue;
            var at = bomb.To;
            B.Shake(0.1f);
            GameSfx.Play("starBoom", 0.7f);
            B.Burst(at.X, at.Y, 0.7f * BombR, 0.35f * BombR, 6, 90);
            Sparkle(at.X, at.Y + 30, 6);
            HitHeroIn(bomb.Blast, BombDmg);
        }
        bombs.RemoveAll(static b => b.T >= BombFlight);
    }

    private void ClearCrystals()
    {
        foreach (var q in crystals) FieldHittables.Remove(q);
        crystals.Clear();
        bombs.Clear();
    }

    private struct Bomb
    {
        public Vector2 From, To;
        public float T;

        public readonly Disc Blast => new(To, BombR);
    }
}
