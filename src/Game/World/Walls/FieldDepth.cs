using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Walls;

/// <summary>
/// What covers what among walls and those who stand between them. From back to front, each row of cells has those who stand
/// behind a wall, then the walls before them, then all others: nobody is cut by a wall beside him. Within each of these the
/// ground decides.
/// </summary>
public static class FieldDepth
{
    /// <summary>Nobody behind a wall comes farther out beyond its end; who is nearer to one only walks past it.</summary>
    private const float BodyHalfWidth = 0.3f;

    /// <summary>How far back in its cell a thing is seen over the raised top of the wall before it.</summary>
    private const float VisibleFrom = 0.85f;

    // Shares of a row, from its front.
    private const float OpenGroundShare = 0.4f, WallShare = 0.45f, BehindWallShare = 0.5f;

    /// <summary>A wall covers who stands in the row above its own.</summary>
    public static float GetWallSortY(CellPos cell) => cell.Y + 1 + WallShare;

    /// <param name="world">Its walls.</param>
    /// <param name="feet">Where somebody stands.</param>
    public static float GetSortY(WorldGrid world, Vector2 feet)
    {
        var row = MathF.Floor(feet.Y);
        var up = feet.Y - row;
        var (x, y) = ((int)MathF.Floor(feet.X), (int)row);
        // What is within a wall is behind it.
        if (up > 0 && IsWall(world, x, y)) return row + 1 + BehindWallShare + up * (1 - BehindWallShare);
        return IsBehind(world, feet) ? row + BehindWallShare + up * (1 - BehindWallShare) : row + up * OpenGroundShare;
    }

    /// <summary>Whether the first stands before the second, or level with him, and may hide him.</summary>
    public static bool Covers(WorldGrid world, Vector2 first, Vector2 second) => GetSortY(world, first) <= GetSortY(world, second);

    /// <summary>How much farther forward somebody is sorted who flies: no wall cuts him.</summary>
    public static float Flying(WorldGrid world, Vector2 ground)
    {
        var row = MathF.Floor(ground.Y);
        return GetSortY(world, ground) - row - (ground.Y - row) * OpenGroundShare;
    }

    /// <summary>Whether the wall before somebody covers his feet.</summary>
    public static bool IsBehind(WorldGrid world, Vector2 feet)
    {
        var below = (int)MathF.Floor(feet.Y) - 1;
        var (left, right) = ((int)MathF.Floor(feet.X - BodyHalfWidth), (int)MathF.Floor(feet.X + BodyHalfWidth));
        return IsWall(world, left, below) || (right != left && IsWall(world, right, below));
    }

    /// <summary>
    /// Where a thing is seen that shall lie here: behind a wall it lies at the back of its cell. Out of a wall it comes by the nearest
    /// open side, or it might end up in another cave.
    /// </summary>
    public static Vector2 SeenAt(WorldGrid world, Vector2 spot)
    {
        var (x, y) = ((int)MathF.Floor(spot.X), (int)MathF.Floor(spot.Y));
        if (IsWall(world, x, y))
        {
            var (within, shut) = (spot - new Vector2(x, y), IsWall(world, x, y + 1));
            var side = within.X < 0.5f ? -1 : 1;
            if ((shut || MathF.Min(within.X, 1 - within.X) < 1 - within.Y) && !IsWall(world, x + side, y)) spot.X = x + 0.5f + side * (0.5f + BodyHalfWidth);
            else if (shut) return spot;
            else spot.Y = y + 1;
        }
        return IsBehind(world, spot) ? spot with { Y = MathF.Max(spot.Y, MathF.Floor(spot.Y) + VisibleFrom) } : spot;
    }

    // Also where nothing is loaded yet: what is put down must not depend on it.
    private static bool IsWall(WorldGrid world, int x, int y) => world.Peek(x, y).IsSolid;
}
