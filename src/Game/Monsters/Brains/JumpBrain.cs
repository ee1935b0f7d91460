using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Jumps to where the hero was at the beginning of the windup. It misses a hero who walks on.</summary>
public sealed class JumpBrain : MonsterBrain
{
    public enum Mode
    {
        /// <summary>A quick, low jump that ends with a bite.</summary>
        Spring = 0,
        /// <summary>A high jump that shakes the ground where the monster lands. A warning marks this area.</summary>
        Hop = 1,
    }

    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    private const float RestSeconds = 0.7f;
    private const float StrikePoseSeconds = 0.08f;
    private const float WarningRadiusPx = 95;
    private const float QuakeRadiusCells = 1.1f;

    private static readonly Color WaveColor = Color.FromBytes(220, 240, 255);
    private static readonly Color[] SnowColors = [Color.FromBytes(232, 246, 255), Color.FromBytes(184, 220, 240)];

    private static readonly LeapStyle LowJumpStyle = new(RangeCells: 3.4f, FlightSeconds: 0.32f, HeightCells: 42 * CellsPerPx, DefaultWarningSeconds: 0.6f);
    private static readonly LeapStyle HighJumpStyle = new(RangeCells: 3.6f, FlightSeconds: 0.5f, HeightCells: 75 * CellsPerPx, DefaultWarningSeconds: 0.7f);

    public Mode mode;

    private State state;
    private float secondsInState, attackCooldownSeconds, secondsSinceAfterimage, flightProgress;
    private bool hasLanded, wasCalmedSinceLastTick;
    private Vector2 takeOffToLanding, landingPosition;
    private GroundWarn? warning;

    private enum State { Chase, Windup, Jump, Rest }

    public override int AttackFacing
    {
        get
        {
            if (IsHighJump || AttackPose != MonsterAttackPose.Strike) return 0;
            return takeOffToLanding.X < 0 ? -1 : 1;
        }
    }

    public override bool Winding => state == State.Windup;

    public override bool BodyHits => state != State.Jump;

    public override MonsterAttackPose AttackPose => state switch
    {
        _ when wasCalmedSinceLastTick => MonsterAttackPose.None,
        State.Windup => MonsterAttackPose.Windup,
        State.Jump => MonsterAttackPose.Strike,
        State.Rest when hasLanded && secondsInState < StrikePoseSeconds => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private bool IsHighJump => mode == Mode.Hop;

    private LeapStyle Style => IsHighJump ? HighJumpStyle : LowJumpStyle;

    private float WarningSeconds => monster.View?.Art?.tell ?? Style.DefaultWarningSeconds;

    public override void ResetState()
    {
        SetState(State.Chase);
        hasLanded = wasCalmedSinceLastTick = false;
        attackCooldownSeconds = Rand.Gameplay.NextFloat(0.3f, 1);
        monster.Z = 0;
        warning?.Hide();
    }

    public override void OnWake() => attackCooldownSeconds = Rand.Gameplay.NextFloat(0.4f, 0.9f);

    public override void OnDeath() => warning?.Hide();

    public override void Calm()
    {
        wasCalmedSinceLastTick = true;
        warning?.Hide();
        if (state == State.Jump) return; // the jump goes on when the monster may attack again
        SetState(State.Rest);
        hasLanded = false;
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        // While the monster must leave the hero alone, for example in the camp, Calm is called instead of Tick.
        wasCalmedSinceLastTick = false;
        secondsInState += dt;
        attackCooldownSeconds -= dt;
        switch (state)
        {
            case State.Chase:
                Approach(dt, sense);
                break;
            case State.Windup:
                TickWindup();
                break;
            case State.Jump:
                TickFlight(dt, sense);
                break;
            case State.Rest:
                monster.Animation = Monster.Anim.Idle;
                monster.Z = 0;
                if (secondsInState < RestSeconds) break;
                SetState(State.Chase);
                attackCooldownSeconds = MathF.Max(attackCooldownSeconds, Rand.Gameplay.NextFloat(0.8f, 1.6f));
                break;
        }
    }

    protected override void OnDisabled() => warning?.Hide();

    private void SetState(State next)
    {
        state = next;
        secondsInState = 0;
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (attackCooldownSeconds <= 0 && sense.Distance < Style.RangeCells && CanSeeHero(sense))
        {
            SetState(State.Windup);
            // A high jump lands on the hero. A low one ends just in front of him, where the monster bites.
            landingPosition = IsHighJump ? sense.HeroPos : sense.HeroPos - 0.25f * GetUnitDirection(sense.ToHero);
        }
        else if (!TouchesHero(sense.HeroPos))
        {
            monster.Chase(dt, sense, speedFactor: 1);
        }
        else
        {
            monster.Animation = Monster.Anim.Idle;
        }
    }

    private void TickWindup()
    {
        monster.Animation = Monster.Anim.Skill;
        var windupSeconds = WarningSeconds;
        // A high jump will hit everything around the point where it lands, so mark this area. A low jump only ends with a bite.
        if (IsHighJump)
        {
            warning ??= GroundWarn.Create(GameField.Instance?.FxRoot);
            warning.ShowPixel(landingPosition, WarningRadiusPx, Math.Clamp(secondsInState / windupSeconds, 0, 1));
        }
        if (secondsInState < windupSeconds) return;
        SetState(State.Jump);
        (takeOffToLanding, flightProgress) = (landingPosition - monster.Position, 0);
    }

    private void TickFlight(float dt, in MonsterSense sense)
    {
        var progress = Math.Clamp(secondsInState / Style.FlightSeconds, 0, 1);
        // Move by the part of the jump that belongs to this frame.
        monster.Move(takeOffToLanding * (progress - flightProgress));
        flightProgress = progress;
        monster.Animation = Monster.Anim.Move;
        monster.Z = MathF.Sin(progress * MathF.PI) * Style.HeightCells;
        // The monster leaves afterimages only while it rises.
        if (progress < 0.55f) Afterimages.AddWhenDue(monster, ref secondsSinceAfterimage, dt);
        if (progress >= 1) Land(sense);
    }

    private void Land(in MonsterSense sense)
    {
        monster.Z = 0;
        monster.AfterimagePositionsWithHeight.Clear();
        warning?.Hide();
        var heroDistance = Monster.FlatDistance(sense.HeroPos, monster.Position);
        if (IsHighJump)
        {
            if (heroDistance < QuakeRadiusCells) Strike();
            FieldFx.Instance?.Ring(monster.Position, startRadiusPx: 20, endRadiusPx: 1.2f / CellsPerPx, life: 0.4f, WaveColor);
            FieldFx.Instance?.Splash(monster.Position, SnowColors, count: 12);
            FieldFx.Shake(0.15f);
        }
        else if (heroDistance < monster.Stats.radius + 2 * Monster.HeroRadius)
        {
            Strike();
            MonsterFx.HitRing(monster.Position);
        }
        SetState(State.Rest);
        hasLanded = true;
    }

    // Lengths are cells, and times are seconds. DefaultWarningSeconds is used only if the monster has no PixelMobArt with its own warning time.
    private readonly record struct LeapStyle(float RangeCells, float FlightSeconds, float HeightCells, float DefaultWarningSeconds);
}
