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
/// A monster of the field: what all kinds have in common. What it does while awake is up to its <see cref="MonsterBrain"/>,
/// how it looks to its <see cref="PixelMobView"/>.
/// </summary>
public sealed partial class Monster : Component, IPoolable, IFoe
{
    public enum Anim
    {
        Idle = 0,
        Move = 1,
        Skill = 2,
    }

    /// <summary>How near a touch is.</summary>
    public const float HeroRadius = 20 / GameUnits.HtmlCellPx;
    public const float FloorY = GameUnits.GroundYScale;
    /// <summary>A sleeper that sees the hero this near wakes, and rouses those who sleep near him.</summary>
    public const float Sight = 8, WakeNear = 4;
    /// <summary>Farther from the hero than this it stands still.</summary>
    public const float ActiveX = 24, ActiveY = 30;
    /// <summary>Seconds in which the fallen fade.</summary>
    public const float DieTime = 0.5f;
    private const float ChargePadding = 10 / GameUnits.HtmlCellPx;

    private static readonly List<Monster> ActiveMonsters = [];
    private static readonly StaticReset Resets = new(static () =>
    {
        ActiveMonsters.Clear();
        Killed = null;
        Damaged = null;
    });

    public Grade grade;
    public MonsterStats stats = new();
    public MonsterBrain? brain;
    public PixelMobView? view;

    private MonsterStats? scaledStats;
    /// <summary>Between two lives it waits in the pool, where nothing reaches it.</summary>
    private bool isInField;
    private float flash, squash, shownHp, secondsDead, secondsSinceSpawn = -1;

    /// <summary>Any monster died.</summary>
    public static event Action<Monster>? Killed;

    /// <summary>Any monster was hit: by how much, and whether it was a heavy blow.</summary>
    public static event Action<Monster, int, bool>? Damaged;

    /// <summary>
    /// Those near the hero. One hit may remove several: walk from the last to the first and look at the count.
    /// </summary>
    public static IReadOnlyList<Monster> Active => ActiveMonsters;

    public int Hp { get; private set; }

    public int MaxHp { get; private set; }

    public bool IsDead { get; private set; }

    public bool IsAsleep { get; private set; }

    /// <summary>Where it walks back to.</summary>
    public Vector2 Home { get; private set; }

    /// <summary>In seconds, from a random start; moves its pictures.</summary>
    public Instant Age { get; private set; }

    /// <summary>1 looks right, −1 left.</summary>
    public int Face { get; set; } = 1;

    public Anim Animation { get; set; }

    /// <summary>Height above the ground.</summary>
    public float Z { get; set; }

    /// <summary>How much of the body is in the ground, 0 to 1.</summary>
    public float Hide { get; set; }

    /// <summary>Wholly in the ground, where nothing hits it.</summary>
    public bool Under { get; set; }

    /// <summary>The id of its place; null when somebody called it up.</summary>
    public string? SpawnId { get; set; }

    /// <summary>The chunk it belongs to.</summary>
    public CellPos Chunk { get; set; }

    /// <summary>Belongs to a site: it dies for good, and neither rouses others nor is roused.</summary>
    public bool Site { get; set; }

    /// <summary>The game time before which it sleeps on.</summary>
    public Instant NoWakeUntil { get; set; }

    /// <summary>Called up by a boss or an elite: gives nothing, counts for nothing, and fights on beside a boss.</summary>
    public bool NoLoot { get; set; }

    /// <summary>Where it was a moment ago, newest first, with its height: drawn as afterimages.</summary>
    public List<Vector3> Ghosts { get; } = [];

    public Grade Kind => grade;

    /// <summary>Its own numbers, as strong as its region.</summary>
    public MonsterStats Stats => scaledStats ?? stats;

    public MonsterBrain? Brain => brain;

    public PixelMobView? View => view;

    public Vector2 Position => Object.WorldPosition;

    public float Radius => Stats.radius;

    /// <summary>How near its charge meets the hero, on the ground.</summary>
    public float ChargeHitDistance => Radius + HeroRadius + ChargePadding;

    public float Height => view?.Height ?? PixelMobView.DefaultHeight;

    public float Middle => Height / 2;

    public bool IsBoss => false;

    public bool CanBeHit => isInField && !IsDead && !IsAsleep && !Under;

    /// <summary>On the ground, which is drawn squashed.</summary>
    public static float FlatDistance(Vector2 a, Vector2 b) => GroundGeometry.GetDistance(a, b);

    /// <summary>Begins a new life; called for each instance that comes from the pool.</summary>
    /// <param name="startsAsleep">Sleeps until the hero comes near.</param>
    /// <param name="hpMul">What its region makes of its hit points.</param>
    /// <param name="atkMul">And of its attack.</param>
    public void Setup(bool startsAsleep, float hpMul, float atkMul)
    {
        NoLoot = false;
        scaledStats = stats.Clone();
        scaledStats.hp = Math.Max(1, (int)MathF.Round(stats.hp * hpMul));
        scaledStats.attack = stats.attack * atkMul;
        IsDead = false;
        Hp = MaxHp = scaledStats.hp;
        shownHp = Hp;
        IsAsleep = startsAsleep;
        Home = Position;
        Face = 1;
        secondsDead = flash = squash = freezeTimeLeft = slowTimeLeft = stunTimeLeft = 0;
        auraUntil = default;
        knockback = default;
        Animation = Anim.Idle;
        Z = Hide = 0;
        Under = false;
        secondsSinceSpawn = -1;
        Age = new Instant(Rand.Looks.NextFloat(0, 3));
        // Not all sleepers look up in the same frame.
        wakeCheckTimer = Rand.Rules.NextFloat(0, WakeCheckInterval);
        Ghosts.Clear();
        view?.Setup(grade == Grade.Elite);
        brain?.ResetState();
    }

    /// <summary>After <see cref="Setup"/>: goes on where it was left.</summary>
    public void Restore(Vector2 home, int hp)
    {
        Home = home;
        if (hp <= 0 || hp >= MaxHp) return;
        Hp = hp;
        shownHp = hp;
    }

    /// <summary>Grows out of the ground before it acts.</summary>
    public void StartSpawn() => secondsSinceSpawn = 0;

    public void Wake()
    {
        if (!IsAsleep) return;
        IsAsleep = false;
        brain?.OnWake();
    }

    public void OnSpawn()
    {
        isInField = true;
        if (!ActiveMonsters.Contains(this)) ActiveMonsters.Add(this);
        Foes.Add(this);
    }

    public void OnDespawn()
    {
        Unregister();
        Ghosts.Clear();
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
        Log.Error($"[Monster] {Object.Name} 에 MonsterBrain 이 없습니다. Monster_Base 의 Variant 에 행동을 붙여 주세요.");
        IsEnabled = false;
    }

    protected override void OnDestroyed() => Unregister();

    private void Unregister()
    {
        isInField = false;
        ActiveMonsters.Remove(this);
        Foes.Remove(this);
    }
}
