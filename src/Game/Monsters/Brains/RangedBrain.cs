using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// Keeps its distance from the hero and attacks from there. The monster's art names the attack. A hero who walks on during the windup, or
/// who steps out of the way of the shot, isn't hit.
/// </summary>
public sealed partial class RangedBrain : MonsterBrain
{
    private const float DefaultWarningSeconds = 0.55f;
    private const float RestSeconds = 0.45f;
    private const float StrikePoseSeconds = 0.16f;
    /// <summary>The monster retreats from a hero who is nearer than this.</summary>
    private const float MinDistanceToHeroCells = 2.3f;
    /// <summary>The monster walks towards a hero who is farther away than this.</summary>
    private const float MaxDistanceToHeroCells = 4.4f;
    private const float AttackRangeCells = 5.6f;
    private const float BurstAttackRangeCells = 3.6f;
    private const float RetreatSpeedFactor = 0.6f;
    private const float FallingShotWarningRadiusPx = 55;

    public Template? shotTemplate;
    /// <summary>Kind of puddle that the monster's lobbed shots leave, if any.</summary>
    public FieldPools.Kind? puddle;
    public float puddleLife = 2.6f;
    public Color puddle0 = Color.White, puddle1 = Color.White;

    private State state;
    private float secondsInState, attackCooldownSeconds;
    private bool hasAttacked;
    private Vector2 aimPosition, aimDirection;
    private GroundWarn? warning;
    private LaserView? laser;

    private enum State { Chase, Windup, Rest }

    public override bool Winding => state == State.Windup;

    public override bool IsCloseFighter => false;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Windup => secondsInState < WarningSeconds / 2 ? MonsterAttackPose.Ready : MonsterAttackPose.Windup,
        State.Rest when hasAttacked && secondsInState < StrikePoseSeconds => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private View.PixelMobArt? Art => monster.View?.Art;

    private float MaxAttackDistance => AttackKind == "burst8" ? BurstAttackRangeCells : AttackRangeCells;

    /// <summary>Name of the attack. <see cref="TryAttack"/> lists all of them.</summary>
    private string AttackKind => Art?.attack ?? "";

    private float WarningSeconds => Art?.tell ?? DefaultWarningSeconds;

    private float ShotStartHeightCells => Art?.LaunchZ(monster.grade == Grade.Elite) ?? 0;

    public override void ResetState()
    {
        SetState(State.Chase);
        hasAttacked = false;
        attackCooldownSeconds = Rand.Gameplay.NextFloat(0.3f, 1);
        HideWarnings();
    }

    public override void OnWake() => attackCooldownSeconds = Rand.Gameplay.NextFloat(0.4f, 0.9f);

    public override void OnDeath() => HideWarnings();

    public override void Calm()
    {
        hasAttacked = false;
        HideWarnings();
        if (state == State.Windup) SetState(State.Rest);
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        secondsInState += dt;
        attackCooldownSeconds -= dt;
        laser?.Tick(dt);
        switch (state)
        {
            case State.Chase:
                AttackOrKeepDistance(dt, sense);
                break;
            case State.Windup:
                ShowAim();
                if (secondsInState < WarningSeconds) break;
                warning?.Hide();
                // Remember whether the monster has attacked, because AttackPose shows the strike only later, at the beginning of the state Rest.
                hasAttacked = TryAttack(sense);
                SetState(State.Rest);
                attackCooldownSeconds = Rand.Gameplay.NextFloat(1.8f, 2.8f);
                break;
            case State.Rest:
                monster.Animation = Monster.Anim.Idle;
                if (secondsInState >= RestSeconds) SetState(State.Chase);
                break;
        }
    }

    protected override void OnDisabled() => HideWarnings();

    protected override void OnDestroyed() => laser?.Dispose();

    private void SetState(State next)
    {
        state = next;
        secondsInState = 0;
    }

    private void HideWarnings()
    {
        warning?.Hide();
        laser?.Hide();
    }

    private void AttackOrKeepDistance(float dt, in MonsterSense sense)
    {
        var canReachHero = sense.Distance < MaxAttackDistance && CanSeeHero(sense);
        if (canReachHero && attackCooldownSeconds <= 0) BeginAttack(sense);
        else KeepDistance(dt, sense, canReachHero);
    }

    private void BeginAttack(in MonsterSense sense)
    {
        SetState(State.Windup);
        monster.Animation = Monster.Anim.Skill;
        GameSfx.Play("magic", volume: 0.35f);
        // Attacks that are announced on the ground hit where the hero is now, not where he will be at the end of the windup.
        aimPosition = sense.HeroPos;
        aimDirection = GetUnitDirection(sense.ToHero);
    }

    private void KeepDistance(float dt, in MonsterSense sense, bool canReachHero)
    {
        monster.Animation = Monster.Anim.Idle;
        if (Art is { still: true }) return;
        if (!canReachHero || sense.Distance > MaxDistanceToHeroCells)
        {
            monster.Chase(dt, sense, speedFactor: 1);
        }
        else if (sense.Distance is < MinDistanceToHeroCells and > 1e-4f) // without a distance, there is no direction in which to retreat
        {
            monster.Move(-sense.ToHero / sense.Distance * (monster.Stats.speed * RetreatSpeedFactor * sense.MonsterSpeedFactor * dt));
            monster.Animation = Monster.Anim.Move;
        }
    }

    private void ShowAim()
    {
        monster.Animation = Monster.Anim.Skill;
        if (AttackKind == "drop")
        {
            warning ??= GroundWarn.Create(GameField.Instance?.FxRoot);
            warning.ShowPixel(aimPosition, FallingShotWarningRadiusPx, Math.Clamp(secondsInState / WarningSeconds, 0, 1));
        }
        else if (AttackKind == "laser")
        {
            laser ??= new LaserView(GameField.Instance?.FxRoot);
            laser.Aim(monster.Position, ShotStartHeightCells, aimDirection, secondsInState);
        }
    }
}
