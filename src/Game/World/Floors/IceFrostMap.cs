using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Floors;

/// <summary>How far ice has crept over the cells of an arena; every floor is drawn by it. One window at a time.</summary>
public static class IceFrostMap
{
    private const string TextureName = "_IceFrostTex", WindowName = "_IceFrostWindow";
    private static readonly StaticReset Resets = new(End);

    private static Texture? texture;
    private static CellRect window;
    private static bool isOutdated;

    public static bool Active => texture != null;

    /// <summary>Opens a window without any frost; the one before ends.</summary>
    public static void Begin(CellRect cells)
    {
        End();
        if (cells.W <= 0 || cells.H <= 0) return;
        window = cells;
        texture = new Texture(cells.W, cells.H, "IceFrostMap");
        texture.Pixels.Fill(EncodeFrost(0, false));
        Shader.Globals.Set(TextureName, texture);
        Shader.Globals.Set(WindowName, new Vector4(cells.X, cells.Y, 1f / cells.W, 1f / cells.H));
    }

    public static void End()
    {
        Shader.Globals.Set(WindowName, Vector4.Zero);
        Shader.Globals.Set(TextureName, Texture.White);
        texture?.Dispose();
        texture = null;
        isOutdated = false;
    }

    /// <param name="cell">Cells outside the window are ignored.</param>
    /// <param name="frost">0 is bare ground, 1 full ice.</param>
    /// <param name="isMelting">Shows wet while it goes.</param>
    public static void Set(CellPos cell, float frost, bool isMelting)
    {
        if (texture == null || !Contains(cell)) return;
        ref var texel = ref texture[cell.X - window.X, cell.Y - window.Y];
        var now = EncodeFrost(frost, isMelting);
        if (texel == now) return;
        texel = now;
        isOutdated = true;
    }

    /// <summary>Once a frame, after all changes.</summary>
    public static void Flush()
    {
        if (!isOutdated) return;
        isOutdated = false;
        texture?.MarkChanged();
    }

    public static bool Contains(CellPos cell) => Active && window.Has(cell.X, cell.Y);

    private static Pixel EncodeFrost(float frost, bool isMelting) => new Color(frost, isMelting ? 1 : 0, 0).ToPixel();
}
