namespace Lampwarren.Game.World;

/// <summary>The boss lairs: open arenas, each enclosed by a ring of rock with one gate on the lower side.</summary>
public static partial class FieldLairs
{
    // Distances from the lair's cell to the edges of the arena, in cells.
    public const int Left = 6, Right = 6, Up = 8, Down = 7;
    // Thickness of the ring of rock in cells: on three sides, and on the lower side.
    public const int Ring = 2, RingDown = 4;
    /// <summary>Cells from the middle of the gate to its edge.</summary>
    public const int GateHalf = 2;

    public static readonly Lair[] All =
    [
        CreateLair("mine",      RegionId.Camp,    932,  974),
        CreateLair("moss",      RegionId.Moss,    800,  1079),
        CreateLair("queen",     RegionId.Hive,    1000, 1179),
        CreateLair("crystal",   RegionId.Desert,  1087, 847),
        CreateLair("penguin",   RegionId.Ice,     630,  1379),
        CreateLair("sanctuary", RegionId.Crystal, 1350, 1289),
        CreateLair("twins",     RegionId.Hell,    1000, 599),
        CreateLair("slime",     RegionId.Camp,    988,  1069),
    ];

    /// <summary>The lairs of the two bosses that live in hell sites. They have no arena of their own.</summary>
    public static readonly Lair[] Hell =
    [
        .. from site in FieldShrineMaps.HellSites
           where site.HasBoss
           select new Lair(site.Id, site.BossNameKey!, site.Battle!, RegionId.Hell, site.BossCell.X, site.BossCell.Y),
    ];

    public static Lair? Get(string? id)
    {
        foreach (var lair in All)
            if (lair.Id == id) return lair;
        return null;
    }

    public static bool IsHell(Lair? lair) => lair != null && Array.IndexOf(Hell, lair) >= 0;

    public static CellRect Arena(Lair lair) => new(lair.X - Left, lair.Y - Down, Left + 1 + Right, Down + 1 + Up);

    public static bool In(Lair lair, int x, int y) => x >= lair.X - Left && x <= lair.X + Right && y >= lair.Y - Down && y <= lair.Y + Up;

    public static bool InArena(int x, int y)
    {
        foreach (var lair in All)
            if (In(lair, x, y)) return true;
        return false;
    }

    public static bool RingCell(int x, int y, out bool isRock)
    {
        // A ring of rock lies around each arena. Its lower side is thicker, and a gate of open cells leads through it. Returns true for all cells of
        // the ring, including those of the gate.
        isRock = false;
        foreach (var lair in All)
        {
            // Left, Right, Up and Down are the distances from the lair's centre to the edges of its arena.
            var isInArenaOrRing = x >= lair.X - Left - Ring && x <= lair.X + Right + Ring && y >= lair.Y - Down - RingDown && y <= lair.Y + Up + Ring;
            if (!isInArenaOrRing || In(lair, x, y)) continue;
            if (FieldShrineMaps.IsInFort(lair.X, lair.Y)) continue; // the fort has walls of its own around this lair
            var isBelowArena = y < lair.Y - Down;
            var isGate = isBelowArena && Math.Abs(x - lair.X) <= GateHalf;
            isRock = !isGate;
            return true;
        }
        return false;
    }

    public static bool RingRock(int x, int y) => RingCell(x, y, out var isRock) && isRock;

    /// <summary>
    /// Whether rock at this cell belongs to the walls around a boss: the ring of an arena, the fort, or a place in hell. Gates and
    /// doors don't count, because they open later.
    /// </summary>
    public static bool IsWallAroundBoss(int x, int y) =>
        (RingRock(x, y) || FieldShrineMaps.IsInFort(x, y) || FieldShrineMaps.HellRock(x, y)) && !FieldShrineMaps.IsGateOrDoor(x, y);

    /// <summary>Whether a point is near a lair. Nests, chests, hazards and monsters aren't placed there.</summary>
    public static bool NearLair(float x, float y)
    {
        foreach (var lair in All)
            if (x > lair.X - 10 && x < lair.X + 11 && y > lair.Y - 11 && y < lair.Y + 13) return true;
        return false;
    }

    public static bool NearLair(Vector2 p) => NearLair(p.X, p.Y);

    private static Lair CreateLair(string id, RegionId region, int x, int y) => new(id, "lair_" + id, id, region, x, y);
}
