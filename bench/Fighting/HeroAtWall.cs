using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;

namespace Lampwarren.Bench.Fighting;

/// <summary>Leans against one wall of the arena for a moment, then stands still and lets the hero strike. He must lose.</summary>
/// <param name="wall">The direction from the middle of the arena to the wall.</param>
internal sealed class HeroAtWall(Vector2 wall)
{
    /// <summary>How long he leans against the wall before he lets go of the keys. In seconds.</summary>
    private const float LeanSeconds = 1;

    /// <summary>Distance from the middle of the arena to a hero who touches the wall. In design pixels.</summary>
    private const float DistanceToNorthWall = 710, DistanceToSouthWall = 626, DistanceToSideWall = 525;

    /// <summary>The gate is in the middle of the south wall. The hero stands this far beside it. In design pixels.</summary>
    private const float DistanceFromGate = 260;

    private Instant? began;

    public void Step(BossCore boss)
    {
        if (began == null)
        {
            began = boss.Time;
            var distance = wall.Y > 0 ? DistanceToNorthWall : DistanceToSouthWall;
            if (wall.X != 0) distance = DistanceToSideWall;
            var start = BossBrain.ArenaCenter + wall * distance;
            if (wall.Y < 0) start.X += DistanceFromGate;
            // U converts design pixels to world units.
            GameField.Instance!.Hero!.Object.WorldPosition = boss.Paint.U(start.X, start.Y);
        }
        CarefulHero.PressDirectionKeys(boss.Time - began.Value < LeanSeconds ? wall : default);
    }
}
