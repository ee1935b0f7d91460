using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Camp;

/// <summary>The round things in the camp that nobody walks through: flat ellipses on the ground.</summary>
public static class CampBlockers
{
    /// <summary>Who was pushed out stands so much beyond the edge.</summary>
    private const float Beyond = 1.002f;

    private static readonly List<(Vector2 Center, Vector2 Radius)> All = [];
    private static readonly StaticReset Resets = new(All.Clear);

    public static void Clear() => All.Clear();

    public static void Add(Vector2 center, float rx, float ry) => All.Add((center, new Vector2(rx, ry)));

    /// <summary>Whether a body of this size can't stand there.</summary>
    public static bool Blocked(Vector2 p, float rx, float ry)
    {
        foreach (var (center, radius) in All)
            if (((p - center) / (radius + new Vector2(rx, ry))).LengthSquared() < 1) return true;
        return false;
    }

    /// <summary>Where a body that wants to go from p0 to p ends up.</summary>
    /// <param name="terrainHit">Whether a spot lies in a wall.</param>
    public static Vector2 Slide(Vector2 p, Vector2 p0, float rx, float ry, Func<Vector2, bool> terrainHit)
    {
        if (!Blocked(p, rx, ry)) return p;
        var at = p;
        foreach (var (center, radius) in All)
        {
            var size = radius + new Vector2(rx, ry);
            var off = (at - center) / size;
            var far = off.Length();
            if (far >= 1) continue;
            if (far < 0.0001f)
            {
                at = p0;
                continue;
            }
            var aside = center + size * (off / far) * Beyond;
            at = terrainHit(aside) ? p0 : aside;
        }
        return Blocked(at, rx, ry) ? p0 : at;
    }
}
