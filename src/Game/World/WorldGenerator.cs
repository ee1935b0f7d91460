using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

/// <summary>
/// Generates the cave as it is before anybody changes it. Each cell depends only on the seed and its position. Saves contain
/// only the broken cells, so changing a threshold or the order of the layers changes the caves of existing saves.
/// </summary>
public sealed partial class WorldGenerator
{
    public const int WorldSize = 1000;
    /// <summary>Edges of the world. The outermost cells are always rock; see <see cref="InWorld(int, int)"/>.</summary>
    public const int WorldMin = 500, WorldMax = 1500;
    public const WallType CampWallA = WallType.Dirt, CampWallB = WallType.Stone;
    public const double CampWallScatter = 0.37;
    /// <summary>No caves are generated within this many cells of the camp.</summary>
    public const int CaveFreeRadius = 9;

    private static readonly CellData Rock = CellData.Wall(WallType.Rock, 0);

    private readonly Func<int, int, RegionId, CellData> getWallWithoutOre;

    public WorldGenerator(int seed, CellPos campCorner, int campSize)
    {
        Noise = new(seed);
        Camp = campCorner;
        CampSize = campSize;
        Sites = new(Noise, campCorner);
        getWallWithoutOre = CreateWallWithoutOre;
    }

    /// <summary>The lower right one of the four cells that meet at the camp's centre. Maps mark the camp here.</summary>
    public static CellPos CampCell => new(1000, 999);
    public static Vector2 CampCenter => new(1000, 1000);
    /// <summary>Centre of the jelly pools near the camp.</summary>
    public static CellPos JellyAt => new(988, 1069);

    public WorldNoise Noise { get; }
    public FieldSites Sites { get; }
    public CellPos Camp { get; }
    /// <summary>Width and height of the open square in the camp, in cells.</summary>
    public int CampSize { get; private set; }

    public void SetCampSize(int size) => CampSize = size;

    public static bool InWorld(int x, int y) => x > WorldMin && x < WorldMax - 1 && y > WorldMin && y < WorldMax - 1;

    /// <summary>Also returns false when a coordinate is NaN.</summary>
    public static bool InWorld(Vector2 position) =>
        position.X >= WorldMin + 1 && position.X < WorldMax - 1 && position.Y >= WorldMin + 1 && position.Y < WorldMax - 1;

    public float DistanceToCamp(int x, int y)
    {
        int dx = x - Camp.X, dy = y - Camp.Y;
        return MathF.Sqrt(dx * dx + dy * dy);
    }

    public bool InCampArea(int x, int y)
    {
        int dx = x - Camp.X, dy = y - Camp.Y, low = -CampSize / 2, high = CampSize / 2;
        return dx >= low && dx < high && dy >= low && dy < high;
    }

    public RegionId RegionAt(int x, int y) => WorldRegions.At(Noise, x, y);

    /// <summary>Returns the cell as it is generated.</summary>
    public CellData BaseCell(int x, int y)
    {
        // The order matters: the first of these layers that contains the cell decides.
        if (!InWorld(x, y)) return Rock;
        if (TryCreateCampCell(x, y, out var cell)) return cell;
        if (FieldShrineMaps.TryFortCell(x, y, out cell)) return cell;
        if (FieldShrineMaps.TryHellCell(x, y, getWallWithoutOre, out cell)) return cell;
        if (FieldLairs.InArena(x, y)) return CellData.Floor;
        // A ring of rock with a gate surrounds each arena.
        if (FieldLairs.RingCell(x, y, out var isRock)) return isRock ? Rock : CellData.Floor;
        if (FieldShrineMaps.TryCell(x, y, getWallWithoutOre, out cell)) return cell;
        if (Sites.TryCell(x, y, out cell)) return cell;
        if (TryCreateCaveCell(x, y, out cell)) return cell;
        return CreateWallCell(x, y);
    }

    private bool TryCreateCampCell(int x, int y, out CellData cell)
    {
        // The camp is open floor with a wall around it.
        cell = CellData.Floor;
        if (InCampArea(x, y)) return true;
        // The open cells go from -CampSize / 2 to CampSize / 2 - 1. The wall is one cell farther out on each side.
        int dx = x - Camp.X, dy = y - Camp.Y, low = -CampSize / 2 - 1, high = CampSize / 2;
        if (dx < low || dx > high || dy < low || dy > high) return false;
        cell = CellData.Wall(ChooseCampWallMaterial(x, y), need: 0);
        return true;
    }

    private bool TryCreateCaveCell(int x, int y, out CellData cell)
    {
        cell = default;
        if (DistanceToCamp(x, y) <= CaveFreeRadius) return false;
        var caveNoise = Noise.Fbm(x / 9.0, y / 9.0, channel: 1);
        var isCave = caveNoise > 0.7;
        var isOpen = isCave || IsThinTunnel(x, y);
        if (!isOpen) return false;
        cell = new() { FloorKind = ChooseFloorKind(x, y, RegionAt(x, y), caveNoise) };
        return true;
    }

    private bool IsThinTunnel(int x, int y) => Math.Abs(Noise.Fbm(x / 16.0, y / 16.0, channel: 2) - 0.5) < 0.012;

    private CellData CreateWallCell(int x, int y)
    {
        var region = WorldRegions.Get(RegionAt(x, y));
        // Patches of rock interrupt the region's own walls.
        const double RockPatchThreshold = 0.87;
        if (region.Id != RegionId.Camp && Noise.Value(x / 5.0, y / 5.0, channel: 4) > RockPatchThreshold) return Rock;
        var material = ChooseWallMaterial(x, y, region);
        if (material == WallType.Rock) return Rock;
        var (ore, neededPickTier) = (WorldRegions.OreAt(Noise, x, y, region), region.Need);
        return ore != 0 ? CellData.OreCell(ore, material, neededPickTier) : CellData.Wall(material, neededPickTier);
    }

    // Creates a wall of a region's own materials, without ore or patches of rock. The cell itself may lie in another region.
    private CellData CreateWallWithoutOre(int x, int y, RegionId id)
    {
        var region = WorldRegions.Get(id);
        var material = ChooseWallMaterial(x, y, region);
        return material == WallType.Rock ? Rock : CellData.Wall(material, region.Need);
    }

    private WallType ChooseWallMaterial(int x, int y, RegionDef region)
    {
        if (region.Id == RegionId.Camp) return ChooseCampWallMaterial(x, y);
        return Noise.Value(x / 6.0, y / 6.0, channel: 3) < region.Mix ? region.WallB : region.WallA;
    }

    private WallType ChooseCampWallMaterial(int x, int y)
    {
        var scatter = Noise.Value(x / 2.2, y / 2.2, channel: 3) * 0.6 + Noise.Hash(x, y, channel: 7) * 0.4;
        return scatter < CampWallScatter ? CampWallB : CampWallA;
    }
}
