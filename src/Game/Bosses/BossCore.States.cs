using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses;

// The states that every boss has: "sleep", "wake", "enter", "breath", "roar", "dead", "rest" and "return". All other
// names belong to the brain.
public sealed partial class BossCore
{
    public const float WakeTime = 2.6f;

    private const float WalkHome = 308;

    private bool won, told, roared;
    private float overT, dieT, flinch, flash, rage, shake;
    private int rounds;

    /// <summary>The brain's own names are set by the brain, the others only here.</summary>
    public string State { get; set; } = "enter";

    /// <summary>What is left of the state; falls by itself.</summary>
    public float T { get; set; } = 1.1f;

    /// <summary>It roars as soon as its brain isn't busy.</summary>
    public bool RageQ { get; set; }

    /// <summary>A raging round follows.</summary>
    public bool RageNext => State == "roar" || Phase == 2 && rounds >= Def.P2Every;

    /// <summary>How fast it breathes while it wakes: it swells as it roars.</summary>
    public float WakePace => WakeT < 1.75f ? 1.8f : 1;

    /// <summary>Squashes the body for a moment.</summary>
    public float Bump { get; set; }

    /// <summary>For brains; falls by itself, below 0 as well.</summary>
    public float DustT { get; set; }

    /// <summary>The motion played last; empty it to begin the next one anew.</summary>
    public string Ani { get; set; } = "";

    public void Anim(string name, float speed = 1)
    {
        if (name != Ani)
        {
            Ani = name;
            View.Play(name);
        }
        View.Speed = speed;
    }

    /// <summary>From its start, also when it plays already.</summary>
    public void Replay(string name, float speed = 1)
    {
        Ani = "";
        Anim(name, speed);
    }

    /// <summary>Turns it, unless it points almost straight up or down.</summary>
    public void FaceBoss(float dx)
    {
        if (MathF.Abs(dx) >= 6) Facing = dx < 0 ? -1 : 1;
    }

    /// <summary>The end of a round: it rests, then the next one begins.</summary>
    public void Breath(float sec)
    {
        (State, T) = ("breath", sec);
        Anim("Idle");
    }

    private void StepState(float dt)
    {
        T -= dt;
        flinch = MathF.Max(flinch - dt, 0);
        Bump = MathF.Max(Bump - dt, 0);
        DustT -= dt;
        if (RageQ && !Brain.Busy()) BeginRoar();
        switch (State)
        {
            case "sleep":
                Anim("Sleep", 0.45f);
                break;
            case "return":
                WalkBack(dt);
                break;
            case "wake":
                StepWake();
                break;
            case "enter":
                Anim("Idle");
                if (T <= 0) NextPattern();
                break;
            case "breath":
                FaceHero();
                if (T <= 0) NextPattern();
                break;
            case "roar":
                if (Def.P2Roar - T >= 0.35f && !roared) Roar(0.6f, 8, 195, 1.2f);
                if (T > 0) break;
                rounds = 0;
                Brain.Phase2();
                break;
            case "dead" or "rest":
                break;
            default:
                Brain.Update(dt);
                break;
        }
        RefreshPose();
        View.Tick(dt);
    }

    private void NextPattern()
    {
        if (RageNext)
        {
            rounds = 0;
            Brain.Phase2();
            return;
        }
        rounds++;
        Brain.Cycle();
    }

    private void StepWake()
    {
        FaceHero();
        Anim("Idle", WakePace);
        if (WakeTime - WakeT >= 0.7f && !roared) Roar(0.35f, 9, 211, 1);
        if (WakeT > 0) return;
        roared = false;
        (State, T) = ("enter", 0.35f);
    }

    private void BeginRoar()
    {
        State = "roar";
        RageQ = roared = false;
        Phase = 2;
        Z = 0;
        T = Def.P2Roar;
        Banner = Def.P2Roar + 0.3f;
        View.AngryFace(true);
        Brain.OnRoar();
        FaceHero();
        Anim("Idle", 1.8f);
        rage = 0.3f;
        Shake(0.2f);
    }

    private void Roar(float red, int puffs, float size, float power)
    {
        roared = true;
        rage = red;
        Shake(0.5f);
        Ring(X, Y);
        Burst(X, Y, Def.Foot.X, Def.Foot.Y, puffs, size);
        GameSfx.Play("roar", power);
    }

    private void WalkBack(float dt)
    {
        FaceBoss(Home.X - X);
        if (View.HasState("Move")) Anim("Move");
        else Anim("Idle", 1.4f);
        var way = Home - new Vector2(X, Y);
        var step = WalkHome * dt;
        if (way.Length() <= step)
        {
            (X, Y) = (Home.X, Home.Y);
            State = "sleep";
            return;
        }
        way *= step / way.Length();
        X += way.X;
        Y += way.Y;
    }

    private void FaceHero() => FaceBoss(HeroX - X);
}
