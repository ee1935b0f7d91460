using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Hazards;

// Places hazards in each loaded chunk. Their positions follow from the world's seed and don't change when the player mines, so they needn't be saved.
public sealed partial class FieldHazards
{
    private const float MinCampDistanceCells = 24;
    private const float MinCellsBetweenHazards = 4;
    private const int MaxChunksFilledPerFrame = 4;
    private const int TriesPerHazard = 10;
    private const int MinFloorCellsForHazards = 6;
    /// <summary>Added to the index of each random number, so that other systems get other numbers from the same seed.</summary>
    private const int FirstRandomNumberIndex = 900;
    /// <summary>Thin ice with a larger radius needs floor on all sides.</summary>
    private const float WideIceRadiusPx = 55;

    private const int MinSnowballLaneCells = 6;
    private const float DefaultIceRadiusPx = 50;
    private static readonly (int, int) NoChunk = (-99, -99);

    /// <summary>The number of hazards of each kind in a chunk of a region. There are fewer if the chunk has too little room.</summary>
    private static readonly Dictionary<RegionId, (HazardKind Kind, int Count)[]> HazardCounts = new()
    {
        [RegionId.Moss] = [(HazardKind.Vine, 3), (HazardKind.Spore, 2), (HazardKind.Gas, 1)],
        [RegionId.Hive] = [(HazardKind.Honey, 2)],
        [RegionId.Desert] = [(HazardKind.Sand, 2)],
        [RegionId.Ice] = [(HazardKind.Thin, 4), (HazardKind.Statue, 1), (HazardKind.Roll, 1)],
        [RegionId.Crystal] = [(HazardKind.Tower, 1)],
        [RegionId.Hell] = [(HazardKind.Vent, 4)],
    };

    /// <summary>Loaded chunks that have no hazards yet.</summary>
    private readonly Queue<(int Cx, int Cy)> pendingChunks = new();
    private readonly HashSet<(int Cx, int Cy)> filledChunks = [];

    // The following fields belong to the chunk that AddHazardsToChunk is working on.
    /// <summary>Indices of the free floor cells of the chunk.</summary>
    private readonly List<int> freeFloorIndices = [];
    /// <summary>Whether each cell of the chunk is free floor.</summary>
    private readonly bool[] isFreeFloor = new bool[WorldGrid.ChunkSize * WorldGrid.ChunkSize];
    private readonly List<CellPos> takenCells = [];
    private (int Cx, int Cy) currentChunk;
    private int usedRandomNumberCount;

    /// <summary>Creates a hazard without adding it to the field. X and Y are the point where it touches the ground.</summary>
    public static Hazard Make(HazardKind kind, float x, float y, Rand? random = null)
    {
        random ??= Rand.Gameplay;
        // The random time lets neighbouring hazards act at different moments.
        var hazard = new Hazard { Kind = kind, X = x, Y = y, SecondsInState = 2 * random.NextFraction };
        switch (kind)
        {
            case HazardKind.Vine:
                hazard.State = "ready";
                break;
            case HazardKind.Spore or HazardKind.Statue:
                hazard.State = "idle";
                break;
            case HazardKind.Gas or HazardKind.Roll:
                hazard.CycleOffsetSeconds = 4 * random.NextFraction;
                break;
            case HazardKind.Comb:
                hazard.CooldownSecondsLeft = 1.5f;
                break;
            case HazardKind.Thin:
                (hazard.State, hazard.Radius) = ("ok", DefaultIceRadiusPx);
                break;
            case HazardKind.Tower:
                hazard.State = "spin";
                hazard.Hp = TowerHp;
                // The beam has no length yet, so it ends where it begins.
                hazard.EndX = x;
                hazard.EndY = y;
                hazard.FacingAngle = 6 * random.NextFraction;
                break;
            case HazardKind.Tiles:
                hazard.SecondsInState = 0;
                break;
        }
        return hazard;
    }

    /// <summary>Adds a hazard that stays when its chunk is unloaded.</summary>
    public void AddFixed(Hazard hazard)
    {
        (hazard.Chunk, hazard.Fixed) = (NoChunk, true);
        hazards.Add(hazard);
        if (hazard.Kind is HazardKind.Spore or HazardKind.Statue or HazardKind.Tower) FieldHittables.Add(hazard);
    }

    private void StartPlacingHazards()
    {
        world.ChunkLoaded += OnChunkLoaded;
        world.ChunkUnloaded += OnChunkUnloaded;
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
                if (world.IsChunkLoaded(cx, cy)) pendingChunks.Enqueue((cx, cy));
    }

    private void OnChunkLoaded(int cx, int cy) => pendingChunks.Enqueue((cx, cy));

    private void OnChunkUnloaded(int cx, int cy)
    {
        filledChunks.Remove((cx, cy));
        for (var i = hazards.Count - 1; i >= 0; i--)
        {
            if (hazards[i].Fixed || hazards[i].Chunk != (cx, cy)) continue;
            FieldHittables.Remove(hazards[i]);
            hazards.RemoveAt(i);
        }
    }

    private void AddHazardsToNewChunks()
    {
        for (var i = 0; i < MaxChunksFilledPerFrame && pendingChunks.TryDequeue(out var next); i++)
            if (world.IsChunkLoaded(next.Cx, next.Cy) && filledChunks.Add(next)) AddHazardsToChunk(next.Cx, next.Cy);
    }

    private void AddHazardsToChunk(int cx, int cy)
    {
        int x0 = cx * WorldGrid.ChunkSize, y0 = cy * WorldGrid.ChunkSize;
        var chunkCenter = new Vector2(x0 + WorldGrid.ChunkSize / 2, y0 + WorldGrid.ChunkSize / 2);
        if (Vector2.Distance(chunkCenter, WorldGenerator.CampCenter) < MinCampDistanceCells) return;
        freeFloorIndices.Clear();
        for (var i = 0; i < isFreeFloor.Length; i++)
        {
            int x = x0 + i % WorldGrid.ChunkSize, y = y0 + i / WorldGrid.ChunkSize;
            // Leave out floor that the player dug. Otherwise all hazards of the chunk would move after mining.
            isFreeFloor[i] = world.TryPeek(x, y, out var cell) && !cell.IsSolid && !cell.IsPool && !world.IsBroken(x, y);
            if (isFreeFloor[i]) freeFloorIndices.Add(i);
        }
        if (freeFloorIndices.Count < MinFloorCellsForHazards) return;

        // Each chunk has random numbers of its own, so that its hazards are always the same.
        (currentChunk, usedRandomNumberCount) = ((cx, cy), 0);
        takenCells.Clear();
        // There are at most nine regions, one for each of the points at which FindRegionsInChunk looks.
        Span<RegionId> regions = stackalloc RegionId[9];
        var regionCount = FindRegionsInChunk(x0, y0, regions);
        foreach (var region in regions[..regionCount])
        {
            if (!HazardCounts.TryGetValue(region, out var kinds)) continue;
            foreach (var (kind, count) in kinds)
                for (var i = 0; i < count; i++) TryPlaceHazard(kind, region);
        }
    }

    /// <summary>Fills the span with the different regions of a chunk, and returns their number.</summary>
    private int FindRegionsInChunk(int x0, int y0, Span<RegionId> regions)
    {
        // Look at three columns and three rows of cells. A chunk is 32 cells wide and high.
        ReadOnlySpan<int> offsets = [5, 16, 27];
        var count = 0;
        foreach (var dy in offsets)
        {
            foreach (var dx in offsets)
            {
                var region = world.Generator.RegionAt(x0 + dx, y0 + dy);
                if (!regions[..count].Contains(region)) regions[count++] = region;
            }
        }
        return count;
    }

    /// <summary>Returns the chunk's next random number, 0 to 1. It depends only on the seed, the chunk and the count of numbers before it.</summary>
    private double NextRandom() => world.Generator.Noise.Hash(currentChunk.Cx, currentChunk.Cy, FirstRandomNumberIndex + usedRandomNumberCount++);

    private void TryPlaceHazard(HazardKind kind, RegionId region)
    {
        for (var i = 0; i < TriesPerHazard; i++)
        {
            var indexInChunk = freeFloorIndices[(int)(NextRandom() * freeFloorIndices.Count) % freeFloorIndices.Count];
            var cell = new CellPos(currentChunk.Cx * WorldGrid.ChunkSize + indexInChunk % WorldGrid.ChunkSize,
                currentChunk.Cy * WorldGrid.ChunkSize + indexInChunk / WorldGrid.ChunkSize);
            if (!CanPlaceAt(cell, region) || CreateIfItFits(kind, cell) is not { } hazard) continue;
            hazard.Chunk = currentChunk;
            hazards.Add(hazard);
            takenCells.Add(cell);
            if (kind == HazardKind.Tower) FieldHittables.Add(hazard);
            return;
        }
    }

    private bool CanPlaceAt(CellPos cell, RegionId region)
    {
        if (!IsWilderness(cell) || world.Generator.RegionAt(cell.X, cell.Y) != region) return false;
        foreach (var other in takenCells)
            if (Vector2.Distance(cell.Center, other.Center) < MinCellsBetweenHazards) return false;
        return true;
    }

    /// <summary>Returns false near the camp and near lairs, and inside of sites, forts and shrines.</summary>
    private bool IsWilderness(CellPos cell)
    {
        var p = cell.Center;
        return Vector2.Distance(p, WorldGenerator.CampCenter) >= MinCampDistanceCells && !FieldLairs.NearLair(p)
            && !world.Generator.Sites.InSite(p.X, p.Y) && !FieldShrineMaps.FortAt(p.X, p.Y) && !FieldShrineMaps.InShrine(p.X, p.Y);
    }

    /// <summary>Creates the hazard on this cell, or returns null if there is too little room.</summary>
    private Hazard? CreateIfItFits(HazardKind kind, CellPos cell)
    {
        // The size of thin ice is random. Choose it first, because wide ice needs more room.
        var iceRadius = kind == HazardKind.Thin ? (float)NextRandom() * 60 + 30 : 0;
        // These hazards need free floor on all sides of their cell.
        if ((kind is HazardKind.Honey or HazardKind.Sand or HazardKind.Tower || iceRadius > WideIceRadiusPx) && !HasFloorAround(cell)) return null;
        var (x, y) = (cell.Center.X * PxPerCell, cell.Center.Y * PxPerCell);
        switch (kind)
        {
            case HazardKind.Thin:
                var thinIce = Make(kind, x, y);
                thinIce.Radius = iceRadius;
                return thinIce;
            case HazardKind.Comb:
                // A honeycomb is on the front of the wall above its cell.
                if (!IsBreakableWall(cell.X, cell.Y + 1)) return null;
                var honeycomb = Make(kind, x, y);
                (honeycomb.HoneycombWallCellX, honeycomb.HoneycombWallCellY) = (cell.X, cell.Y + 1);
                return honeycomb;
            case HazardKind.Statue:
                if (FindAngleWithLongestView(cell) is not { } angle) return null;
                var statue = Make(kind, x, y);
                statue.FacingAngle = angle;
                return statue;
            case HazardKind.Roll:
                return CreateSnowballLane(cell);
            default:
                return Make(kind, x, y);
        }
    }

    /// <summary>Creates a lane in which snowballs roll. It is as long as the free floor to the left and right of the cell.</summary>
    private Hazard? CreateSnowballLane(CellPos cell)
    {
        var (west, east) = (cell.X, cell.X);
        while (IsFloor(west - 1, cell.Y) && IsWilderness(new CellPos(west - 1, cell.Y))) west--;
        while (IsFloor(east + 1, cell.Y) && IsWilderness(new CellPos(east + 1, cell.Y))) east++;
        if (east - west + 1 < MinSnowballLaneCells) return null;
        var lane = Make(HazardKind.Roll, (west + east + 1) / 2f * PxPerCell, cell.Center.Y * PxPerCell);
        // The lane ends a little before the walls.
        (lane.HazardLeftX, lane.HazardRightX) = ((west + 0.2f) * PxPerCell, (east + 0.8f) * PxPerCell);
        return lane;
    }

    /// <summary>Returns the direction with the most free floor in front of a statue, or null if no direction has 3 free cells.</summary>
    private float? FindAngleWithLongestView(CellPos cell)
    {
        // Directions with only 2 free cells don't count.
        var (longest, best) = (2, (float?)null);
        ReadOnlySpan<(int X, int Y, float Angle)> directions = [(1, 0, 0), (-1, 0, MathF.PI), (0, 1, MathF.PI / 2), (0, -1, -MathF.PI / 2)];
        foreach (var (dx, dy, angle) in directions)
        {
            var length = 0;
            while (length < 6 && IsFloor(cell.X + dx * (length + 1), cell.Y + dy * (length + 1))) length++;
            if (length > longest) (longest, best) = (length, angle);
        }
        return best;
    }

    private bool HasFloorAround(CellPos cell)
    {
        for (var y = cell.Y - 1; y <= cell.Y + 1; y++)
            for (var x = cell.X - 1; x <= cell.X + 1; x++)
                if (!IsFloor(x, y)) return false;
        return true;
    }

    /// <summary>Returns true for floor of the current chunk. Other chunks may not be loaded.</summary>
    private bool IsFloor(int x, int y) => WorldGrid.GetChunkPosition(x, y) == currentChunk && isFreeFloor[WorldGrid.Local(x, y)];

    private bool IsBreakableWall(int x, int y) => WorldGrid.GetChunkPosition(x, y) == currentChunk && world.TryPeek(x, y, out var cell) && cell.IsBreakable;
}
