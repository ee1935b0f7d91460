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
    /// <summary>The body already touches the hero at this distance.</summary>
    private const float TouchDistancePx = 5;

    /// <summary>A hero who ended a dash inside the body is moved out of it in steps of this length.</summary>
    private const float StepOutOfBodyPx = 6.5f;

    /// <summary>The hero is moved out of the body until he is this far away from it.</summary>
    private const float FinalGapToBodyPx = 10;
    private const int MaxStepsOutOfBody = 80;

    /// <summary>Speed at which a hero who stands outside the hero box is moved into it. In arena pixels a second.</summary>
    private const float MoveHeroIntoArenaPxPerSecond = 150;

    /// <summary>Returns the area in which the body touches the hero while the boss is at this position.</summary>
    public Disc GetTouchArea(Vector2 at) => new(at, Def.Foot.X + TouchDistancePx);

    /// <summary>Moves the hero to a position, as far as walls let him.</summary>
    public void SetHero(float px, float py)
    {
        if (!HeroOff && !Over) MoveHero(BossBrain.Clamp(new Vector2(px, py), BossBrain.Area));
    }

    /// <summary>Returns the position at which the hero would stand right beside the body, or null while he can walk through it.</summary>
    public Vector2? FindSpotBesideBody()
    {
        if (IsBodyPassable) return null;
        var (distance, minDistance) = (GetDistanceToHero(), Def.Foot.X + HeroFoot);
        // If the hero is exactly at the boss's position, he leaves the body downwards.
        var way = distance <= 0.000001f ? new Vector2(0, -BossBrain.GroundYScale) : new Vector2(HeroX - X, HeroY - Y) / distance;
        return new Vector2(X, Y) + minDistance * way;
    }

    /// <summary>Whether the hero can stand at a position: inside the arena, and not in a wall.</summary>
    public bool CanHeroStandAt(Vector2 at) => BossBrain.Clamp(at, BossBrain.Area) == at && hero?.HitsTerrain(Paint.U(at.X, at.Y)) != true;

    /// <summary>Moves a hero who ended a dash inside the body out of it, in the direction of his dash.</summary>
    public void ExitBody(Vector2 dir)
    {
        if (hero == null || IsBodyPassable || HeroOff || Over) return;
        for (var i = 0; i < MaxStepsOutOfBody && GetDistanceToHero() < Def.Foot.X + HeroFoot + FinalGapToBodyPx; i++)
        {
            var before = hero.Object.WorldPosition;
            hero.MoveBody(dir * GameUnits.HtmlPxToUnits(StepOutOfBodyPx));
            ReadHeroPosition();
            // If the hero no longer moves, a wall is in his way.
            if (Vector2.Distance(before, hero.Object.WorldPosition) < 0.00001f) break;
        }
        PushHeroOutOfBody();
    }

    /// <summary>
    /// Returns how far the hero gets on a step, in world units. The hero box (<see cref="BossBrain.Area"/>) holds him like a wall. He
    /// leaves it only in front of the gate, and only when he walks out himself: a dash, a glide on ice or a push ends at the edge.
    /// </summary>
    public Vector2 LimitHeroStep(Vector2 from, Vector2 to)
    {
        if (HeroOff || Over) return to;
        // A hero who is already outside of the box can't get farther out, but he can move along the wall and back in.
        var low = Vector2.Min(Paint.U(BossBrain.Area.Left, BossBrain.Area.Bottom), from);
        var high = Vector2.Max(Paint.U(BossBrain.Area.Right, BossBrain.Area.Top), from);
        var limited = Vector2.Clamp(to, low, high);
        var isPushed = HeroDash.Dashing || hero is not { InputLocked: false } || field?.HeroHealth is { IsKnocked: true };
        if (limited == to || isPushed) return limited;

        // Let him leave in the directions in which the player steers him towards a gate.
        var (cutOff, input) = (to - limited, FieldInput.Move);
        if (cutOff.X * input.X > 0 && IsGateAhead(from, cutOff with { Y = 0 })) limited.X = to.X;
        if (cutOff.Y * input.Y > 0 && IsGateAhead(from, cutOff with { X = 0 })) limited.Y = to.Y;
        return limited;
    }

    /// <summary>
    /// Moves a hero who stands outside the hero box gently into it. He can be there when the fight begins: beside an entrance, or where
    /// a save put him. In front of the gate he may stay, unless a hit knocks him back.
    /// </summary>
    private void MoveHeroIntoArena(float dt)
    {
        var here = new Vector2(HeroX, HeroY);
        var way = BossBrain.Clamp(here, BossBrain.Area) - here;
        if (way == Vector2.Zero) return;
        // In front of the gate, the hero may stay outside of the box.
        if (field?.HeroHealth is not { IsKnocked: true })
        {
            var at = Paint.U(HeroX, HeroY);
            if (way.X != 0 && IsGateAhead(at, new Vector2(-way.X, 0))) way.X = 0;
            if (way.Y != 0 && IsGateAhead(at, new Vector2(0, -way.Y))) way.Y = 0;
        }
        var far = way.Length();
        if (far > 0) MoveHero(here + way * MathF.Min(MoveHeroIntoArenaPxPerSecond * dt / far, 1));
    }

    /// <summary>Whether the wall of the arena has an opening straight ahead of a point of the world.</summary>
    /// <param name="from">The point.</param>
    /// <param name="way">Straight up, down, left or right.</param>
    private bool IsGateAhead(Vector2 from, Vector2 way)
    {
        var (at, middle) = (CellPos.FromPoint(from), CellPos.FromPoint(Paint.U(BossBrain.Center.X, BossBrain.Center.Y)));
        // Find the cell of the arena's wall that is straight ahead.
        var (x, y) = way switch
        {
            { X: > 0 } => (middle.X + FieldLairs.Right + 1, at.Y),
            { X: < 0 } => (middle.X - FieldLairs.Left - 1, at.Y),
            { Y: > 0 } => (at.X, middle.Y + FieldLairs.Up + 1),
            _ => (at.X, middle.Y - FieldLairs.Down - 1),
        };
        return field?.World?.IsSolid(x, y) == false;
    }

    private void ReadHeroPosition()
    {
        field = GameField.Instance;
        hero = field?.Hero;
        if (hero == null) return;
        var feet = Paint.Px(hero.Object.WorldPosition);
        (HeroX, HeroY) = (feet.X, feet.Y);
    }

    private void PushHeroOutOfBody()
    {
        if (HeroOff || hero == null || HeroDash.Dashing || field?.HeroHealth is { IsDown: true } || FindSpotBesideBody() is not { } edge) return;
        var (distance, minDistance) = (GetDistanceToHero(), Def.Foot.X + HeroFoot);
        if (distance >= minDistance) return;
        MoveHero(BossBrain.Clamp(edge, BossBrain.Area));
        // If he has hardly moved, a wall has stopped him. He then needs a position on another side of the body.
        if (GetDistanceToHero() < MathF.Min(distance, minDistance - 0.2f) + 0.1f) MoveHeroAroundBody(BossBrain.GetAngle(X, Y, edge.X, edge.Y), minDistance);
    }

    /// <summary>Moves the hero around the body to the nearest free position.</summary>
    private void MoveHeroAroundBody(float angle, float distance)
    {
        // Try angles alternately on both sides of the first one, farther and farther away from it.
        const int Sides = 36;
        for (var i = 1; i <= Sides; i++)
        {
            var to = BossBrain.GetPointAt(X, Y, angle + (i % 2 == 0 ? i : -i - 1) * MathF.PI / Sides, distance);
            if (!CanHeroStandAt(to)) continue;
            hero!.Object.WorldPosition = Paint.U(to.X, to.Y);
            ReadHeroPosition();
            return;
        }
    }

    private void HurtTouchingHero()
    {
        if (WakeT <= 0 && !IsBodyPassable && !HeroDash.Dashing && GetTouchArea(new(X, Y)).HitsHeroAt(new(HeroX, HeroY)))
            Hurt(Atk * Def.ContactDamage, X, Y);
    }

    private void MoveHero(Vector2 to)
    {
        if (hero == null) return;
        hero.MoveBody(Paint.U(to.X, to.Y) - hero.Object.WorldPosition);
        ReadHeroPosition();
    }

    private float GetDistanceToHero() => BossBrain.Flat(X, Y, HeroX, HeroY);
}
