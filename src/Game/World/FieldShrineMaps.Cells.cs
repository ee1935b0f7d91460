namespace Lampwarren.Game.World;

// The cells of the fort, hell sites, plazas, shrines and altars. The methods return false for other cells. `getWall` returns a region's usual wall.
public static partial class FieldShrineMaps
{
    private static readonly CellData Rock = CellData.Wall(WallType.Rock, 0);
    private static readonly CellData Water = new() { FloorKind = FloorKind.Water };
    private static readonly CellData Ice = new() { FloorKind = FloorKind.Ice };

    public static bool TryFortCell(int x, int y, out CellData cell)
    {
        cell = CellData.Floor;
        if (!IsInFort(x, y)) return false;
        if (x >= FortAx0 && x <= FortAx1 && y >= FortAy0 && y <= FortAy1) return false; // the lair defines its own arena
        if (IsGateCell(x, y) || !IsInAnyRoom(FortRooms, x, y)) cell = Rock;
        return true;
    }

    public static bool TryHellCell(int x, int y, Func<int, int, RegionId, CellData> getWall, out CellData cell)
    {
        // Returns true for the cells of the hell gate, the hell plaza and the hell sites. The plaza and the rooms are open floor, the rest is walls.
        // The gate and the doors consist of rock, which the game removes when they open.
        cell = CellData.Floor;
        if (IsHellGateCell(x, y))
        {
            cell = Rock;
            return true;
        }
        if (HellPlaza.Has(x, y)) return true;
        // Is the cell part of one of the sites in hell?
        if (HellOf(x, y) is not { } site) return false;

        int localX = x - site.X0, localY = y - site.Y0;
        if (InDoor(site, localX, localY)) cell = Rock;
        else if (!InRooms(site, localX, localY)) cell = site.RockWall ? Rock : getWall(x, y, RegionId.Hell);
        return true;
    }

    /// <summary>Finds the cell at (x, y) if it is part of a shrine, an altar or the crystal plaza. Otherwise returns false.</summary>
    public static bool TryCell(int x, int y, Func<int, int, RegionId, CellData> getWall, out CellData cell)
    {
        cell = CellData.Floor;
        var (map, region) = FindMap(x, y);
        if (map == null) return false;
        // The maps are drawn with characters.
        cell = map.At(x, y) switch
        {
            '#' => getWall(x, y, region),
            '~' => Water,
            '=' => Ice,
            _ => CellData.Floor,
        };
        return true;
    }

    private static (Map? Map, RegionId Region) FindMap(int x, int y)
    {
        if (ShrineOf(x, y) is { } forestShrine) return (forestShrine, RegionId.Moss);
        if (FrostOf(x, y) is { } frostShrine) return (frostShrine, RegionId.Ice);
        return (AltarOf(x, y) ?? (Plaza.Has(x, y) ? Plaza : null), RegionId.Crystal);
    }

    /// <summary>Whether a cell belongs to the hell gate, to a door of a hell site, or to the walls of a hell site that is built of rock.</summary>
    public static bool HellRock(int x, int y)
    {
        if (IsHellGateCell(x, y)) return true;
        if (HellOf(x, y) is not { } site) return false;
        int localX = x - site.X0, localY = y - site.Y0;
        return InDoor(site, localX, localY) || (site.RockWall && !InRooms(site, localX, localY));
    }
}
