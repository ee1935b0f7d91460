using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Walls;

// The lumps of ore in a wall.
public sealed partial class WallView
{
    private void AddOre(CellPos cell, CellData data, WorldGrid grid)
    {
        if (!data.IsOre || FieldSkin.Current == null) return;
        // Neighbours with the same ore belong to the same vein. Look at the cave as it was generated, so that the lumps don't change when a neighbour is mined.
        var sameNeighbours = 0;
        foreach (var (x, y) in NeighbourOffsets)
            if (grid.Generator.BaseCell(cell.X + x, cell.Y + y).Ore == data.Ore) sameNeighbours++;

        // The more neighbours are part of the vein, the more lumps there are. Fewer lumps are a little larger.
        var topCount = sameNeighbours switch { 0 => 2, 4 => 5, _ => GetRandomShare(170) > 0.5f ? 4 : 3 };
        AddLumpsToTop(data.Ore, topCount, extraSize: sameNeighbours == 4 ? 0 : 2);
        // The front of the wall is visible only if the cell below it is open.
        if (!IsOpen(Below)) return;
        var frontCount = sameNeighbours switch { 0 => 1, _ => GetRandomShare(171) > 0.6f ? 3 : 2 };
        AddLumpsToFront(data.Ore, frontCount);
    }

    private void AddLumpsToTop(int ore, int count, float extraSize)
    {
        // The lumps keep away from the edges of the top face. The area is in design pixels, measured from the face's upper left corner downwards.
        var area = new Rect(8, 6, PxPerCell - 16, PxPerCell - 18);
        // GetRandomShare returns a fixed random number for each channel. Each lump adds its index to these channels.
        const int XChannel = 160, YChannel = 180, SizeChannel = 190, MirrorChannel = 240;
        for (var i = 0; i < count; i++)
        {
            var (randomX, randomY, randomSize) = (GetRandomShare(XChannel + i), GetRandomShare(YChannel + i), GetRandomShare(SizeChannel + i));
            var position = GetLumpPosition(area, i, count, randomX, randomY);
            AddOreLump(ore, position.X, position.Y, 7 * randomSize + 15 + extraSize, isMirrored: GetRandomShare(MirrorChannel + i) > 0.5f);
        }
    }

    private void AddLumpsToFront(int ore, int count)
    {
        // The area is in design pixels, measured downwards from the upper left corner of the top face. The front face begins at PxPerCell.
        var area = new Rect(10, PxPerCell + 12, PxPerCell - 20, 38);
        // One random number decides the height and size of a lump: lower lumps are larger.
        const int XChannel = 230, YAndSizeChannel = 250, MirrorChannel = 300;
        for (var i = 0; i < count; i++)
        {
            var (randomX, randomYAndSize) = (GetRandomShare(XChannel + i), GetRandomShare(YAndSizeChannel + i));
            var position = GetLumpPosition(area, i, count, randomX, randomYAndSize);
            AddOreLump(ore, position.X, position.Y, 5 * randomYAndSize + 12, isMirrored: GetRandomShare(MirrorChannel + i) > 0.5f);
        }
    }

    /// <summary>Divides the width of an area by the number of lumps, and returns a random point in the part of one lump.</summary>
    private static Vector2 GetLumpPosition(Rect area, int index, int count, float randomX, float randomY) =>
        new((index + 0.2f + 0.6f * randomX) / count * area.Width + area.X, (0.6f * randomY + 0.2f) * area.Height + area.Y);

    /// <summary>Uses the sprite whose width is closest to the desired size. All lengths are in design pixels.</summary>
    private void AddOreLump(int ore, float fromLeftPx, float fromTopPx, float size, bool isMirrored)
    {
        var sizes = Skin.GetOreSprites(ore);
        if (PickVariantForSize(sizes, (size - 12) / 12) is not { } chunk) return;
        ref var part = ref AddSprite(chunk, fromLeftPx, fromTopPx);
        if (isMirrored) part.Uv = new Rect(part.Uv.Right, part.Uv.Y, -part.Uv.Width, part.Uv.Height);
    }
}
