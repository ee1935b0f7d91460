using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses;

// The states that every boss has. All other states belong to the brain.
//
//   sleep    The boss sleeps until the hero enters the arena.
//   wake     It gets up and roars.
//   enter    Short pause before a round.
//   breath   Pause after a round.
//   roar     It begins its rage.
//   dead     The hero has won.
//   rest     The hero has fainted.
//   return   The hero has left the arena, and the boss walks home.
public sealed partial class BossCore
{
    /// <summary>Seconds that the boss needs to wake up.</summary>
    public const float WakeDuration = 2.6f;

    /// <summary>Speed at which the boss walks home, in pixels of the arena per second.</summary>
    private const float WalkHomePxPerSecond = 308;

    private bool hasHeroWon, isEndNotified, hasRoared;
    private float secondsUntilEnd, secondsSinceDecision, flinchSecondsLeft, whiteFlashSecondsLeft, redFlashSecondsLeft, shakeStrength;
    private int roundsSinceRage;

    /// <summary>Current state. Brains set only their own states here.</summary>
    public string State { get; set; } = "enter";

    /// <summary>Seconds that are left in the current state. Counts down by itself, also below 0.</summary>
    public float T { get; set; } = 1.1f;

    /// <summary>True when the boss has to begin its rage as soon as its brain isn't busy.</summary>
    public bool RageQ { get; set; }

    /// <summary>True when the next round is one in a rage.</summary>
    public bool IsRageRoundNext => State == "roar" || Phase == 2 && roundsSinceRage >= Def.P2Every;

    /// <summary>Speed of the boss's animation while it wakes. It breathes faster while it roars.</summary>
    public float WakeAnimationSpeed => WakeT < 1.75f ? 1.8f : 1;

    /// <summary>Squashes the body for a moment. Fades by itself.</summary>
    public float Bump { get; set; }

    /// <summary>Timer for the dust that brains raise, in seconds. Counts down by itself, also below 0.</summary>
    public float DustT { get; set; }

    /// <summary>Animation that was started last. Clear it to start the same animation again.</summary>
    public string Ani { get; set; } = "";

    /// <summary>Plays an animation. If it is already playing, only its speed changes.</summary>
    public void Anim(string name, float speed = 1)
    {
        if (name != Ani)
        {
            Ani = name;
            View.Play(name);
        }
        View.Speed = speed;
    }

    /// <summary>Plays an animation from the beginning, even if it is already playing.</summary>
    public void Replay(string name, float speed = 1)
    {
        Ani = "";
        Anim(name, speed);
    }

    /// <summary>Turns the boss to the left or right. It keeps its direction if the target is almost straight above or below it.</summary>
    public void FaceBoss(float dx)
    {
        if (MathF.Abs(dx) >= 6) Facing = dx < 0 ? -1 : 1;
    }

    /// <summary>Ends a round. The boss pauses, and then the next round begins.</summary>
    public void Breath(float seconds)
    {
        (State, T) = ("breath", seconds);
        Anim("Idle");
    }

    private void UpdateState(float dt)
    {
        T -= dt;
        flinchSecondsLeft = MathF.Max(flinchSecondsLeft - dt, 0);
        Bump = MathF.Max(Bump - dt, 0);
        DustT -= dt;
        if (RageQ && !Brain.Busy()) BeginRoar();
        switch (State)
        {
            case "sleep":
                Anim("Sleep", 0.45f);
                break;
            case "return":
                WalkHome(dt);
                break;
            case "wake":
                UpdateWaking();
                break;
            case "enter":
                Anim("Idle");
                if (T <= 0) BeginNextRound();
                break;
            case "breath":
                FaceHero();
                if (T <= 0) BeginNextRound();
                break;
            case "roar":
                // The boss crouches for a moment before it roars.
                if (Def.P2Roar - T >= 0.35f && !hasRoared) PlayRoar(0.6f, 8, 195, 1.2f);
                if (T > 0) break;
                roundsSinceRage = 0;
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

    private void BeginNextRound()
    {
        if (IsRageRoundNext)
        {
            roundsSinceRage = 0;
            Brain.Phase2();
            return;
        }
        roundsSinceRage++;
        Brain.Cycle();
    }

    private void UpdateWaking()
    {
        FaceHero();
        Anim("Idle", WakeAnimationSpeed);
        // The boss stretches for a moment before it roars.
        if (WakeDuration - WakeT >= 0.7f && !hasRoared) PlayRoar(0.35f, 9, 211, 1);
        if (WakeT > 0) return;
        hasRoared = false;
        (State, T) = ("enter", 0.35f);
    }

    private void BeginRoar()
    {
        State = "roar";
        RageQ = hasRoared = false;
        Phase = 2;
        Z = 0;
        T = Def.P2Roar;
        Banner = Def.P2Roar + 0.3f;
        View.AngryFace(true);
        Brain.OnRoar();
        FaceHero();
        Anim("Idle", 1.8f);
        redFlashSecondsLeft = 0.3f;
        Shake(0.2f);
    }

    private void PlayRoar(float redSeconds, int puffs, float size, float volume)
    {
        hasRoared = true;
        redFlashSecondsLeft = redSeconds;
        Shake(0.5f);
        Ring(X, Y);
        Burst(X, Y, Def.Foot.X, Def.Foot.Y, puffs, size);
        GameSfx.Play("roar", volume);
    }

    private void WalkHome(float dt)
    {
        FaceBoss(Home.X - X);
        if (View.HasState("Move")) Anim("Move");
        else Anim("Idle", 1.4f);
        var way = Home - new Vector2(X, Y);
        var step = WalkHomePxPerSecond * dt;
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
