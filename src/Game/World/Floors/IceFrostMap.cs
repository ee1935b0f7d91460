using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Floors;

/// <summary>How far ice has crept over the cells of an arena; every floor is drawn by it. One window at a time.</summary>
public static class IceFrostMap
{
    private const string FrostTex = "_IceFrostTex", FrostWindow = "_IceFrostWindow";
    private static readonly StaticReset Resets = new(End);

    private static Texture? tex;
    private static CellRect area;
    private static bool dirty;

    public static bool Active => tex != null;

    /// <summary>Opens a window without any frost; the one before ends.</summary>
    public static void Begin(CellRect cells)
    {
        End();
        if (cells.W <= 0 || cells.H <= 0) return;
        area = cells;
        tex = new Texture(cells.W, cells.H, "IceFrostMap");
        tex.Pixels.Fill(Texel(0, false));
        Shader.Globals.Set(FrostTex, tex);
        Shader.Globals.Set(FrostWindow, new Vector4(cells.X, cells.Y, 1f / cells.W, 1f / cells.H));
    }

    public static void End()
    {
        Shader.Globals.Set(FrostWindow, Vector4.Zero);
        Shader.Globals.Set(FrostTex, Texture.White);
        tex?.Dispose();
        tex = null;
        dirty = false;
    }

    /// <param name="c">Cells outside the window are ignored.</param>
    /// <param name="v">0 is bare ground, 1 full ice.</param>
    /// <param name="melting">Shows wet while it goes.</param>
    public static void Set(CellPos c, float v, bool melting)
    {
        if (tex == null || !Contains(c)) return;
        ref var texel = ref tex[c.X - area.X, c.Y - area.Y];
        var now = Texel(v, melting);
        if (texel == now) return;
        texel = now;
        dirty = true;
    }

    /// <summary>Once a frame, after all changes.</summary>
    public static void Flush()
    {
        if (!dirty) return;
        dirty = false;
        tex?.MarkChanged();
    }

    public static bool Contains(CellPos c) => Active && area.Has(c.X, c.Y);

    private static Pixel Texel(float v, bool melting) => new Color(v, melting ? 1 : 0, 0).ToPixel();
}
