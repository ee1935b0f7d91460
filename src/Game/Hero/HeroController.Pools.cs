using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// Explains why the hero stops at a pool that the player can't see, because the wall before it hides nearly all of it.
public sealed partial class HeroController
{
    public const string PoolTextTag = "pool";

    /// <summary>How far ahead the hero looks for a pool, in cells.</summary>
    private const float PoolCheckCells = 0.75f;

    /// <summary>Shows a text above a hero who can't walk on because of a pool behind a wall.</summary>
    private void ShowHiddenPoolText(Vector2 direction)
    {
        if (IsMoving || world == null || FieldText.Instance?.HasTag(PoolTextTag) != false) return;
        var (x, y) = CellPos.FromPoint(Object.WorldPosition + direction * PoolCheckCells);
        var ahead = world.Get(x, y);
        if (!ahead.IsPool || !world.IsSolid(x, y - 1)) return;
        var text = Loc.Get(ahead.FloorKind == FloorKind.Lava ? "hero_lava_ahead" : "hero_water_ahead");
        FieldText.Show(Object.WorldPosition + new Vector2(0, 1.7f), text, FieldText.Hard, big: false, PoolTextTag);
    }
}
