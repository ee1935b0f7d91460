using Lampwarren.Game.Hero.Pets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// In each frame, the first of these that applies decides what the hero does:
// - He lies fainted.
// - A hit knocks him back.
// - He dashes.
// - He walks where the player steers him. Meanwhile he attacks or mines what is in reach, except in a block of ice.
//
// Ailments and their effect on the speed are in HeroController.Walking.cs.

/// <summary>Moves the hero and decides which of his actions may run. Other code has to bind, slow, push and move him through this class.</summary>
public sealed partial class HeroController : Component
{
    /// <summary>Walking speed, in cells per second. A cell is 86.4 design pixels wide.</summary>
    public float moveSpeed = 240 / 86.4f;
    /// <summary>Half the width and height of the ellipse that collides with walls. In cells.</summary>
    public Vector2 bodyRadius = new(36 / 86.4f, 20 / 86.4f);
    /// <summary>How far the stick must lean sideways before the hero turns.</summary>
    public float faceThreshold = 0.15f;

    private HeroAnimator? heroAnimator;
    private HeroMiner? miner;
    private HeroCombat? combat;
    private HeroHealth? health;
    private HeroDash dash = null!;
    private readonly SharedSwitch inputLocks = new();
    private WorldGrid? world;

    /// <summary>Raised when the hero is moved to another position at once. Objects that follow him have to move by the same offset.</summary>
    public event Action<Vector2>? TeleportedByOffset;

    /// <summary>True while the player can't steer the hero or dash, for example during a comic or a cutscene.</summary>
    public bool InputLocked => inputLocks.IsOn || GameField.Frozen;

    public float MoveSpeed
    {
        get => moveSpeed;
        set => moveSpeed = value;
    }

    public Vector2 BodyRadius => bodyRadius;

    /// <summary>True when the body changed its position in this frame, not only tried to.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>True when the hero may mine because he has nothing more important to do.</summary>
    public bool CanStartMining { get; private set; }

    /// <summary>The last direction of the stick.</summary>
    public Vector2 Direction { get; private set; } = Vector2.UnitX;

    /// <summary>Present velocity in cells per second. Zero while the hero stands.</summary>
    public Vector2 Velocity { get; private set; }

    /// <summary>True during any attack, and while the hero casts or mines without walking. A hit then doesn't knock him back.</summary>
    public bool IsStandingAction => combat is { IsActive: true } && (!combat.IsCasting || !IsMoving) || miner is { IsActive: true, IsWalking: false };

    /// <summary>Prevents the player from steering the hero until every owner that has locked the input has unlocked it.</summary>
    public void LockInput(object owner, bool isLocked = true) => inputLocks.Set(owner, isLocked);

    /// <summary>Cancels mining or casting while the hero walks. Attacks and the actions of a standing hero continue.</summary>
    public void CancelWalkAction()
    {
        if (combat is { IsActive: true, IsCasting: true } && IsMoving) combat.Cancel();
        miner?.CancelWalk();
    }

    public void Teleport(Vector2 point)
    {
        StopDashFightAndMining();
        PlaceHeroAt(point);
        // A fainted hero stays on the ground.
        if (health is not { IsDown: true }) heroAnimator?.Idle();
    }

    public void OnFaint()
    {
        StopDashFightAndMining();
        heroAnimator?.Die();
    }

    /// <summary>Called when a fainted hero wakes up in the camp.</summary>
    public void OnRevive()
    {
        if (GameField.Instance is { } field) PlaceHeroAt(field.HomeSpot);
        heroAnimator?.Face(Facing.Right);
        heroAnimator?.Idle();
    }

    /// <summary>Called when a fainted hero gets up where he lies.</summary>
    public void OnReviveHere() => heroAnimator?.Idle();

    protected override void OnCreated()
    {
        heroAnimator = Object.GetInSelfOrChildren<HeroAnimator>();
        miner = Object.Get<HeroMiner>();
        combat = Object.Get<HeroCombat>();
        health = Object.Get<HeroHealth>();
        dash = Object.GetOrAdd<HeroDash>();
        Object.GetOrAdd<HeroPets>();
        Object.GetOrAdd<HeroLantern>();
        Object.GetOrAdd<HeroLanternPower>();
        Object.GetOrAdd<HeroOverhead>();
        Object.GetOrAdd<HeroBindFx>();
        Object.GetOrAdd<HeroBlink>();
        // Create this delegate only once, because a new one in each frame would have to be cleaned up.
        hitsTerrainCallback = HitsTerrain;
    }

    protected override void OnStart()
    {
        world = GameField.Instance?.World;
        heroAnimator?.Face(Facing.Right);
        heroAnimator?.Idle();
    }

    protected override void OnUpdate()
    {
        var dt = Clock.DeltaSeconds;
        if (dt <= 0) return;
        UpdateAilments(dt);
        // A push lasts for one frame. It has no effect on a hero who lies on the ground, is knocked back or dashes.
        var pushVelocity = pendingPush;
        pendingPush = Vector2.Zero;
        if (health is { IsDown: true })
        {
            StopMoving();
            return;
        }
        var isKnockedBack = health != null && health.StepKnock(dt);
        if (isKnockedBack)
        {
            StopMoving();
            if (combat is not { IsActive: true }) heroAnimator?.Idle();
            return;
        }
        var wasDashing = dash.Active;
        var isDashing = dash.Step(dt);
        if (isDashing)
        {
            StopMoving();
            return;
        }
        // When the hero runs on after a dash, he keeps his speed, even on ice.
        if (wasDashing) walkVelocity = FieldInput.Move * moveSpeed;

        Walk(dt);
        if (pushVelocity.LengthSquared() >= NegligibleLengthSquared) MoveBody(pushVelocity * dt);
        if (IsRooted && BindKind == RootKind.Ice)
        {
            // A hero in a block of ice can't act, and HeroBindFx stops his animation.
            combat?.Cancel();
            miner?.Cancel();
            return;
        }
        UpdateFightingAndMining(dt);
        UpdateAnimation();
    }

    private void UpdateFightingAndMining(float dt)
    {
        combat?.Tick(dt);
        var isFighting = combat != null && (combat.IsActive || HasReasonToFight(combat));
        CanStartMining = !isFighting && (!BossFight.Fighting || BossFight.AllowMine);
        miner?.Tick(dt, IsMoving, CanStartMining);
        if (combat is { IsActive: false } && miner is not { IsActive: true }) combat.TryStart(comboStageIndex: 0);
    }

    private bool HasReasonToFight(HeroCombat combat)
    {
        if (combat.FindAny(out _)) return true;
        // Fighting returns whether a monster nearby is coming for the hero.
        return combat.Fighting() || (!isPlayerSteering && combat.ShouldStayReadyToFight());
    }

    private void UpdateAnimation()
    {
        if (heroAnimator == null) return;
        if (combat is { IsActive: true })
        {
            // The attack has already started its own clip.
            if (!combat.IsCasting) return;
            if (IsMoving) heroAnimator.Move();
            else heroAnimator.Cast();
        }
        else if (IsMoving) heroAnimator.Move();
        else if (miner is not { IsActive: true }) heroAnimator.Idle();
    }

    /// <summary>Stops the hero at once, even if he was gliding on ice.</summary>
    private void StopMoving()
    {
        IsMoving = false;
        Velocity = walkVelocity = Vector2.Zero;
    }

    private void StopDashFightAndMining()
    {
        dash.Cancel();
        combat?.Cancel();
        miner?.Cancel();
    }

    private void PlaceHeroAt(Vector2 point)
    {
        var offset = point - Object.WorldPosition;
        Object.WorldPosition = point;
        TeleportedByOffset?.Invoke(offset);
        StopMoving();
        GameField.Instance?.FieldCamera?.Snap();
    }
}
