using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Walls;

/// <summary>The sprites of walls and floors. Where one is missing, a plain colour is shown or nothing at all.</summary>
public sealed partial class FieldSkin
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Current = null);

    /// <summary>Decorations of the walls. Each array contains variants from small to large.</summary>
    public Sprite?[] mossBlobs = [], vines = [], honeyDrips = [], icicles = [], iceSparkles = [];
    public Sprite? honeyDrop, honeyShine, mossOverhang;

    /// <summary>Indexed by <see cref="WallType"/>.</summary>
    public Wall[] walls = new Wall[11];

    /// <summary>Lumps of ore from small to large, indexed by the tier of the ore.</summary>
    public Sprite?[][] oreSpritesByTier = [];

    /// <summary>Indexed by <see cref="FloorKind"/>.</summary>
    public Tile?[] floors = new Tile?[6];

    public WaterVariant[] waterVariants = [];

    /// <summary>Indexed by <see cref="RegionId"/>.</summary>
    public RegionFloor[] regionFloors = [.. Enumerable.Repeat(RegionFloor.None, 7)];

    /// <summary>Indexed by the sum of the open sides: 1 north, 2 west, 4 east.</summary>
    public Sprite?[] topOutlines = new Sprite?[8];

    /// <summary>Indexed by the sum of the open sides: 1 west, 2 east.</summary>
    public Sprite?[] frontOutlines = new Sprite?[4];

    /// <summary>
    /// A strip with a ragged edge. Beside a wall of another material, a wall shows it in that material's colour. It is painted for the right edge.
    /// </summary>
    public Sprite? blendEdge;

    /// <summary>The shadows that a wall casts on the ground beside it.</summary>
    public Sprite? shadowInFrontOfWall, shadowRightOfWall;

    public static FieldSkin? Current { get; set; }

    public Wall Get(WallType type) => (int)type < walls.Length ? walls[(int)type] : default;

    /// <summary>Returns the tile for this kind of floor, or that of plain ground if there is none.</summary>
    public Tile? Floor(FloorKind kind) => GetOrNull(floors, (int)kind) ?? GetOrNull(floors, 0);

    public Sprite?[] GetOreSprites(int tier) => (uint)tier < (uint)oreSpritesByTier.Length ? oreSpritesByTier[tier] : [];

    public RegionFloor GetRegionFloor(RegionId id) => (int)id < regionFloors.Length ? regionFloors[(int)id] : RegionFloor.None;

    public Sprite? TopOutline(bool north, bool west, bool east) => GetOrNull(topOutlines, (north ? 1 : 0) + (west ? 2 : 0) + (east ? 4 : 0));

    public Sprite? FrontOutline(bool west, bool east) => GetOrNull(frontOutlines, (west ? 1 : 0) + (east ? 2 : 0));

    internal static T? GetOrNull<T>(T?[]? items, int index) where T : class => items != null && (uint)index < (uint)items.Length ? items[index] : null;
}
