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
    public const float WakeSeconds = 2.6f;

    private const float WalkHomePxPerSecond = 308;
    private const float CrouchBeforeRoarSeconds = 0.35f;

    private bool hasHeroWon, isEndNotified, hasRoared;
    private float secondsUntilFightEnd, secondsSinceFightDecided, flinchSecondsLeft, whiteFlashCooldownSecondsLeft, redFlashSecondsLeft;
    private float squashSecondsLeft, secondsUntilNextDust, cameraShakeStrength;
    private float stateSecondsLeft = 1.1f;
    private int roundsSinceRage;
    private bool isRageQueued;
    private string currentAnimation = "";

    /// <summary>Current state. Brains set only their own states here.</summary>
    public string State { get; set; } = "enter";

    /// <summary>Seconds that are left in the current state. Counts down by itself, also below 0.</summary>
    public float T { get => stateSecondsLeft; set => stateSecondsLeft = value; }

    /// <summary>True when the boss has to begin its rage as soon as its brain isn't busy.</summary>
    public bool RageQ { get => isRageQueued; set => isRageQueued = value; }

    public bool IsRageRoundNext => State == "roar" || Phase == 2 && roundsSinceRage >= Def.P2Every;

    /// <summary>Speed of the boss's animation while it wakes. It breathes faster while it roars.</summary>
    public float WakeAnimationSpeed => secondsUntilAwake < 1.75f ? 1.8f : 1;

    /// <summary>Duration of the roar with which the rage begins. It includes the crouching before it.</summary>
    private float RoarSeconds => Def.P2Roar;

    private float SecondsSinceWakingBegan => WakeSeconds - secondsUntilAwake;

    /// <summary>Seconds until a squashed body has its usual shape again. The more are left, the flatter it is.</summary>
    public float Bump { get => squashSecondsLeft; set => squashSecondsLeft = value; }

    /// <summary>Seconds until a moving boss raises the next puff of dust. Its brain sets the timer, which counts down by itself, also below 0.</summary>
    public float DustT { get => secondsUntilNextDust; set => secondsUntilNextDust = value; }

    /// <summary>Animation that was started last. Clear it to start the same animation again.</summary>
    public string Ani { get => currentAnimation; set => currentAnimation = value; }

    /// <summary>Plays an animation. If it is already playing, only its speed changes.</summary>
    public void Anim(string name, float speed = 1)
    {
        if (name != currentAnimation)
        {
            currentAnimation = name;
            View.Play(name);
        }
        View.Speed = speed;
    }

    /// <summary>Plays an animation from the beginning, even if it is already playing.</summary>
    public void Replay(string name, float speed = 1)
    {
        currentAnimation = "";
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
        (State, stateSecondsLeft) = ("breath", seconds);
        Anim("Idle");
    }

    private void UpdateState(float dt)
    {
        stateSecondsLeft -= dt;
        flinchSecondsLeft = MathF.Max(flinchSecondsLeft - dt, 0);
        squashSecondsLeft = MathF.Max(squashSecondsLeft - dt, 0);
        secondsUntilNextDust -= dt;
        if (isRageQueued && !Brain.Busy()) BeginRage();
        switch (State)
        {
            case "sleep":
                Anim("Sleep", speed: 0.45f);
                break;
            case "return":
                WalkHome(dt);
                break;
            case "wake":
                UpdateWaking();
                break;
            case "enter":
                Anim("Idle");
                if (stateSecondsLeft <= 0) BeginNextRound();
                break;
            case "breath":
                FaceHero();
                if (stateSecondsLeft <= 0) BeginNextRound();
                break;
            case "roar":
                var hasCrouched = RoarSeconds - stateSecondsLeft >= CrouchBeforeRoarSeconds;
                if (hasCrouched && !hasRoared) PlayRoar(redFlashSeconds: 0.6f, puffs: 8, puffSize: 195, volume: 1.2f);
                if (stateSecondsLeft > 0) break;
                BeginRageRound();
                break;
            case "dead" or "rest":
                break; // the fight is over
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
            BeginRageRound();
            return;
        }
        roundsSinceRage++;
        Brain.Cycle();
    }

    private void BeginRageRound()
    {
        roundsSinceRage = 0;
        Brain.Phase2();
    }

    private void UpdateWaking()
    {
        FaceHero();
        Anim("Idle", WakeAnimationSpeed);
        // The boss crouches for a moment before it roars.
        if (SecondsSinceWakingBegan >= 0.7f && !hasRoared) PlayRoar(redFlashSeconds: 0.35f, puffs: 9, puffSize: 211, volume: 1);
        if (IsWakingUp) return;
        hasRoared = false;
        (State, stateSecondsLeft) = ("enter", 0.35f);
    }

    private void BeginRage()
    {
        (State, stateSecondsLeft) = ("roar", RoarSeconds);
        isRageQueued = hasRoared = false;
        Phase = 2;
        Z = 0;
        rageBannerSecondsLeft = RoarSeconds + 0.3f;
        View.AngryFace(true);
        Brain.OnRoar();
        FaceHero();
        Anim("Idle", speed: 1.8f);
        redFlashSecondsLeft = 0.3f;
        Shake(strength: 0.2f);
    }

    private void PlayRoar(float redFlashSeconds, int puffs, float puffSize, float volume)
    {
        hasRoared = true;
        redFlashSecondsLeft = redFlashSeconds;
        Shake(strength: 0.5f);
        Ring(X, Y);
        Burst(X, Y, radiusX: Def.Foot.X, radiusY: Def.Foot.Y, puffs, puffSize);
        GameSfx.Play("roar", volume);
    }

    private void WalkHome(float dt)
    {
        FaceBoss(Home.X - X);
        // A boss without an animation for walking plays its idle animation faster instead.
        if (View.HasState("Move")) Anim("Move");
        else Anim("Idle", speed: 1.4f);
        var toHome = Home - new Vector2(X, Y);
        var stepLength = WalkHomePxPerSecond * dt;
        if (toHome.Length() <= stepLength)
        {
            (X, Y) = (Home.X, Home.Y);
            State = "sleep";
            return;
        }
        var step = toHome * (stepLength / toHome.Length());
        X += step.X;
        Y += step.Y;
    }

    private void FaceHero() => FaceBoss(HeroX - X);
}
