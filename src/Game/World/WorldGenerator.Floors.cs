namespace Lampwarren.Game.World;

// Chooses the floors of caves: plain ground, lava, water, ice or jelly.
public sealed partial class WorldGenerator
{
    private FloorKind ChooseFloorKind(int x, int y, RegionId region, double caveNoise)
    {
        // Lava and water lie only in the inner parts of caves, where the cave noise is high.
        var isInnerPart = caveNoise > 0.76;
        if (region == RegionId.Hell)
            return isInnerPart && Noise.Value(x * 0.25, y * 0.25, channel: 71) > 0.62 ? FloorKind.Lava : FloorKind.Ground;

        if (IsIceOrJelly(x, y, region)) return IsIce(x, y, region) ? FloorKind.Ice : FloorKind.Jelly;

        var isWater = isInnerPart && DistanceToCamp(x, y) > 30 && Noise.Value(x * 0.25, y * 0.25, channel: 74) > 0.74 && !HasIceOrJellyNearby(x, y);
        return isWater ? FloorKind.Water : FloorKind.Ground;
    }

    private bool IsIce(int x, int y, RegionId region) => region == RegionId.Ice && Noise.Value(x / 4.5, y / 4.5, channel: 72) > 0.55;

    private bool IsIceOrJelly(int x, int y, RegionId region)
    {
        if (IsIce(x, y, region)) return true;
        // Jelly lies in pools around a point near the camp. Small splashes lie between them and farther out, but not close to the camp.
        const int PoolRadius = 36, SplashRadius = 100, SplashFreeCampRadius = 14;
        double dx = x - JellyAt.X, dy = y - JellyAt.Y;
        var distance = Math.Sqrt(dx * dx + dy * dy);
        // The farther away a cell is, the higher the noise must be: from 0.58 to 0.78 for pools, and from 0.67 to 0.86 for splashes.
        var isPool = distance < PoolRadius && Noise.Value(x / 3.2, y / 3.2, channel: 73) > distance * 0.2 / PoolRadius + 0.58;
        if (isPool) return true;
        if (distance >= SplashRadius || DistanceToCamp(x, y) <= SplashFreeCampRadius) return false;
        var isSplash = Noise.Value(x / 1.6, y / 1.6, channel: 75) > (distance - PoolRadius) * 0.12 / (SplashRadius - PoolRadius) + 0.74;
        return isSplash;
    }

    // Water stays at least two cells away from ice and jelly.
    private bool HasIceOrJellyNearby(int x, int y)
    {
        for (var ny = y - 2; ny <= y + 2; ny++)
            for (var nx = x - 2; nx <= x + 2; nx++)
                if ((nx != x || ny != y) && InWorld(nx, ny) && IsIceOrJelly(nx, ny, RegionAt(nx, ny))) return true;
        return false;
    }
}
