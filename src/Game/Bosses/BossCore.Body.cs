using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

// Keeps the hero inside the arena and outside of the boss's body.
public sealed partial class BossCore
{
    private const float TouchDistancePx = 5;

    // A hero who ended a dash inside the body is moved out of it in small steps, until there is a gap between them.
    private const float HeroPushStepPx = 6.5f;
    private const float HeroGapAfterPushPx = 10;
    private const int MaxHeroPushSteps = 80;

    /// <summary>Speed at which a hero who is outside of <see cref="BossBrain.Area"/> is moved into it. In pixels of the arena per second.</summary>
    private const float PullHeroIntoArenaPxPerSecond = 150;

    /// <summary>Returns the area in which the body touches the hero while the boss is at this position.</summary>
    public Disc GetTouchArea(Vector2 at) => new(at, Def.Foot.X + TouchDistancePx);

    /// <summary>Moves the hero to a position, as far as walls let him.</summary>
    public void SetHero(float px, float py)
    {
        if (!IsIgnoringHero && !isFightDecided) MoveHero(BossBrain.Clamp(new Vector2(px, py), BossBrain.Area));
    }

    /// <summary>Returns the position at which the hero would stand right beside the body, or null while he can walk through it.</summary>
    public Vector2? FindHeroSpotBesideBoss()
    {
        if (IsBodyPassable) return null;
        var (distance, minDistance) = (GetDistanceToHero(), Def.Foot.X + HeroFootRadiusPx);
        // If the hero is exactly at the boss's position, he leaves the body downwards.
        var direction = distance <= 0.000001f ? new Vector2(0, -BossBrain.GroundYScale) : new Vector2(HeroX - X, HeroY - Y) / distance;
        return new Vector2(X, Y) + minDistance * direction;
    }

    /// <summary>Whether the hero can stand at a position: inside the arena, and not in a wall.</summary>
    public bool CanHeroStandAt(Vector2 at) => BossBrain.Clamp(at, BossBrain.Area) == at && hero?.HitsTerrain(ArenaToWorld(at)) != true;

    /// <summary>Moves a hero who ended a dash inside the body out of it, in the direction of his dash.</summary>
    public void ExitBody(Vector2 dashDirection)
    {
        if (hero == null || IsBodyPassable || IsIgnoringHero || isFightDecided) return;
        var finalDistance = Def.Foot.X + HeroFootRadiusPx + HeroGapAfterPushPx;
        for (var i = 0; i < MaxHeroPushSteps && GetDistanceToHero() < finalDistance; i++)
        {
            var before = hero.Object.WorldPosition;
            hero.MoveBody(dashDirection * ToWorldUnits(HeroPushStepPx));
            ReadHeroPosition();
            // If the hero no longer moves, a wall is in his way.
            if (Vector2.Distance(before, hero.Object.WorldPosition) < 0.00001f) break;
        }
        // If a wall has stopped him while he was still inside the body, he has to leave it on another side.
        PushHeroOutOfBody();
    }

    /// <summary>Returns where a step of the hero ends, in world units. The edge of the arena stops him like a wall, except in the gate.</summary>
    public Vector2 LimitHeroStep(Vector2 from, Vector2 to)
    {
        if (IsIgnoringHero || isFightDecided) return to;
        // Keep the hero inside the arena. If he is already outside, he can't get farther out, but he can move along the wall and back in.
        var low = Vector2.Min(ArenaToWorld(BossBrain.Area.Min), from);
        var high = Vector2.Max(ArenaToWorld(BossBrain.Area.Max), from);
        var end = Vector2.Clamp(to, low, high);
        // Only a hero who walks by himself may leave through the gate, so that no dash, glide on ice or hit ends the fight by accident.
        var isWalkingByHimself = hero is { InputLocked: false } && !HeroDash.Dashing && field?.HeroHealth is not { IsKnocked: true };
        if (end == to || !isWalkingByHimself) return end;

        // The hero may also take the part of his step that leads out of the arena, if the player steers him through the gate. Check X and Y
        // separately, because the gate is in only one side of the arena.
        var (outwards, steering) = (to - end, FieldInput.Move);
        var isSteeringOutSideways = outwards.X * steering.X > 0;
        var isSteeringOutUpOrDown = outwards.Y * steering.Y > 0;
        if (isSteeringOutSideways && IsGateAhead(from, new Vector2(outwards.X, 0))) end.X = to.X;
        if (isSteeringOutUpOrDown && IsGateAhead(from, new Vector2(0, outwards.Y))) end.Y = to.Y;
        return end;
    }

    /// <summary>Gently moves the hero into the arena. He can be outside when the fight begins: beside an entrance, or where a save put him.</summary>
    private void MoveHeroIntoArena(float dt)
    {
        var heroPosition = new Vector2(HeroX, HeroY);
        var toArena = BossBrain.Clamp(heroPosition, BossBrain.Area) - heroPosition;
        if (toArena == Vector2.Zero) return;
        // A hero in front of the gate may stay outside of the arena, unless a hit is knocking him out of it.
        if (field?.HeroHealth is not { IsKnocked: true })
        {
            var (at, outwards) = (ArenaToWorld(heroPosition), -toArena);
            if (toArena.X != 0 && IsGateAhead(at, new Vector2(outwards.X, 0))) toArena.X = 0;
            if (toArena.Y != 0 && IsGateAhead(at, new Vector2(0, outwards.Y))) toArena.Y = 0;
        }
        var distance = toArena.Length();
        if (distance > 0) MoveHero(heroPosition + toArena * MathF.Min(PullHeroIntoArenaPxPerSecond * dt / distance, 1));
    }

    private bool IsGateAhead(Vector2 from, Vector2 direction)
    {
        var (at, arenaCenter) = (CellPos.FromPoint(from), CellPos.FromPoint(ArenaToWorld(BossBrain.ArenaCenter)));
        // From the given point, go in this direction to the wall of the arena. If the cell there isn't solid, it belongs to the gate. The constants of
        // FieldLairs are the distances from the middle of the arena to its edges, in cells.
        var (x, y) = direction switch
        {
            { X: > 0 } => (arenaCenter.X + FieldLairs.Right + 1, at.Y),
            { X: < 0 } => (arenaCenter.X - FieldLairs.Left - 1, at.Y),
            { Y: > 0 } => (at.X, arenaCenter.Y + FieldLairs.Up + 1),
            _ => (at.X, arenaCenter.Y - FieldLairs.Down - 1),
        };
        return field?.World?.IsSolid(x, y) == false;
    }

    private void ReadHeroPosition()
    {
        field = GameField.Instance;
        hero = field?.Hero;
        if (hero == null) return;
        var feet = WorldToArena(hero.Object.WorldPosition);
        (HeroX, HeroY) = (feet.X, feet.Y);
    }

    private void PushHeroOutOfBody()
    {
        var canBePushed = hero != null && !IsIgnoringHero && !HeroDash.Dashing && field?.HeroHealth is not { IsDown: true };
        var (oldDistance, minDistance) = (GetDistanceToHero(), Def.Foot.X + HeroFootRadiusPx);
        var isHeroInBody = oldDistance < minDistance;
        if (!canBePushed || !isHeroInBody || FindHeroSpotBesideBoss() is not { } besideBody) return;
        MoveHero(BossBrain.Clamp(besideBody, BossBrain.Area));

        // If he hardly moved and is still inside the body, a wall has stopped him. Then move him out of the body on another side.
        const float TolerancePx = 0.1f;
        var newDistance = GetDistanceToHero();
        var hasHardlyMoved = newDistance < oldDistance + TolerancePx;
        var isStillInBody = newDistance < minDistance - TolerancePx;
        if (hasHardlyMoved && isStillInBody) MoveHeroAroundBody(BossBrain.GetAngle(X, Y, besideBody.X, besideBody.Y), minDistance);
    }

    private void MoveHeroAroundBody(float blockedAngleFromBoss, float distanceFromBoss)
    {
        // The hero has to leave the boss's body, but a wall blocks this angle. Try larger and smaller angles in turn, the nearest ones first.
        const int StepsInHalfTurn = 18;
        for (var step = 1; step <= StepsInHalfTurn; step++)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var to = BossBrain.GetPointAt(X, Y, blockedAngleFromBoss + side * step * MathF.PI / StepsInHalfTurn, distanceFromBoss);
                if (!CanHeroStandAt(to)) continue;
                hero!.Object.WorldPosition = ArenaToWorld(to);
                ReadHeroPosition();
                return;
            }
        }
    }

    private void HurtTouchingHero()
    {
        if (!IsWakingUp && !IsBodyPassable && !HeroDash.Dashing && GetTouchArea(new(X, Y)).Reaches(new(HeroX, HeroY))) HurtHero(Atk * Def.ContactDamage, X, Y);
    }

    private void MoveHero(Vector2 to)
    {
        if (hero == null) return;
        hero.MoveBody(ArenaToWorld(to) - hero.Object.WorldPosition);
        ReadHeroPosition();
    }

    private static float ToWorldUnits(float px) => GameUnits.HtmlPxToUnits(px);

    private float GetDistanceToHero() => BossBrain.Flat(X, Y, HeroX, HeroY);
}
