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
        if (!data.IsOre || FieldSkin.Current == null) return;
        // Neighbours with the same ore belong to the same vein.
        var sameNeighbours = 0;
        foreach (var (x, y) in NeighbourOffsets)
            if (grid.Generator.BaseCell(cell.X + x, cell.Y + y).Ore == data.Ore) sameNeighbours++;

        // The more neighbours are part of the vein, the more lumps there are. Fewer lumps are a little larger. The number in GetRandomShare selects a
        // random number, which is always the same for this cell.
        var topCount = sameNeighbours switch { 0 => 2, 4 => 5, _ => GetRandomShare(170) > 0.5f ? 4 : 3 };
        AddLumpsToTop(data.Ore, topCount, extraSize: sameNeighbours == 4 ? 0 : 2);
        if (!IsOpen(Below)) return;
        var frontCount = sameNeighbours switch { 0 => 1, _ => GetRandomShare(171) > 0.6f ? 3 : 2 };
        AddLumpsToFront(data.Ore, frontCount);
    }

    private void AddLumpsToTop(int ore, int count, float extraSize)
    {
        // The lumps keep away from the edges of the face. In design pixels from its upper left corner, downwards.
        var area = new Rect(8, 6, 70.4f, 68.4f);
        for (var i = 0; i < count; i++)
        {
            // Each lump has its own random numbers.
            var (randomX, randomY, randomSize) = (GetRandomShare(160 + i), GetRandomShare(180 + i), GetRandomShare(190 + i));
            var position = GetLumpPosition(area, i, count, randomX, randomY);
            AddOreLump(ore, position.X, position.Y, 7 * randomSize + 15 + extraSize, isMirrored: GetRandomShare(240 + i) > 0.5f);
        }
    }

    private void AddLumpsToFront(int ore, int count)
    {
        // The lumps keep away from the edges of the face. In design pixels from the upper left corner of the top face, downwards. The front begins 86
        // design pixels below it.
        var area = new Rect(10, 98.4f, 66.4f, 38);
        for (var i = 0; i < count; i++)
        {
            // Each lump has its own random numbers. The lower it is, the larger.
            var (randomX, randomYAndSize) = (GetRandomShare(230 + i), GetRandomShare(250 + i));
            var position = GetLumpPosition(area, i, count, randomX, randomYAndSize);
            AddOreLump(ore, position.X, position.Y, 5 * randomYAndSize + 12, isMirrored: GetRandomShare(300 + i) > 0.5f);
        }
    }

    /// <summary>Divides the width of an area by the number of lumps, and returns a random point in the part of one lump.</summary>
    private static Vector2 GetLumpPosition(Rect area, int index, int count, float randomX, float randomY) =>
        new((index + 0.2f + 0.6f * randomX) / count * area.Width + area.X, (0.6f * randomY + 0.2f) * area.Height + area.Y);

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
