using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Paths;

/// <summary>Leads chasing monsters around walls. It knows how many steps each cell is away from the hero, in a square around him.</summary>
public sealed class FlowField(WorldGrid world)
{
    /// <summary>Number of cells between the hero's cell and the edge of this square.</summary>
    public const int Radius = 16;

    public const int Size = 2 * Radius + 1;

    /// <summary>After this many seconds, the distances to the hero are calculated again even if nothing has changed.</summary>
    public const float RebuildTime = 0.5f;

    // Straight steps come first, because Direction takes the first of several neighbours that are equally near to the hero.
    private static readonly CellPos[] NeighbourOffsets =
        [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];
    private static readonly CellPos[] StraightOffsets = NeighbourOffsets[..4];

    private readonly int[] stepsToHero = new int[Size * Size];
    private readonly int[] queue = new int[Size * Size];
    private CellPos heroCell = new(int.MinValue, int.MinValue);
    private float secondsToNextRebuild;

    /// <summary>Makes the next update calculate the distances to the hero again. Call it when walls have changed.</summary>
    public void MarkDirty() => secondsToNextRebuild = 0;

    public void Update(Vector2 heroPos, float dt)
    {
        secondsToNextRebuild -= dt;
        var cell = CellPos.FromPoint(heroPos);
        if (cell == heroCell && secondsToNextRebuild > 0) return;
        heroCell = cell;
        secondsToNextRebuild = RebuildTime;
        CountStepsToHero();
    }

    /// <summary>Whether a way on foot with at most this many steps leads from a position to the hero.</summary>
    public bool CanReachHero(Vector2 pos, int maxSteps = Radius)
    {
        var count = GetStepsToHero(CellPos.FromPoint(pos));
        return count >= 0 && count <= maxSteps;
    }

    /// <summary>
    /// Returns the direction in which a monster should walk to reach the hero around walls. Beside him, or if no way is known, it's straight to him.
    /// </summary>
    public Vector2 Direction(Vector2 pos, Vector2 toHero)
    {
        var cell = CellPos.FromPoint(pos);
        var leastSteps = GetStepsToHero(cell);
        var toNextCell = Vector2.Zero;
        // Choose the neighbour with the fewest steps to the hero. −1 means that no way is known.
        if (leastSteps > 1)
        {
            foreach (var offset in NeighbourOffsets)
            {
                var neighbour = cell + offset;
                var neighbourSteps = GetStepsToHero(neighbour);
                if (neighbourSteps < 0 || neighbourSteps >= leastSteps) continue;
                var isDiagonal = offset.X != 0 && offset.Y != 0;
                // A diagonal step beside a blocked cell would cut a corner.
                if (isDiagonal && !(IsWalkable(neighbour.X, cell.Y) && IsWalkable(cell.X, neighbour.Y))) continue;
                toNextCell = neighbour.Center - pos;
                leastSteps = neighbourSteps;
            }
        }
        return TryNormalize(toNextCell) ?? TryNormalize(toHero) ?? Vector2.Zero;
    }

    private static Vector2? TryNormalize(Vector2 v) => v.LengthSquared() > 0.000001f ? Vector2.Normalize(v) : null;

    private void CountStepsToHero()
    {
        // A breadth-first search that starts at the hero's cell, in the middle of the square. −1 marks cells that it hasn't reached.
        Array.Fill(stepsToHero, -1);
        const int Middle = Radius * Size + Radius;
        stepsToHero[Middle] = 0;
        queue[0] = Middle;
        for (int head = 0, tail = 1; head < tail; head++)
        {
            var count = stepsToHero[queue[head]];
            if (count >= Radius) continue;
            int x = queue[head] % Size, y = queue[head] / Size;
            foreach (var offset in StraightOffsets)
            {
                int nextX = x + offset.X, nextY = y + offset.Y;
                if (nextX is < 0 or >= Size || nextY is < 0 or >= Size) continue;
                var neighbour = nextY * Size + nextX;
                if (stepsToHero[neighbour] >= 0 || !IsWalkable(nextX + heroCell.X - Radius, nextY + heroCell.Y - Radius)) continue;
                stepsToHero[neighbour] = count + 1;
                queue[tail++] = neighbour;
            }
        }
    }

    /// <summary>Returns the number of steps from a cell to the hero, or −1 if the cell is outside the square or no way leads to him.</summary>
    private int GetStepsToHero(CellPos cell)
    {
        int x = cell.X - heroCell.X + Radius, y = cell.Y - heroCell.Y + Radius;
        return x is >= 0 and < Size && y is >= 0 and < Size ? stepsToHero[y * Size + x] : -1;
    }

    private bool IsWalkable(int x, int y) => WorldGenerator.InWorld(x, y) && !world.Blocks(x, y);
}
