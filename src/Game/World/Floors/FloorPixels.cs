using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

/// <summary>Shows painted floors. Each pixel of their pixel art (art pixel) is one texel, and stays sharp at any size of the window.</summary>
internal static class FloorPixels
{
    /// <summary>Art pixels across a cell. Walls have the same number, so that the pixels of floors and walls are equally large.</summary>
    public const int PerCell = 43;

    /// <summary>
    /// Makes a material with the shader "Lampwarren/GroundDots" show a painted floor, whose lower left corner is at this position in the world.
    /// </summary>
    public static void SetGroundTextureAndCorner(Material material, Texture painted, Vector2 corner)
    {
        material.Set("_Painted", painted);
        material.Set("_Corner", corner);
    }

    /// <summary>
    /// Adapts a material to the zoom, so that the soft edge between two art pixels is one pixel of the screen wide. Call this before each use.
    /// </summary>
    public static void SharpenArtPixelsForZoom(Material material, DrawList list) =>
        material.Set("_ArtPixelWidth", MathF.Max(1 / (list.ViewUnitsPerPixel * PerCell), 1));
}
