using System.Numerics;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Rules;

/// <summary>
/// How far a hero gets in a real cave with the picks and the open gates that he has: every wall on the way must give way
/// to his pick. Remembers where each material can be dug, near places first.
/// </summary>
internal sealed class WalkCave
{
    private const int Side = WorldGenerator.WorldMax - WorldGenerator.WorldMin, TopNeed = 10;

    /// <summary>How close together it looks for a place in each region.</summary>
    private const int Grain = 8;

    private static readonly (int X, int Y)[] Sides = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    private readonly WorldGrid world;
    private readonly bool[] met = new bool[Side * Side], reached = new bool[Side * Side];
    private readonly Queue<CellPos> next = new();

    /// <summary>Walls that need a better pick, by its tier.</summary>
    private readonly List<CellPos>[] tooHard = [.. Enumerable.Range(0, TopNeed + 1).Select(_ => new List<CellPos>())];

    private readonly Dictionary<string, Queue<CellPos>> finds = [];
    private readonly Dictionary<string, CellPos> places = [];
    private int pick;

    public WalkCave(int seed)
    {
        world = new(new(seed, CellPos.FromPoint(WorldGenerator.CampCenter), 8), null);
        Meet(WorldGenerator.CampCell);
        Spread();
    }

    public void UsePick(int tier)
    {
        while (pick < tier)
        {
            foreach (var cell in tooHard[++pick]) next.Enqueue(cell);
            Spread();
        }
    }

    /// <summary>A gate gives way.</summary>
    public void Open(IEnumerable<CellPos> gate)
    {
        foreach (var cell in gate)
        {
            world.Set(cell.X, cell.Y, CellData.Floor);
            if (Sides.Any(side => Has(new(cell.X + side.X, cell.Y + side.Y)))) Meet(cell);
        }
        Spread();
    }

    /// <summary>Whether the hero can get there.</summary>
    public bool Has(CellPos cell) => WorldGenerator.InWorld(cell.X, cell.Y) && reached[Slot(cell)];

    /// <summary>Breaks the nearest wall with this material; null when none within reach is left.</summary>
    public CellPos? Dig(string key) => finds.TryGetValue(key, out var walls) && walls.TryDequeue(out var cell) ? cell : null;

    /// <summary>The material of the wall itself, which every broken wall yields.</summary>
    public string? WallOf(CellPos cell) => MaterialCatalog.FromWall(world.Get(cell).Type);

    public string RegionOf(CellPos cell) => WorldRegions.Get(world.Generator.RegionAt(cell.X, cell.Y)).Key;

    /// <summary>Open ground in a region, null while none is within reach.</summary>
    public CellPos? PlaceIn(string region) => places.TryGetValue(region, out var cell) ? cell : null;

    private static int Slot(CellPos cell) => (cell.Y - WorldGenerator.WorldMin) * Side + cell.X - WorldGenerator.WorldMin;

    private void Spread()
    {
        while (next.TryDequeue(out var cell))
        {
            reached[Slot(cell)] = true;
            var data = world.Get(cell);
            if (data.IsSolid) Note(cell, data);
            else if (cell.X % Grain == 0 && cell.Y % Grain == 0) places.TryAdd(RegionOf(cell), cell);
            foreach (var (x, y) in Sides) Meet(new(cell.X + x, cell.Y + y));
        }
    }

    private void Meet(CellPos cell)
    {
        if (!WorldGenerator.InWorld(cell.X, cell.Y) || met[Slot(cell)]) return;
        var data = world.Get(cell);
        if (data.IsSolid ? !data.IsBreakable : data.IsPool) return;
        met[Slot(cell)] = true;
        if (data.IsSolid && data.Need > pick) tooHard[data.Need].Add(cell);
        else next.Enqueue(cell);
    }

    private void Note(CellPos cell, CellData data)
    {
        var key = data.IsOre ? MaterialCatalog.Ore(data.Ore)!.Key : MaterialCatalog.FromWall(data.Type);
        if (key == null) return;
        if (!finds.TryGetValue(key, out var walls)) finds[key] = walls = new();
        walls.Enqueue(cell);
    }
}
