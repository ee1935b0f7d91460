using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Floors;

namespace Lampwarren.Game.Bosses.Penguin;

/// <summary>The floor of the arena while it is ice. It freezes once in a fight, from its rim to its middle.</summary>
public sealed class IceFloor
{
    /// <summary>A cell takes this share of the time, the last one starts when the rest has passed.</summary>
    private const float Each = 0.3f;

    private readonly Dictionary<CellPos, CellData> before = [];
    private readonly List<CellPos> cells = [];
    private float grown;

    private static WorldGrid? World => GameField.Instance?.World;

    /// <summary>In each frame of the fight.</summary>
    public void Freeze(BossPaint paint, float dt)
    {
        if (grown >= 1) return;
        if (grown <= 0) Begin(paint);
        grown = MathF.Min(grown + dt, 1);
        for (var i = 0; i < cells.Count; i++)
        {
            var v = Math.Clamp((grown - (1 - Each) * i / MathF.Max(cells.Count - 1, 1)) / Each, 0, 1);
            if (v > 0 && IsIced(cells[i])) IceFrostMap.Set(cells[i], v, false);
        }
    }

    /// <summary>Gives every cell back what it was.</summary>
    public void Melt()
    {
        foreach (var (cell, was) in before)
        {
            // What became a wall or another floor in the meantime stays so.
            if (World?.Get(cell) is { IsSolid: false, FloorKind: FloorKind.Ice } now)
                World.Set(cell.X, cell.Y, now with { FloorKind = was.FloorKind });
        }
        before.Clear();
        cells.Clear();
        if (grown > 0) IceFrostMap.End();
        grown = 0;
    }

    private void Begin(BossPaint paint)
    {
        if (World is not { } world) return;
        var floor = BossBrain.FloorArea;
        var (low, high) = (CellPos.FromPoint(paint.U(floor.Left, floor.Bottom)), CellPos.FromPoint(paint.U(floor.Right, floor.Top)));
        IceFrostMap.Begin(new CellRect(low.X, low.Y, high.X - low.X + 1, high.Y - low.Y + 1));
        for (var x = low.X; x <= high.X; x++)
        {
            for (var y = low.Y; y <= high.Y; y++)
            {
                cells.Add(new CellPos(x, y));
                if (world.Get(x, y).FloorKind == FloorKind.Ice) IceFrostMap.Set(new CellPos(x, y), 1, false);
            }
        }
        var middle = paint.U(BossBrain.Center.X, BossBrain.Center.Y);
        cells.Sort((a, b) => FromMiddle(b).CompareTo(FromMiddle(a)));
        GameSfx.Play("iceCrack", 0.8f);

        float FromMiddle(CellPos c) => Vector2.DistanceSquared(new Vector2(c.X, c.Y), middle);
    }

    /// <summary>Whether its ice is ours; pools, walls and natural ice stay what they are.</summary>
    private bool IsIced(CellPos c)
    {
        if (before.ContainsKey(c)) return true;
        if (World is not { } world) return false;
        var now = world.Get(c);
        if (now.IsSolid || now.IsPool || now.FloorKind == FloorKind.Ice) return false;
        before[c] = now;
        world.Set(c.X, c.Y, now with { FloorKind = FloorKind.Ice });
        return true;
    }
}
