using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Twins;

// Both twins have states of their own, in Twin.State. The boss itself stays in the state "twins", except while it roars or sleeps. Its hit
// points are the sum of both twins. Its body is always at the position of TargetTwin, the twin that the hero can hit.
//
// When one twin dies, the other one is enraged for the rest of the fight.
//
// TwinsBrain.Pair.cs contains what both share, TwinsBrain.Bat.cs the states of the bat, and TwinsBrain.Dragon.cs those of the dragon. Each
// other file contains one attack or effect.
//
// Times are seconds, lengths are pixels of the arena, angles are radians, and damage is a factor for the boss's attack value.

/// <summary>A bat and a dragon that fight together. In two other arenas, one of them fights alone.</summary>
/// <param name="solo">"bat" or "dragon" if one of them fights alone, otherwise null.</param>
public sealed partial class TwinsBrain(string? solo = null) : BossBrain
{
    private const float EndlessSeconds = 1e9f;

    private static readonly TwinDef BatDef = new(Hp: 37500, Height: 341, Foot: new(101, 73), Rig: "Character_Monster_Delving_01"),
        DragonDef = new(Hp: 52500, Height: 519, Foot: new(156, 114), Rig: "Character_Monster_Delving_02");

    private static readonly DifficultyValues Normal = new()
    {
        DiveCount = 3, BatRowCount = 3, DiveWarningSeconds = 0.7f, BatRowWarningSeconds = 0.85f, BatRestSeconds = 1.8f, MarkFollowsHeroSeconds = 1.4f,
        CloneCount = 2, FireballCount = 4, FirePoolSeconds = 3, BreathWarningSeconds = 0.95f, BreathSeconds = 1.6f, GroundFireSeconds = 3,
        TailWarningSeconds = 0.68f, DragonRestSeconds = 2, RainSeconds = 4.5f, SafeSpotCount = 3, ShockWarningSeconds = 0.75f,
    };

    private static readonly DifficultyValues Hard = new()
    {
        DiveCount = 3, BatRowCount = 4, DiveWarningSeconds = 0.6f, BatRowWarningSeconds = 0.72f, BatRestSeconds = 1.5f, MarkFollowsHeroSeconds = 1.2f,
        CloneCount = 3, FireballCount = 5, FirePoolSeconds = 3.5f, BreathWarningSeconds = 0.8f, BreathSeconds = 1.4f, GroundFireSeconds = 3.5f,
        TailWarningSeconds = 0.58f, DragonRestSeconds = 1.6f, RainSeconds = 5, SafeSpotCount = 2, ShockWarningSeconds = 0.65f,
    };

    /// <summary>The twin that is a bat. It exists also when the dragon fights alone, but is dead then.</summary>
    internal Twin Bat { get; private set; } = null!;

    internal Twin Dragon { get; private set; } = null!;

    /// <summary>The bat is first, so that it becomes the hero's target if both are equally near.</summary>
    private Twin[] twins = [];

    private Attacks attacks = new();
    private GroundEffects groundEffects = new();

    private DifficultyValues Tuning => IsHard ? Hard : Normal;

    private bool IsSingleTwinFight => solo != null;

    public override BossDef Def()
    {
        var pair = new BossDef
        {
            Id = "twins",
            NameKey = "bossname_twins",
            AreaKey = "bossname_area_twins",
            CustomBody = true,
            Light = C("#ffb070"),
            Smoke = C("#6a4a44"),
            RockChipColor = C("#5a3a34"),
            RockChipOutlineColor = C("#2a1414"),
            Height = 487,
            FootprintRadii = new Vector2(130, 94),
            ShadowRadii = new Vector2(1, 1),
            ShadowColor = Color.Clear,
            Hp = BatDef.Hp + DragonDef.Hp,
            Attack = 507,
            NormalHpFactor = 0.85f,
            // The rage begins when a twin dies, not at a share of the hit points (0). After that, all rounds are normal ones (99).
            HasRageByDifficulty = [true, true, true],
            RageHpShare = 0,
            HardRageHpShare = 0,
            NormalRoundsBetweenRageRounds = 99,
        };
        if (!IsSingleTwinFight) return pair;
        var (twinDef, name, area) = solo == "bat" ? (BatDef, "bossname_hellbat", "bossname_area_hellbat")
            : (DragonDef, "bossname_helldragon", "bossname_area_helldragon");
        return pair with
        {
            Id = "hell" + solo,
            NameKey = name,
            AreaKey = area,
            Height = twinDef.Height,
            FootprintRadii = twinDef.Foot,
            Hp = twinDef.Hp,
            NormalHpFactor = 0.68f,
            HasRageByDifficulty = [false, false, false],
        };
    }

    public override void Init(BossCore core)
    {
        base.Init(core);
        Bat = CreateTwin(BatDef, "bossname_hellbat", new Vector2(core.X + 276, core.Y + 49));
        Dragon = CreateTwin(DragonDef, "bossname_helldragon", new Vector2(core.X - 146, core.Y - 16));
        twins = [Bat, Dragon];
        // If both twins fight, the dragon is the hero's target at first. A twin that fights alone begins in the middle.
        TargetTwin = solo == "bat" ? Bat : Dragon;
        if (IsSingleTwinFight)
        {
            TargetTwin.Home = TargetTwin.Position = new Vector2(core.X, core.Y + 49);
            GetOther(TargetTwin).RemoveFromFight();
        }
        CreateBatPools(core);
        bossHpInLastFrame = core.Hp;
        (core.X, core.Y) = (TargetTwin.X, TargetTwin.Y);

        Twin CreateTwin(TwinDef def, string name, Vector2 at)
        {
            // DiffHp is the factor of the difficulty for all bosses, HpK the additional factor of this boss.
            var hp = MathF.Round(def.Hp * BossDef.DiffHp[Difficulty] * core.Def.HpK(Difficulty));
            return new Twin(def, name, new RigActor(def.Rig, core.Object), hp) { Home = at, Position = at };
        }
    }

    public override void Cycle() => SetState("twins", EndlessSeconds);

    public override void Phase2() => Cycle();

    public override bool Ghost() => TargetTwin.Dead || TargetTwin.Z > Twin.MaxFlightHeightToBeHitPx;

    public override bool NoTouch() => !CanTouchHero(TargetTwin);

    public override float Jitter() => 0;

    public override void OnRoar()
    {
        if (Bat is { Enraged: true, Dead: false }) GameSfx.Play("darkDrone");
        attacks = new Attacks();
        foreach (var twin in twins)
            if (!twin.Dead) twin.SetState("idle", seconds: 0.4f);
    }

    public override void OnDead()
    {
        foreach (var twin in twins) Defeat(twin);
        (attacks, groundEffects) = (new Attacks(), new GroundEffects());
    }

    public override void OnRetreat() => ResetTwins();

    public override void Update(float dt)
    {
        // The eclipse is an attack of both twins together, so they do nothing else meanwhile.
        if (attacks.Eclipse is { } eclipse)
        {
            UpdateEclipse(eclipse, dt);
            return;
        }
        if (!Bat.Dead)
        {
            Bat.StateSecondsLeft -= dt;
            UpdateBat(dt);
        }
        if (!Dragon.Dead)
        {
            Dragon.StateSecondsLeft -= dt;
            UpdateDragon(dt);
        }
    }

    public override void UpdateAlways(float dt)
    {
        UpdateFlames(dt);
        if (Boss.IsIgnoringHero)
        {
            UpdateOutsideFight(dt);
            return;
        }
        if (Boss.IsWakingUp) PlayWakeAnimation();
        PassDamageToTargetTwin();
        MoveHitAreaToTargetTwin();
        UpdateTwins(dt);
        DamageHeroOnTouch();
        UpdateShots(dt);
        UpdateFirePools(dt);
        UpdateBatRows(dt);
        UpdateMeteorMarks(dt);
        UpdateRainDrops(dt);
        UpdateTailAttack(dt);
        UpdateBlood(dt);
        UpdateScorch(dt);
        UpdateRingEffects(dt);
        UpdateLoopingSounds();
    }

    public override void UpdateAfterFight(float dt)
    {
        UpdateTwins(dt);
        UpdateFlames(dt);
        UpdateScorch(dt);
        UpdateRingEffects(dt);
        if (attacks.Eclipse is { HasBurst: true } eclipse) UpdateBurstLight(eclipse, dt);
        if (attacks.Eclipse is { HasBurstLightEnded: true }) attacks.Eclipse = null;
    }

    /// <summary>All attacks in progress. A roar, a retreat and the end of the fight replace this object, so that no attack can outlive them.</summary>
    private sealed class Attacks
    {
        public readonly List<Shot> Shots = [];
        public readonly List<BatRow> BatRows = [];
        public readonly List<MeteorMark> MeteorMarks = [];
        public readonly List<RainDrop> RainDrops = [];

        /// <summary>Middles of the green spots that protect the hero from the rain of fire.</summary>
        public readonly List<Vector2> SafeSpots = [];

        public BreathAttack? Breath;
        public TailAttack? Tail;
        public EclipseAttack? Eclipse;

        /// <summary>True from the bat's screech for a meteor until the meteor has landed. Meanwhile the dragon begins no other attack.</summary>
        public bool IsMeteorComing;
    }

    /// <summary>Effects on the ground. They continue after a roar, but a retreat and the end of the fight remove them.</summary>
    private sealed class GroundEffects
    {
        public readonly List<FirePool> FirePools = [];
        public readonly List<BloodDrop> BloodDrops = [];
        public readonly List<BloodPool> BloodPools = [];
        public readonly List<RingEffect> Rings = [];
        public ScorchedGround? Scorch;
    }

    /// <summary>Values that depend on the difficulty. Times are seconds.</summary>
    private sealed record DifficultyValues
    {
        public required int DiveCount { get; init; }
        public required int BatRowCount { get; init; }
        public required float DiveWarningSeconds { get; init; }
        public required float BatRowWarningSeconds { get; init; }
        public required float BatRestSeconds { get; init; }
        public required float MarkFollowsHeroSeconds { get; init; }
        public required int CloneCount { get; init; }
        public required int FireballCount { get; init; }

        /// <summary>Time for which the ground burns where a fireball or meteor has landed.</summary>
        public required float FirePoolSeconds { get; init; }

        public required float BreathWarningSeconds { get; init; }
        public required float BreathSeconds { get; init; }

        /// <summary>Time for which the ground burns after the breath has passed.</summary>
        public required float GroundFireSeconds { get; init; }

        public required float TailWarningSeconds { get; init; }
        public required float DragonRestSeconds { get; init; }
        public required float RainSeconds { get; init; }
        public required int SafeSpotCount { get; init; }
        public required float ShockWarningSeconds { get; init; }
    }
}
