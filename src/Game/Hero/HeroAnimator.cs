using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>
/// Plays the hero's animations: one clip for the whole body, and one for the arm that mines while the body runs. Belongs to the
/// object with the hero's figure, which is mirrored when he looks left.
/// </summary>
public sealed class HeroAnimator : Component
{
    /// <summary>Length of the mining clip at normal speed, in seconds.</summary>
    public const float MineLen = 0.4f;

    public const string StateIdle = "Idle";
    public const string StateIdleRight = "Idle_Right";
    public const string StateRun = "Run";
    public const string StateMine = "Mine";
    public const string StateArmNone = "None";
    public const string StateDie = "Die";
    public const string StateDash = "Dash";
    /// <summary>The clips of the attacks, one for each stage of the combo.</summary>
    public static readonly string[] StateAttack = ["Atk0", "Atk1", "Atk2", "Atk3"];

    private const float DashFadeSeconds = 0.05f;
    /// <summary>The layer of the rig on which the arm has a clip of its own.</summary>
    private const int ArmLayer = Engine.Rigs.Rig.ArmLayer;

    /// <summary>Durations of the transitions to the clips, in seconds.</summary>
    public float runFade = 0.08f;
    public float mineFade = 0.04f;
    public float attackFade = 0.06f;

    private RigView? rigView;
    private HeroGear? gear;
    private float baseScaleX = 1;
    private string? bodyClip;

    public Facing CurrentFacing { get; private set; } = Facing.Right;

    /// <summary>1 when the hero looks right, −1 when he looks left. When he looks to the front, the last value stays.</summary>
    public int Side { get; private set; } = 1;

    public HeroAction CurrentAction { get; private set; }

    /// <summary>True while the arm mines and the body runs.</summary>
    public bool IsWalkMining { get; private set; }

    public RigPlayer? Rig => rigView?.Player;

    /// <summary>Turns the hero. A mining, attack or dash clip isn't restarted, only mirrored.</summary>
    public void Face(Facing facing)
    {
        if (CurrentFacing == facing) return;
        CurrentFacing = facing;
        if (facing != Facing.Front) Side = facing == Facing.Left ? -1 : 1;
        if (CurrentAction is HeroAction.Mine or HeroAction.Attack or HeroAction.Dash) MirrorFigure();
        else PlayStandingOrRunning(0);
    }

    public void Idle()
    {
        if (CurrentAction == HeroAction.Idle) return;
        CurrentAction = HeroAction.Idle;
        StopWalkAct();
        SetMiningPickHeld(false);
        PlayStandingOrRunning(0);
    }

    public void Move()
    {
        if (CurrentAction == HeroAction.Move) return;
        CurrentAction = HeroAction.Move;
        if (!IsWalkMining) SetMiningPickHeld(false);
        PlayStandingOrRunning(runFade);
    }

    /// <summary>Plays the mining clip with the whole body.</summary>
    /// <param name="speed">Speed factor of the clip. At 1, the pick hits every 0.4 seconds.</param>
    /// <param name="elapsed">Where the clip starts, in seconds at normal speed.</param>
    public void Mine(float speed, float elapsed)
    {
        StopWalkAct();
        CurrentAction = HeroAction.Mine;
        SetMiningPickHeld(true);
        PlayClip(StateMine, speed, elapsed <= 0 ? mineFade : 0, elapsed / MineLen);
    }

    /// <summary>Mines with the arm while the rest of the body runs. The parameters are those of <see cref="Mine"/>.</summary>
    public void MineWalk(float speed, float elapsed)
    {
        if (CurrentAction != HeroAction.Move) Move();
        IsWalkMining = true;
        SetMiningPickHeld(true);
        if (Rig is not { } rig) return;
        rig.SetWeight(ArmLayer, weight: 1);
        rig.SetLayerSpeed(ArmLayer, speed);
        rig.Play(StateMine, start: elapsed / MineLen, ArmLayer);
    }

    public void Attack(int stage, float speed)
    {
        StopWalkAct();
        CurrentAction = HeroAction.Attack;
        SetMiningPickHeld(false);
        PlayClip(StateAttack[Math.Clamp(stage, 0, StateAttack.Length - 1)], speed, attackFade);
    }

    public void Dash()
    {
        StopWalkAct();
        CurrentAction = HeroAction.Dash;
        SetMiningPickHeld(false);
        PlayClip(StateDash, speed: 1, DashFadeSeconds);
    }

    /// <summary>Spells have no clip of their own: <see cref="Staff.HeroStaffHold"/> adds the pose of the arms to the idle clip.</summary>
    public void Cast()
    {
        StopWalkAct();
        SetMiningPickHeld(false);
        CurrentAction = HeroAction.Cast;
        PlayStandingOrRunning(0);
    }

    public void Die()
    {
        StopWalkAct();
        CurrentAction = HeroAction.Die;
        SetMiningPickHeld(false);
        PlayClip(StateDie, speed: 1, fade: 0);
    }

    /// <summary>Ends the animation of a hero who mines and runs at the same time. His arm follows the body's clip again.</summary>
    public void StopWalkAct()
    {
        if (!IsWalkMining) return;
        IsWalkMining = false;
        if (CurrentAction != HeroAction.Mine) SetMiningPickHeld(false);
        StopArmClip();
    }

    protected override void OnCreated()
    {
        rigView = Object.GetInSelfOrChildren<RigView>();
        gear = Object.GetInSelfOrParents<HeroGear>();
        baseScaleX = MathF.Abs(Object.Scale.X);
    }

    protected override void OnEnabled()
    {
        // The hero appears again, for example after a cutscene. If he lay fainted before, he still lies there, and doesn't fall again.
        var isLying = CurrentAction == HeroAction.Die;
        bodyClip = null;
        if (!isLying) CurrentAction = HeroAction.Idle;
        StopWalkAct();
        StopArmClip();
        if (isLying) PlayClip(StateDie, speed: 1, fade: 0, progress: 1);
        else PlayStandingOrRunning(0);
    }

    /// <summary>Stops the arm's own clip, so that the arm moves with the rest of the body again.</summary>
    private void StopArmClip()
    {
        Rig?.Play(StateArmNone, layer: ArmLayer);
        Rig?.SetWeight(ArmLayer, weight: 0);
    }

    private void SetMiningPickHeld(bool isPickHeld) => gear?.HoldPick(isPickHeld);

    private void PlayStandingOrRunning(float fade)
    {
        MirrorFigure();
        if (Rig is not { } rig) return;
        rig.SpeedFactor = 1;
        // A hero who looks left uses the clip for the right side, too, because his figure is mirrored.
        var idleState = CurrentFacing == Facing.Front ? StateIdle : StateIdleRight;
        var state = CurrentAction == HeroAction.Move ? StateRun : idleState;
        if (state != bodyClip) SwitchBodyClip(rig, state, fade, progress: 0);
    }

    private void PlayClip(string state, float speed, float fade, float progress = 0)
    {
        MirrorFigure();
        if (Rig is not { } rig) return;
        rig.SpeedFactor = speed;
        SwitchBodyClip(rig, state, fade, progress);
    }

    private void SwitchBodyClip(RigPlayer rig, string state, float fade, float progress)
    {
        bodyClip = state;
        if (fade > 0) rig.CrossFade(state, fade, progress);
        else rig.Play(state, progress);
    }

    private void MirrorFigure()
    {
        var side = CurrentFacing == Facing.Left ? -1 : 1;
        Object.Scale = Object.Scale with { X = baseScaleX * side * (Rig?.Rig.Facing ?? 1) };
    }
}
