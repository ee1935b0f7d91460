using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// A seamless cloudy texture in which all values from 0 to 1 are equally common. It decides where the grounds of two regions mix, and where ice grows first.
/// </summary>
internal static class PatchNoise
{
    private const int TextureSizePx = 256;
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => texture = null);
    private static Texture? texture;

    public static Texture Texture => texture ??= Create();

    private static Texture Create()
    {
        // Add three layers of noise. The coarsest is the strongest.
        var values = new float[TextureSizePx * TextureSizePx];
        for (var i = 0; i < values.Length; i++)
        {
            Vector2 at = new(i % TextureSizePx, i / TextureSizePx);
            values[i] = 0.6f * GetNoise(at, cellSize: 16, channel: 1) + 0.28f * GetNoise(at, cellSize: 8, channel: 2)
                + 0.12f * GetNoise(at, cellSize: 4, channel: 3);
        }
        // Replace each value by its rank, so that all values become equally common. Sorting the values also sorts the array with their indices.
        var order = Enumerable.Range(0, values.Length).ToArray();
        Array.Sort(keys: values, items: order);
        var made = new Texture(TextureSizePx, TextureSizePx, "clumps", PixelFormat.R8) { IsRepeating = true };
        for (var i = 0; i < order.Length; i++) made.Bytes[order[i]] = (byte)(i * 256L / order.Length);
        return made;
    }

    private static float GetNoise(Vector2 position, int cellSize, int channel)
    {
        // Each cell of a grid has random numbers at its four corners. Blend them at this position. Another channel gives other numbers.
        position /= cellSize;
        // After the last cell of the texture (period), the first one follows again, so that the texture repeats without a seam.
        int x = (int)position.X, y = (int)position.Y, period = TextureSizePx / cellSize;
        var share = position - new Vector2(x, y);
        // Smooth the transition between the corners.
        share = share * share * (new Vector2(3) - 2 * share);
        float GetCornerValue(int i, int j) => CellHash.GetRandomShare((x + i) % period, (y + j) % period, channel);
        var low = float.Lerp(GetCornerValue(0, 0), GetCornerValue(1, 0), share.X);
        return float.Lerp(low, float.Lerp(GetCornerValue(0, 1), GetCornerValue(1, 1), share.X), share.Y);
    }
}
