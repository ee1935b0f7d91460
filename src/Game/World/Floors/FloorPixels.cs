using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

/// <summary>Floors are painted at one pixel for each dot and then shown with crisp dots at any size of the window.</summary>
internal static class FloorPixels
{
    /// <summary>Dots across a cell, as in the painted tiles.</summary>
    public const int PerCell = 43;

    /// <summary>Lets a material show what was painted.</summary>
    /// <param name="material">Of the shader "Lampwarren/GroundDots".</param>
    /// <param name="painted">One pixel for each dot.</param>
    /// <param name="corner">The place in the world of its lower left corner.</param>
    public static void SetPainting(Material material, Texture painted, Vector2 corner)
    {
        material.Set("_Dots", painted);
        material.Set("_Corner", corner);
    }

    /// <summary>Before each use: dots blend only within the outermost pixel of the screen.</summary>
    public static void UpdateSharpness(Material material, DrawList list) =>
        material.Set("_DotPixels", MathF.Max(1 / (list.PixelSize * PerCell), 1));
}
