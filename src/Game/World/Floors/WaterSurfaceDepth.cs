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

    private const int WindowPadding = 4, EdgeGuard = 2;
    private const byte CoverageThreshold = 140;

    private readonly WorldGrid world;
    private readonly bool[]?[] surfaces = new bool[256][];
    private readonly Func<int, int, bool> isWet;
    private CellRect window;
    private bool dirty = true, hasWater;
    private bool[]? wet;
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
            if (v is { sprite: not null, surfaceSlot: > 0 } && ReadSurface(mask, v.surfaceSlot) is { } covered)
                surfaces[v.mask] = covered;
        }
    }

    /// <summary>Null while there is no water around.</summary>
    public Texture? Texture => hasWater ? texture : null;

    /// <summary>The lower left cell, and one by the size in cells: it leads from the world onto the texture.</summary>
    public Vector4 Region => hasWater ? new Vector4(window.X, window.Y, 1f / window.W, 1f / window.H) : Vector4.Zero;

    /// <summary>True when the texture or its place changed.</summary>
    public bool Update(CellRect visible)
    {
        if (!Covers(visible)) Move(visible);
        else if (!dirty) return false;
        dirty = false;
        ReadWater();
        // Once in any case: what is first needed in the middle of play would cost a frame there.
        if (hasWater || texture == null) Measure();
        return true;
    }

    public void CellChanged(int x, int y)
    {
        if (wet == null || dirty || !InRing(x, y)) return;
        dirty = world.Get(x, y).FloorKind == FloorKind.Water != IsWet(x, y);
    }

    public void Dispose()
    {
        texture?.Dispose();
        texture = null;
    }

    private static bool[]? ReadSurface(Texture mask, int slot)
    {
        int left = 68 * ((slot - 1) % 8), top = mask.Height - 68 * ((slot - 1) / 8);
        if (top - 66 < 0 || left + 66 > mask.Width) return null;
        var covered = new bool[SamplesPerCell * SamplesPerCell];
        var pixels = mask.Pixels;
        for (var i = 0; i < covered.Length; i++)
            covered[i] = pixels[(top - 64 + 4 * (i / SamplesPerCell)) * mask.Width + left + 4 + 4 * (i % SamplesPerCell)].R >= CoverageThreshold;
        return covered;
    }

    private bool Covers(CellRect visible) => wet != null
        && visible.X >= window.X + EdgeGuard && visible.X + visible.W <= window.X + window.W - EdgeGuard
        && visible.Y >= window.Y + EdgeGuard && visible.Y + visible.H <= window.Y + window.H - EdgeGuard;

    /// <summary>The window never shrinks.</summary>
    private void Move(CellRect visible)
    {
        var width = Math.Max(window.W, visible.W + 2 * WindowPadding);
        var height = Math.Max(window.H, visible.H + 2 * WindowPadding);
        if (wet == null || width > window.W || height > window.H)
        {
            Dispose();
            wet = new bool[(width + 2) * (height + 2)];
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
                wet![i++] = water;
                hasWater |= water && window.Has(x, y);
            }
        }
    }

    private bool InRing(int x, int y) =>
        x >= window.X - 1 && x <= window.X + window.W && y >= window.Y - 1 && y <= window.Y + window.H;

    private bool IsWet(int x, int y) => wet![(y - window.Y + 1) * (window.W + 2) + x - window.X + 1];
}
