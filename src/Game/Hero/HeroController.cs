using Lampwarren.Game.Hero.Pets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

/// <summary>
/// The hero: walks, and decides in each frame which of his actions has its turn. Everybody who binds, slows, pushes or
/// moves him does it here.
/// </summary>
public sealed partial class HeroController : Component
{
    /// <summary>Cells for each second.</summary>
    public float moveSpeed = 240 / 86.4f;
    /// <summary>Half axes of the ellipse that bumps into walls.</summary>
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

    /// <summary>He was put somewhere else, so far away: who floats or hops after him comes along.</summary>
    public event Action<Vector2>? Carried;

    /// <summary>The stick and the dash are ignored, as they are behind a comic or a cutscene.</summary>
    public bool InputLocked => inputLocks.IsOn || GameField.Frozen;

    public float MoveSpeed
    {
        get => moveSpeed;
        set => moveSpeed = value;
    }

    public Vector2 BodyRadius => bodyRadius;

    /// <summary>The body really moved in this frame.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>Nothing more important keeps him from digging.</summary>
    public bool MayMine { get; private set; }

    /// <summary>Where the stick last pointed.</summary>
    public Vector2 Direction { get; private set; } = Vector2.UnitX;

    /// <summary>Zero while the hero stands.</summary>
    public Vector2 Velocity { get; private set; }

    /// <summary>Busy on the spot: a blow then hurts but doesn't push.</summary>
    public bool IsStandingAction =>
        combat is { IsActive: true } && (!combat.IsCasting || !IsMoving) || miner is { IsActive: true, IsWalking: false };

    /// <summary>Keeps the player from steering the hero until the same owner lets go.</summary>
    public void LockInput(object owner, bool isLocked = true) => inputLocks.Set(owner, isLocked);

    /// <summary>Ends what the hero does while he walks.</summary>
    public void CancelWalkAction()
    {
        if (combat is { IsActive: true, IsCasting: true } && IsMoving) combat.Cancel();
        miner?.CancelWalk();
    }

    public void Teleport(Vector2 point)
    {
        StopActions();
        MoveTo(point);
        // Who lies fainted goes on lying.
        if (health is not { IsDown: true }) heroAnimator?.Idle();
    }

    public void OnFaint()
    {
        StopActions();
        heroAnimator?.Die();
    }

    /// <summary>Wakes up in the camp.</summary>
    public void OnRevive()
    {
        if (GameField.Instance is { } field) MoveTo(field.HomeSpot);
        heroAnimator?.Face(Facing.Right);
        heroAnimator?.Idle();
    }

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
        hitsTerrain = HitsTerrain;
    }

    protected override void OnStart()
    {
        world = GameField.Instance?.World;
        heroAnimator?.Face(Facing.Right);
        heroAnimator?.Idle();
    }

    protected override void OnUpdate()
    {
        var dt = Clock.Delta;
        if (dt <= 0) return;
        var pushed = UpdateAilments(dt);
        if (health is { IsDown: true })
        {
            Stand();
            return;
        }
        if (health != null && health.StepKnock(dt))
        {
            Stand();
            if (combat is not { IsActive: true }) heroAnimator?.Idle();
            return;
        }
        var dashed = dash.Active;
        if (dash.Step(dt))
        {
            Stand();
            return;
        }
        // Who runs on out of a dash does so on ice, too.
        if (dashed) walkVelocity = FieldInput.Move * moveSpeed;

        Walk(dt);
        if (pushed.LengthSquared() >= MinLengthSquared) MoveBody(pushed * dt);
        if (IsRooted && BindKind == RootKind.Ice)
        {
            combat?.Cancel();
            miner?.Cancel();
            return;
        }
        UpdateActions(dt);
        UpdateAnimation();
    }

    private void UpdateActions(float dt)
    {
        var near = false;
        if (combat != null)
        {
            combat.Tick(dt);
            near = !combat.IsActive && (combat.FindAny(out _) || combat.Fighting() || (!isSteered && combat.HasEnemyBeside()));
        }
        MayMine = combat is not { IsActive: true } && !near && (!BossFight.Fighting || BossFight.AllowMine);
        miner?.Tick(dt, IsMoving, MayMine);
        if (combat is { IsActive: false } && miner is not { IsActive: true }) combat.TryStart(0);
    }

    private void UpdateAnimation()
    {
        if (heroAnimator == null) return;
        if (combat is { IsActive: true })
        {
            // A swing has its own pose.
            if (!combat.IsCasting) return;
            if (IsMoving) heroAnimator.Move();
            else heroAnimator.Cast();
        }
        else if (IsMoving) heroAnimator.Move();
        else if (miner is not { IsActive: true }) heroAnimator.Idle();
    }

    /// <summary>Stands, on ice as on stone: whatever stops him or carries him elsewhere ends his glide.</summary>
    private void Stand()
    {
        IsMoving = false;
        Velocity = walkVelocity = Vector2.Zero;
    }

    private void StopActions()
    {
        dash.Cancel();
        combat?.Cancel();
        miner?.Cancel();
    }

    private void MoveTo(Vector2 point)
    {
        var way = point - Object.WorldPosition;
        Object.WorldPosition = point;
        Carried?.Invoke(way);
        Stand();
        GameField.Instance?.FieldCamera?.Snap();
    }
}
