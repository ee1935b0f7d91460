using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Moss;

// In a normal round, the bramble thrusts its lance at the hero, lets roots with spikes grow towards him, and holds him with snares. In a rage,
// thorns rise from every other patch of the floor. On hard, every second round in a rage is a storm of leaves instead. Walls grow before it,
// and only they protect the hero.
//
// States:
//   walk, aim, thrust, thrustGap    It walks to the hero, aims, thrusts its lance, and pauses.
//   plant, rootWait                 It plants roots, and spikes rise from them.
//   snareCast                       Snares close around the hero.
//   toCenter                        It walks to the middle of the arena.
//   grid                            Thorns rise from the floor.
//   wallHide, wallEmit, wallEnd     Walls have grown, the storm blows, and the storm is over.

/// <summary>A bramble with a thorn as its lance.</summary>
public sealed partial class MossBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, and damage is a factor for the boss's attack value. Arrays are indexed by difficulty.

    /// <summary>States with unclear names. Tests use these names, too, so they can't be changed.</summary>
    private const string StormWarningState = "wallHide", StormState = "wallEmit", AfterStormState = "wallEnd";

    /// <summary>Methods that begin the attacks of a normal round, in their order.</summary>
    private static readonly Action<MossBrain>[] AttackStarts =
        [static m => m.BeginThrustSeries(), static m => m.BeginPlanting(), static m => m.BeginSnares()];

    private static readonly float[] RestAfterNormalRoundSeconds = [1.8f, 1.5f, 1.2f];

    private int rageRoundsBegun, attackIndex;

    public override BossDef Def() => new()
    {
        Id = "moss",
        NameKey = "bossname_moss",
        AreaKey = "bossname_area_moss",
        Rig = "Character_Monster_004",
        Light = C("#d8f5a8"),
        Smoke = C("#cfe3b6"),
        RockChipColor = C("#7f9a5a"),
        RockChipOutlineColor = C("#3a4f2a"),
        Height = 487,
        FootprintRadii = new Vector2(146, 107),
        ShadowRadii = new Vector2(149, 68),
        Hp = 3800,
        Attack = 36,
        HardHpFactor = 1.3f,
    };

    public override void Cycle() => BeginAttack(index: 0);

    public override void Phase2()
    {
        // Begin a round in a rage. On hard, two attacks take turns.
        var isStorm = IsHard && rageRoundsBegun % 2 == 1;
        rageRoundsBegun++;
        BeginRageAttackAtCenter(isStorm);
    }

    public override bool Busy() => Boss.State == "thrust";

    public override bool NoTouch() => Boss.State == "thrust";

    public override void OnRoar()
    {
        roots.Clear();
        snares.Clear();
    }

    public override void OnDead() => RemoveAttacksFromArena();

    public override void OnRetreat()
    {
        rageRoundsBegun = 0;
        RemoveAttacksFromArena();
    }

    public override void OnDispose() => RestoreFloor();

    public override void Update(float dt)
    {
        switch (Boss.State)
        {
            case "walk":
                WalkToHero(dt);
                break;
            case "aim":
                UpdateAim();
                break;
            case "thrust":
                UpdateThrust();
                break;
            case "thrustGap":
                if (StateSecondsLeft > 0) break;
                if (thrustsLeft <= 0) BeginNextAttack();
                else BeginAim();
                break;
            case "plant":
                if (StateSecondsLeft <= 0) PlantRoots();
                break;
            case "rootWait":
                if (StateSecondsLeft <= 0) BeginNextAttack();
                break;
            case "snareCast":
                if (StateSecondsLeft <= 0) BeginNextAttack();
                break;
            case "toCenter":
                WalkToCenter(dt);
                break;
            case "grid":
                if (StateSecondsLeft <= 0) ContinueThornWaves();
                break;
            case StormWarningState:
                UpdateStormWarning();
                break;
            case StormState:
                UpdateStorm(dt);
                break;
            case AfterStormState:
                if (StateSecondsLeft <= 0) RestAfterRound(RestAfterRageSeconds);
                break;
            default:
                RecoverFromUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        GameSfx.Loop("wind", Boss.State == StormState);
        UpdateRoots(dt);
        UpdateSnares(dt);
        UpdateThornPatches(dt);
        UpdateLeaves(dt);
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        switch (Boss.State)
        {
            case "aim":
                var progress = Math.Clamp(WarningProgress, 0, 1);
                (stretchX, stretchY) = (1 + 0.08f * progress, 1 - 0.1f * progress);
                break;
            case "thrust":
                (stretchX, stretchY) = (1.1f, 0.94f);
                break;
            case "breath":
                var breath = 0.02f * Time.GetWave(radiansPerSecond: 9);
                (stretchX, stretchY) = (1 + breath, 1 - breath);
                break;
            case StormWarningState:
                var grown = Math.Clamp(StormWarningProgress, 0, 1);
                var shiver = 0.02f * grown * Time.GetWave(radiansPerSecond: 30);
                (stretchX, stretchY) = (1 + 0.1f * grown + shiver, 1 - 0.12f * grown - shiver);
                break;
            case StormState:
                // The boss is stretched while it swings. It almost returns to its usual shape just before the next swing.
                (stretchX, stretchY) = secondsUntilNextSwing > 0.15f ? (1.1f, 0.94f) : (1.04f, 1);
                break;
        }
    }

    public override float Jitter() => Boss.State switch
    {
        "aim" when IsAimLocked => 3.2f * Time.GetWave(radiansPerSecond: 60),
        StormWarningState => 5 * Time.GetWave(radiansPerSecond: 70) * StormWarningProgress,
        _ => float.NaN,
    };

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

    private void RemoveAttacksFromArena()
    {
        roots.Clear();
        snares.Clear();
        thornPatches.Clear();
        leaves.Clear();
        RestoreFloor();
    }

    /// <summary>Returns the direction to the hero, as if it were seen from above.</summary>
    private Vector2 GetDirectionToHero()
    {
        var way = GroundGeometry.Unsquash(HeroPosition - BossPosition);
        var distance = way.Length();
        return way / (distance < 0.0001f ? 1 : distance);
    }

    private void MoveTo(float x, float y)
    {
        Boss.X = Clamp(x, BossMoveArea.Left, BossMoveArea.Right);
        Boss.Y = Clamp(y, BossMoveArea.Bottom, BossMoveArea.Top);
    }
}
