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
    private const float Len = 0.46f;
    private const float Move0 = 0.06f, Move1 = 0.32f;
    private const float Inv0 = 0.06f, Inv1 = 0.3f;
    private const float UsualCooldown = 5;

    private static readonly StaticReset Resets = new(() =>
    {
        Instance = null;
        FieldDash = true;
    });

    private HeroController? ctrl;
    private HeroAnimator? anim;
    private HeroCombat? combat;
    private HeroMiner? miner;
    private HeroHealth? health;
    private HeroStats? stats;
    private RigView? rig;
    private float cd, t;
    private Vector2 dir;

    public static HeroDash? Instance { get; private set; }

    public static bool Dashing => Instance is { Active: true };

    /// <summary>Off, the hero dashes only while he fights a boss.</summary>
    public static bool FieldDash { get; set; } = true;

    /// <summary>The hero wears something that lets him dash.</summary>
    public bool On => stats is { DashOn: true };

    public float Cooldown => stats?.DashCooldown ?? UsualCooldown;

    public bool Usable => On && (FieldDash || BossFight.Fighting);

    /// <summary>0 to 1: ready.</summary>
    public float Charge => Math.Clamp(1 - cd / MathF.Max(Cooldown, 0.01f), 0, 1);

    /// <summary>A dash runs.</summary>
    public bool Active { get; private set; }

    /// <summary>Nothing hurts the hero at this moment of the dash.</summary>
    public bool Safe => Active && t is >= Inv0 and <= Inv1;

    /// <summary>Starts a dash, without a direction towards where the hero looks; false when he can't now.</summary>
    public bool Try(Vector2 input)
    {
        if (!Usable || Active || cd > 0 || ctrl is not { InputLocked: false }) return false;
        if (health is { IsDown: true } or { IsKnocked: true }) return false;
        dir = input.LengthSquared() > 1e-6f ? Vector2.Normalize(input)
            : (anim?.Side ?? 1) * Vector2.UnitX;
        if (MathF.Abs(dir.X) > 0.15f) anim?.Face(dir.X < 0 ? Facing.Left : Facing.Right);
        combat?.Cancel();
        miner?.Cancel();
        anim?.Dash();
        Active = true;
        t = spawn = speed = 0;
        cd = Cooldown;
        Puff(49, 97, 0.5f);
        return true;
    }

    /// <summary>True while the dash keeps the hero from everything else.</summary>
    public bool Step(float dt)
    {
        if (!Active) return false;
        var done = Travel(t);
        t += dt;
        var before = Object.WorldPosition;
        // Step by step: who made up for what a wall held back would jump through it.
        ctrl?.MoveBody(dir * (DistancePx / CellPx * (Travel(t) - done)));
        speed = Vector2.Distance(Object.WorldPosition, before) * CellPx / MathF.Max(dt, 0.0001f);
        if (t is > Move0 and < Move1) LeaveTraces(dt);
        if (t >= Len)
        {
            Finish();
            return true;
        }
        // Who wants to go on needn't wait for the skid.
        if (t < Move1 || ctrl is { InputLocked: true } || FieldInput.Move.LengthSquared() <= 0.0001f) return true;
        Finish();
        return false;
    }

    /// <summary>Ends a dash on the spot.</summary>
    public void Cancel() => Active = false;

    protected override void OnCreated()
    {
        Instance = this;
        ctrl = Object.Get<HeroController>();
        anim = Object.GetInSelfOrChildren<HeroAnimator>();
        combat = Object.Get<HeroCombat>();
        miner = Object.Get<HeroMiner>();
        health = Object.Get<HeroHealth>();
        rig = Object.GetInSelfOrChildren<RigView>();
    }

    // The field adds the hero's numbers after everything else.
    protected override void OnStart() => stats = Object.Get<HeroStats>();

    protected override void OnUpdate()
    {
        cd = MathF.Max(cd - Clock.Delta, 0);
        AgeGhosts(Clock.Delta);
        if (WantsDash && !PopupManager.Instance.IsAnyOpen) Try(FieldInput.Move);
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
        ForgetTraces();
    }

    private static bool WantsDash =>
        Input.IsPressed(Key.LeftShift) || Input.IsPressed(Key.RightShift) || Input.IsPressed(Key.Space);

    /// <summary>The share of the way behind the hero: fast at first, then slower.</summary>
    private static float Travel(float t)
    {
        var left = 1 - Math.Clamp((t - Move0) / (Move1 - Move0), 0, 1);
        return 1 - left * left * left;
    }

    private void Finish()
    {
        Active = false;
        BossFight.Instance?.Core?.ExitBody(dir);
        anim?.Idle();
    }
}
