using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Slime;

// In a normal round, the slime king jumps at the hero and then spits seeds, which burst, and goo, which slows the hero. In a rage, he hops
// three times, and thorns grow where he lands. On hard, every second round in a rage is one large jump that splashes goo over the arena.

/// <summary>The slime king.</summary>
public sealed partial class SlimeBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, and damage is a share of his attack value. Arrays are indexed by difficulty.
    private const float RestAfterRageSeconds = 1.8f;
    private const float SwellSeconds = 0.65f;
    private const int JumpsPerNormalRound = 2;
    private const int HopsPerRageRound = 3;
    private const float WobbleAfterLandingSeconds = 0.7f;

    /// <summary>States after the jumps of a normal round. The king swells, spits seeds, swells again, and spits goo.</summary>
    private const string SwellingForSeedsState = "spit", AfterSeedsState = "spitRest", SwellingForGooState = "gooUp", AfterGooState = "gooRest";

    private static readonly float[] RestAfterRoundSecondsByDifficulty = [1.6f, 1.4f, 1.2f];

    private static readonly JumpKind Jump = new("jump")
    {
        WarningSecondsByDifficulty = [1, 0.8f, 0.65f], FlightSeconds = 0.6f, Height = 373, PauseAfterLandingSeconds = 0.35f, DamageFactor = 0.8f,
        Shake = 0.28f, SoundVolume = 1, SmokePuffCount = 7, SmokePuffSizePx = 178,
    };

    private static readonly JumpKind Hop = new("hop")
    {
        WarningSecondsByDifficulty = [0, 0.55f, 0.45f], FlightSeconds = 0.5f, Height = 260, PauseAfterLandingSeconds = 0.32f, DamageFactor = 0.8f,
        Shake = 0.22f, SoundVolume = 0.8f, SmokePuffCount = 7, SmokePuffSizePx = 178,
    };

    private static readonly JumpKind BigJump = new("big")
    {
        WarningSecondsByDifficulty = [1.1f, 1.1f, 1.1f], FlightSeconds = 0.9f, Height = 560, PauseAfterLandingSeconds = 0.55f, DamageFactor = 1.2f,
        LandingAreaScale = 1.6f, Shake = 0.45f, SoundVolume = 1, SmokePuffCount = 12, SmokePuffSizePx = 240,
    };

    private JumpKind jumpKind = Jump;
    private int jumpsLeft, rageRoundsBegun;
    private float warningSeconds = 1, secondsSinceLanding = 9;
    private Vector2 jumpStart, jumpTarget;

    private float WarningProgress => 1 - StateSecondsLeft / warningSeconds;

    private bool IsWarning => Boss.State == jumpKind.WarnState;

    private bool IsFlying => Boss.State == jumpKind.State;

    private Disc LandingArea => new(jumpTarget, jumpKind.LandingAreaScale * BossFootprintRadii.X);

    public override BossDef Def() => new()
    {
        Id = "slime",
        NameKey = "bossname_slime",
        AreaKey = "bossname_area_slime",
        Light = C("#e6f7b8"),
        Smoke = C("#d6e6b8"),
        RockChipColor = C("#8aa864"),
        RockChipOutlineColor = C("#3f5a2e"),
        Height = 341,
        FootprintRadii = new Vector2(198, 144),
        ShadowRadii = new Vector2(191, 71),
        Hp = 1200,
        Attack = 14,
        JumpHeight = Jump.Height,
    };

    public override void Cycle()
    {
        jumpsLeft = JumpsPerNormalRound;
        BeginWarning(Jump);
    }

    public override void Phase2()
    {
        // On hard, every second round in a rage is one big jump. All others are several hops.
        var isBigJump = IsHard && rageRoundsBegun % 2 == 1;
        rageRoundsBegun++;
        if (isBigJump)
        {
            BeginWarning(BigJump);
            return;
        }
        jumpsLeft = HopsPerRageRound;
        BeginWarning(Hop);
    }

    public override bool Busy() => IsFlying || Boss.State is SwellingForSeedsState or SwellingForGooState;

    public override bool Ghost() => IsFlying;

    public override void OnRoar()
    {
        Boss.View.Angry = true;
        seeds.Clear();
        blobs.Clear();
    }

    public override void OnDead()
    {
        RemoveThrownThings();
        DismissMinions();
    }

    public override void OnRetreat()
    {
        Boss.View.Angry = false;
        rageRoundsBegun = 0;
        RemoveThrownThings();
        DismissMinions();
    }

    public override void OnDispose() => DismissMinions();

    public override void Update(float dt)
    {
        if (IsFlying)
        {
            var progress = 1 - MathF.Max(StateSecondsLeft, 0) / jumpKind.FlightSeconds;
            (Boss.X, Boss.Y) = (Lerp(jumpStart.X, jumpTarget.X, progress), Lerp(jumpStart.Y, jumpTarget.Y, progress));
            Boss.Z = jumpKind.Height * MathF.Sin(MathF.PI * progress);
        }
        if (StateSecondsLeft > 0) return;
        if (IsWarning) TakeOff();
        else if (IsFlying) Land();
        else if (Boss.State == jumpKind.LandState) ContinueAfterLanding();
        // The king has finished his jumps. All other states belong to the seeds and the goo that he spits afterwards.
        else BeginNextSpittingStep();
    }

    private void BeginNextSpittingStep()
    {
        switch (Boss.State)
        {
            case SwellingForSeedsState:
                SpitSeeds();
                SetState(AfterSeedsState, SeedsByDifficulty[Difficulty] * SeedSpitIntervalSeconds + SeedFlightSeconds + 0.35f);
                break;
            case AfterSeedsState:
                BeginSwelling(SwellingForGooState);
                break;
            case SwellingForGooState:
                SpitGoo();
                SetState(AfterGooState, GooBlobsByDifficulty[Difficulty] * GooSpitIntervalSeconds + GooFlightSeconds + 0.25f);
                break;
            case AfterGooState:
                RestAfterRound(RestAfterRoundSecondsByDifficulty[Difficulty]);
                break;
            default:
                RecoverFromUnknownState();
                break;
        }
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        var isBig = jumpKind == BigJump;
        var isWobbling = secondsSinceLanding < WobbleAfterLandingSeconds;
        if (IsWarning)
        {
            // The king crouches during the whole warning of a large jump, but only at the end of other warnings.
            var crouchSeconds = isBig ? warningSeconds : MathF.Min(warningSeconds, 0.45f);
            var crouch = Clamp(1 - StateSecondsLeft / crouchSeconds, 0, 1);
            var (widening, lowering) = isBig ? (0.24f, 0.28f) : (0.16f, 0.2f);
            (stretchX, stretchY) = (1 + widening * crouch, 1 - lowering * crouch);
        }
        else if (IsFlying)
        {
            // He is stretched at the beginning of the flight, and has his usual shape again after its first half.
            var flightProgress = 1 - MathF.Max(StateSecondsLeft, 0) / jumpKind.FlightSeconds;
            var rise = MathF.Max(0, 1 - 2 * flightProgress);
            var (narrowing, lengthening) = isBig ? (0.14f, 0.26f) : (0.1f, 0.18f);
            (stretchX, stretchY) = (1 - narrowing * rise, 1 + lengthening * rise);
        }
        else if (!isWobbling && Boss.State is SwellingForSeedsState or SwellingForGooState)
        {
            var swelling = MathF.Sin(MathF.PI * Clamp(1 - StateSecondsLeft / SwellSeconds, 0, 1));
            (stretchX, stretchY) = (1 + 0.1f * swelling, 1 + 0.07f * swelling);
        }
        else
        {
            // After a landing he wobbles strongly for a moment. Otherwise he only breathes.
            var wobble = isWobbling
                ? 0.2f * MathF.Exp(-5 * secondsSinceLanding) * MathF.Cos(13 * secondsSinceLanding)
                : 0.03f * Time.GetWave(radiansPerSecond: 5.3f);
            (stretchX, stretchY) = (1 + wobble, 1 - wobble);
        }
    }

    private void BeginWarning(JumpKind next)
    {
        jumpKind = next;
        warningSeconds = next.WarningSecondsByDifficulty[Difficulty];
        SetState(next.WarnState, warningSeconds);
        jumpTarget = Clamp(HeroPosition, BossMoveArea);
        FaceTowards(jumpTarget.X);
        Boss.Anim("Idle");
    }

    private void TakeOff()
    {
        SetState(jumpKind.State, jumpKind.FlightSeconds);
        jumpStart = BossPosition;
        GameSfx.Play("boing");
        Boss.Puff(Boss.X - 97, Boss.Y, size: 114, life: 0.45f, velocityX: -97);
        Boss.Puff(Boss.X + 97, Boss.Y, size: 114, life: 0.45f, velocityX: 97);
    }

    private void Land()
    {
        Boss.X = jumpTarget.X;
        Boss.Y = jumpTarget.Y;
        Boss.Z = 0;
        secondsSinceLanding = 0;
        var radius = LandingArea.R;
        Boss.Shake(jumpKind.Shake);
        GameSfx.Play(jumpKind == BigJump ? "slamBig" : "slam", jumpKind.SoundVolume);
        Boss.Ring(Boss.X, Boss.Y);
        Boss.Burst(Boss.X, Boss.Y, radiusX: 0.9f * radius, radiusY: 0.9f * radius * GroundYScale, jumpKind.SmokePuffCount, jumpKind.SmokePuffSizePx);
        HitHeroIn(LandingArea, jumpKind.DamageFactor);
        if (jumpKind == Hop) GrowThorns();
        if (jumpKind == BigJump) SplashGoo();
        // A big jump is the only jump of its round, so there is nothing to count.
        if (jumpKind != BigJump) jumpsLeft--;
        SetState(jumpKind.LandState, jumpKind.PauseAfterLandingSeconds);
    }

    private void ContinueAfterLanding()
    {
        if (jumpKind != BigJump && jumpsLeft > 0) BeginWarning(jumpKind);
        else if (jumpKind == Jump) BeginSwelling(SwellingForSeedsState);
        else RestAfterRound(RestAfterRageSeconds);
    }

    private void BeginSwelling(string state)
    {
        SetState(state, SwellSeconds);
        FaceHero();
        GameSfx.Play("inflate");
    }

    /// <summary>
    /// One kind of jump. The brain is in <see cref="WarnState"/> before the jump, in <see cref="State"/> while the king flies, and in
    /// <see cref="LandState"/> after the landing.
    /// </summary>
    private sealed record JumpKind(string State)
    {
        public string WarnState { get; } = State + "Warn";

        // The state after a normal jump is just "land". The other two are "hopLand" and "bigLand".
        public string LandState { get; } = State == "jump" ? "land" : State + "Land";

        public required float[] WarningSecondsByDifficulty { get; init; }
        public float FlightSeconds { get; init; }
        public float Height { get; init; }

        public float PauseAfterLandingSeconds { get; init; }
        public float DamageFactor { get; init; }

        /// <summary>Size of the area that the landing hits, compared with the ground that the king covers.</summary>
        public float LandingAreaScale { get; init; } = 1;
        public float Shake { get; init; }
        public float SoundVolume { get; init; }
        public int SmokePuffCount { get; init; }
        public float SmokePuffSizePx { get; init; }
    }
}
