using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;

namespace Lampwarren.Bench.Fighting;

/// <summary>Presses the hero against a wall of the arena for a moment. Then he stands there, and only strikes. He must lose.</summary>
/// <param name="directionToWall">The direction from the middle of the arena to the wall.</param>
internal sealed class HeroStandingAtWall(Vector2 directionToWall)
{
    private const float SecondsOfWalkingAgainstWall = 1;

    /// <summary>Distance from the middle of the arena to a hero who touches the wall. In design pixels.</summary>
    private const float ArenaCenterToNorthWallPx = 710, ArenaCenterToSouthWallPx = 626, ArenaCenterToSideWallPx = 525;

    /// <summary>The gate is in the middle of the south wall. The hero stands this far beside it. In design pixels.</summary>
    private const float HeroDistanceFromGatePx = 260;

    private Instant? walkStartedAt;

    public void MoveHero(BossCore boss)
    {
        if (walkStartedAt == null)
        {
            walkStartedAt = boss.Time;
            var offset = directionToWall.Y switch { > 0 => ArenaCenterToNorthWallPx, < 0 => ArenaCenterToSouthWallPx, _ => ArenaCenterToSideWallPx };
            var spotAtWall = BossBrain.ArenaCenter + directionToWall * offset;
            // At the south wall he would stand in the gate.
            if (directionToWall.Y < 0) spotAtWall.X += HeroDistanceFromGatePx;
            // U converts design pixels to world units.
            GameField.Instance!.Hero!.Object.WorldPosition = boss.Paint.U(spotAtWall.X, spotAtWall.Y);
        }
        CarefulHero.PressDirectionKeys(boss.Time - walkStartedAt.Value < SecondsOfWalkingAgainstWall ? directionToWall : default);
    }
}
