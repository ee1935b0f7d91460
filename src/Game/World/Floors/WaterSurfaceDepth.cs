using System.Runtime.CompilerServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

/// <summary>A texture with the distance from each point of the visible water to its shore: 0 on dry ground, 255 at one cell or more.</summary>
public sealed partial class WaterSurfaceDepth : IDisposable
{
    public const int SamplesPerCell = 16;

    // Least number of cells between the view and the edge of the measured area: after this area was moved, and before it must be moved again.
    private const int ViewPaddingCells = 4;
    private const int MinViewPaddingCells = 2;
    /// <summary>A pixel of a shape is covered by water if its red channel has at least this value, 0 to 255.</summary>
    private const byte WaterMaskMinRed = 140;

    private readonly WorldGrid world;
    private readonly bool[]?[] wetSamplesByNeighbourMask = new bool[256][];
    private readonly Func<int, int, bool> isWetFunction;
    private CellRect measuredArea;
    private bool isOutdated = true, hasWater;
    private bool[]? wetCells;
    private Texture? texture;

    /// <param name="poolShapes">The texture with all shapes of pools.</param>
    public WaterSurfaceDepth(WorldGrid world, Texture poolShapes, FieldSkin.WaterVariant[] variants)
    {
        this.world = world;
        // Keep the delegate, because a new one for each call would be garbage.
        isWetFunction = IsWet;
        foreach (var variant in variants)
        {
            // A variant's mask tells which neighbours are pools. Its surfaceSlot is the place of its shape in the texture, or 0 if it has none.
            if (variant is { sprite: not null, surfaceSlot: > 0 } && ReadWetSamples(poolShapes, variant.surfaceSlot) is { } wetSamples)
                wetSamplesByNeighbourMask[variant.mask] = wetSamples;
        }
    }

    /// <summary>Null while there is no water nearby.</summary>
    public Texture? Texture => hasWater ? texture : null;

    /// <summary>Converts positions in the world to the texture. X and Y are the lower left cell, Z and W are 1 / the size in cells.</summary>
    public Vector4 Region => hasWater ? new Vector4(measuredArea.X, measuredArea.Y, 1f / measuredArea.Width, 1f / measuredArea.Height) : Vector4.Zero;

    public bool Update(CellRect visible)
    {
        // The texture contains the distance of the water's surface to the shore, in an area around the view. Return true if it or this area changed.
        if (!HasRoomFor(visible)) MoveMeasuredArea(visible);
        else if (!isOutdated) return false;
        isOutdated = false;
        FindWetCells();
        // Measure once even without water, because the first call is slow and shouldn't happen in the middle of play.
        if (hasWater || texture == null) MeasureDistancesToShore();
        return true;
    }

    public void CellChanged(int x, int y)
    {
        if (wetCells == null || isOutdated || !IsInOrBesideMeasuredArea(x, y)) return;
        isOutdated = world.Get(x, y).FloorKind == FloorKind.Water != IsWet(x, y);
    }

    public void Dispose()
    {
        texture?.Dispose();
        texture = null;
    }

    /// <summary>Returns which samples of a cell are under water if the pool has the shape in this slot of the texture.</summary>
    private static bool[]? ReadWetSamples(Texture poolShapes, int slot)
    {
        // The texture contains eight slots in each row, numbered from 1 at the upper left. Each slot contains a shape of 64 × 64 pixels with a
        // border of one pixel. Two more pixels separate it from the next slot.
        const int ShapeSize = 64 + 2, SlotSize = ShapeSize + 2, SlotsPerRow = 8;
        int slotLeft = SlotSize * ((slot - 1) % SlotsPerRow), slotTop = poolShapes.Height - SlotSize * ((slot - 1) / SlotsPerRow);
        var isInTexture = slotTop - ShapeSize >= 0 && slotLeft + ShapeSize <= poolShapes.Width;
        if (!isInTexture) return null;
        // Take every fourth pixel, counted from the upper left corner of the slot. The samples begin with the lowest row.
        const int SampleDistance = 4;
        var wetSamples = new bool[SamplesPerCell * SamplesPerCell];
        var pixels = poolShapes.Pixels;
        for (var i = 0; i < wetSamples.Length; i++)
        {
            var (column, row) = (i % SamplesPerCell, i / SamplesPerCell);
            var x = slotLeft + SampleDistance * (column + 1);
            var y = slotTop - SampleDistance * (SamplesPerCell - row);
            wetSamples[i] = pixels[y * poolShapes.Width + x].R >= WaterMaskMinRed;
        }
        return wetSamples;
    }

    private bool HasRoomFor(CellRect visible) => wetCells != null
        && visible.X >= measuredArea.X + MinViewPaddingCells && visible.X + visible.Width <= measuredArea.X + measuredArea.Width - MinViewPaddingCells
        && visible.Y >= measuredArea.Y + MinViewPaddingCells && visible.Y + visible.Height <= measuredArea.Y + measuredArea.Height - MinViewPaddingCells;

    private void MoveMeasuredArea(CellRect visible)
    {
        var width = Math.Max(measuredArea.Width, visible.Width + 2 * ViewPaddingCells);
        var height = Math.Max(measuredArea.Height, visible.Height + 2 * ViewPaddingCells);
        if (wetCells == null || width > measuredArea.Width || height > measuredArea.Height)
        {
            // The texture is too small now. MeasureDistancesToShore creates a new one.
            Dispose();
            // This array also contains one more cell on each side, because the shape of a pool depends on its neighbours.
            wetCells = new bool[(width + 2) * (height + 2)];
        }
        measuredArea = new CellRect(visible.X - (width - visible.Width) / 2, visible.Y - (height - visible.Height) / 2, width, height);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FindWetCells()
    {
        // Also look at the cells around the area, because the shape of a pool depends on its neighbours.
        hasWater = false;
        var i = 0;
        for (var y = measuredArea.Y - 1; y <= measuredArea.Y + measuredArea.Height; y++)
        {
            for (var x = measuredArea.X - 1; x <= measuredArea.X + measuredArea.Width; x++)
            {
                var isWater = world.Peek(x, y).FloorKind == FloorKind.Water;
                wetCells![i++] = isWater;
                hasWater |= isWater && measuredArea.Contains(x, y);
            }
        }
    }

    private bool IsInOrBesideMeasuredArea(int x, int y) =>
        x >= measuredArea.X - 1 && x <= measuredArea.X + measuredArea.Width && y >= measuredArea.Y - 1 && y <= measuredArea.Y + measuredArea.Height;

    private bool IsWet(int x, int y) => wetCells![(y - measuredArea.Y + 1) * (measuredArea.Width + 2) + x - measuredArea.X + 1];
}
