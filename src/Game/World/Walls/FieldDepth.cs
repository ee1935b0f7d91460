using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Walls;

/// <summary>
/// Decides how walls and figures cover each other. Each row of cells is drawn in this order: first the figures that a wall covers, then
/// the walls in front of them, then all other figures. So no wall cuts off a part of a figure beside it. Within each of these groups,
/// whatever is farther up on the ground is drawn first.
/// </summary>
public static class FieldDepth
{
    private const float FigureHalfWidthCells = 0.3f;
    /// <summary>A wall hides the lower part of the cell behind it, up to this height.</summary>
    private const float CellShareHiddenByWall = 0.85f;

    // The sorting position is the row of cells plus an offset. Higher positions are drawn first, so the others cover them. These are the offsets:
    //   0.5 to 1    figures behind a wall
    //   0.45        the wall that covers them
    //   0 to 0.4    figures on open ground
    private const float OpenGroundMaxSortOffset = 0.4f, WallSortOffset = 0.45f, BehindWallMinSortOffset = 0.5f;

    /// <summary>Returns the sorting position of a wall. A wall covers figures in the row above its own.</summary>
    public static float GetWallSortY(CellPos cell) => cell.Y + 1 + WallSortOffset;

    /// <summary>Returns the sorting position of a figure. Lower values are drawn in front.</summary>
    public static float GetSortY(WorldGrid world, Vector2 feet)
    {
        var row = MathF.Floor(feet.Y);
        var heightInRow = feet.Y - row;
        // A figure whose feet are inside a wall is sorted as if it stood behind this wall, so in the next row up.
        var isInsideWall = heightInRow > 0 && IsWall(world, (int)MathF.Floor(feet.X), (int)row);
        var isOnOpenGround = !isInsideWall && !IsBehindWall(world, feet);
        if (isOnOpenGround) return row + heightInRow * OpenGroundMaxSortOffset;
        var rowBehindWall = isInsideWall ? row + 1 : row;
        return rowBehindWall + BehindWallMinSortOffset + heightInRow * (1 - BehindWallMinSortOffset);
    }

    /// <summary>Whether the first figure is in front of the second or level with it, so that it may cover it.</summary>
    public static bool IsInFront(WorldGrid world, Vector2 first, Vector2 second) => GetSortY(world, first) <= GetSortY(world, second);

    /// <summary>Returns what must be subtracted from the sorting position of a flying figure, so that no wall cuts it off.</summary>
    public static float GetFlyerSortOffset(WorldGrid world, Vector2 ground)
    {
        var row = MathF.Floor(ground.Y);
        var heightInRow = ground.Y - row;
        // Sort a flying figure as if it were above open ground, because a wall covers only the figures that are sorted behind it.
        return GetSortY(world, ground) - row - heightInRow * OpenGroundMaxSortOffset;
    }

    /// <summary>Whether the wall in front of a figure covers its feet.</summary>
    public static bool IsBehindWall(WorldGrid world, Vector2 feet)
    {
        var below = (int)MathF.Floor(feet.Y) - 1;
        var (left, right) = ((int)MathF.Floor(feet.X - FigureHalfWidthCells), (int)MathF.Floor(feet.X + FigureHalfWidthCells));
        return IsWall(world, left, below) || (right != left && IsWall(world, right, below));
    }

    /// <summary>Returns the nearest position at which something on the ground is visible. In a cell behind a wall, that is the upper end of the cell.</summary>
    public static Vector2 FindVisibleSpotNear(WorldGrid world, Vector2 spot)
    {
        // Walls hide what is inside them, and most of the cell behind them.
        if (IsWall(world, (int)MathF.Floor(spot.X), (int)MathF.Floor(spot.Y)))
        {
            // Something between walls on all sides stays where it is.
            if (FindSpotBesideWall(world, spot) is not { } openSpot) return spot;
            spot = openSpot;
        }
        // A wall in front hides the lower part of the cell. Move the spot up until it can be seen.
        return IsBehindWall(world, spot) ? spot with { Y = MathF.Max(spot.Y, MathF.Floor(spot.Y) + CellShareHiddenByWall) } : spot;
    }

    private static Vector2? FindSpotBesideWall(WorldGrid world, Vector2 spot)
    {
        // The spot is inside the wall of this cell. Move it to the next cell at the side or above, but no farther, because it might get into another cave.
        // Don't move it down, where it would be in front of the wall.
        var (x, y) = ((int)MathF.Floor(spot.X), (int)MathF.Floor(spot.Y));
        var positionInCell = spot - new Vector2(x, y);
        var nearerSide = positionInCell.X < 0.5f ? -1 : 1;
        var isOpenAbove = !IsWall(world, x, y + 1);
        // Prefer the shorter way. The way to the side is also taken if there is another wall above.
        var isSideNearer = MathF.Min(positionInCell.X, 1 - positionInCell.X) < 1 - positionInCell.Y;
        var shouldMoveToSide = (isSideNearer || !isOpenAbove) && !IsWall(world, x + nearerSide, y);
        if (shouldMoveToSide) return spot with { X = x + 0.5f + nearerSide * (0.5f + FigureHalfWidthCells) };
        return isOpenAbove ? spot with { Y = y + 1 } : null;
    }

    // Also finds walls that aren't loaded, because the place of a thing must not depend on what is loaded.
    private static bool IsWall(WorldGrid world, int x, int y) => world.Peek(x, y).IsSolid;
}
