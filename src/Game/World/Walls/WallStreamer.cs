using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.World.Walls;

/// <summary>
/// Keeps one pooled <see cref="WallView"/> for every wall around the camera and tiles the floor below them. Nothing
/// happens while the camera stays within a cell.
/// </summary>
public sealed partial class WallStreamer : Component
{
    private const int PooledWalls = 400;
    private const float UnloadSeconds = 2;

    public Template? wallTemplate;
    public FieldSkin? skin;

    /// <summary>Cells shown beyond each edge of the picture.</summary>
    public int margin = 2;

    /// <summary>Chunks of the world kept around the camera.</summary>
    public int keepChunks = 3;

    private readonly Dictionary<CellPos, WallView> walls = new(1024);
    private readonly List<CellPos> scratch = new(1024);
    private WorldGrid? grid;
    private FieldCamera? fieldCamera;
    private SceneObject? wallRoot;
    private CellRect lastRect;
    private bool hasRect, markHard;
    private float unloadTimer;
    private HeroMiner? miner;
    private CellPos? markCell;

    public int ActiveWallCount => walls.Count;

    public void Init(WorldGrid worldGrid, FieldCamera? cam, SceneObject? root, TileLayer? floorTilemap)
    {
        Unsubscribe();
        grid = worldGrid;
        fieldCamera = cam;
        wallRoot = root;
        floor = floorTilemap;
        hasRect = false;
        grid.CellChanged += OnCellChanged;
        grid.CellDamaged += OnCellDamaged;
        if (skin != null) FieldSkin.Current = skin;
        if (cam != null) cam.Camera.GetSortY = feet => FieldDepth.Of(worldGrid, feet);
        InitFloor();
        PoolManager.Instance.Prewarm(wallTemplate, PooledWalls);
    }

    /// <summary>A wall is shown there, so its cell's ground isn't seen.</summary>
    public bool Hides(int x, int y) => walls.ContainsKey(new CellPos(x, y));

    /// <summary>The view of a wall that is shown now.</summary>
    internal WallView? ViewAt(CellPos c) => walls.GetValueOrDefault(c);

    protected override void OnLateUpdate()
    {
        if (grid == null || fieldCamera == null) return;
        var v = fieldCamera.GetVisibleCells(margin);
        // Tops are raised, so the row below the picture still shows.
        var rect = v with { Y = v.Y - 1, H = v.H + 1 };
        if (!hasRect || rect != lastRect)
        {
            Refresh(rect);
            PaintFloor(rect);
            lastRect = rect;
            hasRect = true;
        }
        UpdateWaterDepth(rect);
        unloadTimer += Clock.Delta;
        // While the field stands still, the view may only have gone to look at something.
        if (unloadTimer > UnloadSeconds && !GameField.Frozen)
        {
            unloadTimer = 0;
            grid.UnloadFar(GameUnits.WorldToCell(fieldCamera.Object.WorldPosition), keepChunks);
        }
        UpdateTargetMark();
    }

    protected override void OnDestroyed()
    {
        Unsubscribe();
        waterDepth?.Dispose();
        waterDepth = null;
    }

    // Gates are solid too, but the shrines draw them.
    private static bool HiddenWall(int x, int y) => FieldShrineMaps.IsGateCell(x, y) || FieldShrineMaps.IsHellGateCell(x, y);

    private void Refresh(CellRect rect)
    {
        scratch.Clear();
        foreach (var c in walls.Keys)
            if (!rect.Has(c.X, c.Y)) scratch.Add(c);
        foreach (var c in scratch) Despawn(c);
        for (var y = rect.Y; y < rect.Y + rect.H; y++)
        {
            for (var x = rect.X; x < rect.X + rect.W; x++)
            {
                var c = new CellPos(x, y);
                if (walls.ContainsKey(c)) continue;
                var cell = grid!.Get(x, y);
                if (cell.IsSolid && !HiddenWall(x, y)) Spawn(c, cell);
            }
        }
    }

    private void Spawn(CellPos c, CellData cell)
    {
        var view = PoolManager.Instance.Spawn<WallView>(wallTemplate, new Vector2(c.X + 0.5f, c.Y), wallRoot);
        if (view == null) return;
        view.Bind(c, cell, grid!.SolidMask(c.X, c.Y), grid);
        walls[c] = view;
        if (markCell == c) view.SetTarget(true, markHard);
    }

    private void Despawn(CellPos c)
    {
        if (walls.Remove(c, out var view)) PoolManager.Instance.Despawn(view.Object);
    }

    private void OnCellChanged(int x, int y)
    {
        waterDepth?.CellChanged(x, y);
        RefreshFloorTiles(x, y);
        UpdateCell(new CellPos(x, y));
        UpdateCell(new CellPos(x, y + 1));
        UpdateCell(new CellPos(x + 1, y));
        UpdateCell(new CellPos(x, y - 1));
        UpdateCell(new CellPos(x - 1, y));
    }

    private void UpdateCell(CellPos c)
    {
        if (hasRect && !lastRect.Has(c.X, c.Y)) return;
        var cell = grid!.Get(c);
        if (!cell.IsSolid || HiddenWall(c.X, c.Y)) Despawn(c);
        else if (walls.TryGetValue(c, out var view)) view.Bind(c, cell, grid.SolidMask(c.X, c.Y), grid);
        else Spawn(c, cell);
    }

    private void OnCellDamaged(int x, int y)
    {
        if (walls.TryGetValue(new CellPos(x, y), out var view)) view.SetDamage(grid!.Get(x, y));
    }

    private void UpdateTargetMark()
    {
        miner ??= GameField.Instance?.Hero?.Object.Get<HeroMiner>();
        if (miner == null) return;
        var target = miner.IsRunning ? miner.Target : null;
        var hard = miner.TargetHard;
        if (target == markCell && (hard == markHard || target == null)) return;
        if (markCell is { } old && walls.TryGetValue(old, out var before)) before.SetTarget(false, false);
        (markCell, markHard) = (target, hard);
        if (target is { } now && walls.TryGetValue(now, out var view)) view.SetTarget(true, hard);
    }

    private void Unsubscribe()
    {
        if (grid == null) return;
        grid.CellChanged -= OnCellChanged;
        grid.CellDamaged -= OnCellDamaged;
    }
}
