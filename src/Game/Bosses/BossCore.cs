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

    /// <summary>Position at which the boss sleeps.</summary>
    private static readonly Vector2 Home = new(608, 1464);

    private GameField? field;
    private HeroController? hero;

    /// <summary>Called at the end of the fight, with true if the hero has won.</summary>
    public event Action<bool>? Ended;

    public BossDef Def { get; private set; } = null!;
    public BossBrain Brain { get; private set; } = null!;

    /// <summary>Difficulty: 1 is normal, 2 is hard.</summary>
    public int Diff { get; private set; } = 1;

    public BossArt? Art { get; private set; }

    /// <summary>Painter for everything in the fight except the body. It also uses pixels of the arena.</summary>
    public BossPaint Paint { get; private set; } = null!;

    public BossView View { get; private set; } = null!;

    /// <summary>Point on the ground below the boss.</summary>
    public float X { get; set; }
    public float Y { get; set; }

    /// <summary>Height above the ground.</summary>
    public float Z { get; set; }

    /// <summary>How deep the boss is in the ground: 0 is completely visible, 1 is hidden.</summary>
    public float Bury { get; set; }

    /// <summary>−1 when the boss looks left, 1 when it looks right.</summary>
    public int Facing { get; set; } = -1;

    public float Hp { get; set; }

    /// <summary>Hit points at the beginning of the fight.</summary>
    public float Max { get; private set; }

    /// <summary>Follows the hit points slowly. The health bar shows the difference, so that the player sees how much a hit took away.</summary>
    public float Lag { get; set; }

    /// <summary>Damage of an attack with strength 1.</summary>
    public float Atk { get; private set; }

    /// <summary>1 at first, 2 from the beginning of the rage.</summary>
    public int Phase { get; private set; } = 1;

    /// <summary>Time since the fight was created. No power slows it.</summary>
    public Instant Time { get; private set; }

    /// <summary>Position of the hero's feet.</summary>
    public float HeroX { get; private set; }
    public float HeroY { get; private set; }

    /// <summary>Seconds until the boss is awake.</summary>
    public float WakeT { get; private set; }

    /// <summary>Share of the health bar that is filled while the bar appears, 0 to 1.</summary>
    public float HudFill { get; private set; }

    /// <summary>Seconds for which the health bar still announces the rage.</summary>
    public float Banner { get; private set; }

    /// <summary>True when the fight is decided.</summary>
    public bool Over { get; private set; }

    public bool Won => Over && hasHeroWon;

    public bool Asleep => State == "sleep";

    /// <summary>True while the boss walks home.</summary>
    public bool Returning => State == "return";

    /// <summary>True while the boss ignores the hero, because it sleeps or walks home.</summary>
    public bool HeroOff => Asleep || Returning;

    public bool HeroSlowed => hero is { IsSlowed: true };

    public bool LanternSlowed => lanternSlowSecondsLeft > 0;

    /// <summary>Whether the boss has a rage at this difficulty.</summary>
    public bool HasP2 => Def.P2On[Diff];

    protected override int ScriptOrder => ScriptOrders.BossCore;

    /// <summary>Creates a boss, or returns null if no boss has this id.</summary>
    /// <param name="id">Id of the boss.</param>
    /// <param name="diff">Difficulty. From 2 on the fight is hard.</param>
    /// <param name="origin">Position of the arena's pixel (0, 0), in pixels of the world.</param>
    /// <param name="art">Sprites that all fights share.</param>
    /// <param name="material">Material for painting, used only if the usual one is missing.</param>
    /// <param name="parent">Parent of the boss's object.</param>
    /// <param name="isAsleep">True if the boss sleeps until <see cref="Resume"/> is called.</param>
    public static BossCore? Create(string? id, int diff, Vector2 origin, BossArt? art, Material? material, SceneObject? parent, bool isAsleep) =>
        BossDef.MakeBrain(id) is { } brain ? Create(brain, diff, origin, art, material, parent, isAsleep) : null;

    internal static BossCore Create(BossBrain brain, int diff, Vector2 origin, BossArt? art, Material? material, SceneObject? parent,
        bool isAsleep)
    {
        var def = brain.Def();
        var core = new SceneObject("Boss_" + def.Id, parent).Add<BossCore>();
        core.SetUp(brain, def, diff, origin, art, material, isAsleep);
        return core;
    }

    /// <summary>Wakes the boss, or lets it continue the fight if it is on its way home.</summary>
    public void Resume()
    {
        if (Asleep) (State, hasRoared, WakeT, HudFill) = ("wake", false, WakeDuration, 0);
        else if (Returning) (State, T, HudFill) = ("enter", 0.25f, 1);
    }

    /// <summary>Sends the boss home because the hero has left the arena. The next fight begins with full health.</summary>
    public void Retreat()
    {
        if (Over || State == "dead" || HeroOff) return;
        State = "return";
        RageQ = hasRoared = false;
        Phase = 1;
        roundsSinceRage = 0;
        Hp = Lag = Max;
        redFlashSecondsLeft = Banner = Bump = Bury = flinchSecondsLeft = Z = WakeT = 0;
        Brain.OnRetreat();
        View.AngryFace(false);
        RefreshPose();
    }

    /// <summary>Ends the fight as lost, because the hero has fainted.</summary>
    public void HeroDown()
    {
        if (Over) return;
        DecideFight(isWon: false, 2);
        State = "rest";
        Anim("Idle", 1);
    }

    protected override void OnEnabled() => Enemies.Add(this);

    protected override void OnDisabled() => Enemies.Remove(this);

    protected override void OnUpdate()
    {
        var dt = Clock.Delta;
        // While a comic or a menu is open, the last frame stays visible.
        if (dt <= 0 || GameField.Frozen) return;
        ReadHeroPosition();
        Time += dt;
        if (HeroOff)
        {
            UpdateState(dt);
            UpdateParticles(dt);
            Brain.UpdateAlways(dt);
        }
        else UpdateFight(dt);
        FadeEffects(dt);
        CountDownToFightEnd(dt);
        // A listener of Ended may have destroyed the boss.
        if (IsAlive) PaintFrame();
    }

    protected override void OnDestroyed()
    {
        Brain.OnDispose();
        GameSfx.StopLoops();
        FieldHud.Instance?.ShowMinimap(true);
    }

    /// <summary>Decides the fight. Its continuous sounds stop, because the attacks that make them stop as well.</summary>
    /// <param name="isWon">Whether the hero has won.</param>
    /// <param name="delay">Seconds until <see cref="Ended"/> is called.</param>
    private void DecideFight(bool isWon, float delay)
    {
        (Over, hasHeroWon, secondsUntilEnd) = (true, isWon, delay);
        GameSfx.StopLoops();
    }

    private void SetUp(BossBrain brain, BossDef def, int diff, Vector2 origin, BossArt? art, Material? material, bool isAsleep)
    {
        Art = art;
        Brain = brain;
        Def = def;
        Diff = diff < 2 ? 1 : 2;
        Paint = BossPaint.Create("Paint", Object, material);
        Paint.Org = origin;
        Max = Hp = Lag = MathF.Round(def.Hp * BossDef.DiffHp[Diff] * def.HpK(Diff));
        Atk = def.Attack * BossDef.DiffAtk[Diff];
        (X, Y) = (Home.X, Home.Y);
        State = isAsleep ? "sleep" : "enter";
        View = BossView.Create(this, art, Object);
        brain.Init(this);
        ReadHeroPosition();
    }

    private void UpdateFight(float dt)
    {
        WakeT = MathF.Max(WakeT - dt, 0);
        // The health bar begins to fill shortly before the boss is awake.
        if (WakeDuration - WakeT > 0.9f || WakeT <= 0) HudFill = MathF.Min(HudFill + dt / 1.1f, 1);
        Banner = MathF.Max(Banner - dt, 0);
        UpdateParticles(dt);
        if (Over)
        {
            View.Tick(dt);
            secondsSinceDecision += dt;
            Brain.UpdateAfterFight(dt);
        }
        else
        {
            MoveHeroIntoArena(dt);
            if (WakeT <= 0 && field?.HeroHealth is not { IsKnocked: true }) PushHeroOutOfBody();
            var slow = lanternSlowSecondsLeft > 0 ? lanternSpeedShare : 1;
            lanternSlowSecondsLeft = MathF.Max(lanternSlowSecondsLeft - dt, 0);
            isUpdating = true;
            try
            {
                UpdateState(dt * slow);
                Brain.UpdateAlways(dt * slow);
                HurtTouchingHero();
            }
            finally
            {
                isUpdating = false;
            }
            if (Hp <= 0) Die();
        }
        // The pale part of the health bar shrinks slowly to the present hit points.
        Lag = MathF.Max(Hp, Lag - 0.6f * Max * dt);
    }

    private void FadeEffects(float dt)
    {
        whiteFlashSecondsLeft = MathF.Max(whiteFlashSecondsLeft - dt, 0);
        redFlashSecondsLeft = MathF.Max(redFlashSecondsLeft - dt, 0);
        UpdateRings(dt);
        shakeStrength = MathF.Max(shakeStrength - dt, 0);
        if (shakeStrength > 0) Field.Effects.FieldFx.Shake(0.4f * shakeStrength);
    }

    /// <summary>Calls <see cref="Ended"/> some seconds after the fight was decided.</summary>
    private void CountDownToFightEnd(float dt)
    {
        if (!Over || isEndNotified) return;
        secondsUntilEnd -= dt;
        if (secondsUntilEnd > 0) return;
        isEndNotified = true;
        Ended?.Invoke(hasHeroWon);
    }
}
