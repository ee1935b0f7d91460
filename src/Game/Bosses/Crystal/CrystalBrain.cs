using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses.Crystal;

// In a normal round, the cactus digs itself into the sand, bursts out of the ground below the hero, shoots rings of spikes and throws nuts. In
// a rage, it turns in the middle of the arena and shoots two streams of spikes. On hard, every second round in a rage is a rain of spikes and
// nuts instead.
//
// States:
//   sink, under, popWarn, rise    It digs itself in, moves below the sand, warns, and comes up again.
//   wave, waveRest                It shoots rings of spikes, and pauses.
//   seed                          It throws nuts.
//   spin                          It turns and shoots streams of spikes.
//   rainUp, rain, rainEnd         It shoots into the sky, spikes and nuts rain down, and the last of them land.

/// <summary>A cactus that moves below the sand.</summary>
public sealed partial class CrystalBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, and damage is a factor for the boss's attack value. Arrays are indexed by difficulty.
    private const float RestAfterNormalRoundSeconds = 0.6f;

    /// <summary>States with unclear names. Tests and tools use these names, too, so they can't be changed.</summary>
    private const string EruptionWarningState = "popWarn", RingAttackState = "wave", RestAfterRingsState = "waveRest", NutThrowingState = "seed",
        ShootingUpState = "rainUp";

    /// <summary>Attack that follows when the cactus has come up again.</summary>
    private Attack nextAttack;

    private int rageRoundsBegun;

    private enum Attack { RingsNearHero, Whirl, Rain }

    public override BossDef Def() => new()
    {
        Id = "crystal",
        NameKey = "bossname_crystal",
        AreaKey = "bossname_area_crystal",
        Rig = "Character_Monster_009",
        Light = C("#ffcf8a"),
        Smoke = C("#c39563"),
        RockChipColor = C("#b9966c"),
        RockChipOutlineColor = C("#6e5238"),
        Height = 487,
        FootprintRadii = new Vector2(136, 99),
        ShadowRadii = new Vector2(136, 54),
        ShadowColor = C("#3a241866"),
        Hp = 7500,
        Attack = 69,
        HardHpFactor = 1.8f,
        BodyBottomBelowPositionPx = 57,
    };

    public override void Cycle() => BeginSinking(attackAfterRising: Attack.RingsNearHero);

    public override void Phase2()
    {
        // Begin a round in a rage. On hard, two attacks take turns.
        var isRain = IsHard && rageRoundsBegun % 2 == 1;
        rageRoundsBegun++;
        BeginSinking(attackAfterRising: isRain ? Attack.Rain : Attack.Whirl);
    }

    public override bool Busy() => Boss.State is "sink" or "under" or EruptionWarningState or "rise" or ShootingUpState;

    // The cactus can't be hit while most of it is below the ground.
    public override bool Ghost() => Boss.State is "under" or EruptionWarningState || (Boss.State is "sink" or "rise" && Boss.HiddenBodyShare > 0.5f);

    public override void OnDead() => RemoveAttacksFromArena();

    public override void OnRetreat()
    {
        rageRoundsBegun = 0;
        RemoveAttacksFromArena();
    }

    public override void OnDispose() => DismissMinions();

    public override void Update(float dt)
    {
        switch (Boss.State)
        {
            case "sink":
                UpdateSinking();
                break;
            case "under":
                UpdateDigging(dt);
                break;
            case EruptionWarningState:
                UpdateEruptionWarning();
                break;
            case "rise":
                UpdateRising();
                break;
            case RingAttackState:
                UpdateRingAttack(dt);
                break;
            case RestAfterRingsState:
                FaceHero();
                if (StateSecondsLeft <= 0) BeginThrowingNuts();
                break;
            case NutThrowingState:
                ThrowNuts(dt);
                break;
            case "spin":
                UpdateWhirl(dt);
                break;
            case ShootingUpState:
                AddRisingShots(dt);
                if (StateSecondsLeft <= 0) SetState("rain", RainSeconds);
                break;
            case "rain":
                AddRisingShots(dt);
                UpdateRain(dt);
                break;
            case "rainEnd":
                if (fallingShots.Count == 0) EndRound(RestAfterRainSeconds);
                break;
            default:
                RecoverFromUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        GameSfx.Loop("burrow", Boss.State == "under");
        // Things that the cactus has shot or thrown continue to move in each of its states.
        UpdateSpikes(dt);
        UpdateNuts(dt);
        UpdateBushes(dt);
        UpdateRisingShots(dt);
        UpdateFallingShots(dt);
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        switch (Boss.State)
        {
            case NutThrowingState:
                var shiver = 0.04f * Time.GetWave(radiansPerSecond: 30);
                (stretchX, stretchY) = (1 + shiver, 1 - shiver);
                break;
            case ShootingUpState or "rain":
                var shake = 0.05f * Time.GetWave(radiansPerSecond: 24);
                (stretchX, stretchY) = (1 - shake, 1.06f + shake);
                break;
            case "sink":
                (stretchX, stretchY) = SinkingStretch;
                break;
            case "rise":
                (stretchX, stretchY) = RisingStretch;
                break;
        }
    }

    private void RemoveAttacksFromArena()
    {
        spikes.Clear();
        flyingNuts.Clear();
        bushes.Clear();
        fallingShots.Clear();
        risingShots.Clear();
        DismissMinions();
    }

    private void EndRound(float restSeconds)
    {
        FaceHero();
        RestAfterRound(restSeconds);
    }
}
