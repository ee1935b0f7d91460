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

    /// <summary>Distance from the middle of the arena to a hero who touches the wall. In arena pixels.</summary>
    private const float ToNorth = 710, ToSouth = 626, ToSide = 525;

    /// <summary>Distance from the middle line, so that the hero stands beside the gate. In arena pixels.</summary>
    private const float BesideGate = 260;

    private Instant? began;

    public void Step(BossCore boss)
    {
        if (began == null)
        {
            began = boss.Time;
            var at = BossBrain.ArenaCenter + wall * (wall.X != 0 ? ToSide : wall.Y > 0 ? ToNorth : ToSouth);
            if (wall.Y < 0) at.X += BesideGate;
            GameField.Instance!.Hero!.Object.WorldPosition = boss.Paint.U(at.X, at.Y);
        }
        CarefulHero.PressDirectionKeys(boss.Time - began.Value < LeanSeconds ? wall : default);
    }
}
