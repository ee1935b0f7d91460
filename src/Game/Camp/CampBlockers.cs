namespace Lampwarren.Game.Camp;

/// <summary>The round things in the camp that nobody walks through.</summary>
public static class CampBlockers
{
    /// <summary>Where a body that wants to go from p0 to p ends up.</summary>
    /// <param name="terrainHit">Whether a spot lies in a wall.</param>
    public static Vector2 Slide(Vector2 p, Vector2 p0, float rx, float ry, Func<Vector2, bool> terrainHit) => p;
}
