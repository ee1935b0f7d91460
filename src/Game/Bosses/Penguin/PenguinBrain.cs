using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.World.Floors;

namespace Lampwarren.Game.Bosses.Penguin;

/// <summary>
/// A king of ice. Each round begins with icicles that leave pillars behind; behind these the hero hides from the blizzard or
/// avalanche that follows. Then snowballs roll, or it leaps out of sight. Raging it blows the hero against spikes; on hard it
/// also shuts him into a ring of crystals.
/// </summary>
public sealed partial class PenguinBrain : BossBrain
{
    private static readonly float[] RoadRest = [1.6f, 1.6f, 1.2f], LeapRest = [1.6f, 1.6f, 1.4f], RageRest = [0, 2, 1.6f];

    private readonly IceFloor ice = new();
    private int rounds, rages;

    /// <summary>
    /// A leap ends this round, else a road. They take turns of their own: once a rage has broken a round off, the road may follow
    /// the avalanche.
    /// </summary>
    private bool leapNext;

    /// <summary>Until wind, storm or ice hurts the hero again; each of them sets it as it begins.</summary>
    private float tick;

    /// <summary>These rounds bring a blizzard and balls in columns, the others an avalanche and balls in rows.</summary>
    private bool OddRound => rounds % 2 == 1;

    public override BossDef Def() => new()
    {
        Id = "penguin",
        NameKey = "bossname_penguin",
        AreaKey = "bossname_area_penguin",
        Rig = "Character_Monster_007",
        Light = C("#d4f0ff"),
        Smoke = C("#e8f4ff"),
        Chip0 = C("#cfe8f8"),
        Chip1 = C("#5d7c9c"),
        Height = 470,
        Foot = new Vector2(156, 114),
        Shadow = new Vector3(156, 65, 0),
        Hp = 17900,
        Attack = 150,
    };

    public override void Cycle()
    {
        rounds++;
        ToIcicles();
    }

    public override void Phase2()
    {
        if (D == 2 && rages++ % 2 == 1) ToPrison();
        else ToGale();
    }

    public override bool Busy() => B.State == "prisonSlide" || B.State.StartsWith("leap", StringComparison.Ordinal);

    public override bool IsOutOfSight() => B.State is "leapAway" or "leapAim" or "leapLock";

    public override bool Ghost() => IsOutOfSight() || B.State is "leapUp" or "leapFall";

    public override float Jitter() => B.State == "leapCrouch" ? 3.2f * Time.GetWave(60) : float.NaN;

    public override void OnRoar()
    {
        drops.Clear();
        walls.Clear();
        wallsLeft = 0;
    }

    public override void OnDead() => Forget();

    public override void OnRetreat()
    {
        rages = 0;
        Forget();
    }

    public override void OnDispose() => Forget();

    public override void Update(float dt)
    {
        switch (B.State)
        {
            case "iceCall":
                if (B.T > 0) break;
                B.Anim("Idle");
                if (OddRound) ToBlizzard();
                else ToAvalanche();
                break;
            case "blizzWarn":
                if (B.T <= 0) StartBlizzard();
                break;
            case "blizz":
                Blow(dt);
                break;
            case "avaCall":
                StepAvalanche();
                break;
            case "road":
                if (B.T <= 0 && balls.Count == 0) Rest(RoadRest[D]);
                break;
            case "galeIce":
                if (B.T <= 0) StartGale();
                break;
            case "gale":
                StepGale(dt);
                break;
            case "galeEnd":
                if (B.T <= 0 && gusts.Count == 0) Rest(RageRest[D]);
                break;
            case "prisonSlide":
                Slide(dt);
                break;
            case "prisonSafe":
                StepStorm(dt);
                break;
            case "prisonSet":
                if (B.T <= 0) ShutPrison();
                break;
            case "prisonEscape":
                if (B.T <= 0) FreezePrison();
                break;
            case "prisonBlast":
                StepFreezing(dt);
                break;
            default:
                StepLeap(dt);
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        GameSfx.Loop("blizzard", B.State is "blizz" or "prisonSafe");
        GameSfx.Loop("wind", B.State == "gale");
        StepDrops(dt);
        if (!B.HeroOff) ice.Freeze(B.Paint, dt);
        StepBombs(dt);
        StepTraps(dt);
        StepPillars(dt);
        StepFrost(dt);
        StepFlakes(dt);
        StepWalls(dt);
        StepLanes(dt);
        StepBalls(dt);
        StepGusts(dt);
        StepCrystals(dt);
        if (!B.HeroOff) HoldInRing();
        IceFrostMap.Flush();
    }

    private void Finish()
    {
        B.Anim("Idle");
        if (leapNext) ToLeap();
        else ToRoad();
        leapNext = !leapNext;
    }

    private void Rest(float sec)
    {
        B.Anim("Idle");
        B.Breath(sec);
    }

    private void FaceHero() => B.FaceBoss(Hx - B.X);

    /// <summary>It calls something up.</summary>
    private void Cast(string sound, float shake)
    {
        FaceHero();
        B.Replay("Skill");
        B.Shake(shake);
        GameSfx.Play(sound);
    }

    /// <summary>Everything that falls, rolls and stands, its helpers, and the ice under them.</summary>
    private void Forget()
    {
        drops.Clear();
        pillars.Clear();
        flakes.Clear();
        walls.Clear();
        lanes.Clear();
        balls.Clear();
        bombs.Clear();
        traps.Clear();
        gusts.Clear();
        ClearCrystals();
        LetGo();
        ice.Melt();
        DismissMinions();
    }
}
