using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// Out of sight it lets icicles fall that leave traps, then it comes down where the hero stands.
public sealed partial class PenguinBrain
{
    private const float LeapCrouch = 0.45f, LeapUp = 0.5f, LeapHeight = 650, LeapAim = 1.5f, LeapFollow = 520, LeapLock = 0.5f,
        LeapFall = 0.22f, LeapLand = 0.5f, SlamR = 150, SlamDamage = 3;
    private const float BombWarn = 0.8f, BombR = 70, BombDamage = 1.5f;
    private const float TrapR = 40, TrapArm = 0.5f, TrapLife = 6, TrapDamage = 1, TrapHold = 0.5f;

    private static readonly float[] LeapAway = [3.6f, 3.6f, 4];
    private static readonly int[] Bombs = [8, 8, 12], AimedBombs = [2, 2, 3], Slams = [1, 1, 2];

    private readonly List<Bomb> bombs = [];
    private readonly List<Trap> traps = [];
    private Vector2 leapTo;
    private int slams;

    /// <summary>What it strikes where it comes down.</summary>
    private Disc Landing => new(leapTo, SlamR);

    /// <summary>Who stands there steps into a trap.</summary>
    internal bool HasTrap(Vector2 at)
    {
        foreach (var trap in traps)
            if (trap.Spikes.HitsHeroAt(at)) return true;
        return false;
    }

    private void ToLeap()
    {
        Cast("windIn", 0.1f);
        bombs.Clear();
        slams = 0;
        (B.State, B.T) = ("leapCrouch", LeapCrouch);
    }

    private void StepLeap(float dt)
    {
        switch (B.State)
        {
            case "leapCrouch":
                if (B.T <= 0) JumpUp();
                break;
            case "leapUp":
                var left = 1 - MathF.Max(B.T, 0) / LeapUp;
                B.Z = LeapHeight * left * left;
                if (B.T > 0) break;
                B.Bury = 1;
                if (slams > 0) ToLeapAim();
                else Bombard();
                break;
            case "leapAway":
                if (B.T <= 0 && bombs.Count == 0) ToLeapAim();
                break;
            case "leapAim":
                Follow(dt);
                if (B.T > 0) break;
                (B.State, B.T) = ("leapLock", LeapLock);
                GameSfx.Play("windIn");
                break;
            case "leapLock":
                if (B.T > 0) break;
                (B.State, B.T) = ("leapFall", LeapFall);
                B.X = leapTo.X;
                B.Y = leapTo.Y;
                B.Z = LeapHeight;
                B.Bury = 0;
                GameSfx.Play("jump", 0.8f);
                break;
            case "leapFall":
                var high = MathF.Max(B.T, 0) / LeapFall;
                B.Z = LeapHeight * high * high;
                if (B.T <= 0) Slam();
                break;
            case "leapLand":
                if (B.T > 0) break;
                if (slams < Slams[D]) JumpUp();
                else Rest(LeapRest[D]);
                break;
            default:
                HandleUnknownState();
                break;
        }
    }

    private void JumpUp()
    {
        (B.State, B.T) = ("leapUp", LeapUp);
        B.Anim("Idle");
        B.Burst(B.X, B.Y, B.Def.Foot.X, B.Def.Foot.Y, 10, 200);
        B.Puff(B.X - 81, B.Y, 114, 0.45f, -97);
        B.Puff(B.X + 81, B.Y, 114, 0.45f, 97);
        B.Shake(0.2f);
        GameSfx.Play("jump");
    }

    /// <summary>One after another, every third at the hero as long as there are such.</summary>
    private void Bombard()
    {
        (B.State, B.T) = ("leapAway", LeapAway[D]);
        var n = Bombs[D];
        for (var i = 0; i < n; i++)
            bombs.Add(new Bomb { T = -(LeapAway[D] - BombWarn - 0.2f) * i / n, Aimed = i % 3 == 2 && i / 3 < AimedBombs[D] });
    }

    private void ToLeapAim()
    {
        (B.State, B.T) = ("leapAim", LeapAim);
        leapTo = Clamp(HeroPosition, BossArea);
    }

    private void Follow(float dt)
    {
        var way = HeroPosition - leapTo;
        var (far, step) = (way.Length(), LeapFollow * dt);
        leapTo = Clamp(far > step ? leapTo + way * step / far : HeroPosition, BossArea);
    }

    private void Slam()
    {
        B.Z = 0;
        slams++;
        B.Anim("Idle");
        B.Shake(0.45f);
        B.Burst(B.X, B.Y, SlamR, GroundYScale * SlamR, 16, 260);
        B.Chips(B.X, B.Y, 12, 1.3f);
        GameSfx.Play("slamBig");
        HitHeroIn(Landing, SlamDamage);
        BreakPillars(B.X, B.Y, SlamR + PillarR);
        for (var i = traps.Count - 1; i >= 0; i--)
            if (Flat(B.X, B.Y, traps[i].At.X, traps[i].At.Y) < SlamR + TrapR) Break(traps[i]);
        (B.State, B.T) = ("leapLand", LeapLand);
    }

    private void StepBombs(float dt)
    {
        for (var i = bombs.Count - 1; i >= 0; i--)
        {
            var bomb = bombs[i];
            bomb.T += dt;
            if (bomb is { Placed: false, T: >= 0 }) Place(bomb);
            if (bomb.T < BombWarn) continue;
            bombs.RemoveAt(i);
            Land(bomb);
        }
    }

    private void Place(Bomb bomb)
    {
        bomb.Placed = true;
        if (bomb.Aimed)
        {
            bomb.At = new Vector2(Clamp(Hx, Area.Left + 40, Area.Right - 40), Clamp(Hy, Area.Bottom + 20, Area.Top - 30));
            return;
        }
        for (var i = 0; i < 60; i++)
        {
            bomb.At = new Vector2(Rand(Area.Left + 60, Area.Right - 60), Rand(Area.Bottom + 30, Area.Top - 50));
            if (HasRoom(bomb)) break;
        }
    }

    private bool HasRoom(Bomb bomb)
    {
        foreach (var other in bombs)
            if (other != bomb && other.Placed && Flat(bomb.At, other.At) < 2.2f * BombR) return false;
        foreach (var trap in traps)
            if (Flat(bomb.At, trap.At) < 2 * BombR) return false;
        foreach (var pillar in pillars)
            if (Flat(bomb.At, pillar.At) < BombR + PillarR) return false;
        return true;
    }

    private void Land(Bomb bomb)
    {
        var at = bomb.At;
        B.Shake(0.12f);
        B.Burst(at.X, at.Y, 50, 24, 6, 120);
        B.Chips(at.X, at.Y, 5, 0.9f);
        GameSfx.Play("icicle");
        HitHeroIn(bomb.Blow, BombDamage);
        traps.Add(new Trap { At = at });
        GameSfx.Play("clank", 0.5f);
    }

    private void StepTraps(float dt)
    {
        for (var i = traps.Count - 1; i >= 0; i--)
        {
            var trap = traps[i];
            trap.T += dt;
            var bites = trap.T >= TrapArm && !B.HeroOff && IsHeroIn(trap.Spikes);
            if (bites)
            {
                B.Hurt(B.Atk * TrapDamage, trap.At.X, trap.At.Y);
                B.Slow(TrapHold, 0);
                heldT = MathF.Max(heldT, TrapHold);
            }
            if (bites || trap.T > TrapLife) Break(trap);
        }
    }

    private void Break(Trap trap)
    {
        traps.Remove(trap);
        B.Burst(trap.At.X, trap.At.Y, 36, 16, 5, 100);
        B.Chips(trap.At.X, trap.At.Y, 4, 0.7f);
        GameSfx.Play("break_ice", 0.7f);
    }

    private sealed class Bomb
    {
        public Vector2 At;

        /// <summary>Below 0 it has no place yet.</summary>
        public float T;

        public bool Placed, Aimed;

        public Disc Blow => new(At, BombR);
    }

    private sealed class Trap
    {
        public Vector2 At;
        public float T;

        public Disc Spikes => new(At, TrapR);
    }
}
