using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters;

// Walking, chasing and knockback. Walls stop all of them.
public sealed partial class Monster
{
    private const float HomeRadiusCells = 0.3f;
    private const float ReturnSpeedFactor = 0.7f;
    private const float KnockbackCellsPerSecond = 8;

    private Vector2 knockbackVelocityShare;

    /// <summary>Moves the monster until a wall or the camp's fence stops it. Returns how far it really moved.</summary>
    public Vector2 Move(Vector2 wantedOffset) => GameField.Instance is { } field ? MoveWithCollisions(field, wantedOffset) : default;

    /// <summary>Lets the monster chase the hero from up to ActiveY cells away. ActiveY is larger than ActiveX.</summary>
    public void ChaseAcrossActiveArea() => Stats.chaseRange = ActiveY;

    /// <summary>Walks towards the hero for one frame, on a path around the walls.</summary>
    public void Chase(float dt, in MonsterSense sense, float speedFactor)
    {
        // Flow knows the way around the walls to the hero from every cell near him.
        if (sense.Distance >= Stats.chaseRange || GameField.Instance is not { Flow: { } flow } field)
        {
            Animation = Anim.Idle;
            return;
        }
        // speedFactor is the brain's choice, for example for digging. MonsterSpeedFactor is below 1 while something slows the monster.
        MoveWithCollisions(field, flow.Direction(Position, sense.ToHero) * (Stats.speed * speedFactor * sense.MonsterSpeedFactor * dt));
        Animation = Anim.Move;
    }

    // Checks each axis on its own, so that monsters slide along walls.
    private Vector2 MoveWithCollisions(GameField field, Vector2 wantedOffset)
    {
        var from = Position;
        var to = from;
        if (wantedOffset.X != 0 && !IsBlocked(field, to with { X = from.X + wantedOffset.X }, to)) to.X += wantedOffset.X;
        if (wantedOffset.Y != 0 && !IsBlocked(field, to with { Y = from.Y + wantedOffset.Y }, to)) to.Y += wantedOffset.Y;
        Object.WorldPosition = to;
        return to - from;
    }

    private bool IsBlocked(GameField field, Vector2 to, Vector2 from)
    {
        var (world, radius) = (field.World!, Stats.radius);
        // Monsters can't enter the camp. A monster that is inside may leave.
        if (field.CampBox(to, radius) && !field.CampBox(from, radius)) return true;
        if (!world.IsBodyBlocked(to, radius)) return false;
        // A monster that digs comes up where the hero was, which can be too close to a wall for a larger body. It may walk away from there.
        var isAlreadyTooClose = world.IsBodyBlocked(from, radius);
        return !isAlreadyTooClose || world.IsBodyBlocked(to, HeroRadius);
    }

    private void ReturnHome(GameField field, float dt, float speedFactor)
    {
        var toHome = Home - Position;
        var distance = toHome.Length();
        if (distance <= HomeRadiusCells)
        {
            Animation = Anim.Idle;
            return;
        }
        MoveWithCollisions(field, toHome / distance * (Stats.speed * ReturnSpeedFactor * speedFactor * dt));
        Face = toHome.X >= 0 ? 1 : -1;
        Animation = Anim.Move;
    }

    private void TickKnockback(GameField field, float dt)
    {
        if (knockbackVelocityShare.LengthSquared() < 1e-10f) return;
        MoveWithCollisions(field, knockbackVelocityShare * (KnockbackCellsPerSecond * dt));
        // After a second, a thousandth of the knockback is left.
        knockbackVelocityShare *= MathF.Pow(0.001f, dt);
        if (MathF.Abs(knockbackVelocityShare.X) + MathF.Abs(knockbackVelocityShare.Y) < 0.01f) knockbackVelocityShare = default;
    }
}
