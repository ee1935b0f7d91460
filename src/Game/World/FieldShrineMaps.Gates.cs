using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

// The fort around the sanctuary's lair, the gates of the fort and of hell, and the doors of the hell sites. In these names,
// C is the centre, X0 and Y0 the lowest coordinates, X1 and Y1 the highest, W the width, and R a radius. All are in cells.
public static partial class FieldShrineMaps
{
    public const int FortCx = 1350;
    public const int FortX0 = 1328, FortX1 = 1364, FortY0 = 1260, FortY1 = 1305;
    /// <summary>The arena inside the fort, from its first cell to its last.</summary>
    public const int FortAx0 = 1344, FortAx1 = 1356, FortAy0 = 1282, FortAy1 = 1297;

    public const int GateX0 = 1332, GateW = 5, GateY = 1260;
    public const float GateCx = 1334.5f, GateCy = 1260;
    /// <summary>When all torches burn, the fort's gate opens as soon as the hero is nearer to its centre than this.</summary>
    public const float OpenR = 9;

    public const int HellGateX0 = 998, HellGateW = 5, HellGateY = 588;
    public const float HellGateCx = 1000.5f, HellGateCy = 588;
    public const float HellOpenR = 9;
    /// <summary>Point that the camera shows when the hell gate opens.</summary>
    public static readonly Vector2 HellCutSpot = new(1000.5f, 583.8f);

    /// <summary>The rooms inside the fort. Unlike those of hell sites, they are given in world cells.</summary>
    public static readonly RoomRect[] FortRooms =
    [
        new(1349, 1279, 2, 2), new(1344, 1271, 12, 7), new(1338, 1272, 5, 1), new(1330, 1268, 7, 8),
        new(1332, 1260, 4, 7),
    ];

    public static bool IsGateCell(int x, int y) => y == GateY && x >= GateX0 && x < GateX0 + GateW;
    public static bool IsHellGateCell(int x, int y) => y == HellGateY && x >= HellGateX0 && x < HellGateX0 + HellGateW;

    /// <summary>Whether a cell belongs to a door of a hell site or to a gate. The whole row of cells above a plaza counts as its gate.</summary>
    public static bool IsGateOrDoor(int x, int y) =>
        y == GateY && x >= Plaza.X0 && x < Plaza.X0 + Plaza.W
        || y == HellGateY && x >= HellPlaza.X0 && x < HellPlaza.X0 + HellPlaza.W
        || HellOf(x, y) is { } site && InDoor(site, x - site.X0, y - site.Y0);

    public static bool IsInFort(int x, int y) => x >= FortX0 && x <= FortX1 && y >= FortY0 && y <= FortY1;
    public static bool FortAt(float x, float y) => x >= FortX0 && x < FortX1 + 1 && y >= FortY0 && y < FortY1 + 1;

    /// <summary>Creates a room from its first and its last cell.</summary>
    public static RoomRect Room(int x0, int y0, int x1, int y1) => new(x0, y0, x1 - x0, y1 - y0);

    public static bool InRoom(RoomRect r, int x, int y) => x >= r.X && x <= r.X + r.SpanToLastCellX && y >= r.Y && y <= r.Y + r.SpanToLastCellY;

    public static bool InRooms(HellSite site, int localX, int localY) => IsInAnyRoom(site.Rooms, localX, localY);

    public static bool InDoor(HellSite site, int localX, int localY)
    {
        foreach (var door in site.Doors)
            if (InRoom(door.R, localX, localY)) return true;
        return false;
    }

    /// <summary>Fills the list with the world cells of all doors of a group.</summary>
    public static void DoorCells(HellSite site, int group, List<CellPos> cells)
    {
        cells.Clear();
        foreach (var (doorGroup, door) in site.Doors)
        {
            if (doorGroup != group) continue;
            // A door of a single cell has a span of 0, hence the <=.
            for (var y = door.Y; y <= door.Y + door.SpanToLastCellY; y++)
                for (var x = door.X; x <= door.X + door.SpanToLastCellX; x++) cells.Add(new(site.X0 + x, site.Y0 + y));
        }
    }

    private static bool IsInAnyRoom(RoomRect[] rooms, int x, int y)
    {
        foreach (var room in rooms)
            if (InRoom(room, x, y)) return true;
        return false;
    }
}
