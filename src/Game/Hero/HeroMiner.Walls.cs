using System.Runtime.CompilerServices;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// Chooses the wall that the hero mines. Distances are in cells.
public sealed partial class HeroMiner
{
    private const float LookAheadCells = 0.75f;
    /// <summary>Greatest distance between the hero and the edge of a wall's cell.</summary>
    private const float MaxMiningDistanceCells = 0.8f;

    /// <summary>Returns the wall that the hero would mine now if he stood still.</summary>
    public CellPos? PeekWall() => FindWall(isMoving: false);

    private CellPos? FindWall(bool isMoving)
    {
        if (world == null) return null;
        var hero = Object.WorldPosition;
        var facing = controller.Direction;
        var ahead = CellPos.FromPoint(hero + facing * LookAheadCells);
        if (GetDistanceToCell(hero, ahead) < MaxMiningDistanceCells)
        {
            if (IsMineable(ahead)) return ahead;
            // A standing hero also hits a wall that is too hard for his pick. After some hits, he gives up on it (abandonedWall).
            if (!isMoving && ahead != abandonedWall && IsWall(ahead)) return ahead;
        }
        if (isMoving && FindWallInWayOfBody(hero, facing) is { } beside) return beside;
        return FindWallAround(hero);
    }

    /// <summary>
    /// Returns the nearest wall that would stop one side of a walking hero's body. There may be one even if the way ahead of his middle is free.
    /// </summary>
    private CellPos? FindWallInWayOfBody(Vector2 hero, Vector2 facing)
    {
        if (facing == Vector2.Zero) return null;
        var forward = Vector2.Normalize(facing);
        // Look at the two cells that the left and the right side of his body will touch next. halfWidth is measured across the walking direction.
        var halfWidth = MathF.Abs(forward.Y) * controller.BodyRadius.X + MathF.Abs(forward.X) * controller.BodyRadius.Y;
        var toSide = new Vector2(-forward.Y, forward.X) * halfWidth;
        var ahead = hero + forward * LookAheadCells;
        return FindNearestWall(hero, [CellPos.FromPoint(ahead - toSide), CellPos.FromPoint(ahead + toSide)]);
    }

    private CellPos? FindWallAround(Vector2 hero)
    {
        var middle = CellPos.FromPoint(hero);
        Span<CellPos> cells = stackalloc CellPos[9];
        for (var i = 0; i < cells.Length; i++) cells[i] = new CellPos(middle.X - 1 + i % 3, middle.Y - 1 + i / 3);
        return FindNearestWall(hero, cells);
    }

    /// <summary>Returns the nearest of these cells that the hero can mine, or null when none is close enough.</summary>
    private CellPos? FindNearestWall(Vector2 hero, ReadOnlySpan<CellPos> cells)
    {
        CellPos? nearest = null;
        var nearestDistance = MaxMiningDistanceCells;
        foreach (var cell in cells)
        {
            var distance = GetDistanceToCell(hero, cell);
            if (distance >= nearestDistance || !IsMineable(cell)) continue;
            (nearest, nearestDistance) = (cell, distance);
        }
        return nearest;
    }

    private bool IsWall(CellPos cell) => WorldGenerator.InWorld(cell.X, cell.Y) && world!.IsSolid(cell.X, cell.Y);

    private bool IsMineable(CellPos cell) => WorldGenerator.InWorld(cell.X, cell.Y) && CanMine(world!.Get(cell));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private bool CanMine(CellData cell) => cell.IsBreakable && Tier >= cell.Need;

    /// <summary>Returns the distance from a point to the edge of a cell. 0 inside the cell.</summary>
    private static float GetDistanceToCell(Vector2 point, CellPos cell)
    {
        var corner = new Vector2(cell.X, cell.Y);
        return Vector2.Distance(point, Vector2.Clamp(point, corner, corner + Vector2.One));
    }
}
