using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>
/// The explored world as the map shows it. Cells are worked out when they're first looked at and kept, so dragging a map of
/// the whole world costs next to nothing.
/// </summary>
public sealed class MapCells : Component
{
    public const int First = 500, Extent = 1000;

    /// <summary>Not yet explored, or beyond the world.</summary>
    public static readonly Pixel Unseen = Color.Parse("#120D14").ToPixel();

    /// <summary>Chunks searched for ores in one frame.</summary>
    private const int ChunksAFrame = 8;

    private readonly Pixel[] colors = new Pixel[Extent * Extent];
    private readonly List<CellPos> ores = [];
    private WorldGrid world = null!;
    private FieldSight sight = null!;
    private int searched;

    /// <summary>All ores that were seen, as far as they're found by now.</summary>
    public IReadOnlyList<CellPos> Ores => ores;

    private static int ChunksAcross => WorldGrid.ChunkMax - WorldGrid.ChunkMin + 1;

    /// <summary>Those of the running field.</summary>
    public static MapCells? Now => GameField.Instance is { World: not null, Sight: not null } now ? now.Object.GetOrAdd<MapCells>() : null;

    public Pixel Of(int x, int y)
    {
        int column = x - First, row = y - First;
        if ((uint)column >= Extent || (uint)row >= Extent || !sight.IsSeen(x, y)) return Unseen;
        ref var known = ref colors[row * Extent + column];
        if (known.A == 0) known = MapColors.Of(world.Peek(x, y));
        return known;
    }

    /// <summary>Searches on for ores; true now and then, when it's time to show those that were found.</summary>
    public bool FindOres()
    {
        var all = ChunksAcross * ChunksAcross;
        if (searched == all) return false;
        for (var end = Math.Min(searched + ChunksAFrame, all); searched < end; searched++)
            Search(WorldGrid.ChunkMin + searched % ChunksAcross, WorldGrid.ChunkMin + searched / ChunksAcross);
        return searched == all || searched % (ChunksAFrame * 16) == 0;
    }

    protected override void OnCreated()
    {
        (world, sight) = (GameField.Instance!.World!, GameField.Instance.Sight!);
        world.CellChanged += Forget;
        sight.Seen += See;
    }

    protected override void OnDestroyed()
    {
        world.CellChanged -= Forget;
        sight.Seen -= See;
    }

    private void Search(int cx, int cy)
    {
        const int Size = WorldGrid.ChunkSize;
        for (var i = 0; i < Size * Size; i++)
        {
            int x = cx * Size + i % Size, y = cy * Size + i / Size;
            if (sight.IsSeen(x, y) && world.Peek(x, y).IsOre) ores.Add(new CellPos(x, y));
        }
    }

    private void See(int x, int y)
    {
        var (cx, cy) = WorldGrid.ChunkOf(x, y);
        var known = cx - WorldGrid.ChunkMin + (cy - WorldGrid.ChunkMin) * ChunksAcross < searched;
        if (known && world.Peek(x, y).IsOre) ores.Add(new CellPos(x, y));
    }

    private void Forget(int x, int y)
    {
        int column = x - First, row = y - First;
        if ((uint)column >= Extent || (uint)row >= Extent) return;
        colors[row * Extent + column] = default;
        ores.Remove(new CellPos(x, y));
    }
}
