using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.View;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

/// <summary>
/// A monster of the cave, with everything that all kinds have in common. Its <see cref="MonsterBrain"/> decides what it does while it
/// is awake, and its <see cref="PixelMobView"/> shows it.
/// </summary>
// Monsters are reused: a killed one fades, waits in the pool, and begins a new life with Setup.
public sealed partial class Monster : Component, IPoolable, IEnemy
{
    public enum Anim
    {
        Idle = 0,
        Move = 1,
        Skill = 2,
    }

    /// <summary>Radius of the hero's body. In cells.</summary>
    public const float HeroRadius = 20 / GameUnits.HtmlCellPx;
    /// <summary>Factor by which vertical distances on the ground look shorter on the screen.</summary>
    public const float FloorY = GameUnits.GroundYScale;
    /// <summary>A sleeping monster wakes when it sees the hero within this distance. In cells.</summary>
    public const float Sight = 8;
    /// <summary>A monster that wakes also wakes the monsters within this distance. In cells.</summary>
    public const float WakeNear = 4;
    // A monster doesn't move while its horizontal or its vertical distance to the hero is larger than these. In cells.
    public const float ActiveX = 24;
    public const float ActiveY = 30;
    /// <summary>Seconds until a killed monster has faded.</summary>
    public const float DieTime = 0.5f;
    private const float ChargeHitMarginCells = 10 / GameUnits.HtmlCellPx;

    private static readonly List<Monster> ActiveMonsters = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () =>
    {
        ActiveMonsters.Clear();
        Killed = null;
        Damaged = null;
    });

    public Grade grade;
    public MonsterStats stats = new();
    public MonsterBrain? brain;
    public PixelMobView? view;

    private MonsterStats? statsScaledForRegion;
    /// <summary>False while the monster waits in the pool. Nothing can hit it there.</summary>
    private bool isSpawned;
    /// <summary>Strength of the white flash and of the squash after a hit. Both fade.</summary>
    private float flashStrength, squashStrength;
    /// <summary>Hit points that the pale part of the health bar shows. They follow <see cref="Hp"/> slowly.</summary>
    private float shownHp;
    private float secondsDead;
    /// <summary>Seconds since the monster began to grow out of the ground. Null when it isn't growing.</summary>
    private float? secondsGrowingFromGround;

    public static event Action<Monster>? Killed;

    /// <summary>Raised when any monster is hit, with the damage and whether the hit was heavy.</summary>
    public static event Action<Monster, int, bool>? Damaged;

    /// <summary>The monsters near the hero. One hit may remove several of them, so loop from the last to the first and check the count each time.</summary>
    public static IReadOnlyList<Monster> Active => ActiveMonsters;

    public int Hp { get; private set; }

    public int MaxHp { get; private set; }

    public bool IsDead { get; private set; }

    public bool IsAsleep { get; private set; }

    /// <summary>Position to which the monster returns when it must leave the hero alone.</summary>
    public Vector2 Home { get; private set; }

    /// <summary>Clock of the animations. It starts at a random time, so that monsters don't move in step.</summary>
    public Instant Age { get; private set; }

    /// <summary>1 when the monster faces right, −1 when it faces left.</summary>
    public int Face { get; set; } = 1;

    public Anim Animation { get; set; }

    /// <summary>Height above the ground. In cells.</summary>
    public float Z { get; set; }

    /// <summary>Share of the body that is in the ground, 0 to 1.</summary>
    public float BuriedShare { get; set; }

    public float Hide { get => BuriedShare; set => BuriedShare = value; }

    /// <summary>True while the monster is completely underground, where nothing can hit it.</summary>
    public bool IsUnderground { get; set; }

    public bool Under { get => IsUnderground; set => IsUnderground = value; }

    /// <summary>Identifies the spawn position. Null for monsters that other code has created, such as a boss's helpers.</summary>
    public string? SpawnId { get; set; }

    public CellPos Chunk { get; set; }

    /// <summary>True for monsters in houses, dens and crowded round caves. They never respawn, wake nobody, and aren't woken by others.</summary>
    public bool IsHouseOrDenGuard { get; set; }

    public bool Site { get => IsHouseOrDenGuard; set => IsHouseOrDenGuard = value; }

    /// <summary>The monster doesn't wake up by itself before this time.</summary>
    public Instant NoWakeUntil { get; set; }

    /// <summary>True for helpers of a boss or an elite. They drop nothing, don't count as kills, and go on attacking in a boss fight.</summary>
    public bool IsMinion { get; set; }

    public bool NoLoot { get => IsMinion; set => IsMinion = value; }

    /// <summary>Positions of the afterimages, newest first. Z is the height above the ground.</summary>
    public List<Vector3> AfterimagePositionsWithHeight { get; } = [];

    public List<Vector3> Ghosts => AfterimagePositionsWithHeight;

    public Grade Kind => grade;

    /// <summary>Values of this monster, adapted to the strength of its region.</summary>
    public MonsterStats Stats => statsScaledForRegion ?? stats;

    public MonsterBrain? Brain => brain;

    public PixelMobView? View => view;

    public Vector2 Position => Object.WorldPosition;

    public float Radius => Stats.radius;

    /// <summary>A charge hits the hero when he is nearer than this to the line along which the monster charges. In cells.</summary>
    public float ChargeHitDistance => Radius + HeroRadius + ChargeHitMarginCells;

    public float Height => view?.Height ?? PixelMobView.MonsterHeightWithoutArtCells;

    public float AimPointHeight => Height / 2;

    public bool IsBoss => false;

    public bool CanBeHit => isSpawned && !IsDead && !IsAsleep && !IsUnderground;

    /// <summary>Returns the distance between two points as seen from straight above. On the screen, vertical distances look shorter.</summary>
    public static float FlatDistance(Vector2 a, Vector2 b) => GroundGeometry.GetDistance(a, b);

    /// <summary>Begins a new life. Call this for each monster that comes from the pool.</summary>
    public void Setup(bool startsAsleep, float hpFactor, float attackFactor)
    {
        // All monsters of a kind share their stats. Adapt a copy to the strength of the region.
        statsScaledForRegion = stats.Clone();
        statsScaledForRegion.hp = Math.Max(1, (int)MathF.Round(stats.hp * hpFactor));
        statsScaledForRegion.attack = stats.attack * attackFactor;
        IsMinion = false;
        IsDead = false;
        Hp = MaxHp = statsScaledForRegion.hp;
        shownHp = Hp;
        IsAsleep = startsAsleep;
        Home = Position;
        Face = 1;
        secondsDead = flashStrength = squashStrength = freezeSecondsLeft = slowSecondsLeft = stunSecondsLeft = 0;
        auraSlowEndsAt = default;
        knockbackVelocityShare = default;
        Animation = Anim.Idle;
        Z = BuriedShare = 0;
        IsUnderground = false;
        secondsGrowingFromGround = null; // unless StartSpawn is called
        Age = new Instant(Rand.Visuals.NextFloat(0, 3));
        // Start at a random time, so that sleeping monsters don't all look for the hero in the same frame.
        secondsUntilWakeCheck = Rand.Gameplay.NextFloat(0, WakeCheckIntervalSeconds);
        AfterimagePositionsWithHeight.Clear();
        view?.Setup(grade == Grade.Elite);
        brain?.ResetState();
    }

    /// <summary>Gives the monster the home and the hit points that it had when it was last near the hero. Call <see cref="Setup"/> first.</summary>
    public void Restore(Vector2 home, int hp)
    {
        Home = home;
        if (hp <= 0 || hp >= MaxHp) return;
        Hp = hp;
        shownHp = hp;
    }

    /// <summary>Makes the monster grow out of the ground before it acts.</summary>
    public void StartSpawn() => secondsGrowingFromGround = 0;

    public void Wake()
    {
        if (!IsAsleep) return;
        IsAsleep = false;
        brain?.OnWake();
    }

    public void OnSpawn()
    {
        isSpawned = true;
        if (!ActiveMonsters.Contains(this)) ActiveMonsters.Add(this);
        Enemies.Add(this);
    }

    public void OnDespawn()
    {
        Unregister();
        AfterimagePositionsWithHeight.Clear();
    }

    protected override void OnCreated()
    {
        brain ??= Object.Get<MonsterBrain>();
        view ??= Object.GetInSelfOrChildren<PixelMobView>();
        if (brain != null)
        {
            brain.Bind(this);
            return;
        }
        // Each variant of the template Monster_Base needs a MonsterBrain, which decides what the monster does. This one has none.
        Log.Error($"[Monster] {Object.Name} 에 MonsterBrain 이 없습니다. Monster_Base 의 Variant 에 행동을 붙여 주세요.");
        IsEnabled = false;
    }

    protected override void OnDestroyed() => Unregister();

    private void Unregister()
    {
        isSpawned = false;
        ActiveMonsters.Remove(this);
        Enemies.Remove(this);
    }
}
