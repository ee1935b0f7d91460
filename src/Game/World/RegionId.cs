/*
 * Numbers the regions from 0 without gaps, because the values index FieldSkin.regionFloors.
 */
namespace Lampwarren.Game.World;

public enum RegionId : byte
{
    Camp = 0,
    Moss = 1,
    Hive = 2,
    Desert = 3,
    Ice = 4,
    Crystal = 5,
    Hell = 6,
}
