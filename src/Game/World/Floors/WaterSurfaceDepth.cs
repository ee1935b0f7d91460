using System.Runtime.CompilerServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// How far every spot of the visible water lies from its shore, as a texture: 0 on dry ground, 255 from about one cell on.
/// </summary>
public sealed partial class WaterSurfaceDepth : IDisposable
{
    public const int SamplesPerCell = 16;

    private const int WindowPadding = 4, MinPadding = 2;
    private const byte CoveredFromRed = 140;

    private readonly WorldGrid world;
    private readonly bool[]?[] shapesByMask = new bool[256][];
    private readonly Func<int, int, bool> isWet;
    private CellRect window;
    private bool isOutdated = true, hasWater;
    private bool[]? wetCells;
    private Texture? texture;

    /// <param name="world">Whose water it is.</param>
    /// <param name="mask">The sheet with the shapes of water.</param>
    /// <param name="variants">Which shape goes with which neighbours.</param>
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

    /// <summary>Null while there is no water around.</summary>
    public Texture? Texture => hasWater ? texture : null;

    /// <summary>The lower left cell, and one by the size in cells: it leads from the world onto the texture.</summary>
    public Vector4 Region => hasWater ? new Vector4(window.X, window.Y, 1f / window.W, 1f / window.H) : Vector4.Zero;

    /// <summary>True when the texture or its place changed.</summary>
    public bool Update(CellRect visible)
    {
        if (!HasRoomFor(visible)) MoveWindow(visible);
        else if (!isOutdated) return false;
        isOutdated = false;
        ReadWater();
        // Once in any case: what is first needed in the middle of play would cost a frame there.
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

    private static bool[]? ReadShape(Texture mask, int slot)
    {
        int left = 68 * ((slot - 1) % 8), top = mask.Height - 68 * ((slot - 1) / 8);
        if (top - 66 < 0 || left + 66 > mask.Width) return null;
        var covered = new bool[SamplesPerCell * SamplesPerCell];
        var pixels = mask.Pixels;
        for (var i = 0; i < covered.Length; i++)
            covered[i] = pixels[(top - 64 + 4 * (i / SamplesPerCell)) * mask.Width + left + 4 + 4 * (i % SamplesPerCell)].R >= CoveredFromRed;
        return covered;
    }

    private bool HasRoomFor(CellRect visible) => wetCells != null
        && visible.X >= window.X + MinPadding && visible.X + visible.W <= window.X + window.W - MinPadding
        && visible.Y >= window.Y + MinPadding && visible.Y + visible.H <= window.Y + window.H - MinPadding;

    /// <summary>The window never shrinks.</summary>
    private void MoveWindow(CellRect visible)
    {
        var width = Math.Max(window.W, visible.W + 2 * WindowPadding);
        var height = Math.Max(window.H, visible.H + 2 * WindowPadding);
        if (wetCells == null || width > window.W || height > window.H)
        {
            Dispose();
            wetCells = new bool[(width + 2) * (height + 2)];
        }
        window = new CellRect(visible.X - (width - visible.W) / 2, visible.Y - (height - visible.H) / 2, width, height);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void ReadWater()
    {
        hasWater = false;
        var i = 0;
        for (var y = window.Y - 1; y <= window.Y + window.H; y++)
        {
            for (var x = window.X - 1; x <= window.X + window.W; x++)
            {
                var water = world.Peek(x, y).FloorKind == FloorKind.Water;
                wetCells![i++] = water;
                hasWater |= water && window.Has(x, y);
            }
        }
    }

    private bool IsInOrBesideWindow(int x, int y) =>
        x >= window.X - 1 && x <= window.X + window.W && y >= window.Y - 1 && y <= window.Y + window.H;

    private bool IsWet(int x, int y) => wetCells![(y - window.Y + 1) * (window.W + 2) + x - window.X + 1];
}
