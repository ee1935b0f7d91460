using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Hero;

/// <summary>A short, fast run in the direction of the stick, during which most attacks miss the hero.</summary>
public sealed partial class HeroDash : Component
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float DistancePx = 276;

    /// <summary>Total length of a dash, in seconds. The four times below are seconds since its start.</summary>
    private const float DurationSeconds = 0.46f;
    private const float MovesFromSeconds = 0.06f, MovesUntilSeconds = 0.32f;
    private const float InvincibleFromSeconds = 0.06f, InvincibleUntilSeconds = 0.3f;

    private const float UsualCooldownSeconds = 5;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Instance = null;
        FieldDash = true;
    });

    private HeroController? controller;
    private HeroAnimator? animator;
    private HeroCombat? combat;
    private HeroMiner? miner;
    private HeroHealth? health;
    private HeroStats? stats;
    private RigView? rig;
    private float cooldownLeft, timeIntoDash;
    private Vector2 direction;

    public static HeroDash? Instance { get; private set; }

    public static bool Dashing => Instance is { Active: true };

    /// <summary>When false, the hero can dash only during boss fights.</summary>
    public static bool FieldDash { get; set; } = true;

    /// <summary>True when the hero wears something that lets him dash.</summary>
    public bool On => stats is { DashOn: true };

    public float Cooldown => stats?.DashCooldown ?? UsualCooldownSeconds;

    /// <summary>True when the hero can dash here, apart from the cooldown.</summary>
    public bool Usable => On && (FieldDash || BossFight.Fighting);

    /// <summary>How much of the cooldown is over, from 0 to 1. At 1, the hero can dash again.</summary>
    public float Charge => Math.Clamp(1 - cooldownLeft / MathF.Max(Cooldown, 0.01f), 0, 1);

    public bool Active { get; private set; }

    /// <summary>True in the part of a dash in which attacks can't damage the hero.</summary>
    public bool Safe => Active && timeIntoDash is >= InvincibleFromSeconds and <= InvincibleUntilSeconds;

    /// <summary>Starts a dash. Without input, the hero dashes to the side to which he looks. Returns false when he can't dash now.</summary>
    public bool Try(Vector2 input)
    {
        if (!Usable || Active || cooldownLeft > 0 || controller is not { InputLocked: false }) return false;
        if (health is { IsDown: true } or { IsKnocked: true }) return false;
        direction = input.LengthSquared() > 1e-6f ? Vector2.Normalize(input) : (animator?.Side ?? 1) * Vector2.UnitX;
        if (MathF.Abs(direction.X) > 0.15f) animator?.Face(direction.X < 0 ? Facing.Left : Facing.Right);
        combat?.Cancel();
        miner?.Cancel();
        animator?.Dash();
        Active = true;
        timeIntoDash = secondsToNextAfterimage = dashPxPerSecond = 0;
        cooldownLeft = Cooldown;
        AddDust(distanceBehind: 49, size: 97, seconds: 0.5f);
        return true;
    }

    /// <summary>Continues the dash. Returns false when the hero may walk: he isn't dashing, or the player steers him after the fast part.</summary>
    public bool Step(float dt)
    {
        if (!Active) return false;
        var shareBefore = GetCoveredDistanceShare(timeIntoDash);
        timeIntoDash += dt;
        var before = Object.WorldPosition;
        // Move by this frame's part of the distance. Don't make up for distance lost at a wall: a long step could lead through the wall.
        controller?.MoveBody(direction * (DistancePx / PxPerCell * (GetCoveredDistanceShare(timeIntoDash) - shareBefore)));
        dashPxPerSecond = Vector2.Distance(Object.WorldPosition, before) * PxPerCell / MathF.Max(dt, 0.0001f);
        if (timeIntoDash is > MovesFromSeconds and < MovesUntilSeconds) LeaveAfterimageAndDust(dt);
        var isOver = timeIntoDash >= DurationSeconds;
        // Once the dash no longer moves the hero, the player can walk on without waiting for the end of the clip.
        var isWaitingForClip = !isOver && timeIntoDash >= MovesUntilSeconds;
        var isWalkingOn = isWaitingForClip && controller is not { InputLocked: true } && FieldInput.Move.LengthSquared() > 0.0001f;
        if (isOver || isWalkingOn) EndDash();
        // A dash that ends by itself still takes up this frame, so the hero walks only from the next one on.
        return !isWalkingOn;
    }

    /// <summary>Ends a dash at once, without starting the idle clip.</summary>
    public void Cancel() => Active = false;

    protected override void OnCreated()
    {
        Instance = this;
        controller = Object.Get<HeroController>();
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        combat = Object.Get<HeroCombat>();
        miner = Object.Get<HeroMiner>();
        health = Object.Get<HeroHealth>();
        rig = Object.GetInSelfOrChildren<RigView>();
    }

    // Not in OnCreated, because HeroStats is created after this component.
    protected override void OnStart() => stats = Object.Get<HeroStats>();

    protected override void OnUpdate()
    {
        cooldownLeft = MathF.Max(cooldownLeft - Clock.DeltaSeconds, 0);
        UpdateAfterimages(Clock.DeltaSeconds);
        if (IsDashKeyPressed && !PopupManager.Instance.IsAnyOpen) Try(FieldInput.Move);
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
        DestroyEffects();
    }

    private static bool IsDashKeyPressed =>
        Input.IsPressedThisFrame(Key.LeftShift) || Input.IsPressedThisFrame(Key.RightShift) || Input.IsPressedThisFrame(Key.Space);

    /// <summary>Returns the share of the whole distance that is covered at this time. The dash starts fast and slows down.</summary>
    private static float GetCoveredDistanceShare(float time)
    {
        var left = 1 - Math.Clamp((time - MovesFromSeconds) / (MovesUntilSeconds - MovesFromSeconds), 0, 1);
        return 1 - left * left * left;
    }

    /// <summary>Ends a dash normally. A hero who is inside a boss's body is moved out of it.</summary>
    private void EndDash()
    {
        Active = false;
        BossFight.Instance?.Core?.ExitBody(direction);
        animator?.Idle();
    }
}
