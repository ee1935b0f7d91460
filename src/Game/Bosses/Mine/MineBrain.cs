using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// In a normal round, the mole jumps at the hero and then charges into a wall. Rocks fall from the ceiling, and the mole is dizzy for a
// while. In a rage, it slams the ground and sends out shock waves. On hard, it throws dynamite in every second round of a rage instead.

/// <summary>Foreman Mole, a heavy mole.</summary>
public sealed partial class MineBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, and damage is a factor for the boss's attack value. Arrays are indexed by difficulty.
    private const float CrouchSeconds = 0.45f;
    private const float JumpSeconds = 0.55f;
    private const float JumpHeightPx = 324;
    private const float PauseAfterJumpSeconds = 0.3f;
    private const float JumpDamageFactor = 0.8f;
    private const float RestAfterStunSeconds = 0.5f;

    private static readonly int[] JumpsByDifficulty = [2, 2, 2];
    private static readonly float[] JumpWarningSecondsByDifficulty = [1, 0.8f, 0.6f];

    private int jumpsLeft, rageRoundsBegun;
    private float warningSeconds = 1;

    /// <summary>True when the jump leads to the middle of the arena, where the mole will slam the ground.</summary>
    private bool isJumpBeforeSlam;

    private Vector2 jumpStart, jumpTarget;

    private Disc LandingArea => new(jumpTarget, BossFootprintRadii.X);

    private float WarningProgress => 1 - StateSecondsLeft / warningSeconds;

    public override BossDef Def() => new()
    {
        Id = "mine",
        NameKey = "bossname_mine",
        AreaKey = "bossname_area_mine",
        Rig = "Character_Monster_002",
        Light = C("#ffd399"),
        Height = 535,
        FootprintRadii = new Vector2(162, 118),
        ShadowRadii = new Vector2(162, 81),
        Hp = 2000,
        Attack = 20,
        HardHpFactor = 1.8f,
        ContactDamage = 0.5f,
        JumpHeight = JumpHeightPx,
    };

    public override void Cycle()
    {
        jumpsLeft = JumpsByDifficulty[Difficulty];
        WarnOfJump(Clamp(HeroPosition, MoveArea), isBeforeSlam: false);
    }

    public override void Phase2()
    {
        // Begin a round in a rage. On hard, two attacks take turns.
        if (IsHard && rageRoundsBegun++ % 2 == 1) BeginDynamiteAttack();
        else BeginSlamSeries();
    }

    public override bool Busy() => Boss.State is "jump" or "charge" or "slam";

    public override bool Ghost() => Boss.State is "jump" or "slam";

    public override bool NoTouch() => Boss.State is "charge";

    public override void OnRoar() => rocks.Clear();

    public override void OnDead() => RemoveThrownThings();

    public override void OnRetreat()
    {
        rageRoundsBegun = 0;
        RemoveThrownThings();
    }

    public override void Update(float dt)
    {
        switch (Boss.State)
        {
            case "jumpWarn":
                if (StateSecondsLeft <= CrouchSeconds) Boss.Anim("Skill");
                if (StateSecondsLeft <= 0) Jump();
                break;
            case "jump":
                var progress = 1 - MathF.Max(StateSecondsLeft, 0) / JumpSeconds;
                (Boss.X, Boss.Y) = (Lerp(jumpStart.X, jumpTarget.X, progress), Lerp(jumpStart.Y, jumpTarget.Y, progress));
                Boss.Z = JumpHeightPx * MathF.Sin(MathF.PI * progress);
                if (StateSecondsLeft <= 0) Land();
                break;
            case "land":
                if (StateSecondsLeft <= 0) ContinueAfterJump();
                break;
            case "aim":
                RaiseDustBehind();
                if (StateSecondsLeft <= 0) BeginCharge();
                break;
            case "charge":
                ContinueCharge(dt);
                break;
            case "stun":
                if (StateSecondsLeft <= 0) RestAfterRound(RestAfterStunSeconds);
                break;
            case "slamWarn":
                if (StateSecondsLeft <= CrouchSeconds) Boss.Anim("Skill");
                if (StateSecondsLeft <= 0) BeginSlam();
                break;
            case "slam":
                Boss.Z = SlamJumpHeightPx * MathF.Sin(MathF.PI * (1 - MathF.Max(StateSecondsLeft, 0) / SlamSeconds));
                if (StateSecondsLeft <= 0) HitGround();
                break;
            case "slamLand":
                if (StateSecondsLeft > 0) break;
                if (slamsDone < SlamRings.Length) WarnOfSlam();
                else RestAfterRound(RestAfterSlamsSeconds);
                break;
            case "dyn":
                ContinueDynamiteAttack();
                break;
            default:
                RecoverFromUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        UpdateRocks(dt);
        UpdateShockWaves(dt);
        UpdateDynamite(dt);
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        if (Boss.State == "aim")
        {
            // The mole crouches like a sprinter.
            var crouch = 0.5f - 0.5f * MathF.Cos(MathF.PI * MathF.Min(WarningProgress, 1));
            (stretchX, stretchY) = (1 + 0.1f * crouch, 1 - 0.14f * crouch);
        }
        else if (Boss.State == "charge")
        {
            // The mole's body is stretched in the direction of the charge.
            var stretch = 0.16f * MathF.Max(1 - secondsInCharge / 0.3f, 0.35f);
            var isSideways = MathF.Abs(chargeDirection.X) > MathF.Abs(chargeDirection.Y);
            (stretchX, stretchY) = isSideways ? (1 + stretch, 1 - 0.6f * stretch) : (1 - 0.5f * stretch, 1 + stretch);
        }
    }

    public override float Jitter() => Boss.State == "aim" ? 4.1f * Time.GetWave(radiansPerSecond: 70) : float.NaN;

    private void WarnOfJump(Vector2 target, bool isBeforeSlam)
    {
        (jumpTarget, isJumpBeforeSlam) = (target, isBeforeSlam);
        BeginWarning("jumpWarn", JumpWarningSecondsByDifficulty[Difficulty]);
        FaceTowards(jumpTarget.X);
        Boss.Anim("Idle");
    }

    private void Jump()
    {
        SetState("jump", JumpSeconds);
        jumpStart = BossPosition;
        Boss.Puff(Boss.X - 81, Boss.Y, size: 114, life: 0.45f, velocityX: -97);
        Boss.Puff(Boss.X + 81, Boss.Y, size: 114, life: 0.45f, velocityX: 97);
        GameSfx.Play("jump");
    }

    private void Land()
    {
        Boss.Z = 0;
        (Boss.X, Boss.Y) = (jumpTarget.X, jumpTarget.Y);
        // The jump to the middle of the arena isn't one of the jumps at the hero.
        if (!isJumpBeforeSlam) jumpsLeft--;
        Boss.Shake(strength: 0.25f);
        GameSfx.Play("slam");
        Boss.Ring(Boss.X, Boss.Y);
        RaiseLandingDust(puffs: 7, size: 178);
        HitHeroIn(LandingArea, JumpDamageFactor);
        SetState("land", PauseAfterJumpSeconds);
    }

    private void ContinueAfterJump()
    {
        if (isJumpBeforeSlam)
        {
            isJumpBeforeSlam = false;
            WarnOfSlam();
        }
        else if (jumpsLeft > 0) WarnOfJump(Clamp(HeroPosition, MoveArea), isBeforeSlam: false);
        else
        {
            chargeAttacksLeft = ChargeAttacksByDifficulty[Difficulty];
            AimCharge(ChargeWarningSecondsByDifficulty[Difficulty]);
        }
    }

    private void RemoveThrownThings()
    {
        rocks.Clear();
        shockWaves.Clear();
        sticks.Clear();
    }

    private void RaiseLandingDust(int puffs, float size)
    {
        Boss.Burst(Boss.X, Boss.Y, radiusX: 0.9f * BossFootprintRadii.X, radiusY: 0.9f * BossFootprintRadii.Y, puffs, size);
        Boss.Chips(Boss.X, Boss.Y, count: 6, force: 1);
    }

    private void BecomeDizzy(float seconds)
    {
        SetState("stun", seconds);
        Boss.Anim("Idle", speed: 0.5f);
        GameSfx.Play("dizzy");
    }

    private void BeginWarning(string state, float seconds) => (Boss.State, Boss.T, warningSeconds) = (state, seconds, seconds);
}
