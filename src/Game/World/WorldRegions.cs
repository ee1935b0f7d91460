using Lampwarren.Engine.Drawing;
using static Lampwarren.Game.World.WallType;

namespace Lampwarren.Game.World;

/// <summary>The seven regions, and which of them a cell belongs to.</summary>
public static partial class WorldRegions
{
    /// <summary>Indexed by <see cref="RegionId"/>.</summary>
    public static readonly RegionDef[] All =
    [
        // WallA and WallB are the materials of the walls, and Mix is the share of WallB. Need is the tier of the pick that breaks them. Ores are the tiers of
        // the ordinary ore and of the better ore deep in the region, which begins at the depth Deep. 0 means none. Hp and Atk make the monsters stronger.
        //                    Key        WallA   WallB  Mix   Need Ores Deep  Tint                        Hp     Atk
        CreateRegion(RegionId.Camp,    "camp",    Dirt,   Stone, 0.35, 0, 2, 3,  0.58, Color.FromBytes(255, 170, 100), 1,     1),
        CreateRegion(RegionId.Moss,    "moss",    Moss,   Stone, 0.25, 3, 4, 0,  0,    Color.FromBytes(120, 200, 110), 3.5f,  2.1f),
        CreateRegion(RegionId.Hive,    "hive",    Honey,  Honey, 0,    3, 0, 0,  0,    Color.FromBytes(255, 190, 70),  4,     2.2f),
        CreateRegion(RegionId.Desert,  "desert",  Sand,   Stone, 0.2,  4, 5, 0,  0,    Color.FromBytes(255, 210, 130), 8.2f,  4.4f),
        CreateRegion(RegionId.Ice,     "ice",     Ice,    Stone, 0.2,  5, 6, 0,  0,    Color.FromBytes(140, 210, 255), 18.7f, 9.2f),
        CreateRegion(RegionId.Crystal, "crystal", Quartz, Rock,  0.15, 6, 7, 8,  0.5,  Color.FromBytes(200, 150, 255), 47.5f, 19.4f),
        CreateRegion(RegionId.Hell,    "hell",    Lava,   Rock,  0.2,  8, 9, 10, 0.55, Color.FromBytes(255, 90, 60),   165,   47.5f),
    ];

    public static RegionDef Get(RegionId id) => All[(int)id];

    private static RegionDef CreateRegion(RegionId id, string key, WallType wallA, WallType wallB, double wallBShare, int neededPickTier,
        int oreOuter, int oreDeep, double deepStart, Color tint, float hp, float atk) => new()
        {
            Id = id,
            Key = key,
            NameKey = "region_" + key,
            WallA = wallA,
            WallB = wallB,
            Mix = wallBShare,
            Need = neededPickTier,
            OreOuter = oreOuter,
            OreDeep = oreDeep,
            DeepStart = deepStart,
            Tint = tint,
            Hp = hp,
            Atk = atk,
        };
}
