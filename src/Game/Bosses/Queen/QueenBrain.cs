using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// In a normal round, the queen flies close to the hero and shoots needles, calls bees that dash across the arena, and lets honeycomb cells
// burst around the hero. In a rage, walls of bees cross the arena, each with one gap. On hard, every second round in a rage is a guard of
// bees around her instead.
//
// States:
//   fly                The queen flies to the place of her next attack.
//   fanWarn, fanGap    She aims, shoots needles, and pauses.
//   call               Bees appear and dash through the arena.
//   comb               Honeycomb cells burst.
//   march              Walls of bees cross the arena.
//   guard              A ring of bees turns around her.

/// <summary>The queen of the hive.</summary>
public sealed partial class QueenBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, angles are radians on the ground, and damage is a factor for the boss's attack value.
    // Arrays are indexed by difficulty.
    private const float FlightSeconds = 0.75f;
    private const float FlightHeightPx = 195;
    private const float FlightLaneLengthPx = 2271;

    /// <summary>Methods that begin the attacks of a normal round, in their order.</summary>
    private static readonly Action<QueenBrain>[] AttackStarts =
        [static q => q.BeginFlight(q.PickShootingSpot(), q.BeginNeedleVolleys), static q => q.BeginCallingBees(), static q => q.BeginHoneycombAttack()];

    private static readonly float[] RestAfterNormalRoundSeconds = [1.8f, 1.5f, 1.2f];

    private int rageRoundsBegun, attackIndex;
    private Vector2 flightStart, flightTarget;

    private Action onLanded = static () => { };

    private RigPool? beePool;

    public override BossDef Def() => new()
    {
        Id = "queen",
        NameKey = "bossname_queen",
        AreaKey = "bossname_area_queen",
        Rig = "Character_Monster_Delving_03",
        Light = C("#ffe08a"),
        Smoke = C("#f1dcaa"),
        RockChipColor = C("#c99a4a"),
        RockChipOutlineColor = C("#6a4520"),
        Height = 422,
        FootprintRadii = new Vector2(143, 104),
        ShadowRadii = new Vector2(140, 55),
        Hp = 4300,
        Attack = 36,
        HardHpFactor = 1.5f,
        JumpHeight = FlightHeightPx,
    };

    public override void Init(BossCore core)
    {
        base.Init(core);
        SetAngryFace(false);
        beePool = new RigPool(Content.Bosses.Bosses.FindByRig("Character_Monster_Delving_04"), core.Object, animation: "Move");
    }

    public override void Cycle() => BeginAttack(index: 0);

    public override void Phase2()
    {
        // Begin a round in a rage. On hard, two attacks take turns.
        if (IsHard && rageRoundsBegun++ % 2 == 1) BeginGuard();
        else BeginBeeWalls();
    }

    public override bool Busy() => Boss.State == "fly";

    public override bool Ghost() => Boss.State == "fly";

    public override void OnRoar()
    {
        SetAngryFace(true);
        beeGuard = null;
        bees.Clear();
        needles.Clear();
        honeycombCells.Clear();
    }

    public override void OnDead() => RemoveAttacksFromArena();

    public override void OnRetreat()
    {
        SetAngryFace(false);
        rageRoundsBegun = 0;
        RemoveAttacksFromArena();
    }

    public override void Update(float dt)
    {
        switch (Boss.State)
        {
            case "fly":
                UpdateFlight();
                break;
            case "fanWarn":
                if (StateSecondsLeft <= 0) ShootNeedles();
                break;
            case "fanGap":
                if (StateSecondsLeft > 0) break;
                if (needleVolleysLeft > 0) BeginVolleyWarning();
                else BeginNextAttack();
                break;
            case "call":
                ContinueCallingBees();
                break;
            case "comb":
                // UpdateAlways makes the honeycomb cells burst. The state "comb" ends half a second after the last burst.
                if (StateSecondsLeft <= 0) BeginNextAttack();
                break;
            case "march":
                ContinueBeeWalls();
                break;
            case "guard":
                if (beeGuard != null) UpdateGuard(beeGuard, dt);
                break;
            default:
                RecoverFromUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        UpdateNeedles(dt);
        UpdateBees(dt);
        UpdateHoneycombCells(dt);
        UpdateHoney(dt);
        UpdateBeeWalls(dt);
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        if (Boss.State == "fanWarn")
        {
            var progress = Math.Clamp(WarningProgress, 0, 1);
            (stretchX, stretchY) = (1 - 0.06f * progress, 1 + 0.08f * progress);
            return;
        }
        // She breathes slowly and deeply while she rests after a round (state "breath").
        var stretch = Boss.State == "breath" ? -0.03f * Time.GetWave(radiansPerSecond: 3) : 0.02f * Time.GetWave(radiansPerSecond: 7);
        (stretchX, stretchY) = (1 - stretch, 1 + stretch);
    }

    private void BeginAttack(int index)
    {
        attackIndex = index;
        AttackStarts[index](this);
    }

    private void BeginNextAttack()
    {
        Boss.Anim("Idle");
        if (attackIndex + 1 < AttackStarts.Length) BeginAttack(attackIndex + 1);
        else RestAfterRound(RestAfterNormalRoundSeconds[Difficulty]);
    }

    private void BeginFlight(Vector2 target, Action onLanded)
    {
        SetState("fly", FlightSeconds);
        (flightStart, flightTarget, this.onLanded) = (BossPosition, target, onLanded);
        FaceTowards(flightTarget.X);
        Boss.Anim("Move", speed: 1.6f);
        GameSfx.Play("wingBuzz");
        Boss.Puff(Boss.X - 65, Boss.Y, size: 97, life: 0.4f, velocityX: -65);
        Boss.Puff(Boss.X + 65, Boss.Y, size: 97, life: 0.4f, velocityX: 65);
    }

    private void UpdateFlight()
    {
        var progress = 1 - MathF.Max(StateSecondsLeft, 0) / FlightSeconds;
        var share = SmoothStep(progress);
        Boss.X = Lerp(flightStart.X, flightTarget.X, share);
        Boss.Y = Lerp(flightStart.Y, flightTarget.Y, share);
        Boss.Z = FlightHeightPx * MathF.Sin(MathF.PI * progress);
        if (StateSecondsLeft > 0) return;
        Boss.Z = 0;
        Boss.Anim("Idle");
        onLanded();
    }

    private void RemoveAttacksFromArena()
    {
        needles.Clear();
        bees.Clear();
        honeycombCells.Clear();
        honeyPools.Clear();
        beeWalls.Clear();
        beeGuard = null;
    }

    private void PlayAttackAnimation()
    {
        FaceHero();
        Boss.Replay("Skill");
    }

    private void SetAngryFace(bool isAngry)
    {
        Boss.View.SetNode("Mouth_1", !isAngry);
        Boss.View.SetNode("Anger_Mouth_1", isAngry);
        Boss.View.SetNode("Light_Eye_L", isAngry);
        Boss.View.SetNode("Light_Eye_R", isAngry);
    }

    /// <summary>Whether a needle or bee is still near the arena. Others can be removed.</summary>
    private static bool IsNearArena(Vector2 at, float margin) =>
        at.X > Area.Left - 130 - margin && at.X < Area.Right + 130 + margin && at.Y > Area.Bottom - 130 - margin && at.Y < Area.Top + 146 + margin;

    /// <summary>Returns the area that a needle or bee will cross on its way out of the arena.</summary>
    private static Band GetFlightLane(Vector2 from, float angle, float radius) => Band.FromAngle(from, angle, FlightLaneLengthPx, radius);

    private static float SmoothStep(float progress) => progress * progress * (3 - 2 * progress);
}
