using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// Explains why the hero stops at a pool that the player can't see, because the wall before it hides nearly all of it.
public sealed partial class HeroController
{
    public const string PoolWarningTextTag = "pool";

    /// <summary>How far ahead the hero looks for a pool, in cells.</summary>
    private const float PoolLookAheadCells = 0.75f;

    /// <summary>
    /// Shows a text above a hero who can't walk on because of a pool that the player doesn't see. The text says why the hero stops.
    /// </summary>
    private void WarnAboutUnseenPool(Vector2 direction)
    {
        // The player needs an explanation only when the hero is stopped at the edge of the pool.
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
