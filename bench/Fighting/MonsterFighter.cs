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
    private const float HeroStrikeDistanceCells = 1.15f;
    /// <summary>How far ahead the player thinks, and in what steps. In seconds.</summary>
    private const float LookAheadSeconds = 0.9f, LookAheadStepSeconds = 0.075f;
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
        var nearest = enemies.Where(static f => f is { IsDead: false, IsUnderground: false }).MinBy(f => GroundGeometry.GetDistance(f.Position, here));
        var canStrike = nearest != null && GroundGeometry.GetDistance(nearest.Position, here) < HeroStrikeDistanceCells;
        var towardsMonster = nearest == null || canStrike ? default : Vector2.Normalize(nearest.Position - here);
        if (!IsCareful) return towardsMonster;
        UpdateThreats(here);
        AddThreatsOfMonsterBodies(here, isHeroAttacked: threats.Count > 0);
        if (threats.Count == 0) return Clock.Time < holdsDirectionUntil ? lastDirection : towardsMonster;
        // Hold the stick for a moment, also when the danger is over.
        (lastDirection, holdsDirectionUntil) = (ChooseLeastDangerousDirection(here, towardsMonster, nearest), Clock.Time + 0.1f);
        return lastDirection;
    }

    /// <summary>Returns the direction to the monster, unless another one is clearly less dangerous.</summary>
    private Vector2 ChooseLeastDangerousDirection(Vector2 here, Vector2 towardsMonster, Monster? nearest)
    {
        // The direct way to the monster gets the largest bonus, so that it wins when all directions are equally dangerous. Other directions get a
        // smaller one if they are similar to the direct way or to the last direction.
        const float DirectWayBonus = 0.2f, MaxBonusTowardsMonster = 0.15f, MaxBonusForLastDirection = 0.04f;
        var (best, lowestCost) = (towardsMonster, PredictDanger(here, towardsMonster, stopsAt: nearest) - DirectWayBonus);
        for (var i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            var candidate = new Vector2(cos, sin);
            var bonus = Vector2.Dot(candidate, MaxBonusTowardsMonster * towardsMonster + MaxBonusForLastDirection * lastDirection);
            var cost = PredictDanger(here, candidate) - bonus;
            if (cost < lowestCost) (best, lowestCost) = (candidate, cost);
        }
        return best;
    }

    /// <summary>Adds up how dangerous each of the next moments is if the player walks in this direction.</summary>
    /// <param name="stopsAt">The player stops when he reaches this monster.</param>
    private float PredictDanger(Vector2 position, Vector2 walkDirection, Monster? stopsAt = null)
    {
        var (danger, step) = (0f, walkDirection * (SpeedShareWhileStriking * field.Hero!.MoveSpeed * LookAheadStepSeconds));
        for (var seconds = LookAheadStepSeconds; seconds < LookAheadSeconds; seconds += LookAheadStepSeconds)
        {
            var hasArrived = stopsAt != null && GroundGeometry.GetDistance(position, stopsAt.Position) < HeroStrikeDistanceCells;
            if (!hasArrived && !field.Hero.HitsTerrain(position + step)) position += step;
            foreach (var threat in threats) danger += threat(position, seconds);
        }
        return danger;
    }
}
