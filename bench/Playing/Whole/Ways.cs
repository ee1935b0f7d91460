using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Finds the quickest way through the cave, digging where that is quicker than walking round.</summary>
internal sealed class Ways
{
    private const int Side = WorldGenerator.WorldSize;

    /// <summary>
    /// So near to a region for which his pick is too weak he doesn't like to be, and what a step there seems to cost. Where it has
    /// only just become good enough, monsters still hold him up.
    /// </summary>
    private const int Wary = 12, Block = 4;
    private const float CampRange = 25;
    private const float Shunned = 1.5f, Slow = 0.4f;
    private static readonly (int X, int Y)[] Sides = [(1, 0), (0, 1), (-1, 0), (0, -1)], Corners = [(1, 1), (-1, 1), (-1, -1), (1, -1)];

    /// <summary>The whole cave, so that the game itself needn't hold it.</summary>
    private readonly WorldGrid map;
    private readonly GameField cave;
    private readonly float[] cost = new float[Side * Side];
    private readonly int[] from = new int[Side * Side], search = new int[Side * Side];
    private readonly PriorityQueue<int, float> next = new();
    /// <summary>The pick that each block of cells asks for, counted from 1; 0 where he hasn't looked yet.</summary>
    private readonly byte[] asks = new byte[(Side / Block + 1) * (Side / Block + 1)];
    private int searches;

    public Ways(GameField cave)
    {
        this.cave = cave;
        var world = cave.World!;
        map = new WorldGrid(world.Generator, null);
        foreach (var key in world.BrokenCells) map.Clear(key % WorldGrid.KeyCells, key / WorldGrid.KeyCells, out _);
        world.CellChanged += (x, y) => map.Set(x, y, world.Peek(x, y));
    }

    public CellData At(CellPos cell) => map.Get(cell);

    /// <summary>The cells up to the nearest one that is wanted; null when none can be reached.</summary>
    /// <param name="wanted">Also hears of walls that the pick breaks.</param>
    /// <param name="lair">Whose arena may be entered.</param>
    /// <param name="landings">Where he can fly; the way may begin there as well.</param>
    /// <param name="flight">So many seconds a flight is worth to him.</param>
    public List<CellPos>? Find(Func<CellPos, CellData, bool> wanted, FieldLairs.Lair? lair = null, IEnumerable<Vector2>? landings = null, float flight = 0)
    {
        var hero = cave.Hero!;
        var miner = hero.Object.Require<HeroMiner>();
        var (start, step) = (CellPos.FromPoint(hero.Object.WorldPosition), 1 / hero.MoveSpeed);
        lair ??= Array.Find(FieldLairs.All, l => FieldLairs.In(l, start.X, start.Y));
        next.Clear();
        searches++;
        Reach(start, -1, 0);
        foreach (var at in landings ?? []) Reach(CellPos.FromPoint(at), -1, flight);
        while (next.TryDequeue(out var slot, out var at))
        {
            if (at > cost[slot]) continue;
            var cell = new CellPos(slot % Side + WorldGenerator.WorldMin, slot / Side + WorldGenerator.WorldMin);
            if (wanted(cell, map.Get(cell))) return Trace(slot);
            foreach (var (x, y) in Sides)
            {
                var to = new CellPos(cell.X + x, cell.Y + y);
                if (!WorldGenerator.InWorld(to.X, to.Y)) continue;
                var data = map.Get(to);
                if (data.IsPool || InTheWay(cell.Center, to.Center) || data.IsSolid && (!data.IsBreakable || data.Need > miner.Tier)) continue;
                if (FieldLairs.InArena(to.X, to.Y) && (lair == null || !FieldLairs.In(lair, to.X, to.Y))) continue;
                var digging = data.IsSolid ? MathF.Ceiling((float)data.Hp / miner.Power) * miner.MineSec : 0;
                Reach(to, slot, at + step + digging + Danger(to));
            }
            // Slantwise only where nothing catches his shoulders.
            foreach (var (x, y) in Corners)
            {
                var to = new CellPos(cell.X + x, cell.Y + y);
                if (!WorldGenerator.InWorld(to.X, to.Y) || !IsOpen(to) || !IsOpen(new(to.X, cell.Y)) || !IsOpen(new(cell.X, to.Y)) || InTheWay(cell.Center, to.Center)) continue;
                Reach(to, slot, at + MathF.Sqrt(2) * step + Danger(to));
            }
        }
        return null;

        float Danger(CellPos cell) => Asks(cell) is var need && need > miner.Tier ? Shunned : need > 0 && need == miner.Tier ? Slow : 0;
    }

    private bool IsOpen(CellPos cell) => map.Get(cell) is { IsSolid: false, IsPool: false } && !FieldLairs.InArena(cell.X, cell.Y);

    /// <summary>Something of the camp stands between two cells, perhaps only with its edge.</summary>
    private bool InTheWay(Vector2 from, Vector2 to)
    {
        const int Looks = 5;
        if (Vector2.DistanceSquared(to, cave.HomeSpot) > CampRange * CampRange) return false;
        // He may stand beside something that covers the middle of his cell.
        for (var i = Blocked(from) ? Looks : 1; i <= Looks; i++)
            if (Blocked(Vector2.Lerp(from, to, (float)i / Looks))) return true;
        return false;

        bool Blocked(Vector2 at) => CampBlockers.Blocked(at, cave.Hero!.BodyRadius.X, cave.Hero.BodyRadius.Y);
    }

    private int Asks(CellPos cell)
    {
        var (x, y) = ((cell.X - WorldGenerator.WorldMin) / Block, (cell.Y - WorldGenerator.WorldMin) / Block);
        ref var most = ref asks[y * (Side / Block + 1) + x];
        if (most > 0) return most - 1;
        foreach (var (dx, dy) in Sides)
            most = (byte)Math.Max(most, 1 + WorldRegions.Get(cave.World!.Generator.RegionAt(cell.X + Wary * dx, cell.Y + Wary * dy)).Need);
        return most - 1;
    }

    private void Reach(CellPos cell, int by, float at)
    {
        var slot = (cell.Y - WorldGenerator.WorldMin) * Side + cell.X - WorldGenerator.WorldMin;
        if (search[slot] == searches && cost[slot] <= at) return;
        (search[slot], cost[slot], from[slot]) = (searches, at, by);
        next.Enqueue(slot, at);
    }

    private List<CellPos> Trace(int slot)
    {
        var way = new List<CellPos>();
        for (; slot >= 0; slot = from[slot]) way.Add(new(slot % Side + WorldGenerator.WorldMin, slot / Side + WorldGenerator.WorldMin));
        way.Reverse();
        return way;
    }
}
