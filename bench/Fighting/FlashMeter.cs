using Lampwarren.Engine.Drawing;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Counts flashes in pictures as WCAG 2.3.1 does: brightness (or saturated red) that goes up and down again on a quarter of any
/// 341 × 256 dots.
/// </summary>
/// <param name="red">Counts changes of saturated red; else of relative luminance.</param>
internal sealed class FlashMeter(bool red)
{
    /// <summary>The pictures are so many times smaller than the game.</summary>
    public const int Shrink = 2;

    /// <summary>Dots of the game between two looks, and the window in looks.</summary>
    private const int Step = 8, Wide = 341 / Step, High = 256 / Step;

    private const int Columns = Offscreen.Width / Step, Rows = Offscreen.Height / Step;

    /// <summary>What changes within so many seconds changes together.</summary>
    private const float Together = 0.1f;

    private const float Bright = 0.8f, Saturated = 0.8f;

    private static readonly float[] Linear = [.. Enumerable.Range(0, 256).Select(static v => v / 255f)
        .Select(static c => c <= 0.04045f ? c / 12.92f : MathF.Pow((c + 0.055f) / 1.055f, 2.4f))];

    private readonly Spot[] spots = new Spot[Columns * Rows];
    private readonly Window[] windows = new Window[(Columns - Wide + 1) * (Rows - High + 1)];

    /// <summary>
    /// How many spots just went up, less those that went down, from the lower left corner on: where a picture only moves, they
    /// are as many.
    /// </summary>
    private readonly int[] sums = new int[(Columns + 1) * (Rows + 1)];

    private bool began;

    private float Least => red ? 20f / 320 : 0.1f;

    /// <summary>Looks at the next picture.</summary>
    /// <returns>Flashes within the last second, in the window that has most of them.</returns>
    public int Look(Texture picture, float time)
    {
        for (var y = 0; y < Rows; y++)
        {
            for (var x = 0; x < Columns; x++)
            {
                ref var spot = ref spots[y * Columns + x];
                Follow(ref spot, picture[(x * Step + Step / 2) / Shrink, (y * Step + Step / 2) / Shrink], time);
                Add(x, y, time - spot.Turned >= Together ? 0 : spot.Up ? 1 : -1);
            }
        }
        began = true;
        var most = 0;
        for (var y = 0; y + High <= Rows; y++)
        {
            for (var x = 0; x + Wide <= Columns; x++)
            {
                ref var window = ref windows[y * (Columns - Wide + 1) + x];
                window.Turns ??= new Queue<float>();
                if (Sum(x, y) * (window.Up ? -4 : 4) >= Wide * High)
                {
                    window.Up = !window.Up;
                    window.Turns.Enqueue(time);
                }
                while (window.Turns.TryPeek(out var first) && time - first >= 1) window.Turns.Dequeue();
                most = Math.Max(most, window.Turns.Count);
            }
        }
        return most / 2;
    }

    private void Follow(ref Spot spot, Pixel pixel, float time)
    {
        var (r, g, b) = (Linear[pixel.R], Linear[pixel.G], Linear[pixel.B]);
        var value = red ? MathF.Max(r - g - b, 0) : 0.2126f * r + 0.7152f * g + 0.0722f * b;
        var counts = red ? r >= Saturated * (r + g + b) && r > 0 : value < Bright;
        // The farthest that it came since it turned.
        if (!began || (spot.Up ? value >= spot.Far : value <= spot.Far))
        {
            (spot.Far, spot.Counts) = (value, counts);
            return;
        }
        if (MathF.Abs(value - spot.Far) < Least || !(counts || spot.Counts)) return;
        (spot.Up, spot.Far, spot.Counts, spot.Turned) = (!spot.Up, value, counts, time);
    }

    private void Add(int x, int y, int one)
    {
        const int Line = Columns + 1;
        var at = (y + 1) * Line + x + 1;
        sums[at] = one + sums[at - 1] + sums[at - Line] - sums[at - Line - 1];
    }

    private int Sum(int x, int y)
    {
        const int Line = Columns + 1;
        var (low, high) = (y * Line + x, (y + High) * Line + x);
        return sums[high + Wide] - sums[high] - sums[low + Wide] + sums[low];
    }

    private struct Spot
    {
        public bool Up, Counts;
        public float Far, Turned;
    }

    private struct Window
    {
        public bool Up;
        public Queue<float> Turns;
    }
}
