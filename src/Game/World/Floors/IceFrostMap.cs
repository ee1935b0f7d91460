using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// Tells the shader of the floors how far ice has grown in each cell of an arena. Outside of the arena, all ice is complete.
/// </summary>
public static class IceFrostMap
{
    private const string TextureName = "_IceFrostTex", MappedAreaName = "_IceFrostWindow";
    private static readonly StaticFieldReset ResetBeforeNewGame = new(End);

    private static Texture? texture;
    private static CellRect mappedCells;
    private static bool isOutdated;

    public static bool Active => texture != null;

    /// <summary>Starts to record the frost in these cells, which have none yet. Ends the recording of all others.</summary>
    public static void Begin(CellRect cells)
    {
        End();
        if (cells.Width <= 0 || cells.Height <= 0) return;
        mappedCells = cells;
        texture = new Texture(cells.Width, cells.Height, "IceFrostMap");
        texture.Pixels.Fill(EncodeFrost(frost: 0, isMelting: false));
        Shader.Globals.Set(TextureName, texture);
        Shader.Globals.Set(MappedAreaName, new Vector4(cells.X, cells.Y, 1f / cells.Width, 1f / cells.Height));
    }

    public static void End()
    {
        Shader.Globals.Set(MappedAreaName, Vector4.Zero);
        Shader.Globals.Set(TextureName, Texture.White);
        texture?.Dispose();
        texture = null;
        isOutdated = false;
    }

    /// <summary>Sets the frost of a cell: 0 is bare ground, 1 complete ice. Melting ice looks wet and dark. Cells that aren't recorded are ignored.</summary>
    public static void Set(CellPos cell, float frost, bool isMelting)
    {
        if (texture == null || !Contains(cell)) return;
        ref var texel = ref texture[cell.X - mappedCells.X, cell.Y - mappedCells.Y];
        var now = EncodeFrost(frost, isMelting);
        if (texel == now) return;
        texel = now;
        isOutdated = true;
    }

    /// <summary>Passes the changes on to the shader. Call this once a frame, after all changes.</summary>
    public static void Flush()
    {
        if (!isOutdated) return;
        isOutdated = false;
        texture?.MarkChanged();
    }

    public static bool Contains(CellPos cell) => Active && mappedCells.Contains(cell.X, cell.Y);

    private static Pixel EncodeFrost(float frost, bool isMelting) => new Color(frost, isMelting ? 1 : 0, 0).ToPixel();
}
