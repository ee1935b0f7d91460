using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>
/// The horned seer never walks: it vanishes, stands elsewhere, and fights from afar with light. On hard it also calls
/// crystals out of the floor, and judges from the sky.
/// </summary>
public sealed partial class SanctuaryBrain : BossBrain
{
    private const float BreathT = 0.3f, RingRest = 1.5f, StarRest = 2, SkyRest = 2;

    private static readonly Level Normal = new(Beams: 3, Rings: 2, RingGaps: 3, RingGapDeg: 50, RingSpeed: 779, StarCount: 3),
        Hard = new(Beams: 4, Rings: 3, RingGaps: 2, RingGapDeg: 42, RingSpeed: 876, StarCount: 4);

    /// <summary>What is left of the round. Each step calls <see cref="Next"/> when it ends.</summary>
    private readonly Queue<Action> seq = [];

    /// <summary>Raging rounds on hard: they alternate.</summary>
    private int p2n;

    private Level L => D == 2 ? Hard : Normal;

    /// <summary>The tip of its horn.</summary>
    private Vector2 Horn => new(B.X + B.Facing * 57, B.Y + 0.97f * B.Def.Height);

    public override BossDef Def() => new()
    {
        Id = "sanctuary",
        NameKey = "bossname_sanctuary",
        AreaKey = "bossname_area_sanctuary",
        Rig = "Character_Monster_013",
        Light = C("#b3e9c2"),
        Smoke = C("#cfe0c4"),
        Chip0 = C("#8aa58a"),
        Chip1 = C("#3e5a48"),
        Height = 487,
        Foot = new Vector2(178, 130),
        Hp = 35400,
        Attack = 273,
        Shadow = new Vector3(191, 45, -3.2f),
    };

    public override void Cycle()
    {
        seq.Clear();
        seq.Enqueue(() => ToBlink(PickDest()));
        seq.Enqueue(() => ToBeams(L.Beams));
        seq.Enqueue(ToRings);
        if (D == 2) seq.Enqueue(ToSummon);
        seq.Enqueue(() => ToPause(RingRest));
        if (B.Phase == 2) seq.Enqueue(() => ToBeams(1));
        Next();
    }

    public override void Phase2()
    {
        seq.Clear();
        if (D == 2 && p2n++ % 2 == 1)
        {
            seq.Enqueue(ToSkyOut);
            seq.Enqueue(() => ToPause(SkyRest));
        }
        else
        {
            seq.Enqueue(() => ToBlink(Center));
            seq.Enqueue(ToStars);
            seq.Enqueue(() => ToPause(StarRest));
        }
        Next();
    }

    public override bool Busy() => InSky || B.State is "blinkOut" or "gone" or "blinkIn";

    public override bool Ghost() => B.State is "gone" or "sky" ||
        B.State is "blinkOut" or "blinkIn" or "skyOut" or "skyIn" && B.Bury > 0.5f;

    public override void OnDead()
    {
        if (crystals.Count > 0) GameSfx.Play("break_quartz");
        foreach (var q in crystals) B.Burst(q.X, q.Y + 20, 45, 25, 5, 110);
        Forget();
    }

    public override void OnRetreat()
    {
        Forget();
        p2n = 0;
    }

    public override void OnDispose() => ClearCrystals();

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        switch (B.State)
        {
            case "blinkOut" or "blinkIn":
                (stretchX, stretchY) = BlinkScale();
                break;
            case "skyOut" or "skyIn":
                (stretchX, stretchY) = SkyScale();
                break;
            case "starCall" or "summon":
                stretchY = 1.04f + 0.02f * Time.GetWave(6);
                break;
        }
    }

    public override void Update(float dt)
    {
        switch (B.State)
        {
            case "blinkOut":
                StepBlinkOut();
                break;
            case "gone":
                StepGone();
                break;
            case "blinkIn":
                StepBlinkIn();
                break;
            case "beamAim":
                StepBeamAim(dt);
                break;
            case "beamFire":
                StepBeamFire();
                break;
            case "lineAim":
                StepLineAim(dt);
                break;
            case "lineFire":
                StepLineFire();
                break;
            case "beamGap":
                if (B.T <= 0) ToBeam();
                break;
            case "ringCast":
                StepRingCast(dt);
                break;
            case "summon":
                if (B.T <= 0) EndCast();
                break;
            case "starCall":
                StepStarCall(dt);
                break;
            case "pause":
                B.FaceBoss(Hx - B.X);
                if (B.T <= 0) Next();
                break;
            case "skyOut":
                StepSkyOut();
                break;
            case "sky" or "skyIn":
                if (sky != null) UpdateSky(sky, dt);
                break;
            default:
                HandleUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        StepWaves(dt);
        StepStars(dt);
        StepSparks(dt);
        UpdateCrystals(dt);
    }

    /// <summary>Its light goes out also when it has struck the hero down.</summary>
    public override void UpdateAfterFight(float dt)
    {
        StepSparks(dt);
        if (sky != null) StepLight(sky, dt);
    }

    public override void Under(BossPaint.Layer layer)
    {
        if (sky != null) PaintBurnt(layer, sky);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        PaintDest(layer);
        PaintBeam(layer);
        PaintLine(layer);
        PaintRingCast(layer);
        PaintWaves(layer);
        PaintStarMarks(layer);
        PaintCrystalMarks(layer);
        PaintBombMarks(layer);
        if (sky != null) PaintSkyFloor(layer, sky);
    }

    public override void Actors(BossPaint painter)
    {
        PaintStars(painter);
        PaintCrystals(painter);
        PaintBombs(painter);
    }

    public override void Over(BossPaint.Layer layer)
    {
        PaintSkyOver(layer);
        PaintSparks(layer);
    }

    /// <summary>All light that is on its way, and its crystals.</summary>
    private void Forget()
    {
        waves.Clear();
        stars.Clear();
        sparks.Clear();
        ClearCrystals();
        sky = null;
    }

    /// <summary>The next step of the round, or a short rest after the last one.</summary>
    private void Next()
    {
        if (seq.TryDequeue(out var step)) step();
        else B.Breath(BreathT);
    }

    private void ToPause(float seconds)
    {
        (B.State, B.T) = ("pause", seconds);
        B.Anim("Idle");
    }

    /// <summary>Lifts its sleeves and lets the horn flash, also when it has just done so.</summary>
    private void Cast()
    {
        B.FaceBoss(Hx - B.X);
        B.Replay("Skill");
    }

    private void EndCast()
    {
        B.Anim("Idle");
        Next();
    }

    /// <summary>What changes with the difficulty.</summary>
    /// <param name="Beams">In a row.</param>
    /// <param name="Rings">In a row.</param>
    /// <param name="RingGaps">In each ring.</param>
    /// <param name="RingGapDeg">How wide each gap is.</param>
    /// <param name="RingSpeed">How fast rings grow.</param>
    /// <param name="StarCount">That fall together.</param>
    private sealed record Level(int Beams, int Rings, int RingGaps, float RingGapDeg, float RingSpeed, int StarCount);
}
