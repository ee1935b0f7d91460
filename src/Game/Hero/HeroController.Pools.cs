using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// A wall can hide a pool from the player. When the hero stops at such a pool, a text explains why.
public sealed partial class HeroController
{
    public const string PoolWarningTextTag = "pool";
    private const float PoolLookAheadCells = 0.75f;

    private void ExplainStopAtHiddenPool(Vector2 direction)
    {
        if (IsMoving || world == null || FieldText.Instance is not { } texts || texts.HasTag(PoolWarningTextTag)) return;
        var (x, y) = CellPos.FromPoint(Object.WorldPosition + direction * PoolLookAheadCells);
        var ahead = world.Get(x, y);
        // A wall below the pool on the screen hides nearly all of it.
        var isHiddenByWall = world.IsSolid(x, y - 1);
        if (!ahead.IsPool || !isHiddenByWall) return;
        var text = Loc.Get(ahead.FloorKind == FloorKind.Lava ? "hero_lava_ahead" : "hero_water_ahead");
        FieldText.Show(Object.WorldPosition + new Vector2(0, 1.7f), text, color: FieldText.Hard, big: false, PoolWarningTextTag);
    }
}
