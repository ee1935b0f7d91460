using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Hero;

/// <summary>A short burst in the direction of the stick, during which most blows miss.</summary>
public sealed partial class HeroDash : Component
{
    private const float CellPx = GameUnits.HtmlCellPx;
    private const float DistancePx = 276;
    private const float Duration = 0.46f;
    private const float MoveStart = 0.06f, MoveEnd = 0.32f;
    private const float SafeStart = 0.06f, SafeEnd = 0.3f;
    private const float UsualCooldown = 5;

    private static readonly StaticReset Resets = new(() =>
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
    private float cooldownLeft, dashTime;
    private Vector2 direction;

    public static HeroDash? Instance { get; private set; }

    public static bool Dashing => Instance is { Active: true };

    /// <summary>Off, the hero dashes only while he fights a boss.</summary>
    public static bool FieldDash { get; set; } = true;

    /// <summary>The hero wears something that lets him dash.</summary>
    public bool On => stats is { DashOn: true };

    public float Cooldown => stats?.DashCooldown ?? UsualCooldown;

    public bool Usable => On && (FieldDash || BossFight.Fighting);

    /// <summary>0 to 1: ready.</summary>
    public float Charge => Math.Clamp(1 - cooldownLeft / MathF.Max(Cooldown, 0.01f), 0, 1);

    /// <summary>A dash runs.</summary>
    public bool Active { get; private set; }

    /// <summary>Nothing hurts the hero at this moment of the dash.</summary>
    public bool Safe => Active && dashTime is >= SafeStart and <= SafeEnd;

    /// <summary>Starts a dash, without a direction towards where the hero looks; false when he can't now.</summary>
    public bool Try(Vector2 input)
    {
        if (!Usable || Active || cooldownLeft > 0 || controller is not { InputLocked: false }) return false;
        if (health is { IsDown: true } or { IsKnocked: true }) return false;
        direction = input.LengthSquared() > 1e-6f ? Vector2.Normalize(input)
            : (animator?.Side ?? 1) * Vector2.UnitX;
        if (MathF.Abs(direction.X) > 0.15f) animator?.Face(direction.X < 0 ? Facing.Left : Facing.Right);
        combat?.Cancel();
        miner?.Cancel();
        animator?.Dash();
        Active = true;
        dashTime = nextTraceIn = speed = 0;
        cooldownLeft = Cooldown;
        AddDust(49, 97, 0.5f);
        return true;
    }

    /// <summary>True while the dash keeps the hero from everything else.</summary>
    public bool Step(float dt)
    {
        if (!Active) return false;
        var done = GetDistanceShare(dashTime);
        dashTime += dt;
        var before = Object.WorldPosition;
        // Step by step: who made up for what a wall held back would jump through it.
        controller?.MoveBody(direction * (DistancePx / CellPx * (GetDistanceShare(dashTime) - done)));
        speed = Vector2.Distance(Object.WorldPosition, before) * CellPx / MathF.Max(dt, 0.0001f);
        if (dashTime is > MoveStart and < MoveEnd) LeaveTraces(dt);
        if (dashTime >= Duration)
        {
            EndDash();
            return true;
        }
        // Who wants to go on needn't wait for the skid.
        if (dashTime < MoveEnd || controller is { InputLocked: true } || FieldInput.Move.LengthSquared() <= 0.0001f) return true;
        EndDash();
        return false;
    }

    /// <summary>Ends a dash on the spot.</summary>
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

    // The field adds the hero's numbers after everything else.
    protected override void OnStart() => stats = Object.Get<HeroStats>();

    protected override void OnUpdate()
    {
        cooldownLeft = MathF.Max(cooldownLeft - Clock.Delta, 0);
        UpdateAfterimages(Clock.Delta);
        if (IsDashKeyPressed && !PopupManager.Instance.IsAnyOpen) Try(FieldInput.Move);
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
        DestroyTraces();
    }

    private static bool IsDashKeyPressed =>
        Input.IsPressed(Key.LeftShift) || Input.IsPressed(Key.RightShift) || Input.IsPressed(Key.Space);

    /// <summary>The share of the way behind the hero: fast at first, then slower.</summary>
    private static float GetDistanceShare(float time)
    {
        var left = 1 - Math.Clamp((time - MoveStart) / (MoveEnd - MoveStart), 0, 1);
        return 1 - left * left * left;
    }

    private void EndDash()
    {
        Active = false;
        BossFight.Instance?.Core?.ExitBody(direction);
        animator?.Idle();
    }
}
