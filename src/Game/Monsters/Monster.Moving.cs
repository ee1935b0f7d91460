using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters;

// Walking, chasing and being pushed, all of it against the walls.
public sealed partial class Monster
{
    private const float HomeNear = 0.3f, HomeSpeed = 0.7f, KnockSpeed = 8;

    private Vector2 knockVel;

    /// <summary>Moves as far as walls and the camp's fence let it, and answers how far that was.</summary>
    public Vector2 Move(Vector2 delta) => GameField.Instance is { } field ? Step(field, delta) : default;

    /// <summary>Comes from wherever it is on the screen.</summary>
    public void ChaseFromAfar() => Stats.chaseRange = ActiveY;

    /// <summary>One step towards the hero, around the corners.</summary>
    public void Chase(float dt, in MonsterSense s, float speedMul)
    {
        if (s.Distance >= Stats.chaseRange || GameField.Instance is not { Flow: { } flow } field)
        {
            Animation = Anim.Idle;
            return;
        }
        Step(field, flow.Direction(Position, s.ToHero) * (Stats.speed * speedMul * s.Slow * dt));
        Animation = Anim.Move;
    }

    private Vector2 Step(GameField field, Vector2 delta)
    {
        var from = Position;
        var to = from;
        if (delta.X != 0 && !Blocked(field, to with { X = from.X + delta.X }, to)) to.X += delta.X;
        if (delta.Y != 0 && !Blocked(field, to with { Y = from.Y + delta.Y }, to)) to.Y += delta.Y;
        Object.WorldPosition = to;
        return to - from;
    }

    private bool Blocked(GameField field, Vector2 to, Vector2 from)
    {
        var (world, r) = (field.World!, Stats.radius);
        // Nobody gets into the camp, but who is in may leave.
        if (field.CampBox(to, r) && !field.CampBox(from, r)) return true;
        // Who came up beside a wall, where only the hero has room, must get away from it.
        return world.IsBodyBlocked(to, r) && (!world.IsBodyBlocked(from, r) || world.IsBodyBlocked(to, HeroRadius));
    }

    private void ReturnHome(GameField field, float dt, float slow)
    {
        var way = Home - Position;
        var left = way.Length();
        if (left <= HomeNear)
        {
            Animation = Anim.Idle;
            return;
        }
        Step(field, way / left * (Stats.speed * HomeSpeed * slow * dt));
        Face = way.X >= 0 ? 1 : -1;
        Animation = Anim.Move;
    }

    private void StepKnock(GameField field, float dt)
    {
        if (knockVel.LengthSquared() < 1e-10f) return;
        Step(field, knockVel * (KnockSpeed * dt));
        knockVel *= MathF.Pow(0.001f, dt);
        if (MathF.Abs(knockVel.X) + MathF.Abs(knockVel.Y) < 0.01f) knockVel = default;
    }
}
