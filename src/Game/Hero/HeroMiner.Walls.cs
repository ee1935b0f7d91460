using System.Runtime.CompilerServices;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// Which wall it is.
public sealed partial class HeroMiner
{
    /// <summary>How far ahead the hero looks for a wall.</summary>
    private const float LookAheadDistance = 0.75f;

    /// <summary>A wall whose square is farther away isn't mined.</summary>
    private const float MaxMineDistance = 0.8f;

    /// <summary>The wall that a standing hero would mine now.</summary>
    public CellPos? PeekWall() => FindWall(isMoving: false);

    private CellPos? FindWall(bool isMoving)
    {
        if (world == null) return null;
        var hero = Object.WorldPosition;
        var facing = controller.Direction;
        var ahead = CellPos.FromPoint(hero + facing * LookAheadDistance);
        if (GetDistanceToCell(hero, ahead) < MaxMineDistance && (IsMineable(ahead) || !isMoving && ahead != refusedWall && IsWall(ahead))) return ahead;
        if (isMoving && FindWallBesidePath(hero, facing) is { } beside) return beside;
        return FindNearestWall(hero);
    }

    /// <summary>What the shoulders scrape along.</summary>
    private CellPos? FindWallBesidePath(Vector2 hero, Vector2 facing)
    {
        if (facing == Vector2.Zero) return null;
        var n = Vector2.Normalize(facing);
        var side = MathF.Abs(n.Y) * controller.BodyRadius.X + MathF.Abs(n.X) * controller.BodyRadius.Y;
        var across = new Vector2(-n.Y, n.X) * side;
        CellPos? found = null;
        var best = MaxMineDistance;
        Consider(CellPos.FromPoint(hero + n * LookAheadDistance - across), hero, ref found, ref best);
        Consider(CellPos.FromPoint(hero + n * LookAheadDistance + across), hero, ref found, ref best);
        return found;
    }

    private CellPos? FindNearestWall(Vector2 hero)
    {
        var middle = CellPos.FromPoint(hero);
        CellPos? found = null;
        var best = MaxMineDistance;
        for (var y = middle.Y - 1; y <= middle.Y + 1; y++)
            for (var x = middle.X - 1; x <= middle.X + 1; x++) Consider(new CellPos(x, y), hero, ref found, ref best);
        return found;
    }

    private void Consider(CellPos cell, Vector2 hero, ref CellPos? found, ref float best)
    {
        var gap = GetDistanceToCell(hero, cell);
        if (gap >= best || !IsMineable(cell)) return;
        (found, best) = (cell, gap);
    }

    private bool IsWall(CellPos c) => WorldGenerator.InWorld(c.X, c.Y) && world!.IsSolid(c.X, c.Y);

    private bool IsMineable(CellPos c) => WorldGenerator.InWorld(c.X, c.Y) && CanMine(world!.Get(c));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private bool CanMine(CellData cell) => cell.IsBreakable && Tier >= cell.Need;

    /// <summary>From a point to the nearest one of a cell.</summary>
    private static float GetDistanceToCell(Vector2 p, CellPos c)
    {
        var corner = new Vector2(c.X, c.Y);
        return Vector2.Distance(p, Vector2.Clamp(p, corner, corner + Vector2.One));
    }
}
