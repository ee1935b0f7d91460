using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hazards;

// Where hazards are: a function of the world's seed and the chunk, whatever was mined there. Nothing of it is saved.
public sealed partial class FieldHazards
{
    private const float CampGap = 24, Apart = 4;
    private const int ChunksPerFrame = 4, LeastFloor = 6, Tries = 10, Channel = 900;
    private const float WideIce = 55;

    private static readonly (int, int) NoChunk = (-99, -99);

    /// <summary>How many of each kind a chunk of a region may have.</summary>
    private static readonly Dictionary<RegionId, (K Kind, int N)[]> Rule = new()
    {
        [RegionId.Moss] = [(K.Vine, 3), (K.Spore, 2), (K.Gas, 1)],
        [RegionId.Hive] = [(K.Honey, 2)],
        [RegionId.Desert] = [(K.Sand, 2)],
        [RegionId.Ice] = [(K.Thin, 4), (K.Statue, 1), (K.Roll, 1)],
        [RegionId.Crystal] = [(K.Tower, 1)],
        [RegionId.Hell] = [(K.Vent, 4)],
    };

    /// <summary>Chunks that wait for their hazards.</summary>
    private readonly Queue<(int Cx, int Cy)> pending = new();
    private readonly HashSet<(int Cx, int Cy)> spawned = [];

    // Of the chunk that gets its hazards now.
    private readonly List<int> floors = [];
    private readonly bool[] open = new bool[WorldGrid.ChunkSize * WorldGrid.ChunkSize];
    private readonly List<CellPos> taken = [];
    private (int Cx, int Cy) chunk;
    private int draws;

    /// <summary>A new hazard that is nowhere yet.</summary>
    /// <param name="k">Its kind.</param>
    /// <param name="x">Its foot.</param>
    /// <param name="y">Its foot.</param>
    /// <param name="chance">Says how far its cycle is; null is <see cref="Rand.Rules"/>.</param>
    public static Hz Make(K k, float x, float y, Rand? chance = null)
    {
        chance ??= Rand.Rules;
        var h = new Hz { Kind = k, X = x, Y = y, T = 2 * chance.NextShare };
        switch (k)
        {
            case K.Vine:
                h.St = "ready";
                break;
            case K.Spore or K.Statue:
                h.St = "idle";
                break;
            case K.Gas or K.Roll:
                h.Off = 4 * chance.NextShare;
                break;
            case K.Comb:
                h.Cd = 1.5f;
                break;
            case K.Thin:
                (h.St, h.R) = ("ok", 50);
                break;
            case K.Tower:
                h.St = "spin";
                h.Hp = TowerHp;
                h.EndX = x;
                h.EndY = y;
                h.Ang = 6 * chance.NextShare;
                break;
            case K.Tiles:
                h.T = 0;
                break;
        }
        return h;
    }

    /// <summary>One that stays for good.</summary>
    public void AddFixed(Hz h)
    {
        (h.Chunk, h.Fixed) = (NoChunk, true);
        list.Add(h);
        if (h.Kind is K.Spore or K.Statue or K.Tower) FieldHittables.Add(h);
    }

    private void InitPlacement()
    {
        world.ChunkLoaded += OnChunkLoaded;
        world.ChunkUnloaded += OnChunkUnloaded;
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
                if (world.IsChunkLoaded(cx, cy)) pending.Enqueue((cx, cy));
    }

    private void OnChunkLoaded(int cx, int cy) => pending.Enqueue((cx, cy));

    private void OnChunkUnloaded(int cx, int cy)
    {
        spawned.Remove((cx, cy));
        for (var i = list.Count - 1; i >= 0; i--)
        {
            if (list[i].Fixed || list[i].Chunk != (cx, cy)) continue;
            FieldHittables.Remove(list[i]);
            list.RemoveAt(i);
        }
    }

    private void PlaceNew()
    {
        for (var i = 0; i < ChunksPerFrame && pending.TryDequeue(out var next); i++)
            if (world.IsChunkLoaded(next.Cx, next.Cy) && spawned.Add(next)) SpawnChunk(next.Cx, next.Cy);
    }

    private void SpawnChunk(int cx, int cy)
    {
        int x0 = cx * WorldGrid.ChunkSize, y0 = cy * WorldGrid.ChunkSize;
        if (Vector2.Distance(new Vector2(x0 + 16, y0 + 16), WorldGenerator.CampCenter) < CampGap) return;
        floors.Clear();
        for (var i = 0; i < open.Length; i++)
        {
            int x = x0 + i % WorldGrid.ChunkSize, y = y0 + i / WorldGrid.ChunkSize;
            // A tunnel the player dug isn't a place for them, or they would all move.
            open[i] = world.TryPeek(x, y, out var cell) && !cell.IsSolid && !cell.IsPool && !world.IsBroken(x, y);
            if (open[i]) floors.Add(i);
        }
        if (floors.Count < LeastFloor) return;

        (chunk, draws) = ((cx, cy), 0);
        taken.Clear();
        Span<RegionId> served = stackalloc RegionId[9];
        var n = 0;
        foreach (var b in (ReadOnlySpan<int>)[5, 16, 27])
        {
            foreach (var a in (ReadOnlySpan<int>)[5, 16, 27])
            {
                var region = world.Generator.RegionAt(x0 + a, y0 + b);
                if (served[..n].Contains(region)) continue;
                served[n++] = region;
            }
        }
        foreach (var region in served[..n])
        {
            if (!Rule.TryGetValue(region, out var kinds)) continue;
            foreach (var (kind, count) in kinds)
                for (var i = 0; i < count; i++) Place(kind, region);
        }
    }

    private double Draw() => world.Generator.Noise.Hash(chunk.Cx, chunk.Cy, Channel + draws++);

    private void Place(K kind, RegionId region)
    {
        for (var i = 0; i < Tries; i++)
        {
            var at = floors[(int)(Draw() * floors.Count) % floors.Count];
            var cell = new CellPos(chunk.Cx * WorldGrid.ChunkSize + at % WorldGrid.ChunkSize,
                chunk.Cy * WorldGrid.ChunkSize + at / WorldGrid.ChunkSize);
            if (!MayStand(cell, region) || Fit(kind, cell) is not { } h) continue;
            h.Chunk = chunk;
            list.Add(h);
            taken.Add(cell);
            if (kind == K.Tower) FieldHittables.Add(h);
            return;
        }
    }

    private bool MayStand(CellPos cell, RegionId region)
    {
        if (!IsWild(cell) || world.Generator.RegionAt(cell.X, cell.Y) != region) return false;
        foreach (var other in taken)
            if (Vector2.Distance(cell.Center, other.Center) < Apart) return false;
        return true;
    }

    /// <summary>Neither near the camp or a lair nor in a place that was built.</summary>
    private bool IsWild(CellPos cell)
    {
        var p = cell.Center;
        return Vector2.Distance(p, WorldGenerator.CampCenter) >= CampGap && !FieldLairs.NearLair(p)
            && !world.Generator.Sites.InSite(p.X, p.Y) && !FieldShrineMaps.FortAt(p.X, p.Y) && !FieldShrineMaps.InShrine(p.X, p.Y);
    }

    /// <summary>The hazard for this cell, or null where it has no room.</summary>
    private Hz? Fit(K kind, CellPos cell)
    {
        // Drawn even when there is no room, so that each try takes as many numbers.
        var ice = kind == K.Thin ? (float)Draw() * 60 + 30 : 0;
        if ((kind is K.Honey or K.Sand or K.Tower || ice > WideIce) && !OpenAround(cell)) return null;
        var (x, y) = (cell.Center.X * CellPx, cell.Center.Y * CellPx);
        switch (kind)
        {
            case K.Thin:
                var thin = Make(kind, x, y);
                thin.R = ice;
                return thin;
            case K.Comb:
                if (!IsWall(cell.X, cell.Y + 1)) return null;
                var comb = Make(kind, x, y);
                (comb.Wx, comb.Wy) = (cell.X, cell.Y + 1);
                return comb;
            case K.Statue:
                if (LongestView(cell) is not { } ang) return null;
                var statue = Make(kind, x, y);
                statue.Ang = ang;
                return statue;
            case K.Roll:
                var (west, east) = (cell.X, cell.X);
                while (IsOpen(west - 1, cell.Y) && IsWild(new CellPos(west - 1, cell.Y))) west--;
                while (IsOpen(east + 1, cell.Y) && IsWild(new CellPos(east + 1, cell.Y))) east++;
                if (east - west < 5) return null;
                var lane = Make(kind, (west + east + 1) / 2f * CellPx, y);
                (lane.X0, lane.X1) = ((west + 0.2f) * CellPx, (east + 0.8f) * CellPx);
                return lane;
            default:
                return Make(kind, x, y);
        }
    }

    /// <summary>Where a statue sees farthest.</summary>
    private float? LongestView(CellPos cell)
    {
        var (most, best) = (2, (float?)null);
        ReadOnlySpan<(int X, int Y, float Ang)> ways = [(1, 0, 0), (-1, 0, MathF.PI), (0, 1, MathF.PI / 2), (0, -1, -MathF.PI / 2)];
        foreach (var (dx, dy, ang) in ways)
        {
            var n = 0;
            while (n < 6 && IsOpen(cell.X + dx * (n + 1), cell.Y + dy * (n + 1))) n++;
            if (n > most) (most, best) = (n, ang);
        }
        return best;
    }

    private bool OpenAround(CellPos cell)
    {
        for (var y = cell.Y - 1; y <= cell.Y + 1; y++)
            for (var x = cell.X - 1; x <= cell.X + 1; x++)
                if (!IsOpen(x, y)) return false;
        return true;
    }

    /// <summary>Floor of the chunk that gets its hazards now.</summary>
    private bool IsOpen(int x, int y) => WorldGrid.GetChunkPosition(x, y) == chunk && open[WorldGrid.Local(x, y)];

    private bool IsWall(int x, int y) => WorldGrid.GetChunkPosition(x, y) == chunk && world.TryPeek(x, y, out var cell) && cell.IsBreakable;
}
