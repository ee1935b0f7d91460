namespace Lampwarren.Game.World;

public static partial class WorldRegions
{
    private const int CenterX = 1000, CenterY = 1000;
    private const int HiveX = 1000, HiveY = 1180;
    private const double CampRadius = 100, MiddleRadius = 250;

    public static RegionId At(WorldNoise noise, int x, int y) => At(noise, x, y, out _);

    /// <summary>
    /// The region of a cell: squares around the camp whose borders a slow noise bends by up to 14 cells.
    /// <paramref name="bentDistance"/> is the bent distance from the centre.
    /// </summary>
    public static RegionId At(WorldNoise noise, int x, int y, out double bentDistance)
    {
        double fx = x / 40.0, fy = y / 40.0;
        double f1 = noise.Fbm(fx, fy, 11), f2 = noise.Fbm(fx, fy, 12);
        double wx = f1 + f1 - 1, wy = f2 + f2 - 1;
        double dx = x - CenterX, dy = y - CenterY;
        double px = wx * 14 + dx, py = wy * 14 + dy;
        bentDistance = Math.Max(Math.Abs(px), Math.Abs(py));

        if (bentDistance < CampRadius) return RegionId.Camp;
        if (bentDistance >= MiddleRadius)
        {
            if (py <= -MiddleRadius) return RegionId.Hell;
            return px < 0 ? RegionId.Ice : RegionId.Crystal;
        }
        if (py <= 0) return RegionId.Desert;
        double hx = x - HiveX, hy = y - HiveY;
        return Math.Sqrt(hx * hx + hy * hy) < wx * 4 + 26 ? RegionId.Hive : RegionId.Moss;
    }

    /// <summary>The ore tier of the wall at a cell, 0 = none.</summary>
    public static int OreAt(WorldNoise noise, int x, int y, RegionDef region)
    {
        if (region.OreOuter == 0) return 0;
        double dx = x - CenterX, dy = y - CenterY;
        var r = Math.Sqrt(dx * dx + dy * dy);
        if (r < 20) return 0;

        var t = GetDepth(region.Id, Math.Max(Math.Abs(dx), Math.Abs(dy)));
        var drift = noise.Value(x / 34.0, y / 34.0, 41);
        var threshold = t * -0.07 + 0.865 + (drift - 0.5) * 0.16 + 0.019;
        if (r < 35) threshold = (35 - r) * 0.08 / 15 + threshold; // fewer ores close to the camp

        var vein = noise.Value(x * 0.25, y * 0.25, 40);
        var jitter = noise.Hash(x, y, 42);
        if (vein + (jitter - 0.5) * 0.05 < threshold) return 0;

        if (region.OreDeep != 0)
        {
            var deep = noise.Value(x / 9.0, y / 9.0, 43);
            if (t + (deep - 0.5) * 0.35 > region.DeepStart) return region.OreDeep;
        }
        return region.OreOuter;
    }

    // How deep in its region a cell lies, 0..1, from its distance c to the centre.
    private static double GetDepth(RegionId id, double distance) => id switch
    {
        RegionId.Camp => Math.Min(1, distance / 100),
        RegionId.Moss or RegionId.Hive or RegionId.Desert => Math.Clamp((distance - 100) / 150, 0, 1),
        _ => Math.Clamp((distance - 250) / 250, 0, 1),
    };
}
