using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Aims at the hero and charges in a straight line until a wall stops the elite.</summary>
public sealed class EliteCharge : EliteSkill
{
    private static readonly Color IceColor = Color.FromBytes(207, 232, 255), IceBlueColor = Color.FromBytes(159, 216, 255);
    private static readonly Color[] IceColors = [IceColor, IceBlueColor];

    public float wind = 0.65f;
    public float lockBefore = 0.2f;
    public float lengthPx = 430, speedPx = 980;
    /// <summary>Seconds of rest after each charge.</summary>
    public float rest = 0.45f;
    public int count = 1, rageCount = 2;
    public float damage = 0.67f;

    private Phase phase;
    private int chargesDone;
    private bool hasHit;
    private float chargedCellsOnScreen;
    private Vector2 direction;

    public EliteCharge() => range = 7;

    private enum Phase { Windup, Charge, Rest }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Windup => MonsterAttackPose.Windup,
        Phase.Charge => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Windup;

    private float WindupSeconds => wind * WarningTimeFactor;

    private int ChargeCount => Rage ? rageCount : count;

    public override bool Dashing => phase == Phase.Charge;

    public override Vector2 RemainingChargePath =>
        Dashing && !hasHit ? Vector2.Normalize(SquashForScreen(direction)) * (lengthPx * CellsPerPx - chargedCellsOnScreen) : default;

    public override float RollDistance => direction.X < 0 ? -chargedCellsOnScreen : chargedCellsOnScreen;

    public override void Begin(in MonsterSense sense)
    {
        chargesDone = 0;
        BeginWindup(sense);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the last charge is over and the elite has paused for a moment.
        SecondsInPhase += dt;
        switch (phase)
        {
            case Phase.Windup:
                monster.Animation = Monster.Anim.Skill;
                // Keep turning towards the hero until shortly before the charge.
                if (SecondsInPhase < WindupSeconds - lockBefore) direction = Aim(sense, fallback: direction);
                Face(direction);
                if (SecondsInPhase >= WindupSeconds) BeginCharge();
                return false;
            case Phase.Charge:
                TickCharge(dt, sense);
                return false;
            default: // Phase.Rest
                monster.Animation = Monster.Anim.Idle;
                if (SecondsInPhase < rest) return false;
                if (chargesDone >= ChargeCount) return true;
                BeginWindup(sense);
                return false;
        }
    }

    private void BeginWindup(in MonsterSense sense)
    {
        (phase, SecondsInPhase) = (Phase.Windup, 0);
        direction = Aim(sense, fallback: Vector2.UnitX);
        GameSfx.Play("chargeUp", volume: 0.5f);
    }

    private void BeginCharge()
    {
        phase = Phase.Charge;
        SecondsInPhase = 0;
        chargedCellsOnScreen = 0;
        hasHit = false;
        GameSfx.Play("dash");
    }

    private void TickCharge(float dt, in MonsterSense sense)
    {
        var stepOnGround = speedPx * CellsPerPx * sense.MonsterSpeedFactor * dt;
        var movedOnScreen = DashAndGetMovement(direction, stepOnGround, dt).Length();
        chargedCellsOnScreen += movedOnScreen;
        MonsterFx.Spray(monster.Position, grainsPerSecond: 30, dt, colorA: IceColor, colorB: IceColor);
        if (!hasHit && Touching(sense.HeroPos, paddingPx: 10))
        {
            hasHit = true;
            HitHero(damage, monster.Position + 0.4f * direction, shake: 0.15f);
        }
        // The ground is seen at an angle, so steps up or down look shorter on the screen by this factor.
        var factorOnScreen = SquashForScreen(direction).Length();
        // If the elite has moved less than 30 % of its step, a wall is in its way.
        var isBlocked = movedOnScreen < 0.3f * stepOnGround * factorOnScreen;
        if (isBlocked)
        {
            FieldFx.Shake(0.25f);
            FieldFx.Instance?.Splash(monster.Position, IceColors, count: 12);
            GameSfx.Play("iceCrack");
        }
        if (!isBlocked && chargedCellsOnScreen < lengthPx * CellsPerPx) return;
        (phase, SecondsInPhase) = (Phase.Rest, 0);
        chargesDone++;
        monster.AfterimagePositionsWithHeight.Clear();
    }
}
