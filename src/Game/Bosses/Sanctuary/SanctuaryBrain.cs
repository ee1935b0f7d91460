using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// A round is a queue of steps, such as a teleport or several beams. A step sets Boss.State, and calls BeginNextStep when it has ended.
//
// Normal round: teleport to another place, beams, rings, and on hard also crystals. In a rage: falling stars, or on hard in every second round
// a judgement from the sky.
//
// In all constants, times are seconds, lengths are pixels of the arena, and damage is a factor for the boss's attack value.

/// <summary>The horned seer. It never walks. It disappears, appears somewhere else, and attacks with light from a distance.</summary>
public sealed partial class SanctuaryBrain : BossBrain
{
    private const float PauseAfterRoundSeconds = 0.3f;
    private const float RestAfterRingsSeconds = 1.5f;
    private const float RestAfterStarsSeconds = 2;
    private const float RestAfterJudgementSeconds = 2;

    private static readonly DifficultyValues Normal = new(BeamCount: 3, RingCount: 2, GapCount: 3, GapDegrees: 50, RingSpeed: 779, StarCount: 3),
        Hard = new(BeamCount: 4, RingCount: 3, GapCount: 2, GapDegrees: 42, RingSpeed: 876, StarCount: 4);

    private readonly Queue<Action> steps = [];
    private int rageRoundsBegun;

    private DifficultyValues Tuning => IsHard ? Hard : Normal;

    private Vector2 HornTip => new(Boss.X + Boss.Facing * 57, Boss.Y + 0.97f * Boss.Def.Height);

    public override BossDef Def() => new()
    {
        Id = "sanctuary",
        NameKey = "bossname_sanctuary",
        AreaKey = "bossname_area_sanctuary",
        Rig = "Character_Monster_013",
        Light = C("#b3e9c2"),
        Smoke = C("#cfe0c4"),
        RockChipColor = C("#8aa58a"),
        RockChipOutlineColor = C("#3e5a48"),
        Height = 487,
        FootprintRadii = new Vector2(178, 130),
        Hp = 35400,
        Attack = 273,
        ShadowRadii = new Vector2(191, 45),
        ShadowBelowFeetPx = -3.2f,
    };

    public override void Cycle()
    {
        steps.Clear();
        steps.Enqueue(() => BeginTeleport(PickTeleportTarget()));
        steps.Enqueue(() => BeginBeamSeries(Tuning.BeamCount));
        steps.Enqueue(BeginRingSeries);
        if (IsHard) steps.Enqueue(SummonCrystals);
        steps.Enqueue(() => BeginPause(RestAfterRingsSeconds));
        // After the boss's first rage, each normal round ends with one more beam.
        if (Boss.Phase == 2) steps.Enqueue(() => BeginBeamSeries(1));
        BeginNextStep();
    }

    public override void Phase2()
    {
        // Plan the steps of a round in a rage. It is an attack with falling stars. On hard, every second round is a judgement from the sky instead.
        steps.Clear();
        var isJudgement = IsHard && rageRoundsBegun % 2 == 1;
        if (IsHard) rageRoundsBegun++;
        if (isJudgement)
        {
            steps.Enqueue(BeginJudgementAttack);
            steps.Enqueue(() => BeginPause(RestAfterJudgementSeconds));
        }
        else
        {
            steps.Enqueue(() => BeginTeleport(ArenaCenter));
            steps.Enqueue(BeginStarfall);
            steps.Enqueue(() => BeginPause(RestAfterStarsSeconds));
        }
        BeginNextStep();
    }

    public override bool Busy() => IsInSky || Boss.State is "blinkOut" or "gone" or "blinkIn";

    public override bool Ghost() => Boss.State is "gone" or "sky" ||
        Boss.State is "blinkOut" or "blinkIn" or "skyOut" or "skyIn" && Boss.HiddenBodyShare > 0.5f;

    public override void OnDead()
    {
        if (crystals.Count > 0) GameSfx.Play("break_quartz");
        foreach (var crystal in crystals) Boss.Burst(crystal.X, crystal.Y + 20, radiusX: 45, radiusY: 25, count: 5, size: 110);
        RemoveAttacksFromArena();
    }

    public override void OnRetreat()
    {
        RemoveAttacksFromArena();
        rageRoundsBegun = 0;
    }

    public override void OnDispose() => ClearCrystals();

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        switch (Boss.State)
        {
            case "blinkOut" or "blinkIn":
                (stretchX, stretchY) = GetTeleportScale();
                break;
            case "skyOut" or "skyIn":
                (stretchX, stretchY) = GetSkyScale();
                break;
            case "starCall" or "summon":
                // The boss stands tall while it lets stars fall or crystals grow.
                stretchY = 1.04f + 0.02f * Time.GetWave(radiansPerSecond: 6);
                break;
        }
    }

    public override void Update(float dt)
    {
        switch (Boss.State)
        {
            case "blinkOut":
                UpdateTeleportDeparture();
                break;
            case "gone":
                WaitInvisibly();
                break;
            case "blinkIn":
                UpdateTeleportArrival();
                break;
            case "beamAim":
                AimBeam(dt);
                break;
            case "beamFire":
                FireBeam();
                break;
            case "lineAim":
                AimLaneBeam(dt);
                break;
            case "lineFire":
                FireLaneBeam();
                break;
            case "beamGap":
                if (StateSecondsLeft <= 0) BeginBeam();
                break;
            case "ringCast":
                UpdateRingCast(dt);
                break;
            case "summon":
                if (StateSecondsLeft <= 0) EndCast();
                break;
            case "starCall":
                UpdateStarfall(dt);
                break;
            case "pause":
                FaceHero();
                if (StateSecondsLeft <= 0) BeginNextStep();
                break;
            case "skyOut":
                VanishIntoSky();
                break;
            case "sky" or "skyIn":
                if (sky != null) UpdateSky(sky, dt);
                break;
            default:
                RecoverFromUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        UpdateRingWaves(dt);
        UpdateStars(dt);
        UpdateSparks(dt);
        UpdateCrystals(dt);
    }

    /// <summary>Lets the light of the last attack fade, even if this attack has killed the hero.</summary>
    public override void UpdateAfterFight(float dt)
    {
        UpdateSparks(dt);
        if (sky != null) UpdateStrikeLight(sky, dt);
    }

    public override void Under(BossPaint.Layer layer)
    {
        if (sky != null) PaintBurntCells(layer, sky);
    }

    /// <summary>Paints light and warnings on the ground. What is painted later covers the rest.</summary>
    public override void Floor(BossPaint.Layer layer)
    {
        PaintTeleportTarget(layer);
        // On normal, a beam goes from the boss to the hero. On hard, it covers a lane, which is a whole row or column of the floor.
        PaintBeam(layer);
        PaintLaneBeam(layer);
        PaintRingWarning(layer);
        PaintRingWaves(layer);
        PaintStarWarnings(layer);
        PaintRisingCrystalSpotsAndLasers(layer);
        PaintBombWarnings(layer);
        // The judgement from the sky divides the floor into a grid, and strikes all its cells except one.
        if (sky != null) PaintStrikeGrid(layer, sky);
    }

    public override void Actors(BossPaint painter)
    {
        PaintStars(painter);
        PaintCrystals(painter);
        PaintBombs(painter);
    }

    public override void Over(BossPaint.Layer layer)
    {
        PaintSkyForeground(layer);
        PaintSparks(layer);
    }

    private void RemoveAttacksFromArena()
    {
        ringWaves.Clear();
        stars.Clear();
        sparks.Clear();
        ClearCrystals();
        sky = null;
    }

    private void BeginNextStep()
    {
        if (steps.TryDequeue(out var step)) step();
        else Boss.Breath(PauseAfterRoundSeconds);
    }

    private void BeginPause(float seconds)
    {
        SetState("pause", seconds);
        Boss.Anim("Idle");
    }

    private void PlayCastAnimation()
    {
        FaceHero();
        Boss.Replay("Skill");
    }

    private void EndCast()
    {
        Boss.Anim("Idle");
        BeginNextStep();
    }

    private sealed record DifficultyValues(int BeamCount, int RingCount, int GapCount, float GapDegrees, float RingSpeed, int StarCount);
}
