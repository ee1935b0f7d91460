using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Floors;

namespace Lampwarren.Game.Bosses.Penguin;

/// <summary>Turns the floor of the arena to ice. It freezes once in a fight, from its rim to its middle.</summary>
public sealed class IceFloor
{
    private const float FloorFreezeSeconds = 1;

    /// <summary>Share of the floor's freezing time that a single cell needs to freeze. The cells begin one after another.</summary>
    private const float CellFreezeDurationShare = 0.3f;

    private readonly Dictionary<CellPos, CellData> oldCells = [];
    private readonly List<CellPos> cellsFromRimToMiddle = [];
    private float freezeProgress;

    private static WorldGrid? World => GameField.Instance?.World;

    /// <summary>Freezes the floor a little more. Call this in each frame of the fight.</summary>
    public void ContinueFreezingFloor(BossPaint arenaToWorld, float dt)
    {
        if (freezeProgress >= 1) return;
        if (freezeProgress <= 0) BeginFreezing(arenaToWorld);
        freezeProgress = MathF.Min(freezeProgress + dt / FloorFreezeSeconds, 1);
        for (var i = 0; i < cellsFromRimToMiddle.Count; i++)
        {
            // The cells start one after another. The last one starts early enough to finish when freezeProgress reaches 1.
            var progressAtCellStart = (1 - CellFreezeDurationShare) * i / MathF.Max(cellsFromRimToMiddle.Count - 1, 1);
            var frost = Math.Clamp((freezeProgress - progressAtCellStart) / CellFreezeDurationShare, 0, 1);
            if (frost <= 0) continue;
            // The cell turns to ice as soon as its frost appears, and then the frost gets thicker in each frame.
            var isIce = TryTurnToIce(cellsFromRimToMiddle[i]);
            if (isIce) IceFrostMap.Set(cellsFromRimToMiddle[i], frost, isMelting: false);
        }
    }

    /// <summary>Restores the floor as it was before the fight.</summary>
    public void Melt()
    {
        foreach (var (cell, oldData) in oldCells)
        {
            // A cell that has become a wall or another floor in the meantime stays as it is.
            if (World?.Get(cell) is { IsSolid: false, FloorKind: FloorKind.Ice } data) World.Set(cell.X, cell.Y, data with { FloorKind = oldData.FloorKind });
        }
        oldCells.Clear();
        cellsFromRimToMiddle.Clear();
        if (freezeProgress > 0) IceFrostMap.End();
        freezeProgress = 0;
    }

    private void BeginFreezing(BossPaint arenaToWorld)
    {
        if (World is not { } world) return;
        var floor = BossBrain.FloorArea;
        // IceFrostMap draws the frost on the cells between these two corners.
        var (low, high) = (CellPos.FromPoint(arenaToWorld.U(floor.Left, floor.Bottom)), CellPos.FromPoint(arenaToWorld.U(floor.Right, floor.Top)));
        IceFrostMap.Begin(new CellRect(low.X, low.Y, high.X - low.X + 1, high.Y - low.Y + 1));
        for (var x = low.X; x <= high.X; x++)
        {
            for (var y = low.Y; y <= high.Y; y++)
            {
                cellsFromRimToMiddle.Add(new CellPos(x, y));
                if (world.Get(x, y).FloorKind == FloorKind.Ice) IceFrostMap.Set(new CellPos(x, y), frost: 1, isMelting: false);
            }
        }
        // The cells at the rim come first, because they freeze first.
        var middle = arenaToWorld.U(BossBrain.ArenaCenter.X, BossBrain.ArenaCenter.Y);
        cellsFromRimToMiddle.Sort((a, b) => GetDistanceFromMiddle(b).CompareTo(GetDistanceFromMiddle(a)));
        GameSfx.Play("iceCrack", volume: 0.8f);

        float GetDistanceFromMiddle(CellPos cell) => Vector2.DistanceSquared(new Vector2(cell.X, cell.Y), middle);
    }

    /// <summary>
    /// Turns a cell to ice, if that hasn't happened yet. Returns true if the cell is ice now, and false for pools, walls and natural ice, which stay
    /// as they are.
    /// </summary>
    private bool TryTurnToIce(CellPos cell)
    {
        if (oldCells.ContainsKey(cell)) return true;
        if (World is not { } world) return false;
        var data = world.Get(cell);
        if (data.IsSolid || data.IsPool || data.FloorKind == FloorKind.Ice) return false;
        oldCells[cell] = data;
        world.Set(cell.X, cell.Y, data with { FloorKind = FloorKind.Ice });
        return true;
    }
}
