using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Bosses;

/// <summary>
/// The body of a boss, with everything that all bosses share. What the boss does in a fight is decided by its
/// <see cref="BossBrain"/>. Positions and lengths are pixels of the arena, with y up.
/// </summary>
public sealed partial class BossCore : Component
{
    public const float HeroFoot = BossBrain.HeroFoot;
    private const float HeroFootRadiusPx = HeroFoot;

    /// <summary>Position at which the boss sleeps.</summary>
    private static readonly Vector2 Home = new(608, 1464);

    private GameField? field;
    private HeroController? hero;
    private bool isFightDecided;
    private float maxHp, slowlyFallingHp, secondsUntilAwake, healthBarFillShare, rageBannerSecondsLeft;

    /// <summary>Called at the end of the fight, with true if the hero has won.</summary>
    public event Action<bool>? Ended;

    public BossDef Def { get; private set; } = null!;
    public BossBrain Brain { get; private set; } = null!;

    /// <summary>Difficulty: 1 is normal, 2 is hard.</summary>
    public int Diff { get; private set; } = BossDef.Normal;

    public BossArt? Art { get; private set; }

    /// <summary>Painter for everything in the fight except the body. Its coordinates are pixels of the arena, too.</summary>
    public BossPaint Paint { get; private set; } = null!;

    public BossView View { get; private set; } = null!;

    /// <summary>Point on the ground below the boss.</summary>
    public float X { get; set; }
    public float Y { get; set; }

    /// <summary>Height above the ground.</summary>
    public float Z { get; set; }

    /// <summary>Share of the body that is hidden, for example in the ground: 0 is completely visible, 1 is hidden.</summary>
    public float HiddenBodyShare { get; set; }
    public float Bury { get => HiddenBodyShare; set => HiddenBodyShare = value; }

    /// <summary>Y of the body's lower edge while the boss is on the ground. It is a little below the boss's position.</summary>
    public float BodyBottom => Y - Def.DrawDY;

    /// <summary>−1 when the boss looks left, 1 when it looks right.</summary>
    public int Facing { get; set; } = -1;

    public float Hp { get; set; }

    /// <summary>Hit points at the beginning of the fight.</summary>
    public float Max => maxHp;

    /// <summary>Follows the hit points slowly. The health bar shows the difference, so that the player sees how much a hit took away.</summary>
    public float Lag { get => slowlyFallingHp; set => slowlyFallingHp = value; }

    /// <summary>Damage of an attack with strength 1.</summary>
    public float Atk { get; private set; }

    /// <summary>1 at first, 2 from the beginning of the rage.</summary>
    public int Phase { get; private set; } = 1;

    /// <summary>Time since the fight was created. No power slows it.</summary>
    public Instant Time { get; private set; }

    /// <summary>Position of the hero's feet.</summary>
    public float HeroX { get; private set; }
    public float HeroY { get; private set; }

    public float WakeT => secondsUntilAwake;

    /// <summary>True from the moment the hero enters the arena until the boss is awake.</summary>
    public bool IsWakingUp => secondsUntilAwake > 0;

    /// <summary>Progress of the animation in which the health bar fills up at the beginning of the fight, 0 to 1.</summary>
    public float HudFill => healthBarFillShare;

    /// <summary>Seconds for which the health bar still announces the rage.</summary>
    public float Banner => rageBannerSecondsLeft;

    public bool Over => isFightDecided;
    public bool Won => isFightDecided && hasHeroWon;

    public bool Asleep => State == "sleep";
    public bool Returning => State == "return";

    public bool IsIgnoringHero => Asleep || Returning;
    public bool HeroOff => IsIgnoringHero;

    public bool HeroSlowed => hero is { IsSlowed: true };
    public bool LanternSlowed => slowdownSecondsLeft > 0;

    /// <summary>Whether the boss has a rage at this difficulty.</summary>
    public bool HasP2 => Def.P2On[Diff];

    protected override int UpdateOrder => UpdateOrders.BossBody;

    /// <summary>Creates a boss, or returns null if no boss has this id.</summary>
    /// <param name="origin">Position of the arena's pixel (0, 0), in pixels of the world.</param>
    /// <param name="material">Material for painting, used only if the usual one is missing.</param>
    /// <param name="isAsleep">True if the boss sleeps until <see cref="Resume"/> is called.</param>
    public static BossCore? Create(string? id, int difficulty, Vector2 origin, BossArt? art, Material? material, SceneObject? parent, bool isAsleep) =>
        BossDef.MakeBrain(id) is { } brain ? Create(brain, difficulty, origin, art, material, parent, isAsleep) : null;

    internal static BossCore Create(BossBrain brain, int difficulty, Vector2 origin, BossArt? art, Material? material, SceneObject? parent,
        bool isAsleep)
    {
        var def = brain.Def();
        var core = new SceneObject("Boss_" + def.Id, parent).Add<BossCore>();
        core.SetUp(brain, def, difficulty, origin, art, material, isAsleep);
        return core;
    }

    public Vector2 ArenaToWorld(Vector2 position) => Paint.U(position.X, position.Y);
    public Vector2 WorldToArena(Vector2 position) => Paint.Px(position);

    /// <summary>Wakes the boss, or lets it continue the fight if it is on its way home.</summary>
    public void Resume()
    {
        if (Asleep) (State, hasRoared, secondsUntilAwake, healthBarFillShare) = ("wake", false, WakeSeconds, 0);
        else if (Returning) (State, stateSecondsLeft, healthBarFillShare) = ("enter", 0.25f, 1);
    }

    /// <summary>Sends the boss home because the hero has left the arena.</summary>
    public void Retreat()
    {
        if (isFightDecided || State == "dead" || IsIgnoringHero) return;
        State = "return";
        // The next fight begins with full health and without a rage.
        isRageQueued = hasRoared = false;
        Phase = 1;
        roundsSinceRage = 0;
        Hp = slowlyFallingHp = maxHp;
        secondsUntilAwake = rageBannerSecondsLeft = 0;
        // Put the boss back on the ground, in its usual shape and colour.
        Z = HiddenBodyShare = squashSecondsLeft = 0;
        redFlashSecondsLeft = flinchSecondsLeft = 0;
        Brain.OnRetreat();
        View.AngryFace(false);
        RefreshPose();
    }

    /// <summary>Ends the fight as lost, because the hero has fainted.</summary>
    public void HeroDown()
    {
        if (isFightDecided) return;
        SetFightResult(isWon: false, endDelaySeconds: 2);
        State = "rest";
        Anim("Idle", speed: 1);
    }

    protected override void OnEnabled() => Enemies.Add(this);

    protected override void OnDisabled() => Enemies.Remove(this);

    protected override void OnUpdate()
    {
        var dt = Clock.DeltaSeconds;
        // While a comic or a menu is open, the last frame stays visible.
        if (dt <= 0 || GameField.Frozen) return;
        ReadHeroPosition();
        Time += dt;
        if (IsIgnoringHero)
        {
            UpdateState(dt);
            UpdateParticles(dt);
            Brain.UpdateAlways(dt);
        }
        else UpdateFight(dt);
        FadeEffects(dt);
        CountDownToFightEnd(dt);
        // A listener of Ended may have destroyed the boss.
        if (IsAlive) PaintBossAndAttacks();
    }

    protected override void OnDestroyed()
    {
        Brain.OnDispose();
        GameSfx.StopLoops();
        FieldHud.Instance?.ShowMinimap(true);
    }

    /// <summary>Decides the fight. This ends all attacks, and so also their continuous sounds.</summary>
    private void SetFightResult(bool isWon, float endDelaySeconds)
    {
        (isFightDecided, hasHeroWon, secondsUntilFightEnd) = (true, isWon, endDelaySeconds);
        GameSfx.StopLoops();
    }

    private void SetUp(BossBrain brain, BossDef def, int difficulty, Vector2 origin, BossArt? art, Material? material, bool isAsleep)
    {
        Art = art;
        Brain = brain;
        Def = def;
        // Every difficulty from 2 on is hard.
        Diff = difficulty < BossDef.Hard ? BossDef.Normal : BossDef.Hard;
        Paint = BossPaint.Create("Paint", Object, material);
        Paint.Org = origin;
        var (hpFactorOfAll, hpFactorOfThis) = (BossDef.DiffHp[Diff], def.HpK(Diff));
        maxHp = MathF.Round(def.Hp * hpFactorOfAll * hpFactorOfThis);
        Hp = slowlyFallingHp = maxHp;
        Atk = def.Attack * BossDef.DiffAtk[Diff];
        (X, Y) = (Home.X, Home.Y);
        State = isAsleep ? "sleep" : "enter";
        View = BossView.Create(this, art, Object);
        brain.Init(this);
        ReadHeroPosition();
    }

    private void UpdateFight(float dt)
    {
        secondsUntilAwake = MathF.Max(secondsUntilAwake - dt, 0);
        // The health bar begins to fill 0.9 seconds after the boss began to wake.
        if (SecondsSinceWakingBegan > 0.9f) healthBarFillShare = MathF.Min(healthBarFillShare + dt / 1.1f, 1);
        rageBannerSecondsLeft = MathF.Max(rageBannerSecondsLeft - dt, 0);
        UpdateParticles(dt);
        if (isFightDecided)
        {
            // During the fight, UpdateState calls View.Tick. After the fight, UpdateState is no longer called.
            View.Tick(dt);
            secondsSinceFightDecided += dt;
            Brain.UpdateAfterFight(dt);
        }
        else UpdateHeroAndBoss(dt);
        slowlyFallingHp = MathF.Max(Hp, slowlyFallingHp - 0.6f * maxHp * dt);
    }

    private void UpdateHeroAndBoss(float dt)
    {
        MoveHeroIntoArena(dt);
        if (!IsWakingUp && field?.HeroHealth is not { IsKnocked: true }) PushHeroOutOfBody();
        var speedShare = slowdownSecondsLeft > 0 ? slowdownSpeedShare : 1;
        slowdownSecondsLeft = MathF.Max(slowdownSecondsLeft - dt, 0);
        // If the boss loses its last hit points during these calls, it dies only after them, and not in the middle of its own attack.
        isUpdating = true;
        try
        {
            UpdateState(dt * speedShare);
            Brain.UpdateAlways(dt * speedShare);
            HurtTouchingHero();
        }
        finally
        {
            isUpdating = false;
        }
        if (Hp <= 0) Die();
    }

    private void FadeEffects(float dt)
    {
        whiteFlashCooldownSecondsLeft = MathF.Max(whiteFlashCooldownSecondsLeft - dt, 0);
        redFlashSecondsLeft = MathF.Max(redFlashSecondsLeft - dt, 0);
        UpdateGrowingRings(dt);
        cameraShakeStrength = MathF.Max(cameraShakeStrength - dt, 0);
        if (cameraShakeStrength > 0) Field.Effects.FieldFx.Shake(0.4f * cameraShakeStrength);
    }

    /// <summary>Calls <see cref="Ended"/> some seconds after the fight was decided.</summary>
    private void CountDownToFightEnd(float dt)
    {
        if (!isFightDecided || isEndNotified) return;
        secondsUntilFightEnd -= dt;
        if (secondsUntilFightEnd > 0) return;
        isEndNotified = true;
        Ended?.Invoke(hasHeroWon);
    }
}
