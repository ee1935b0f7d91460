using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Rolls at the hero and bounces off walls, each time a little towards him. Afterwards the elite is dizzy.</summary>
public sealed class EliteRoll : EliteSkill
{
    private const float HitIntervalSeconds = 0.6f;
    private const float BounceBlendTowardsHero = 0.35f;

    private static readonly Color[] DustColors = [Color.FromBytes(200, 184, 154), Color.FromBytes(138, 122, 96)];

    public float wind = 0.7f;
    public float lockBefore = 0.25f;
    public float speedPx = 620, rageSpeedPx = 760;
    public int bounces = 2, rageBounces = 3;
    /// <summary>The elite stops rolling after this number of seconds.</summary>
    public float maxTime = 3.2f;
    /// <summary>Seconds for which the elite is dizzy after it has rolled.</summary>
    public float dizzy = 1;
    public float damage = 0.67f;

    private Phase phase;
    private Vector2 direction;
    private int bounceCount;
    private float hitCooldown, rolledCells;

    public EliteRoll() => range = 9;

    private enum Phase { Windup, Roll, Dizzy }

    public override MonsterAttackPose Pose => phase == Phase.Windup ? MonsterAttackPose.Windup : MonsterAttackPose.None;

    public override bool Winding => phase == Phase.Windup;

    private float WindupSeconds => wind * WarningTimeFactor;

    private int MaxBounces => Rage ? rageBounces : bounces;

    public override bool Dashing => phase == Phase.Roll;

    /// <summary>How far the elite will roll is unknown. The next cell is enough to see whether it is about to hit the hero.</summary>
    public override Vector2 RemainingChargePath => Dashing && hitCooldown <= 0 ? SquashForScreen(direction) : default;

    public override float RollDistance => rolledCells;

    public override void Begin(in MonsterSense sense)
    {
        phase = Phase.Windup;
        SecondsInPhase = 0;
        rolledCells = 0;
        bounceCount = 0;
        hitCooldown = 0;
        direction = Aim(sense, fallback: Vector2.UnitX);
        GameSfx.Play("chargeUp", volume: 0.4f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the elite has rolled and is no longer dizzy.
        SecondsInPhase += dt;
        hitCooldown -= dt;
        switch (phase)
        {
            case Phase.Windup:
                monster.Animation = Monster.Anim.Skill;
                // Keep turning towards the hero until shortly before the roll.
                if (SecondsInPhase < WindupSeconds - lockBefore) direction = Aim(sense, fallback: direction);
                Face(direction);
                if (SecondsInPhase < WindupSeconds) return false;
                (phase, SecondsInPhase) = (Phase.Roll, 0);
                GameSfx.Play("roll");
                return false;
            case Phase.Roll:
                TickRoll(dt, sense);
                return false;
            default: // Phase.Dizzy
                monster.Animation = Monster.Anim.Idle;
                if (Rand.Visuals.RollChance(4 * dt))
                    FieldFx.Instance?.Star(monster.Position + new Vector2(Rand.Visuals.NextFloat(-0.4f, 0.4f), monster.Height), big: false);
                return SecondsInPhase >= dizzy;
        }
    }

    public override void Stop()
    {
        base.Stop();
        rolledCells = 0;
    }

    private void TickRoll(float dt, in MonsterSense sense)
    {
        var step = (Rage ? rageSpeedPx : speedPx) * CellsPerPx * sense.MonsterSpeedFactor * dt;
        var movedWithoutWalls = SquashForScreen(direction) * step;
        var moved = DashAndGetMovement(direction, step, dt);
        // The sign tells in which direction the sprite turns.
        rolledCells += direction.X < 0 ? -moved.Length() : moved.Length();
        var (wasBlockedX, wasBlockedY) = (WasBlocked(moved.X, movedWithoutWalls.X), WasBlocked(moved.Y, movedWithoutWalls.Y));
        if (wasBlockedX || wasBlockedY) Bounce(wasBlockedX, wasBlockedY, sense);
        if (hitCooldown <= 0 && Touching(sense.HeroPos, paddingPx: 10))
        {
            hitCooldown = HitIntervalSeconds;
            HitHero(damage, monster.Position + 0.4f * direction, shake: 0.15f);
        }
        if (bounceCount <= MaxBounces && SecondsInPhase <= maxTime) return;
        (phase, SecondsInPhase) = (Phase.Dizzy, 0);
        monster.AfterimagePositionsWithHeight.Clear();
        GameSfx.Play("dizzy");
    }

    private static bool WasBlocked(float moved, float movedWithoutWalls) =>
        MathF.Abs(movedWithoutWalls) > 1e-5f && MathF.Abs(moved) < 0.5f * MathF.Abs(movedWithoutWalls);

    private void Bounce(bool wasBlockedX, bool wasBlockedY, in MonsterSense sense)
    {
        if (wasBlockedX) direction.X = -direction.X;
        if (wasBlockedY) direction.Y = -direction.Y;
        // Bounce off the wall like a ball, but a little towards the hero.
        var toHero = Aim(sense, fallback: direction);
        direction = GetUnitDirection(Vector2.Lerp(direction, toHero, BounceBlendTowardsHero), fallback: direction);
        bounceCount++;
        FieldFx.Shake(seconds: 0.2f);
        FieldFx.Instance?.Splash(monster.Position, DustColors, count: 12);
        GameSfx.Play("stone", volume: 0.8f);
    }
}
