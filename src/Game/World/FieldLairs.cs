namespace Lampwarren.Game.World;

/// <summary>The boss lairs: open arenas in a ring of rock with one gate on the lower side.</summary>
public static partial class FieldLairs
{
    // The arena's extent around the lair's cell, and the thickness of its ring.
    public const int Left = 6, Right = 6, Up = 8, Down = 7;
    public const int Ring = 2, RingDown = 4;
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

    /// <summary>The lairs of the two bosses that live in hell sites; these have no arena of their own.</summary>
    public static readonly Lair[] Hell =
    [
        .. from site in FieldShrineMaps.HellSites
           where site.HasBoss
           select new Lair(site.Id, site.BossNameKey!, site.Battle!, RegionId.Hell, site.BossCell.X, site.BossCell.Y),
    ];

    /// <summary>The arena lair with that id, or null.</summary>
    public static Lair? Get(string? id)
    {
        foreach (var lair in All)
            if (lair.Id == id) return lair;
        return null;
    }

    public static bool IsHell(Lair? lair) => lair != null && Array.IndexOf(Hell, lair) >= 0;

    public static CellRect Arena(Lair lair) => new(lair.X - Left, lair.Y - Down, Left + 1 + Right, Down + 1 + Up);

    public static bool In(Lair lair, int x, int y) =>
        x >= lair.X - Left && x <= lair.X + Right && y >= lair.Y - Down && y <= lair.Y + Up;

    public static bool InArena(int x, int y)
    {
        foreach (var lair in All)
            if (In(lair, x, y)) return true;
        return false;
    }

    /// <summary>
    /// Whether a cell lies on a lair's ring; <paramref name="isRock"/> tells its rock from the open gate.
    /// </summary>
    public static bool RingCell(int x, int y, out bool isRock)
    {
        isRock = false;
        foreach (var lair in All)
        {
            if (x < lair.X - Left - Ring || x > lair.X + Right + Ring) continue;
            if (y < lair.Y - Down - RingDown || y > lair.Y + Up + Ring || In(lair, x, y)) continue;
            if (FieldShrineMaps.IsInFort(lair.X, lair.Y)) continue; // the fort walls this one
            isRock = y >= lair.Y - Down || Math.Abs(x - lair.X) > GateHalf;
            return true;
        }
        return false;
    }

    public static bool RingRock(int x, int y) => RingCell(x, y, out var rock) && rock;

    /// <summary>
    /// Whether a cell of rock belongs to the walls around a boss: the ring of an arena, the fort, or a place in hell. Gates and doors
    /// that open later don't.
    /// </summary>
    public static bool IsBossWall(int x, int y) =>
        (RingRock(x, y) || FieldShrineMaps.IsInFort(x, y) || FieldShrineMaps.HellRock(x, y)) && !FieldShrineMaps.Opens(x, y);

    /// <summary>Whether a point is so close to a lair that nests, chests, hazards and monsters keep out.</summary>
    public static bool NearLair(float x, float y)
    {
        foreach (var lair in All)
            if (x > lair.X - 10 && x < lair.X + 11 && y > lair.Y - 11 && y < lair.Y + 13) return true;
        return false;
    }

    public static bool NearLair(Vector2 p) => NearLair(p.X, p.Y);

    private static Lair CreateLair(string id, RegionId region, int x, int y) => new(id, "lair_" + id, id, region, x, y);
}
