using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// A cloudy pattern without end, from 0 to 1 and about as much of each: where grounds break up into each other and ice
/// grows first.
/// </summary>
internal static class Clumps
{
    private const int Size = 256;
    private static readonly StaticReset Resets = new(() => texture = null);
    private static Texture? texture;

    public static Texture Texture => texture ??= Make();

    private static Texture Make()
    {
        var values = new float[Size * Size];
        for (var i = 0; i < values.Length; i++)
        {
            Vector2 at = new(i % Size, i / Size);
            values[i] = 0.6f * Value(at, 16, 1) + 0.28f * Value(at, 8, 2) + 0.12f * Value(at, 4, 3);
        }
        // By rank: every level covers the same area.
        var order = Enumerable.Range(0, values.Length).ToArray();
        Array.Sort(values, order);
        var made = new Texture(Size, Size, "clumps", PixelFormat.R8) { IsRepeating = true };
        for (var i = 0; i < order.Length; i++) made.Bytes[order[i]] = (byte)(i * 256L / order.Length);
        return made;
    }

    /// <summary>Smooth between random corners at this distance from each other.</summary>
    private static float Value(Vector2 at, int grain, int channel)
    {
        at /= grain;
        int x = (int)at.X, y = (int)at.Y, period = Size / grain;
        var share = at - new Vector2(x, y);
        share = share * share * (new Vector2(3) - 2 * share);
        float Corner(int i, int j) => CellHash.Of((x + i) % period, (y + j) % period, channel);
        var low = float.Lerp(Corner(0, 0), Corner(1, 0), share.X);
        return float.Lerp(low, float.Lerp(Corner(0, 1), Corner(1, 1), share.X), share.Y);
    }
}
