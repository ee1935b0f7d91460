using System.Runtime.CompilerServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// A texture that contains the distance from each point of the visible water to its shore: 0 on dry ground, 255 from one cell on.
/// </summary>
public sealed partial class WaterSurfaceDepth : IDisposable
{
    public const int SamplesPerCell = 16;

    // Number of cells between the visible area and the edge of the window: right after the window was moved, and the smallest allowed.
    private const int WindowPadding = 4, MinPadding = 2;
    /// <summary>A pixel of a shape is covered by water if its red channel has at least this value, 0 to 255.</summary>
    private const byte CoveredFromRed = 140;

    private readonly WorldGrid world;
    private readonly bool[]?[] shapesByMask = new bool[256][];
    private readonly Func<int, int, bool> isWet;
    private CellRect window;
    private bool isOutdated = true, hasWater;
    private bool[]? wetCells;
    private Texture? texture;

    /// <param name="world">The world that contains the water.</param>
    /// <param name="mask">The texture with all shapes of pools.</param>
    /// <param name="variants">Tells which shape belongs to which neighbours.</param>
    public WaterSurfaceDepth(WorldGrid world, Texture mask, FieldSkin.WaterVariant[] variants)
    {
        this.world = world;
        isWet = IsWet;
        foreach (var v in variants)
        {
            if (v is { sprite: not null, surfaceSlot: > 0 } && ReadShape(mask, v.surfaceSlot) is { } covered)
                shapesByMask[v.mask] = covered;
        }
    }

    /// <summary>Null while there is no water nearby.</summary>
    public Texture? Texture => hasWater ? texture : null;

    /// <summary>
    /// Converts positions in the world to the texture. X and Y are the lower left cell, Z and W are 1 / the size in cells.
    /// </summary>
    public Vector4 Region => hasWater ? new Vector4(window.X, window.Y, 1f / window.Width, 1f / window.Height) : Vector4.Zero;

    /// <summary>Updates the texture if necessary. Returns true if it or its position changed.</summary>
    public bool Update(CellRect visible)
    {
        if (!HasRoomFor(visible)) MoveWindow(visible);
        else if (!isOutdated) return false;
        isOutdated = false;
        ReadWater();
        // Without water, measure once all the same. Code that runs for the first time in the middle of play would cost a frame.
        if (hasWater || texture == null) MeasureDistances();
        return true;
    }

    public void CellChanged(int x, int y)
    {
        if (wetCells == null || isOutdated || !IsInOrBesideWindow(x, y)) return;
        isOutdated = world.Get(x, y).FloorKind == FloorKind.Water != IsWet(x, y);
    }

    public void Dispose()
    {
        texture?.Dispose();
        texture = null;
    }

    /// <summary>Returns which samples of a cell are covered by the shape in this slot of the texture.</summary>
    private static bool[]? ReadShape(Texture mask, int slot)
    {
        // Each row has eight slots of 68 × 68 pixels. The samples are four pixels apart.
        int left = 68 * ((slot - 1) % 8), top = mask.Height - 68 * ((slot - 1) / 8);
        if (top - 66 < 0 || left + 66 > mask.Width) return null;
        var covered = new bool[SamplesPerCell * SamplesPerCell];
        var pixels = mask.Pixels;
        for (var i = 0; i < covered.Length; i++)
            covered[i] = pixels[(top - 64 + 4 * (i / SamplesPerCell)) * mask.Width + left + 4 + 4 * (i % SamplesPerCell)].R >= CoveredFromRed;
        return covered;
    }

    private bool HasRoomFor(CellRect visible) => wetCells != null
        && visible.X >= window.X + MinPadding && visible.X + visible.Width <= window.X + window.Width - MinPadding
        && visible.Y >= window.Y + MinPadding && visible.Y + visible.Height <= window.Y + window.Height - MinPadding;

    /// <summary>Moves the window to the visible area and enlarges it if necessary. It never shrinks.</summary>
    private void MoveWindow(CellRect visible)
    {
        var width = Math.Max(window.Width, visible.Width + 2 * WindowPadding);
        var height = Math.Max(window.Height, visible.Height + 2 * WindowPadding);
        if (wetCells == null || width > window.Width || height > window.Height)
        {
            Dispose();
            wetCells = new bool[(width + 2) * (height + 2)];
        }
        window = new CellRect(visible.X - (width - visible.Width) / 2, visible.Y - (height - visible.Height) / 2, width, height);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void ReadWater()
    {
        hasWater = false;
        var i = 0;
        for (var y = window.Y - 1; y <= window.Y + window.Height; y++)
        {
            for (var x = window.X - 1; x <= window.X + window.Width; x++)
            {
                var isWater = world.Peek(x, y).FloorKind == FloorKind.Water;
                wetCells![i++] = isWater;
                hasWater |= isWater && window.Contains(x, y);
            }
        }
    }

    private bool IsInOrBesideWindow(int x, int y) =>
        x >= window.X - 1 && x <= window.X + window.Width && y >= window.Y - 1 && y <= window.Y + window.Height;

    private bool IsWet(int x, int y) => wetCells![(y - window.Y + 1) * (window.Width + 2) + x - window.X + 1];
}
