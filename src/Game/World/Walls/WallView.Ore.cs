using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Walls;

// Lumps of ore in the wall.
public sealed partial class WallView
{
    /// <summary>A vein is denser inside. The untouched world counts, so mining beside a wall doesn't move its lumps.</summary>
    private void AddOre(CellPos cell, CellData data, WorldGrid grid)
    {
        if (!data.IsOre || FieldSkin.Current == null) return;
        var same = 0;
        foreach (var (x, y) in NeighbourOffsets)
            if (grid.Generator.BaseCell(cell.X + x, cell.Y + y).Ore == data.Ore) same++;

        var top = same switch { 0 => 2, 4 => 5, _ => GetShare(170) > 0.5f ? 4 : 3 };
        var grow = same == 4 ? 0 : 2;
        for (var i = 0; i < top; i++)
        {
            var x = (i + 0.2f + 0.6f * GetShare(160 + i)) / top * 70.4f + 8;
            AddOreLump(data.Ore, x, (0.6f * GetShare(180 + i) + 0.2f) * 68.4f + 6, 7 * GetShare(190 + i) + 15 + grow, GetShare(240 + i) > 0.5f);
        }
        if (!IsOpen(Below)) return;
        var front = same == 0 ? 1 : GetShare(171) > 0.6f ? 3 : 2;
        for (var i = 0; i < front; i++)
        {
            var x = (i + 0.2f + 0.6f * GetShare(230 + i)) / front * 66.4f + 10;
            AddOreLump(data.Ore, x, (0.6f * GetShare(250 + i) + 0.2f) * 38 + 98.4f, 5 * GetShare(250 + i) + 12, GetShare(300 + i) > 0.5f);
        }
    }

    /// <param name="ore">Its tier.</param>
    /// <param name="px">Its middle.</param>
    /// <param name="py">Its middle.</param>
    /// <param name="size">The width wished for; the painted size next to it is taken.</param>
    /// <param name="isMirrored">Turned around.</param>
    private void AddOreLump(int ore, float px, float py, float size, bool isMirrored)
    {
        var sizes = Skin.GetOreSprites(ore);
        if (PickBySize(sizes, (size - 12) / 12) is not { } chunk) return;
        ref var part = ref AddSprite(chunk, px, py);
        if (isMirrored) part.Uv = new Rect(part.Uv.Right, part.Uv.Y, -part.Uv.Width, part.Uv.Height);
    }
}
