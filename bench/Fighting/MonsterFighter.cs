using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Plays a fight against monsters: walks up to the nearest one and lets the hero strike. A careful player also steps aside. A quarter of
/// a second after an attack becomes visible, he goes in the direction that is least dangerous for the next moments.
/// </summary>
internal sealed partial class MonsterFighter(GameField field, IReadOnlyList<Monster> enemies, bool careful)
{
    private const float HeroStrikeDistance = 1.15f;
    /// <summary>How far ahead the player thinks, and in what steps. In seconds.</summary>
    private const float LookAheadSeconds = 0.9f, LookAheadStep = 0.075f;
    private const float SpeedShareWhileStriking = 0.8f;

    /// <summary>Returns how dangerous a position will be in this many seconds: 0 when it is safe, 1 or more when something will hit there.</summary>
    private delegate float Threat(Vector2 position, float secondsAhead);

    private readonly List<Threat> threats = [];
    private int frameNumber;
    private Vector2 lastDirection;
    private Instant holdsDirectionUntil;

    public bool IsCareful { get; set; } = careful;

    /// <summary>Decides where to walk in this frame, and returns the direction of the stick.</summary>
    public Vector2 ChooseWalkDirection()
    {
        frameNumber++;
        var here = field.Hero!.Object.WorldPosition;
        var near = enemies.Where(static f => f is { IsDead: false, IsUnderground: false }).MinBy(f => GroundGeometry.GetDistance(f.Position, here));
        var wish = near == null || GroundGeometry.GetDistance(near.Position, here) < HeroStrikeDistance ? default : Vector2.Normalize(near.Position - here);
        if (!IsCareful) return wish;
        UpdateThreats(here);
        AddThreatsOfTouchingMonsters(here, isHeroAttacked: threats.Count > 0);
        if (threats.Count == 0) return Clock.Time < holdsDirectionUntil ? lastDirection : wish;
        // Choose the least dangerous of 16 directions. Among equal ones prefer the wanted direction, then the present one. Begin with the wish itself:
        // it ends at the nearest monster, and wins unless another direction is clearly less dangerous.
        const float WishBonus = 0.2f;
        var (best, lowestCost) = (wish, PredictDanger(here, wish, goal: near) - WishBonus);
        for (var i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            var candidate = new Vector2(cos, sin);
            var cost = PredictDanger(here, candidate) - Vector2.Dot(candidate, 0.15f * wish + 0.04f * lastDirection);
            if (cost < lowestCost) (best, lowestCost) = (candidate, cost);
        }
        // Hold the stick for a moment, also when the danger is over.
        (lastDirection, holdsDirectionUntil) = (best, Clock.Time + 0.1f);
        return best;
    }

    /// <summary>Adds up how dangerous each of the next moments is if the player walks in this direction.</summary>
    /// <param name="goal">The player stops when he reaches this monster.</param>
    private float PredictDanger(Vector2 position, Vector2 walkDirection, Monster? goal = null)
    {
        var (danger, step) = (0f, walkDirection * (SpeedShareWhileStriking * field.Hero!.MoveSpeed * LookAheadStep));
        for (var seconds = LookAheadStep; seconds < LookAheadSeconds; seconds += LookAheadStep)
        {
            var hasArrived = goal != null && GroundGeometry.GetDistance(position, goal.Position) < HeroStrikeDistance;
            if (!hasArrived && !field.Hero.HitsTerrain(position + step)) position += step;
            foreach (var threat in threats) danger += threat(position, seconds);
        }
        return danger;
    }
}
