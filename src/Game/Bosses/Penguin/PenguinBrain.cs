using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.World.Floors;

namespace Lampwarren.Game.Bosses.Penguin;

// In a normal round, icicles fall and leave pillars. The hero hides behind them from the blizzard or the avalanche that follows. Then snowballs
// roll, or the penguin jumps and lands on him. In a rage, wind pushes the hero towards walls with icicles. On hard, every second round in a rage
// is a prison of crystals instead.
//
// States:
//   iceCall                   Icicles fall.
//   blizzWarn, blizz          A blizzard is announced, and blows.
//   avaCall                   Walls of snow cross the arena.
//   road                      Snowballs roll.
//   leap...                   The penguin jumps and lands. See PenguinBrain.Leap.cs.
//   galeIce, gale, galeEnd    A gale is announced, blows, and ends.
//   prison...                 Crystals shut the hero in. See PenguinBrain.Prison.cs.

/// <summary>The king of the ice.</summary>
public sealed partial class PenguinBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, and damage is a factor for the boss's attack value. Arrays are indexed by difficulty.
    private static readonly float[] RestAfterSnowballsSecondsByDifficulty = [1.6f, 1.6f, 1.2f];
    private static readonly float[] RestAfterLeapSecondsByDifficulty = [1.6f, 1.6f, 1.4f];
    private static readonly float[] RestAfterRageSecondsByDifficulty = [0, 2, 1.6f];

    private readonly IceFloor ice = new();
    private int roundNumber, rageRoundsBegun;

    /// <summary>
    /// True when the present round will end with a leap, false when it will end with snowballs. These two attacks always alternate. The
    /// round number can't tell which one is next, because a rage can interrupt a round before its final attack.
    /// </summary>
    private bool shouldRoundEndWithLeap;

    /// <summary>Time until wind, storm or ice can hurt the hero again. Each of these attacks sets it when it begins.</summary>
    private float secondsUntilAttackHitsAgain;

    /// <summary>Odd rounds have a blizzard, and snowballs roll up or down. Even rounds have an avalanche, and snowballs roll sideways.</summary>
    private bool IsOddRound => roundNumber % 2 == 1;

    public override BossDef Def() => new()
    {
        Id = "penguin",
        NameKey = "bossname_penguin",
        AreaKey = "bossname_area_penguin",
        Rig = "Character_Monster_007",
        Light = C("#d4f0ff"),
        Smoke = C("#e8f4ff"),
        RockChipColor = C("#cfe8f8"),
        RockChipOutlineColor = C("#5d7c9c"),
        Height = 470,
        FootprintRadii = new Vector2(156, 114),
        ShadowRadii = new Vector2(156, 65),
        Hp = 17900,
        Attack = 150,
    };

    public override void Cycle()
    {
        roundNumber++;
        BeginIcicles();
    }

    public override void Phase2()
    {
        // Begin a round in a rage. On hard, two attacks take turns.
        if (IsHard && rageRoundsBegun++ % 2 == 1) BeginPrisonAttack();
        else PrepareGale();
    }

    public override bool Busy() => Boss.State == "prisonSlide" || Boss.State.StartsWith("leap", StringComparison.Ordinal);

    public override bool IsBossOutOfSight() => Boss.State is "leapAway" or "leapAim" or "leapLock";

    public override bool Ghost() => IsBossOutOfSight() || Boss.State is "leapUp" or "leapFall";

    public override float Jitter() => Boss.State == "leapCrouch" ? 3.2f * Time.GetWave(radiansPerSecond: 60) : float.NaN;

    public override void OnRoar()
    {
        icicles.Clear();
        snowWalls.Clear();
        snowWallsToSend = 0;
    }

    public override void OnDead() => RemoveAttacksAndMinions();

    public override void OnRetreat()
    {
        rageRoundsBegun = 0;
        RemoveAttacksAndMinions();
    }

    public override void OnDispose() => RemoveAttacksAndMinions();

    public override void Update(float dt)
    {
        switch (Boss.State)
        {
            case "iceCall":
                if (StateSecondsLeft > 0) break;
                Boss.Anim("Idle");
                if (IsOddRound) BeginBlizzardWarning();
                else BeginAvalanche();
                break;
            case "blizzWarn":
                if (StateSecondsLeft <= 0) StartBlizzard();
                break;
            case "blizz":
                UpdateBlizzard(dt);
                break;
            case "avaCall":
                ContinueAvalanche();
                break;
            case SnowballState:
                if (StateSecondsLeft <= 0 && snowballs.Count == 0) EndRound(RestAfterSnowballsSecondsByDifficulty[Difficulty]);
                break;
            case "galeIce":
                if (StateSecondsLeft <= 0) StartGale();
                break;
            case "gale":
                UpdateGale(dt);
                break;
            case "galeEnd":
                if (StateSecondsLeft <= 0 && galeSnowballs.Count == 0) EndRound(RestAfterRageSecondsByDifficulty[Difficulty]);
                break;
            case "prisonSlide":
                SlideToTarget(dt);
                break;
            case "prisonSafe":
                UpdateStorm(dt);
                break;
            case "prisonSet":
                if (StateSecondsLeft <= 0) BeginTimeToEscape();
                break;
            case "prisonEscape":
                if (StateSecondsLeft <= 0) FillPrisonWithIce();
                break;
            case "prisonBlast":
                UpdateFreezing(dt);
                break;
            default:
                UpdateLeap(dt);
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        // In the state "prisonSafe", a storm drives the hero into the ring of the ice prison. It sounds like a blizzard.
        GameSfx.Loop("blizzard", Boss.State is "blizz" or "prisonSafe");
        GameSfx.Loop("wind", Boss.State == "gale");
        UpdateIcicles(dt);
        if (!Boss.IsIgnoringHero) ice.ContinueFreezingFloor(Boss.Paint, dt);
        UpdateBigIcicles(dt);
        UpdateTraps(dt);
        UpdatePillars(dt);
        UpdateHeroFrost(dt);
        UpdateFlakes(dt);
        UpdateSnowWalls(dt);
        UpdateSnowballLanes(dt);
        UpdateSnowballs(dt);
        UpdateGaleSnowballs(dt);
        UpdateCrystals(dt);
        // A ring of crystals can lock the hero in or out.
        if (!Boss.IsIgnoringHero) StopHeroAtRing();
        // Show the frost that has changed in this frame.
        IceFrostMap.Flush();
    }

    private void BeginLastAttackOfRound()
    {
        Boss.Anim("Idle");
        if (shouldRoundEndWithLeap) BeginLeap();
        else BeginSnowballs();
        shouldRoundEndWithLeap = !shouldRoundEndWithLeap;
    }

    private void EndRound(float restSeconds) => Boss.Breath(restSeconds);

    private void PlayAttackEffects(string sound, float shake)
    {
        FaceHero();
        Boss.Replay("Skill");
        Boss.Shake(shake);
        GameSfx.Play(sound);
    }

    private void RemoveAttacksAndMinions()
    {
        icicles.Clear();
        pillars.Clear();
        flakes.Clear();
        snowWalls.Clear();
        snowballLanes.Clear();
        snowballs.Clear();
        bigIcicles.Clear();
        traps.Clear();
        galeSnowballs.Clear();
        RemoveCrystals();
        FreeHero();
        ice.Melt();
        DismissMinions();
    }
}
