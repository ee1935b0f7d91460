using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>
/// Finds the colour of each explored cell for the map. The generated cells are computed only once, in another thread. This keeps it
/// fast to move a map that shows the whole world.
/// </summary>
public sealed class MapCells : Component
{
    /// <summary>Column and row of the lower left cell on the map.</summary>
    public const int MinCellCoordinate = 500;
    /// <summary>Number of cells on each side of the map.</summary>
    public const int CellsAcross = 1000;

    /// <summary>Colour of cells that aren't explored yet or are outside the world.</summary>
    public static readonly Pixel Unseen = Color.Parse("#120D14").ToPixel();

    private const int OreSearchChunksPerFrame = 8;

    private readonly List<CellPos> ores = [];
    /// <summary>Kind of each generated cell, without the changes made by the player. 0 until it is computed.</summary>
    private byte[] generatedCellKinds = [];
    private int generatedCampSideCells;
    private WorldGrid world = null!;
    private FieldSight sight = null!;
    private int searchedChunks;

    /// <summary>The explored ores that <see cref="ContinueOreSearch"/> has found so far.</summary>
    public IReadOnlyList<CellPos> Ores => ores;

    private static int ChunksAcross => WorldGrid.ChunkMax - WorldGrid.ChunkMin + 1;

    /// <summary>The cells of the current field. Null if there is none.</summary>
    public static MapCells? Current => GameField.Instance is { World: not null, Sight: not null } now ? now.Object.GetOrAdd<MapCells>() : null;

    /// <summary>Call this before <see cref="GetColor"/>. When the camp has grown, its new cells replace others, so all are computed again.</summary>
    public void PrepareColors()
    {
        if (generatedCellKinds.Length == 0 || generatedCampSideCells != world.Generator.CampSize) ComputeCellKinds(world.Generator);
    }

    public Pixel GetColor(int x, int y)
    {
        int column = x - MinCellCoordinate, row = y - MinCellCoordinate;
        var isOnMap = column is >= 0 and < CellsAcross && row is >= 0 and < CellsAcross;
        if (!isOnMap || !sight.IsSeen(x, y)) return Unseen;
        // A loaded cell is up to date. Any other cell is as it was generated, unless the player has broken its wall.
        if (world.TryPeek(x, y, out var cell)) return MapColors.Of(cell);
        if (world.IsBroken(x, y)) return MapColors.Of(CellData.Floor);
        ref var kind = ref generatedCellKinds[row * CellsAcross + column];
        if (kind == 0) kind = MapColors.GetCellKind(world.Generator.BaseCell(x, y));
        return MapColors.Of(kind);
    }

    /// <summary>Searches the next chunks for ores.</summary>
    /// <param name="shouldRedraw">True only once in several calls, to save time.</param>
    public void ContinueOreSearch(out bool shouldRedraw)
    {
        var all = ChunksAcross * ChunksAcross;
        shouldRedraw = false;
        if (searchedChunks == all) return;
        for (var end = Math.Min(searchedChunks + OreSearchChunksPerFrame, all); searchedChunks < end; searchedChunks++)
            FindOresInChunk(WorldGrid.ChunkMin + searchedChunks % ChunksAcross, WorldGrid.ChunkMin + searchedChunks / ChunksAcross);
        // Drawing the map takes long, so it isn't done in each frame.
        const int FramesBetweenRedraws = 16;
        shouldRedraw = searchedChunks == all || searchedChunks % (OreSearchChunksPerFrame * FramesBetweenRedraws) == 0;
    }

    protected override void OnCreated()
    {
        (world, sight) = (GameField.Instance!.World!, GameField.Instance.Sight!);
        world.CellChanged += OnCellChanged;
        sight.Seen += OnCellSeen;
    }

    protected override void OnDestroyed()
    {
        world.CellChanged -= OnCellChanged;
        sight.Seen -= OnCellSeen;
    }

    private void ComputeCellKinds(WorldGenerator worldGenerator)
    {
        generatedCampSideCells = worldGenerator.CampSize;
        var kinds = new byte[CellsAcross * CellsAcross];
        // The thread needs a generator of its own. A generator isn't thread-safe, because it caches the houses and caves that it has placed.
        var generator = new WorldGenerator(worldGenerator.Noise.Seed, worldGenerator.Camp, generatedCampSideCells);
        generatedCellKinds = kinds;
        BackgroundTasks.Run(() =>
        {
            for (var i = 0; i < kinds.Length; i++)
            {
                // GetColor may have computed the cell in the meantime, because it doesn't wait for this thread.
                if (kinds[i] == 0) kinds[i] = MapColors.GetCellKind(generator.BaseCell(MinCellCoordinate + i % CellsAcross,
                    MinCellCoordinate + i / CellsAcross));
            }
        });
    }

    private void FindOresInChunk(int chunkX, int chunkY)
    {
        const int Size = WorldGrid.ChunkSize;
        for (var i = 0; i < Size * Size; i++)
        {
            int x = chunkX * Size + i % Size, y = chunkY * Size + i / Size;
            if (sight.IsSeen(x, y) && world.Peek(x, y).IsOre) ores.Add(new CellPos(x, y));
        }
    }

    private void OnCellSeen(int x, int y)
    {
        // If the chunk was already searched, the search won't find this ore any more. Add it here.
        var (chunkX, chunkY) = WorldGrid.GetChunkPosition(x, y);
        var wasSearched = chunkX - WorldGrid.ChunkMin + (chunkY - WorldGrid.ChunkMin) * ChunksAcross < searchedChunks;
        if (wasSearched && world.Peek(x, y).IsOre) ores.Add(new CellPos(x, y));
    }

    private void OnCellChanged(int x, int y) => ores.Remove(new CellPos(x, y));
}
