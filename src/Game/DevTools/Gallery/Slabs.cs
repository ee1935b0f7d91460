using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>White boxes with stepped round corners, to be stretched and tinted.</summary>
internal static class Slabs
{
    private const float DotsPerUnit = 43.2f;
    private static readonly Dictionary<int, Sprite> Made = [];
    private static readonly StaticReset Resets = new(() =>
    {
        foreach (var sprite in Made.Values) sprite.Texture.Dispose();
        Made.Clear();
    });

    /// <param name="radius">In dots of two design pixels.</param>
    public static Sprite Of(int radius)
    {
        if (Made.TryGetValue(radius, out var known)) return known;
        var side = 2 * radius + 1;
        var texture = new Texture(side, side, "slab " + radius) { Smooth = false };
        // What is clear is white too: its colour shines through along the edges.
        texture.Pixels.Fill(new Pixel(255, 255, 255, 0));
        for (var y = 0; y < side; y++)
        {
            var up = radius - Math.Min(y, side - 1 - y) - 0.5f;
            var across = radius * radius - (radius > 6 ? 1.5f : 0) - up * up;
            var cut = up > 0 ? (int)MathF.Ceiling(radius - 0.5f - MathF.Sqrt(MathF.Max(across, 0))) : 0;
            for (var x = Math.Max(cut, 0); x < side - Math.Max(cut, 0); x++) texture[x, y] = Pixel.White;
        }
        texture.Changed();
        return Made[radius] = new Sprite(texture.Name, texture, new Vector2(0.5f), DotsPerUnit, new Vector4(radius));
    }
}
