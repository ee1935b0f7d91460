using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Walls;

// The lumps of ore in a wall.
public sealed partial class WallView
{
    /// <summary>
    /// Adds more lumps in the middle of a vein than at its edge. Looks at the cave as it was generated, so that the lumps stay where they are
    /// when a neighbour is mined.
    /// </summary>
    private void AddOre(CellPos cell, CellData data, WorldGrid grid)
    {
        // The lumps keep away from the edges of the faces. In design pixels from the upper left corner of the top face, downwards.
        const float TopLeft = 8, TopWidth = 70.4f, TopUpperEdge = 6, TopHeight = 68.4f;
        const float FrontLeft = 10, FrontWidth = 66.4f, FrontUpperEdge = 98.4f, FrontHeight = 38;
        if (!data.IsOre || FieldSkin.Current == null) return;
        // Neighbours with the same ore belong to the same vein.
        var sameNeighbours = 0;
        foreach (var (x, y) in NeighbourOffsets)
            if (grid.Generator.BaseCell(cell.X + x, cell.Y + y).Ore == data.Ore) sameNeighbours++;

        // The more neighbours are part of the vein, the more lumps there are. Fewer lumps are a little larger. Each decision uses a random number
        // of its own, which is always the same for this cell.
        var topCount = sameNeighbours switch { 0 => 2, 4 => 5, _ => GetRandomShare(170) > 0.5f ? 4 : 3 };
        var extraSize = sameNeighbours == 4 ? 0 : 2;
        for (var i = 0; i < topCount; i++)
        {
            // Divide the width by the number of lumps, and place each lump at a random point of its part.
            var x = (i + 0.2f + 0.6f * GetRandomShare(160 + i)) / topCount * TopWidth + TopLeft;
            var y = (0.6f * GetRandomShare(180 + i) + 0.2f) * TopHeight + TopUpperEdge;
            AddOreLump(data.Ore, x, y, 7 * GetRandomShare(190 + i) + 15 + extraSize, isMirrored: GetRandomShare(240 + i) > 0.5f);
        }
        if (!IsOpen(Below)) return;
        // The front face begins 86 design pixels below the upper edge of the top face.
        var frontCount = sameNeighbours switch { 0 => 1, _ => GetRandomShare(171) > 0.6f ? 3 : 2 };
        for (var i = 0; i < frontCount; i++)
        {
            var x = (i + 0.2f + 0.6f * GetRandomShare(230 + i)) / frontCount * FrontWidth + FrontLeft;
            var y = (0.6f * GetRandomShare(250 + i) + 0.2f) * FrontHeight + FrontUpperEdge;
            AddOreLump(data.Ore, x, y, 5 * GetRandomShare(250 + i) + 12, isMirrored: GetRandomShare(300 + i) > 0.5f);
        }
    }

    /// <param name="ore">Tier of the ore.</param>
    /// <param name="px">Centre of the lump in design pixels, with <paramref name="py"/>.</param>
    /// <param name="size">Desired width in design pixels. The sprite with the closest size is used.</param>
    private void AddOreLump(int ore, float px, float py, float size, bool isMirrored)
    {
        var sizes = Skin.GetOreSprites(ore);
        if (PickBySize(sizes, (size - 12) / 12) is not { } chunk) return;
        ref var part = ref AddSprite(chunk, px, py);
        if (isMirrored) part.Uv = new Rect(part.Uv.Right, part.Uv.Y, -part.Uv.Width, part.Uv.Height);
    }
}
