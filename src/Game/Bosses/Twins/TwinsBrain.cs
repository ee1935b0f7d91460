using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Twins;

/// <summary>
/// A bat and a dragon that fight together, each with a mind of its own. The boss's body stands where the twin is whom the
/// hero's blows reach, and its hit points are the sum of both. In the two dens of hell one of them fights alone.
/// </summary>
/// <param name="solo">"bat" or "dragon" alone; null is both.</param>
public sealed partial class TwinsBrain(string? solo = null) : BossBrain
{
    private const float Forever = 1e9f;

    private static readonly TwinDef BatD = new(37500, 341, new Vector2(101, 73), "Character_Monster_Delving_01"),
        DragonD = new(52500, 519, new Vector2(156, 114), "Character_Monster_Delving_02");

    private static readonly Level Normal = new()
    {
        Dives = 3, Swarms = 3, DiveWarn = 0.7f, SwarmWarn = 0.85f, BatRest = 1.8f, MarkTime = 1.4f, Clones = 2,
        Balls = 4, Pool = 3, BreathWarn = 0.95f, BreathTime = 1.6f, Burn = 3, TailWarn = 0.68f, DragonRest = 2,
        RainTime = 4.5f, RainSafe = 3, ShockWarn = 0.75f,
    };

    private static readonly Level Hard = new()
    {
        Dives = 3, Swarms = 4, DiveWarn = 0.6f, SwarmWarn = 0.72f, BatRest = 1.5f, MarkTime = 1.2f, Clones = 3,
        Balls = 5, Pool = 3.5f, BreathWarn = 0.8f, BreathTime = 1.4f, Burn = 3.5f, TailWarn = 0.58f, DragonRest = 1.6f,
        RainTime = 5, RainSafe = 2, ShockWarn = 0.65f,
    };

    /// <summary>The two of them.</summary>
    internal Twin Bat { get; private set; } = null!;

    internal Twin Dragon { get; private set; } = null!;

    /// <summary>The bat first: it is taken where both are equal.</summary>
    private Twin[] twins = [];

    private Attacks now = new();
    private Ground ground = new();

    private Level L => D == 2 ? Hard : Normal;

    private bool Solo => solo != null;

    public override BossDef Def()
    {
        var both = new BossDef
        {
            Id = "twins",
            NameKey = "bossname_twins",
            AreaKey = "bossname_area_twins",
            CustomBody = true,
            Light = C("#ffb070"),
            Smoke = C("#6a4a44"),
            Chip0 = C("#5a3a34"),
            Chip1 = C("#2a1414"),
            Height = 487,
            Foot = new Vector2(130, 94),
            Shadow = new Vector3(1, 1, 0),
            ShadowColor = Color.Clear,
            Hp = BatD.Hp + DragonD.Hp,
            Attack = 507,
            NormalHpK = 0.85f,
            // They roar when one of them dies, and never again.
            P2On = [true, true, true],
            P2At = 0,
            P2AtHard = 0,
            P2Every = 99,
        };
        if (!Solo) return both;
        var (one, name, area) = solo == "bat" ? (BatD, "bossname_hellbat", "bossname_area_hellbat")
            : (DragonD, "bossname_helldragon", "bossname_area_helldragon");
        return both with
        {
            Id = "hell" + solo,
            NameKey = name,
            AreaKey = area,
            Height = one.Height,
            Foot = one.Foot,
            Hp = one.Hp,
            NormalHpK = 0.68f,
            P2On = [false, false, false],
        };
    }

    public override void Init(BossCore core)
    {
        base.Init(core);
        Bat = Make(BatD, "bossname_hellbat", new Vector2(core.X + 276, core.Y + 49));
        Dragon = Make(DragonD, "bossname_helldragon", new Vector2(core.X - 146, core.Y - 16));
        twins = [Bat, Dragon];
        Focus = Dragon;
        if (Solo)
        {
            (Focus, var other) = solo == "bat" ? (Bat, Dragon) : (Dragon, Bat);
            Focus.Home = Focus.At = new Vector2(core.X, core.Y + 49);
            other.Leave();
        }
        InitSwarm(core);
        lastHp = core.Hp;
        (core.X, core.Y) = (Focus.X, Focus.Y);

        Twin Make(TwinDef d, string name, Vector2 at) =>
            new(d, name, new RigActor(d.Rig, core.Object), MathF.Round(d.Hp * BossDef.DiffHp[D] * core.Def.HpK(D))) { Home = at, At = at };
    }

    // One long state, in which both do what they like.
    public override void Cycle()
    {
        B.State = "twins";
        B.T = Forever;
    }

    public override void Phase2() => Cycle();

    public override bool Ghost() => Focus.Dead || Focus.Z > Twin.High;

    public override bool NoTouch() => !IsInTheWay(Focus);

    public override float Jitter() => 0;

    public override void OnRoar()
    {
        if (Bat is { Enraged: true, Dead: false }) GameSfx.Play("darkDrone");
        now = new Attacks();
        foreach (var tw in twins)
            if (!tw.Dead) (tw.St, tw.T) = ("idle", 0.4f);
    }

    public override void OnDead()
    {
        foreach (var tw in twins) Kill(tw);
        (now, ground) = (new Attacks(), new Ground());
    }

    public override void OnRetreat() => ResetTwins();

    public override void Update(float dt)
    {
        if (now.Eclipse is { } eclipse)
        {
            UpdateEclipse(eclipse, dt);
            return;
        }
        if (!Bat.Dead)
        {
            Bat.T -= dt;
            StepBat(dt);
        }
        if (!Dragon.Dead)
        {
            Dragon.T -= dt;
            StepDragon(dt);
        }
    }

    public override void UpdateAlways(float dt)
    {
        UpdateBreathFire(dt);
        if (B.HeroOff)
        {
            GoHome(dt);
            return;
        }
        if (B.WakeT > 0) WakeUp();
        SyncHp();
        FollowFocus();
        StepBodies(dt);
        TouchHero();
        StepShots(dt);
        StepPools(dt);
        StepSwarm(dt);
        StepMarks(dt);
        StepDrops(dt);
        StepTail(dt);
        StepBlood(dt);
        StepScorch(dt);
        StepRings(dt);
        SyncLoops();
    }

    public override void UpdateAfterFight(float dt)
    {
        StepBodies(dt);
        UpdateBreathFire(dt);
        StepScorch(dt);
        StepRings(dt);
        if (now.Eclipse is { Burst: true } e && StepBurst(e, dt)) now.Eclipse = null;
    }

    /// <summary>
    /// What is on its way. Each attack lives in here, so that none of them outlives a roar, a retreat or the fight: then a new one
    /// begins.
    /// </summary>
    private sealed class Attacks
    {
        public readonly List<Shot> Shots = [];
        public readonly List<SwarmQ> Swarm = [];
        public readonly List<Mark> Marks = [];
        public readonly List<RainDrop> Drops = [];

        /// <summary>Spots that the rain spares.</summary>
        public readonly List<Vector2> Safe = [];

        public BreathS? Breath;
        public TailS? Tail;
        public EclipseS? Eclipse;

        /// <summary>The dragon waits for the mark of its meteor.</summary>
        public bool Combo;
    }

    /// <summary>What burns and bleeds on after a roar, but not after a retreat.</summary>
    private sealed class Ground
    {
        public readonly List<FirePool> Pools = [];
        public readonly List<BloodDrop> BloodDrops = [];
        public readonly List<BloodPool> BloodPools = [];
        public readonly List<RingFx> Rings = [];
        public ScorchS? Scorch;
    }

    /// <summary>What changes with the difficulty: the bat's first, then the dragon's. Times are seconds.</summary>
    private sealed record Level
    {
        public required int Dives { get; init; }
        public required int Swarms { get; init; }
        public required float DiveWarn { get; init; }
        public required float SwarmWarn { get; init; }
        public required float BatRest { get; init; }

        /// <summary>For how long the mark of a meteor follows the hero.</summary>
        public required float MarkTime { get; init; }

        /// <summary>Spots on which shades of the raging bat dive.</summary>
        public required int Clones { get; init; }

        public required int Balls { get; init; }

        /// <summary>How long the ground burns where one falls.</summary>
        public required float Pool { get; init; }

        public required float BreathWarn { get; init; }
        public required float BreathTime { get; init; }

        /// <summary>How long the ground burns behind the breath.</summary>
        public required float Burn { get; init; }

        public required float TailWarn { get; init; }
        public required float DragonRest { get; init; }
        public required float RainTime { get; init; }

        /// <summary>Spots that no fire falls on.</summary>
        public required int RainSafe { get; init; }

        public required float ShockWarn { get; init; }
    }
}
