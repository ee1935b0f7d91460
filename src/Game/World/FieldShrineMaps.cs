/*
 * Stores hand-drawn places as static tables of positions and cell drawings, and finds which of
 * them contains a given cell. The lookups for shrines, frosts and altars share Find, while hell
 * sites have a type of their own and need their own loops. InShrine combines these lookups into
 * one test for a point. FieldSites reads the same tables and keeps its generated houses, caves and
 * dens at a distance from them, so moving or resizing an entry can also change which sites are
 * built nearby.
 */
namespace Lampwarren.Game.World;

/// <summary>
/// The places that were drawn by hand: forest and frost shrines, crystal altars, the crystal plaza with its fort, the hell plaza and the hell sites.
/// </summary>
public static partial class FieldShrineMaps
{
    public const int PlazaX0 = 1327, PlazaY0 = 1250;

    public static readonly Map[] Shrines =
    [
        new("s1", "A", 948, 1123, ShrineMapRows.FirstMossShrine, 7, 14.75f),
        new("s2", "B", 793, 1141, ShrineMapRows.SecondMossShrine, 7, 13.55f),
    ];

    public static readonly Map[] Frosts =
    [
        new("f1", "A", 700, 1021, ShrineMapRows.FirstFrostShrine, 7, 11.3f),
        new("f2", "B", 610, 1231, ShrineMapRows.SecondFrostShrine, 7, 11.4f),
    ];

    /// <summary>
    /// The four altars share one drawing, so an edit to AltarRoom changes all of them.
    /// </summary>
    public static readonly Map[] Altars =
    [
        new("c1", "blink", 1093, 1370, ShrineMapRows.AltarRoom, 7.5f, 9.4f),
        new("c2", "guard", 1193, 1450, ShrineMapRows.AltarRoom, 7.5f, 9.4f),
        new("c3", "rain", 1423, 1070, ShrineMapRows.AltarRoom, 7.5f, 9.4f),
        new("c4", "sweep", 1313, 840, ShrineMapRows.AltarRoom, 7.5f, 9.4f),
    ];

    public static readonly Map Plaza = new("plaza", "plaza", PlazaX0, PlazaY0, ShrineMapRows.CrystalPlaza, 7.5f, 10);
    public static readonly Map HellPlaza = new("hplaza", "plaza", 992, 579, ShrineMapRows.HellPlaza, 8.5f, 9);

    /// <summary>
    /// Rooms and doors are given relative to their site, not to the world: the last room of h3
    /// starts at column 35 and is 8 wide, which ends at 43 within a width of 46. BossDoor repeats
    /// the number of an entry in Doors, so change both together.
    /// </summary>
    public static readonly HellSite[] HellSites =
    [
        new("h1", "delving", 620, 655, 57, 45)
        {
            RockWall = true,
            Rooms =
            [
                new(6, 42, 2, 2), new(2, 33, 11, 8), new(14, 36, 3, 2), new(18, 32, 13, 10), new(32, 36, 3, 2),
                new(36, 31, 14, 11), new(42, 27, 2, 3), new(30, 22, 20, 4), new(27, 23, 2, 2), new(14, 11, 12, 15),
                new(15, 2, 10, 6),
            ],
            Doors = [new(1, new(19, 9, 2, 1))],
            Spirit = new(20.5f, 5.2f),
            Boss = new(20, 18),
            Battle = "hellbat",
            BossNameKey = "lair_hellbat",
            BossDoor = 1,
        },
        new("h2", "puzzle", 820, 545, 23, 20)
        {
            Rooms = [new(2, 4, 18, 13), new(10, 0, 2, 3)],
            Spirit = new(11.5f, 15.4f),
        },
        new("h3", "delving", 1340, 691, 46, 19)
        {
            RockWall = true,
            Rooms = [new(8, 16, 2, 2), new(2, 4, 15, 11), new(20, 2, 12, 15), new(35, 5, 8, 8)],
            Doors = [new(1, new(18, 8, 1, 2)), new(2, new(33, 8, 1, 2))],
            Spirit = new(39.5f, 9.2f),
            Boss = new(26, 9),
            Battle = "helldragon",
            BossNameKey = "lair_helldragon",
            BossDoor = 2,
        },
    ];

    public static HellSite? HellOf(int x, int y)
    {
        foreach (var site in HellSites)
            if (site.Has(x, y)) return site;
        return null;
    }

    /// <summary>
    /// The comparison is exact and case-sensitive. A null or unknown id matches no site and gives
    /// null.
    /// </summary>
    public static HellSite? HellGet(string? id)
    {
        foreach (var site in HellSites)
            if (site.Id == id) return site;
        return null;
    }

    /// <summary>
    /// If maps overlap, the one listed first wins.
    /// </summary>
    public static Map? Find(Map[] maps, int x, int y)
    {
        foreach (var map in maps)
            if (map.Has(x, y)) return map;
        return null;
    }

    public static Map? ShrineOf(int x, int y) => Find(Shrines, x, y);
    public static Map? FrostOf(int x, int y) => Find(Frosts, x, y);
    public static Map? AltarOf(int x, int y) => Find(Altars, x, y);

    /// <summary>
    /// HellOf searches only HellSites, so the hell plaza needs its own test.
    /// </summary>
    public static bool InHell(int x, int y) => HellOf(x, y) != null || HellPlaza.Has(x, y);

    /// <summary>Whether a point lies in a shrine, an altar room, a plaza or a hell site. The fort doesn't count.</summary>
    public static bool InShrine(float x, float y)
    {
        // Rounds down instead of cutting off the fraction, so that -0.5 belongs to cell -1 and not
        // to cell 0.
        int cellX = (int)MathF.Floor(x), cellY = (int)MathF.Floor(y);
        return ShrineOf(cellX, cellY) != null || FrostOf(cellX, cellY) != null || AltarOf(cellX, cellY) != null
            || Plaza.Has(cellX, cellY) || InHell(cellX, cellY);
    }
}
