namespace Lampwarren.Game.World;

// Calculates where the regions lie and which walls hold ore. All distances are in cells.
public static partial class WorldRegions
{
    private const int CampX = 1000, CampY = 1000;
    private const int HiveX = 1000, HiveY = 1180;
    private const double CampRegionRadiusCells = 100, MiddleRegionsOuterRadiusCells = 250;
    private const double OreFreeRadiusCells = 20, ScarceOreRadiusCells = 35;

    public static RegionId At(WorldNoise noise, int x, int y) => At(noise, x, y, out _);

    /// <summary>Returns the region of a cell. <paramref name="bentDistance"/> is its distance from the centre after noise has bent the borders.</summary>
    public static RegionId At(WorldNoise noise, int x, int y, out double bentDistance)
    {
        // The regions are squares around the camp, but their borders are wavy: noise shifts the position of the cell by up to 14 cells. Noise is between
        // 0 and 1. Convert it to −1 to 1.
        double fx = x / 40.0, fy = y / 40.0;
        double noiseX = noise.Fbm(fx, fy, channel: 11), noiseY = noise.Fbm(fx, fy, channel: 12);
        double bendX = 2 * noiseX - 1, bendY = 2 * noiseY - 1;
        double dx = x - CampX, dy = y - CampY;
        double bentX = bendX * 14 + dx, bentY = bendY * 14 + dy;
        bentDistance = Math.Max(Math.Abs(bentX), Math.Abs(bentY));

        if (bentDistance < CampRegionRadiusCells) return RegionId.Camp;
        if (bentDistance >= MiddleRegionsOuterRadiusCells)
        {
            // Hell lies below the camp, ice to the left, crystal to the right.
            if (bentY <= -MiddleRegionsOuterRadiusCells) return RegionId.Hell;
            return bentX < 0 ? RegionId.Ice : RegionId.Crystal;
        }
        if (bentY <= 0) return RegionId.Desert;
        // The hive is a round area inside the forest, with a radius of 22 to 30 cells.
        double hx = x - HiveX, hy = y - HiveY;
        return Math.Sqrt(hx * hx + hy * hy) < bendX * 4 + 26 ? RegionId.Hive : RegionId.Moss;
    }

    public static int OreAt(WorldNoise noise, int x, int y, RegionDef region)
    {
        // Returns the tier of the ore, or 0 for none. A wall contains ore where the noise of the veins is above a threshold.
        int ordinaryOre = region.OreOuter, betterOre = region.OreDeep;
        if (ordinaryOre == 0) return 0;
        double dx = x - CampX, dy = y - CampY;
        var campDistance = Math.Sqrt(dx * dx + dy * dy);
        if (campDistance < OreFreeRadiusCells) return 0;

        var depth = GetDepthShareInRegion(region.Id, Math.Max(Math.Abs(dx), Math.Abs(dy)));
        // There is more ore deep in the region. Drift also makes large areas with more and with less ore.
        var depthChange = depth * -0.07;
        var drift = noise.Value(x / 34.0, y / 34.0, channel: 41);
        var driftChange = (drift - 0.5) * 0.16;
        // The two constants stay apart, because adding them first would change the rounding, and with it existing caves.
        var threshold = depthChange + 0.865 + driftChange + 0.019;
        // There is less ore close to the camp.
        if (campDistance < ScarceOreRadiusCells)
            threshold = (ScarceOreRadiusCells - campDistance) * 0.08 / (ScarceOreRadiusCells - OreFreeRadiusCells) + threshold;

        // A little randomness makes the edges of the veins ragged.
        var vein = noise.Value(x * 0.25, y * 0.25, channel: 40);
        var randomChange = (noise.Hash(x, y, channel: 42) - 0.5) * 0.05;
        if (vein + randomChange < threshold) return 0;

        if (betterOre == 0) return ordinaryOre;
        // The part of a region that is farther from the camp has better ore. Noise makes the border between the parts irregular.
        var borderNoise = noise.Value(x / 9.0, y / 9.0, channel: 43);
        var isInFartherPart = depth + (borderNoise - 0.5) * 0.35 > region.DeepStart;
        return isInFartherPart ? betterOre : ordinaryOre;
    }

    // Returns how deep in its region a cell lies: 0 at the inner border, 1 at the outer one.
    private static double GetDepthShareInRegion(RegionId id, double distanceFromCamp) => id switch
    {
        RegionId.Camp => Math.Min(1, distanceFromCamp / 100),
        RegionId.Moss or RegionId.Hive or RegionId.Desert => Math.Clamp((distanceFromCamp - 100) / 150, 0, 1),
        _ => Math.Clamp((distanceFromCamp - 250) / 250, 0, 1),
    };
}
