/*
 * Keeps one pooled view for each solid cell in sight and tracks them in a dictionary keyed by
 * cell. Init must run first, because late updates return at once without a grid and a camera. A
 * late update compares the visible cells with those of the last pass and spawns or despawns walls
 * only when they differ. Between passes, the grid's events keep single walls current: a changed
 * cell goes through UpdateWall, a damaged one only gets its cracks updated. The marked target is
 * kept here as well, so it can be put on a view that appears later.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.World.Walls;

/// <summary>
/// Shows the walls around the camera, each with a pooled <see cref="WallView"/>, and puts tiles on the floor below them. Nothing changes
/// while the camera stays within a cell.
/// </summary>
public sealed partial class WallStreamer : Component
{
    private const int PrewarmedWallCount = 400;
    private const float UnloadIntervalSeconds = 2;

    public Template? wallTemplate;
    public FieldSkin? skin;

    /// <summary>Cells shown beyond each edge of the view.</summary>
    public int margin = 2;

    /// <summary>Chunks of the world that stay loaded around the camera, in each direction.</summary>
    public int keepChunks = 3;

    /// <summary>
    /// A solid cell has no entry while it is out of sight or drawn by a shrine, so lookups must
    /// allow for a missing view.
    /// </summary>
    private readonly Dictionary<CellPos, WallView> walls = new(1024);
    private readonly List<CellPos> cellsToRemove = new(1024);
    private WorldGrid? grid;
    private FieldCamera? fieldCamera;
    private SceneObject? wallRoot;
    /// <summary>
    /// Meaningful only while hasShownCells is true.
    /// </summary>
    private CellRect shownCells;
    private bool hasShownCells, isMarkedCellTooHard;
    private float secondsSinceUnload;
    private HeroMiner? miner;
    private CellPos? markedCell;

    public int ActiveWallCount => walls.Count;

    public void Init(WorldGrid worldGrid, FieldCamera? cam, SceneObject? root, TileLayer? floorTilemap)
    {
        // Without this, a second Init with the same grid would subscribe twice, and each change
        // would be handled twice.
        UnsubscribeFromGrid();
        grid = worldGrid;
        fieldCamera = cam;
        wallRoot = root;
        floor = floorTilemap;
        // Forces a full pass in the next late update, even if the camera still sees the same
        // cells.
        hasShownCells = false;
        grid.CellChanged += OnCellChanged;
        grid.CellDamaged += OnCellDamaged;
        if (skin != null) FieldSkin.Current = skin;
        // The camera sorts figures by this value, so that they are in front of a wall or behind it, depending on where they stand.
        if (cam != null) cam.Camera.GetSortY = feet => FieldDepth.GetSortY(worldGrid, feet);
        PrepareFloor();
        PoolManager.Instance.Prewarm(wallTemplate, PrewarmedWallCount);
    }

    public bool IsWallShown(int x, int y) => walls.ContainsKey(new CellPos(x, y));

    internal WallView? GetView(CellPos position) => walls.GetValueOrDefault(position);

    protected override void OnLateUpdate()
    {
        if (grid == null || fieldCamera == null) return;
        // If the view with its margin starts at row 10 and is 8 high, the walls shown start at row
        // 9 and are 9 high, so the top row is still 17.
        var cells = fieldCamera.GetVisibleCells(margin);
        // The tops of walls are raised, so those in the row below the view can still be seen.
        var visible = cells with { Y = cells.Y - 1, Height = cells.Height + 1 };
        if (!hasShownCells || visible != shownCells)
        {
            ShowWalls(visible);
            ShowFloorTiles(visible);
            shownCells = visible;
            hasShownCells = true;
        }
        UpdateShoreDistances(visible);
        // The time also adds up while the field is frozen, so after a freeze of 5 seconds the
        // unloading happens in the first update that is not frozen.
        secondsSinceUnload += Clock.DeltaSeconds;
        // Unload nothing while the field is frozen: the camera might show another place for a moment and then come back.
        if (secondsSinceUnload > UnloadIntervalSeconds && !GameField.Frozen)
        {
            secondsSinceUnload = 0;
            grid.UnloadFar(GameUnits.WorldToCell(fieldCamera.Object.WorldPosition), keepChunks);
        }
        UpdateMiningTargetMark();
    }

    protected override void OnDestroyed()
    {
        UnsubscribeFromGrid();
        shoreDistances?.Dispose();
        shoreDistances = null;
    }

    // Gates are walls too, but the shrines draw them.
    private static bool IsDrawnByShrine(int x, int y) => FieldShrineMaps.IsGateCell(x, y) || FieldShrineMaps.IsHellGateCell(x, y);

    private void ShowWalls(CellRect visible)
    {
        cellsToRemove.Clear();
        foreach (var position in walls.Keys)
            if (!visible.Contains(position.X, position.Y)) cellsToRemove.Add(position);
        foreach (var position in cellsToRemove) DespawnWallView(position);
        for (var y = visible.Y; y < visible.Y + visible.Height; y++)
        {
            for (var x = visible.X; x < visible.X + visible.Width; x++)
            {
                var position = new CellPos(x, y);
                // Existing views are not bound again here, since OnCellChanged keeps them up to
                // date.
                if (walls.ContainsKey(position)) continue;
                var cell = grid!.Get(x, y);
                if (cell.IsSolid && !IsDrawnByShrine(x, y)) SpawnWallView(position, cell);
            }
        }
    }

    private void SpawnWallView(CellPos position, CellData cell)
    {
        var view = PoolManager.Instance.Spawn<WallView>(wallTemplate, new Vector2(position.X + 0.5f, position.Y), wallRoot);
        if (view == null) return;
        view.Bind(position, cell, grid!.SolidMask(position.X, position.Y), grid);
        walls[position] = view;
        // UpdateMiningTargetMark acts only when the target changes, so a marked wall that scrolls
        // back into view must get its mark here.
        if (markedCell == position) view.SetTarget(isOn: true, isMarkedCellTooHard);
    }

    private void DespawnWallView(CellPos position)
    {
        if (walls.Remove(position, out var view)) PoolManager.Instance.Despawn(view.Object);
    }

    private void OnCellChanged(int x, int y)
    {
        shoreDistances?.CellChanged(x, y);
        RefreshFloorTiles(x, y);
        // A wall's look depends on which neighbours are solid, so the four cells beside the
        // changed one are updated too.
        UpdateWall(new CellPos(x, y));
        UpdateWall(new CellPos(x, y + 1));
        UpdateWall(new CellPos(x + 1, y));
        UpdateWall(new CellPos(x, y - 1));
        UpdateWall(new CellPos(x - 1, y));
    }

    private void UpdateWall(CellPos position)
    {
        // Cells out of sight are skipped, because ShowWalls reads their current state from the
        // grid when they come into view.
        if (hasShownCells && !shownCells.Contains(position.X, position.Y)) return;
        var cell = grid!.Get(position);
        if (!cell.IsSolid || IsDrawnByShrine(position.X, position.Y)) DespawnWallView(position);
        else if (walls.TryGetValue(position, out var view)) view.Bind(position, cell, grid.SolidMask(position.X, position.Y), grid);
        else SpawnWallView(position, cell);
    }

    private void OnCellDamaged(int x, int y)
    {
        if (walls.TryGetValue(new CellPos(x, y), out var view)) view.SetDamage(grid!.Get(x, y));
    }

    private void UpdateMiningTargetMark()
    {
        // The hero may not exist yet, so the search is repeated in each update until it succeeds.
        miner ??= GameField.Instance?.Hero?.Object.Get<HeroMiner>();
        if (miner == null) return;
        var target = miner.IsRunning ? miner.Target : null;
        var isTooHard = target != null && miner.TargetHard;
        // Hardness is compared too, because it can change while the target stays the same, and the
        // mark then needs its other colour.
        var isUnchanged = target == markedCell && isTooHard == isMarkedCellTooHard;
        if (isUnchanged) return;
        // The old target may have no view any more, for example because the wall was mined away.
        if (markedCell is { } oldTarget && walls.TryGetValue(oldTarget, out var oldView)) oldView.SetTarget(isOn: false, isHard: false);
        (markedCell, isMarkedCellTooHard) = (target, isTooHard);
        if (target is { } newTarget && walls.TryGetValue(newTarget, out var view)) view.SetTarget(isOn: true, isTooHard);
    }

    private void UnsubscribeFromGrid()
    {
        if (grid == null) return;
        grid.CellChanged -= OnCellChanged;
        grid.CellDamaged -= OnCellDamaged;
    }
}
